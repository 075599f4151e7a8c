namespace Vantrel.Server.Tests;

/// <summary>Tests the order in which a club's page lists its matches.</summary>
public sealed class MatchListTests : ManagerTests
{
    [Fact]
    public void Arranged_friendly_is_listed_first_no_matter_how_far_ahead()
    {
        var opponent = World.Clubs.First(club => club != OwnClub);
        var friendly = World.ClubMatches.Arrange(Friendlies.Kind, OwnClub, opponent, World.Now + 5 * WorldClock.Day);
        World.Commit();

        var futureMatches = Game.Send(ApiHelper.GetTeamMatches(OwnClub.Id)).FutureMatches;

        Assert.True(futureMatches.Count > 1);
        Assert.Equal(friendly.Id, futureMatches[0].Id);
    }
}
