namespace Vantrel.Game;

/// <param name="PlayerId">The ID of the player to list first, with a focus for his role. If 0, the player who benefits
/// most from the focus comes first.</param>
[Page(PageNames.Training, "Training", Icon.Whistle, Feature = Feature.Training)]
[InMenu(MenuSection.Upgrade, 1, "PLAYERS_TRAINING_CLICKED")]
public sealed record ToTraining(int PlayerId = 0) : Route
{
    /// <summary>The type of the reminder to train the team for its next match.</summary>
    public const string ReminderType = "LEAGUE_MATCH_TRAINING_REMINDER";
}

public sealed class TrainingController : BaseController<TrainingView, ToTraining>
{
    /// <summary>The group of member features to which <see cref="MemberFeature"/> belongs.</summary>
    const int MemberFeatureGroupId = 1;
    const string MemberFeature = "Schedule_Training";

    /// <summary>The ID that requests the next match.</summary>
    const int NextMatch = 0;

    /// <summary>
    /// The training codes of the players' own focuses, in the order of <see cref="TrainingFocus.IndividualFocuses"/>.
    /// </summary>
    static readonly int[] individualCodes =
    [
        TrainingCodes.Batting,
        TrainingCodes.BattingSeam,
        TrainingCodes.BattingSpin,
    ];

    TeamTrainingPage pageData = new();
    PlayersEligibleForTrainingData eligibility = new();

    /// <summary>Whether the manager's very first training took place on this page.</summary>
    bool hadFirstTraining;

    /// <summary>
    /// Whether there is no match to train for, for example between two seasons. If so, every change reloads the whole
    /// page, because a season may have started.
    /// </summary>
    bool hasNoMatch = true;

    readonly TrainingPlan plan = new();

    TrainableMatchData Match => pageData.TrainableMatch;
    TrainingType Focus => Match.CurrentTrainingType;
    bool IsMember => Game.Manager.IsMember;

    protected override void OnStart()
    {
        View.RequestedPlayerId = Args.PlayerId;
        Wire(View.HelpButton, new ToGameManualCategory(ManualTopic.Training));
        Wire(View.ReportLink, new ToSquadUpdate());
        View.Match.Pressed = ChooseMatch;
        View.Match.CountdownCompleted = OnMatchStarted;
        View.Focus.ChangeButton.Pressed = ChooseFocus;
        View.PicturePressed = player => Show(new PlayerPopup(player));
        View.PlayerPressed = player =>
        {
            if (Match.IsLaterMatch)
                TogglePlayer(player);
            else
                Run(() => TrainPlayer(player));
        };
        View.ScheduleButton.Pressed = () => Run(SendSchedule);
        View.FocusChanged = UpdateSchedule;
        AutoRefresh(() =>
        {
            if (hasNoMatch)
                LoadMatch(NextMatch);
            else
                Run(RefreshInBackground);
        });
    }

    void OnMatchStarted()
    {
        if (View.IsVisible)
            Game.Dialogs.ShowToast("The match has started. You can now train for the next one.");
        Run(RefreshInBackground);
    }

    void LoadMatch(int matchId)
    {
        Load(View, ApiHelper.GetMatchTraining(matchId, Args.PlayerId), SetData, refused: ShowNoMatch);

        void ShowNoMatch(ApiResponse refusal)
        {
            hasNoMatch = true;
            var leagueButton = new Button("To the league")
            {
                Icon = Icon.TrophyOutline,
                Pressed = () => Game.Go(new ToLeague()),
            };
            View.Part.ShowMessage(refusal.GetErrorMessage(), leagueButton);
        }
    }

    /// <summary>Updates the page in the background, so that the list of players keeps its scroll position.</summary>
    async Task RefreshInBackground()
    {
        var request = ApiHelper.GetMatchTraining(Match.MatchId, Args.PlayerId);
        if (await Request(request, quiet: true, refused: _ => { }) is { } data)
            SetData(data);
        else
            LoadMatch(Match.MatchId);
    }

    void SetData(TeamTrainingPage data)
    {
        Game.Events.LogForNewManager("TRAINING_PAGE_VISITED");
        bool isUnsent = !plan.IsSent(PlannedCodes);
        bool keepsSelection = KeepsSelection(data.TrainableMatch, isUnsent);
        if (keepsSelection)
            data.TrainableMatch.CurrentTrainingType = Focus;
        pageData = data;
        hasNoMatch = false;
        plan.LoadScheduled(Match, keepsSelection && isUnsent);
        if (!keepsSelection)
            ShowScheduledFocuses();
        LoadPlayers();
    }

    /// <summary>
    /// Returns whether the focus and the players that the manager has selected are kept after a reload. If not, the
    /// server's selection replaces them.
    /// </summary>
    /// <param name="isUnsent">Whether there are unsent changes. They take precedence over a schedule from another
    /// device.</param>
    bool KeepsSelection(TrainableMatchData newMatch, bool isUnsent)
    {
        bool isSameMatch = newMatch.MatchId == Match.MatchId && newMatch.IsLaterMatch == Match.IsLaterMatch;
        if (hasNoMatch || !isSameMatch || !newMatch.CanChangeTrainingFocus)
            return false;
        bool isScheduled = newMatch.ScheduledTrainings.Count > 0;
        return isUnsent || !isScheduled;
    }

