/*
 * Paints the backdrop of the ground from back to front: the stands, then the grass over them, then
 * the pitch. Sizes start from Ground.Reach, which Ground.At also uses, so the rope and the pitch
 * line up with the spots where people and the ball are placed. Later layers cover parts of earlier
 * ones, so the order of the calls matters.
 */
namespace Vantrel.Look;

/// <summary>The stands, the grass and the pitch from above, as large as they fit their place.</summary>
sealed class GroundPicture : Node
{
    const int Rows = 16;
    const float Band = 38;

    static readonly SKColor skin = new(0xFFDBAE88), wood = new(0xFFFFF0C4);
    static readonly SKColor[] shirts =
        [Palette.Lime, Palette.Blue, Palette.Orange, Palette.Gold, Palette.Text, Palette.Red, Palette.Off, Palette.Off, Palette.PanelTop.Lighter(.2f)];

    public GroundPicture() => Kept = true;

    SKPoint Middle => new(W / 2, H / 2);
    SKPoint Reach => Ground.Reach(W, H);

    SKRect Oval(float grown = 0) => new(Middle.X - Reach.X - grown, Middle.Y - Reach.Y - grown, Middle.X + Reach.X + grown, Middle.Y + Reach.Y + grown);

    protected override void Draw(SKCanvas canvas)
    {
        DrawStands(canvas);
        DrawGrass(canvas);
        DrawPitch(canvas);
    }

    void DrawStands(SKCanvas canvas)
    {
        canvas.Box(Box, 0, Fill.Down(Palette.PanelTop.Darker(.3f), Palette.Night));
        // The fixed seed gives the same people at each drawing. Seat.Around repeats this loop with
        // the same seed, so that those who cheer jump up from their own seats. Rows, steps, the
        // order of the random calls and the shirts must stay equal in both.
        var seats = new Random(3);
        for (int row = 0; row < Rows; row++)
        {
            float a = Reach.X + 36 + row * 13, b = Reach.Y + 36 + row * 13;
            // The step shrinks as the row gets wider, so people stay about 11.5 units apart: a row
            // with a = 575 turns by .02 and has room for about 314.
            for (float turn = 0; turn < MathF.Tau; turn += 11.5f / a)
            {
                float x = Middle.X + a * MathF.Cos(turn), y = Middle.Y + b * MathF.Sin(turn);
                // A place outside the box uses up no random number, because the check of the box
                // comes first.
                if (!Box.Grown(5).Contains(x, y) || seats.NextDouble() > .84) continue;
                canvas.Disc(x, y + 2.5f, 4, shirts[seats.Next(shirts.Length)].Mix(Palette.Night, .18f + row * .03f));
                canvas.Disc(x, y - 1.8f, 2.4f, skin);
            }
        }
    }

    void DrawGrass(SKCanvas canvas)
    {
        // Each oval covers the middle of the one before and leaves a rim: between 19 and 9, a blue
        // band 10 units wide remains.
        Ellipse(canvas, Oval(24).Moved(0, 6), Palette.Night.Faint(.5f));
        Ellipse(canvas, Oval(19), Fill.Down(Palette.Blue, Palette.Blue.Darker(.5f)));
        Ellipse(canvas, Oval(18), SKColors.White.Faint(.3f), 2);
        Ellipse(canvas, Oval(9), new SKColor(0xFF2B8543));
        using (var builder = new SKPathBuilder())
        {
            builder.AddOval(Oval());
            using var oval = builder.Detach();
            using var inside = canvas.Inside(oval);
            canvas.Box(Oval(), 0, new SKColor(0xFF43AA53));
            // Steps of 2 leave a gap as wide as each stripe. The stripes run across the whole
            // node, and the clip cuts them to the oval.
            for (int i = -10; i <= 10; i += 2)
            {
                canvas.Box(new SKRect(0, Middle.Y + (i - .5f) * Band, W, Middle.Y + (i + .5f) * Band), 0, new SKColor(0xFF52B95D));
                canvas.Box(new SKRect(Middle.X + (i - .5f) * Band, 0, Middle.X + (i + .5f) * Band, H), 0, SKColors.White.Faint(.05f));
            }
            // Growing the oval by as much as it moves left keeps its right edge on that of the
            // grass.
            var light = Oval(Reach.X * .2f).Moved(-Reach.X * .2f, -Reach.Y * .3f);
            canvas.Box(light, 0, Fill.Glow(new SKColor(255, 255, 170, 70), new SKColor(255, 255, 200, 0), new SKColor(0, 40, 30, 90)));
        }
        // The rope is drawn outside the clipped block, which would cut off the outer half of its
        // line. The gold dashes lie on top of the white.
        Ellipse(canvas, Oval().Moved(0, 3), new SKColor(0, 32, 16, 70), 7);
        Ellipse(canvas, Oval(), SKColors.White, 5);
        Ellipse(canvas, Oval(), Palette.Gold, 5, 22, 42);
        var circle = new SKPoint(Reach.X * Ground.Circle.X, Reach.Y * Ground.Circle.Y);
        Ellipse(canvas, new(Middle.X - circle.X, Middle.Y - circle.Y, Middle.X + circle.X, Middle.Y + circle.Y), SKColors.White.Faint(.75f), 3, 12, 12);
    }

    void DrawPitch(SKCanvas canvas)
    {
        float half = Reach.Y * Ground.Pitch, x = Middle.X, y = Middle.Y;
        canvas.Box(new SKRect(x - 30, y - half + 5, x + 36, y + half + 5), 7, new SKColor(16, 64, 24, 60));
        canvas.Box(new SKRect(x - 30, y - half, x + 30, y + half), 6, Fill.Down(new SKColor(0xFFEBD3A0), new SKColor(0xFFD9B97C)));
        canvas.Box(new SKRect(x - 10, y - half + 16, x + 10, y + half - 16), 4, new SKColor(160, 106, 32, 36));
        foreach (int end in Pen.Sides)
        {
            // The crease lies 16 units nearer the middle than the stumps. With half = 99 and end =
            // 1, they are 69 and 85 below it.
            float stumps = y + end * (half - 14), crease = stumps - end * 16;
            canvas.Box(new SKRect(x - 30, crease - 1.2f, x + 30, crease + 1.2f), 0, SKColors.White);
            canvas.Box(new SKRect(x - 22, stumps - 1.2f, x + 22, stumps + 1.2f), 0, SKColors.White);
            for (int i = -1; i <= 1; i++) canvas.Disc(x + i * 6, stumps, 3, wood);
        }
    }

    /// <summary>
    /// A stroke of 0 fills the oval; a larger one draws only its outline, dashed if dash is above
    /// 0.
    /// </summary>
    static void Ellipse(SKCanvas canvas, SKRect r, Fill fill, float stroke = 0, float dash = 0, float gap = 0)
    {
        using var paint = fill.Paint(r);
        using var shader = paint.Shader;
        using var dashes = dash > 0 ? SKPathEffect.CreateDash([dash, gap], 0) : null;
        (paint.IsStroke, paint.StrokeWidth, paint.PathEffect) = (stroke > 0, stroke, dashes);
        canvas.DrawOval(r, paint);
    }
}
