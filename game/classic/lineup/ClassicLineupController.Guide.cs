namespace Vantrel.Game;

/// <summary>
/// Leads a new manager through his first line-up, board by board. What the lessons leave for him to do is missing on the sheets' copies alone.
/// </summary>
public sealed partial class ClassicLineupController
{
    /// <summary>The lessons that lead to the boards, and the one that leads to the end.</summary>
    const int ToEleven = 0, ToBatting = 1, ToBowling = 2, ToSave = 3;

    /// <summary>The lesson that a new manager has come to on this page. The boards of later ones are closed to him.</summary>
    int lesson = ToSave;

    /// <summary>Points at what comes next.</summary>
    void Guide(int next)
    {
        if (!IsLearning) return;
        bool isNew = Teach(ClassicLessons.Lineup[next], View);
        if (next != ToEleven) lesson = Math.Max(lesson, next);
        else if (isNew)
        {
            lesson = next;
            ReportTaught("set_order_tutorial_started");
            Game.Events.MarkFtueStep(FtueStep);
        }
    }

    /// <summary>Why a board can't be opened yet; null: it can.</summary>
    /// <param name="from">The lesson that leads to it in the plan for batting first. The other plan comes one later.</param>
    string? Obstacle(int from) => Lineup.FreePlaces > 0 ? "Playing XI does not have 11 players!"
        : lesson < from + (isSecond ? 1 : 0) ? ClassicLessons.ComesFirst[lesson]
        : null;

    void PointAt(Node next) => Game.Assistant.PointAt(next, Direction.Down);

    /// <summary>Somebody good waits to be chosen.</summary>
    Player? MakeRoom(ElevenDraft draft)
    {
        if (draft.Chosen.Count < LineupRules.Eleven) return Data.Players.Find(player => !draft.Chosen.Contains(player.Id));
        if (Lineup.BestBatsman is { } batsman) draft.Toggle(batsman);
        return Lineup.BestBatsman;
    }

    /// <summary>A new manager's best batsman comes in fourth, to be dragged up.</summary>
    void TeachBatting(BattingSheet sheet)
    {
        const int Fourth = 3;
        if (isSecond || !IsLearning || Game.Told.Has(ClassicLessons.BattingTold)) return;
        var order = sheet.Players.ToList();
        var best = order.MaxBy(player => player.BattingStars)!;
        (order[order.IndexOf(best)], order[Fourth]) = (order[Fourth], best);
        sheet.Arrange(order);
        sheet.Places.Sorted += (_, _) => PointAt(sheet.Done);
        var (top, place) = (sheet.Places.Children[0], sheet.Places.Children[Fourth]);
        Teach(ClassicLessons.Batting(best), place, () => Game.Assistant.PointAt(place, Direction.Up, to: top));
    }

    /// <summary>Whoever has an over to give is shown how. The best bowler of a new manager gets his last one from him.</summary>
    void TeachBowling(BowlingSheet sheet)
    {
        if (isSecond || Game.Told.Has(ClassicLessons.BowlingTold)) return;
        var plan = sheet.Plan;
        if (IsLearning && !plan.Free.Any())
        {
            var best = sheet.Bowlers.First(bowler => plan.CountOf(bowler) > 0);
            plan[Enumerable.Range(1, OversPlan.Overs).Last(over => plan[over] == best)] = null;
        }
        sheet.Tell();
        int free = plan.Free.FirstOrDefault();
        if (free > 0 && sheet.Bowlers.FirstOrDefault(bowler => plan.Obstacle(bowler, free) == null) is { } next)
            Teach(ClassicLessons.Bowling(next, free), sheet, () =>
            {
                if (!plan.Free.Any()) PointAt(sheet.Done);
            });
    }
}
