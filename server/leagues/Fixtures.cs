namespace Vantrel.Server;

/// <summary>Schedules the league matches.</summary>
sealed class Fixtures(World world)
{
    /// <summary>
    /// Schedules one match per club and round, so that each club plays every other once at home and once away.
    /// </summary>
    /// <param name="firstRound">The first round to schedule. Earlier rounds have already been played.</param>
    public void Plan(ClubLeague league, int firstRound = 0)
    {
        var clubIds = league.Table.ConvertAll(standing => standing.ClubId);
        for (int round = firstRound; round < league.Rounds; round++)
            foreach (var (home, away) in Pairs(clubIds.Count, round))
                Add(league, round, clubIds[home], clubIds[away]);
    }

    /// <summary>
    /// The pairs of clubs that meet in a round, as indexes from 0. The second half of the season repeats the first with
    /// home and away swapped.
    /// </summary>
    public static IEnumerable<(int Home, int Away)> Pairs(int clubs, int round)
    {
        // the last club stays in its place, and the others rotate around it
        int lastClub = clubs - 1;
        int rotatingClubs = clubs - 1;
        int rotation = round % rotatingClubs;
        bool isSecondHalf = round >= rotatingClubs;
        for (int pair = 0; pair < clubs / 2; pair++)
        {
            bool hasLastClub = pair == 0;
            int first = hasLastClub ? lastClub : (rotation + pair) % rotatingClubs;
            int second = (rotation + rotatingClubs - pair) % rotatingClubs;

            // the last club stays in the first pair, so it takes turns from round to round. The others move from pair
            // to pair, so they take turns by changing pairs
            bool isFirstAtHome = (hasLastClub ? rotation : pair) % 2 == 0;
            if (isSecondHalf)
                isFirstAtHome = !isFirstAtHome;
            yield return isFirstAtHome ? (first, second) : (second, first);
        }
    }

    public void Add(ClubLeague league, int round, int homeId, int awayId) =>
        world.Matches.Add(
            new()
            {
                LeagueId = league.Id,
                Season = league.Season,
                Round = round,
                StartsAt = league.StartOf(round),
                HomeId = homeId,
                AwayId = awayId,
            }
        );
}

sealed partial class World
{
    public Fixtures Fixtures => field ??= Component<Fixtures>();
}
