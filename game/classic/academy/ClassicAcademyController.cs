namespace Vantrel.Game;

/// <summary>
/// The classic academy page. Shows who is studying and who could go next. What a player learns is chosen on his own
/// page.
/// </summary>
[Classic]
public sealed class ClassicAcademyController() : PageController<ClassicAcademyView, ToEliteAcademy>(new())
{
    TraitTreesData skillTrees = new();

    Player Student => skillTrees.PlayerInEliteAcademy;

    protected override void OnStart()
    {
        View.Squad.PlayerPressed = OpenPlayer;
        View.StudentPanel.Stage.Squad.Pressed = () => OpenPlayer(Student);
        View.StudentPanel.StudyCompleted = Refresh;
        var actionHandler = new TraitActionHandler(this, OpenPlayer);
        actionHandler.Wire(View.StudentPanel.Actions, View.StudentPanel.Stage, () =>
            new(Student, skillTrees.TraitInTraining!, skillTrees)
        );
        AutoRefresh(Refresh);
    }

    void Refresh() => Load(View, ApiHelper.GetEliteAcademyPage(), data =>
        {
            skillTrees = data.TraitTrees;
            View.Show(data);
        });

    void OpenPlayer(Player player) => Game.Go(new ToPlayer(player.Id, OpenAcademyPage: true));
}
