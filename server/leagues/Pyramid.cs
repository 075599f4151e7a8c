namespace Vantrel.Server;

/// <summary>
/// The divisions with their leagues. Each league but the last ones has one or two below it, with which it changes clubs when a
/// season is over.
/// </summary>
sealed class Pyramid(World world)
{
    public const int Divisions = League.LastDivision, ClubsOfALeague = 10;

    /// <summary>Clubs that each league sends down, and gets from below.</summary>
    public const int Movers = 4;

    /// <summary>From the first division to the last, which grows when managers need more places.</summary>
    static readonly int[] leagues = [1, 1, 1, 1, 2, 4, 8];

    /// <summary>What the players of a division's clubs have on average in what they are best at.</summary>
    public static float Stars(int division) => 2 + 1.3f * Math.Max(0, Divisions - division);

    /// <summary>How high a division is: 1 for the last one of the pyramid, and for those below.</summary>
    public static int StepsOf(int division) => Math.Max(1, Divisions + 1 - division);

    /// <summary>By how much a club's prizes and gifts are greater than those of the lowest division.</summary>
    public int StepsOf(Club club) => StepsOf(world.Leagues.Find(club.LeagueId)?.Division ?? Divisions);

    /// <summary>Fans that a club of a division usually has.</summary>
    public static int FansOf(int division) => 1000 * StepsOf(division);

    /// <summary>What a club's players should have where it plays.</summary>
    public float StarsOf(Club club) => Stars(world.Leagues.Find(club.LeagueId)?.Division ?? Divisions);

    /// <summary>
    /// The game tells by a league's number whether others lie below it, as if there were four below each: 1 is the premier
    /// league, 1365 the last of the sixth division.
    /// </summary>
    static int IdOf(int division, int number) => ((1 << 2 * (division - 1)) - 1) / 3 + number;

    /// <summary>As managers read it within a sentence.</summary>
    public string NameOf(int division) => division == 1 ? Of(1)[0].Called : $"Division {Format.Roman(division)}";

    /// <summary>Those of a division, the first one first.</summary>
    public List<ClubLeague> Of(int division) => [.. world.Leagues.Where(league => league.Division == division && !league.IsOfNewcomers)];

    public List<ClubLeague> Below(ClubLeague league) =>
        Of(league.Division + 1).FindAll(other => (other.Number - 1) % leagues[league.Division - 1] == league.Number - 1);

    public void CreateAll()
    {
        for (int division = 1; division <= Divisions; division++)
            for (int i = 0; i < leagues[division - 1]; i++) Create(division);
    }

    ClubLeague Create(int division)
    {
        int number = Of(division).Count + 1;
        var league = world.Leagues.Add(new() { Id = IdOf(division, number), Division = division, Number = number });
        for (int i = 0; i < ClubsOfALeague; i++)
        {
            var club = world.ComputerClubs.Create(Stars(division), division);
            club.LeagueId = league.Id;
            league.Table.Add(new() { ClubId = club.Id, LastPlace = i + 1 });
        }
        world.LeaguePlaces.TellApart(league);
        return league;
    }

    /// <summary>
    /// Gives a club the place of a computer's in the last division, with its points and all that it still has to play. A division
    /// that is full of managers gets a league more.
    /// </summary>
    /// <param name="highest">It needn't begin below this one, if there is a free place.</param>
    public void TakeIn(Club club, int highest = Divisions)
    {
        var free = Enumerable.Range(highest, Divisions + 1 - highest)
            .Select(division => Of(division).Select(world.LeaguePlaces.Free).MaxBy(clubs => clubs.Count)).FirstOrDefault(clubs => clubs?.Count > 0)
            ?? world.LeaguePlaces.Free(CreateInSeason());
        world.LeaguePlaces.Replace(free[free.Count / 2], club);
        club.HasLostPlace = false;
    }

    /// <summary>
    /// Where a club that comes back after a long time belongs: in the highest division whose clubs aren't stronger. The first one has to be earned.
    /// </summary>
    public int DivisionFor(Club club)
    {
        float strength = Strength.Of(club, world).Total;
        return Enumerable.Range(2, Divisions - 1).FirstOrDefault(
            division => Of(division).SelectMany(league => league.Table).Select(other => Strength.Of(world.Clubs[other.ClubId], world).Total)
                .DefaultIfEmpty(float.MaxValue).Average() <= strength,
            Divisions);
    }

    /// <summary>Another league of the last division, which joins the season where the others are. It's too late for a cup in the last days.</summary>
    ClubLeague CreateInSeason()
    {
        var other = Of(1)[0];
        var league = Create(Divisions);
        (league.Season, league.StartsAt) = (other.Season, other.StartsAt);
        league.RoundsPlayed = other.RoundsPlayed >= other.Rounds ? other.AllRounds : other.RoundsPlayed + (other.RoundIsOn ? 1 : 0);
        world.Fixtures.Plan(league, league.RoundsPlayed);
        return league;
    }

    /// <returns>The clubs that have gone up, and those that have gone down.</returns>
    public (List<Club> Up, List<Club> Down) ChangeDivisions()
    {
        var moves = Moves();
        foreach (var (falls, rises) in moves) world.LeaguePlaces.Exchange(falls, rises);
        return (moves.ConvertAll(move => move.Rises), moves.ConvertAll(move => move.Falls));
    }

    /// <summary>
    /// The last of each league change places with the best from below: first with those who lead their tables, then with the
    /// winners of the cups, and with as many of the others as there are places. Whoever goes up first stands highest of them.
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

    /// <summary>Who goes up first.</summary>
    IEnumerable<int> BestOf(ClubLeague league) => world.Playoffs.Ranking(league).Prepend(league.Table[0].ClubId).Distinct();
}

sealed partial class World
{
    public Pyramid Pyramid => field ??= Part<Pyramid>();
}
