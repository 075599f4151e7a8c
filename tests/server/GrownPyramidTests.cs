namespace Vantrel.Server.Tests;

/// <summary>Tests the pyramid of a server on which hundreds of managers play.</summary>
public sealed class GrownPyramidTests : IDisposable
{
    const int LastDivision = Pyramid.Divisions;

    readonly TestServer server = new();

    World World => server.World;

    IEnumerable<ClubLeague> Leagues => World.Leagues.Where(league => !league.IsOfNewcomers);

    /// <summary>
    /// The last division begins with eight leagues, and gets another whenever people have taken all places. Two leagues
    /// that share four places above send up two clubs each: the first in the table and, as no playoffs have been played
    /// here, the second.
    /// </summary>
    [Theory]
    [InlineData(9)]
    [InlineData(30)]
    [InlineData(100)]
    public void League_champions_and_cup_winners_go_up_however_many_leagues_there_are(int leaguesInLastDivision)
    {
        lock (World.Gate)
        {
            while (World.Pyramid.LeaguesOf(LastDivision).Count < leaguesInLastDivision)
                TakeAllPlacesInLastDivision();

            for (int season = 1; season <= 2; season++)
            {
                var champions = Leagues
                    .Where(league => league.Division > 1)
                    .SelectMany(league => league.Table.Take(4 / World.Pyramid.CountSharingPlaces(league)))
                    .ToDictionary(standing => standing.ClubId, standing => DivisionOf(standing.ClubId));
                World.Pyramid.ChangeDivisions();
                Assert.All(champions, champion => Assert.Equal(champion.Value - 1, DivisionOf(champion.Key)));
                World.Seasons.Start();
            }
            World.Commit();
        }
        Assert.All(Leagues, league =>
        {
            Assert.Equal(10, league.Table.Count(standing => World.Clubs[standing.ClubId].LeagueId == league.Id));
            Assert.Equal(league.Division < LastDivision, IsLastClubShownAsGoingDown(league));
        });
    }

    /// <summary>Lets people run all clubs of the last division, and adds one more club.</summary>
    void TakeAllPlacesInLastDivision()
    {
        foreach (var standing in World.Pyramid.LeaguesOf(LastDivision).SelectMany(league => league.Table))
            World.Managers.Edit(World.ManagerOf(standing.ClubId)).IsComputer = false;
        World.Pyramid.AddClub(World.ComputerClubs.Create(stars: 3, LastDivision));
    }

    int DivisionOf(int clubId) => World.Leagues[World.Clubs[clubId].LeagueId].Division;

    /// <summary>The game finds out from the league's ID whether there are leagues below.</summary>
    static bool IsLastClubShownAsGoingDown(ClubLeague league) =>
        LeagueZones.OfDivision(league.Division)(new() { LeagueId = league.Id, Position = 10 }) == LeagueZone.Relegation;

    public void Dispose() => server.Dispose();
}
