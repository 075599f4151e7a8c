/*
 * Shows an achievement's title, its new count and the signed increase beside a bar. The
 * constructor sets the bar to the progress before the gain and keeps the progress after it, which
 * OnStart then uses as the target of the filling animation.
 */
namespace Vantrel.Game;

/// <summary>The progress that the manager has just made on an achievement, with a bar that fills up.</summary>
public sealed class AchievementGain : Row
{
    readonly Bar bar;
    readonly float newProgress;

    public AchievementGain(AchievementProgress achievement)
    {
        // CurrentValue is the value before the gain: with 3, an increase of 2 and a maximum of 10,
        // the bar goes from .3 to .5.
        int newValue = achievement.CurrentValue + achievement.Increase;
        // At least 1, so that a maximum of 0 can't cause a division by zero.
        float max = Math.Max(1, achievement.MaxValue);
        bar = new(achievement.CurrentValue / max, Palette.Gold);
        newProgress = newValue / max;

        string count = $"{Format.Number(newValue)} of {Format.Number(achievement.MaxValue)}";
        var header = new Row
        {
            Children =
            [
                new Label(achievement.Title, TextStyles.SmallName) { Grow = 1 },
                new Label(count, TextStyles.SmallNote),
            ],
        };
        var progress = new Column
        {
            Grow = 1,
            Gap = Space.Tiny,
            Children = [header, bar],
        };
        var (increase, color) = DescribeIncrease(achievement.Increase);
        var increaseLabel = new Label(increase, TextStyles.SmallFigure.WithColor(color)) { Width = 84, Align = 1 };
        Gap = Space.Medium;
        Children = [new Picture(achievement.TypeImageUrl, 52), progress, increaseLabel];
    }

    /// <summary>
    /// Only a gain needs a sign added, as a negative number brings its own minus.
    /// </summary>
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
