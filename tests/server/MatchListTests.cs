namespace Vantrel.Server.Tests;

/// <summary>Tests which of its matches a club's page lists.</summary>
public sealed class MatchListTests : ManagerTests
{
    /// <summary>Of the league matches, the page lists only the next few.</summary>
    [Fact]
    public void Arranged_friendly_is_listed_no_matter_how_far_ahead()
    {
        var opponent = World.Clubs.First(club => club != OwnClub);
        var friendly = World.ClubMatches.Arrange(Friendlies.Kind, OwnClub, opponent, World.Now + 5 * WorldClock.Day);
        World.Commit();

        var futureMatches = Game.Send(ApiHelper.GetTeamMatches(OwnClub.Id)).FutureMatches;

        Assert.True(futureMatches.Count > 1);
        // the latest match comes first
        Assert.Equal(friendly.Id, futureMatches[0].Id);
    }
}
