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

    readonly List<CupKind> kinds = [.. world.MatchKinds.FindAll<CupKind>()];

    public CupKind KindOf(Cup cup) => world.MatchKinds.Find<CupKind>(cup.Kind);

    /// <summary>The edition that is open to entries.</summary>
    public Cup NextCupOf(CupKind kind, int level = 0) =>
        world.CupsThatAreOpen[true].Find(cup => cup.Kind == kind.Name && cup.Level == level)!;

    /// <summary>The kinds and levels of cup that have no edition that is open to entries.</summary>
    IEnumerable<(CupKind Kind, int Level)> WithoutOpenCup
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

    public long Due
    {
        get
        {
            if (WithoutOpenCup.Any())
                return 0;
            return world.CupsThatWait[true].Select(cup => cup.NextAt).DefaultIfEmpty(long.MaxValue).Min();
        }
    }

    public void Run()
    {
        var due = world.CupsThatWait[true].Where(cup => cup.NextAt <= world.Now);
        due.ForEachGuarded(ContinueCup, PostponeFailed);
        // an edition must always be open, in case a manager asks for it
        foreach (var (kind, level) in WithoutOpenCup.ToList())
            OpenNext(kind, level);
    }

    void PostponeFailed(Cup cup) => world.Cups.Edit(cup).NextAt = world.Now + WorldClock.Day;

    void OpenNext(CupKind kind, int level)
    {
        int lastNumber = world.CupsOf[(kind.Name, level)].LastOrDefault()?.Number ?? 0;
        var cup = world.Cups.Add(
            new()
            {
                Kind = kind.Name,
                Level = level,
                Number = lastNumber + 1,
                Season = world.Calendar.Season,
            }
        );
        // if this fails, the cup is added again, and scheduled a day later
        cup.Guard(_ => ScheduleDraw(cup, kind), _ => PostponeFailed(world.Cups.Add(cup)));
    }

    static void ScheduleDraw(Cup cup, CupKind kind)
    {
        cup.DrawnOn = kind.DayOfNextDraw;
        cup.DrawnAt = kind.GetNextDraw(cup.Level);
        cup.NextAt = cup.DrawnAt;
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
        var cups = world
            .Cups.Where(cup => cup is { DrawnOn: > 0, IsOver: false })
            .OrderBy(cup => (cup.IsOpen, cup.Level))
            .ToList();
        foreach (var (position, cup) in cups.Index())
        {
            long delay = (position + 1) * StepInterval;
            world.Cups.Edit(cup);
            if (cup.IsOpen)
            {
                cup.DrawnAt = world.ActiveDays.StartOf(cup.DrawnOn) + delay;
                cup.NextAt = cup.DrawnAt;
            }
            else
                SetStartOfRound(cup, StartOf(cup, cup.Round) + delay);
        }
    }

    void SetStartOfRound(Cup cup, long start)
    {
        if (cup.NextAt < long.MaxValue)
            cup.NextAt = start;
        foreach (var tie in world.TiesIn[(cup.Id, cup.Round)])
        foreach (var match in world.MatchesOfTie[tie.Id].Where(match => match.Status == MatchStatus.Future))
        {
            world.CupTies.Edit(tie).StartsAt = start;
            world.Matches.Edit(match).StartsAt = start;
        }
    }

    /// <summary>
    /// Whether the manager's alliance is in a final that is about to be decided, so that the result will be known
    /// within seconds.
    /// </summary>
    public bool IsFinalDueFor(Manager manager) =>
        world.Alliances.AllianceOf(manager) is { } alliance
        && world.EntriesOfAlliance[alliance.Id].Exists(IsInDueFinal);

    bool IsInDueFinal(CupEntry entry)
    {
        if (!entry.IsStillIn)
            return false;
        var cup = world.Cups[entry.CupId];
        bool isFinal = !cup.IsOpen && cup.Round == cup.Rounds - 1;
        return isFinal && StartOf(cup, cup.Round) <= world.Now;
    }

    void ContinueCup(Cup cup)
    {
        bool isRoundPlanned = IsRoundPlanned(cup);
        if (isRoundPlanned)
        {
            bool isPlayedOut = KindOf(cup).TryPlayOut(cup);
            if (!isPlayedOut)
            {
                world.Cups.Edit(cup).NextAt = world.Now + StepInterval;
                return;
            }
        }
        world.Cups.Edit(cup).NextAt = long.MaxValue;
        if (cup.IsOpen)
            Draw(cup);
        else if (isRoundPlanned)
            Settle(cup);
        if (cup is { IsOpen: false, IsOver: false })
            PlanWhenDue(cup);
    }

    /// <summary>Whether the matches of the current round have been planned.</summary>
    bool IsRoundPlanned(Cup cup) => !cup.IsOpen && world.TiesIn[(cup.Id, cup.Round)].Count > 0;

    public string NameOf(Cup cup, int round)
    {
        var kind = KindOf(cup);
        if (kind.IsGroupRound(round))
            return kind.NameOfGroupRound(round);
        int participants = 1 << (cup.Rounds - round);
        return CupCards.NameOfRound(participants);
    }

    /// <summary>
    /// The world time at which a round begins or has begun. For rounds that aren't planned yet, this allows for the
    /// delay that the playoffs will probably cause, judging by the current tables.
    /// </summary>
    public long StartOf(Cup cup, int round)
    {
        if (!KindOf(cup).WaitsForLeagues)
            return PostponedStartOf(cup, round, cup.DaysWaited);
        // a round that has been planned keeps its start time, even if later rounds are postponed
        if (world.TiesIn[(cup.Id, round)] is [var firstTie, ..])
            return firstTie.StartsAt;
        // each round that isn't planned yet may be postponed further, which also delays the rounds after it
        int days = cup.DaysWaited;
        for (int next = NextRoundToPlan(cup); next <= round; next++)
            days += DaysToPostpone(cup, PostponedStartOf(cup, next, days));
        return PostponedStartOf(cup, round, days);
    }

    long PostponedStartOf(Cup cup, int round, int days) =>
        KindOf(cup).StartOf(cup, round) + days * (long)WorldClock.Day;

    int NextRoundToPlan(Cup cup)
    {
        if (cup.IsOpen)
            return 0;
        return IsRoundPlanned(cup) ? cup.Round + 1 : cup.Round;
    }

    /// <summary>Draws a cup, unless too few have entered to play it now.</summary>
    void Draw(Cup cup)
    {
        var kind = KindOf(cup);
        foreach (var entry in world.EntriesIn[cup.Id])
        {
            bool isSingleClub = entry.SquadClubIds.Count == 0;
            if (isSingleClub && world.Clubs[entry.ClubId].LeagueId == 0)
                RemoveIneligible(cup, entry);
        }

        var field = kind.Draw(cup, world.EntriesIn[cup.Id]);
        if (field.Count == 0)
        {
            // the cup can't be played yet, and stays open until the next draw
            ScheduleDraw(cup, kind);
            return;
        }

        CalculateStrengths(field);
        AssignPlaces(field, hasGroups: kind.GroupRounds > 0);
        int knockoutSize = kind.GroupRounds == 0 ? field.Count : field.Count / ClubsPerGroup * kind.WinnersPerGroup;
        cup.Season = world.Calendar.Season;
        cup.Round = 0;
        cup.Rounds = kind.GroupRounds + BitOperations.Log2((uint)knockoutSize);
    }

    /// <param name="field">The participants in the order of the draw.</param>
    void AssignPlaces(List<CupEntry> field, bool hasGroups)
    {
        foreach (var (place, entry) in field.Index())
        {
            world.CupEntries.Edit(entry).Place = place;
            if (!hasGroups)
                continue;
            entry.Group = place / ClubsPerGroup;
            entry.Standing = new() { ClubId = entry.ClubId, RoundClubId = entry.ClubId };
        }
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
        var newEntries = entries.FindAll(entry => entry.Strength == 0);
        var strengths = newEntries
            .AsParallel()
            .AsOrdered()
            .Select(entry => KindOf(world.Cups[entry.CupId]).StrengthOf(entry))
            .ToList();
        foreach (var (entry, strength) in newEntries.Zip(strengths))
            world.CupEntries.Edit(entry).Strength = strength;
    }

    /// <summary>
    /// Plans the current round, or schedules the planning if it is too early, or if the round has to be postponed.
    /// </summary>
    void PlanWhenDue(Cup cup)
    {
        // only decide on a delay when the round is about to be planned: earlier, it isn't certain who will have a
        // league match at that time
        if (KindOf(cup).WaitsForLeagues && PlanningTimeOf(cup) <= world.Now)
            PostponeForLeagues(cup);

        long planningTime = PlanningTimeOf(cup);
        if (planningTime <= world.Now)
            PlanRound(cup);
        else
            cup.NextAt = planningTime;
    }

    /// <summary>The world time at which the current round begins.</summary>
    long StartOfCurrentRound(Cup cup) => PostponedStartOf(cup, cup.Round, cup.DaysWaited);

    /// <summary>The world time from which the current round can be planned.</summary>
    long PlanningTimeOf(Cup cup) => StartOfCurrentRound(cup) - KindOf(cup).PlanningLeadTime;

    /// <summary>
    /// Postpones the current round if somebody who is still in the cup would have a league match at the same time.
    /// </summary>
    void PostponeForLeagues(Cup cup)
    {
        int delay = DaysToPostpone(cup, StartOfCurrentRound(cup));
        if (delay == 0)
            return;
        cup.DaysWaited += delay;
        world.CupNews.NotifyOfDelay(cup, RemainingIn(cup));
    }

    void PlanRound(Cup cup)
    {
        long start = StartOfCurrentRound(cup);
        foreach (var (number, (first, second)) in PairUp(RemainingIn(cup), cup).Index())
            PlanTie(cup, number, first, second, start);
        // without planned matches, managers can play when they like, and the round is decided at a fixed time
        if (cup.OpenTies == 0)
            cup.NextAt = start;
        KindOf(cup).OnRoundPlanned(cup);
    }

    /// <summary>All who are still in the cup, in the order of the draw.</summary>
    List<CupEntry> RemainingIn(Cup cup) =>
        [.. world.EntriesIn[cup.Id].Where(entry => entry.IsStillIn).OrderBy(entry => entry.Place)];

    /// <summary>The participants who meet in the current round.</summary>
    /// <param name="entries">All who are still in the cup, in the order of the draw.</param>
    List<(CupEntry, CupEntry)> PairUp(List<CupEntry> entries, Cup cup)
    {
        if (!KindOf(cup).IsGroupRound(cup.Round))
            return [.. entries.Chunk(2).Select(pair => (pair[0], pair[1]))];
        var pairs = new List<(CupEntry, CupEntry)>();
        foreach (var group in entries.Chunk(ClubsPerGroup))
        foreach (var (home, away) in Fixtures.Pairs(ClubsPerGroup, cup.Round))
            pairs.Add((group[home], group[away]));
        return pairs;
    }

    /// <summary>Plans a tie between two participants. The weaker one is at home.</summary>
    void PlanTie(Cup cup, int number, CupEntry first, CupEntry second, long startOfRound)
    {
        var (home, away) = first.Strength <= second.Strength ? (first, second) : (second, first);
        var tie = world.CupTies.Add(
            new()
            {
                CupId = cup.Id,
                Round = cup.Round,
                Number = number,
                HomeId = home.Id,
                AwayId = away.Id,
                StartsAt = Math.Max(startOfRound, world.Now) + number / TiesAtOnce * StepInterval,
            }
        );
        // some kinds of cup plan no matches: managers then play when they like until the round is over
        tie.MatchesLeft = KindOf(cup).Arrange(tie).Count;
        if (tie.MatchesLeft > 0)
            cup.OpenTies++;
    }

    /// <summary>Whether the next round is postponed because of the playoffs.</summary>
    public bool IsPostponed(Cup cup)
    {
        if (cup.IsOver || IsRoundPlanned(cup))
            return false;
        int round = NextRoundToPlan(cup);
        long start = StartOf(cup, round);
        bool isDelayed = start > KindOf(cup).StartOf(cup, round);
        return isDelayed && DaysToPostpone(cup, start - WorldClock.Day) > 0;
    }

    /// <summary>
    /// Returns by how many in-game days a round has to be postponed, so that nobody who is still in the cup has a
    /// league match when it starts.
    /// </summary>
    int DaysToPostpone(Cup cup, long start)
    {
        var remaining = world.EntriesIn[cup.Id].FindAll(entry => entry.IsStillIn);
        for (int days = 0; days < MaxPostponedDays; days++)
        {
            long postponedStart = start + days * (long)WorldClock.Day;
            if (!remaining.Exists(entry => PlaysInLeague(entry, postponedStart)))
                return days;
        }
        return MaxPostponedDays;
    }

    /// <summary>
    /// Whether a human manager's club has a league match at the given time. Computer clubs may play two matches at
    /// once, and so may clubs in the qualifiers, which leave no time between their matches.
    /// </summary>
    bool PlaysInLeague(CupEntry entry, long start)
    {
        if (world.Clubs.Find(entry.ClubId) is not { } club || !world.IsHumanClub(club.Id))
            return false;
        var league = world.Leagues.Find(club.LeagueId);
        bool isInQualifiers = league?.Level == 1;
        if (league == null || isInQualifiers)
            return false;
        var leagueMatchTimes = world
            .MatchesOf(club.Id)
            .Where(match => match.LeagueId == league.Id && match.Status != MatchStatus.Ended)
            .Select(match => match.StartsAt)
            .Concat(world.Playoffs.MatchTimesOf(club, league));
        return leagueMatchTimes.Any(time => Math.Abs(time - start) < ClubLeague.MatchLength);
    }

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
        var expired = world.Cups.Where(cup => cup.IsOver && cup.Season < season && !IsLatest(cup)).ToList();
        foreach (var cup in expired)
        {
            RemoveEntriesAndTies(cup);
            world.Chats.DeleteChat(cup.ChatBox);
            KindOf(cup).OnRemoved(cup);
            if (!KindOf(cup).IsRemembered(cup))
                world.Cups.Remove(cup);
        }
    }

    void RemoveEntriesAndTies(Cup cup)
    {
        // indexes return copies of their lists, which don't change when something is removed from the table
        foreach (var entry in world.EntriesIn[cup.Id])
            world.CupEntries.Remove(entry);
        for (int round = 0; round < cup.Rounds; round++)
            foreach (var tie in world.TiesIn[(cup.Id, round)])
                world.CupTies.Remove(tie);
    }
}

sealed partial class World
{
    public CupRounds CupRounds => field ??= Component<CupRounds>();
}
