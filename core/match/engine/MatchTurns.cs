namespace Vantrel.Core;

// determines which balls the manager plays in a match of the type Chase, and counts their runs
partial class Match
{
    static readonly int[] threeBallOvers = [1, 6, 11, 16];
    static readonly int[] sixBallOvers = [1, 11];

    /// <summary>
    /// The numbers of the overs in which the manager plays the first three balls or all six. The first over has the
    /// number 1.
    /// </summary>
    public IReadOnlyList<int> ManagerOvers => ManagerBatsWholeOvers ? sixBallOvers : threeBallOvers;

    /// <summary>The number of balls in a row that the manager plays, starting with the next one.</summary>
    public int CountManagerBalls() => CountManagerBalls(GetCurrentInnings().TotalBalls);

    int CountManagerBalls(int ballsBefore)
    {
        var (oversBefore, ballsInOver) = Math.DivRem(ballsBefore, BallsPerOver);
        if (!ManagerOvers.Contains(oversBefore + 1))
            return 0;
        int managerBallsPerOver = ManagerBatsWholeOvers ? BallsPerOver : 3;
        return Math.Max(0, managerBallsPerOver - ballsInOver);
    }

    /// <summary>
    /// The runs scored off each ball that the manager played themselves, without the balls that they left to the
    /// batsmen.
    /// </summary>
    public IReadOnlyList<int> RunsOfManagerBalls() =>
        [.. Events.Where(step => step.IsOwn).Select(ball => ball.CountRunsOffTheBat())];

    /// <summary>
    /// The runs scored in one over off the balls that the manager could play. Includes balls that they left to the
    /// batsmen, but not a ball that is still in progress.
    /// </summary>
    public int ManagerRunsInOver(int over)
    {
        var balls = Events.Where(step =>
            step.InningsNumber == 2 && step.IsBall() && step.Runs != BallOutcome.ManagerBats
        );
        int ballsBefore = (over - 1) * BallsPerOver;
        var managerBalls = balls.Skip(ballsBefore).Take(CountManagerBalls(ballsBefore));
        return managerBalls.Sum(ball => ball.CountRunsOffTheBat());
    }
}
