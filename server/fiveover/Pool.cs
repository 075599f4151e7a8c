namespace Vantrel.Server;

/// <summary>
/// Brings managers together who want to play five overs now. Two who have found each other both play at home, each in his own
/// game against the other's six. Who finds nobody gets a computer's club after a moment.
/// </summary>
sealed class Pool(World world)
{
    /// <summary>Matches that the players of a club get through in an hour, and how often a day the sponsor's clip brings them back sooner.</summary>
    public const int MatchesAnHour = 5, ClipsADay = 3;

    /// <summary>Wins of a day that are paid.</summary>
    public const int RewardedWins = 5, Money = 6_000, Reputation = 6;

    /// <summary>Wins of a week that bring something extra, and how many Glintcoins.</summary>
    public static readonly (int Wins, int Glintcoins)[] MegaRewards = [(5, 10), (15, 25), (30, 50)];

    const int Hour = 60 * 60, Week = 7 * 24 * Hour;

    /// <summary>The calendar begins on a Thursday, and each week of the pool on a Sunday.</summary>
    const int FirstSunday = 3 * 24 * Hour;

    /// <summary>Seconds until the computer steps in, and after which somebody who doesn't ask any more has gone.</summary>
    const int Patience = 4, Absence = 15;

    /// <summary>What a computer manager wins in a week at most, and about how many points a win brings.</summary>
    const int MostWins = 40, PointsOfAWin = 145;

    public int ThisWeek => (int)((world.Clock.Unix - FirstSunday) / Week);

    int SecondsOfWeek => (int)((world.Clock.Unix - FirstSunday) % Week);

    public int SecondsToNextWeek => Week - SecondsOfWeek;

    /// <summary>The manager's record, which counts for this week from now on.</summary>
    public FiveOverPoolRecord RecordOf(Manager manager)
    {
        if (manager.FiveOverPool.Week != ThisWeek)
            world.Managers.Change(manager).FiveOverPool = new() { Week = ThisWeek, RestedAt = manager.FiveOverPool.RestedAt };
        return manager.FiveOverPool;
    }

    /// <summary>The match of the pool that the manager hasn't ended yet.</summary>
    public FiveOverMatch? LiveMatchOf(Manager manager) => MatchesOf(manager).Find(match => match.Status == MatchStatus.Live);

    /// <summary>Newest first.</summary>
    public List<FiveOverMatch> MatchesOf(Manager manager) => world.FiveOverMatches.Of(manager).FindAll(match => match.Kind == PoolMatches.Kind);

    /// <summary>Seconds until the players are back from their last matches.</summary>
    public int SecondsToRest(Manager manager) =>
        MatchesOf(manager).ElementAtOrDefault(MatchesAnHour - 1) is { BegunAt: var begunAt } && begunAt > manager.FiveOverPool.RestedAt
            ? (int)Math.Max(0, begunAt + Hour - world.Clock.Unix) : 0;

    public bool MayWatchClip(Manager manager) => SecondsToRest(manager) > 0 && world.Deeds.Today(manager).Of(Deeds.ClipForRest) < ClipsADay;

    /// <summary>He has seen the sponsor's clip, and his players are back.</summary>
    public void EndRest(Manager manager)
    {
        // asked for twice, they have come once
        if (SecondsToRest(manager) == 0) return;
        if (!MayWatchClip(manager)) throw new Refusal("You have seen all clips of today. Your players come back by themselves.");
        world.Deeds.Note(manager, Deeds.ClipForRest);
        world.Managers.Change(manager);
        RecordOf(manager).RestedAt = world.Clock.Unix;
    }

    /// <summary>What his next win brings: a day's first ones are paid.</summary>
    public (int Money, int Reputation) NextPrizeOf(Manager manager) =>
        world.Deeds.Today(manager).Of(Deeds.PoolWin) < RewardedWins ? (Money, Reputation) : (0, 0);

    public PoolRequest Join(Manager manager)
    {
        if (LiveMatchOf(manager) != null) throw new Refusal("You have a match in the pool already. Play on!");
        if (SecondsToRest(manager) > 0) throw new Refusal("Your players have to rest before they can play in the pool again.");
        foreach (var old in world.PoolRequests.Where(request => request.ManagerId == manager.Id || request.SeenAt < world.Clock.Unix - Hour).ToList())
            world.PoolRequests.Remove(old);
        return world.PoolRequests.Add(new() { ManagerId = manager.Id, Since = world.Clock.Unix, SeenAt = world.Clock.Unix });
    }

    /// <summary>Null: he has cancelled it, or somebody else's number was asked for.</summary>
    public PoolRequest? Find(Manager manager, int id) => world.PoolRequests.Find(id) is { } request && request.ManagerId == manager.Id ? request : null;

    /// <summary>Looks for an opponent once more.</summary>
    /// <param name="isTired">The manager wants one at once, whoever it is.</param>
    public void Search(PoolRequest request, bool isTired = false)
    {
        if (request.MatchId != 0) return;
        var manager = world.Managers[request.ManagerId];
        world.PoolRequests.Change(request).SeenAt = world.Clock.Unix;
        var other = world.PoolRequests.FirstOrDefault(other => other != request && other.MatchId == 0 && other.SeenAt >= world.Clock.Unix - Absence);
        if (other != null)
        {
            var opponent = world.Managers[other.ManagerId];
            world.PoolRequests.Change(other).MatchId = world.FiveOverMatches.Start(PoolMatches.Kind, opponent, manager.ClubId).Id;
            request.MatchId = world.FiveOverMatches.Start(PoolMatches.Kind, manager, opponent.ClubId).Id;
        }
        else if (isTired || world.Clock.Unix - request.Since >= Patience)
            request.MatchId = world.FiveOverMatches.Start(PoolMatches.Kind, manager, OpponentOf(world.Clubs[manager.ClubId]).Id).Id;
    }

    Club OpponentOf(Club club)
    {
        Club found;
        do found = world.Ladder.Opponent(club, lead: world.Dice.Between(-4, 5)); while (world.IsManaged(found.Id));
        return found;
    }

    /// <summary>All managers by what they have won in this week.</summary>
    public List<PoolStanding> Ranking() =>
        [.. world.Managers.Where(manager => manager.ClubId != 0).Select(StandingOf).OrderByDescending(one => one.Wins).ThenByDescending(one => one.Points)];

    /// <summary>Computer managers win one match after the other through the week, some more than others, and not the same ones each week.</summary>
    PoolStanding StandingOf(Manager manager)
    {
        if (!manager.IsComputer) return manager.FiveOverPool is var own && own.Week == ThisWeek ? new(manager, own.Wins, own.Points) : new(manager, 0, 0);
        var dice = new Dice((ulong)(1000003L * ThisWeek + manager.Id));
        float zeal = dice.Part();
        int wins = (int)(MostWins * zeal * zeal * SecondsOfWeek / Week);
        return new(manager, wins, wins * PointsOfAWin + (wins > 0 ? dice.Between(-40, 40) : 0));
    }

    /// <summary>From 1.</summary>
    public int RankOf(Manager manager) => Ranking().FindIndex(one => one.Manager == manager) + 1;
}

/// <summary>A manager in the ranking of the pool.</summary>
sealed record PoolStanding(Manager Manager, int Wins, int Points);

sealed partial class World
{
    public Pool Pool => field ??= Part<Pool>();
}
