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
    int NextSection
    {
        get
        {
            if (!ShowsHints)
                return AllSet;
            int section = Array.FindIndex(ClassicLessons.SectionKeys, key => !Game.SeenHints.Has(key));
            return section < 0 ? AllSet : section;
        }
    }

    /// <summary>
    /// Why the line-up can't be saved, and the section where the manager can fix that. Null if it can be saved.
    /// </summary>
    (string Reason, int Section)? SaveProblem
    {
        get
        {
            if (Lineup.Problem is { } problem)
            {
                bool isElevenComplete = Lineup is { FreePlaces: 0, HasCaptain: true, HasKeeper: true };
                return (problem, isElevenComplete ? Bowling : Eleven);
            }
            if (NextSection < AllSet)
                return (ClassicLessons.SetFirstMessages[NextSection], NextSection);
            return null;
        }
    }

    /// <summary>Explains to a new manager what a line-up is for, and points at the first section.</summary>
    void StartGuide()
    {
        if (NextSection == AllSet)
            return;
        bool isTaught = Teach(ClassicLessons.Lineup, View, PointAtNextSection);
        if (isTaught)
        {
            ReportLessonSeen("set_order_tutorial_started");
            Game.Events.LogTutorialStep(TutorialStep);
        }
        else
            PointAtNextSection();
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
            View.Plan.Select(BatFirstPlan);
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
        bool isFirstComplete = isNew && NextSection == AllSet;
        if (isFirstComplete && ShowsHints)
            PointAt(View.SaveButton);
    }

    /// <summary>Why a section can't be opened yet. Null if it can.</summary>
    /// <param name="section">The section's index. In the plan for bowling first, a section stays locked until it has
    /// been set in the plan for batting first.</param>
    string? WhyNotOpen(int section)
    {
        if (Lineup.FreePlaces > 0)
            return "Your playing XI does not have 11 players!";
        bool isLocked = showsBowlingFirst ? section >= NextSection : section > NextSection;
        return isLocked ? ClassicLessons.SetFirstMessages[NextSection] : null;
    }

    void PointAt(Node target) => Game.Assistant.PointAt(target, Direction.Down);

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
        var bestBatsman = Lineup.BestBatsman;
        if (bestBatsman != null)
            draft.Toggle(bestBatsman);
        return bestBatsman;
    }

    void TeachEleven(ElevenSheet sheet, ElevenDraft draft, Player player)
    {
        int missingPlayers = LineupRules.Eleven - draft.SelectedIds.Count;
        var playerLine = sheet.Squad.Lines.First(line => line.Player == player);
        Teach(ClassicLessons.Eleven(missingPlayers), playerLine, () => PointAt(sheet.DoneButton));
    }

    /// <summary>
    /// Moves a new manager's best batsman to fourth place, so that the manager can practise dragging him to the top.
    /// </summary>
    /// <returns>The batting order for the lesson. It isn't saved unless the manager changes it. Empty if there is no
    /// lesson.</returns>
    List<Player> TeachBatting(BattingSheet sheet)
    {
        const int Fourth = 3;
        if (showsBowlingFirst || !ShowsHints)
            return [];
        bool isKnown = SkipKnownLesson(ClassicLessons.BattingLessonKey, sheet.DoneButton);
        if (isKnown)
            return [];
        var order = sheet.Players.ToList();
        var bestBatsman = order.MaxBy(player => player.BattingStars)!;
        order.Remove(bestBatsman);
        order.Insert(Fourth, bestBatsman);
        sheet.ShowOrder(order);
        sheet.PlayerList.RowMoved += (_, _) => PointAt(sheet.DoneButton);
        var firstLine = sheet.PlayerList.Children[0];
        var fourthLine = sheet.PlayerList.Children[Fourth];
        Teach(ClassicLessons.Batting(bestBatsman), fourthLine, PointToTop);
        return order;

        void PointToTop()
        {
            // the manager may have moved the player while the assistant was speaking
            if (fourthLine.ChildIndex == Fourth)
                Game.Assistant.PointAt(fourthLine, Direction.Up, to: firstLine);
        }
    }

    /// <summary>
    /// Shows how to assign a free over. If a new manager's plan has none, the best bowler's last over is made free for
    /// the lesson.
    /// </summary>
    void TeachBowling(BowlingSheet sheet)
    {
        // the lessons are about the plan for batting first, which every line-up has
        if (showsBowlingFirst)
            return;
        bool isKnown = SkipKnownLesson(ClassicLessons.BowlingLessonKey, sheet.DoneButton);
        if (isKnown)
            return;
        var plan = sheet.Plan;
        if (ShowsHints && !plan.FreeOvers.Any())
        {
            var bestBowler = sheet.Bowlers.First(bowler => plan.CountOvers(bowler) > 0);
            int lastOver = allOvers.Last(over => plan[over] == bestBowler);
            plan[lastOver] = null;
        }
        sheet.ShowPlan();
        if (!plan.FreeOvers.Any())
            return;
        int freeOver = plan.FreeOvers.First();
        var nextBowler = sheet.Bowlers.FirstOrDefault(bowler => plan.WhyNotBowl(bowler, freeOver) == null);
        if (nextBowler != null)
            Teach(ClassicLessons.Bowler(nextBowler), sheet, () => TeachOver(sheet, nextBowler, freeOver));
    }

    /// <summary>Shows how to assign an over to the bowler whom the manager has just selected.</summary>
    void TeachOver(BowlingSheet sheet, Player bowler, int over)
    {
        var plan = sheet.Plan;
        // the manager may have selected another bowler in the meantime
        bool isSelected = sheet.Selected == bowler;
        bool canBowl = plan[over] == null && plan.WhyNotBowl(bowler, over) == null;
        if (!isSelected || !canBowl)
            return;
        Teach(ClassicLessons.Over(bowler, over), sheet, () =>
        {
            if (!plan.FreeOvers.Any())
                PointAt(sheet.DoneButton);
        });
    }
}
