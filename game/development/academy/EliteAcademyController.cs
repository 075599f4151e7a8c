namespace Vantrel.Game;

[Page(PageNames.EliteAcademy, "Elite academy", Icon.School, Feature = Feature.EliteAcademy)]
[InMenu(MenuPart.Upgrade, 4, "PLAYERS_EA_CLICKED")]
public sealed record ToEliteAcademy(int PlayerId = -1) : Route
{
    /// <summary>The key that records that the assistant has introduced the academy to the manager.</summary>
    public const string Welcome = "ea_intro_vessi_seen";
}

public sealed class EliteAcademyController : BaseController<EliteAcademyView, ToEliteAcademy>
{
    EliteAcademyPageData squad = new();
    SkillTreeData trees = new();
    Player player = new();
    bool isReadOnly;

    /// <summary>The popup in which another player is chosen. Null while it is closed.</summary>
    AcademyPlayersView? others;

    /// <summary>The trait that was last selected in the tree that isn't shown, batting or bowling.</summary>
    SkillCharacteristics? aside;

    protected override void Start()
    {
        player.Id = Args.PlayerId;
        View.HelpButton.Pressed = () => Show(new AcademyGuideView());
        View.Stage.Squad.Pressed = () => Run(Choose);
        View.Trees.Changed += tree =>
        {
            var looked = aside;
            aside = View.Tree.Chosen;
            Tell(bowling: tree == 1, looked);
        };
        View.Learnt = Show;
        new TraitDesk(this, _ => Show()) { SendsAtOnce = true }.Wire(View.Actions, View.Stage, () => new(player, View.Tree.Chosen!, trees));
        FollowOwn(Show);
    }

    IEnumerable<Player> All => squad.PlayersListPageData.Players.Concat(squad.NotEnoughExpPlayers).Concat(squad.NotEnoughSkillsPlayers);

    void Show()
    {
        Player seen = player, next = player;
        SkillTreeData? found = null;
        Load(View, ApiHelper.GetPlayersEligibleForEliteAcademyAndCurrentlyInAcademy(), _ =>
        {
            // another player has been chosen meanwhile
            if (player != seen) return;
            if (found != null) Show(next, found);
            else if (View.Tree.Chosen == null) View.Part.ShowInstead("His traits can't be reached right now.", Show);
        }, complete: async data =>
        {
            squad = data;
            others?.Squad.Show(squad, player.Id);
            var student = data.SkillTreeData.PlayerInEliteAcademy;
            var ready = data.PlayersListPageData.Players.FindAll(one => one.IsEligibleToUnlockCharacteristic);
            isReadOnly = student.Id <= 0 && ready.Count == 0;
            next = All.Append(student).FirstOrDefault(one => one.Id > 0 && one.Id == player.Id)
                ?? (student.Id > 0 ? student : ready.MaxBy(one => one.SkillIndex) ?? All.First());
            found = await Request(ApiHelper.GetPlayerSkillTree(next.Id));
        });
    }

    async Task Show(Player next)
    {
        if (await Request(ApiHelper.GetPlayerSkillTree(next.Id)) is { } data) Show(next, data);
    }

    void Show(Player next, SkillTreeData data)
    {
        // after an action on a trait, the trait stays selected
        bool isSame = next.Id == player.Id && View.Tree.Chosen != null;
        if (!isSame) aside = null;
        (player, trees) = (next, data);
        trees.CountFrom(Page.Screen!.Time.Real);
        bool bowls = trees.Studied is { } studied ? studied.TreeType == "bowling" : player.BowlingStars > player.BattingStars;
        Tell(isSame ? View.Trees.Chosen == 1 : bowls, isSame ? View.Tree.Chosen : null);
        if (isReadOnly) return;
        Teach(DevelopmentLessons.Academy, View, () =>
        {
            Game.Events.LogPurchase("ELITE_ACADEMY_VESSI_1_DISMISSED");
            if (View.Actions.JoinButton is { Active: true, Enabled: true } join) Game.Assistant.PointAt(join, Direction.Down);
        });
    }

    void Tell(bool bowling, SkillCharacteristics? looked = null) => View.Show(player, trees, bowling, isReadOnly, looked);

    async Task Choose()
    {
        others = Show(new AcademyPlayersView());
        others.Squad.Chosen = next =>
        {
            if (!HasPlace(next))
            {
                string lacking = squad.NotEnoughSkillsPlayers.Contains(next) ? "skill" : "experience";
                Game.Dialogs.ShowToastWithHeader("Currently Ineligible", $"This player needs more {lacking} to enter the Academy!");
                return;
            }
            others.Leave();
            Run(() => Show(next));
        };
        others.Squad.Show(squad, player.Id);
        await others.Left();
        others = null;
    }

    /// <summary>Whether the player can learn a trait, has learnt one, or is learning one now.</summary>
    bool HasPlace(Player one) =>
        one.IsEligibleToUnlockCharacteristic || one.GetUsedTraitsCount() > 0 || one.Id == squad.SkillTreeData.PlayerInEliteAcademy.Id;
}
