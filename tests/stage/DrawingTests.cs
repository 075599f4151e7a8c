/*
 * Plays 1500 frames of random changes on nested cards and compares two bitmaps after each frame.
 * One bitmap lasts for the whole run and is repainted just in the areas that the screen reports as
 * touched. The other is new in each frame and is drawn whole, with kept pictures switched off. An
 * area that was not reported, or a kept picture that is out of date, thus shows up as differing
 * bytes.
 */
namespace Vantrel.Stage.Tests;

public class DrawingTests
{
    sealed class Card : Column
    {
        public SKColor Color { get; set { field = value; Invalidate(); } }

        protected override void Draw(SKCanvas canvas) => canvas.Box(Box.Grown(Bleed), 0, Color);
    }

    /// <summary>Only what is touched is drawn, and much of it from kept pictures. Nobody may see that.</summary>
    [Fact]
    public void What_is_kept_and_what_is_left_out_looks_like_all_drawn_anew()
    {
        // The fixed seed repeats the same changes in each run, so a failing frame can be reached
        // again by its number.
        var chance = new Random(4);
        var screen = new Screen();
        var cards = new List<Card>();
        Node place = screen.Add(new Node { Width = 200, Height = 200, Anchor = default(SKPoint) });
        for (int i = 0; i < 9; i++)
        {
            var card = new Card { Kept = i % 2 == 0, Clips = i % 3 == 0, Bleed = i % 4, Anchor = default(SKPoint), Color = Any() };
            // About one card in three goes straight into the 200 by 200 node; the others nest in
            // the card before them.
            place = chance.Next(3) == 0 ? screen.Children[0] : place;
            place.Add(card);
            cards.Add(card);
            place = card;
        }
        SKColor Any() => new((byte)chance.Next(256), (byte)chance.Next(256), (byte)chance.Next(256));

        using var seen = new SKBitmap(200, 200);
        using var canvas = new SKCanvas(seen);
        for (int frame = 0; frame < 1500; frame++)
        {
            for (int changes = chance.Next(6); changes > 0; changes--)
            {
                var card = cards[chance.Next(cards.Count)];
                switch (chance.Next(9))
                {
                    case 0: card.Color = Any(); break;
                    case 1: card.Active = !card.Active; break;
                    case 2: card.Shift = new(chance.Next(80), chance.Next(80)); break;
                    case 3: (card.Width, card.Height) = (20 + chance.Next(100), 20 + chance.Next(100)); break;
                    default: card.Offset = new(chance.Next(60), chance.Next(60)); break;
                }
            }
            screen.Step(.01f);
            foreach (var area in screen.TakeTouched())
            {
                canvas.Save();
                // The clip confines both Clear and Render, so that a change outside the reported
                // area stays wrong and is noticed.
                canvas.ClipRect(area);
                canvas.Clear();
                screen.Render(canvas);
                canvas.Restore();
            }
            screen.KeepsPictures = false;
            using var anew = new SKBitmap(200, 200);
            using (var fresh = new SKCanvas(anew)) screen.Render(fresh);
            screen.KeepsPictures = true;
            Assert.True(seen.GetPixelSpan().SequenceEqual(anew.GetPixelSpan()), $"Frame {frame} differs");
        }
    }
}
