/*
 * Colours each sector's slice by its share of the best sector's runs, then draws the strip in the
 * middle, and writes the numbers in a second pass so that neither slices nor strip cover them.
 */
namespace Vantrel.Game;

/// <summary>Where on the ground a batsman has made his runs.</summary>
sealed class WagonWheel(IReadOnlyList<int> runs) : Node
{
    const float Radius = 118;

    protected override SKSize Measure(float available) => new(available, 2 * Radius + 8);

    protected override void Draw(SKCanvas canvas)
    {
        var ground = Drawing.Around(W / 2, H / 2, Radius);
        canvas.Disc(W / 2, H / 2, Radius + 4, SKColors.White);
        canvas.Disc(W / 2, H / 2, Radius, Fill.Round(W / 2, H / 2, Radius, new SKColor(0xFF5CC163), new SKColor(0xFF2F8F45)));
        // At least 1, so that an empty list or one of zeros doesn't divide by zero below. With a
        // best sector of 12, one with 6 gets .65 * 6 / 12 = .325.
        int most = Math.Max(1, runs.DefaultIfEmpty().Max());
        for (int sector = 1; sector <= Math.Min(Sector.Count, runs.Count); sector++)
        {
            var (start, end) = Sector.Of(sector);
            using var builder = new SKPathBuilder();
            builder.MoveTo(ground.MidX, ground.MidY);
            // ArcTo counts its degrees from the right, the sectors count theirs from the top.
            builder.ArcTo(ground, start - 90, end - start, false);
            builder.Close();
            using var slice = builder.Detach();
            canvas.Shape(slice, Palette.Gold.Faint(.65f * runs[sector - 1] / most));
            canvas.Shape(slice, SKColors.White.Faint(.5f), 1.5f);
        }
        canvas.Box(new SKRect(W / 2 - 9, H / 2 - 26, W / 2 + 9, H / 2 + 26), 2, new SKColor(0xFFE8CF97));
        for (int sector = 1; sector <= Math.Min(Sector.Count, runs.Count); sector++)
        {
            var (start, end) = Sector.Of(sector);
            // Clockwise from the top, sine is x and cosine is y: 90° gives (1, 0), right of the
            // centre.
            var (x, y) = MathF.SinCos((start + end) / 2f * MathF.PI / 180);
            canvas.Text($"{runs[sector - 1]}", W / 2 + x * Radius * .66f, H / 2 - y * Radius * .66f, Letter.Figure.Edged(Palette.Ink.Faint(.7f)), .5f);
        }
    }
}
