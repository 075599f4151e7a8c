using System.Numerics;

namespace Vantrel.Server;

/// <summary>Takes every cup from its first entry to its final: draws it, plans its rounds, and sends home who has lost.</summary>
sealed partial class CupRounds(World world) : IHappening
{
    public const int ClubsOfAGroup = 4;

    /// <summary>So many ties begin together. Others follow a little later, so that nobody has to wait for them all.</summary>
    const int TiesAtOnce = 64;

    /// <summary>More than a second, which is time for whoever waits.</summary>
    public const int Gap = 2 * WorldClock.Hour / 60;

    /// <summary>Days that a round waits for those who play in their leagues at that time.</summary>
    const int Patience = 3;

    readonly List<CupKind> kinds = [.. world.MatchKinds.Of<CupKind>()];

    public CupKind KindOf(Cup cup) => world.MatchKinds.Find<CupKind>(cup.Kind);

    /// <summary>The edition that can be entered.</summary>
    public Cup Open(CupKind kind, int level = 0) => world.CupsThatAreOpen[true].Find(cup => cup.Kind == kind.Name && cup.Level == level)!;

    IEnumerable<(CupKind Kind, int Level)> Missing
    {
        get
        {
            var open = world.CupsThatAreOpen[true].Select(cup => (cup.Kind, cup.Level)).ToHashSet();
            return from kind in kinds from level in kind.Levels where !open.Contains((kind.Name, level)) select (kind, level);
        }
    }

    public long Due => Missing.Any() ? 0 : world.CupsThatWait[true].Select(cup => cup.NextAt).DefaultIfEmpty(long.MaxValue).Min();

    public void Happen()
    {
        world.CupsThatWait[true].Where(cup => cup.NextAt <= world.Now).Each(GoOn, cup => world.Cups.Change(cup).NextAt = world.Now + WorldClock.Day);
        // at any moment somebody may ask for the next one
        foreach (var (kind, level) in Missing.ToList()) OpenNext(kind, level);
    }

    void OpenNext(CupKind kind, int level)
    {
        int number = 1 + (world.CupsOf[(kind.Name, level)].LastOrDefault()?.Number ?? 0);
        Schedule(world.Cups.Add(new() { Kind = kind.Name, Level = level, Number = number, Season = world.Calendar.Season }), kind);
    }

    static void Schedule(Cup cup, CupKind kind)
    {
        cup.DrawnOn = kind.DayOfNextDraw;
        cup.DrawnAt = cup.NextAt = kind.NextDraw(cup.Level);
        kind.Open(cup);
    }

    /// <summary>
    /// Cups that go by days on which people play know these only when they begin: from then on, what is due on such a day comes about, one cup
    /// after the other: nobody has to wait for them, and least of all whoever comes first. Until then they have the earliest moment.
    /// </summary>
    public void FollowPeople()
    {
        foreach (var (number, cup) in world.Cups.Where(cup => cup is { DrawnOn: > 0, IsOver: false }).OrderBy(cup => (cup.IsOpen, cup.Level)).ToList().Index())
        {
            world.Cups.Change(cup);
            long turn = (number + 1) * Gap;
            if (cup.IsOpen)
            {
                cup.DrawnAt = cup.NextAt = world.PeopleDays.StartOf(cup.DrawnOn) + turn;
                continue;
            }
            long start = StartOf(cup, cup.Round) + turn;
            if (cup.NextAt < long.MaxValue) cup.NextAt = start;
            foreach (var tie in world.TiesIn[(cup.Id, cup.Round)])
                foreach (var match in world.MatchesOfTie[tie.Id].Where(match => match.Status == MatchStatus.Future))
                    world.CupTies.Change(tie).StartsAt = world.Matches.Change(match).StartsAt = start;
        }
    }

    /// <summary>Whether a day has just begun on which the manager's alliance can win a cup: in some seconds, it is known.</summary>
    public bool AreDecidingFor(Manager manager) => world.Alliances.Of(manager) is { } alliance && world.EntriesOfAlliance[alliance.Id]
        .Exists(entry => entry.IsIn && world.Cups[entry.CupId] is { IsOpen: false } cup && cup.Round == cup.Rounds - 1 && StartOf(cup, cup.Round) <= world.Now);

