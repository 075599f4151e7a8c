namespace Vantrel.Server;

/// <summary>
/// The leagues in which newcomers show what they can do: eight clubs, and the best go up. From the first level two of them reach
/// the second, from there four the last division of the pyramid. Who misses it there gets another chance, on a level from
/// which six go up.
/// </summary>
sealed class Qualifiers(World world) : IHappening
{
    public const int Clubs = 8, LastChance = 3;

    /// <summary>Other leagues have smaller numbers.</summary>
    const int FirstId = 100_000;

    /// <summary>The least time before the first match.</summary>
    const int Preparation = 6 * WorldClock.Hour;

    /// <summary>From the end of the last match until clubs move on.</summary>
    const int Settling = 2 * WorldClock.Hour;

    /// <summary>Levels above the first lead into the pyramid.</summary>
    public static int DivisionAbove(int level) => level == 1 ? Pyramid.Divisions + 1 : Pyramid.Divisions;

    /// <summary>So many of a league's clubs can stop a newcomer. He meets one of them in his first match.</summary>
    const int Rivals = 2;

    /// <summary>How much better they are than the others: a new club wins about every other match against them.</summary>
    const float Better = 1.25f;

    /// <summary>Who is so many times as good as the rivals has grown elsewhere, and was brought along.</summary>
    const float Grown = 3;

    static float Stars(int level) => level == 1 ? 1.5f : 1.8f;

    /// <summary>When clubs move on from a league.</summary>
    public static long EndOf(ClubLeague league) => league.StartOf(league.Rounds - 1) + ClubLeague.MatchLength + Settling;

    IEnumerable<ClubLeague> Over => world.Leagues.Where(league => league is { IsOfNewcomers: true, IsOver: true, IsSettled: false });

    public long Due => Over.Select(EndOf).Concat(world.Applications.Select(application => application.At)).DefaultIfEmpty(long.MaxValue).Min();

    /// <summary>A club without a league wants to join one. It is made at once, but not before the answer leaves.</summary>
    public void Apply(Club club)
    {
        if (club.LeagueId == 0 && !HasApplied(club)) Apply(club, level: 1);
    }

    /// <summary>Whether a club still has to earn its place in the pyramid.</summary>
    public bool IsNewcomer(Club club) => world.Leagues.Find(club.LeagueId)?.IsOfNewcomers ?? !club.HasLostPlace;

    public bool HasApplied(Club club) => world.ApplicationsOf[club.Id].Count > 0;

    void Apply(Club club, int level) => world.Applications.Add(new() { ClubId = club.Id, Level = level, At = world.Now });

    public void Happen()
    {
        foreach (var league in Over.Where(league => EndOf(league) <= world.Now).ToList())
        {
            Settle(league);
            world.EndStep();
        }
        foreach (var application in world.Applications.ToList())
        {
            Place(world.Clubs[application.ClubId], application.Level);
            world.Applications.Remove(application);
            world.EndStep();
        }
    }

    void Settle(ClubLeague league)
    {
        world.Statistics.Close(league);
        world.ClubRecords.Close(league);
        world.Leagues.Change(league).IsSettled = true;
        foreach (var (place, standing) in league.Table.Index())
        {
            var club = world.Clubs.Change(world.Clubs[standing.ClubId]);
            club.LeagueId = 0;
            if (!world.IsManaged(club.Id)) continue;
            bool rises = place < ClubRules.Risers(league.Level);
            if (rises && league.Level > 1) world.Pyramid.TakeIn(club);
            else Apply(club, rises ? 2 : league.Level == 1 ? 1 : LastChance);
            if (rises) world.LeagueNews.Promoted(club, DivisionAbove(league.Level));
            else world.LeagueNews.Stayed(club, place + 1);
            if (rises && league.Level > 1)
                world.Popups.Introduce(world.Managers[club.ManagerId], NewsKind.LeagueFound,
                    $"We have made it among the great clubs, manager! A ticket for our ground costs {ClubRules.TicketPrice} from now on, not "
                        + $"{ClubRules.TicketPriceOfNewcomers}. Every win brings fans who pay it!");
        }
    }

