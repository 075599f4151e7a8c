namespace Vantrel.Server.Tests;

/// <summary>
/// Base class for tests of the world tour: a series of five-over matches against ten teams in each country. A win earns
/// one to three stars.
/// </summary>
public abstract class WorldTourManagerTests : ManagerTests
{
    private protected WorldTourRouteData GetFirstCountry() => Game.Send(ApiHelper.GetWorldTourCountry(1));

    private protected List<WorldTourRouteTeam> GetTeams() => GetFirstCountry().Teams;

    /// <summary>Makes the manager's players so good that few matches are needed for a win.</summary>
    private protected void StrengthenClub() => ScaleSkills(2.5f);

    /// <summary>Plays against a team until it is beaten, and collects the rewards.</summary>
    private protected MatchSummaryData WinAgainst(int teamId)
    {
        const int MaxMatches = 30;
        for (int i = 0; i < MaxMatches; i++)
        {
            int id = Game.Send(ApiHelper.CreateWorldTourMatch(teamId)).MatchId;
            var summary = FiveOverGame.ReportResult(id, FiveOverGame.PlayMatch(id));
            Assert.True(summary is { Status: "SUCCESS", IsWorldTourMatch: true }, summary.Message);
            if (!summary.IsMatchWinner)
                continue;
            Game.Send(ApiHelper.CollectFiveOverRewards(id, 1));
            return summary;
        }
        throw new InvalidOperationException($"{MaxMatches} matches, and none won");
    }
}
