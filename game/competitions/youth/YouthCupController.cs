namespace Vantrel.Game;

/// <param name="Id">The ID of the cup that a notice is about, or 0. If set, the page opens with the cup's current stage
/// instead of the tips.</param>
/// <param name="OpenSquadTab">Whether to open the tab on which the manager enters a squad.</param>
[Page(PageNames.YouthCup, "Youth Cup", Icon.Sprout, Feature = Feature.YouthCup, Tab = Tab.Tournament)]
[InMenu(MenuSection.Compete, 2, "COMPETITION_U20_CLICKED")]
public sealed record ToYouthCup(int Id = 0, bool OpenSquadTab = false) : Route;

/// <summary>
/// The page of the cup for players under 20: tips, the cup's progress, and the squad for the next cup.
/// </summary>
public sealed class YouthCupController : CupControllerBase<YouthCupView, ToYouthCup>
{
    const string GuideHint = "show_u20Cup_FirstTimeinfographic";

    YouthCupData cup = new();

    /// <summary>The knockout rounds of the cup.</summary>
    List<CupStage> rounds = [];

    protected override void OnStart()
    {
        Wire(View.RulesButton, new ToGameManualCategory(ManualTopic.YouthCup));
        View.IntroButton.Pressed = () => Show(new YouthCupGuideView());
        View.Groups.GroupPressed = id => Game.Go(new ToYouthGroup(id));
        View.Groups.Range.Changed += LoadGroups;
        View.Knockouts.Rounds.Changed += LoadRound;
        WireTips();
        WireSquad();
        if (TryMarkAsSeen(GuideHint))
            Show(new YouthCupGuideView());
        base.OnStart();
    }

    void WireTips()
    {
        View.Tips.MatchPressed = id => Game.Go(new ToMatch(id));
        View.Tips.SendButton.Pressed = () => Run(SendTips);
        View.Tips.CountdownCompleted = Refresh;
        View.Tips.Unsent = PersistDraft(() => View.Tips.Unsent, "youth_tips");
    }

    void WireSquad()
    {
        Wire(View.Squad.ScoutButton, new ToScout());
        View.Squad.RegisterButton.Pressed = () => Run(SendSquad);
        View.Squad.WithdrawButton.Pressed = () => Run(Withdraw);
        View.Squad.Unsent = PersistDraft(() => View.Squad.Unsent, "youth_squad");
    }

    protected override void Refresh() => Load(View, ApiHelper.GetYouthCupPage(), Show);

    void Show(YouthCupData newCup)
    {
        var previousCup = cup.YouthCup;
        bool isFirstTime = previousCup.Id == 0;
        cup = newCup;
        rounds = cup.Stages.FindAll(stage => !stage.IsGroup && stage.Name != "PLAYOFF");
        View.Show(cup, OwnTeamId);
        WireMatchPanel();
        LoadTips();
        if (isFirstTime)
            OpenRequestedTab();
        if (cup.CanChooseSquad)
            LoadSquad();

        bool hasBeenDrawn = rounds.Count > 0;
        if (!hasBeenDrawn)
        {
            ShowFirstDraw();
            return;
        }
        LoadGroups(View.Groups.Range.SelectedIndex);
        ShowRounds(previousCup);
        LoadAllStars();
    }

    /// <summary>Opens the tab that the route asks for. If there is none, the page begins with the tips.</summary>
    void OpenRequestedTab()
    {
        if (Args.OpenSquadTab && cup.CanChooseSquad)
            View.Tabs.Select(YouthCupView.SquadTab);
        bool wantsCurrentStage = Args.Id > 0 && Args.Id == cup.YouthCup.Id;
        if (wantsCurrentStage && rounds.Count > 0)
            View.Tabs.Select(cup.YouthCup.Stage.IsGroup ? YouthCupView.GroupsTab : YouthCupView.KnockoutsTab);
    }

    void WireMatchPanel()
    {
        bool hasCountdown = cup.TimeLeft > 0 || cup.NextMatch.TimeLeft > 0;
        View.Match.CountdownCompleted = hasCountdown ? Refresh : null;
        View.Match.Button.Pressed = () =>
        {
            if (cup.NextMatch.Id > 0)
                Game.Go(new ToMatch(cup.NextMatch.Id));
            else
                View.Tabs.Select(YouthCupView.SquadTab);
        };
    }

    void LoadSquad() =>
        Load(View.Tabs[YouthCupView.SquadTab], ApiHelper.GetYouthCupRegistration(), squad =>
            View.Squad.Show(squad, isNext: squad.YouthCup.Id != cup.YouthCup.Id)
        );

    /// <summary>Shows when the first cup is drawn, in place of its groups, its rounds and its best players.</summary>
    void ShowFirstDraw()
    {
        int[] emptyTabs = [YouthCupView.GroupsTab, YouthCupView.KnockoutsTab, YouthCupView.AllStarsTab];
        foreach (int tab in emptyTabs)
            View.Tabs[tab].ShowMessage($"The first draw is {cup.YouthCup.DrawTimeText}.", icon: Icon.Sprout);
    }

