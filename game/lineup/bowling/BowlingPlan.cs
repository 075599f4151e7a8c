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
    public List<PlannedOver> Positions =>
        [
            .. Enumerable
                .Range(1, Overs)
                .Where(over => this[over] != null)
                .Select(over => PlannedOver.Create(over, this[over]!.Id)),
        ];

    public void SetOvers(MatchOrder order, Func<int, Player?> playerOf)
    {
        Clear();
        foreach (var over in order.PlannedOvers)
            this[over.OverNumber] = playerOf(over.PlayerId);
    }

    public IEnumerable<int> FreeOvers => Enumerable.Range(1, Overs).Where(over => this[over] == null);

    public int CountOf(Player player) => bowlers.Count(bowler => bowler == player);

    /// <summary>Returns the reason why a player can't bowl an over. Null if he can.</summary>
    public string? WhyNotBowl(Player player, int over)
    {
        static string Neighbour(int taken) => $"Nobody can bowl two overs in a row. Please remove over {taken} first.";

        return this[over] == player ? null
            : CountOf(player) >= MaxOversPerBowler
                ? $"{player.GetDisplayName()} already has {MaxOversPerBowler} overs assigned. Please remove one over first."
            : this[over - 1] == player ? Neighbour(over - 1)
            : this[over + 1] == player ? Neighbour(over + 1)
            : null;
    }

    /// <summary>Returns a message about what is still missing. Null if the plan can be played.</summary>
    public string? FindProblem()
    {
        int[] free = [.. FreeOvers];
        int used = bowlers.Distinct().Count(bowler => bowler != null);
        return free.Length > 0 ? LineupRules.DescribeFreeOvers(free)
            : used < MinBowlers ? $"At least {MinBowlers} bowlers must be assigned overs!"
            : null;
    }

    /// <summary>
    /// Assigns the free overs, and spreads them across the innings. The players at the start of the list get as many
    /// overs as they may bowl.
    /// </summary>
    public void AssignFreeOvers(IReadOnlyList<Player> players)
    {
        int[] free = [.. FreeOvers];
        int remaining = free.Length;
        var shares = players.ToDictionary(
            player => player,
            player =>
            {
                int share = Math.Min(MaxOversPerBowler - CountOf(player), remaining);
                remaining -= share;
                return share;
            }
        );
        foreach (int over in free)
        {
            // the player with the most overs left goes first: otherwise he might have to bowl two overs in a row at the
            // end
            if (
                players.Where(player => WhyNotBowl(player, over) == null).MaxBy(player => shares[player])
                is not { } next
            )
                continue;
            this[over] = next;
            shares[next]--;
        }

        // spinners are weaker while the ball is new, so they swap overs with seamers where the rules allow it
        foreach (int early in free.Where(over => this[over]?.BoostIn(over) < 0))
        {
            int late = Array.Find(free, over =>
                over > MatchInnings.NewBallOvers
                && this[over]?.IsSpinner() == false
                && MayHave(over, early)
                && MayHave(early, over)
            );
            if (late > 0)
                (this[early], this[late]) = (this[late], this[early]);
        }

        bool MayHave(int own, int other) => this[other - 1] != this[own] && this[other + 1] != this[own];
    }

    public void Clear() => Array.Clear(bowlers);
}
