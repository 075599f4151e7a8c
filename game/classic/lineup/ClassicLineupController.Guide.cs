namespace Vantrel.Game;

/// <summary>
/// Leads a new manager through the first line-up, board by board. It can't be saved before all boards are set. A lesson may take out a player or an
/// over for the manager to put back, but only in the sheet's copy, never in the line-up itself.
/// </summary>
public sealed partial class ClassicLineupController
{
    /// <summary>The boards in the order in which a new manager sets them. <see cref="AllSet"/> means that all are set.</summary>
    const int Eleven = 0, Batting = 1, Bowling = 2, AllSet = 3;

    /// <summary>The board that a new manager has to set next. Later ones are locked.</summary>
    int NextSection => ShowsHints && Array.FindIndex(ClassicLessons.SectionKeys, set => !Game.SeenHints.Has(set)) is var board and not -1 ? board : AllSet;

    /// <summary>What keeps the line-up from being saved, and the board on which the manager can change that. Null if it can be saved.</summary>
    (string Why, int Board)? SaveProblem => Lineup.Problem is { } problem
        ? (problem, Lineup is { FreePlaces: 0, HasCaptain: true, HasKeeper: true } ? Bowling : Eleven)
        : NextSection < AllSet ? (ClassicLessons.SetFirstMessages[NextSection], NextSection) : null;

    /// <summary>Explains to a new manager what a line-up is for, and points at the first board.</summary>
    void StartGuide()
    {
        if (NextSection == AllSet) return;
        if (!Teach(ClassicLessons.Lineup, View, PointAtNextSection)) PointAtNextSection();
        else
        {
            ReportLessonSeen("set_order_tutorial_started");
            Game.Events.MarkFtueStep(FtueStep);
        }
    }

    /// <summary>Points at the next board. A new manager has to set the boards for batting first, so the page switches to them.</summary>
    void PointAtNextSection()
    {
        if (NextSection == AllSet) return;
        if (showsBowlingFirst) View.Plan.Select(0);
        PointAt(View.Sections[NextSection]);
    }

    /// <summary>Points at the button that ends a sheet as soon as the sheet is complete, even if the manager hasn't followed the lesson.</summary>
    void PointAtDone(Button done, string? problem)
    {
        if (problem == null && Game.Assistant.IsPointing) PointAt(done);
    }

    /// <summary>Closes a sheet after its changes have been applied, and marks its board as set.</summary>
    void ApplySheet(PopupView sheet, int board)
    {
        bool isNew = Game.SeenHints.TryAdd(ClassicLessons.SectionKeys[board]);
        sheet.ClosePopup();
        Show();
        if (isNew && ShowsHints && NextSection == AllSet) PointAt(View.SaveButton);
    }

    /// <summary>The reason why a board can't be opened yet. Null if it can.</summary>
    /// <param name="board">The index of the board. For batting second, it opens one step later than for batting first.</param>
    string? WhyNotOpen(int board) => Lineup.FreePlaces > 0 ? "Playing XI does not have 11 players!"
        : NextSection < board + (showsBowlingFirst ? 1 : 0) ? ClassicLessons.SetFirstMessages[NextSection]
        : null;

    void PointAt(Node next) => Game.Assistant.PointAt(next, Direction.Down);

    /// <summary>
    /// If the manager has already had the lesson of a sheet, but closed the sheet before it was done, only points at the button that ends it.
    /// </summary>
    /// <returns>Whether the manager has already had the lesson.</returns>
    bool SkipKnownLesson(string told, Button done)
    {
        if (!Game.SeenHints.Has(told)) return false;
        if (NextSection < AllSet) PointAt(done);
        return true;
    }

    /// <summary>Returns a good player for the manager to choose in the lesson. If the eleven is complete, that player is taken out first.</summary>
    Player? FindLessonPlayer(ElevenDraft draft)
    {
        if (draft.SelectedIds.Count < LineupRules.Eleven) return Data.Players.Find(player => !draft.SelectedIds.Contains(player.Id));
        if (Lineup.BestBatsman is { } batsman) draft.Toggle(batsman);
        return Lineup.BestBatsman;
    }

    /// <summary>Moves a new manager's best batsman to the fourth place, for the manager to drag to the top.</summary>
    /// <returns>The order of the lesson, which is only applied if the manager has changed it. Empty if there is no lesson.</returns>
    List<Player> TeachBatting(BattingSheet sheet)
    {
        const int Fourth = 3;
        if (showsBowlingFirst || !ShowsHints || SkipKnownLesson(ClassicLessons.BattingLessonKey, sheet.DoneButton)) return [];
        var order = sheet.Players.ToList();
        var best = order.MaxBy(player => player.BattingStars)!;
        order.Remove(best);
        order.Insert(Fourth, best);
        sheet.ShowOrder(order);
        sheet.PlayerList.RowMoved += (_, _) => PointAt(sheet.DoneButton);
        var (top, place) = (sheet.PlayerList.Children[0], sheet.PlayerList.Children[Fourth]);
        Teach(ClassicLessons.Batting(best), place, () =>
        {
            // the manager may have moved the player while the assistant was speaking
            if (place.ChildIndex == Fourth) Game.Assistant.PointAt(place, Direction.Up, to: top);
        });
        return order;
    }

    /// <summary>Shows how to assign a free over. If a new manager has none, the last over of the best bowler becomes free for the lesson.</summary>
    void TeachBowling(BowlingSheet sheet)
    {
        if (showsBowlingFirst || SkipKnownLesson(ClassicLessons.BowlingLessonKey, sheet.DoneButton)) return;
        var plan = sheet.Plan;
        if (ShowsHints && !plan.FreeOvers.Any())
        {
            var best = sheet.Bowlers.First(bowler => plan.CountOf(bowler) > 0);
            plan[Enumerable.Range(1, BowlingPlan.Overs).Last(over => plan[over] == best)] = null;
        }
        sheet.ShowPlan();
        int free = plan.FreeOvers.FirstOrDefault();
        if (free > 0 && sheet.Bowlers.FirstOrDefault(bowler => plan.WhyNotBowl(bowler, free) == null) is { } next)
            Teach(ClassicLessons.Bowler(next), sheet, () =>
            {
                // the manager may have pressed others before
                if (sheet.Selected == next && plan[free] == null && plan.WhyNotBowl(next, free) == null) Teach(ClassicLessons.Over(next, free), sheet, () =>
                {
                    if (!plan.FreeOvers.Any()) PointAt(sheet.DoneButton);
                });
            });
    }
}
