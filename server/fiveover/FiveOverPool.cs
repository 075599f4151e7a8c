namespace Vantrel.Server;

/// <summary>
/// The pool, which finds opponents for managers who want to play five overs now. Two managers who are matched don't
/// share a match: each plays at home in their own game, against the other's six players. If nobody else is waiting, a
/// manager gets a computer manager after a few seconds.
/// </summary>
sealed class FiveOverPool(World world)
{
    /// <summary>
    /// The number of matches that a club can play per hour before its players have to rest, and the number of times per
    /// day that watching a sponsor's clip can end this rest early.
    /// </summary>
    public const int MatchesPerHour = 5;
    public const int ClipsPerDay = 3;

    /// <summary>The number of wins that are rewarded each day, and the reward for each.</summary>
    public const int RewardedWins = 5;
    public const int Money = 6_000;
    public const int Reputation = 6;

    public static readonly PoolPeriod Week = new("This week's best", Days: 7, [(5, 10), (15, 25), (30, 50)]);
    public static readonly PoolPeriod Day = new("Today's best", Days: 1, [(2, 3), (5, 5), (8, 7)]);

    const int Hour = 60 * 60;

    /// <summary>
    /// The day number of the first Sunday, because the pool's weeks begin on Sundays. Day 0 was a Thursday.
    /// </summary>
    const int FirstSunday = 3;

    /// <summary>
    /// How long a manager waits before a computer manager steps in, and how long a waiting manager can go without a
    /// request before they count as gone. Both in seconds.
    /// </summary>
    const int SecondsToComputer = 4;
    const int MaxSilence = 15;

    /// <summary>
    /// The fraction of the day for which a computer manager plays, and the average number of matches won in that time.
    /// </summary>
    const float Evening = 1 / 6f;
    const float WinsPerEvening = 2;
    const int PointsPerWin = 145;

    /// <summary>
    /// The period over which a manager's wins are ranked: a week for newcomers, and a day for all others.
    /// </summary>
    public PoolPeriod PeriodOf(Manager manager) =>
        world.Qualifiers.IsNewcomer(world.Clubs[manager.ClubId]) ? Week : Day;

    int FirstDayOf(PoolPeriod period) => world.Clock.Today - (world.Clock.Today - FirstSunday) % period.Days;

    public int SecondsLeftOf(PoolPeriod period) => world.Clock.SecondsToDay(FirstDayOf(period) + period.Days);

    /// <summary>The pool match that the manager hasn't finished yet, or null if there is none.</summary>
    public FiveOverMatch? LiveMatchOf(Manager manager) =>
        MatchesOf(manager).Find(match => match.Status == MatchStatus.Live);

    /// <summary>The manager's pool matches, the newest first.</summary>
    public List<FiveOverMatch> MatchesOf(Manager manager) =>
        world.FiveOverMatches.MatchesOf(manager).FindAll(match => match.Kind == FiveOverPoolMatches.Kind);

    /// <summary>
    /// The seconds until the players have rested, or 0 if they can play. A rest of more than an hour is ignored,
    /// because the clock must have been wrong.
    /// </summary>
    public int SecondsToRest(Manager manager)
    {
        var matches = MatchesOf(manager);
        if (matches.Count < MatchesPerHour)
            return 0;
        // the rest ends an hour after the first of the latest matches began, unless a clip has ended it since
        long begunAt = matches[MatchesPerHour - 1].OpenedAt;
        if (begunAt <= manager.FiveOverPool.RestedAt)
            return 0;
        long seconds = begunAt + Hour - world.Clock.Unix;
        return seconds is > 0 and <= Hour ? (int)seconds : 0;
    }

    public bool CanWatchClip(Manager manager) =>
        SecondsToRest(manager) > 0 && world.Actions.Today(manager).CountOf(Actions.ClipForRest) < ClipsPerDay;

    /// <summary>Called when the manager has watched the sponsor's clip.</summary>
    public void EndRest(Manager manager)
    {
        // the request is repeated if the response was lost
        if (SecondsToRest(manager) == 0)
            return;
        if (!CanWatchClip(manager))
            throw new Refusal("You've seen all of today's clips. Your players will soon be back anyway.");
        world.Actions.Record(manager, Actions.ClipForRest);
        world.Managers.Edit(manager).FiveOverPool.RestedAt = world.Clock.Unix;
    }

    /// <summary>The reward for the manager's next win. Only the first few wins of a day are rewarded.</summary>
    public (int Money, int Reputation) NextPrizeOf(Manager manager) =>
        world.Actions.Today(manager).CountOf(Actions.PoolWin) < RewardedWins ? (Money, Reputation) : (0, 0);

    /// <summary>Begins to search for an opponent. The manager's earlier searches are dropped.</summary>
    public PoolRequest Join(Manager manager)
    {
        if (LiveMatchOf(manager) != null)
            throw new Refusal("You're already playing a match in the pool. Finish it first!");
        if (SecondsToRest(manager) > 0)
            throw new Refusal("Your players need a rest before they can play in the pool again.");
        var oldRequests = world
            .PoolRequests.Where(request => request.ManagerId == manager.Id || request.SeenAt < world.Clock.Unix - Hour)
            .ToList();
        foreach (var old in oldRequests)
            world.PoolRequests.Remove(old);
        return world.PoolRequests.Add(
            new()
            {
                ManagerId = manager.Id,
                Since = world.Clock.Unix,
                SeenAt = world.Clock.Unix,
            }
        );
    }

