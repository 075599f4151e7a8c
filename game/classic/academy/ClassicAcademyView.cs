namespace Vantrel.Game;

/// <summary>The classic academy on one page: what the present student learns, and the squad below.</summary>
public sealed class ClassicAcademyView : LoadedView
{
    public readonly TraitPanel Student = new();
    public readonly AcademySquad Squad = new() { HidesStudent = true };

    public ClassicAcademyView() => Student.Stage.Squad.Enabled = true;

    protected override Node BuildContents() => new Scroll
    {
        Child = new Column { Gap = Space.Medium, Padding = new Inset(Space.Edge, 24, Space.Edge, Space.Medium), Children = [Student, Squad] },
    };

    public void Show(EliteAcademyPageData data)
    {
        var trees = data.SkillTreeData;
        Student.Active = trees.Studied != null;
        if (trees.Studied is { } trait)
        {
            Student.Show(trees.PlayerInEliteAcademy, trait, trees);
            Student.Stage.Traits.Show(trees.PlayerInEliteAcademy);
        }
        Squad.Show(data);
    }
}
