namespace Vantrel.Game;

/// <summary>
/// Draws a line-up as a small picture that the manager can recognise: batting on the left, bowling on the right.
/// </summary>
public static class LineupThumbnail
{
    const int Columns = 8;

    /// <param name="spins">Returns whether the player with the given ID bowls spin.</param>
    public static void Paint(SKCanvas canvas, SKRect r, MatchOrder order, Func<int, bool> spins)
    {
        float corner = Math.Min(Space.Corner, r.Height * .1f);
        float stripe = r.Height / OverStripes.Overs;
        canvas.Save();
        canvas.Clip(r, corner);
        OverStripes.DrawStripes(canvas, r);
        canvas.Box(r, 0, Fill.Diagonal(new SKColor(0x22FFFFAA), new SKColor(0x00FFFFAA), Palette.Night.Opacity(.3f)));
        PaintBatting(canvas, r with { Right = r.MidX }, order, stripe);
        PaintBowling(canvas, r with { Left = r.MidX }, order, spins, stripe);
        canvas.Box(new SKRect(r.MidX - 1.5f, r.Top, r.MidX + 1.5f, r.Bottom), 0, SKColors.White.Opacity(.75f));
        canvas.Restore();
        canvas.Outline(r, corner, SKColors.White.Opacity(.4f));
    }

    static void PaintBatting(SKCanvas canvas, SKRect r, MatchOrder order, float stripe)
    {
        float edge = r.Width * .09f;
        float room = r.Width - edge * 2.6f;
        float phase = stripe * OverStripes.OversPerPhase;
        float thickness = phase * .42f;
        int start = Math.Clamp(order.PowerplayOver, 1, PowerplayMark.LastStart);
        var powerplay = SKRect.Create(r.Left, r.Top + (start - 1) * stripe, r.Width, PowerplayMark.Length * stripe);
        canvas.Box(powerplay, 0, Fill.Horizontal(Palette.Gold.Opacity(.6f), Palette.Gold.Opacity(.1f)));
        canvas.Box(powerplay with { Right = r.Left + edge * .6f }, 0, Palette.Gold);
        foreach (var (i, level) in order.GetAggressionValues().Index())
        {
            bool set = level is >= 0 and < BattingPlanner.AutoLevel;
            var color = set ? AggressionStyles.All[level].Color : Palette.Muted;
            float y = r.Top + (i + .5f) * phase;
            float end = r.Left + edge + room * (set ? (level + 1f) / AggressionStyles.All.Count : .5f);
            canvas.Box(
                new SKRect(r.Left + edge, y - thickness / 2, end, y + thickness / 2),
                thickness / 2,
                Fill.Horizontal(color.Opacity(.35f), color.Lighter(.08f))
            );
            canvas.Disc(end - thickness / 2, y, thickness * .62f, SKColors.White);
            canvas.Disc(end - thickness / 2, y, thickness * .48f, Palette.Red.Darker(.1f));
        }
    }

    static void PaintBowling(SKCanvas canvas, SKRect r, MatchOrder order, Func<int, bool> spins, float stripe)
    {
        var bowlers = order
            .PlannedOvers.OrderBy(position => position.OverNumber)
            .Select(position => position.PlayerId)
            .Distinct()
            .ToList();
        float column = r.Width / Math.Max(Columns, bowlers.Count + 1);
        float size = Math.Min(stripe * .44f, column * .46f);
        foreach (var position in order.PlannedOvers)
        {
            float x = r.Left + (bowlers.IndexOf(position.PlayerId) + 1) * column;
            float y = r.Top + (position.OverNumber - .5f) * stripe;
            canvas.Disc(x + size * .2f, y + size * .3f, size, Palette.Night.Opacity(.35f));
            canvas.Disc(
                x,
                y,
                size,
                spins(position.PlayerId)
                    ? Fill.Vertical(SKColors.White, Palette.Muted)
                    : Fill.Vertical(Palette.Red.Lighter(.2f), Palette.RedDeep)
            );
        }
    }
}
