namespace Vantrel.Server;

/// <summary>
/// Builds the squads for the alliance series. Members join the squads, and computer managers fill the remaining places.
/// Alliances without human members provide opponents.
/// </summary>
sealed class SeriesSquads(World world) : IDaily
{
    /// <summary>
    /// The chances per in-game day that a computer manager takes a place, and that computer managers lend players to a
    /// squad.
    /// </summary>
    const float ChanceToJoin = .3f;
    const float ChanceToLend = .5f;

    /// <summary>
    /// How many more candidates than opponents a squad has. The candidates are the alliances that match it best, and
    /// the opponents are picked from them at random.
    /// </summary>
    const int ExtraCandidates = 4;

    readonly Dice dice = new(world.Options.Seed + (ulong)world.Now);

    readonly AllianceSeries kind = world.MatchKinds.Find<AllianceSeries>();

    /// <summary>The series for which alliances are building their squads.</summary>
    public Cup NextSeries(int level = 0) => world.CupRounds.NextCupOf(kind, level);

    /// <summary>
    /// An alliance's squads in the series drawn on the given day, with <see langword="null"/> for those that don't
    /// exist.
    /// </summary>
    public CupEntry?[] Of(Alliance alliance, int day)
    {
        var squads = new CupEntry?[AllianceSeries.SquadsPerAlliance];
        foreach (var entry in world.EntriesOfAlliance[alliance.Id])
            if (world.Cups[entry.CupId] is { Kind: AllianceSeries.Kind } cup && cup.DrawnOn == day)
                squads[cup.Level] = entry;
        return squads;
    }

    /// <summary>
    /// The draw day of the series that an alliance is playing, or 0 while it is still building its squads.
    /// </summary>
    public int CurrentDrawDay(Alliance alliance) =>
        LatestDrawDay(alliance, cup => cup is { IsOpen: false, IsOver: false });

    /// <summary>
    /// The draw day of an alliance's latest series, including one in progress, or 0 if it hasn't played one lately.
    /// </summary>
    public int LatestDrawDay(Alliance alliance, Func<Cup, bool>? filter = null) =>
        world
            .EntriesOfAlliance[alliance.Id]
            .Select(entry => world.Cups[entry.CupId])
            .Where(cup => cup is { Kind: AllianceSeries.Kind, IsOpen: false } && filter?.Invoke(cup) != false)
            .Select(cup => cup.DrawnOn)
            .DefaultIfEmpty(0)
            .Max();

    CupEntry?[] NextSquadsOf(Alliance alliance) => Of(alliance, NextSeries().DrawnOn);

    static int FreePlacesIn(CupEntry? squad) => AllianceSeries.ClubsPerSquad - (squad?.ClubIds.Count() ?? 0);

    /// <summary>
    /// Whether a squad can't be joined yet. An alliance's last squad only opens when the others are full.
    /// </summary>
    public bool IsClosed(Alliance alliance, int level) =>
        level == AllianceSeries.SquadsPerAlliance - 1
        && NextSquadsOf(alliance)[..level].Any(squad => FreePlacesIn(squad) > 0);

    /// <summary>The reason why a manager can't take a place in any squad, or empty if they can.</summary>
    public string WhyNotJoin(Manager manager, Alliance alliance) =>
        world.Alliances.Of(manager) != alliance ? "Only members can play for an alliance."
        : CurrentDrawDay(alliance) > 0 ? "The series is in progress. New squads form when it's over."
        : world.Clubs[manager.ClubId].LeagueId == 0 ? "Join a league first!"
        : NextSquadsOf(alliance).Any(squad => squad?.ClubIds.Contains(manager.ClubId) == true)
            ? "You are already part of a squad in the current alliance series"
        : NextSquadsOf(alliance).All(squad => FreePlacesIn(squad) == 0) ? "All places in the squads are taken."
        : "";

    /// <summary>
    /// The task for a manager who can take a place in a squad of the alliance, or null if they can't.
    /// </summary>
    public DashboardTask? TaskOf(Manager manager) =>
        world.Alliances.Of(manager) is not { } alliance || WhyNotJoin(manager, alliance) != ""
            ? null
            : new()
            {
                Type = TaskKind.Alliance,
                Title = $"Play for {alliance.Name}: join a squad",
                PageName = PageNames.AllianceSeries,
                TimeLeft = world.Clock.SecondsTo(NextSeries().DrawnAt),
            };

