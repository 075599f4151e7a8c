namespace Vantrel.Game;

/// <param name="PlayerId">He stands first; 0: whom the focus helps most.</param>
[Page(PageNames.Training, "Training", Icon.Whistle, Feature = Feature.Training)]
[InMenu(MenuPart.Upgrade, 1, "PLAYERS_TRAINING_CLICKED")]
public sealed record ToTraining(int PlayerId = 0) : Way
{
    /// <summary>The type of the reminder that nobody has trained for a match yet.</summary>
    public const string Reminder = "LEAGUE_MATCH_TRAINING_REMINDER";
}

public sealed class TrainingController : BaseController<TrainingView, ToTraining>
{
    /// <summary>The chapter about training among what members have, and the feature there.</summary>
    const int MemberChapter = 1;
    const string Planning = "Schedule_Training";

    /// <summary>The codes of what each can train for himself, in the order in which he is offered it.</summary>
    static readonly int[] ownCodes = [TrainingCodes.Batting, TrainingCodes.BattingSeam, TrainingCodes.BattingSpin];

    TeamTrainingPage page = new();
    PlayersEligibleForTrainingData offered = new();

    /// <summary>The manager has begun to train players on this page.</summary>
    bool isNew;

    /// <summary>Between two seasons there is no match to train for. The next one may begin while he is here.</summary>
    bool rests = true;

    readonly TrainingPlan plan = new();

    TrainableMatchData Match => page.TrainableMatch;
    bool IsMember => Game.Manager.IsMember;

    protected override void Start()
    {
        View.Wanted = Given.PlayerId;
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

    /// <param name="matchId">0: the next one.</param>
    void Open(int matchId) => Load(View, ApiHelper.GetTrainingData(matchId), Take, refused: answer =>
    {
        rests = true;
        View.Part.ShowInstead(
            answer.GetErrorMessage(), new Button("To the league") { Icon = Icon.TrophyOutline, Pressed = () => Game.Go(new ToLeague()) });
    });

    /// <summary>What is newer of the match comes without a word, and the list of players stays where it is.</summary>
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

    /// <summary>Whoever comes back finds what he has chosen for the match, though the server doesn't know it yet.</summary>
    /// <param name="isUnsent">What he hasn't sent counts more than what he has planned on another machine.</param>
    bool KeepsChoice(TrainableMatchData now, bool isUnsent)
    {
        bool isSame = !rests && (now.MatchId, now.IsMatchFutureMatch) == (Match.MatchId, Match.IsMatchFutureMatch);
        bool isPlanned = now.ScheduledTrainingPlayersData.Count > 0;
        return isSame && now.CanChangeTrainingFocus && (!isPlanned || isUnsent);
    }

    /// <summary>What those will train who are put down, whether the server knows it or not.</summary>
    Dictionary<int, int> Plan => plan.Of(offered.Players, CodeOf);

    /// <summary>Who can train depends on the focus. When the match has just begun, it is about the next one.</summary>
    void ShowOffered()
    {
        int focus = Match.CurrentTrainingType.Id;
        var address = page.ShowFakeTraining ? ApiHelper.GetPlayersForFakeTraining()
            : Match.IsMatchFutureMatch ? ApiHelper.GetPlayersEligibleForSchedulerTrainingDataForRevampedTraining(focus, Match.MatchId)
            : ApiHelper.GetPlayersEligibleForTrainingData(Match.MatchId, focus);
        Load(View, address, answer =>
        {
            // a server may name somebody twice: who has trained stands there already, and who can train isn't among those who can't
            var trained = Match.AlreadyTrainedPlayersData.Select(log => log.Player.Id);
            offered = new()
            {
                Players = [.. answer.Players.ExceptBy(trained, IdOf).OrderByDescending(player => player.Id == Given.PlayerId)],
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
            // the list says how soon each begins
            if (await Request(ApiHelper.GetTrainingData(Match.MatchId)) is not { } now) return;
            // he may be elsewhere when the answer comes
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
            // whoever has only looked at the others keeps those whom he has put down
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

    /// <summary>The code under which somebody is put down: his own focus where each has one, otherwise the team's.</summary>
    int CodeOf(Player player)
    {
        var focus = Match.CurrentTrainingType;
        return TrainingFocus.Of(focus.Name).IsIndividual ? ownCodes[View.OwnFocus(player)]
            : focus.Id == TrainingCodes.Keeping ? TrainingCodes.Keeper : focus.Id;
    }

    async Task Train(Player player)
    {
        // whomever he has chosen, he knows now what to press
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
            // he has left, or an answer was lost: what is shown is out of date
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
        // he may have looked at the report until the match began
        preparation.TimeLeftForCorrespondingMatch -= (int)(Page.Screen.Time.Real - answeredAt);
        // what else there is to do for the match comes when nobody more can train for it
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
