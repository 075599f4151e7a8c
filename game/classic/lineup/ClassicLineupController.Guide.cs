namespace Vantrel.Game;

/// <summary>
/// Guides a new manager through the first line-up, section by section. Nothing can be saved until all sections are set.
/// If a sheet is already complete, its lesson removes a player or frees an over, so that the manager can practise. This
/// only changes the copy on the sheet, not the line-up itself.
/// </summary>
public sealed partial class ClassicLineupController
{
    /// <summary>
    /// The sections, in the order in which a new manager sets them. <see cref="AllSet"/> means that all are set.
    /// </summary>
    const int Eleven = 0;
    const int Batting = 1;
    const int Bowling = 2;
    const int AllSet = 3;

    /// <summary>The section that a new manager has to set next. Later sections are locked.</summary>
    int NextSection =>
        ShowsHints
        && Array.FindIndex(ClassicLessons.SectionKeys, key => !Game.SeenHints.Has(key)) is var section and not -1
            ? section
            : AllSet;

    /// <summary>
    /// Why the line-up can't be saved, and the section where the manager can fix that. Null if it can be saved.
    /// </summary>
    (string Why, int Board)? SaveProblem =>
        Lineup.Problem is { } problem
            ? (problem, Lineup is { FreePlaces: 0, HasCaptain: true, HasKeeper: true } ? Bowling : Eleven)
        : NextSection < AllSet ? (ClassicLessons.SetFirstMessages[NextSection], NextSection)
        : null;

    /// <summary>Explains to a new manager what a line-up is for, and points at the first section.</summary>
    void StartGuide()
    {
        if (NextSection == AllSet)
            return;
        if (!Teach(ClassicLessons.Lineup, View, PointAtNextSection))
            PointAtNextSection();
        else
        {
            ReportLessonSeen("set_order_tutorial_started");
            Game.Events.LogTutorialStep(TutorialStep);
        }
    }

    /// <summary>
    /// Points at the next section to set. Switches to the plan for batting first, because a new manager has to start
    /// with that plan.
    /// </summary>
    void PointAtNextSection()
    {
        if (NextSection == AllSet)
            return;
        if (showsBowlingFirst)
            View.Plan.Select(0);
        PointAt(View.Sections[NextSection]);
    }

    /// <summary>
    /// Points at a sheet's Done button once the sheet is complete, even if the manager hasn't followed the lesson.
    /// </summary>
    void PointAtDone(Button done, string? problem)
    {
        if (problem == null && Game.Assistant.IsPointing)
            PointAt(done);
    }

    /// <summary>Closes a sheet after its changes have been applied, and marks its section as set.</summary>
    void ApplySheet(PopupView sheet, int section)
    {
        bool isNew = Game.SeenHints.TryAdd(ClassicLessons.SectionKeys[section]);
        sheet.ClosePopup();
        Show();
        if (isNew && ShowsHints && NextSection == AllSet)
            PointAt(View.SaveButton);
    }

    /// <summary>Why a section can't be opened yet. Null if it can.</summary>
    /// <param name="section">The section's index. In the plan for bowling first, a section stays locked until it has
    /// been set in the plan for batting first.</param>
    string? WhyNotOpen(int section) =>
        Lineup.FreePlaces > 0 ? "Your playing XI does not have 11 players!"
        : NextSection < section + (showsBowlingFirst ? 1 : 0) ? ClassicLessons.SetFirstMessages[NextSection]
        : null;

    void PointAt(Node next) => Game.Assistant.PointAt(next, Direction.Down);

    /// <summary>
    /// Skips a sheet's lesson if the manager has already had it, and points at the Done button instead.
    /// </summary>
    /// <returns>Whether the manager has already had the lesson.</returns>
    bool SkipKnownLesson(string lessonKey, Button done)
    {
        if (!Game.SeenHints.Has(lessonKey))
            return false;
        if (NextSection < AllSet)
            PointAt(done);
        return true;
    }

    /// <summary>
    /// Returns a player for the manager to select in the lesson. If the eleven is complete, its best batsman is taken
    /// out first, so that the manager can put him back.
    /// </summary>
    Player? FindLessonPlayer(ElevenDraft draft)
    {
        if (draft.SelectedIds.Count < LineupRules.Eleven)
            return Data.Players.Find(player => !draft.SelectedIds.Contains(player.Id));
        if (Lineup.BestBatsman is { } batsman)
            draft.Toggle(batsman);
        return Lineup.BestBatsman;
    }

    /// <summary>
    /// Moves a new manager's best batsman to fourth place, so that the manager can practise dragging him to the top.
    /// </summary>
    /// <returns>The batting order for the lesson. It isn't saved unless the manager changes it. Empty if there is no
    /// lesson.</returns>
    List<Player> TeachBatting(BattingSheet sheet)
    {
        const int Fourth = 3;
        if (showsBowlingFirst || !ShowsHints || SkipKnownLesson(ClassicLessons.BattingLessonKey, sheet.DoneButton))
            return [];
        var order = sheet.Players.ToList();
        var best = order.MaxBy(player => player.BattingStars)!;
        order.Remove(best);
        order.Insert(Fourth, best);
        sheet.ShowOrder(order);
        sheet.PlayerList.RowMoved += (_, _) => PointAt(sheet.DoneButton);
        var top = sheet.PlayerList.Children[0];
        var place = sheet.PlayerList.Children[Fourth];
        Teach(ClassicLessons.Batting(best), place, () =>
        {
            // the manager may have moved the player while the assistant was speaking
            if (place.ChildIndex == Fourth)
                Game.Assistant.PointAt(place, Direction.Up, to: top);
        });
        return order;
    }

    /// <summary>
    /// Shows how to assign a free over. If a new manager's plan has none, the best bowler's last over is made free for
    /// the lesson.
    /// </summary>
    void TeachBowling(BowlingSheet sheet)
    {
        if (showsBowlingFirst || SkipKnownLesson(ClassicLessons.BowlingLessonKey, sheet.DoneButton))
            return;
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
                // the manager may have selected another bowler in the meantime
                if (sheet.Selected == next && plan[free] == null && plan.WhyNotBowl(next, free) == null)
                    Teach(ClassicLessons.Over(next, free), sheet, () =>
                    {
                        if (!plan.FreeOvers.Any())
                            PointAt(sheet.DoneButton);
                    });
            });
    }
}
