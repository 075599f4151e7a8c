namespace Vantrel.Game;

[Page(PageNames.EliteAcademy, "Elite academy", Icon.School, Feature = Feature.EliteAcademy)]
[InMenu(MenuSection.Upgrade, 4, "PLAYERS_EA_CLICKED")]
public sealed record ToEliteAcademy(int PlayerId = -1) : Route
{
    /// <summary>The key that is stored once the assistant has introduced the academy to the manager.</summary>
    public const string IntroSeenKey = "ea_intro_vessi_seen";
}

public sealed class EliteAcademyController : BaseController<EliteAcademyView, ToEliteAcademy>
{
    EliteAcademyPageData pageData = new();
    TraitTreesData skillTrees = new();
    Player player = new();
    bool isReadOnly;

    /// <summary>The popup for choosing another player. Null while it is closed.</summary>
    AcademyPlayersView? playersPopup;

    /// <summary>
    /// The last selected trait in the tree that is hidden: the bowling tree while the batting tree is shown, and vice
    /// versa.
    /// </summary>
    PlayerTrait? otherTreeTrait;

    protected override void OnStart()
    {
        player.Id = Args.PlayerId;
        View.HelpButton.Pressed = () => Show(new AcademyGuideView());
        View.Stage.Squad.Pressed = () => Run(ChoosePlayer);
        View.Trees.Changed += tree =>
        {
            var previousTrait = otherTreeTrait;
            otherTreeTrait = View.Tree.SelectedTrait;
            UpdateTraits(bowling: tree == 1, previousTrait);
        };
        View.TraitLearnt = Refresh;
        new TraitActionHandler(this, _ => Refresh()) { SkipsConfirmation = true }.Wire(View.Actions, View.Stage, () =>
            new(player, View.Tree.SelectedTrait!, skillTrees)
        );
        AutoRefresh(Refresh);
    }

    IEnumerable<Player> AllPlayers =>
        pageData.QualifiedSquad.Players.Concat(pageData.InexperiencedPlayers).Concat(pageData.UnskilledPlayers);

    void Refresh()
    {
        Player shownPlayer = player;
        Player next = player;
        TraitTreesData? nextTrees = null;
        Load(
            View,
            ApiHelper.GetEliteAcademyPage(),
            _ =>
            {
                // the manager may have chosen another player while this was loading
                if (player != shownPlayer)
                    return;
                if (nextTrees != null)
                    ShowPlayer(next, nextTrees);
                else if (View.Tree.SelectedTrait == null)
                    View.Part.ShowMessage("His traits can't be loaded right now.", Refresh);
            },
            complete: async data =>
            {
                pageData = data;
                playersPopup?.Squad.Show(pageData, player.Id);
                var student = data.TraitTrees.PlayerInEliteAcademy;
                var ready = data.QualifiedSquad.Players.FindAll(one => one.CanLearnTrait);
                isReadOnly = student.Id <= 0 && ready.Count == 0;
                next = AllPlayers.Append(student).FirstOrDefault(one => one.Id > 0 && one.Id == player.Id)
                    ?? (student.Id > 0 ? student : ready.MaxBy(one => one.SkillIndex) ?? AllPlayers.First());
                nextTrees = await Request(ApiHelper.GetTraitTrees(next.Id));
            }
        );
    }

    async Task LoadPlayer(Player next)
    {
        if (await Request(ApiHelper.GetTraitTrees(next.Id)) is { } data)
            ShowPlayer(next, data);
    }

    void ShowPlayer(Player next, TraitTreesData data)
    {
        // after an action on a trait, the trait stays selected
        bool isSame = next.Id == player.Id && View.Tree.SelectedTrait != null;
        if (!isSame)
            otherTreeTrait = null;
        player = next;
        skillTrees = data;
        skillTrees.StartCountdown(RootView.Screen!.Time.Real);
        bool bowls = skillTrees.TraitInTraining is { } studied
            ? studied.TreeType == "bowling"
            : player.BowlingStars > player.BattingStars;
        UpdateTraits(isSame ? View.Trees.SelectedIndex == 1 : bowls, isSame ? View.Tree.SelectedTrait : null);
        if (isReadOnly)
            return;
        Teach(DevelopmentLessons.Academy, View, () =>
        {
            Game.Events.LogPurchase("ELITE_ACADEMY_VESSI_1_DISMISSED");
            if (View.Actions.JoinButton is { Active: true, Enabled: true } join)
                Game.Assistant.PointAt(join, Direction.Down);
        });
    }

    void UpdateTraits(bool bowling, PlayerTrait? selectedTrait = null) =>
        View.Show(player, skillTrees, bowling, isReadOnly, selectedTrait);

    async Task ChoosePlayer()
    {
        playersPopup = Show(new AcademyPlayersView());
        playersPopup.Squad.PlayerPressed = next =>
        {
            if (!CanViewTraits(next))
            {
                string lacking = pageData.UnskilledPlayers.Contains(next) ? "skill" : "experience";
                Game.Dialogs.ShowTimedMessage(
                    "Currently ineligible",
                    $"This player needs more {lacking} to enter the academy!"
                );
                return;
            }
            playersPopup.ClosePopup();
            Run(() => LoadPlayer(next));
        };
        playersPopup.Squad.Show(pageData, player.Id);
        await playersPopup.UntilClosed();
        playersPopup = null;
    }

    /// <summary>Whether the player can learn a trait, has learnt one, or is learning one now.</summary>
    bool CanViewTraits(Player one) =>
        one.CanLearnTrait || one.CountLearntTraitLevels() > 0 || one.Id == pageData.TraitTrees.PlayerInEliteAcademy.Id;
}
