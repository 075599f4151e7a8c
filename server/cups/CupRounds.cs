using System.Numerics;

namespace Vantrel.Server;

/// <summary>
/// Runs all cups from the first entry to the final: draws them, plans their rounds, and knocks out the losers.
/// </summary>
sealed partial class CupRounds(World world) : IScheduled
{
    public const int ClubsPerGroup = 4;

    /// <summary>
    /// The number of ties that begin together. Others follow a little later, so that managers' requests don't have to
    /// wait for all of them.
    /// </summary>
    const int TiesAtOnce = 64;

    /// <summary>
    /// The world time between two steps of a lengthy task, such as starting many matches. More than a real second, so
    /// that the server can answer requests in between.
    /// </summary>
    public const int StepInterval = 2 * WorldClock.Hour / 60;

    /// <summary>
    /// The maximum number of in-game days by which a round is postponed for managers who have to play in their leagues.
    /// </summary>
    const int MaxPostponedDays = 3;

    readonly List<CupKind> kinds = [.. world.MatchKinds.Of<CupKind>()];

    public CupKind KindOf(Cup cup) => world.MatchKinds.Find<CupKind>(cup.Kind);

    /// <summary>The edition that is open to entries.</summary>
    public Cup NextCupOf(CupKind kind, int level = 0) =>
        world.CupsThatAreOpen[true].Find(cup => cup.Kind == kind.Name && cup.Level == level)!;

    IEnumerable<(CupKind Kind, int Level)> Missing
    {
        get
        {
            var open = world.CupsThatAreOpen[true].Select(cup => (cup.Kind, cup.Level)).ToHashSet();
            return from kind in kinds
                from level in kind.Levels
                where !open.Contains((kind.Name, level))
                select (kind, level);
        }
    }

    public long Due =>
        Missing.Any() ? 0 : world.CupsThatWait[true].Select(cup => cup.NextAt).DefaultIfEmpty(long.MaxValue).Min();

    public void Run()
    {
        world
            .CupsThatWait[true]
            .Where(cup => cup.NextAt <= world.Now)
            .ForEachGuarded(ContinueCup, cup => world.Cups.Edit(cup).NextAt = world.Now + WorldClock.Day);
        // an edition must always be open, in case a manager asks for it
        foreach (var (kind, level) in Missing.ToList())
            OpenNext(kind, level);
    }

    void OpenNext(CupKind kind, int level)
    {
        int number = 1 + (world.CupsOf[(kind.Name, level)].LastOrDefault()?.Number ?? 0);
        Schedule(
            world.Cups.Add(
                new()
                {
                    Kind = kind.Name,
                    Level = level,
                    Number = number,
                    Season = world.Calendar.Season,
                }
            ),
            kind
        );
    }

    static void Schedule(Cup cup, CupKind kind)
    {
        cup.DrawnOn = kind.DayOfNextDraw;
        cup.DrawnAt = cup.NextAt = kind.NextDraw(cup.Level);
        kind.OnOpened(cup);
    }

    /// <summary>
    /// Updates the times of cups that are scheduled by <see cref="ActiveDays"/>. Called every real day, as nobody knows
    /// in advance when managers will play. Cups that are due today continue now, one after another, so that the first
    /// manager of the day doesn't have to wait for all of them. The others get the earliest time at which their day can
    /// begin.
    /// </summary>
    public void UpdateStartTimes()
    {
        foreach (
            var (number, cup) in world
                .Cups.Where(cup => cup is { DrawnOn: > 0, IsOver: false })
                .OrderBy(cup => (cup.IsOpen, cup.Level))
                .ToList()
                .Index()
        )
        {
            world.Cups.Edit(cup);
            long turn = (number + 1) * StepInterval;
            if (cup.IsOpen)
            {
                cup.DrawnAt = cup.NextAt = world.ActiveDays.StartOf(cup.DrawnOn) + turn;
                continue;
            }
            long start = StartOf(cup, cup.Round) + turn;
            if (cup.NextAt < long.MaxValue)
                cup.NextAt = start;
            foreach (var tie in world.TiesIn[(cup.Id, cup.Round)])
            foreach (var match in world.MatchesOfTie[tie.Id].Where(match => match.Status == MatchStatus.Future))
                world.CupTies.Edit(tie).StartsAt = world.Matches.Edit(match).StartsAt = start;
        }
    }

    /// <summary>
    /// Whether the manager's alliance is in a final that is about to be decided, so that the result will be known
    /// within seconds.
    /// </summary>
    public bool IsFinalDueFor(Manager manager) =>
        world.Alliances.Of(manager) is { } alliance
        && world
            .EntriesOfAlliance[alliance.Id]
            .Exists(entry =>
                entry.IsStillIn
                && world.Cups[entry.CupId] is { IsOpen: false } cup
                && cup.Round == cup.Rounds - 1
                && StartOf(cup, cup.Round) <= world.Now
            );

