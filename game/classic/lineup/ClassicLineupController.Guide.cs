namespace Vantrel.Game;

/// <summary>
/// Leads a new manager through the first line-up, board by board. It can't be saved before all boards are set. A lesson may take out a player or an
/// over for the manager to put back, but only in the sheet's copy, never in the line-up itself.
/// </summary>
public sealed partial class ClassicLineupController
{
    /// <summary>The boards in the order in which a new manager sets them. <see cref="All"/> means that all are set.</summary>
    const int Eleven = 0, Batting = 1, Bowling = 2, All = 3;

    /// <summary>The board that a new manager has to set next. Later ones are locked.</summary>
    int Next => IsLearning && Array.FindIndex(ClassicLessons.BoardsSet, set => !Game.Told.Has(set)) is var board and not -1 ? board : All;

    /// <summary>What keeps the line-up from being saved, and the board on which the manager can change that. Null if it can be saved.</summary>
    (string Why, int Board)? Lack => Lineup.Problem is { } problem
        ? (problem, Lineup is { FreePlaces: 0, HasCaptain: true, HasKeeper: true } ? Bowling : Eleven)
        : Next < All ? (ClassicLessons.ComesFirst[Next], Next) : null;

    /// <summary>Explains to a new manager what a line-up is for, and points at the first board.</summary>
    void Guide()
    {
        if (Next == All) return;
        if (!Teach(ClassicLessons.Lineup, View, PointOn)) PointOn();
        else
        {
            ReportTaught("set_order_tutorial_started");
            Game.Events.MarkFtueStep(FtueStep);
        }
    }

    /// <summary>Points at the next board. A new manager has to set the boards for batting first, so the page switches to them.</summary>
    void PointOn()
    {
        if (Next == All) return;
        if (isSecond) View.Plan.Choose(0);
        PointAt(View.Boards[Next]);
    }

    /// <summary>Points at the button that ends a sheet as soon as the sheet is complete, even if the manager hasn't followed the lesson.</summary>
    void PointOn(Button done, string? problem)
    {
        if (problem == null && Game.Assistant.IsPointing) PointAt(done);
    }

    /// <summary>Closes a sheet after its changes have been applied, and marks its board as set.</summary>
    void Take(PopupView sheet, int board)
    {
        bool isNew = Game.Told.IsFirst(ClassicLessons.BoardsSet[board]);
        sheet.Leave();
        Show();
        if (isNew && IsLearning && Next == All) PointAt(View.Save);
    }

    /// <summary>The reason why a board can't be opened yet. Null if it can.</summary>
    /// <param name="board">The index of the board. For batting second, it opens one step later than for batting first.</param>
    string? Obstacle(int board) => Lineup.FreePlaces > 0 ? "Playing XI does not have 11 players!"
        : Next < board + (isSecond ? 1 : 0) ? ClassicLessons.ComesFirst[Next]
        : null;

    void PointAt(Node next) => Game.Assistant.PointAt(next, Direction.Down);

    /// <summary>
    /// If the manager has already had the lesson of a sheet, but closed the sheet before it was done, only points at the button that ends it.
    /// </summary>
    /// <returns>Whether the manager has already had the lesson.</returns>
    bool PointsOut(string told, Button done)
    {
        if (!Game.Told.Has(told)) return false;
        if (Next < All) PointAt(done);
        return true;
    }

    /// <summary>Returns a good player for the manager to choose in the lesson. If the eleven is complete, that player is taken out first.</summary>
    Player? MakeRoom(ElevenDraft draft)
    {
        if (draft.Chosen.Count < LineupRules.Eleven) return Data.Players.Find(player => !draft.Chosen.Contains(player.Id));
        if (Lineup.BestBatsman is { } batsman) draft.Toggle(batsman);
        return Lineup.BestBatsman;
    }

    /// <summary>Moves a new manager's best batsman to the fourth place, for the manager to drag to the top.</summary>
    /// <returns>The order of the lesson, which is only applied if the manager has changed it. Empty if there is no lesson.</returns>
    List<Player> TeachBatting(BattingSheet sheet)
    {
        const int Fourth = 3;
        if (isSecond || !IsLearning || PointsOut(ClassicLessons.BattingTold, sheet.Done)) return [];
        var order = sheet.Players.ToList();
        var best = order.MaxBy(player => player.BattingStars)!;
        order.Remove(best);
        order.Insert(Fourth, best);
        sheet.Arrange(order);
        sheet.Places.Sorted += (_, _) => PointAt(sheet.Done);
        var (top, place) = (sheet.Places.Children[0], sheet.Places.Children[Fourth]);
        Teach(ClassicLessons.Batting(best), place, () =>
        {
            // the manager may have moved the player while the assistant was speaking
            if (place.Order == Fourth) Game.Assistant.PointAt(place, Direction.Up, to: top);
        });
        return order;
    }

    /// <summary>Shows how to assign a free over. If a new manager has none, the last over of the best bowler becomes free for the lesson.</summary>
    void TeachBowling(BowlingSheet sheet)
    {
        if (isSecond || PointsOut(ClassicLessons.BowlingTold, sheet.Done)) return;
        var plan = sheet.Plan;
        if (IsLearning && !plan.Free.Any())
        {
            var best = sheet.Bowlers.First(bowler => plan.CountOf(bowler) > 0);
            plan[Enumerable.Range(1, OversPlan.Overs).Last(over => plan[over] == best)] = null;
        }
        sheet.Tell();
        int free = plan.Free.FirstOrDefault();
        if (free > 0 && sheet.Bowlers.FirstOrDefault(bowler => plan.Obstacle(bowler, free) == null) is { } next)
            Teach(ClassicLessons.Bowler(next), sheet, () =>
            {
                // the manager may have pressed others before
                if (sheet.Chosen == next && plan[free] == null && plan.Obstacle(next, free) == null) Teach(ClassicLessons.Over(next, free), sheet, () =>
                {
                    if (!plan.Free.Any()) PointAt(sheet.Done);
                });
            });
    }
}
