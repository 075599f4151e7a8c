namespace Vantrel.Game;

/// <param name="PlayerId">The ID of a player to put first, or 0 to begin with the player whom the focus helps most.</param>
[Page(PageNames.Training, "Training", Icon.Whistle, Feature = Feature.Training)]
[InMenu(MenuPart.Upgrade, 1, "PLAYERS_TRAINING_CLICKED")]
public sealed record ToTraining(int PlayerId = 0) : Route
{
    /// <summary>The type of the reminder that nobody has trained for a match yet.</summary>
    public const string Reminder = "LEAGUE_MATCH_TRAINING_REMINDER";
}

public sealed class TrainingController : BaseController<TrainingView, ToTraining>
{
    /// <summary>The chapter about training on the page of member features, and the feature in it.</summary>
    const int MemberChapter = 1;
    const string Planning = "Schedule_Training";

    /// <summary>The codes of what a player can train if each has his own focus, in the order of <see cref="TrainingFocus.OwnFocuses"/>.</summary>
    static readonly int[] ownCodes = [TrainingCodes.Batting, TrainingCodes.BattingSeam, TrainingCodes.BattingSpin];

    TeamTrainingPage page = new();
    PlayersEligibleForTrainingData offered = new();

    /// <summary>Whether the manager's very first training took place on this page.</summary>
    bool isNew;

    /// <summary>
    /// Whether there is no match to train for, as between two seasons. The page is then loaded anew with every change, as a season may have begun.
    /// </summary>
    bool rests = true;

    readonly TrainingPlan plan = new();

    TrainableMatchData Match => page.TrainableMatch;
    bool IsMember => Game.Manager.IsMember;

    protected override void Start()
    {
        View.Wanted = Args.PlayerId;
        Wire(View.HelpButton, new ToGameManualCategory(ManualPart.Training));
        Wire(View.ReportLink, new ToSquadUpdate());
        View.Match.Pressed = ChooseMatch;
        View.Match.TimeHasCome = () =>
        {
            if (View.Shown) Game.Dialogs.ShowToast("The match has begun. From now on they train for the next one.");
            Run(LookAgain);
        };
        View.Focus.Change.Pressed = ChooseFocus;
        View.Asked = player => Show(new PlayerPopup(player));
        View.Chosen = player =>
        {
            if (Match.IsMatchFutureMatch) PutDown(player);
            else Run(() => Train(player));
        };
        View.ScheduleButton.Pressed = () => Run(Schedule);
        View.OwnFocusChosen = ShowSchedule;
        FollowOwn(() =>
        {
            if (rests) Open(0);
            else Run(LookAgain);
        });
    }

    /// <param name="matchId">The match's ID, or 0 for the next match.</param>
    void Open(int matchId) => Load(View, ApiHelper.GetTrainingData(matchId), Take, refused: answer =>
    {
        rests = true;
        View.Part.ShowInstead(
            answer.GetErrorMessage(), new Button("To the league") { Icon = Icon.TrophyOutline, Pressed = () => Game.Go(new ToLeague()) });
    });

    /// <summary>Updates the page in the background, so that the list of players keeps its scroll position.</summary>
    async Task LookAgain()
    {
        if (await Request(ApiHelper.GetTrainingData(Match.MatchId), quiet: true, refused: _ => { }) is { } data) Take(data);
        else Open(Match.MatchId);
    }

    void Take(TeamTrainingPage data)
    {
        Game.Events.LogNewUser("TRAINING_PAGE_VISITED");
        bool isUnsent = !plan.IsSent(Plan), keepsChoice = KeepsChoice(data.TrainableMatch, isUnsent);
        if (keepsChoice) data.TrainableMatch.CurrentTrainingType = Match.CurrentTrainingType;
        (page, rests) = (data, false);
        plan.Read(Match, keepsChoice && isUnsent);
        if (!keepsChoice)
            foreach (var scheduled in Match.ScheduledTrainingPlayersData)
                View.SetOwnFocus(scheduled.Player, Math.Max(0, Array.IndexOf(ownCodes, scheduled.TrainingTypeId)));
        ShowOffered();
    }

