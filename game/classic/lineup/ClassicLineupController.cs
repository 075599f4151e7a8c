namespace Vantrel.Game;

/// <summary>
/// The classic line-up page, on which the whole plan for a match is set. Each board opens a sheet that edits a copy, which is only taken over
/// when the manager presses Done.
/// </summary>
[Classic(PagePlacement.Framed)]
public sealed partial class ClassicLineupController() : LineupControllerBase<ClassicLineupView>(new())
{
    /// <summary>Whether the plan for bowling first is shown.</summary>
    bool showsBowlingFirst;

    /// <summary>The plan that is shown. Each plan holds both a batting and a bowling order, as a side does both in a match.</summary>
    MatchOrder ShownOrder => showsBowlingFirst ? BowlFirstOrder : BatFirstOrder;

    /// <summary>False: the back button doesn't return to a line-up that has been saved or discarded.</summary>
    public override bool StaysInHistory => false;

    protected override void Wire()
    {
        Wire(View.Eleven, OpenEleven, "LINEUP_XI_CLICKED", onlyNew: true);
        Wire(View.Batting, () => OpenIfAllowed(Batting, OpenBatting), "LINEUP_BATTING_CLICKED", onlyNew: true);
        Wire(View.Bowling, () => OpenIfAllowed(Bowling, OpenBowling), "LINEUP_BOWLING_CLICKED", onlyNew: true);
        Wire(View.OpponentButton, () => OpenOpponent(bowls: false), "LINEUP_OPPONENT_CLICKED", onlyNew: true);
        Wire(View.CancelButton, () => Game.Frame!.OnBack(), "LINEUP_CANCEL_CLICKED", onlyNew: true);
        View.Pitch.InfoPressed += LogPitch;
        View.LoadButton.Pressed = () =>
        {
            if (NextSection < AllSet) Game.Dialogs.ShowToast(ClassicLessons.SetFirstMessages[NextSection]);
            else Run(OpenSavedLineups);
        };
        View.SaveButton.Pressed = () => Run(Save);
        View.Toss.Changed += toss =>
        {
            BatFirstOrder.Toss = toss;
            UpdateLeaveConfirmation();
        };
        View.Plan.Changed += plan =>
        {
            showsBowlingFirst = plan == 1;
            Show();
        };
        View.Kind.Changed += kind =>
        {
            if (!CheckKindAllowed(kind)) View.Kind.SelectedIndex = 0;
        };
    }

    /// <summary>Whether the match is still ahead, with an opponent whose line-up can be viewed.</summary>
    bool HasOpponent => Data.OpponentTeamName != "";

    protected override void Prepare()
    {
        View.Timer.TimerCompleteCallback = () => Run(async () =>
        {
            await OnMatchStarted();
            ShowMatch();
            ShowEleven();
        });
        View.LoadButton.Active = CanLoad;
        View.Plan.Active = Data.CanCurrentUserSetBatSecondLineup;
        View.Kind.Options = [.. Data.DefaultMatchOrderTypes.Select(kind => kind.Label)];
        View.Kind.UnlockedCount = Game.Manager.IsMember ? View.Kind.Options.Count : 1;
        OnLineupLoaded();
        ShowMatch();
        StartGuide();
    }

    /// <summary>Shows the match that the line-up is for. Without a match, or once it has begun, the line-up can only be kept for other matches.</summary>
    void ShowMatch()
    {
        const int LastLevelWithoutKept = 5;
        View.Subtitle = HasOpponent ? $"{Data.MatchType} · {Data.StadiumName}" : Purpose;
        View.ShowMatch(Data, Game.Manager);
        (View.KeepSwitch.IsOn, View.KeepSwitch.Enabled) = (ProposesKeeping, MatchId != -1);
        View.KeepSwitch.Active = View.Kind.Active =
            !IsForAlliance && (!HasOpponent || Game.Manager.IsMember || Game.Manager.ManagerLevel > LastLevelWithoutKept);
    }

    protected override void OnLineupLoaded() => View.Kind.SelectedIndex = ProposedKind;

    protected override void Show()
    {
        View.Toss.SelectedIndex = BatFirstOrder.Toss == 0 ? 0 : 1;
        ShowEleven();
        View.ShowBatting(Batsmen(ShownOrder), ShownOrder.GetAggressionValues(), ShownOrder.PowerplayOver);
        View.ShowBowling(Lineup.PlanOf(ShownOrder));
        var advice = new LineupAdvice(Lineup);
        (View.Batting.Advice, View.Bowling.Advice) = (advice.Batting(ShownOrder), advice.Bowling(ShownOrder));
        UpdateLeaveConfirmation();
    }

    protected override void ShowEleven()
    {
        foreach (var (i, section) in View.Sections.Index()) (section.IsNew, section.Alpha) = (i >= NextSection, i == Eleven || WhyNotOpen(i) == null ? 1 : .4f);
        View.Sides.ShowStars(Strength(Lineup.Side), OpponentStrength());
        View.ShowEleven(Lineup.Side.OfType<Player>(), BatFirstOrder.CaptainId, BatFirstOrder.WicketKeeperId);
        View.Eleven.Advice = new LineupAdvice(Lineup).Keeping is { Length: > 0 } gloves ? gloves : Advice;
    }

    /// <summary>Has the manager asked for confirmation before leaving the page with unsaved changes.</summary>
    void UpdateLeaveConfirmation() => LeaveConfirmation = IsSaved ? null : new(QuitHeading, QuitQuestion);

    protected override void OnSaved() => LeaveConfirmation = null;

    protected override void NavigateBack() => Game.Frame!.OnBack();

    /// <summary>Saves the line-up. If something is missing, opens the sheet on which it can be set instead.</summary>
    async Task Save()
    {
        if (SaveProblem is not var (why, board))
        {
            await Save(View.KeepSwitch.IsOn, View.Kind.SelectedIndex);
            return;
        }
        Game.Events.LogNewUser("LINEUP_SAVE_FAILED");
        // the problem may be in the plan that isn't shown
        if (Lineup.Problem == null ? showsBowlingFirst : board == Bowling && !Lineup.PlanOf(ShownOrder).FreeOvers.Any()) View.Plan.Select(
            1 - View.Plan.SelectedIndex);
        if (board == Eleven) OpenEleven();
        else if (board == Batting) OpenBatting();
        else OpenBowling();
        Game.Dialogs.ShowToast(why);
    }

    void OpenIfAllowed(int board, Action open)
    {
        if (WhyNotOpen(board) is { } why)
        {
            string closed = board == Batting ? "BATTING" : "BOWLING", missing = board == Bowling && NextSection == Batting ? "BAT" : "XI";
            Game.Events.LogNewUser($"LINEUP_{closed}_CLICKED_{missing}_FAILED");
            Game.Dialogs.ShowToast(why);
            PointAtNextSection();
        }
        else open();
    }

    IEnumerable<Player> Batsmen(MatchOrder order) => order.BattingOrder.Select(id => Lineup.FindPlayer(id)!);
}