    void ContinueCup(Cup cup)
    {
        bool isRoundPlanned = !cup.IsOpen && world.TiesIn[(cup.Id, cup.Round)].Count > 0;
        if (isRoundPlanned && !KindOf(cup).TryPlayOut(cup))
        {
            world.Cups.Edit(cup).NextAt = world.Now + StepInterval;
            return;
        }
        world.Cups.Edit(cup).NextAt = long.MaxValue;
        if (cup.IsOpen)
            Draw(cup);
        else if (isRoundPlanned)
            Settle(cup);
        if (cup is { IsOpen: false, IsOver: false })
            Plan(cup);
    }

    public string NameOf(Cup cup, int round) =>
        round < KindOf(cup).GroupRounds
            ? KindOf(cup).NameOfGroupRound(round)
            : CupCards.NameOfRound(1 << (cup.Rounds - round));

    /// <summary>
    /// The world time at which a round begins or has begun. For rounds that aren't planned yet, this allows for the
    /// delay that the playoffs will probably cause, judging by the current tables.
    /// </summary>
    public long StartOf(Cup cup, int round)
    {
        // a round that has been planned keeps its start time, even if later rounds are postponed
        if (KindOf(cup).WaitsForLeagues && world.TiesIn[(cup.Id, round)] is [var first, ..])
            return first.StartsAt;
        int days = cup.DaysWaited;
        if (KindOf(cup).WaitsForLeagues)
            for (int next = NextToPlan(cup); next <= round; next++)
                days += DaysToPostpone(cup, Moment(next));
        return Moment(round);

        long Moment(int of) => KindOf(cup).StartOf(cup, of) + days * (long)WorldClock.Day;
    }

    int NextToPlan(Cup cup) => cup.IsOpen ? 0 : cup.Round + (world.TiesIn[(cup.Id, cup.Round)].Count > 0 ? 1 : 0);

    void Draw(Cup cup)
    {
        var kind = KindOf(cup);
        foreach (
            var entry in world
                .EntriesIn[cup.Id]
                .Where(entry => entry.SquadClubIds.Count == 0 && world.Clubs[entry.ClubId].LeagueId == 0)
        )
            RemoveIneligible(cup, entry);
        var field = kind.Draw(cup, world.EntriesIn[cup.Id]);
        if (field.Count == 0)
        {
            Schedule(cup, kind);
            return;
        }
        CalculateStrengths(field);
        foreach (var (place, entry) in field.Index())
        {
            world.CupEntries.Edit(entry).Place = place;
            if (kind.GroupRounds > 0)
            {
                entry.Group = place / ClubsPerGroup;
                entry.Standing = new() { ClubId = entry.ClubId, RoundClubId = entry.ClubId };
            }
        }
        int clubsOfKnockouts = kind.GroupRounds == 0 ? field.Count : field.Count / ClubsPerGroup * kind.WinnersPerGroup;
        cup.Season = world.Calendar.Season;
        cup.Round = 0;
        cup.Rounds = kind.GroupRounds + BitOperations.Log2((uint)clubsOfKnockouts);
    }

    /// <summary>
    /// Removes a club that has lost its place in the league since it entered, and notifies its manager.
    /// </summary>
    void RemoveIneligible(Cup cup, CupEntry entry)
    {
        Withdraw(entry);
        string news = $"Only clubs with a place in a league can play in the {KindOf(cup).TitleOf(cup)}.";
        if (entry.Fee > 0)
            news += $" You get your {Quantity.Of(entry.Fee, "Glintcoin")} back.";
        world.Notices.Add(world.ManagerOf(entry.ClubId), news, PageNames.League);
    }

    /// <summary>
    /// Calculates the strength of new participants. A participant's strength then stays the same throughout the cup.
    /// </summary>
    public void CalculateStrengths(List<CupEntry> entries)
    {
        var unknown = entries.FindAll(entry => entry.Strength == 0);
        var found = unknown
            .AsParallel()
            .AsOrdered()
            .Select(entry => KindOf(world.Cups[entry.CupId]).StrengthOf(entry))
            .ToList();
        foreach (var (entry, strength) in unknown.Zip(found))
            world.CupEntries.Edit(entry).Strength = strength;
    }

