namespace Vantrel.Server;

/// <summary>
/// The divisions and their leagues. When a season is over, each league above the last division swaps clubs with the
/// leagues below it.
/// </summary>
sealed class Pyramid(World world)
{
    public const int Divisions = League.LastDivision;
    public const int ClubsPerLeague = 10;

    /// <summary>The number of clubs that are relegated from each league, and replaced by clubs from below.</summary>
    public const int Movers = 4;

    /// <summary>
    /// The number of leagues in each division, from the first to the last. The last one grows when managers need more
    /// places.
    /// </summary>
    static readonly int[] leagueCounts = [1, 1, 1, 1, 2, 4, 8];

    /// <summary>
    /// The usual strength of the players in a division, in stars. Only each player's best skill counts.
    /// </summary>
    public static float Stars(int division) => 2 + 1.3f * Math.Max(0, Divisions - division);

    /// <summary>
    /// The factor by which prizes and prices are higher in better divisions: 1 for the lowest division of the pyramid,
    /// and for newcomers.
    /// </summary>
    public static int PrizeFactorOf(int division) => Math.Max(1, Divisions + 1 - division);

    /// <summary>The factor by which prizes and prices in a club's division exceed those of the lowest one.</summary>
    public int PrizeFactorOf(Club club) => PrizeFactorOf(world.Leagues.Find(club.LeagueId)?.Division ?? Divisions);

    /// <summary>The usual number of fans of a club in a division.</summary>
    public static int FansOf(int division) => 1000 * PrizeFactorOf(division);

    /// <summary>
    /// The usual strength of the players in a club's division, in stars. Only each player's best skill counts.
    /// </summary>
    public float StarsOf(Club club) => Stars(world.Leagues.Find(club.LeagueId)?.Division ?? Divisions);

    /// <summary>
    /// The ID of a league. IDs are numbered as if each league had four leagues below it: 1 is the premier league, and
    /// 1365 the last league of the sixth division. The game relies on this to find out whether there are leagues below
    /// a league.
    /// </summary>
    static int IdOf(int division, int number) => ((1 << 2 * (division - 1)) - 1) / 3 + number;

    /// <summary>A division's name as it is written within a sentence.</summary>
    public string NameOf(int division) => division == 1 ? Of(1)[0].TitleInText : $"Division {Format.Roman(division)}";

    /// <summary>The leagues of a division in the order of their numbers, except those of newcomers.</summary>
    public List<ClubLeague> Of(int division) =>
        [.. world.Leagues.Where(league => league.Division == division && !league.IsOfNewcomers)];

    public List<ClubLeague> Below(ClubLeague league) =>
        Of(league.Division + 1)
            .FindAll(other => (other.Number - 1) % leagueCounts[league.Division - 1] == league.Number - 1);

    public void CreateAll()
    {
        for (int division = 1; division <= Divisions; division++)
        for (int i = 0; i < leagueCounts[division - 1]; i++)
            Create(division);
    }

    ClubLeague Create(int division)
    {
        int number = Of(division).Count + 1;
        var league = world.Leagues.Add(
            new()
            {
                Id = IdOf(division, number),
                Division = division,
                Number = number,
            }
        );
        for (int i = 0; i < ClubsPerLeague; i++)
        {
            var club = world.ComputerClubs.Create(Stars(division), division);
            club.LeagueId = league.Id;
            league.Table.Add(new() { ClubId = club.Id, PreviousPlace = i + 1 });
        }
        world.LeaguePlaces.MakeCrestsUnique(league);
        return league;
    }

    /// <summary>
    /// Gives a club the place of a computer manager's club, with its points and its future matches. If no place is
    /// free, another league is added to the lowest division.
    /// </summary>
    /// <param name="highest">The highest division in which a place may be taken.</param>
    public void AddClub(Club club, int highest = Divisions)
    {
        var free = Enumerable
            .Range(highest, Divisions + 1 - highest)
            .Select(division => Of(division).Select(world.LeaguePlaces.ReplaceableClubs).MaxBy(clubs => clubs.Count))
            .FirstOrDefault(clubs => clubs?.Count > 0)
            ?? world.LeaguePlaces.ReplaceableClubs(CreateInSeason());
        world.LeaguePlaces.Replace(free[free.Count / 2], club);
        club.HasLostPlace = false;
    }

    /// <summary>
    /// The division for a club that returns after a long absence: the highest one whose clubs aren't stronger than this
    /// club on average. The first division is left out, as it has to be earned.
    /// </summary>
    public int DivisionFor(Club club)
    {
        float strength = Strength.Of(club, world).Total;
        return Enumerable
            .Range(2, Divisions - 1)
            .FirstOrDefault(
                division =>
                    Of(division)
                        .SelectMany(league => league.Table)
                        .Select(other => Strength.Of(world.Clubs[other.ClubId], world).Total)
                        .DefaultIfEmpty(float.MaxValue)
                        .Average() <= strength,
                Divisions
            );
    }

    /// <summary>
    /// Adds a league to the lowest division during a season, starting with the next round. If the other leagues are
    /// already in their playoffs, the new one plays no matches this season.
    /// </summary>
    ClubLeague CreateInSeason()
    {
        var other = Of(1)[0];
        var league = Create(Divisions);
        league.Season = other.Season;
        league.StartsAt = other.StartsAt;
        league.RoundsPlayed =
            other.RoundsPlayed >= other.Rounds
                ? other.AllRounds
                : other.RoundsPlayed + (other.IsRoundInProgress ? 1 : 0);
        world.Fixtures.Plan(league, league.RoundsPlayed);
        return league;
    }

    public (List<Club> Up, List<Club> Down) ChangeDivisions()
    {
        var moves = Moves();
        foreach (var (falls, rises) in moves)
            world.LeaguePlaces.SwapSilently(falls, rises);
        return (moves.ConvertAll(move => move.Rises), moves.ConvertAll(move => move.Falls));
    }

    /// <summary>
    /// The pairs of clubs that swap leagues when the season is over. The last clubs of each league are replaced by the
    /// best clubs from the leagues below: table leaders first, then cup winners, then other clubs from the playoffs,
    /// until all places are filled. The best promoted club takes the highest of these places.
    /// </summary>
    public List<(Club Falls, Club Rises)> Moves() =>
        [
            .. from upper in world.Leagues.Where(league => league.Division < Divisions)
            let rising = from lower in Below(upper)
            from club in BestOf(lower).Index()
            orderby club.Index, lower.StandingOf(club.Item).Points descending
            select club.Item
            from move in rising.Take(Movers).Index()
            select (Falls: world.Clubs[upper.Table[^(Movers - move.Index)].ClubId], Rises: world.Clubs[move.Item]),
        ];

    /// <summary>The IDs of the clubs that can be promoted from a league, the best first.</summary>
    IEnumerable<int> BestOf(ClubLeague league) =>
        world.Playoffs.Ranking(league).Prepend(league.Table[0].ClubId).Distinct();
}

sealed partial class World
{
    public Pyramid Pyramid => field ??= Component<Pyramid>();
}
