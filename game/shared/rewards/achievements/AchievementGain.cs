namespace Vantrel.Game;

/// <summary>The progress that the manager has just made on an achievement, with a bar that fills up.</summary>
public sealed class AchievementGain : Row
{
    readonly Bar bar;
    readonly float reached;

    public AchievementGain(AchievementProgress achievement)
    {
        int newValue = achievement.CurrentValue + achievement.Increase;
        float max = Math.Max(1, achievement.MaxValue);
        bar = new(achievement.CurrentValue / max, Palette.Gold);
        reached = newValue / max;
        var (gain, color) = achievement.Increase switch
        {
            > 0 and var more => ("+" + Format.Number(more), Palette.Lime),
            0 => ("0", Palette.Muted),
            var less => ($"{less}", Palette.Red),
        };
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
            new Label(gain, TextStyles.SmallFigure.In(color)) { Width = 84, Align = 1 },
        ];
    }

    protected override void OnStart()
    {
        base.OnStart();
        bar.FillTo(reached);
    }
}
