namespace Vantrel.Game;

/// <summary>Shows one trait of a player, with its effect and the buttons to learn more of it.</summary>
public sealed class TraitPanel : Panel
{
    public readonly TraitStage Stage = new(stands: .74f) { Height = 424, Alone = true };
    public readonly TraitActions Actions = new();

    readonly StudyLine study = new();

    public TraitPanel() =>
        (Corner, Padding, Gap, Children) = (Space.LargeCorner, new Inset(Space.Medium, Space.Medium, Space.Medium, Space.Large), Space.Medium,
            [Stage, study, new Row { Children = [Actions] }]);

    /// <summary>Called if the player finishes learning the trait while the panel is visible.</summary>
    public Action? Learnt { set => study.Learnt = value; }

    public void Show(Player player, SkillCharacteristics trait, SkillTreeData trees)
    {
        study.WhyHeStays = Actions.WhyHeStays = trees.WhyHeStays;
        study.FreeWeeks = trees.FreeCoolOffWeeksAvailable;
        Stage.Show(player);
        Stage.Show(trait);
        study.Show(trait);
        Actions.Show(trait);
    }
}
