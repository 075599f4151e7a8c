namespace Vantrel.Game;

/// <summary>
/// The classic line-up page, where the manager sets the whole plan for a match. Each section opens a sheet that edits a
/// copy. The changes only count once the manager presses Done.
/// </summary>
[Classic(PagePlacement.Framed)]
public sealed partial class ClassicLineupController() : LineupControllerBase<ClassicLineupView>(new())
{
    /// <summary>The options of <see cref="ClassicLineupView.Plan"/>.</summary>
    const int BatFirstPlan = 0;
    const int BowlFirstPlan = 1;

    bool showsBowlingFirst;

    /// <summary>The plan that is shown. Each plan has both a batting and a bowling order.</summary>
    MatchOrder ShownOrder => showsBowlingFirst ? BowlFirstOrder : BatFirstOrder;

    /// <summary>False, so that the back button doesn't return to a line-up that has been saved or discarded.</summary>
    public override bool StaysInHistory => false;

    protected override void Wire()
    {
        Wire(View.Eleven, OpenEleven, "LINEUP_XI_CLICKED", onlyNew: true);
        Wire(View.Batting, () => OpenIfAllowed(Batting, OpenBatting), "LINEUP_BATTING_CLICKED", onlyNew: true);
        Wire(View.Bowling, () => OpenIfAllowed(Bowling, OpenBowling), "LINEUP_BOWLING_CLICKED", onlyNew: true);
        Wire(View.OpponentButton, () => OpenOpponent(bowlersOnly: false), "LINEUP_OPPONENT_CLICKED", onlyNew: true);
        Wire(View.CancelButton, () => Game.Frame!.OnBack(), "LINEUP_CANCEL_CLICKED", onlyNew: true);
        View.Pitch.InfoPressed += LogPitch;
        View.LoadButton.Pressed = LoadSavedLineup;
        View.SaveButton.Pressed = () => Run(Save);
        View.Toss.Changed += toss =>
        {
            BatFirstOrder.Toss = toss;
            UpdateLeaveConfirmation();
        };
        View.Plan.Changed += plan =>
        {
            showsBowlingFirst = plan == BowlFirstPlan;
            Show();
        };
        View.Kind.Changed += kind =>
        {
            bool isAllowed = CheckKindAllowed(kind);
            if (!isAllowed)
                View.Kind.SelectedIndex = UsualSide;
        };
    }

    void LoadSavedLineup()
    {
        if (NextSection < AllSet)
            Game.Dialogs.ShowToast(ClassicLessons.SetFirstMessages[NextSection]);
        else
            Run(OpenSavedLineups);
    }

    /// <summary>
    /// Whether the line-up is for a match that hasn't started, so that the opponent's line-up can be viewed.
    /// </summary>
    bool HasOpponent => Data.OpponentTeamName != "";

    protected override void Prepare()
    {
        View.Timer.TimerCompleteCallback = () => Run(ShowStartedMatch);
        View.LoadButton.Active = CanLoad;
        View.Plan.Active = Data.CanSetBowlFirstLineup;
        View.Kind.Options = [.. Data.DefaultLineupTypes.Select(kind => kind.Label)];
        View.Kind.UnlockedCount = Game.Manager.IsMember ? View.Kind.Options.Count : 1;
        OnLineupLoaded();
        ShowMatch();
        StartGuide();
    }

    async Task ShowStartedMatch()
    {
        await OnMatchStarted();
        ShowMatch();
        ShowEleven();
    }

    /// <summary>
    /// Shows the match that the line-up is for. If there is none, or it has started, the line-up can only be saved for
    /// later matches.
    /// </summary>
    void ShowMatch()
    {
        // new managers save their line-up without being asked whether to use it for later matches, too
        const int MaxLevelWithoutChoice = 5;
        bool isExperienced = Game.Manager.IsMember || Game.Manager.ManagerLevel > MaxLevelWithoutChoice;
        bool canSaveForLater = !IsForAlliance && (!HasOpponent || isExperienced);
        View.Subtitle = HasOpponent ? $"{Data.MatchType} · {Data.StadiumName}" : Purpose;
        View.ShowMatch(Data, Game.Manager);
        View.KeepSwitch.IsOn = ProposesKeeping;
        View.KeepSwitch.Enabled = HasMatch;
        View.KeepSwitch.Active = canSaveForLater;
        View.Kind.Active = canSaveForLater;
    }