    void GoOn(Cup cup)
    {
        bool isOn = !cup.IsOpen && world.TiesIn[(cup.Id, cup.Round)].Count > 0;
        if (isOn && !KindOf(cup).PlayOut(cup))
        {
            world.Cups.Change(cup).NextAt = world.Now + Gap;
            return;
        }
        world.Cups.Change(cup).NextAt = long.MaxValue;
        if (cup.IsOpen) Draw(cup);
        else if (isOn) Settle(cup);
        if (cup is { IsOpen: false, IsOver: false }) Plan(cup);
    }

    public string NameOf(Cup cup, int round) =>
        round < KindOf(cup).GroupRounds ? KindOf(cup).NameOfGroupRound(round) : CupCards.RoundOf(1 << (cup.Rounds - round));

    /// <summary>When a round begins, or has begun. One that isn't planned yet will wait for the playoffs, as far as the tables tell who plays there.</summary>
    public long StartOf(Cup cup, int round)
    {
        // what is planned doesn't move any more when a later one has to wait
        if (KindOf(cup).WaitsForLeagues && world.TiesIn[(cup.Id, round)] is [var first, ..]) return first.StartsAt;
        int days = cup.DaysWaited;
        if (KindOf(cup).WaitsForLeagues)
            for (int next = NextToPlan(cup); next <= round; next++) days += DaysInLeagues(cup, Moment(next));
        return Moment(round);

        long Moment(int of) => KindOf(cup).StartOf(cup, of) + days * (long)WorldClock.Day;
    }

    int NextToPlan(Cup cup) => cup.IsOpen ? 0 : cup.Round + (world.TiesIn[(cup.Id, cup.Round)].Count > 0 ? 1 : 0);

    void Draw(Cup cup)
    {
        var kind = KindOf(cup);
        foreach (var entry in world.EntriesIn[cup.Id].Where(entry => entry.Squad.Count == 0 && world.Clubs[entry.ClubId].LeagueId == 0)) SendBack(cup, entry);
        var field = kind.Draw(cup, world.EntriesIn[cup.Id]);
        if (field.Count == 0)
        {
            Schedule(cup, kind);
            return;
        }
        Weigh(field);
        foreach (var (place, entry) in field.Index())
        {
            world.CupEntries.Change(entry).Place = place;
            if (kind.GroupRounds > 0) (entry.Group, entry.Standing) = (place / ClubsOfAGroup, new() { ClubId = entry.ClubId, RoundClubId = entry.ClubId });
        }
        int clubsOfKnockouts = kind.GroupRounds == 0 ? field.Count : field.Count / ClubsOfAGroup * kind.WinnersOfAGroup;
        (cup.Season, cup.Round, cup.Rounds) = (world.Calendar.Season, 0, kind.GroupRounds + BitOperations.Log2((uint)clubsOfKnockouts));
    }

    /// <summary>A club has lost its place in the league since it entered, and can't play.</summary>
    void SendBack(Cup cup, CupEntry entry)
    {
        Leave(entry);
        string news = $"Only clubs with a place in a league play in the {KindOf(cup).TitleOf(cup)}.";
        if (entry.Fee > 0) news += $" You have your {Quantity.Of(entry.Fee, "Glintcoin")} back.";
        world.Notices.Tell(world.ManagerOf(entry.ClubId), news, PageNames.League);
    }

    /// <summary>Finds out how strong those are who take part, once for the whole cup.</summary>
    public void Weigh(List<CupEntry> entries)
    {
        var unknown = entries.FindAll(entry => entry.Strength == 0);
        var found = unknown.AsParallel().AsOrdered().Select(entry => KindOf(world.Cups[entry.CupId]).StrengthOf(entry)).ToList();
        foreach (var (entry, strength) in unknown.Zip(found)) world.CupEntries.Change(entry).Strength = strength;
    }

