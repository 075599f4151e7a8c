namespace Vantrel.Game;

/// <summary>
/// Draws a line-up as a small picture that the manager can recognise: batting on the left, bowling on the right.
/// </summary>
public static class LineupThumbnail
{
    const int MinColumns = 8;

    /// <param name="isSpinner">Returns whether the player with the given ID bowls spin.</param>
    public static void Paint(SKCanvas canvas, SKRect area, MatchOrder order, Func<int, bool> isSpinner)
    {
        float corner = Math.Min(Space.Corner, area.Height * .1f);
        canvas.Save();
        canvas.Clip(area, corner);
        OverStripes.DrawStripes(canvas, area);
        var light = Fill.Diagonal(new SKColor(0x22FFFFAA), new SKColor(0x00FFFFAA), Palette.Night.WithOpacity(.3f));
        canvas.DrawBox(area, 0, light);
        var battingArea = area with { Right = area.MidX };
        PaintPowerplay(canvas, battingArea, order.PowerplayOver);
        PaintAggression(canvas, battingArea, order.GetAggressionValues());
        PaintBowling(canvas, area with { Left = area.MidX }, order, isSpinner);
        var divider = new SKRect(area.MidX - 1.5f, area.Top, area.MidX + 1.5f, area.Bottom);
        canvas.DrawBox(divider, 0, SKColors.White.WithOpacity(.75f));
        canvas.Restore();
        canvas.DrawOutline(area, corner, SKColors.White.WithOpacity(.4f));
    }

    static void PaintPowerplay(SKCanvas canvas, SKRect area, int firstOver)
    {
        float stripe = area.Height / OverStripes.Overs;
        int start = Math.Clamp(firstOver, 1, PowerplayMark.LastStart);
        float top = area.Top + (start - 1) * stripe;
        var powerplay = SKRect.Create(area.Left, top, area.Width, PowerplayMark.Length * stripe);
        canvas.DrawBox(powerplay, 0, Fill.Horizontal(Palette.Gold.WithOpacity(.6f), Palette.Gold.WithOpacity(.1f)));
        canvas.DrawBox(powerplay with { Right = area.Left + area.Width * .054f }, 0, Palette.Gold);
    }

    /// <summary>Draws a bar with a ball at its end for each phase: the more aggressive, the longer.</summary>
    static void PaintAggression(SKCanvas canvas, SKRect area, IReadOnlyList<int> levels)
    {
        float margin = area.Width * .09f;
        float maxLength = area.Width - margin * 2.6f;
        float phaseHeight = area.Height / OverStripes.Overs * OverStripes.OversPerPhase;
        float thickness = phaseHeight * .42f;
        foreach (var (phase, level) in levels.Index())
        {
            // a phase that is left to the batsmen has a grey bar of half the length
            var color = Palette.Muted;
            float lengthShare = .5f;
            bool isPlanned = level is >= 0 and < BattingPlanner.AutoLevel;
            if (isPlanned)
            {
                color = AggressionStyles.All[level].Color;
                lengthShare = (level + 1f) / AggressionStyles.All.Count;
            }
            float left = area.Left + margin;
            float y = area.Top + (phase + .5f) * phaseHeight;
            var bar = new SKRect(left, y - thickness / 2, left + maxLength * lengthShare, y + thickness / 2);
            PaintShot(canvas, bar, color, thickness);
        }
    }

    static void PaintShot(SKCanvas canvas, SKRect bar, SKColor color, float thickness)
    {
        float ballX = bar.Right - thickness / 2;
        canvas.DrawBox(bar, thickness / 2, Fill.Horizontal(color.WithOpacity(.35f), color.Lighten(.08f)));
        canvas.DrawDisc(ballX, bar.MidY, thickness * .62f, SKColors.White);
        canvas.DrawDisc(ballX, bar.MidY, thickness * .48f, Palette.Red.Darken(.1f));
    }

    /// <summary>Draws a ball for each over, with a column for each bowler.</summary>
    static void PaintBowling(SKCanvas canvas, SKRect area, MatchOrder order, Func<int, bool> isSpinner)
    {
        var oversInOrder = order.PlannedOvers.OrderBy(over => over.OverNumber);
        var bowlerIds = oversInOrder.Select(over => over.PlayerId).Distinct().ToList();
        float stripeHeight = area.Height / OverStripes.Overs;
        float columnWidth = area.Width / Math.Max(MinColumns, bowlerIds.Count + 1);
        float radius = Math.Min(stripeHeight * .44f, columnWidth * .46f);
        foreach (var over in order.PlannedOvers)
        {
            int column = bowlerIds.IndexOf(over.PlayerId) + 1;
            float x = area.Left + column * columnWidth;
            float y = area.Top + (over.OverNumber - .5f) * stripeHeight;
            PaintBall(canvas, x, y, radius, isSpinner(over.PlayerId));
        }
    }

    /// <summary>Draws a ball with its shadow: white for spin, red for seam.</summary>
    static void PaintBall(SKCanvas canvas, float x, float y, float radius, bool isSpin)
    {
        var color = isSpin ? OverStripes.SpinBall : OverStripes.SeamBall;
        canvas.DrawDisc(x + radius * .2f, y + radius * .3f, radius, Palette.Night.WithOpacity(.35f));
        canvas.DrawDisc(x, y, radius, color);
    }
}
