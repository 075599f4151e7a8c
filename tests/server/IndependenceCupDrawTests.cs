namespace Vantrel.Server.Tests;

/// <summary>Tests what a manager with five teams in the Independence Cup is told after the draw.</summary>
public sealed class IndependenceCupDrawTests(DrawnIndependenceCup drawnCup) : IClassFixture<DrawnIndependenceCup>
{
    GameClient Game => drawnCup.Game;
    World World => drawnCup.World;

    [Fact]
    public void Start_of_the_cup_is_announced_once_for_all_teams()
    {
        string[] announcement = ["We start the Independence Cup with 5 teams"];
        Assert.Equal(announcement, drawnCup.Notices);
        Assert.Equal(announcement, drawnCup.PushedNotices);
    }

    [Fact]
    public void Home_page_has_one_task_for_the_lineups_of_all_teams() =>
        Assert.Contains(Game.GetDashboard().Tasks, task =>
            task.Title == "Independence Cup, group match 1: all 5 teams"
        );

    List<ClubMatch> ListMatchesOnHomePage() =>
        [.. Game.GetDashboard().Slides.Select(slide => World.Matches.Find(slide.MatchData.Id)).OfType<ClubMatch>()];

    /// <summary>The club plays in the cup with five teams, but the home page has room for only one of their matches.</summary>
    [Fact]
    public void Home_page_shows_the_cup_match_of_the_first_team()
    {
        var cupMatch = Assert.Single(ListMatchesOnHomePage(), match => match.Kind == IndependenceCup.Kind);

        var firstTeam = drawnCup.Entries[0];
        Assert.Equal(firstTeam, World.CupRounds.EntryOf(cupMatch, drawnCup.OwnClub));
    }

    [Fact]
    public void Home_page_shows_the_next_league_match_besides_the_cup()
    {
        var nextLeagueMatch = World
            .MatchesOf(drawnCup.OwnClub.Id)
            .Where(match => match.LeagueId != 0 && match.Status == MatchStatus.Future)
            .MinBy(match => match.StartsAt);

        Assert.Contains(nextLeagueMatch, ListMatchesOnHomePage());
    }

    /// <summary>Several teams of the club can play at the same time, so the number of matches varies.</summary>
    [Fact]
    public void Club_page_lists_the_matches_at_the_next_three_start_times()
    {
        const int OwnClub = 0;
        var matches = Game.Send(ApiHelper.GetTeamMatches(OwnClub)).FutureMatches;
        Assert.Equal(3, matches.Select(match => match.StartTime).Distinct().Count());
    }
}

/// <summary>An Independence Cup that has just been drawn. The manager's club plays in it with five teams.</summary>
public sealed class DrawnIndependenceCup : SeasonCupManagerTests
{
    internal readonly List<CupEntry> Entries;

    /// <summary>The notices about the cup that the manager has got, and those that the server has pushed.</summary>
    internal readonly List<string> Notices,
        PushedNotices;

    public DrawnIndependenceCup()
    {
        const int SpinBoost = 3;
        Entries = EnterIndependenceCupWithFiveTeams();
        Game.ExpectSuccess(ApiHelper.SetIndependenceCupBoost(SpinBoost, Entries[0].Id));
        var alerts = Rooms.AlertsOf(Manager.Id);
        using var pushClient = new PushClient(Game).JoinRoom(alerts);

        PlayUntilIndependenceCupIsDrawn(Entries);

        PushClient.WaitUntil(() => GetPushedNotices().Count > 0);
        Notices = [.. GetIndependenceCupNotices()];
        PushedNotices = GetPushedNotices();

        List<string> GetPushedNotices() =>
            pushClient
                .GetEvents(alerts)
                .ConvertAll(alert => alert.Notification.Message)
                .FindAll(text => text.Contains("Independence Cup"));
    }

    internal new GameClient Game => base.Game;
    internal new World World => base.World;
    internal new Club OwnClub => base.OwnClub;
}