    /// <summary>
    /// Shows the knockout rounds. When a new one begins, it is selected, unless the manager is looking at another one.
    /// </summary>
    void ShowRounds(YouthCupSummary previousCup)
    {
        bool isNewCup = cup.YouthCup.Id != previousCup.Id;
        bool isNewRound = cup.YouthCup.Stage.Id != previousCup.Stage.Id;
        bool isViewingRounds = View.Tabs.SelectedIndex == YouthCupView.KnockoutsTab;
        bool showsCurrentRound = isNewCup || isNewRound && !isViewingRounds;
        int selectedRound = showsCurrentRound ? FindCurrentRound() : View.Knockouts.Rounds.SelectedIndex;
        View.Knockouts.Rounds.Show(CupStyle.Youth, [.. rounds.Select(round => round.GetHeading().Replace('-', ' '))]);
        View.Knockouts.Rounds.Select(selectedRound);
    }

    /// <summary>
    /// Returns the index of the current knockout round. Before the knockouts, this is the first round; after the cup,
    /// the last.
    /// </summary>
    int FindCurrentRound()
    {
        int index = rounds.FindIndex(round => round.Id == cup.YouthCup.Stage.Id);
        if (index >= 0)
            return index;
        bool isCupOver = cup.YouthCup.PreviousStageId >= rounds[^1].Id;
        return isCupOver ? rounds.Count - 1 : 0;
    }

    void LoadTips() =>
        Load(
            View.Tabs[YouthCupView.TipsTab],
            ApiHelper.GetPredictions(),
            poll => Run(() => ShowTips(poll)),
            refused: ShowNoPoll
        );

    /// <summary>
    /// Between two cups, shows that there are no matches to tip. Other errors are shown in place of the tips.
    /// </summary>
    void ShowNoPoll(ApiResponse answer)
    {
        if (answer.GetErrorMessage() != Refusals.NoPoll)
            return;
        View.Tabs[YouthCupView.TipsTab].ShowContents();
        Run(() => ShowTips(new()));
    }

    async Task ShowTips(PredictionsData poll)
    {
        View.Show(poll);
        if (await Request(ApiHelper.GetPredictionLeaderboard(), quiet: true) is not { } board)
            return;
        View.Tabs[YouthCupView.TipsTab].UpdateContents(() => View.Tips.Show(board, Game.Manager.UserId));
    }

    /// <param name="range">The index of the selected range of groups, or -1 if none is selected yet.</param>
    void LoadGroups(int range)
    {
        int start = Math.Max(0, range) * YouthGroups.GroupsPerPage;
        int end = start + YouthGroups.GroupsPerPage;
        var request = ApiHelper.GetYouthCupGroups(cup.YouthCup.Id, start + 1, end);
        Load(View.Tabs[YouthCupView.GroupsTab], request, groups =>
        {
            View.Groups.Show(groups);
            View.Groups.OwnButton.Pressed = () => Game.Go(new ToYouthGroup(groups.UserCupGroupId));
        });
    }

    void LoadRound(int index)
    {
        var round = rounds[index];
        var request = ApiHelper.GetYouthCupKnockoutStage(cup.YouthCup.Id, round.Id);
        Load(View.Tabs[YouthCupView.KnockoutsTab], request, answer =>
        {
            ShowMatches();
            SubscribeToScores(answer.Matches, _ => ShowMatches(), () => LoadRound(index));

            void ShowMatches() => View.Knockouts.Show(round.GetHeading(), answer.Matches, OwnTeamId);
        });
    }

    void LoadAllStars()
    {
        int stageId = cup.YouthCup.PreviousStageId;
        var tab = View.Tabs[YouthCupView.AllStarsTab];
        if (stageId > 0)
        {
            Load(tab, ApiHelper.GetYouthCupAllStarTeam(cup.YouthCup.Id, stageId), team => ShowAllStars(team, stageId));
            return;
        }
        // the last cup's best eleven may still be waiting for the manager to open the tab
        tab.LoadRoutine = null;
        tab.ShowMessage("Each round's best eleven is chosen once its matches are over.", icon: Icon.StarShooting);
    }

    void ShowAllStars(YouthCupAllStarTeamData team, int stageId)
    {
        // matches that were played with an earlier version of the game can't be read any more
        if (team.Players.Count == 0)
        {
            string message =
                "This best eleven is no longer available. A new one will be chosen after the next matches.";
            View.Tabs[YouthCupView.AllStarsTab].ShowMessage(message, icon: Icon.StarShooting);
            return;
        }
        var stage = cup.Stages.Find(stage => stage.Id == stageId);
        View.Show(team, stage?.GetHeading() ?? "", OwnTeamId);
    }

    async Task SendTips()
    {
        var request = ApiHelper.SubmitPredictions(View.Tips.PollId, View.Tips.Answers);
        ShowAnswer(await Request(request, loading: "Submitting..."));
    }

    async Task SendSquad()
    {
        View.Squad.Error = "";
        List<int> playerIds = [.. View.Squad.Chosen.Select(player => player.Id)];
        var request = View.Squad.IsRegistered
            ? ApiHelper.UpdateYouthCupSquad(playerIds)
            : ApiHelper.SubmitYouthCupRegistration(playerIds);
        ShowAnswer(await Request(request, loading: "Submitting...", refused: ShowError));

        void ShowError(ApiResponse refusal) => View.Squad.Error = refusal.GetErrorMessage();
    }

    async Task Withdraw() =>
        ShowAnswer(await Request(ApiHelper.UnregisterYouthCup(View.Squad.CupId), loading: "Submitting.."));

    /// <summary>Shows the server's message after a change, and then the changed data.</summary>
    /// <param name="answer">Null if the request failed. The manager has already been told about that.</param>
    void ShowAnswer(ApiResponse? answer)
    {
        if (answer == null)
            return;
        Game.Dialogs.ShowToast(answer);
        Refresh();
    }
}
