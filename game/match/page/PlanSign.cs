/*
 * Shows the planned aggression as a name and a row of icons, with a disc behind the chosen one.
 * Show works out the level from the balls bowled in the current innings and stores it for Draw and
 * for the hint, which reads the fields when it is opened. It has to be called again as the innings
 * advances.
 */
namespace Vantrel.Game;

/// <summary>Shows the aggression that the batting side has planned for the current overs. It can't be changed during the match.</summary>
public sealed class PlanSign : Touchable
{
    const float Step = 33, Words = 150;
    const int OversOfALevel = 4;

    int level = -1, firstOver = 1;

    public PlanSign()
    {
        (Name, TouchReach, Width, Height) = ("Batting plan", Space.Small, Words + BattingWays.All.Count * Step, 30);
        Tip = () => new Hint($"Aggression: {BattingWays.Of(level).Name}\nOvers: {firstOver}-{firstOver + OversOfALevel - 1}", Name);
    }

    public void Show(MatchViewPage page)
    {
        var innings = page.Match.GetCurrentInnings();
        // Whole divisions give the four-over block: 30 balls are 5 overs, so phase 1 and overs
        // 5-8. From ball 120 on, phase is 5 or more, level becomes -1 and the sign is inactive.
        int phase = innings.TotalBalls / 6 / OversOfALevel;
        (level, firstOver) = (phase < 5 ? page.PlanOf(innings.Number)[phase] : -1, OversOfALevel * phase + 1);
        Active = level >= 0;
        Invalidate();
    }

    protected override void Draw(SKCanvas canvas)
    {
        canvas.Text(BattingWays.Of(level).Name, Words - 8, H / 2 + 1, Letter.Label.Sized(17).In(Palette.Text), 1);
        for (int i = 0; i < BattingWays.All.Count; i++)
        {
            var (_, icon, color) = BattingWays.All[i];
            float x = Words + (i + .5f) * Step;
            bool isOn = i == level;
            if (isOn) canvas.Disc(x, H / 2, H / 2, color.Darker(.1f));
            canvas.Icon(icon, x, H / 2, 21, isOn ? SKColors.White : color.Faint(level < BattingWays.All.Count ? .45f : 1));
        }
    }
}
