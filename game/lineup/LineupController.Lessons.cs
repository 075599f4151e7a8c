namespace Vantrel.Game;

/// <summary>The assistant's lessons for a new manager who sets a line-up for the first time.</summary>
public sealed partial class LineupController
{
    const int LastLevelWithLesson = 6;

    /// <summary>Whether the assistant's hand leads the manager through their first line-up, until it is saved.</summary>
    bool isLed;

    bool IsNew => Game.Manager.ManagerLevel <= LastLevelWithLesson;

    /// <summary>Takes a good batsman out of the side, for the manager to put back in during the lesson.</summary>
    void TeachLineup()
    {
        if (!IsNew || Game.Told.Has(LineupLessons.Lineup.Told)) return;
        if (Lineup.BestBatsman is not { } batsman) return;
        foreach (var order in Lineup.Orders) order.BattingPositions.RemoveAll(place => place.PlayerId == batsman.Id);
        isLed = Teach(LineupLessons.Lineup, View, PointOn);
        if (isLed) Game.Events.MarkFtueStep(FtueStep);
    }

    void Explain(int step)
    {
        if (!IsNew && !Game.Told.IsWanted) return;
        if (step == Batting) Teach(LineupLessons.BattingOrder, View.Batting.Places, PointOn);
        if (step == Bowling) Teach(LineupLessons.BowlingOrder, View.Bowling.Ground, PointOn);
    }

    /// <summary>Points at the button for the next step: the manager needn't change what the assistant has explained.</summary>
    void PointOn() => Game.Assistant.PointAt(View.Next, Direction.Left);
}
