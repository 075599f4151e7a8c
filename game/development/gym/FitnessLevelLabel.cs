namespace Vantrel.Game;

/// <summary>A level of fitness, and its effect on a player's stars.</summary>
public sealed class FitnessLevelLabel : PressableArea
{
    readonly Label name,
        effect;

    public FitnessLevelLabel(float align)
    {
        name = new("", TextStyles.Figure) { Align = align };
        effect = new("", TextStyles.SmallNote) { Align = align };
        Width = 138;
        Add(new Column { Children = [name, effect] });
    }

    public FormLevel Level { get; private set; } = FormScale.Levels[0];

    /// <param name="note">The text to show instead of the effect.</param>
    public void Show(FormLevel level, string? note = null)
    {
        Level = level;
        name.Text = level.Name;
        name.Style = TextStyles.Figure.WithColor(GymFitness.ColorOf(level).Lighten(.3f));
        effect.Text = note ?? Describe(level.FitnessEffect);
    }

    static string Describe(int effect) => effect == 0 ? "usual stars" : $"{Format.SignedPercent(effect)} stars";
}