    protected override void OnLineupLoaded() => View.Kind.SelectedIndex = ProposedKind;

    protected override void Show()
    {
        View.Toss.SelectedIndex = BatFirstOrder.Toss == 0 ? 0 : 1;
        ShowEleven();
        View.ShowBatting(GetBatsmen(ShownOrder), ShownOrder.GetAggressionValues(), ShownOrder.PowerplayOver);
        View.ShowBowling(Lineup.CreatePlan(ShownOrder));
        var advice = new LineupAdvice(Lineup);
        View.Batting.Advice = advice.Batting(ShownOrder);
        View.Bowling.Advice = advice.Bowling(ShownOrder);
        UpdateLeaveConfirmation();
    }

    protected override void ShowEleven()
    {
        foreach (var (i, panel) in View.Sections.Index())
        {
            bool isOpen = i == Eleven || WhyNotOpen(i) == null;
            // new managers set the sections in this order, so those after the next one are new to them as well
            panel.IsNew = i >= NextSection;
            panel.Alpha = isOpen ? 1 : .4f;
        }
        View.Sides.ShowStars(CalculateStrength(Lineup.Side), CalculateOpponentStrength());
        View.ShowEleven(Lineup.Side.OfType<Player>(), BatFirstOrder.CaptainId, BatFirstOrder.WicketKeeperId);
        string keepingAdvice = new LineupAdvice(Lineup).Keeping;
        View.Eleven.Advice = keepingAdvice == "" ? Advice : keepingAdvice;
    }

    /// <summary>Makes the page ask for confirmation before the manager leaves it with unsaved changes.</summary>
    void UpdateLeaveConfirmation() => LeaveConfirmation = IsSaved ? null : new(QuitHeading, QuitQuestion);

    protected override void OnSaved() => LeaveConfirmation = null;

    protected override void NavigateBack() => Game.Frame!.OnBack();

    /// <summary>
    /// Saves the line-up. If there is a problem, opens the sheet where the manager can fix it instead.
    /// </summary>
    async Task Save()
    {
        if (SaveProblem is not var (reason, section))
        {
            await Save(View.KeepSwitch.IsOn, View.Kind.SelectedIndex);
            return;
        }
        Game.Events.LogForNewManager("LINEUP_SAVE_FAILED");
        if (IsInOtherPlan(section))
            View.Plan.Select(showsBowlingFirst ? BatFirstPlan : BowlFirstPlan);
        if (section == Eleven)
            OpenEleven();
        else if (section == Batting)
            OpenBatting();
        else
            OpenBowling();
        Game.Dialogs.ShowToast(reason);
    }

    /// <summary>Returns whether the <see cref="SaveProblem"/> is in the plan that isn't shown.</summary>
    bool IsInOtherPlan(int problemSection)
    {
        // the line-up itself is complete, but a new manager has to look at all sections of the plan for batting first
        if (Lineup.Problem == null)
            return showsBowlingFirst;
        bool isShownPlanComplete = !Lineup.CreatePlan(ShownOrder).FreeOvers.Any();
        return problemSection == Bowling && isShownPlanComplete;
    }

    void OpenIfAllowed(int section, Action open)
    {
        if (WhyNotOpen(section) is not { } reason)
        {
            open();
            return;
        }
        string closedSection = section == Batting ? "BATTING" : "BOWLING";
        string missingSection = section == Bowling && NextSection == Batting ? "BAT" : "XI";
        Game.Events.LogForNewManager($"LINEUP_{closedSection}_CLICKED_{missingSection}_FAILED");
        Game.Dialogs.ShowToast(reason);
        PointAtNextSection();
    }

    IEnumerable<Player> GetBatsmen(MatchOrder order) => order.BattingOrder.Select(id => Lineup.FindPlayer(id)!);
}
