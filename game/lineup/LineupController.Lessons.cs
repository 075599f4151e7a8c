namespace Vantrel.Game;

/// <summary>What the assistant shows a new manager when he sets his first line-up.</summary>
public sealed partial class LineupController
{
    const int LastLevelWithLesson = 6;

    /// <summary>It is his first one: a hand leads him on until it is saved.</summary>
    bool isLed;

    bool IsNew => Game.Manager.ManagerLevel <= LastLevelWithLesson;

    /// <summary>A good batsman waits on the bench for the manager to choose him.</summary>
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

    /// <summary>What she has explained needn't be changed: a hand shows the way on.</summary>
    void PointOn() => Game.Assistant.PointAt(View.Next, Direction.Left);
}