    /// <summary>Plans the round, unless it is too early for that or somebody's league comes first.</summary>
    void Plan(Cup cup)
    {
        var kind = KindOf(cup);
        var left = world.EntriesIn[cup.Id].Where(entry => entry.IsIn).OrderBy(entry => entry.Place).ToList();
        long start = kind.StartOf(cup, cup.Round) + cup.DaysWaited * (long)WorldClock.Day;
        // who plays in his league is known for sure when the round would be planned
        if (kind.WaitsForLeagues && start - kind.Notice <= world.Now && DaysInLeagues(cup, start) is > 0 and var days)
        {
            cup.DaysWaited += days;
            start += days * (long)WorldClock.Day;
            world.CupNews.TellWait(cup, left);
        }
        if (start - kind.Notice > world.Now)
        {
            cup.NextAt = start - kind.Notice;
            return;
        }
        var pairs = cup.Round >= kind.GroupRounds ? left.Chunk(2).Select(pair => (pair[0], pair[1]))
            : left.Chunk(ClubsOfAGroup).SelectMany(group => Fixtures.Pairs(ClubsOfAGroup, cup.Round).Select(pair => (group[pair.Home], group[pair.Away])));
        foreach (var (number, (one, other)) in pairs.Index().ToList())
        {
            var (home, away) = one.Strength <= other.Strength ? (one, other) : (other, one);
            var tie = world.CupTies.Add(new()
            {
                CupId = cup.Id, Round = cup.Round, Number = number, HomeId = home.Id, AwayId = away.Id,
                StartsAt = Math.Max(start, world.Now) + number / TiesAtOnce * Gap,
            });
            tie.MatchesLeft = kind.Arrange(tie).Count;
            if (tie.MatchesLeft > 0) cup.OpenTies++;
        }
        // where managers play when they like, time alone decides
        if (cup.OpenTies == 0) cup.NextAt = start;
        kind.Announce(cup);
    }

    /// <summary>Whether the next round comes later because of somebody's playoffs.</summary>
    public bool WaitsForLeague(Cup cup)
    {
        int next = Math.Max(0, cup.Round);
        if (cup.IsOver || NextToPlan(cup) != next) return false;
        long start = StartOf(cup, next);
        return start > KindOf(cup).StartOf(cup, next) && DaysInLeagues(cup, start - WorldClock.Day) > 0;
    }

    /// <summary>So many days a round has to wait that would begin at a moment at which somebody who is still in plays in his league.</summary>
    int DaysInLeagues(Cup cup, long start)
    {
        var left = world.EntriesIn[cup.Id].FindAll(entry => entry.IsIn);
        int days = 0;
        while (days < Patience && left.Exists(entry => PlaysInLeague(entry, start + days * (long)WorldClock.Day))) days++;
        return days;
    }

    /// <summary>
    /// Only managers are protected: nobody minds when a computer's club plays twice. The qualifiers leave no time between their matches: cups go on
    /// beside them.
    /// </summary>
    bool PlaysInLeague(CupEntry entry, long start) => world.Clubs.Find(entry.ClubId) is { } club && world.IsManaged(club.Id)
        && world.Leagues.Find(club.LeagueId) is { Level: not 1 } league
        && world.MatchesOf(club.Id).Where(match => match.LeagueId == league.Id && match.Status != MatchStatus.Ended).Select(match => match.StartsAt)
            .Concat(world.Playoffs.MomentsOf(club, league)).Any(moment => Math.Abs(moment - start) < ClubLeague.MatchLength);

    /// <summary>Seasons can go by between two days on which people play. So what goes by these is told until the next one is drawn.</summary>
    bool IsLatest(Cup cup) => cup.DrawnOn > 0 && world.CupsOf[(cup.Kind, cup.Level)].FindLast(other => !other.IsOpen)?.DrawnOn == cup.DrawnOn;

    /// <summary>Whether a match is still told of, however old it is.</summary>
    public bool Keeps(LeagueMatch match) => CupOf(match) is { } cup && IsLatest(cup);

    /// <summary>Drops what nobody can ask for any more: entries and ties go with the matches.</summary>
    public void ForgetBefore(int season)
    {
        foreach (var cup in world.Cups.Where(cup => cup.IsOver && cup.Season < season && !IsLatest(cup)).ToList())
        {
            foreach (var entry in world.EntriesIn[cup.Id]) world.CupEntries.Remove(entry);
            for (int round = 0; round < cup.Rounds; round++)
                foreach (var tie in world.TiesIn[(cup.Id, round)]) world.CupTies.Remove(tie);
            world.Chats.Close(cup.ChatBox);
            KindOf(cup).Forget(cup);
            if (!KindOf(cup).IsRemembered(cup)) world.Cups.Remove(cup);
        }
    }
}

sealed partial class World
{
    public CupRounds CupRounds => field ??= Part<CupRounds>();
}
