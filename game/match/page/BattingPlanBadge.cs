namespace Vantrel.Game;

/// <summary>
/// Shows the aggression that the batting side has planned for the current overs. It can't be changed during the match.
/// </summary>
public sealed class BattingPlanBadge : PressableArea
{
    const float IconDistance = 33;
    const float TextWidth = 150;
    const int OversPerLevel = 4;

    int level = -1;
    int firstOver = 1;

    public BattingPlanBadge()
    {
        Name = "Batting plan";
        TouchMargin = Space.Small;
        Width = TextWidth + AggressionStyles.All.Count * IconDistance;
        Height = 30;
        Tip = () =>
            new Hint(
                $"Aggression: {AggressionStyles.Of(level).Name}\nOvers: {firstOver}-{firstOver + OversPerLevel - 1}",
                Name
            );
    }

    public void Show(MatchViewPage page)
    {
        var innings = page.Match.GetCurrentInnings();
        int phase = innings.TotalBalls / 6 / OversPerLevel;
        level = phase < 5 ? page.AggressionPlanOf(innings.Number)[phase] : -1;
        firstOver = OversPerLevel * phase + 1;
        Active = level >= 0;
        Invalidate();
    }

    protected override void Draw(SKCanvas canvas)
    {
        canvas.Text(
            AggressionStyles.Of(level).Name,
            TextWidth - 8,
            H / 2 + 1,
            TextStyles.Label.Sized(17).In(Palette.Text),
            1
        );
        for (int i = 0; i < AggressionStyles.All.Count; i++)
        {
            var (_, icon, color) = AggressionStyles.All[i];
            float x = TextWidth + (i + .5f) * IconDistance;
            bool isOn = i == level;
            if (isOn)
                canvas.Disc(x, H / 2, H / 2, color.Darker(.1f));
            canvas.Icon(
                icon,
                x,
                H / 2,
                21,
                isOn ? SKColors.White : color.Opacity(level < AggressionStyles.All.Count ? .45f : 1)
            );
        }
    }
}
