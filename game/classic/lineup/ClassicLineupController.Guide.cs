namespace Vantrel.Game;

/// <summary>
/// Leads a new manager through his first line-up, board by board, and doesn't let him go before he has set all of them. What the lessons leave
/// for him to do is missing on the sheets' copies alone.
/// </summary>
public sealed partial class ClassicLineupController
{
    /// <summary>The boards, in the order in which a new manager sets them; at last, all are set.</summary>
    const int Eleven = 0, Batting = 1, Bowling = 2, All = 3;

    /// <summary>The board that a new manager sets next. Those after it are closed to him.</summary>
    int Next => IsLearning && Array.FindIndex(ClassicLessons.BoardsSet, set => !Game.Told.Has(set)) is var board and not -1 ? board : All;

    /// <summary>What keeps the line-up from being saved, and the board where the manager sees to it; null: nothing.</summary>
    (string Why, int Board)? Lack => Lineup.Problem is { } problem
        ? (problem, Lineup is { FreePlaces: 0, HasCaptain: true, HasKeeper: true } ? Bowling : Eleven)
        : Next < All ? (ClassicLessons.ComesFirst[Next], Next) : null;

    /// <summary>Tells a new manager what a line-up is for, and shows him what comes first.</summary>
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

    /// <summary>The boards that a new manager has to set are those of the plan for batting first.</summary>
    void PointOn()
    {
        if (Next == All) return;
        if (isSecond) View.Plan.Choose(0);
        PointAt(View.Boards[Next]);
    }

    /// <summary>Whoever has found his own way through a sheet isn't shown any more what he needn't do.</summary>
    void PointOn(Button done, string? problem)
    {
        if (problem == null && Game.Assistant.IsPointing) PointAt(done);
    }

    /// <summary>What has been done on a sheet counts.</summary>
    void Take(PopupView sheet, int board)
    {
        bool isNew = Game.Told.IsFirst(ClassicLessons.BoardsSet[board]);
        sheet.Leave();
        Show();
        if (isNew && IsLearning && Next == All) PointAt(View.Save);
    }

    /// <summary>Why a board can't be opened yet; null: it can.</summary>
    /// <param name="board">In the plan for batting first. In the other plan it comes one later.</param>
    string? Obstacle(int board) => Lineup.FreePlaces > 0 ? "Playing XI does not have 11 players!"
        : Next < board + (isSecond ? 1 : 0) ? ClassicLessons.ComesFirst[Next]
        : null;

    void PointAt(Node next) => Game.Assistant.PointAt(next, Direction.Down);

    /// <summary>Whoever has had the lesson of a sheet, and closed it before it was done, only has to press what ends it.</summary>
    bool PointsOut(string told, Button done)
    {
        if (!Game.Told.Has(told)) return false;
        if (Next < All) PointAt(done);
        return true;
    }

    /// <summary>Somebody good waits to be chosen.</summary>
    Player? MakeRoom(ElevenDraft draft)
    {
        if (draft.Chosen.Count < LineupRules.Eleven) return Data.Players.Find(player => !draft.Chosen.Contains(player.Id));
        if (Lineup.BestBatsman is { } batsman) draft.Toggle(batsman);
        return Lineup.BestBatsman;
    }

    /// <summary>A new manager's best batsman comes in fourth, to be dragged up.</summary>
    /// <returns>The order of the lesson, which counts only when he has changed it.</returns>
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
            // he may have dragged him while she spoke
            if (place.Order == Fourth) Game.Assistant.PointAt(place, Direction.Up, to: top);
        });
        return order;
    }

    /// <summary>Whoever has an over to give is shown how. The best bowler of a new manager gets his last one from him.</summary>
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
                // he may have pressed others before
                if (sheet.Chosen == next && plan[free] == null && plan.Obstacle(next, free) == null) Teach(ClassicLessons.Over(next, free), sheet, () =>
                {
                    if (!plan.Free.Any()) PointAt(sheet.Done);
                });
            });
    }
}