    /// <summary>
    /// Whether focus and players that the manager has selected are kept when the page is reloaded, though the server doesn't know them yet.
    /// </summary>
    /// <param name="isUnsent">Whether there are unsent changes. They take precedence over what was scheduled on another machine.</param>
    bool KeepsChoice(TrainableMatchData now, bool isUnsent)
    {
        bool isSame = !rests && (now.MatchId, now.IsMatchFutureMatch) == (Match.MatchId, Match.IsMatchFutureMatch);
        bool isPlanned = now.ScheduledTrainingPlayersData.Count > 0;
        return isSame && now.CanChangeTrainingFocus && (!isPlanned || isUnsent);
    }

    /// <summary>The training codes of the selected players by their IDs, whether they have been sent to the server or not.</summary>
    Dictionary<int, int> Plan => plan.Of(offered.Players, CodeOf);

    /// <summary>Loads the players who can train, which depends on the focus. If the match has begun meanwhile, the page goes on to the next one.</summary>
    void ShowOffered()
    {
        int focus = Match.CurrentTrainingType.Id;
        var address = page.ShowFakeTraining ? ApiHelper.GetPlayersForFakeTraining()
            : Match.IsMatchFutureMatch ? ApiHelper.GetPlayersEligibleForSchedulerTrainingDataForRevampedTraining(focus, Match.MatchId)
            : ApiHelper.GetPlayersEligibleForTrainingData(Match.MatchId, focus);
        Load(View, address, answer =>
        {
            // servers may name a player in several lists: those who have trained are shown already, and nobody is shown both as able and unable to train
            var trained = Match.AlreadyTrainedPlayersData.Select(log => log.Player.Id);
            offered = new()
            {
                Players = [.. answer.Players.ExceptBy(trained, IdOf).OrderByDescending(player => player.Id == Args.PlayerId)],
                IneligiblePlayers = [.. answer.IneligiblePlayers.ExceptBy(answer.Players.Select(IdOf), IdOf)],
            };
            plan.KeepOnly(offered.Players);
            Show();
            if (page.ShowFakeTraining && !Game.Told.Has(DevelopmentLessons.Training.Told)) Run(Explain);
        }, refused: _ => Run(LookAgain));

        static int IdOf(Player player) => player.Id;
    }

    async Task Explain()
    {
        TraineeRow? first;
        while ((first = View.Players[0]) == null) await RealSeconds(.2);
        Teach(DevelopmentLessons.Training, first, () => Game.Assistant.PointAt(first.TrainFirst, Direction.Down));
    }

    void Show()
    {
        View.Show(page, offered, Game.Shirt, IsMember, plan.Chosen);
        ShowSchedule();
    }

    void ShowSchedule()
    {
        var now = Plan;
        bool isUnsent = !plan.IsSent(now);
        View.ShowSchedule(now.Count, Match.CurrentTrainingType.MaxPlayersAllowed, isUnsent);
        Farewell = isUnsent && Match.IsMatchFutureMatch ? new("Forget your changes?", "They only count when you schedule them. Are you sure?") : null;
    }

    void ChooseMatch()
    {
        if (!IsMember) OfferMembership("Train ahead", "Members plan the training of their next matches, each with a focus of its own.");
        else Run(async () =>
        {
            // loaded again, as the list says how soon each match begins
            if (await Request(ApiHelper.GetTrainingData(Match.MatchId)) is not { } now) return;
            // the manager may have left the page when the response arrives
            await Page.UntilShown();
            Game.Dialogs.Choose("Select Match", now.MatchListDropdownData, match => Game.LeavePage(() => Open(match.Id)));
        });
    }

    void ChooseFocus()
    {
        if (!Match.CanChangeTrainingFocus)
        {
            if (IsMember) Game.Dialogs.ShowToast(Refusals.FocusIsSet);
            else OfferMembership("Focus is set", "Somebody has trained for this match already. Members choose a focus for each of their next matches, too.");
            return;
        }
        var choice = Show(new TrainingFocusPopup(page.TrainingTypes, Match.CurrentTrainingType.Name, Game.Shirt, focus =>
        {
            if (focus.IsAllowed) Game.Events.LogNewUser("TRAINING_ALLOWED_FOCUS_CLICKED");
            else if (page.ShowFakeTraining) Game.Events.LogNewUser("TRAINING_OTHER_FOCUS_SELECTED");
            if (!focus.IsAllowed)
            {
                Game.Dialogs.ShowToast(focus.NotAllowedString);
                return;
            }
            // the selected players are kept if the focus hasn't changed
            if (focus.Id == Match.CurrentTrainingType.Id) return;
            Match.CurrentTrainingType = focus;
            plan.Clear();
            ShowOffered();
        }));
        if (page.ShowFakeTraining) choice.CloseButton.Pressed = choice.Dismissed = () =>
        {
            Game.Events.LogNewUser("TRAINING_FOCUS_CLOSED");
            choice.Leave();
        };
    }

