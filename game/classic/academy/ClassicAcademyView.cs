/*
 * Stacks the panel of the current student above the squad in one scrolling column. Each call of
 * Show passes the loaded data on to both parts, and the panel is only active while a trait is
 * being trained.
 */
namespace Vantrel.Game;

/// <summary>The classic academy on one page: what the current student is learning, and the squad below.</summary>
public sealed class ClassicAcademyView : LoadedView
{
    public readonly TraitPanel StudentPanel = new();
    public readonly AcademySquad Squad = new() { HidesStudent = true };

    /// <summary>
    /// Lets the student on the stage be pressed; the controller opens his page then.
    /// </summary>
    public ClassicAcademyView() => StudentPanel.Stage.Squad.Enabled = true;

    protected override Node BuildContents() =>
        new ScrollView
        {
            Child = new Column
            {
                Gap = Space.Medium,
                Padding = new Inset(Space.Edge, 24, Space.Edge, Space.Medium),
                Children = [StudentPanel, Squad],
            },
        };

    public void Show(EliteAcademyPageData data)
    {
        var trees = data.TraitTrees;
        var trait = trees.TraitInTraining;
        StudentPanel.Active = trait != null;
        // Without a trait there is no study to show, so the hidden panel keeps its earlier
        // contents.
        if (trait != null)
        {
            StudentPanel.Show(trees.PlayerInEliteAcademy, trait, trees);
            StudentPanel.Stage.Traits.Show(trees.PlayerInEliteAcademy);
        }
        Squad.Show(data);
    }
}
