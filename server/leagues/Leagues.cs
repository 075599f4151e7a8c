namespace Vantrel.Server;

/// <summary>The divisions and their leagues, with a computer manager in every place that nobody has taken yet.</summary>
sealed class Leagues(World world)
{
    public const int Divisions = 7;

    // the others have one each
    const int LeaguesOfLastDivision = 4;

    public const int Crests = 48, Jerseys = 16;

    readonly Squads squads = new(world);

    /// <summary>What the players of a division's clubs have on average in what they are best at.</summary>
    public static float Stars(int division) => 2 + 1.6f * (Divisions - division);

    public void CreateAll()
    {
        for (int division = 1; division <= Divisions; division++)
            for (int i = 0; i < (division == Divisions ? LeaguesOfLastDivision : 1); i++) Create(division);
    }

    public ClubLeague Create(int division)
    {
        int number = world.Leagues.Count(league => league.Division == division) + 1;
        string name = AppHelper.numberToRoman(division) + (division == Divisions ? $".{number}" : "");
        var league = world.Leagues.Add(new() { Division = division, Name = name });
        for (int i = 0; i < ClubLeague.Clubs; i++)
            league.Table.Add(new() { ClubId = CreateClub(league).id, LastPlace = i + 1 });
        return league;
    }

    Club CreateClub(ClubLeague league)
    {
        var dice = world.Dice;
        var country = dice.Pick(Places.All);
        var region = dice.Pick(country.regions);
        var manager = world.Managers.Add(new() { Name = world.Names.ForManager(region), IsComputer = true });
        var club = world.Clubs.Add(new()
        {
            Name = world.Names.ForClub(region),
            ManagerId = manager.id,
            LeagueId = league.id,
            Logo = $"logo_{dice.Between(1, Crests + 1)}",
            JerseyType = dice.Between(0, Jerseys),
            CountryId = country.id,
            RegionId = region.id,
            Region = region.name,
            Money = 1_000_000,
            Seats = 2500 * (Divisions + 1 - league.Division),
            Fans = 1000 * (Divisions + 1 - league.Division),
        });
        manager.ClubId = club.id;
        squads.Fill(club, Stars(league.Division) * (0.85f + 0.3f * dice.Part()));
        return club;
    }

    /// <summary>
    /// A computer's club in the last division, for a newcomer to make his own with its place in the table. A division that
    /// is full of managers gets a league more.
    /// </summary>
    public Club GiveAway()
    {
        var league = world.Leagues.Where(league => league.Division == Divisions && Free(league).Any()).MaxBy(league => Free(league).Count());
        if (league == null)
        {
            league = Create(Divisions);
            Schedule(league, world.Calendar.Season, world.Calendar.RoundsPlayed + (world.Calendar.RoundIsOn ? 1 : 0));
        }
        var free = Free(league).ToList();
        return world.Clubs.Change(free[free.Count / 2]);
    }

    IEnumerable<Club> Free(ClubLeague league) =>
        league.Table.Select(standing => world.Clubs[standing.ClubId]).Where(club => !world.IsManaged(club.id));

    /// <summary>Every club meets each of the others once at home and once away, a match a round.</summary>
    public void Schedule(ClubLeague league, int season, int first_round)
    {
        const int half = ClubLeague.Rounds / 2;
        var clubs = league.Table.ConvertAll(standing => standing.ClubId);
        for (int round = first_round; round < ClubLeague.Rounds; round++)
            for (int pair = 0; pair < ClubLeague.Clubs / 2; pair++)
            {
                // one club stays in its place, and the others go round it
                int turn = round % half, a = pair == 0 ? clubs[half] : clubs[(turn + pair) % half];
                int b = clubs[(turn + half - pair) % half];
                bool swap = (round >= half) ^ (pair == 0 ? turn % 2 == 1 : pair % 2 == 1);
                world.Matches.Add(new()
                {
                    LeagueId = league.id, Season = season, Round = round, HomeId = swap ? b : a, AwayId = swap ? a : b,
                });
            }
    }
}
