namespace Vantrel.Game;

/// <summary>
/// The plan of who bowls each over of an innings. Enforces the rules: a player bowls four overs at most, and never two
/// in a row.
/// </summary>
public sealed class BowlingPlan
{
    public const int Overs = LineupRules.Overs;
    public const int MaxOversPerBowler = LineupRules.MaxBowlerOvers;
    public const int MinBowlers = LineupRules.MinBowlers;

    /// <summary>The reason why a plan can't be cleared.</summary>
    public const string AlreadyClearMessage = "All overs are already free.";

    readonly Player?[] bowlers = new Player?[Overs];

    /// <summary>The bowler of an over, counted from 1. Null if the over is free or doesn't exist.</summary>
    public Player? this[int over]
    {
        get => over is >= 1 and <= Overs ? bowlers[over - 1] : null;
        set => bowlers[over - 1] = value;
    }

    /// <summary>The assigned overs in the form that a <see cref="MatchOrder"/> uses.</summary>
    public List<PlannedOver> PlannedOvers
    {
        get
        {
            var plannedOvers = new List<PlannedOver>();
            for (int over = 1; over <= Overs; over++)
                if (this[over] is { } bowler)
                    plannedOvers.Add(PlannedOver.Create(over, bowler.Id));
            return plannedOvers;
        }
    }

    public void SetOvers(MatchOrder order, Func<int, Player?> findPlayer)
    {
        Clear();
        foreach (var over in order.PlannedOvers)
            this[over.OverNumber] = findPlayer(over.PlayerId);
    }

    public IEnumerable<int> FreeOvers => Enumerable.Range(1, Overs).Where(over => this[over] == null);

    public int CountOvers(Player player) => bowlers.Count(bowler => bowler == player);

    /// <summary>Returns the reason why a player can't bowl an over. Null if he can.</summary>
    public string? WhyNotBowl(Player player, int over)
    {
        if (this[over] == player)
            return null;
        if (CountOvers(player) >= MaxOversPerBowler)
            return $"{player.GetDisplayName()} already has {MaxOversPerBowler} overs assigned. Please remove one over first.";
        if (this[over - 1] == player)
            return DescribeNeighbour(over - 1);
        if (this[over + 1] == player)
            return DescribeNeighbour(over + 1);
        return null;

        static string DescribeNeighbour(int neighbour) =>
            $"Nobody can bowl two overs in a row. Please remove over {neighbour} first.";
    }

    /// <summary>Whether an over is free, and a player may bowl it.</summary>
    public bool IsAvailable(int over, Player player) => this[over] == null && WhyNotBowl(player, over) == null;

    /// <summary>Returns a message about what is still missing. Null if the plan can be played.</summary>
    public string? FindProblem()
    {
        int[] freeOvers = [.. FreeOvers];
        if (freeOvers.Length > 0)
            return LineupRules.DescribeFreeOvers(freeOvers);
        int bowlerCount = bowlers.Distinct().Count(bowler => bowler != null);
        return bowlerCount < MinBowlers ? $"At least {MinBowlers} bowlers must be assigned overs!" : null;
    }

    /// <summary>
    /// Assigns the free overs, and spreads them across the innings. The players at the start of the list get as many
    /// overs as they may bowl.
    /// </summary>
    public void AssignFreeOvers(IReadOnlyList<Player> players)
    {
        int[] freeOvers = [.. FreeOvers];
        var shares = ShareOvers(freeOvers.Length, players);
        foreach (int over in freeOvers)
        {
            // the player with the most overs left goes first: otherwise he might have to bowl two overs in a row at the
            // end
            var candidates = players.Where(player => WhyNotBowl(player, over) == null);
            if (candidates.MaxBy(player => shares[player]) is not { } bowler)
                continue;
            this[over] = bowler;
            shares[bowler]--;
        }
        MoveSpinnersFromNewBall(freeOvers);
    }

    /// <summary>Returns how many of the free overs each player gets.</summary>
    Dictionary<Player, int> ShareOvers(int freeCount, IReadOnlyList<Player> players)
    {
        var shares = new Dictionary<Player, int>();
        foreach (var player in players)
        {
            int share = Math.Min(MaxOversPerBowler - CountOvers(player), freeCount);
            shares.Add(player, share);
            freeCount -= share;
        }
        return shares;
    }

    /// <summary>
    /// Spinners are weaker while the ball is new, so they swap overs with seamers where the rules allow it.
    /// </summary>
    void MoveSpinnersFromNewBall(int[] assignedOvers)
    {
        foreach (int earlyOver in assignedOvers.Where(over => this[over]?.BoostIn(over) < 0))
        {
            int lateOver = Array.Find(assignedOvers, over =>
                over > MatchInnings.NewBallOvers && this[over]?.IsSpinner() == false && CanSwap(earlyOver, over)
            );
            bool isFound = lateOver > 0;
            if (isFound)
                (this[earlyOver], this[lateOver]) = (this[lateOver], this[earlyOver]);
        }
    }

    /// <summary>Whether the bowlers of two overs can swap them, and nobody then bowls two overs in a row.</summary>
    bool CanSwap(int over, int otherOver)
    {
        return CanMove(over, otherOver) && CanMove(otherOver, over);

        bool CanMove(int from, int to) => this[to - 1] != this[from] && this[to + 1] != this[from];
    }

    public void Clear() => Array.Clear(bowlers);
}
