namespace Vantrel.Game;

/// <summary>The classic academy page: who is studying, and who could go next. What a player learns is chosen on the player's own page.</summary>
[Classic]
public sealed class ClassicAcademyController() : PageController<ClassicAcademyView, ToEliteAcademy>(new())
{
    SkillTreeData trees = new();

    Player Student => trees.PlayerInEliteAcademy;

    protected override void Start()
    {
        View.Squad.Chosen = Open;
        View.Student.Stage.Squad.Pressed = () => Open(Student);
        View.Student.Learnt = Look;
        new TraitDesk(this, Open).Wire(View.Student.Actions, View.Student.Stage, () => new(Student, trees.Studied!, trees));
        FollowOwn(Look);
    }

    void Look() => Load(View, ApiHelper.GetPlayersEligibleForEliteAcademyAndCurrentlyInAcademy(), data =>
    {
        trees = data.SkillTreeData;
        View.Show(data);
    });

    void Open(Player player) => Game.Go(new ToPlayer(player.Id, OpenAcademyPage: true));
}