    public void Join(Manager manager, int level, int place)
    {
        var alliance = world.Alliances.RequireOf(manager);
        Refusal.ThrowIf(WhyNotJoin(manager, alliance));
        if (level is < 0 or >= AllianceSeries.SquadsPerAlliance || place < 0 || place >= AllianceSeries.ClubsPerSquad)
            throw new Refusal("There is no such place.");
        if (IsClosed(alliance, level))
            throw new Refusal(Refusals.ThirdSquadIsClosed);
        var squad = NextSquadsOf(alliance)[level] ?? CreateSquad(alliance, level);
        if (squad.SquadClubIds[place] is > 0 and var other)
            throw new Refusal($"{world.Clubs[other].Name} were faster. Choose another place!");
        world.CupEntries.Edit(squad).SquadClubIds[place] = manager.ClubId;
    }

    /// <summary>
    /// Called when a manager leaves the alliance. Frees the club's place in the next series. In a series that has
    /// begun, the club keeps its place.
    /// </summary>
    public void RemoveClub(Club club, Alliance alliance)
    {
        foreach (var squad in NextSquadsOf(alliance).OfType<CupEntry>().Where(squad => squad.ClubIds.Contains(club.Id)))
            if (squad.ClubIds.Count() == 1)
                world.CupEntries.Remove(squad);
            else
                world.CupEntries.Edit(squad).SquadClubIds[squad.SquadClubIds.IndexOf(club.Id)] = 0;
    }

    CupEntry CreateSquad(Alliance alliance, int level) =>
        world.CupRounds.Enter(NextSeries(level), alliance, [.. new int[AllianceSeries.ClubsPerSquad]]);

    /// <summary>An alliance's computer managers who are in a league, but not in a squad yet.</summary>
    List<Manager> FreeManagersIn(Alliance alliance, int day)
    {
        var taken = Of(alliance, day).SelectMany(squad => squad?.ClubIds ?? []).ToHashSet();
        return
        [
            .. world
                .Alliances.ManagersOf(alliance)
                .Where(manager =>
                    manager.IsComputer && world.Clubs[manager.ClubId].LeagueId != 0 && !taken.Contains(manager.ClubId)
                ),
        ];
    }

    public void PassDay()
    {
        foreach (var alliance in world.AllianceTable.Where(world.Alliances.HasHumanMembers).ToList())
            if (CurrentDrawDay(alliance) == 0)
                LetComputerJoin(alliance);
            else if (dice.Chance(ChanceToLend))
                foreach (var squad in Of(alliance, CurrentDrawDay(alliance)))
                    if (squad != null && world.Cups[squad.CupId].Round == 0)
                        world.GuestPlayers.LetComputersLend(squad, alliance);
    }

    /// <summary>
    /// Makes a computer manager take a place in a squad, unless all free places are needed for human members who can
    /// still join.
    /// </summary>
    void LetComputerJoin(Alliance alliance)
    {
        var squads = NextSquadsOf(alliance);
        int free = squads[..^1].Sum(FreePlacesIn);
        int people = world
            .Alliances.ManagersOf(alliance)
            .Count(manager => !manager.IsComputer && WhyNotJoin(manager, alliance) == "");
        if (
            free <= people
            || !dice.Chance(ChanceToJoin)
            || FreeManagersIn(alliance, NextSeries().DrawnOn) is not { Count: > 0 } members
        )
            return;
        int level = Array.FindIndex(squads, squad => FreePlacesIn(squad) > 0);
        var places = Enumerable
            .Range(0, AllianceSeries.ClubsPerSquad)
            .Where(place => squads[level] is not { } squad || squad.SquadClubIds[place] == 0)
            .ToList();
        Join(dice.Pick(members), level, dice.Pick(places));
    }

    /// <summary>
    /// Fills up the squads of alliances that have human members, and returns them. Free places go to the alliance's
    /// computer managers or, if there aren't enough, to guest clubs.
    /// </summary>
    public List<CupEntry> Complete(Cup cup)
    {
        foreach (var alliance in world.AllianceTable.Where(world.Alliances.HasHumanMembers).ToList())
        {
            var squad = Of(alliance, cup.DrawnOn)[cup.Level];
            // the last squad only exists if human members have joined it because the others were full
            if (squad == null && cup.Level == AllianceSeries.SquadsPerAlliance - 1)
                continue;
            var members = FreeManagersIn(alliance, cup.DrawnOn);
            if (squad == null && members.Count == 0)
                continue;
            squad ??= CreateSquad(alliance, cup.Level);
            Fill(squad, members.Select(member => member.ClubId));
        }
        var squads = world.EntriesIn[cup.Id];
        foreach (var squad in squads.Where(squad => FreePlacesIn(squad) > 0))
            Fill(squad, Guests(cup, squad.ClubIds.Average(id => StrengthOf(world.Clubs[id]))));
        return squads;
    }

