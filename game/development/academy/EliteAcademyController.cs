namespace Vantrel.Game;

[Page(PageNames.EliteAcademy, "Elite academy", Icon.School, Feature = Feature.EliteAcademy)]
[InMenu(MenuSection.Upgrade, 4, "PLAYERS_EA_CLICKED")]
public sealed record ToEliteAcademy(int PlayerId = -1) : Route
{
    /// <summary>The key that records that the assistant has introduced the academy to the manager.</summary>
    public const string IntroSeenKey = "ea_intro_vessi_seen";
}

public sealed class EliteAcademyController : BaseController<EliteAcademyView, ToEliteAcademy>
{
    EliteAcademyPageData pageData = new();
    SkillTreeData skillTrees = new();
    Player player = new();
    bool isReadOnly;

    /// <summary>The popup in which another player is chosen. Null while it is closed.</summary>
    AcademyPlayersView? others;

    /// <summary>The trait that was last selected in the tree that isn't shown, batting or bowling.</summary>
    SkillCharacteristics? otherTreeTrait;

    protected override void OnStart()
    {
        player.Id = Args.PlayerId;
        View.HelpButton.Pressed = () => Show(new AcademyGuideView());
        View.Stage.Squad.Pressed = () => Run(ChoosePlayer);
        View.Trees.Changed += tree =>
        {
            var looked = otherTreeTrait;
            otherTreeTrait = View.Tree.SelectedTrait;
            UpdateTraits(bowling: tree == 1, looked);
        };
        View.TraitLearnt = Refresh;
        new TraitActionHandler(this, _ => Refresh()) { SkipsConfirmation = true }
            .Wire(View.Actions, View.Stage, () => new(player, View.Tree.SelectedTrait!, skillTrees));
        AutoRefresh(Refresh);
    }

    IEnumerable<Player> AllPlayers => pageData.PlayersListPageData.Players.Concat(pageData.NotEnoughExpPlayers).Concat(pageData.NotEnoughSkillsPlayers);

    void Refresh()
    {
        Player seen = player, next = player;
        SkillTreeData? found = null;
        Load(View, ApiHelper.GetEliteAcademyPage(), _ =>
        {
            // another player has been chosen meanwhile
            if (player != seen) return;
            if (found != null) ShowPlayer(next, found);
            else if (View.Tree.SelectedTrait == null) View.Part.ShowMessage("His traits can't be reached right now.", Refresh);
        }, complete: async data =>
        {
            pageData = data;
            others?.Squad.Show(pageData, player.Id);
            var student = data.SkillTreeData.PlayerInEliteAcademy;
            var ready = data.PlayersListPageData.Players.FindAll(one => one.IsEligibleToUnlockCharacteristic);
            isReadOnly = student.Id <= 0 && ready.Count == 0;
            next = AllPlayers.Append(student).FirstOrDefault(one => one.Id > 0 && one.Id == player.Id)
                ?? (student.Id > 0 ? student : ready.MaxBy(one => one.SkillIndex) ?? AllPlayers.First());
            found = await Request(ApiHelper.GetPlayerSkillTree(next.Id));
        });
    }

    async Task LoadPlayer(Player next)
    {
        if (await Request(ApiHelper.GetPlayerSkillTree(next.Id)) is { } data) ShowPlayer(next, data);
    }

    void ShowPlayer(Player next, SkillTreeData data)
    {
        // after an action on a trait, the trait stays selected
        bool isSame = next.Id == player.Id && View.Tree.SelectedTrait != null;
        if (!isSame) otherTreeTrait = null;
        (player, skillTrees) = (next, data);
        skillTrees.StartCountdown(RootView.Screen!.Time.Real);
        bool bowls = skillTrees.TraitInTraining is { } studied ? studied.TreeType == "bowling" : player.BowlingStars > player.BattingStars;
        UpdateTraits(isSame ? View.Trees.SelectedIndex == 1 : bowls, isSame ? View.Tree.SelectedTrait : null);
        if (isReadOnly) return;
        Teach(DevelopmentLessons.Academy, View, () =>
        {
            Game.Events.LogPurchase("ELITE_ACADEMY_VESSI_1_DISMISSED");
            if (View.Actions.JoinButton is { Active: true, Enabled: true } join) Game.Assistant.PointAt(join, Direction.Down);
        });
    }

    void UpdateTraits(bool bowling, SkillCharacteristics? looked = null) => View.Show(player, skillTrees, bowling, isReadOnly, looked);

    async Task ChoosePlayer()
    {
        others = Show(new AcademyPlayersView());
        others.Squad.PlayerPressed = next =>
        {
            if (!CanViewTraits(next))
            {
                string lacking = pageData.NotEnoughSkillsPlayers.Contains(next) ? "skill" : "experience";
                Game.Dialogs.ShowTimedMessage("Currently Ineligible", $"This player needs more {lacking} to enter the Academy!");
                return;
            }
            others.ClosePopup();
            Run(() => LoadPlayer(next));
        };
        others.Squad.Show(pageData, player.Id);
        await others.UntilClosed();
        others = null;
    }

    /// <summary>Whether the player can learn a trait, has learnt one, or is learning one now.</summary>
    bool CanViewTraits(Player one) =>
        one.IsEligibleToUnlockCharacteristic || one.GetUsedTraitsCount() > 0 || one.Id == pageData.SkillTreeData.PlayerInEliteAcademy.Id;
}
