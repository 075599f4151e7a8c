namespace Vantrel.Game;

/// <param name="PlayerId">The ID of the player to list first, or 0 to list the player who benefits most from the focus
/// first.</param>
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
    bool IsMember => Game.Manager.IsMember;

    protected override void OnStart()
    {
        View.RequestedPlayerId = Args.PlayerId;
        Wire(View.HelpButton, new ToGameManualCategory(ManualTopic.Training));
        Wire(View.ReportLink, new ToSquadUpdate());
        View.Match.Pressed = ChooseMatch;
        View.Match.CountdownCompleted = () =>
        {
            if (View.IsVisible)
                Game.Dialogs.ShowToast("The match has started. Your players are now training for the next one.");
            Run(RefreshInBackground);
        };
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
                LoadMatch(0);
            else
                Run(RefreshInBackground);
        });
    }

    /// <param name="matchId">The match's ID, or 0 for the next match.</param>
    void LoadMatch(int matchId) => Load(View, ApiHelper.GetMatchTraining(matchId), SetData, refused: answer =>
        {
            hasNoMatch = true;
            View.Part.ShowMessage(
                answer.GetErrorMessage(),
                new Button("To the league") { Icon = Icon.TrophyOutline, Pressed = () => Game.Go(new ToLeague()) }
            );
        });

    /// <summary>Updates the page in the background, so that the list of players keeps its scroll position.</summary>
    async Task RefreshInBackground()
    {
        if (await Request(ApiHelper.GetMatchTraining(Match.MatchId), quiet: true, refused: _ => { }) is { } data)
            SetData(data);
        else
            LoadMatch(Match.MatchId);
    }

    void SetData(TeamTrainingPage data)
    {
        Game.Events.LogForNewManager("TRAINING_PAGE_VISITED");
        bool isUnsent = !plan.IsSent(PlannedCodes);
        bool keepsChoice = KeepsSelection(data.TrainableMatch, isUnsent);
        if (keepsChoice)
            data.TrainableMatch.CurrentTrainingType = Match.CurrentTrainingType;
        pageData = data;
        hasNoMatch = false;
        plan.LoadScheduled(Match, keepsChoice && isUnsent);
        if (!keepsChoice)
            foreach (var scheduled in Match.ScheduledTrainings)
                View.SetFocus(scheduled.Player, Math.Max(0, Array.IndexOf(individualCodes, scheduled.TrainingTypeId)));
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
        bool isSame = !hasNoMatch && (newMatch.MatchId, newMatch.IsLaterMatch) == (Match.MatchId, Match.IsLaterMatch);
        bool isPlanned = newMatch.ScheduledTrainings.Count > 0;
        return isSame && newMatch.CanChangeTrainingFocus && (!isPlanned || isUnsent);
    }

    /// <summary>
    /// The selected players' training codes by player ID, whether or not they have been sent to the server.
    /// </summary>
    Dictionary<int, int> PlannedCodes => plan.CodesOf(eligibility.Players, TrainingCodeOf);

    /// <summary>
    /// Loads the players who can train with the current focus. If the match has started in the meantime, the page moves
    /// on to the next match.
    /// </summary>
    void LoadPlayers()
    {
        int focus = Match.CurrentTrainingType.Id;
        var request =
            pageData.IsFirstTraining ? ApiHelper.GetPlayersForFirstTraining()
            : Match.IsLaterMatch ? ApiHelper.GetPlayersToSchedule(focus, Match.MatchId)
            : ApiHelper.GetPlayersToTrain(Match.MatchId, focus);
        Load(
            View,
            request,
            answer =>
            {
                // the server's lists may overlap, but each player is only shown once
                var trained = Match.CompletedTrainings.Select(log => log.Player.Id);
                eligibility = new()
                {
                    Players =
                    [
                        .. answer
                            .Players.ExceptBy(trained, IdOf)
                            .OrderByDescending(player => player.Id == Args.PlayerId),
                    ],
                    IneligiblePlayers = [.. answer.IneligiblePlayers.ExceptBy(answer.Players.Select(IdOf), IdOf)],
                };
                plan.KeepOnly(eligibility.Players);
                UpdateView();
                if (pageData.IsFirstTraining && !Game.SeenHints.Has(DevelopmentLessons.Training.Key))
                    Run(TeachTraining);
            },
            refused: _ => Run(RefreshInBackground)
        );

        static int IdOf(Player player) => player.Id;
    }

    async Task TeachTraining()
    {
        TraineeRow? first;
        while ((first = View.Players[0]) == null)
            await RealSeconds(.2);
        Teach(DevelopmentLessons.Training, first, () => Game.Assistant.PointAt(first.MainTrainButton, Direction.Down));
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
        View.UpdateScheduleButton(codes.Count, Match.CurrentTrainingType.MaxPlayersAllowed, isUnsent);
        LeaveConfirmation =
            isUnsent && Match.IsLaterMatch
                ? new("Discard your changes?", "They'll be lost unless you schedule them first.")
                : null;
    }

    void ChooseMatch()
    {
        if (!IsMember)
            OfferMembership("Plan ahead", "Members can plan the training for later matches, each with its own focus.");
        else
            Run(async () =>
            {
                // reloads the list of matches, to update the time left until each match
                if (await Request(ApiHelper.GetMatchTraining(Match.MatchId)) is not { } latest)
                    return;
                // if the manager has left the page in the meantime, the list only appears when they come back
                await RootView.UntilShown();
                Game.Dialogs.Choose("Select match", latest.MatchOptions, match =>
                    Game.ConfirmLeaving(() => LoadMatch(match.Id))
                );
            });
    }

    void ChooseFocus()
    {
        if (!Match.CanChangeTrainingFocus)
        {
            if (IsMember)
                Game.Dialogs.ShowToast(Refusals.FocusIsSet);
            else
                OfferMembership(
                    "Too late to change focus",
                    "Somebody has already trained for this match. Members can also plan the focus for later matches."
                );
            return;
        }
        var choice = Show(
            new TrainingFocusPopup(pageData.TrainingTypes, Match.CurrentTrainingType.Name, Game.Shirt, focus =>
            {
                if (focus.IsAllowed)
                    Game.Events.LogForNewManager("TRAINING_ALLOWED_FOCUS_CLICKED");
                else if (pageData.IsFirstTraining)
                    Game.Events.LogForNewManager("TRAINING_OTHER_FOCUS_SELECTED");
                if (!focus.IsAllowed)
                {
                    Game.Dialogs.ShowToast(focus.WhyNotAllowed);
                    return;
                }
                // the selected players are kept if the focus hasn't changed
                if (focus.Id == Match.CurrentTrainingType.Id)
                    return;
                Match.CurrentTrainingType = focus;
                plan.Clear();
                LoadPlayers();
            })
        );
        if (pageData.IsFirstTraining)
            choice.CloseButton.Pressed = choice.Dismissed = () =>
            {
                Game.Events.LogForNewManager("TRAINING_FOCUS_CLOSED");
                choice.ClosePopup();
            };
    }

    void OfferMembership(string title, string words)
    {
        var offer = Show(new MemberOnlyPopup(title, words, MemberFeatureGroupId, MemberFeature));
        Wire(offer.MembershipButton, new ToMemberFeatures(MemberFeatureGroupId, MemberFeature));
    }

    void TogglePlayer(Player player)
    {
        if (!plan.Toggle(player.Id, Match.CurrentTrainingType.MaxPlayersAllowed))
            Game.Dialogs.ShowToast("Player limit reached.");
        View.Part.UpdateContents(UpdateView);
    }

    /// <summary>
    /// Returns a player's training code. It depends on his own focus if each player has one, otherwise on the team's
    /// focus.
    /// </summary>
    int TrainingCodeOf(Player player)
    {
        var focus = Match.CurrentTrainingType;
        return TrainingFocus.Of(focus.Name).IsIndividual ? individualCodes[View.FocusOf(player)]
            : focus.Id == TrainingCodes.Keeping ? TrainingCodes.KeepingPlayer
            : focus.Id;
    }

    async Task TrainPlayer(Player player)
    {
        // the manager has found the button, so the assistant doesn't need to point at it any more
        Game.Assistant.StopPointing();
        Game.Events.LogForNewManager($"TRAINING_STARTED_{Match.CompletedTrainings.Count + 1}");
        var focus = TrainingFocus.Of(Match.CurrentTrainingType.Name);
        var discipline = focus.Discipline ?? player.MainDiscipline();
        var codes = new Dictionary<int, int> { [player.Id] = TrainingCodeOf(player) };
        bool isFirstEver = pageData.IsFirstTraining;
        var request = isFirstEver
            ? ApiHelper.SubmitFirstTraining(codes)
            : ApiHelper.TrainForMatch(Match.MatchId, Match.CurrentTrainingType.Id, codes);
        var answer = await Request(request, loading: "Training player...", refused: refusal =>
        {
            Game.Dialogs.ShowToast(refusal);
            // the page may be out of date, for example because the player has left or a response was lost
            Run(RefreshInBackground);
        });
        if (answer is not { Reports: [var report, ..] })
            return;
        double answeredAt = RootView.Screen!.Time.Real;
        Game.Reminders.Cancel(ToTraining.ReminderType);
        int trained = Match.CompletedTrainings.Count + 1;
        Game.Events.LogForNewManager($"TRAINING_ANIMATION_SEEN_{trained}");
        await BackFrom(
            Show(new TrainingReportPopup(report, $"{focus.Label} training", discipline, player.StarsFor(discipline)))
        );
        Game.Events.LogForNewManager($"TRAINING_ANIMATION_DISMISSED_{trained}");
        if (Match.MatchId == 0)
        {
            // no match is scheduled, so no more players can be trained
            Game.Go(new ToHome());
            return;
        }
        Run(RefreshInBackground);
        hadFirstTraining |= isFirstEver;
        var preparation = answer.Preparation;
        // the report may have been open for a while, and that time has to be subtracted from the countdown
        preparation.SecondsUntilMatch -= (int)(RootView.Screen.Time.Real - answeredAt);
        // other preparations for the match are only suggested when all training slots are taken
        if (
            preparation.SecondsUntilMatch > 0
            && trained
                >= pageData.TrainingTypes.Find(type => type.Id == Match.CurrentTrainingType.Id)?.MaxPlayersAllowed
        )
            Game.ShowPreparation(answer, PreparationTask.Training, hadFirstTraining);
    }

    async Task SendSchedule()
    {
        var codes = PlannedCodes;
        var request = ApiHelper.ScheduleTraining(Match.CurrentTrainingType.Id, codes, Match.MatchId);
        if (await Request(request) is not { } answer)
            return;
        plan.MarkSent(codes);
        UpdateSchedule();
        Game.Dialogs.ShowToast(answer);
    }
}
