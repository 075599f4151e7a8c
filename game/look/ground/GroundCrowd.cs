namespace Vantrel.Look;

/// <summary>Somebody in the stands.</summary>
readonly record struct Seat(SKPoint At, SKColor Shirt)
{
    const int Rows = 16;

    static readonly SKColor skin = new(0xFFDBAE88);
    static readonly SKColor[] shirts =
        [Palette.Lime, Palette.Blue, Palette.Orange, Palette.Gold, Palette.Text, Palette.Red, Palette.Off, Palette.Off, Palette.PanelTop.Lighter(.2f)];

    /// <summary>All who can be seen of the rows around the rope: the same at every time.</summary>
    public static IEnumerable<Seat> Around(SKRect area, SKPoint reach)
    {
        var chance = new Random(3);
        for (int row = 0; row < Rows; row++)
        {
            float a = reach.X + 36 + row * 13, b = reach.Y + 36 + row * 13;
            for (float turn = 0; turn < MathF.Tau; turn += 11.5f / a)
            {
                var at = new SKPoint(area.MidX + a * MathF.Cos(turn), area.MidY + b * MathF.Sin(turn));
                if (!area.Grown(5).Contains(at) || chance.NextDouble() > .84) continue;
                yield return new(at, shirts[chance.Next(shirts.Length)].Mix(Palette.Night, .18f + row * .03f));
            }
        }
    }

    public void Draw(SKCanvas canvas, float jump = 0)
    {
        canvas.Disc(At.X, At.Y + 2.5f - jump, 4, Shirt.Lighter(jump * .05f));
        canvas.Disc(At.X, At.Y - 1.8f - jump, 2.4f, skin);
    }
}

/// <summary>The crowd when something happens: people jump up, and cameras flash.</summary>
public sealed class GroundCrowd : Node
{
    const float High = 7;

    readonly Ground ground;
    Seat[] cheering = [];
    float time, strength;

    internal GroundCrowd(Ground ground) => this.ground = ground;

    /// <param name="near">Those nearest to this spot begin.</param>
    /// <param name="part">How many of them all join in, from 0 to 1.</param>
    public Tween Cheer(SKPoint near, float part, float seconds = 2)
    {
        var from = ground.At(near);
        var seats = Seat.Around(Box, Ground.Reach(W, H)).Where((_, i) => i % 2 == 0).OrderBy(seat => SKPoint.DistanceSquared(seat.At, from)).ToArray();
        cheering = seats[..(int)(seats.Length * Math.Clamp(part, 0, 1))];
        return this.Animate("Cheer", seconds, t =>
        {
            (time, strength) = (t * seconds, MathF.Min(1, (1 - t) * 3));
            Invalidate();
        }, Ease.Linear).Then(() => cheering = []);
    }

    protected override void Draw(SKCanvas canvas)
    {
        for (int i = 0; i < cheering.Length; i++)
        {
            // a wave that runs outwards
            float start = (float)i / cheering.Length * .5f;
            if (time < start) break;
            cheering[i].Draw(canvas, strength * High * MathF.Abs(MathF.Sin((time - start) * 9 + i)));
            if ((i * 7 + (int)(time * 14)) % 97 == 0) canvas.Star(cheering[i].At.X, cheering[i].At.Y - 6, 9, SKColors.White, points: 4, inner: .25f);
        }
    }
}
