/*
 * Draws an icon for each aggression level, with the name of the planned level on their left. Show
 * works out the phase of the innings from the balls bowled and stores its level and first over,
 * which Draw and the tip then read. It has to be called again as the innings goes on, or the badge
 * stays at an earlier phase.
 */
namespace Vantrel.Game;

/// <summary>
/// Shows the aggression that the batting side has planned for the current overs. It can't be changed during the match.
/// </summary>
public sealed class BattingPlanBadge : PressableArea
{
    const float IconDistance = 33;
    const float TextWidth = 150;
    const int OversPerLevel = 4;
    const int PhaseCount = LineupRules.Overs / OversPerLevel;

    /// <summary>The <see cref="level"/> if no aggression is planned.</summary>
    const int NoLevel = -1;

    int level = NoLevel;
    int firstOver = 1;

    public BattingPlanBadge()
    {
        Name = "Batting plan";
        TouchMargin = Space.Small;
        Width = TextWidth + AggressionStyles.All.Count * IconDistance;
        Height = 30;
        Tip = () =>
            new Hint(
                $"Aggression: {AggressionStyles.GetStyle(level).Name}\nOvers: {firstOver}-{firstOver + OversPerLevel - 1}",
                Name
            );
    }

    public void Show(MatchViewPage page)
    {
        var innings = page.Match.GetCurrentInnings();
        // Both divisions round down: after 9 full overs, 9 / 4 gives phase 2, whose first over is
        // 4 * 2 + 1 = 9, so the tip says 9-12.
        int phase = innings.TotalBalls / Match.BallsPerOver / OversPerLevel;
        // Once all overs are bowled, the phase reaches PhaseCount, which would be past the end of
        // the plan.
        level = phase < PhaseCount ? page.AggressionPlanOf(innings.Number)[phase] : NoLevel;
        firstOver = OversPerLevel * phase + 1;
        Active = level >= 0;
        Invalidate();
    }

    protected override void Draw(SKCanvas canvas)
    {
        var textStyle = TextStyles.TinyLabel.WithColor(Palette.Text);
        canvas.DrawText(AggressionStyles.GetStyle(level).Name, TextWidth - 8, H / 2 + 1, textStyle, 1);
        // The half centres each icon in its slot: the first is at 150 + .5 * 33 = 166.5.
        for (int i = 0; i < AggressionStyles.All.Count; i++)
            DrawLevel(canvas, i, TextWidth + (i + .5f) * IconDistance);
    }

    void DrawLevel(SKCanvas canvas, int drawnLevel, float x)
    {
        var (_, icon, color) = AggressionStyles.All[drawnLevel];
        if (drawnLevel == level)
        {
            canvas.DrawDisc(x, H / 2, H / 2, color.Darken(.1f));
            canvas.DrawIcon(icon, x, H / 2, 21, SKColors.White);
            return;
        }
        // if the batsmen choose for themselves, no level stands out
        bool isOtherHighlighted = level < AggressionStyles.All.Count;
        canvas.DrawIcon(icon, x, H / 2, 21, color.WithOpacity(isOtherHighlighted ? .45f : 1));
    }
}
