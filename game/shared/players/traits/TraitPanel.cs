namespace Vantrel.Game;

/// <summary>Shows one trait of a player, with its effect and the buttons for learning its next level.</summary>
public sealed class TraitPanel : Panel
{
    public readonly TraitStage Stage = new(playerX: .74f) { Height = 424, IsPlayerFixed = true };
    public readonly TraitButtons Actions = new();

    readonly TraitStudyRow study = new();

    public TraitPanel()
    {
        Corner = Space.LargeCorner;
        Padding = new Inset(Space.Medium, Space.Medium, Space.Medium, Space.Large);
        Gap = Space.Medium;
        Children = [Stage, study, new Row { Children = [Actions] }];
    }

    /// <summary>Called if the player finishes learning the trait while the panel is visible.</summary>
    public Action? StudyCompleted
    {
        set => study.StudyCompleted = value;
    }

    public void Show(Player player, PlayerTrait trait, TraitTreesData trees)
    {
        Stage.Show(player, isStudying: trees.TraitInTraining != null);
        Stage.Show(trait);
        study.WhyNotJoinAcademy = trees.WhyNotJoinAcademy;
        study.FreeWeeks = trees.FreeWeeks;
        study.Show(trait);
        Actions.WhyNotJoinAcademy = trees.WhyNotJoinAcademy;
        Actions.Show(trait);
    }
}
