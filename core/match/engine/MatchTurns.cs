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

    /// <summary>What all his own balls have brought, whoever has played them.</summary>
    public IReadOnlyList<int> RunsOfOwnBalls() =>
        [.. Events.Where(step => step.Inning == 2 && step.IsBall()).Where((_, bowled) => CountOwnBalls(bowled) > 0).Select(ball => ball.RunsOffTheBat())];
}
