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
    const string Introduced = "show_u20Cup_FirstTimeinfographic";

    YouthCupData cup = new();
    List<CupStage> rounds = [];

    protected override void OnStart()
    {
        Wire(View.RulesButton, new ToGameManualCategory(ManualTopic.YouthCup));
        Wire(View.Squad.ScoutButton, new ToScout());
        View.IntroButton.Pressed = () => Show(new YouthCupGuideView());
        View.Tips.MatchPressed = id => Game.Go(new ToMatch(id));
        View.Tips.SendButton.Pressed = () => Run(SendTips);
        View.Tips.CountdownCompleted = Refresh;
        View.Tips.Unsent = PersistDraft(() => View.Tips.Unsent, "youth_tips");
        View.Squad.Unsent = PersistDraft(() => View.Squad.Unsent, "youth_squad");
        View.Groups.GroupPressed = id => Game.Go(new ToYouthGroup(id));
        View.Groups.Range.Changed += LoadGroups;
        View.Knockouts.Rounds.Changed += LoadRound;
        View.Squad.RegisterButton.Pressed = () => Run(SendSquad);
        View.Squad.WithdrawButton.Pressed = () => Run(Withdraw);
        if (IsFirstTime(Introduced))
            Show(new YouthCupGuideView());
        base.OnStart();
    }

    protected override void Refresh() => Load(View, ApiHelper.GetYouthCupPage(), Show);

    void Show(YouthCupData data)
    {
        bool isFirst = cup.YouthCup.Id == 0;
        bool isNewCup = data.YouthCup.Id != cup.YouthCup.Id;
        bool isNewRound = data.YouthCup.Stage.Id != cup.YouthCup.Stage.Id;
        cup = data;
        View.Show(cup, OwnTeamId);
        View.Match.CountdownCompleted = cup.TimeLeft > 0 || cup.NextMatch.TimeLeft > 0 ? Refresh : null;
        View.Match.Button.Pressed = () =>
        {
            if (cup.NextMatch.Id > 0)
                Game.Go(new ToMatch(cup.NextMatch.Id));
            else
                View.Tabs.Select(YouthCupView.SquadTab);
        };
        Load(
            View.Tabs[YouthCupView.TipsTab],
            ApiHelper.GetPredictions(),
            poll => Run(() => ShowTips(poll)),
            refused: ShowNoPoll
        );
        if (isFirst && Args.OpenSquadTab && cup.CanChooseSquad)
            View.Tabs.Select(YouthCupView.SquadTab);
        if (cup.CanChooseSquad)
            Load(View.Tabs[YouthCupView.SquadTab], ApiHelper.GetYouthCupRegistration(), squad =>
                View.Squad.Show(squad, squad.YouthCup.Id != cup.YouthCup.Id)
            );
        rounds = cup.Stages.FindAll(stage => !stage.IsGroup && stage.Name != "PLAYOFF");
        if (rounds.Count == 0)
        {
            foreach (int tab in new[] { YouthCupView.GroupsTab, YouthCupView.KnockoutsTab, YouthCupView.AllStarsTab })
                View.Tabs[tab].ShowMessage($"The first draw is {cup.YouthCup.DrawTimeText}.", icon: Icon.Sprout);
            return;
        }
        if (isFirst && Args.Id > 0 && Args.Id == cup.YouthCup.Id)
            View.Tabs.Select(cup.YouthCup.Stage.IsGroup ? YouthCupView.GroupsTab : YouthCupView.KnockoutsTab);
        LoadGroups(View.Groups.Range.SelectedIndex);
        // when a new round begins, show it, unless the manager is looking at another one
        bool isViewingKnockouts = View.Tabs.SelectedIndex == YouthCupView.KnockoutsTab;
        int seen = isNewCup || isNewRound && !isViewingKnockouts ? CurrentRound() : View.Knockouts.Rounds.SelectedIndex;
        View.Knockouts.Rounds.Show(CupStyle.Youth, [.. rounds.Select(round => round.GetHeading().Replace('-', ' '))]);
        View.Knockouts.Rounds.Select(seen);
        LoadAllStars();
    }

    /// <summary>
    /// Returns the index of the current knockout round. Before the knockouts, this is the first round; after the cup,
    /// the last.
    /// </summary>
    int CurrentRound()
    {
        int current = rounds.FindIndex(round => round.Id == cup.YouthCup.Stage.Id);
        return current >= 0 ? current
            : cup.YouthCup.PreviousStageId >= rounds[^1].Id ? rounds.Count - 1
            : 0;
    }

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

    void LoadGroups(int range)
    {
        int start = Math.Max(0, range) * YouthGroups.GroupsPerPage;
        Load(
            View.Tabs[YouthCupView.GroupsTab],
            ApiHelper.GetYouthCupGroups(cup.YouthCup.Id, start + 1, start + YouthGroups.GroupsPerPage),
            groups =>
            {
                View.Groups.Show(groups);
                View.Groups.OwnButton.Pressed = () => Game.Go(new ToYouthGroup(groups.UserCupGroupId));
            }
        );
    }

    void LoadRound(int number)
    {
        var round = rounds[number];
        Load(
            View.Tabs[YouthCupView.KnockoutsTab],
            ApiHelper.GetYouthCupKnockoutStage(cup.YouthCup.Id, round.Id),
            answer =>
            {
                Show();
                SubscribeToScores(answer.Matches, _ => Show(), () => LoadRound(number));

                void Show() => View.Knockouts.Show(round.GetHeading(), answer.Matches, OwnTeamId);
            }
        );
    }

    void LoadAllStars()
    {
        int last = cup.YouthCup.PreviousStageId;
        var tab = View.Tabs[YouthCupView.AllStarsTab];
        if (last == 0)
            tab.ShowMessage("Each day's best eleven is chosen once its matches are over.", icon: Icon.StarShooting);
        else
            Load(tab, ApiHelper.GetYouthCupAllStarTeam(cup.YouthCup.Id, last), team =>
            {
                if (team.Players.Count > 0)
                    View.Show(team, cup.Stages.Find(stage => stage.Id == last)?.GetHeading() ?? "", OwnTeamId);
                // matches that were played with an earlier version of the game can't be read any more
                else
                    tab.ShowMessage(
                        "This best eleven is no longer available. A new one will be chosen after the next matches.",
                        icon: Icon.StarShooting
                    );
            });
    }

    async Task SendTips() =>
        OnAnswer(
            await Request(ApiHelper.SubmitPredictions(View.Tips.PollId, View.Tips.Answers), loading: "Submitting...")
        );

    async Task SendSquad()
    {
        View.Squad.Error = "";
        List<int> chosen = [.. View.Squad.Chosen.Select(player => player.Id)];
        var request = View.Squad.IsRegistered
            ? ApiHelper.UpdateYouthCupSquad(chosen)
            : ApiHelper.SubmitYouthCupRegistration(chosen);
        OnAnswer(
            await Request(request, loading: "Submitting...", refused: answer =>
                View.Squad.Error = answer.GetErrorMessage()
            )
        );
    }

    async Task Withdraw() =>
        OnAnswer(await Request(ApiHelper.UnregisterYouthCup(View.Squad.CupId), loading: "Submitting.."));

    /// <param name="answer">Null if the request failed. The manager has already been told about that.</param>
    void OnAnswer(ApiResponse? answer)
    {
        if (answer == null)
            return;
        Game.Dialogs.ShowToast(answer);
        Refresh();
    }
}
