namespace Vantrel.Server;

/// <summary>
/// Pays the prizes for a match day of the <see cref="FantasyLeague"/>: reputation for the best managers, and Glintcoins
/// for the best of each group. Managers pay a fee to play in a group.
/// </summary>
sealed class FantasyPrizes(World world)
{
    /// <summary>The number of managers who win reputation on a match day, and how much each of them gets.</summary>
    public const int WinnerCount = 10;
    public const int Reputation = 10;

    /// <summary>The fee for playing for Glintcoins on a match day.</summary>
    public const int Fee = 5;

    /// <summary>The numbers of human and computer managers in a group that plays for Glintcoins.</summary>
    public const int PeoplePerGroup = 5;
    public const int ComputersPerGroup = 5;

    /// <summary>A group's fees are divided by these numbers to get the prizes of its top three.</summary>
    static readonly int[] shares = [2, 4, 4];

    public const string PrizesText = "Half the pot goes to the winner, and a quarter each to second and third.";

    /// <summary>How long a result stays urgent news, in world time.</summary>
    const int UrgentDuration = 2 * WorldClock.Hour;

    readonly FantasyLeague league = world.FantasyLeague;

    /// <summary>
    /// Adds a manager to a group that plays for Glintcoins, and charges the fee. Each group also has some computer
    /// managers.
    /// </summary>
    public void Join(Manager manager, FantasyDay day)
    {
        var squad = league.EditSquadOf(manager, day);
        if (squad.Group > 0)
            throw new Refusal("You're already playing for Glintcoins.");
        world.Bank.ChargeGlintcoins(manager, Fee, $"Fantasy league: group, {league.NameOf(day)}");
        var squads = world.FantasySquadsOf[day.Id];
        squad.Group = FindGroupWithRoom(squads);
        bool hasComputers = squads.Exists(other => other.Group == squad.Group && IsComputerSquad(other));
        if (!hasComputers)
            AddComputers(squad.Group, squads);
    }

    /// <summary>The latest group, or the number of a new one if the latest has enough human managers.</summary>
    int FindGroupWithRoom(List<FantasySquad> squads)
    {
        int latestGroup = Math.Max(1, squads.Max(squad => squad.Group));
        int humans = squads.Count(squad => squad.Group == latestGroup && !IsComputerSquad(squad));
        return humans < PeoplePerGroup ? latestGroup : latestGroup + 1;
    }

    void AddComputers(int group, List<FantasySquad> squads)
    {
        var chosen = squads
            .Where(squad => squad.Group == 0 && IsComputerSquad(squad))
            .OrderBy(_ => world.Dice.NextSingle())
            .Take(ComputersPerGroup);
        foreach (var squad in chosen)
            world.FantasySquads.Edit(squad).Group = group;
    }

    bool IsComputerSquad(FantasySquad squad) => world.Managers[squad.ManagerId].IsComputer;

    /// <summary>Pays all prizes for a finished match day, and notifies the managers.</summary>
    public void Pay(FantasyDay day)
    {
        var squads = world.FantasySquadsOf[day.Id];
        var ranking = league.RankSquads(day);
        foreach (var (index, winner) in ranking.Take(WinnerCount).Index())
            PayReputation(day, squads.Find(squad => squad.ManagerId == winner.ManagerId)!, index + 1);
        // managers pay a fee to join a group, in which they play for Glintcoins
        foreach (int group in squads.Select(squad => squad.Group).Where(group => group > 0).Distinct())
        {
            RefundAbsent(day, squads.Where(squad => squad.Group == group));
            PayGroup(day, squads, group);
        }
        foreach (var squad in squads.Where(squad => !IsComputerSquad(squad) && squad.Players.Count > 0))
            NotifyOfResult(day, squad, ranking);
    }

    void PayReputation(FantasyDay day, FantasySquad squad, int rank)
    {
        world.FantasySquads.Edit(squad).Reputation = Reputation;
        world.Reputations.Earn(
            world.Managers[squad.ManagerId],
            Reputation,
            $"Fantasy league: {Ordinal.Of(rank)}, {league.NameOf(day)}"
        );
    }

    /// <summary>Returns the fees of managers who haven't chosen any players.</summary>
    void RefundAbsent(FantasyDay day, IEnumerable<FantasySquad> squadsInGroup)
    {
        string reason = $"Fantasy league: no eleven for {league.NameOf(day)}";
        foreach (var squad in squadsInGroup.Where(squad => squad.Players.Count == 0))
            world.Bank.PayGlintcoins(world.Managers[squad.ManagerId], Fee, reason);
    }

    /// <summary>Shares a group's fees among its top three.</summary>
    void PayGroup(FantasyDay day, List<FantasySquad> squads, int group)
    {
        var ranking = league.RankSquads(day, group);
        foreach (var (index, winner) in ranking.Take(shares.Length).Index())
        {
            int rank = index + 1;
            var squad = world.FantasySquads.Edit(squads.Find(squad => squad.ManagerId == winner.ManagerId)!);
            squad.Glintcoins = PrizeOf(rank, ranking.Count);
            world.Bank.PayGlintcoins(
                world.Managers[squad.ManagerId],
                squad.Glintcoins,
                $"Fantasy league: {Ordinal.Of(rank)} in our group"
            );
        }
    }

    /// <param name="members">The number of managers in the group.</param>
    public static int PrizeOf(int rank, int members) => rank > shares.Length ? 0 : Fee * members / shares[rank - 1];

    /// <summary>Tells a manager how many points their eleven has scored, and what it has won.</summary>
    void NotifyOfResult(FantasyDay day, FantasySquad squad, List<FantasyRank> ranking)
    {
        string dayName = league.NameOf(day).ToLowerInvariant();
        string news = $"Fantasy league, {dayName}: {Quantity.Of(squad.Points, "point")}, {PlaceIn(ranking)}";
        if (squad.Group > 0)
            news += $", and {PlaceIn(league.RankSquads(day, squad.Group))} in our group";
        string prizes = DescribePrizes(squad);
        if (prizes != "")
            news += $". We've won {prizes}!";
        world.Notices.Add(
            world.Managers[squad.ManagerId],
            news,
            PageNames.FantasyDay,
            day.Id,
            world.Now + UrgentDuration
        );

        string PlaceIn(List<FantasyRank> ranked) => FantasyLeague.FormatRank(ranked, squad.ManagerId);
    }

    static string DescribePrizes(FantasySquad squad)
    {
        var prizes = new List<string>();
        if (squad.Glintcoins > 0)
            prizes.Add(Quantity.Of(squad.Glintcoins, "Glintcoin"));
        if (squad.Reputation > 0)
            prizes.Add(Quantity.Of(squad.Reputation, "reputation point"));
        return string.Join(" and ", prizes);
    }
}

sealed partial class World
{
    public FantasyPrizes FantasyPrizes => field ??= Component<FantasyPrizes>();
}
