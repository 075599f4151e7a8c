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
    public Cup FindNextSeries(int level = 0) => world.CupRounds.NextCupOf(kind, level);

    /// <summary>
    /// An alliance's squads in the series drawn on the given day, with <see langword="null"/> for those that don't
    /// exist.
    /// </summary>
    public CupEntry?[] SquadsOf(Alliance alliance, int day)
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
    public int GetCurrentDrawDay(Alliance alliance) =>
        DrawnSeriesOf(alliance).Where(cup => !cup.IsOver).Select(cup => cup.DrawnOn).DefaultIfEmpty(0).Max();

    /// <summary>
    /// The draw day of an alliance's latest series, including one in progress, or 0 if it hasn't played one lately.
    /// </summary>
    public int GetLatestDrawDay(Alliance alliance) =>
        DrawnSeriesOf(alliance).Select(cup => cup.DrawnOn).DefaultIfEmpty(0).Max();

    IEnumerable<Cup> DrawnSeriesOf(Alliance alliance) =>
        world
            .EntriesOfAlliance[alliance.Id]
            .Select(entry => world.Cups[entry.CupId])
            .Where(cup => cup is { Kind: AllianceSeries.Kind, IsOpen: false });

    CupEntry?[] NextSquadsOf(Alliance alliance) => SquadsOf(alliance, FindNextSeries().DrawnOn);

    static int FreePlacesIn(CupEntry? squad) => AllianceSeries.ClubsPerSquad - (squad?.ClubIds.Count() ?? 0);

    /// <summary>
    /// Whether a squad can't be joined yet. An alliance's last squad only opens when the others are full.
    /// </summary>
    public bool IsClosed(Alliance alliance, int level) =>
        level == AllianceSeries.SquadsPerAlliance - 1
        && NextSquadsOf(alliance)[..level].Any(squad => FreePlacesIn(squad) > 0);

    /// <summary>The reason why a manager can't take a place in any squad, or empty if they can.</summary>
    public string WhyNotJoin(Manager manager, Alliance alliance)
    {
        if (world.Alliances.AllianceOf(manager) != alliance)
            return "Only members can play for an alliance.";
        if (GetCurrentDrawDay(alliance) > 0)
            return "The series is in progress. New squads form when it's over.";
        if (world.Clubs[manager.ClubId].LeagueId == 0)
            return "Join a league first!";
        var squads = NextSquadsOf(alliance);
        if (squads.Any(squad => squad != null && squad.ClubIds.Contains(manager.ClubId)))
            return "You are already part of a squad in the current alliance series";
        if (squads.All(squad => FreePlacesIn(squad) == 0))
            return "All places in the squads are taken.";
        return "";
    }

    /// <summary>
    /// The task for a manager who can take a place in a squad of the alliance, or null if they can't.
    /// </summary>
    public DashboardTask? TaskOf(Manager manager)
    {
        if (world.Alliances.AllianceOf(manager) is not { } alliance || WhyNotJoin(manager, alliance) != "")
            return null;
        return new()
        {
            Type = TaskKind.Alliance,
            Title = $"Play for {alliance.Name}: join a squad",
            PageName = PageNames.AllianceSeries,
            TimeLeft = world.Clock.SecondsTo(FindNextSeries().DrawnAt),
        };
    }

    /// <summary>Gives a manager's club a place in one of the alliance's squads.</summary>
    /// <param name="level">The index of the squad.</param>
    /// <param name="place">The index of the place, which decides on which pitch the club plays.</param>
    public void Join(Manager manager, int level, int place)
    {
        var alliance = world.Alliances.RequireAllianceOf(manager);
        Refusal.ThrowIf(WhyNotJoin(manager, alliance));
        bool hasSquad = level is >= 0 and < AllianceSeries.SquadsPerAlliance;
        bool hasPlace = place >= 0 && place < AllianceSeries.ClubsPerSquad;
        if (!hasSquad || !hasPlace)
            throw new Refusal("There is no such place.");
        if (IsClosed(alliance, level))
            throw new Refusal(Refusals.ThirdSquadIsClosed);
        var squad = NextSquadsOf(alliance)[level] ?? CreateSquad(alliance, level);
        int occupantId = squad.SquadClubIds[place];
        if (occupantId != 0)
            throw new Refusal($"{world.Clubs[occupantId].Name} were faster. Choose another place!");
        world.CupEntries.Edit(squad).SquadClubIds[place] = manager.ClubId;
    }

    /// <summary>
    /// Called when a manager leaves the alliance. Frees the club's place in the next series. In a series that has
    /// begun, the club keeps its place.
    /// </summary>
    public void RemoveClub(Club club, Alliance alliance)
    {
        foreach (var squad in NextSquadsOf(alliance).OfType<CupEntry>().Where(squad => squad.ClubIds.Contains(club.Id)))
        {
            bool isOnlyMember = squad.ClubIds.Count() == 1;
            if (isOnlyMember)
                world.CupEntries.Remove(squad);
            else
                world.CupEntries.Edit(squad).SquadClubIds[squad.SquadClubIds.IndexOf(club.Id)] = 0;
        }
    }

    CupEntry CreateSquad(Alliance alliance, int level) =>
        world.CupRounds.Enter(FindNextSeries(level), alliance, [.. new int[AllianceSeries.ClubsPerSquad]]);

    /// <summary>An alliance's computer managers who are in a league, but not in a squad yet.</summary>
    List<Manager> FreeManagersIn(Alliance alliance, int day)
    {
        var clubIdsInSquads = SquadsOf(alliance, day).SelectMany(squad => squad?.ClubIds ?? []).ToHashSet();
        return
        [
            .. world
                .Alliances.ManagersOf(alliance)
                .Where(manager => manager.IsComputer && !clubIdsInSquads.Contains(manager.ClubId))
                .Where(manager => world.Clubs[manager.ClubId].LeagueId != 0),
        ];
    }

    public void PassDay()
    {
        foreach (var alliance in world.AllianceTable.Where(world.Alliances.HasHumanMembers).ToList())
        {
            int drawDay = GetCurrentDrawDay(alliance);
            if (drawDay == 0)
                LetComputerJoin(alliance);
            else if (dice.Chance(ChanceToLend))
                LetComputersLend(alliance, drawDay);
        }
    }

    /// <summary>Makes computer managers lend players to the alliance's squads before the semi-finals.</summary>
    void LetComputersLend(Alliance alliance, int drawDay)
    {
        foreach (var squad in SquadsOf(alliance, drawDay).OfType<CupEntry>())
            if (world.Cups[squad.CupId].Round == 0)
                world.GuestPlayers.LetComputersLend(squad, alliance);
    }

    /// <summary>
    /// Makes a computer manager take a place in a squad, unless all free places are needed for human members who can
    /// still join.
    /// </summary>
    void LetComputerJoin(Alliance alliance)
    {
        var squads = NextSquadsOf(alliance);
        // the last squad only opens when the others are full, so its places can't be taken yet
        int freePlaces = squads[..^1].Sum(FreePlacesIn);
        int placesForHumans = world
            .Alliances.ManagersOf(alliance)
            .Count(manager => !manager.IsComputer && WhyNotJoin(manager, alliance) == "");
        if (freePlaces <= placesForHumans || !dice.Chance(ChanceToJoin))
            return;
        var members = FreeManagersIn(alliance, FindNextSeries().DrawnOn);
        if (members.Count == 0)
            return;
        int level = Array.FindIndex(squads, squad => FreePlacesIn(squad) > 0);
        Join(dice.Pick(members), level, place: dice.Pick(FindFreePlaces(squads[level])));
    }

    /// <param name="squad">Null for a squad that nobody has joined yet.</param>
    static List<int> FindFreePlaces(CupEntry? squad) =>
        [
            .. Enumerable
                .Range(0, AllianceSeries.ClubsPerSquad)
                .Where(place => squad == null || squad.SquadClubIds[place] == 0),
        ];

    /// <summary>
    /// Fills up the squads of alliances that have human members, and returns them. Free places go to the alliance's
    /// computer managers or, if there aren't enough, to guest clubs.
    /// </summary>
    public List<CupEntry> Complete(Cup cup)
    {
        foreach (var alliance in world.AllianceTable.Where(world.Alliances.HasHumanMembers).ToList())
            FillWithMembers(alliance, cup);
        var squads = world.EntriesIn[cup.Id];
        foreach (var squad in squads.Where(squad => FreePlacesIn(squad) > 0))
        {
            float strength = squad.ClubIds.Average(id => StrengthOf(world.Clubs[id]));
            Fill(squad, FindGuests(cup, strength));
        }
        return squads;
    }

    /// <summary>
    /// Gives the free places in an alliance's squad to its computer managers. Creates the squad if nobody has joined it.
    /// </summary>
    void FillWithMembers(Alliance alliance, Cup cup)
    {
        var squad = SquadsOf(alliance, cup.DrawnOn)[cup.Level];
        var members = FreeManagersIn(alliance, cup.DrawnOn);
        // the last squad only exists if human members have joined it because the others were full
        bool isLastSquad = cup.Level == AllianceSeries.SquadsPerAlliance - 1;
        if (squad == null && (isLastSquad || members.Count == 0))
            return;
        squad ??= CreateSquad(alliance, cup.Level);
        Fill(squad, members.Select(member => member.ClubId));
    }

    /// <summary>Gives the free places in a squad to the first of the given clubs.</summary>
    void Fill(CupEntry squad, IEnumerable<int> clubIds)
    {
        foreach (int clubId in clubIds.Take(FreePlacesIn(squad)).ToList())
        {
            int freePlace = squad.SquadClubIds.IndexOf(0);
            world.CupEntries.Edit(squad).SquadClubIds[freePlace] = clubId;
        }
    }

    float StrengthOf(Club club) => Strength.Of(club, world).Total;

    /// <summary>The IDs of computer clubs that aren't in a squad, closest to the given strength first.</summary>
    List<int> FindGuests(Cup cup, float strength)
    {
        var clubIdsInSquads = ClubIdsInSquads(cup);
        return world
            .Clubs.Where(club => club.LeagueId != 0 && !world.IsHumanClub(club.Id))
            .Where(club => !clubIdsInSquads.Contains(club.Id))
            .ToList()
            .AsParallel()
            .Select(club => (club.Id, Difference: Math.Abs(StrengthOf(club) - strength)))
            .OrderBy(guest => guest.Difference)
            .ThenBy(guest => guest.Id)
            .Select(guest => guest.Id)
            .ToList();
    }

    /// <summary>The clubs that are already in a squad for a series, in any of its draws.</summary>
    HashSet<int> ClubIdsInSquads(Cup cup) =>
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
        var opponents = RankSimilarSquads(cup, squad)
            .Take(ExtraCandidates + count)
            .OrderBy(_ => world.Dice.NextSingle())
            .Take(count)
            .Select(candidate => world.CupRounds.Enter(cup, candidate.Alliance, candidate.ClubIds))
            .ToList();
        while (opponents.Count < count)
        {
            var guestIds = FindGuests(cup, squad.Strength).Take(AllianceSeries.ClubsPerSquad);
            opponents.Add(world.CupEntries.Add(new() { CupId = cup.Id, SquadClubIds = [.. guestIds] }));
        }
        return opponents;
    }

    /// <summary>
    /// The squads that alliances could form to play against the given one, the most similar first. Each alliance that
    /// hasn't entered yet and has enough free computer clubs is listed once.
    /// </summary>
    List<(Alliance Alliance, List<int> ClubIds)> RankSimilarSquads(Cup cup, CupEntry squad)
    {
        var clubIdsInSquads = ClubIdsInSquads(cup);
        var enteredAllianceIds = world.EntriesIn[cup.Id].Select(entry => entry.AllianceId).ToHashSet();
        var strengths = squad.SquadClubIds.ConvertAll(id => StrengthOf(world.Clubs[id]));
        return world
            .AllianceTable.Where(alliance => !enteredAllianceIds.Contains(alliance.Id))
            .ToList()
            .AsParallel()
            .AsOrdered()
            .Select(alliance => (Alliance: alliance, Squad: FindSimilarSquad(strengths, alliance, clubIdsInSquads)))
            .Where(candidate => candidate.Squad.ClubIds.Count == AllianceSeries.ClubsPerSquad)
            .OrderBy(candidate => candidate.Squad.Difference)
            .Select(candidate => (candidate.Alliance, candidate.Squad.ClubIds))
            .ToList();
    }

    /// <summary>
    /// The alliance's computer clubs that best match the wanted strengths, and the sum of the differences in strength.
    /// </summary>
    /// <param name="excludedIds">The IDs of clubs that can't be chosen.</param>
    (List<int> ClubIds, float Difference) FindSimilarSquad(
        List<float> strengths,
        Alliance alliance,
        HashSet<int> excludedIds
    )
    {
        var clubs = world
            .Alliances.ManagersOf(alliance)
            .Where(manager => manager.IsComputer)
            .Select(manager => world.Clubs[manager.ClubId])
            .Where(club => club.LeagueId != 0 && !excludedIds.Contains(club.Id))
            .Select(club => (club.Id, Strength: StrengthOf(club)))
            .ToList();
        var clubIds = new List<int>();
        float difference = 0;
        foreach (float strength in strengths)
        {
            if (clubs.Count == 0)
                break;
            var closest = clubs.MinBy(club => Math.Abs(club.Strength - strength));
            clubs.Remove(closest);
            clubIds.Add(closest.Id);
            difference += Math.Abs(closest.Strength - strength);
        }
        return (clubIds, difference);
    }
}

sealed partial class World
{
    public SeriesSquads SeriesSquads => field ??= Component<SeriesSquads>();
}
