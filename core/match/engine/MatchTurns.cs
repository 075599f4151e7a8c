namespace Vantrel.Core;

// when a manager bats himself, in the match that has such balls
partial class Match
{
    static readonly int[] turns = [1, 6, 11, 16], turnsOfSix = [1, 11];

    /// <summary>The overs that begin with balls of his own, counted from 1.</summary>
    public IReadOnlyList<int> OwnOvers => ShowLongOverMatch ? turnsOfSix : turns;

    /// <summary>How many of the next balls are his.</summary>
    public int CountOwnBalls() => CountOwnBalls(GetCurrentInnings().TotalBalls);

    int CountOwnBalls(int bowled)
    {
        var (over, ball) = Math.DivRem(bowled, 6);
        return OwnOvers.Contains(over + 1) ? Math.Max(0, (ShowLongOverMatch ? 6 : 3) - ball) : 0;
    }

    /// <summary>What those have brought that he hasn't left to his batsmen.</summary>
    public IReadOnlyList<int> RunsOfOwnBalls() => [.. Events.Where(step => step.IsOwn).Select(ball => ball.RunsOffTheBat())];

    /// <summary>What his balls of one over have brought so far, whoever has played them; the one that is still on its way to him has brought nothing.</summary>
    public int RunsOfTurn(int over) => Events.Where(step => step.Inning == 2 && step.IsBall() && step.Runs != BallOutcome.Own).Index()
        .Where(ball => CountOwnBalls(ball.Index) > 0 && ball.Index / 6 + 1 == over).Sum(ball => ball.Item.RunsOffTheBat());
}
