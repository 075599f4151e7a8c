namespace Vantrel.Core;

/// <summary>
/// The rules for line-ups, mostly those for 20-over matches. Pages use them to help the manager; the server uses them
/// to check each line-up.
/// </summary>
public static class LineupRules
{
    public const int Eleven = 11;
    public const int Six = 6;
    public const int Overs = 20;
    public const int Balls = Match.BallsPerOver * Overs;
    public const int MaxBowlerOvers = 4;
    public const int MinBowlers = 5;
    public const int LastPowerplayStart = 16;

    /// <summary>
    /// How many times better a player must be than another before the game advises the manager to swap them.
    /// </summary>
    public const float NotableAdvantage = 1.1f;

    /// <summary>
    /// The types of saved line-ups. A saved line-up is used for every match for which the manager hasn't set a separate
    /// one.
    /// </summary>
    public const string DefaultType = "PRIMARY";
    public const string AllianceCupType = "ALLIANCE_WORLD_CUP_MATCH";

    public const string NeedsCaptain = "Select a Captain!";
    public const string NeedsKeeper = "Select a Wicket Keeper!";

    /// <summary>
    /// The start of the message about overs without a bowler. Callers use it to recognise the message.
    /// </summary>
    public const string NeedsBowlers = "Please assign";

    public static string DescribeFreeOvers(int[] overs) =>
        overs is [var over]
            ? $"{NeedsBowlers} a bowler to over {over}"
            : $"{NeedsBowlers} bowlers to overs {string.Join(", ", overs)}";

    /// <summary>
    /// Removes players who have left the club from a team's <see cref="MatchOrder"/>. Replaces the captain and the
    /// wicket-keeper if they have left, and removes the wicket-keeper's overs.
    /// </summary>
    /// <param name="others">Other orders for the same eleven. A new wicket-keeper must not bowl in any of them.</param>
    public static void RemoveMissingPlayers(
        MatchOrder order,
        IReadOnlyCollection<Player> squad,
        params IEnumerable<MatchOrder> others
    )
    {
        var playersById = squad.ToDictionary(player => player.Id);
        order.BattingPositions.RemoveAll(place => !playersById.ContainsKey(place.PlayerId));
        var eleven = order.BattingPositions.ConvertAll(place => playersById[place.PlayerId]);
        order.PlannedOvers.RemoveAll(over => !IsInEleven(over.PlayerId));
        if (!IsInEleven(order.CaptainId))
            order.CaptainId = ChooseCaptain(eleven);
        if (!IsInEleven(order.WicketKeeperId))
            order.WicketKeeperId = ChooseKeeper(eleven.Where(player => !Bowls(player)));
        order.PlannedOvers.RemoveAll(over => over.PlayerId == order.WicketKeeperId);

        bool IsInEleven(int playerId) => eleven.Exists(player => player.Id == playerId);

        bool Bowls(Player player) =>
            others.Append(order).Any(plan => plan.PlannedOvers.Exists(over => over.PlayerId == player.Id));
    }

    /// <summary>The ID of the most experienced player; -1 if nobody has any experience.</summary>
    public static int ChooseCaptain(IEnumerable<Player> eleven)
    {
        var experienced = eleven.Where(player => player.GetExperienceValue() > 0);
        return experienced.MaxBy(player => player.GetExperienceValue())?.Id ?? Match.NoPlayer;
    }

    /// <param name="free">The players of the eleven who don't bowl.</param>
    /// <returns>The ID of the best wicket-keeper; -1 if there is none.</returns>
    public static int ChooseKeeper(IEnumerable<Player> free)
    {
        var keepers = free.Where(player => player.WicketKeepingStars > 0);
        return keepers.MaxBy(player => player.WicketKeepingStars)?.Id ?? Match.NoPlayer;
    }

    /// <summary>
    /// Adapts a <see cref="MatchOrder"/> after the eleven has changed. New players take over the batting positions of
    /// the players they replace, but not their overs.
    /// </summary>
    public static void AdaptToEleven(MatchOrder order, IReadOnlyList<int> eleven, int wicketKeeperId)
    {
        var places = order.BattingPositions;
        var newPlayers = new Queue<int>(eleven.Where(id => !places.Exists(place => place.PlayerId == id)));
        var replacedPlaces = places.FindAll(place => !eleven.Contains(place.PlayerId));
        foreach (var place in replacedPlaces)
        {
            order.PlannedOvers.RemoveAll(over => over.PlayerId == place.PlayerId);
            if (newPlayers.TryDequeue(out int newPlayer))
                place.PlayerId = newPlayer;
            else
                places.Remove(place);
        }

        // the remaining new players fill the gaps in the batting order
        for (int position = 1; position <= Eleven && newPlayers.Count > 0; position++)
            if (!places.Exists(place => place.Position == position))
                places.Add(BattingPosition.Create(position, newPlayers.Dequeue()));
        order.PlannedOvers.RemoveAll(over => over.PlayerId == wicketKeeperId);
    }

    /// <summary>
    /// Returns a message about the first problem with a <see cref="MatchOrder"/>, or null if it is valid.
    /// </summary>
    /// <param name="squad">The IDs of the club's players.</param>
    public static string? FindProblem(MatchOrder order, IReadOnlyCollection<int> squad)
    {
        var eleven = order.BattingPositions.Select(place => place.PlayerId).Where(squad.Contains).Distinct().ToList();
        return FindProblemWithEleven(order, eleven) ?? FindProblemWithBowlers(order, eleven);
    }

    static string? FindProblemWithEleven(MatchOrder order, List<int> eleven)
    {
        if (eleven.Count != Eleven || order.BattingPositions.Count != Eleven)
        {
            // no page creates an order with too many places, so a rough message is enough for one
            int missing = Math.Max(1, Eleven - eleven.Count);
            return $"Select {Quantity.Of(missing, "more player")}!";
        }
        var positions = order.BattingPositions.Select(place => place.Position).Order();
        if (!positions.SequenceEqual(Enumerable.Range(1, Eleven)))
            return "Everybody needs a place in the batting order!";
        if (!eleven.Contains(order.CaptainId))
            return NeedsCaptain;
        if (!eleven.Contains(order.WicketKeeperId))
            return NeedsKeeper;
        return null;
    }

    static string? FindProblemWithBowlers(MatchOrder order, List<int> eleven)
    {
        var overs = Enumerable.Range(1, Overs);
        int[] freeOvers = [.. overs.Where(over => order.PlannedOvers.Count(plan => plan.OverNumber == over) != 1)];
        if (freeOvers.Length > 0)
            return DescribeFreeOvers(freeOvers);

        int[] bowlers = [.. order.PlannedOvers.OrderBy(over => over.OverNumber).Select(over => over.PlayerId)];
        if (bowlers.Length != Overs || bowlers.Any(id => !eleven.Contains(id) || id == order.WicketKeeperId))
            return "The bowlers must be in the eleven, and the keeper can't bowl.";
        if (bowlers.CountBy(id => id).Any(count => count.Value > MaxBowlerOvers))
            return $"Nobody can bowl more than {MaxBowlerOvers} overs.";
        for (int i = 1; i < bowlers.Length; i++)
            if (bowlers[i] == bowlers[i - 1])
                return "Nobody can bowl two overs in a row.";
        return null;
    }
}
