namespace Vantrel.Game;

/// <param name="PlayerId">The ID of the player to show first. If there is no such player, the page chooses one.</param>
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
        View.Trees.Changed += _ => SwitchTree();
        View.TraitLearnt = Refresh;
        new TraitActionHandler(this, _ => Refresh()) { SkipsConfirmation = true }.Wire(View.Actions, View.Stage, () =>
            new(player, View.Tree.SelectedTrait!, skillTrees)
        );
        AutoRefresh(Refresh);
    }

    /// <summary>Shows the other tree, with the trait that was selected there before.</summary>
    void SwitchTree()
    {
        var traitToSelect = otherTreeTrait;
        otherTreeTrait = View.Tree.SelectedTrait;
        UpdateTraits(View.IsBowlingSelected, traitToSelect);
    }

    IEnumerable<Player> AllPlayers =>
        pageData.QualifiedSquad.Players.Concat(pageData.InexperiencedPlayers).Concat(pageData.UnskilledPlayers);

    Player Student => pageData.TraitTrees.PlayerInEliteAcademy;
    bool HasStudent => Student.Id > 0;
    IEnumerable<Player> ReadyPlayers => pageData.QualifiedSquad.Players.Where(candidate => candidate.CanLearnTrait);

    void Refresh()
    {
        Player shownPlayer = player;
        Player nextPlayer = player;
        TraitTreesData? nextTrees = null;
        Load(
            View,
            ApiHelper.GetEliteAcademyPage(),
            complete: async data =>
            {
                pageData = data;
                playersPopup?.Squad.Show(pageData, player.Id);
                isReadOnly = !HasStudent && !ReadyPlayers.Any();
                nextPlayer = FindPlayerToShow();
                nextTrees = await Request(ApiHelper.GetTraitTrees(nextPlayer.Id));
            },
            show: _ =>
            {
                // the manager may have chosen another player while this was loading
                if (player != shownPlayer)
                    return;
                if (nextTrees != null)
                    ShowPlayer(nextPlayer, nextTrees);
                else if (View.Tree.SelectedTrait == null)
                    View.Part.ShowMessage("His traits can't be loaded right now.", Refresh);
            }
        );
    }

    /// <summary>
    /// Returns the player whose traits are shown already. If he has left the squad, or no player has been shown yet,
    /// returns the player at the academy, or else the best of those who can go there.
    /// </summary>
    Player FindPlayerToShow()
    {
        var shownPlayer = AllPlayers
            .Append(Student)
            .FirstOrDefault(candidate => candidate.Id > 0 && candidate.Id == player.Id);
        if (shownPlayer != null)
            return shownPlayer;
        if (HasStudent)
            return Student;
        return ReadyPlayers.MaxBy(candidate => candidate.SkillIndex) ?? AllPlayers.First();
    }

    async Task LoadPlayer(Player nextPlayer)
    {
        if (await Request(ApiHelper.GetTraitTrees(nextPlayer.Id)) is { } data)
            ShowPlayer(nextPlayer, data);
    }

    void ShowPlayer(Player nextPlayer, TraitTreesData data)
    {
        // after an action on a trait, the trait stays selected
        bool keepsTrait = nextPlayer.Id == player.Id && View.Tree.SelectedTrait != null;
        player = nextPlayer;
        skillTrees = data;
        skillTrees.StartCountdown(RootView.Screen!.Time.Real);
        if (keepsTrait)
            UpdateTraits(View.IsBowlingSelected, View.Tree.SelectedTrait);
        else
        {
            otherTreeTrait = null;
            UpdateTraits(ShouldStartWithBowling());
        }
        if (!isReadOnly && !HasStudent)
            Teach(DevelopmentLessons.Academy, View, PointAtJoinButton);
    }

    /// <summary>
    /// Returns whether to show the bowling traits first: if the player is learning one of them or, while he isn't
    /// learning any trait, if he bowls better than he bats.
    /// </summary>
    bool ShouldStartWithBowling() =>
        skillTrees.TraitInTraining is { } trait
            ? trait.TreeType == "bowling"
            : player.BowlingStars > player.BattingStars;

    void PointAtJoinButton()
    {
        Game.Events.LogSalesEvent("ELITE_ACADEMY_VESSI_1_DISMISSED");
        if (View.Actions.JoinButton is { Active: true, Enabled: true } joinButton)
            Game.Assistant.PointAt(joinButton, Direction.Down);
    }

    void UpdateTraits(bool bowling, PlayerTrait? selectedTrait = null) =>
        View.Show(player, skillTrees, bowling, isReadOnly, selectedTrait);

    async Task ChoosePlayer()
    {
        playersPopup = Show(new AcademyPlayersView());
        playersPopup.Squad.PlayerPressed = chosenPlayer =>
        {
            if (!CanViewTraits(chosenPlayer))
            {
                ShowIneligible(chosenPlayer);
                return;
            }
            playersPopup.ClosePopup();
            Run(() => LoadPlayer(chosenPlayer));
        };
        playersPopup.Squad.Show(pageData, player.Id);
        await playersPopup.UntilClosed();
        playersPopup = null;
    }

    void ShowIneligible(Player candidate)
    {
        string lacking = pageData.UnskilledPlayers.Contains(candidate) ? "skill" : "experience";
        Game.Dialogs.ShowTimedMessage(
            "Currently ineligible",
            $"This player needs more {lacking} to enter the academy!"
        );
    }

    /// <summary>Whether the player can learn a trait, has learnt one, or is learning one now.</summary>
    bool CanViewTraits(Player candidate) =>
        candidate.CanLearnTrait || candidate.CountLearntTraitLevels() > 0 || candidate.Id == Student.Id;
}