    /// <summary>Shows the players' own focuses as the server has scheduled them.</summary>
    void ShowScheduledFocuses()
    {
        foreach (var training in Match.ScheduledTrainings)
        {
            int ownFocus = Array.IndexOf(individualCodes, training.TrainingTypeId);
            View.SetFocus(training.Player, Math.Max(0, ownFocus));
        }
    }

    /// <summary>
    /// The selected players' training codes by player ID, whether or not they have been sent to the server.
    /// </summary>
    Dictionary<int, int> PlannedCodes => plan.CodesOf(eligibility.Players, TrainingCodeOf);

    /// <summary>
    /// Loads the players who can train with the current focus. If the match has started in the meantime, the page moves
    /// on to the next match.
    /// </summary>
    void LoadPlayers() =>
        Load(
            View,
            CreatePlayersRequest(),
            answer =>
            {
                SetPlayers(answer);
                UpdateView();
                if (pageData.IsFirstTraining && !Game.SeenHints.Has(DevelopmentLessons.Training.Key))
                    Run(TeachTraining);
            },
            refused: _ => Run(RefreshInBackground)
        );

    ApiRequest<PlayersEligibleForTrainingData> CreatePlayersRequest()
    {
        if (pageData.IsFirstTraining)
            return ApiHelper.GetPlayersForFirstTraining();
        return Match.IsLaterMatch
            ? ApiHelper.GetPlayersToSchedule(Focus.Id, Match.MatchId)
            : ApiHelper.GetPlayersToTrain(Match.MatchId, Focus.Id);
    }

    /// <summary>Stores the players. The server's lists may overlap, but each player is only shown once.</summary>
    void SetPlayers(PlayersEligibleForTrainingData answer)
    {
        var trainedIds = Match.CompletedTrainings.Select(log => log.Player.Id);
        var eligible = answer.Players.ExceptBy(trainedIds, player => player.Id);
        var eligibleIds = answer.Players.Select(player => player.Id);
        var ineligible = answer.IneligiblePlayers.ExceptBy(eligibleIds, player => player.Id);
        eligibility = new()
        {
            Players = [.. eligible.OrderByDescending(player => player.Id == Args.PlayerId)],
            IneligiblePlayers = [.. ineligible],
        };
        plan.KeepOnly(eligibility.Players);
    }

    async Task TeachTraining()
    {
        while (View.Players[0] == null)
            await RealSeconds(.2);
        var firstRow = View.Players[0]!;
        Teach(DevelopmentLessons.Training, firstRow, () =>
            Game.Assistant.PointAt(firstRow.MainTrainButton, Direction.Down)
        );
    }

    void UpdateView()
    {
        View.Show(pageData, eligibility, Game.Shirt, IsMember, plan.SelectedIds);
        UpdateSchedule();
    }

    void UpdateSchedule()
    {
        var codes = PlannedCodes;
        bool isUnsent = !plan.IsSent(codes);
        View.UpdateScheduleButton(codes.Count, Focus.MaxPlayersAllowed, isUnsent);
        LeaveConfirmation =
            isUnsent && Match.IsLaterMatch
                ? new("Discard your changes?", "They'll be lost unless you schedule them first.")
                : null;
    }

    void ChooseMatch()
    {
        if (IsMember)
            Run(ShowMatchOptions);
        else
            OfferMembership("Plan ahead", "Members can plan the training for later matches, each with its own focus.");
    }

    async Task ShowMatchOptions()
    {
        // reload the list of matches, to update the time left until each match
        if (await Request(ApiHelper.GetMatchTraining(Match.MatchId)) is not { } latest)
            return;
        // if the manager has left the page in the meantime, the list only appears when they come back
        await RootView.UntilShown();
        Game.Dialogs.Choose("Select match", latest.MatchOptions, match =>
            Game.ConfirmLeaving(() => LoadMatch(match.Id))
        );
    }

    void ChooseFocus()
    {
        if (!Match.CanChangeTrainingFocus)
        {
            ExplainLockedFocus();
            return;
        }
        var popup = Show(new TrainingFocusPopup(pageData.TrainingTypes, Focus.Name, Game.Shirt, SelectFocus));
        if (pageData.IsFirstTraining)
            popup.CloseButton.Pressed = popup.Dismissed = () =>
            {
                Game.Events.LogForNewManager("TRAINING_FOCUS_CLOSED");
                popup.ClosePopup();
            };
    }

    void ExplainLockedFocus()
    {
        if (IsMember)
            Game.Dialogs.ShowToast(Refusals.FocusIsSet);
        else
            OfferMembership(
                "Too late to change focus",
                "Somebody has already trained for this match. Members can also plan the focus for later matches."
            );
    }

