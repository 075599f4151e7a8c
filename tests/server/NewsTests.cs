namespace Vantrel.Server.Tests;

/// <summary>Tests that managers get each piece of news only once, and not all news at the same time.</summary>
public sealed class NewsTests : ManagerTests
{
    Club Club => OwnClub;

    List<NewsPopup> Popups => Game.Send(ApiHelper.GetPopups()).PopupList;

    [Fact]
    public void News_seen_in_a_popup_is_not_unread_in_the_inbox()
    {
        Game.Send(ApiHelper.GetNotifications(0));
        World.LeagueNews.NotifyPromoted(Club, 7);
        World.Notices.Add(Manager, "Somebody has bid more.");
        World.Commit();
        var promotion = Assert.Single(Popups, popup => popup.Type == PopupKind.LeagueChange);
        Assert.Equal(1, Game.Send(ApiHelper.MarkPopupSeen(promotion.Id)).CurrentUserData.NewNotificationCount);
        Assert.Equal(["Somebody has bid more."], AssistantSays());
        Assert.Equal(0, Game.Send(ApiHelper.GetNotifications(0)).CurrentUserData.NewNotificationCount);
        Assert.Empty(AssistantSays());

        IEnumerable<string> AssistantSays() =>
            Game.Send(ApiHelper.GetAssistantMessages()).Messages.Select(notice => notice.Message);
    }

    [Fact]
    public void Many_match_results_do_not_displace_other_notices_from_the_inbox()
    {
        const int DeletedId = 500_000_000;
        World.Notices.Add(Manager, "Bob Ray has given you 3 Glintcoins!", PageNames.Team);
        for (int match = 1; match <= 100; match++)
            World.Notices.Add(Manager, $"Match {match}", PageNames.MatchSummary, DeletedId + match);
        World.Commit();
        var kept = World.Notices.Of(Manager).ConvertAll(notice => notice.Message);
        Assert.Contains("Bob Ray has given you 3 Glintcoins!", kept);
        Assert.Equal(("Match 100", 50), (kept[0], kept.Count));
        foreach (string page in new[] { PageNames.AllianceMatchDay, PageNames.FantasyDay })
            World.Notices.Add(Manager, "A day of old", page, DeletedId);
        World.Commit();
        Assert.All(Game.Send(ApiHelper.GetNotifications(0)).Notifications, notice => Assert.Equal("", notice.PageName));
    }

    [Fact]
    public void Full_inbox_drops_read_notices_before_unread_ones()
    {
        string[] pages = [PageNames.Team, PageNames.Stadium, PageNames.Scout, PageNames.League, PageNames.Player];
        for (int old = 0; old < 50; old++)
            World.Notices.Add(Manager, "Old", pages[old % pages.Length]);
        World.Commit();
        Game.Send(ApiHelper.GetNotifications(0));
        for (int match = 1; match <= 20; match++)
            World.Notices.Add(Manager, $"Match {match}", PageNames.MatchSummary);
        World.Commit();
        Assert.Equal(20, World.Notices.CountNew(Manager));
    }

    [Fact]
    public void Visiting_a_cups_page_marks_its_notices_as_read()
    {
        string[] cups =
        [
            PageNames.ChallengerCup,
            PageNames.YouthCup,
            PageNames.IndependenceCup,
            PageNames.FantasyLeague,
            PageNames.AllianceCup,
        ];
        foreach (string page in cups)
            World.Notices.Add(Manager, "We are in it!", page);
        World.Commit();
        Game.Send(ApiHelper.GetChallengerCup());
        Game.Send(ApiHelper.GetYouthCupPage());
        Game.Send(ApiHelper.GetIndependenceCupData(-1));
        Game.Send(ApiHelper.GetFantasyMatchDays());
        Game.Send(ApiHelper.GetAllianceCup());
        Assert.Equal([], World.Notices.NewOf(Manager).Select(notice => notice.Page).Intersect(cups));
    }

    [Theory]
    [InlineData(0, ApiIdentity.AppVersion)]
    [InlineData(ApiIdentity.AppVersion - 1, ApiIdentity.AppVersion, PopupKind.UpdateInstalled)]
    [InlineData(ApiIdentity.AppVersion - 1, ApiIdentity.AppVersion - 1, PopupKind.UpdateAvailable)]
    public void New_version_is_announced_only_once(int known, int build, params string[] expected)
    {
        World.Managers.Edit(Manager).News.Version = known;
        for (int visit = 0; visit < 2; visit++)
            ReleaseNotes.AddVersionPopup(World, Manager, build);
        World.Commit();
        Assert.Equal(
            expected,
            Popups.Select(popup => popup.Type).Intersect([PopupKind.UpdateInstalled, PopupKind.UpdateAvailable])
        );
    }

    [Fact]
    public void Updated_game_no_longer_asks_for_the_update()
    {
        World.Managers.Edit(Manager).News.Version = ApiIdentity.AppVersion - 1;
        ReleaseNotes.AddVersionPopup(World, Manager, ApiIdentity.AppVersion - 1);
        ReleaseNotes.AddVersionPopup(World, Manager, ApiIdentity.AppVersion);
        World.Commit();
        Assert.Equal(
            [PopupKind.UpdateInstalled],
            Popups.Select(popup => popup.Type).Intersect([PopupKind.UpdateInstalled, PopupKind.UpdateAvailable])
        );
    }

    [Fact]
    public void Inbox_keeps_only_the_latest_of_several_promotions()
    {
        Game.Send(ApiHelper.GetNotifications(0));
        World.LeagueNews.NotifyPromoted(Club, 7);
        World.LeagueNews.NotifyPromoted(Club, 6);
        World.Commit();
        Assert.Equal("Promoted! We now play in Division VI.", Assert.Single(World.Notices.NewOf(Manager)).Message);
    }

    /// <param name="hoursLater">Negative if the machine's clock was ahead and has been corrected.</param>
    [Theory]
    [InlineData(1), InlineData(-1000)]
    public void New_features_are_announced_one_at_a_time_with_a_pause(int hoursLater)
    {
        string[] features = [PopupKind.AuctionsUnlocked, PopupKind.YouthScout];
        World.Reputations.Earn(Manager, Reputations.PointsOf(4) - Manager.Reputation, "A good day");
        World.Commit();
        Assert.Equal([features[0]], GetIntroducedFeatures());
        // the second feature isn't announced until the manager has seen the first announcement
        TestServer.Clock.Advance(TimeSpan.FromHours(20));
        Assert.Equal([features[0]], GetIntroducedFeatures());
        Game.Send(ApiHelper.MarkPopupSeen(Popups.Find(popup => popup.Type == features[0])!.Id));
        Assert.Empty(GetIntroducedFeatures());
        TestServer.Clock.Advance(TimeSpan.FromHours(hoursLater));
        Assert.Equal([features[1]], GetIntroducedFeatures());
        // a feature that the manager has already found needs no announcement
        Game.Send(ApiHelper.GetScoutingAtHome());
        Assert.Empty(GetIntroducedFeatures());

        IEnumerable<string> GetIntroducedFeatures() => Popups.Select(popup => popup.Type).Intersect(features);
    }
}