    /// <summary>
    /// Plans the current round, unless it is too early to do so, or the round is postponed because of a league.
    /// </summary>
    void Plan(Cup cup)
    {
        var kind = KindOf(cup);
        var left = world.EntriesIn[cup.Id].Where(entry => entry.IsStillIn).OrderBy(entry => entry.Place).ToList();
        long start = kind.StartOf(cup, cup.Round) + cup.DaysWaited * (long)WorldClock.Day;
        // only decide on a delay when the round is about to be planned: earlier, it isn't certain who will have a
        // league match at that time
        if (
            kind.WaitsForLeagues
            && start - kind.PlanningLeadTime <= world.Now
            && DaysToPostpone(cup, start) is > 0 and var days
        )
        {
            cup.DaysWaited += days;
            start += days * (long)WorldClock.Day;
            world.CupNews.NotifyOfDelay(cup, left);
        }
        if (start - kind.PlanningLeadTime > world.Now)
        {
            cup.NextAt = start - kind.PlanningLeadTime;
            return;
        }
        var pairs =
            cup.Round >= kind.GroupRounds
                ? left.Chunk(2).Select(pair => (pair[0], pair[1]))
                : left.Chunk(ClubsPerGroup)
                    .SelectMany(group =>
                        Fixtures.Pairs(ClubsPerGroup, cup.Round).Select(pair => (group[pair.Home], group[pair.Away]))
                    );
        foreach (var (number, (one, other)) in pairs.Index().ToList())
        {
            var (home, away) = one.Strength <= other.Strength ? (one, other) : (other, one);
            var tie = world.CupTies.Add(
                new()
                {
                    CupId = cup.Id,
                    Round = cup.Round,
                    Number = number,
                    HomeId = home.Id,
                    AwayId = away.Id,
                    StartsAt = Math.Max(start, world.Now) + number / TiesAtOnce * StepInterval,
                }
            );
            tie.MatchesLeft = kind.Arrange(tie).Count;
            if (tie.MatchesLeft > 0)
                cup.OpenTies++;
        }
        // without planned matches, managers can play when they like, and the round is decided at a fixed time
        if (cup.OpenTies == 0)
            cup.NextAt = start;
        kind.OnRoundPlanned(cup);
    }

    /// <summary>Whether the next round is postponed because of the playoffs.</summary>
    public bool IsPostponed(Cup cup)
    {
        int next = Math.Max(0, cup.Round);
        if (cup.IsOver || NextToPlan(cup) != next)
            return false;
        long start = StartOf(cup, next);
        return start > KindOf(cup).StartOf(cup, next) && DaysToPostpone(cup, start - WorldClock.Day) > 0;
    }

    /// <summary>
    /// Returns by how many in-game days a round has to be postponed, so that nobody who is still in the cup has a
    /// league match when it starts.
    /// </summary>
    int DaysToPostpone(Cup cup, long start)
    {
        var left = world.EntriesIn[cup.Id].FindAll(entry => entry.IsStillIn);
        int days = 0;
        while (
            days < MaxPostponedDays && left.Exists(entry => PlaysInLeague(entry, start + days * (long)WorldClock.Day))
        )
            days++;
        return days;
    }

    /// <summary>
    /// Whether a human manager's club has a league match at the given time. Computer clubs may play two matches at
    /// once, and so may clubs in the qualifiers, which leave no time between their matches.
    /// </summary>
    bool PlaysInLeague(CupEntry entry, long start) =>
        world.Clubs.Find(entry.ClubId) is { } club
        && world.IsHumanClub(club.Id)
        && world.Leagues.Find(club.LeagueId) is { Level: not 1 } league
        && world
            .MatchesOf(club.Id)
            .Where(match => match.LeagueId == league.Id && match.Status != MatchStatus.Ended)
            .Select(match => match.StartsAt)
            .Concat(world.Playoffs.MatchTimesOf(club, league))
            .Any(moment => Math.Abs(moment - start) < ClubLeague.MatchLength);

    /// <summary>
    /// Whether a cup that is scheduled by <see cref="ActiveDays"/> is the latest of its kind. Such cups are kept until
    /// the next draw, however old they are, because whole seasons can pass between two active days.
    /// </summary>
    bool IsLatest(Cup cup) =>
        cup.DrawnOn > 0 && world.CupsOf[(cup.Kind, cup.Level)].FindLast(other => !other.IsOpen)?.DrawnOn == cup.DrawnOn;

    /// <summary>Whether a match has to be kept, however old it is.</summary>
    public bool ShouldKeep(ClubMatch match) => CupOf(match) is { } cup && IsLatest(cup);

    /// <summary>
    /// Deletes the cups of seasons before the given one. Their matches are deleted by
    /// <see cref="ClubMatches.RemoveBefore"/>.
    /// </summary>
    public void RemoveBefore(int season)
    {
        foreach (var cup in world.Cups.Where(cup => cup.IsOver && cup.Season < season && !IsLatest(cup)).ToList())
        {
            foreach (var entry in world.EntriesIn[cup.Id])
                world.CupEntries.Remove(entry);
            for (int round = 0; round < cup.Rounds; round++)
                foreach (var tie in world.TiesIn[(cup.Id, round)])
                    world.CupTies.Remove(tie);
            world.Chats.Close(cup.ChatBox);
            KindOf(cup).OnRemoved(cup);
            if (!KindOf(cup).IsRemembered(cup))
                world.Cups.Remove(cup);
        }
    }
}

sealed partial class World
{
    public CupRounds CupRounds => field ??= Component<CupRounds>();
}