    void SelectFocus(TrainingType focus)
    {
        if (!focus.IsAllowed)
        {
            if (pageData.IsFirstTraining)
                Game.Events.LogForNewManager("TRAINING_OTHER_FOCUS_SELECTED");
            Game.Dialogs.ShowToast(focus.WhyNotAllowed);
            return;
        }
        Game.Events.LogForNewManager("TRAINING_ALLOWED_FOCUS_CLICKED");
        // the selected players are kept if the focus hasn't changed
        if (focus.Id == Focus.Id)
            return;
        Match.CurrentTrainingType = focus;
        plan.Clear();
        LoadPlayers();
    }

    void OfferMembership(string title, string reason)
    {
        var offer = Show(new MemberOnlyPopup(title, reason, MemberFeatureGroupId, MemberFeature));
        Wire(offer.MembershipButton, new ToMemberFeatures(MemberFeatureGroupId, MemberFeature));
    }

    void TogglePlayer(Player player)
    {
        bool hasChanged = plan.Toggle(player.Id, Focus.MaxPlayersAllowed);
        if (!hasChanged)
            Game.Dialogs.ShowToast("Player limit reached.");
        View.Part.UpdateContents(UpdateView);
    }

    /// <summary>
    /// Returns a player's training code. It depends on his own focus if each player has one, otherwise on the team's
    /// focus.
    /// </summary>
    int TrainingCodeOf(Player player)
    {
        if (TrainingFocus.Of(Focus.Name).IsIndividual)
            return individualCodes[View.FocusOf(player)];
        return Focus.Id == TrainingCodes.Keeping ? TrainingCodes.KeepingPlayer : Focus.Id;
    }

    async Task TrainPlayer(Player player)
    {
        // the manager has found the button, so the assistant doesn't need to point at it any more
        Game.Assistant.StopPointing();
        Game.Events.LogForNewManager($"TRAINING_STARTED_{Match.CompletedTrainings.Count + 1}");
        var focus = TrainingFocus.Of(Focus.Name);
        bool isFirstEver = pageData.IsFirstTraining;
        var answer = await RequestTraining(player);
        if (answer is not { Reports: [var report, ..] })
            return;

        double answeredAt = RootView.Screen!.Time.Real;
        Game.Reminders.Cancel(ToTraining.ReminderType);
        int trainedPlayers = Match.CompletedTrainings.Count + 1;
        Game.Events.LogForNewManager($"TRAINING_ANIMATION_SEEN_{trainedPlayers}");
        await ShowReport(report, player, focus);
        Game.Events.LogForNewManager($"TRAINING_ANIMATION_DISMISSED_{trainedPlayers}");

        bool canTrainOthers = Match.MatchId != 0;
        if (!canTrainOthers)
        {
            Game.Go(new ToHome());
            return;
        }
        Run(RefreshInBackground);
        hadFirstTraining |= isFirstEver;
        // the report may have been open for a while, and that time has to be subtracted from the countdown
        answer.Preparation.SecondsUntilMatch -= (int)(RootView.Screen.Time.Real - answeredAt);
        SuggestOtherPreparations(answer, trainedPlayers);
    }

    /// <summary>
    /// Shows what else helps to win the match, if it hasn't started yet and all its training slots are taken.
    /// </summary>
    void SuggestOtherPreparations(TrainingReportResponse answer, int trainedPlayers)
    {
        int? slots = pageData.TrainingTypes.Find(type => type.Id == Focus.Id)?.MaxPlayersAllowed;
        bool areSlotsTaken = trainedPlayers >= slots;
        if (areSlotsTaken && answer.Preparation.SecondsUntilMatch > 0)
            Game.ShowPreparation(answer, PreparationTask.Training, hadFirstTraining);
    }

    Task<TrainingReportResponse?> RequestTraining(Player player)
    {
        var codes = new Dictionary<int, int> { [player.Id] = TrainingCodeOf(player) };
        var request = pageData.IsFirstTraining
            ? ApiHelper.SubmitFirstTraining(codes)
            : ApiHelper.TrainForMatch(Match.MatchId, Focus.Id, codes);
        return Request(request, loading: "Training player...", refused: refusal =>
        {
            Game.Dialogs.ShowToast(refusal);
            // the page may be out of date, for example because the player has left or a response was lost
            Run(RefreshInBackground);
        });
    }

    async Task ShowReport(PlayerTrainingReport report, Player player, TrainingFocus focus)
    {
        var discipline = focus.Discipline ?? player.GetMainDiscipline();
        float starsBefore = player.StarsFor(discipline);
        await UntilBackFrom(Show(new TrainingReportPopup(report, $"{focus.Label} training", discipline, starsBefore)));
    }

    async Task SendSchedule()
    {
        var codes = PlannedCodes;
        var request = ApiHelper.ScheduleTraining(Focus.Id, codes, Match.MatchId);
        if (await Request(request) is not { } answer)
            return;
        plan.MarkSent(codes);
        UpdateSchedule();
        Game.Dialogs.ShowToast(answer);
    }
}
