namespace Vantrel.Game;

/// <summary>A button that leads to the world tour, with a picture of one of its countries.</summary>
public sealed class TourTile : Pressable
{
    public TourTile() => (Width, Kept, Bleed) = (236, true, Space.Shadow);

    protected override Rim? Rim => new(Box, Space.Corner);

    protected override void Draw(SKCanvas canvas)
    {
        Panel.Paint(canvas, Box, Tone.Normal, scene: (_, r) =>
        {
            Land.Of("India").DrawView(canvas, r, r.Height * .66f, .86f);
            canvas.Box(r, 0, Fill.Down(SKColors.Transparent, SKColors.Transparent, Palette.Night.Faint(.7f)));
            if (Hovered || Held) canvas.Box(r, 0, SKColors.White.Faint(.1f));
        });
        canvas.Text("World tour", W / 2, H - 26, Letter.Heading, .5f, shadow: true);
    }
}