    /// <summary>Returns a request of the manager, or null if it was cancelled or belongs to another manager.</summary>
    public PoolRequest? Find(Manager manager, int id) =>
        world.PoolRequests.Find(id) is { } request && request.ManagerId == manager.Id ? request : null;

    /// <summary>Looks for an opponent. The game asks again until there is one.</summary>
    /// <param name="acceptsComputer">Whether the manager plays a computer manager now if nobody else is
    /// waiting.</param>
    public void Search(PoolRequest request, bool acceptsComputer = false)
    {
        if (request.MatchId != 0)
            return;
        var manager = world.Managers[request.ManagerId];
        world.PoolRequests.Edit(request).SeenAt = world.Clock.Unix;
        if (FindWaiting(request, manager) is { } other)
        {
            var opponent = world.Managers[other.ManagerId];
            world.PoolRequests.Edit(other).MatchId = StartMatch(opponent, manager.ClubId);
            request.MatchId = StartMatch(manager, opponent.ClubId);
        }
        else if (acceptsComputer || world.Clock.Unix - request.Since >= SecondsToComputer)
            request.MatchId = StartMatch(manager, PickComputerOpponent(manager).Id);
    }

    /// <summary>Finds the request of another manager who is waiting for an opponent. Null if there is none.</summary>
    PoolRequest? FindWaiting(PoolRequest request, Manager manager) =>
        world.PoolRequests.FirstOrDefault(other =>
            other != request
            && other.MatchId == 0
            && other.SeenAt >= world.Clock.Unix - MaxSilence
            && !world.Blocks.AnyBetween(manager, world.Managers[other.ManagerId])
        );

    /// <returns>The ID of the match.</returns>
    int StartMatch(Manager manager, int opponentId) =>
        world.FiveOverMatches.Start(FiveOverPoolMatches.Kind, manager, opponentId).Id;

    /// <summary>Picks a computer manager's club that is a few stars weaker or stronger at most.</summary>
    Club PickComputerOpponent(Manager manager) =>
        world.Ladder.FindOpponent(world.Clubs[manager.ClubId], lead: world.Dice.Next(-4, 5), isOfComputer: true);

    public void RecordWin(Manager manager, int points)
    {
        int today = world.Clock.Today;
        var days = world.Managers.Edit(manager).FiveOverPool.Days;
        days.RemoveAll(day => day.Day <= today - Week.Days);
        bool isFirstWinToday = days.LastOrDefault()?.Day != today;
        if (isFirstWinToday)
            days.Add(new() { Day = today });
        days[^1].Wins++;
        days[^1].Points += points;
    }

    /// <summary>All managers, ranked by their wins in the current period, then by their points.</summary>
    public List<PoolStanding> RankClubs(PoolPeriod period) =>
        [
            .. world
                .Managers.Where(manager => manager.ClubId != 0)
                .Select(manager => StandingOf(manager, period))
                .OrderByDescending(standing => standing.Wins)
                .ThenByDescending(standing => standing.Points),
        ];

    public PoolStanding StandingOf(Manager manager, PoolPeriod period)
    {
        int firstDay = FirstDayOf(period);
        var days = new List<PoolDay>();
        if (manager.IsComputer)
            for (int day = firstDay; day <= world.Clock.Today; day++)
                days.Add(SimulateDay(manager, day));
        else
            days.AddRange(manager.FiveOverPool.Days.Where(day => day.Day >= firstDay));
        return new(manager, days.Sum(day => day.Wins), days.Sum(day => day.Points));
    }

    /// <summary>
    /// Generates the wins of a computer manager on the given day, up to the present time. Each plays at a different
    /// time of the day. Most win a match or two. A few win many more, and these are different managers each day.
    /// </summary>
    PoolDay SimulateDay(Manager manager, int day)
    {
        var dice = new Dice((ulong)(1000003L * day + manager.Id));
        // times are fractions of the day
        float begin = dice.NextSingle() * (1 - Evening);
        // an exponential distribution, in which small numbers are frequent, and large ones possible
        float winsOfEvening = -MathF.Log(1 - dice.NextSingle()) * WinsPerEvening;
        bool isOver = day < world.Clock.Today;
        float now = isOver ? 1 : 1 - (float)world.Clock.SecondsToTomorrow / WorldClock.Day;
        float playedPart = Math.Clamp((now - begin) / Evening, 0, 1);
        int wins = (int)(winsOfEvening * playedPart);
        int variation = wins > 0 ? dice.Next(-40, 40) : 0;
        return new()
        {
            Day = day,
            Wins = wins,
            Points = wins * PointsPerWin + variation,
        };
    }

    /// <summary>The manager's rank, from 1.</summary>
    public int RankOf(Manager manager) =>
        RankClubs(PeriodOf(manager)).FindIndex(standing => standing.Manager == manager) + 1;
}

/// <summary>
/// A period over which the pool ranks managers. A new ranking begins every <paramref name="Days"/> days.
/// </summary>
/// <param name="MegaRewards">The numbers of wins that bring a special reward, and the Glintcoins for each.</param>
sealed record PoolPeriod(string Title, int Days, (int Wins, int Glintcoins)[] MegaRewards);

/// <summary>A manager in the ranking of the pool.</summary>
sealed record PoolStanding(Manager Manager, int Wins, int Points);

sealed partial class World
{
    public FiveOverPool FiveOverPool => field ??= Component<FiveOverPool>();
}
