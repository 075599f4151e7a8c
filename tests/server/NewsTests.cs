namespace Vantrel.Server.Tests;

/// <summary>That a manager hears of everything once, and of one thing after the other.</summary>
public sealed class NewsTests : ManagerTests
{
    Club Club => Own;

    List<UniversalPopup> Popups => Game.Ask(ApiHelper.GetUniversalPopupDetails()).PopupList;

    [Fact]
    public void What_has_been_celebrated_is_not_news_in_the_inbox()
    {
        Game.Ask(ApiHelper.NotificationUrl(0));
        World.LeagueNews.Promoted(Club, 7);
        World.Notices.Tell(Manager, "Somebody has bid more.");
        World.Commit();
        var promotion = Assert.Single(Popups, popup => popup.Type == NewsKind.LeagueMove);
        Assert.Equal(1, Game.Ask(ApiHelper.MarkUniversalPopupIdSeen(promotion.Id)).CurrentUserData.NotificationCounter);
        Assert.Equal(["Somebody has bid more."], AssistantSays());
        Assert.Equal(0, Game.Ask(ApiHelper.NotificationUrl(0)).CurrentUserData.NotificationCounter);
        Assert.Empty(AssistantSays());

        IEnumerable<string> AssistantSays() => Game.Ask(ApiHelper.GetUserPopups()).PopupNotifications.Select(notice => notice.Message);
    }

    [Fact]
    public void A_night_of_results_pushes_out_no_words_of_a_friend()
    {
        const int NotKept = 500_000_000;
        World.Notices.Tell(Manager, "Bob Ray has given you 3 Glintcoins!", PageNames.Team);
        for (int match = 1; match <= 100; match++) World.Notices.Tell(Manager, $"Match {match}", PageNames.MatchSummary, NotKept + match);
        World.Commit();
        var kept = World.Notices.Of(Manager).ConvertAll(notice => notice.Message);
        Assert.Contains("Bob Ray has given you 3 Glintcoins!", kept);
        Assert.Equal(("Match 100", 50), (kept[0], kept.Count));
        foreach (string page in new[] { PageNames.AllianceMatchDay, PageNames.FantasyDay }) World.Notices.Tell(Manager, "A day of old", page, NotKept);
        World.Commit();
        Assert.All(Game.Ask(ApiHelper.NotificationUrl(0)).Notifications, notice => Assert.Equal("", notice.PrefabPath));
    }

    [Fact]
    public void What_has_been_seen_in_the_inbox_makes_room_for_news()
    {
        string[] pages = [PageNames.Team, PageNames.Stadium, PageNames.Scout, PageNames.League, PageNames.Player];
        for (int old = 0; old < 50; old++) World.Notices.Tell(Manager, "Old", pages[old % pages.Length]);
        World.Commit();
        Game.Ask(ApiHelper.NotificationUrl(0));
        for (int match = 1; match <= 20; match++) World.Notices.Tell(Manager, $"Match {match}", PageNames.MatchSummary);
        World.Commit();
        Assert.Equal(20, World.Notices.CountNew(Manager));
    }

    [Fact]
    public void Whoever_has_been_on_the_page_of_a_cup_is_not_called_there_again()
    {
        string[] cups = [PageNames.ChallengerCup, PageNames.YouthCup, PageNames.IndependenceCup, PageNames.FantasyLeague, PageNames.AllianceCup];
        foreach (string page in cups) World.Notices.Tell(Manager, "We are in it!", page);
        World.Commit();
        Game.Ask(ApiHelper.ChallengerCupOverview());
        Game.Ask(ApiHelper.GetYouthCupActivity());
        Game.Ask(ApiHelper.GetIndependenceCupData(-1));
        Game.Ask(ApiHelper.GetMatchDays());
        Game.Ask(ApiHelper.GetAllianceData());
        Assert.Equal([], World.Notices.NewOf(Manager).Select(notice => notice.Page).Intersect(cups));
    }

    [Theory]
    [InlineData(0, ApiIdentity.AppVersion)]
    [InlineData(ApiIdentity.AppVersion - 1, ApiIdentity.AppVersion, NewsKind.Updated)]
    [InlineData(ApiIdentity.AppVersion - 1, ApiIdentity.AppVersion - 1, NewsKind.NewVersion)]
    public void A_new_version_is_told_once(int known, int build, params string[] told)
    {
        World.Managers.Change(Manager).News.Version = known;
        for (int visit = 0; visit < 2; visit++) News.TellOfVersion(World, Manager, build);
        World.Commit();
        Assert.Equal(told, Popups.Select(popup => popup.Type).Intersect([NewsKind.Updated, NewsKind.NewVersion]));
    }

    [Fact]
    public void Whoever_closes_the_game_to_update_it_is_not_asked_to_once_more()
    {
        World.Managers.Change(Manager).News.Version = ApiIdentity.AppVersion - 1;
        News.TellOfVersion(World, Manager, ApiIdentity.AppVersion - 1);
        News.TellOfVersion(World, Manager, ApiIdentity.AppVersion);
        World.Commit();
        Assert.Equal([NewsKind.Updated], Popups.Select(popup => popup.Type).Intersect([NewsKind.Updated, NewsKind.NewVersion]));
    }

    [Fact]
    public void Whoever_was_away_for_seasons_reads_in_his_inbox_where_he_plays_now()
    {
        Game.Ask(ApiHelper.NotificationUrl(0));
        World.LeagueNews.Promoted(Club, 7);
        World.LeagueNews.Promoted(Club, 6);
        World.Commit();
        Assert.Equal("Promoted! We play in Division VI from now on.", Assert.Single(World.Notices.NewOf(Manager)).Message);
    }

    /// <param name="hoursLater">Below 0: the machine's clock was ahead, and has been put right.</param>
    [Theory]
    [InlineData(1), InlineData(-1000)]
    public void There_is_time_to_try_what_opens_before_the_next_is_told(int hoursLater)
    {
        string[] opening = [NewsKind.AuctionsOpen, NewsKind.YouthScout];
        World.Reputations.Earn(Manager, Reputations.PointsOf(4) - Manager.Reputation, "A good day");
        World.Commit();
        Assert.Equal([opening[0]], Told());
        // whoever comes back the next evening doesn't hear of both at once
        Ground.Clock.Turn(TimeSpan.FromHours(20));
        Assert.Equal([opening[0]], Told());
        Game.Ask(ApiHelper.MarkUniversalPopupIdSeen(Popups.Find(popup => popup.Type == opening[0])!.Id));
        Assert.Empty(Told());
        Ground.Clock.Turn(TimeSpan.FromHours(hoursLater));
        Assert.Equal([opening[1]], Told());
        // he needn't be told of what he has found
        Game.Ask(ApiHelper.YouthScoutPageUrl());
        Assert.Empty(Told());

        IEnumerable<string> Told() => Popups.Select(popup => popup.Type).Intersect(opening);
    }
}
