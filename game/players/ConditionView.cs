/*
 * Draws form and fitness as two rows of small boxes, each behind an icon. Show stores both values
 * and asks for a repaint; Draw then hands each row to Steps. The size depends only on the number
 * of levels, so a new player never changes the layout.
 */
namespace Vantrel.Game;

/// <summary>A player's form above his fitness, each as so many of six steps.</summary>
public sealed class ConditionView : Node
{
    const float Step = 9, Line = 22;

    int form, fitness;

    public void Show(Player player)
    {
        (form, fitness) = (player.getFormValue(), player.getFitnessValue());
        Invalidate();
    }

    /// <summary>
    /// With six levels this is 24 + 6 * 9 = 78 wide and 44 high.
    /// </summary>
    protected override SKSize Measure(float available) => new(24 + FormScale.Levels.Count * Step, 2 * Line);

    protected override void Draw(SKCanvas canvas)
    {
        Steps(canvas, Line / 2, Icon.TrendingUp, form, Palette.Lime);
        Steps(canvas, Line * 1.5f, Icon.Heart, fitness, Palette.Cyan);
    }

    /// <summary>
    /// A value of 4 colours boxes 0 to 3 and leaves the rest dark; 0 colours none.
    /// </summary>
    static void Steps(SKCanvas canvas, float y, Icon icon, int value, SKColor color)
    {
        canvas.Icon(icon, 9, y, 18, color);
        for (int i = 0; i < FormScale.Levels.Count; i++)
            canvas.Box(SKRect.Create(24 + i * Step, y - 6, Step - 3, 12), 2, i < value ? color : Palette.Night.Faint(.5f));
    }
}
