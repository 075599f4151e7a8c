namespace Vantrel.Game;

/// <summary>
/// The classic line-up page, on which the whole plan for a match is set. Each board opens a sheet that edits a copy, which is only taken over
/// when the manager presses Done.
/// </summary>
[Classic(PagePlace.Framed)]
public sealed partial class ClassicLineupController() : OrderController<ClassicLineupView>(new())
{
    /// <summary>Whether the plan for bowling first is shown.</summary>
    bool isSecond;

    /// <summary>The plan that is shown. Each plan holds both a batting and a bowling order, as a side does both in a match.</summary>
    MatchOrder Order => isSecond ? Second : First;

    /// <summary>False: the back button doesn't return to a line-up that has been saved or discarded.</summary>
    public override bool IsKept => false;

    protected override void Wire()
    {
        Wire(View.Eleven, OpenEleven, "LINEUP_XI_CLICKED", onlyNew: true);
        Wire(View.Batting, () => IfOpen(Batting, OpenBatting), "LINEUP_BATTING_CLICKED", onlyNew: true);
        Wire(View.Bowling, () => IfOpen(Bowling, OpenBowling), "LINEUP_BOWLING_CLICKED", onlyNew: true);
        Wire(View.Opponent, () => OpenOpponent(bowls: false), "LINEUP_OPPONENT_CLICKED", onlyNew: true);
        Wire(View.Cancel, () => Game.Frame!.GoBack(), "LINEUP_CANCEL_CLICKED", onlyNew: true);
        View.Pitch.Asked += LogPitch;
        View.Load.Pressed = () =>
        {
            if (Next < All) Game.Dialogs.ShowToast(ClassicLessons.ComesFirst[Next]);
            else Run(ShowKept);
        };
        View.Save.Pressed = () => Run(Save);
        View.Toss.Changed += toss =>
        {
            First.Toss = toss;
            Hold();
        };
        View.Plan.Changed += plan =>
        {
            isSecond = plan == 1;
            Show();
        };
        View.Kind.Changed += kind =>
        {
            if (!AdmitsKind(kind)) View.Kind.Chosen = 0;
        };
    }

    /// <summary>Whether the match is still ahead, with an opponent whose line-up can be viewed.</summary>
    bool HasOpponent => Data.OpponentTeamName != "";

    protected override void Prepare()
    {
        View.TimeLeft.TimerCompleteCallback = () => Run(async () =>
        {
            await MatchBegins();
            ShowMatch();
            ShowEleven();
        });
        View.Load.Active = CanLoad;
        View.Plan.Active = Data.CanCurrentUserSetBatSecondLineup;
        View.Kind.Options = [.. Data.DefaultMatchOrderTypes.Select(kind => kind.Label)];
        View.Kind.Unlocked = Game.Manager.IsMember ? View.Kind.Options.Count : 1;
        ShowKind();
        ShowMatch();
        Guide();
    }

    /// <summary>Shows the match that the line-up is for. Without a match, or once it has begun, the line-up can only be kept for other matches.</summary>
    void ShowMatch()
    {
        const int LastLevelWithoutKept = 5;
        View.Note = HasOpponent ? $"{Data.MatchType} · {Data.StadiumName}" : Use;
        View.ShowMatch(Data, Game.Manager);
        (View.KeepIt.On, View.KeepIt.Enabled) = (KeepsIt, MatchId != -1);
        View.KeepIt.Active = View.Kind.Active =
            !IsForAlliance && (!HasOpponent || Game.Manager.IsMember || Game.Manager.ManagerLevel > LastLevelWithoutKept);
    }

    protected override void ShowKind() => View.Kind.Chosen = OwnKind;

    protected override void Show()
    {
        View.Toss.Chosen = First.Toss == 0 ? 0 : 1;
        ShowEleven();
        View.ShowBatting(Batsmen(Order), Order.GetAggressionValues(), Order.PowerplayOver);
        View.ShowBowling(Lineup.PlanOf(Order));
        var advice = new LineupAdvice(Lineup);
        (View.Batting.Advice, View.Bowling.Advice) = (advice.Batting(Order), advice.Bowling(Order));
        Hold();
    }

    protected override void ShowEleven()
    {
        foreach (var (i, board) in View.Boards.Index()) (board.IsNew, board.Alpha) = (i >= Next, i == Eleven || Obstacle(i) == null ? 1 : .4f);
        View.Sides.Show(Strength(Lineup.Side), OpponentStrength());
        View.ShowEleven(Lineup.Side.OfType<Player>(), First.CaptainId, First.WicketKeeperId);
        View.Eleven.Advice = new LineupAdvice(Lineup).Keeping is { Length: > 0 } gloves ? gloves : Advice;
    }

    /// <summary>Has the manager asked for confirmation before leaving the page with unsaved changes.</summary>
    void Hold() => Farewell = IsSaved ? null : new(Leaves, Loses);

    protected override void LetGo() => Farewell = null;

    protected override void Return() => Game.Frame!.GoBack();

    /// <summary>Saves the line-up. If something is missing, opens the sheet on which it can be set instead.</summary>
    async Task Save()
    {
        if (Lack is not var (why, board))
        {
            await Save(View.KeepIt.On, View.Kind.Chosen);
            return;
        }
        Game.Events.LogNewUser("LINEUP_SAVE_FAILED");
        // the problem may be in the plan that isn't shown
        if (Lineup.Problem == null ? isSecond : board == Bowling && !Lineup.PlanOf(Order).Free.Any()) View.Plan.Choose(1 - View.Plan.Chosen);
        if (board == Eleven) OpenEleven();
        else if (board == Batting) OpenBatting();
        else OpenBowling();
        Game.Dialogs.ShowToast(why);
    }

    void IfOpen(int board, Action open)
    {
        if (Obstacle(board) is { } why)
        {
            string closed = board == Batting ? "BATTING" : "BOWLING", missing = board == Bowling && Next == Batting ? "BAT" : "XI";
            Game.Events.LogNewUser($"LINEUP_{closed}_CLICKED_{missing}_FAILED");
            Game.Dialogs.ShowToast(why);
            PointOn();
        }
        else open();
    }

    IEnumerable<Player> Batsmen(MatchOrder order) => order.BattingOrder.Select(id => Lineup.PlayerOf(id)!);
}
