namespace Vantrel.Game;

/// <summary>
/// The classic line-up page, where the manager sets the whole plan for a match. Each section opens a sheet that edits a
/// copy. The changes only count once the manager presses Done.
/// </summary>
[Classic(PagePlacement.Framed)]
public sealed partial class ClassicLineupController() : LineupControllerBase<ClassicLineupView>(new())
{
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
        View.LoadButton.Pressed = () =>
        {
            if (NextSection < AllSet)
                Game.Dialogs.ShowToast(ClassicLessons.SetFirstMessages[NextSection]);
            else
                Run(OpenSavedLineups);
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
            if (!CheckKindAllowed(kind))
                View.Kind.SelectedIndex = 0;
        };
    }

    /// <summary>
    /// Whether the line-up is for a match that hasn't started, so that the opponent's line-up can be viewed.
    /// </summary>
    bool HasOpponent => Data.OpponentTeamName != "";

    protected override void Prepare()
    {
        View.Timer.TimerCompleteCallback = () =>
            Run(async () =>
            {
                await OnMatchStarted();
                ShowMatch();
                ShowEleven();
            });
        View.LoadButton.Active = CanLoad;
        View.Plan.Active = Data.CanSetBowlFirstLineup;
        View.Kind.Options = [.. Data.DefaultLineupTypes.Select(kind => kind.Label)];
        View.Kind.UnlockedCount = Game.Manager.IsMember ? View.Kind.Options.Count : 1;
        OnLineupLoaded();
        ShowMatch();
        StartGuide();
    }

    /// <summary>
    /// Shows the match that the line-up is for. If there is none, or it has started, the line-up can only be saved for
    /// later matches.
    /// </summary>
    void ShowMatch()
    {
        const int MaxLevelWithoutKeeping = 5;
        View.Subtitle = HasOpponent ? $"{Data.MatchType} · {Data.StadiumName}" : Purpose;
        View.ShowMatch(Data, Game.Manager);
        View.KeepSwitch.IsOn = ProposesKeeping;
        View.KeepSwitch.Enabled = MatchId != -1;
        View.KeepSwitch.Active = View.Kind.Active =
            !IsForAlliance
            && (!HasOpponent || Game.Manager.IsMember || Game.Manager.ManagerLevel > MaxLevelWithoutKeeping);
    }

    protected override void OnLineupLoaded() => View.Kind.SelectedIndex = ProposedKind;

    protected override void Show()
    {
        View.Toss.SelectedIndex = BatFirstOrder.Toss == 0 ? 0 : 1;
        ShowEleven();
        View.ShowBatting(Batsmen(ShownOrder), ShownOrder.GetAggressionValues(), ShownOrder.PowerplayOver);
        View.ShowBowling(Lineup.PlanOf(ShownOrder));
        var advice = new LineupAdvice(Lineup);
        View.Batting.Advice = advice.Batting(ShownOrder);
        View.Bowling.Advice = advice.Bowling(ShownOrder);
        UpdateLeaveConfirmation();
    }

    protected override void ShowEleven()
    {
        foreach (var (i, section) in View.Sections.Index())
        {
            section.IsNew = i >= NextSection;
            section.Alpha = i == Eleven || WhyNotOpen(i) == null ? 1 : .4f;
        }
        View.Sides.ShowStars(Strength(Lineup.Side), OpponentStrength());
        View.ShowEleven(Lineup.Side.OfType<Player>(), BatFirstOrder.CaptainId, BatFirstOrder.WicketKeeperId);
        View.Eleven.Advice = new LineupAdvice(Lineup).Keeping is { Length: > 0 } gloves ? gloves : Advice;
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
        if (SaveProblem is not var (why, section))
        {
            await Save(View.KeepSwitch.IsOn, View.Kind.SelectedIndex);
            return;
        }
        Game.Events.LogForNewManager("LINEUP_SAVE_FAILED");
        // shows the other plan if that's where the problem is
        if (
            Lineup.Problem == null
                ? showsBowlingFirst
                : section == Bowling && !Lineup.PlanOf(ShownOrder).FreeOvers.Any()
        )
            View.Plan.Select(1 - View.Plan.SelectedIndex);
        if (section == Eleven)
            OpenEleven();
        else if (section == Batting)
            OpenBatting();
        else
            OpenBowling();
        Game.Dialogs.ShowToast(why);
    }

    void OpenIfAllowed(int section, Action open)
    {
        if (WhyNotOpen(section) is { } why)
        {
            string closed = section == Batting ? "BATTING" : "BOWLING";
            string missing = section == Bowling && NextSection == Batting ? "BAT" : "XI";
            Game.Events.LogForNewManager($"LINEUP_{closed}_CLICKED_{missing}_FAILED");
            Game.Dialogs.ShowToast(why);
            PointAtNextSection();
        }
        else
            open();
    }

    IEnumerable<Player> Batsmen(MatchOrder order) => order.BattingOrder.Select(id => Lineup.FindPlayer(id)!);
}