    void Fill(CupEntry squad, IEnumerable<int> clubs)
    {
        var next = new Queue<int>(clubs.Take(FreePlacesIn(squad)));
        for (int place = 0; place < AllianceSeries.ClubsPerSquad && next.Count > 0; place++)
            if (squad.SquadClubIds[place] == 0)
                world.CupEntries.Edit(squad).SquadClubIds[place] = next.Dequeue();
    }

    float StrengthOf(Club club) => Strength.Of(club, world).Total;

    /// <summary>Computer clubs that aren't in a squad, closest to the given strength first.</summary>
    IEnumerable<int> Guests(Cup cup, float strength)
    {
        var taken = Busy(cup);
        return world
            .Clubs.Where(club => club.LeagueId != 0 && !world.IsHumanClub(club.Id) && !taken.Contains(club.Id))
            .ToList()
            .AsParallel()
            .Select(club => (club.Id, Far: Math.Abs(StrengthOf(club) - strength)))
            .OrderBy(one => one.Far)
            .ThenBy(one => one.Id)
            .Select(one => one.Id)
            .ToList();
    }

    HashSet<int> Busy(Cup cup) =>
        [
            .. world
                .Cups.Where(other => other.Kind == cup.Kind && other.DrawnOn == cup.DrawnOn)
                .SelectMany(other => world.EntriesIn[other.Id])
                .SelectMany(squad => squad.ClubIds),
        ];

    /// <summary>
    /// Finds opponents that match a squad's strength on each pitch. They come from alliances that haven't entered yet.
    /// If there are too few, squads of guest clubs are added.
    /// </summary>
    public List<CupEntry> FindOpponents(Cup cup, CupEntry squad, int count)
    {
        var busy = Busy(cup);
        var entered = world.EntriesIn[cup.Id].Select(entry => entry.AllianceId).ToHashSet();
        var wanted = squad.SquadClubIds.ConvertAll(id => StrengthOf(world.Clubs[id]));
        var offers = world
            .AllianceTable.Where(alliance => !entered.Contains(alliance.Id))
            .ToList()
            .AsParallel()
            .AsOrdered()
            .Select(alliance => (Alliance: alliance, Offer: SquadLike(wanted, alliance, busy)))
            .Where(one => one.Offer.Clubs.Count == AllianceSeries.ClubsPerSquad)
            .OrderBy(one => one.Offer.Far)
            .Take(ExtraCandidates + count)
            .ToList();
        var found = offers
            .OrderBy(_ => world.Dice.NextSingle())
            .Take(count)
            .Select(one => world.CupRounds.Enter(cup, one.Alliance, one.Offer.Clubs))
            .ToList();
        while (found.Count < count)
            found.Add(
                world.CupEntries.Add(
                    new()
                    {
                        CupId = cup.Id,
                        SquadClubIds = [.. Guests(cup, squad.Strength).Take(AllianceSeries.ClubsPerSquad)],
                    }
                )
            );
        return found;
    }

    /// <summary>
    /// The alliance's computer clubs that best match the wanted strengths, and the sum of the differences in strength.
    /// </summary>
    (List<int> Clubs, float Far) SquadLike(List<float> wanted, Alliance alliance, HashSet<int> busy)
    {
        var clubs = world
            .Alliances.ManagersOf(alliance)
            .Where(manager => manager.IsComputer)
            .Select(manager => world.Clubs[manager.ClubId])
            .Where(club => club.LeagueId != 0 && !busy.Contains(club.Id))
            .Select(club => (club.Id, Strength: StrengthOf(club)))
            .ToList();
        var clubIds = new List<int>();
        float difference = 0;
        foreach (float strength in wanted.TakeWhile(_ => clubs.Count > 0))
        {
            var next = clubs.MinBy(club => Math.Abs(club.Strength - strength));
            clubs.Remove(next);
            clubIds.Add(next.Id);
            difference += Math.Abs(next.Strength - strength);
        }
        return (clubIds, difference);
    }
}

sealed partial class World
{
    public SeriesSquads SeriesSquads => field ??= Component<SeriesSquads>();
}