    /// <summary>Newcomers meet in a league that hasn't begun, and computers' clubs fill what is left of it.</summary>
    void Place(Club club, int level)
    {
        var league = Open(level, club) ?? Create(level, club);
        world.LeaguePlaces.Replace(world.LeaguePlaces.Free(league)[0], club);
    }

    ClubLeague? Open(int level, Club club) => world.Leagues.FirstOrDefault(league =>
        league.Level == level && league.StartsAt > world.Now && world.LeaguePlaces.Free(league).Count > 0 && Suits(league, club));

    /// <summary>Nobody shall begin with defeats against a friend's champions, and all of these shall go up.</summary>
    bool Suits(ClubLeague league, Club club)
    {
        var others = league.Table.Select(standing => world.Clubs[standing.ClubId]).Where(other => other != club && world.IsManaged(other.Id)).ToList();
        bool hasGrown = HasGrown(club);
        return others.TrueForAll(other => HasGrown(other) == hasGrown) && (!hasGrown || others.Count < ClubRules.Risers(league.Level));

        bool HasGrown(Club one) => Strength.Of(one, world).Total > Grown * Better * Stars(league.Level) * Strength.OfAStar;
    }

    /// <summary>The league as a club would find it that joined now, the club itself at the top.</summary>
    public ClubLeague Preview(Club club)
    {
        const int Level = 1;
        var clubs = Open(Level, club) is { } league ? league.Table.ConvertAll(standing => world.Clubs[standing.ClubId])
            : Opponents(Level, club);
        clubs.Remove(clubs.Find(other => !world.IsManaged(other.Id))!);
        return new() { Level = Level, Table = [.. clubs.Prepend(club).Select(one => new Standing { ClubId = one.Id })] };
    }

    /// <summary>
    /// Computers' clubs for a new league: the first gives its place to a newcomer, whose first opponent is the last. Nobody meets those again who have
    /// gone up, nor, a division higher, those whom he has left behind.
    /// </summary>
    List<Club> Opponents(int level, Club newcomer)
    {
        var elsewhere = world.Leagues.Where(league => league is { IsOfNewcomers: true, IsSettled: true }).SelectMany(league =>
        {
            int risers = ClubRules.Risers(league.Level);
            return DivisionAbove(league.Level) <= DivisionAbove(level) ? league.Table.Take(risers)
                : league.Table.Exists(standing => standing.ClubId == newcomer.Id) ? league.Table.Skip(risers) : [];
        }).Select(standing => standing.ClubId).ToList();
        var clubs = world.ComputerClubs.Find(Clubs - Rivals, Stars(level), without: [.. elsewhere]);
        return [.. clubs, .. world.ComputerClubs.Find(Rivals, Better * Stars(level), without: [.. elsewhere, .. clubs.Select(club => club.Id)])];
    }

    ClubLeague Create(int level, Club newcomer)
    {
        int division = DivisionAbove(level) + 1;
        var league = world.Leagues.Add(new()
        {
            Id = Math.Max(FirstId, world.Leagues.Max(league => league.Id) + 1), Level = level, Division = division,
            Number = 1 + world.Leagues.Count(league => league.Division == division),
        });
        foreach (var club in Opponents(level, newcomer))
        {
            world.Clubs.Change(club).LeagueId = league.Id;
            league.Table.Add(new() { ClubId = club.Id });
        }
        world.LeaguePlaces.TellApart(league);
        world.LeagueRounds.Begin(league, world.Calendar.Season, FirstMatch(level));
        return league;
    }

    /// <summary>
    /// Together with a round of the pyramid, as the cups expect. Those of the first level, who play twice a day, can also begin halfway
    /// between two.
    /// </summary>
    long FirstMatch(int level)
    {
        int step = level == 1 ? WorldClock.Day / 2 : WorldClock.Day;
        return (world.Now + Preparation + step - 1) / step * step;
    }
}

/// <summary>A club that waits for a league of newcomers.</summary>
sealed class Application : Entity
{
    public int ClubId, Level;

    /// <summary>On the world's clock.</summary>
    public long At;
}

sealed partial class World
{
    public Table<Application> Applications => field ??= Table<Application>();
    public Index<int, Application> ApplicationsOf => field ??= Applications.By(application => application.ClubId);
    public Qualifiers Qualifiers => field ??= Part<Qualifiers>();
}