    void OfferMembership(string title, string words)
    {
        var offer = Show(new MemberOnlyPopup(title, words, MemberChapter, Planning));
        Wire(offer.Membership, new ToMemberFeatures(MemberChapter, Planning));
    }

    void PutDown(Player player)
    {
        if (!plan.Toggle(player.Id, Match.CurrentTrainingType.MaxPlayersAllowed)) Game.Dialogs.ShowToast("Max players limit reached.");
        View.Part.Renew(Show);
    }

    /// <summary>The training code of a player: that of his own focus if each player has one, otherwise that of the team's focus.</summary>
    int CodeOf(Player player)
    {
        var focus = Match.CurrentTrainingType;
        return TrainingFocus.Of(focus.Name).IsIndividual ? ownCodes[View.OwnFocus(player)]
            : focus.Id == TrainingCodes.Keeping ? TrainingCodes.Keeper : focus.Id;
    }

    async Task Train(Player player)
    {
        // the manager has found the button, whether for the suggested player or for another
        Game.Assistant.StopPointing();
        Game.Events.LogNewUser($"TRAINING_STARTED_{Match.AlreadyTrainedPlayersData.Count + 1}");
        var focus = TrainingFocus.Of(Match.CurrentTrainingType.Name);
        var craft = focus.Craft ?? player.MainCraft();
        var codes = new Dictionary<int, int> { [player.Id] = CodeOf(player) };
        bool isFirstEver = page.ShowFakeTraining;
        var address = isFirstEver ? ApiHelper.GiveTrainingWithoutMatch(codes)
            : ApiHelper.TrainForMatch(Match.MatchId, Match.CurrentTrainingType.Id, codes);
        var answer = await Request(address, loading: "Training Player..", refused: refusal =>
        {
            Game.Dialogs.ShowToast(refusal);
            // the player may have left, or a response may have been lost, so the page is out of date
            Run(LookAgain);
        });
        if (answer is not { InstantTrainingLogs: [var report, ..] }) return;
        double answeredAt = Page.Screen!.Time.Real;
        Game.Reminders.Cancel(ToTraining.Reminder);
        int trained = Match.AlreadyTrainedPlayersData.Count + 1;
        Game.Events.LogNewUser($"TRAINING_ANIMATION_SEEN_{trained}");
        await BackFrom(Show(new TrainingReportPopup(report, $"{focus.Label} training", craft, player.StarsFor(craft))));
        Game.Events.LogNewUser($"TRAINING_ANIMATION_DISMISSED_{trained}");
        if (Match.MatchId == 0)
        {
            // there is no match yet for which others could train
            Game.Go(new ToHome());
            return;
        }
        Run(LookAgain);
        isNew |= isFirstEver;
        var preparation = answer.PreparationBarData;
        // the match may have begun while the report was open
        preparation.TimeLeftForCorrespondingMatch -= (int)(Page.Screen.Time.Real - answeredAt);
        // other preparations for the match are only suggested when all places in the training are taken
        if (preparation.TimeLeftForCorrespondingMatch > 0
            && trained >= page.TrainingTypes.Find(type => type.Id == Match.CurrentTrainingType.Id)?.MaxPlayersAllowed)
            Game.ShowPreparation(answer, Chore.Training, isNew);
    }

    async Task Schedule()
    {
        var codes = Plan;
        var address = ApiHelper.SubmitSchedulerTrainingDataForRevampedTraining(Match.CurrentTrainingType.Id, codes, Match.MatchId);
        if (await Request(address) is not { } answer) return;
        plan.MarkSent(codes);
        ShowSchedule();
        Game.Dialogs.ShowToast(answer);
    }
}
