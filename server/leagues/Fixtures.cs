namespace Vantrel.Server;

/// <summary>Plans who meets whom.</summary>
sealed class Fixtures(World world)
{
    /// <summary>Every club meets each of the others once at home and once away, a match a round.</summary>
    /// <param name="firstRound">Those before it are over already.</param>
    public void Plan(ClubLeague league, int firstRound = 0)
    {
        var clubs = league.Table.ConvertAll(standing => standing.ClubId);
        int half = clubs.Count - 1;
        for (int round = firstRound; round < league.Rounds; round++)
            for (int pair = 0; pair < clubs.Count / 2; pair++)
            {
                // one club stays in its place, and the others go round it
                int turn = round % half, a = pair == 0 ? clubs[half] : clubs[(turn + pair) % half];
                int b = clubs[(turn + half - pair) % half];
                bool swap = (round >= half) ^ (pair == 0 ? turn % 2 == 1 : pair % 2 == 1);
                Add(league, round, swap ? b : a, swap ? a : b);
            }
    }

    public void Add(ClubLeague league, int round, int homeId, int awayId) => world.Matches.Add(new()
    {
        LeagueId = league.Id, Season = league.Season, Round = round, StartsAt = league.StartOf(round), HomeId = homeId, AwayId = awayId,
    });
}

sealed partial class World
{
    public Fixtures Fixtures => field ??= Part<Fixtures>();
}
