namespace Vantrel.Server.Tests;

/// <summary>Tests what happens at the end of an alliance cup that computer managers have played.</summary>
public sealed class PlayedAllianceCupTests(PlayedAllianceCup finishedCup) : IClassFixture<PlayedAllianceCup>
{
    GameClient Game => finishedCup.Game;
    World World => finishedCup.World;

    [Fact]
    public void Alliance_cup_has_a_winner_after_six_days_despite_a_server_restart()
    {
        Assert.True(finishedCup.Cup.IsOver);
        Assert.NotNull(World.AllianceTable.Find(finishedCup.Cup.WinnerId));
    }

    [Fact]
    public void Every_club_of_the_winning_alliance_gets_a_trophy()
    {
        var winners = finishedCup.ClubsOfWinningAlliance;

        Assert.NotEmpty(winners);
        Assert.All(winners, club => Assert.Contains("alliance_world_cup", GetTrophies(club)));
    }

    List<string> GetTrophies(Club club) => World.ClubRecords.GetOrCreateBook(club).Trophies;

    [Fact]
    public void Cup_pages_show_the_final_and_two_semi_finals()
    {
        var knockouts = Game.Send(ApiHelper.GetAllianceCupKnockouts());
        var overview = Game.Send(ApiHelper.GetAllianceCupOverview());

        Assert.Equal([1, 2], knockouts.FixtureDays.Select(day => day.Fixtures.Count));
        Assert.Equal(2, overview.Tree!.SemiFinals.Count);
    }

    [Fact]
    public void Cup_page_shows_when_the_next_cup_begins() =>
        Assert.True(Game.Send(ApiHelper.GetAllianceCup()).TimeLeftToStart > 0);
}

/// <summary>
/// A world in which an alliance cup has been played. There are five match days: three in groups, the semi-finals, and
/// the final. Each is decided when the next day begins.
/// </summary>
public sealed class PlayedAllianceCup : ManagerTests
{
    public PlayedAllianceCup()
    {
        var alliance = World.Alliances.RankAlliances().First(World.Alliances.HasRoom);
        ChangeWorld(() => World.Alliances.AddMember(alliance, Manager));

        StartNextDay();
        StartNextDay();
        TestServer.Stop();
        TestServer.Start();
        for (int day = 3; day <= 6; day++)
            StartNextDay();
    }

    internal new GameClient Game => base.Game;
    internal new World World => base.World;

    internal Cup Cup => World.CupsOf[(AllianceCup.Kind, 0)].Find(cup => !cup.IsOpen)!;

    internal IEnumerable<Club> ClubsOfWinningAlliance =>
        World.EntriesIn[Cup.Id].Single(entry => entry.IsStillIn).ClubIds.Select(id => World.Clubs[id]);
}
