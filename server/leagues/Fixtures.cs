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
        var clubs = league.Table.ConvertAll(standing => standing.ClubId);
        for (int round = firstRound; round < league.Rounds; round++)
            foreach (var (home, away) in Pairs(clubs.Count, round))
                Add(league, round, clubs[home], clubs[away]);
    }

    /// <summary>
    /// The pairs of clubs that meet in a round, as indexes from 0. The second half of the season repeats the first with
    /// home and away swapped.
    /// </summary>
    public static IEnumerable<(int Home, int Away)> Pairs(int clubs, int round)
    {
        int half = clubs - 1;
        int turn = round % half;
        for (int pair = 0; pair < clubs / 2; pair++)
        {
            // the last club stays in its place, and the others rotate around it
            int a = pair == 0 ? half : (turn + pair) % half;
            int b = (turn + half - pair) % half;
            bool swap = (round >= half) ^ (pair == 0 ? turn % 2 == 1 : pair % 2 == 1);
            yield return swap ? (b, a) : (a, b);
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
