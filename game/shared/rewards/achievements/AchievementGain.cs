namespace Vantrel.Game;

/// <summary>The progress that the manager has just made on an achievement, with a bar that fills up.</summary>
public sealed class AchievementGain : Row
{
    readonly Bar bar;
    readonly float newProgress;

    public AchievementGain(AchievementProgress achievement)
    {
        int newValue = achievement.CurrentValue + achievement.Increase;
        float max = Math.Max(1, achievement.MaxValue);
        bar = new(achievement.CurrentValue / max, Palette.Gold);
        newProgress = newValue / max;
        var (increase, color) = DescribeIncrease(achievement.Increase);
        Gap = Space.Medium;
        Children =
        [
            new Picture(achievement.TypeImageUrl, 52),
            new Column
            {
                Grow = 1,
                Gap = Space.Tiny,
                Children =
                [
                    new Row
                    {
                        Children =
                        [
                            new Label(achievement.Title, TextStyles.SmallName) { Grow = 1 },
                            new Label(
                                $"{Format.Number(newValue)} of {Format.Number(achievement.MaxValue)}",
                                TextStyles.SmallNote
                            ),
                        ],
                    },
                    bar,
                ],
            },
            new Label(increase, TextStyles.SmallFigure.WithColor(color)) { Width = 84, Align = 1 },
        ];
    }

    static (string Text, SKColor Color) DescribeIncrease(int increase) =>
        increase switch
        {
            > 0 => ($"+{Format.Number(increase)}", Palette.Lime),
            0 => ("0", Palette.Muted),
            < 0 => ($"{increase}", Palette.Red),
        };

    protected override void OnStart()
    {
        base.OnStart();
        bar.FillTo(newProgress);
    }
}
