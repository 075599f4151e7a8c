namespace Vantrel.Game;

/// <summary>The assistant's lessons for a new manager who sets a line-up for the first time.</summary>
public sealed partial class LineupController
{
    const int LastLevelWithLesson = 6;

    /// <summary>Whether the assistant guides the manager through their first line-up.</summary>
    bool isGuided;

    bool IsNew => Game.Manager.ManagerLevel <= LastLevelWithLesson;

    /// <summary>Takes a good batsman out of the side, for the manager to put back in during the lesson.</summary>
    void TeachLineup()
    {
        if (!IsNew || Game.SeenHints.Has(LineupLessons.Lineup.Key))
            return;
        if (Lineup.BestBatsman is not { } batsman)
            return;
        foreach (var order in Lineup.Orders)
            order.BattingPositions.RemoveAll(place => place.PlayerId == batsman.Id);
        isGuided = Teach(LineupLessons.Lineup, View, PointAtNextButton);
        if (isGuided)
            Game.Events.LogTutorialStep(TutorialStep);
    }

    void Explain(int step)
    {
        if (!IsNew && !Game.SeenHints.AreRepeated)
            return;
        if (step == Batting)
            Teach(LineupLessons.BattingOrder, View.Batting.PlayerList, PointAtNextButton);
        if (step == Bowling)
            Teach(LineupLessons.BowlingOrder, View.Bowling.Planner, PointAtNextButton);
    }

    /// <summary>
    /// Points at the button for the next step, because the manager can continue without changing anything.
    /// </summary>
    void PointAtNextButton() => Game.Assistant.PointAt(View.NextButton, Direction.Left);
}
