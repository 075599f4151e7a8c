namespace Vantrel.Core;

// when a manager bats himself, in the match that has such balls
partial class Match
{
    static readonly int[] turns = [1, 6, 11, 16], turnsOfSix = [1, 11];

    /// <summary>The overs that begin with balls of his own, counted from 1.</summary>
    public IReadOnlyList<int> OwnOvers => ShowLongOverMatch ? turnsOfSix : turns;

    /// <summary>How many of the next balls are his.</summary>
    public int CountOwnBalls()
    {
        var (over, ball) = Math.DivRem(GetCurrentInnings().TotalBalls, 6);
        return OwnOvers.Contains(over + 1) ? Math.Max(0, (ShowLongOverMatch ? 6 : 3) - ball) : 0;
    }
}
