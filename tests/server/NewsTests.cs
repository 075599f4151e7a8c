namespace Vantrel.Server.Tests;

/// <summary>Tests that managers get each piece of news only once, and not all news at the same time.</summary>
public sealed class NewsTests : ManagerTests
{
    Club Club => OwnClub;

    List<NewsPopup> Popups => Game.Send(ApiHelper.GetPopups()).PopupList;

    /// <summary>Opening the inbox marks all notices in it as read.</summary>
    NotificationPage OpenInbox() => Game.Send(ApiHelper.GetNotifications(0));

    [Fact]
    public void News_seen_in_a_popup_is_not_unread_in_the_inbox()
    {
        OpenInbox();
        ChangeWorld(() =>
        {
            World.LeagueNews.RewardPromotion(Club, 7);
            World.Notices.Add(Manager, "Somebody has bid more.");
        });

        var promotion = Assert.Single(Popups, popup => popup.Type == PopupKind.LeagueChange);
        var response = Game.Send(ApiHelper.MarkPopupSeen(promotion.Id));

        Assert.Equal(1, response.CurrentUserData.NewNotificationCount);
        Assert.Equal(["Somebody has bid more."], GetAssistantMessages());
        Assert.Equal(0, OpenInbox().CurrentUserData.NewNotificationCount);
        Assert.Empty(GetAssistantMessages());

        IEnumerable<string> GetAssistantMessages() =>
            Game.Send(ApiHelper.GetAssistantMessages()).Messages.Select(notice => notice.Message);
    }

    [Fact]
    public void Many_match_results_do_not_displace_other_notices_from_the_inbox()
    {
        ChangeWorld(() =>
        {
            World.Notices.Add(Manager, "Bob Ray has given you 3 Glintcoins!", PageNames.Team);
            for (int match = 1; match <= 100; match++)
                World.Notices.Add(Manager, $"Match {match}", PageNames.MatchSummary, match);
        });

        var notices = World.Notices.NoticesOf(Manager);
        Assert.Equal(50, notices.Count);
        Assert.Equal("Match 100", notices[0].Message);
        Assert.Contains(notices, notice => notice.Message == "Bob Ray has given you 3 Glintcoins!");
    }

    [Fact]
    public void Notices_do_not_link_to_deleted_matches()
    {
        const int DeletedId = 500_000_000;
        ChangeWorld(() =>
        {
            foreach (string page in new[] { PageNames.MatchSummary, PageNames.AllianceMatchDay, PageNames.FantasyDay })
                World.Notices.Add(Manager, "A day of old", page, DeletedId);
        });

        var notices = OpenInbox().Notifications.FindAll(notice => notice.Message == "A day of old");
        Assert.Equal(3, notices.Count);
        Assert.All(notices, notice => Assert.Equal("", notice.PageName));
    }

    [Fact]
    public void Full_inbox_drops_read_notices_before_unread_ones()
    {
        const int InboxSize = 50;
        const int NewNotices = 20;
        string[] pages = [PageNames.Team, PageNames.Stadium, PageNames.Scout, PageNames.League, PageNames.Player];
        ChangeWorld(() =>
        {
            for (int i = 0; i < InboxSize; i++)
                World.Notices.Add(Manager, "Old", pages[i % pages.Length]);
        });
        OpenInbox();

        ChangeWorld(() =>
        {
            for (int match = 1; match <= NewNotices; match++)
                World.Notices.Add(Manager, $"Match {match}", PageNames.MatchSummary);
        });

        Assert.Equal(NewNotices, World.Notices.CountNew(Manager));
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
        ChangeWorld(() =>
        {
            foreach (string page in cups)
                World.Notices.Add(Manager, "We are in it!", page);
        });
        Assert.Equal(cups.Order(), GetCupsWithUnreadNotices().Order());

        Game.Send(ApiHelper.GetChallengerCup());
        Game.Send(ApiHelper.GetYouthCupPage());
        Game.Send(ApiHelper.GetIndependenceCupData(-1));
        Game.Send(ApiHelper.GetFantasyMatchDays());
        Game.Send(ApiHelper.GetAllianceCup());
        Assert.Empty(GetCupsWithUnreadNotices());

        IEnumerable<string> GetCupsWithUnreadNotices() =>
            World.Notices.NewOf(Manager).Select(notice => notice.Page).Intersect(cups);
    }

    [Fact]
    public void Visiting_the_classic_page_of_the_alliance_cup_marks_its_notices_as_read()
    {
        ChangeWorld(() => World.Notices.Add(Manager, "We are in it!", PageNames.AllianceCup));
        Game.Send(ApiHelper.GetAllianceCupOverview());
        Assert.DoesNotContain(World.Notices.NewOf(Manager), notice => notice.Page == PageNames.AllianceCup);
    }

    const int ThisVersion = ApiIdentity.AppVersion;
    const int VersionBefore = ApiIdentity.AppVersion - 1;

    IEnumerable<string> GetUpdatePopups() =>
        Popups.Select(popup => popup.Type).Intersect([PopupKind.UpdateInstalled, PopupKind.UpdateAvailable]);

    /// <param name="knownVersion">The latest version that the manager has heard of, or 0 for a new manager.</param>
    /// <param name="versionOfGame">The version of the manager's game. The server has the latest one.</param>
    [Theory]
    [InlineData(0, ThisVersion)]
    [InlineData(VersionBefore, ThisVersion, PopupKind.UpdateInstalled)]
    [InlineData(VersionBefore, VersionBefore, PopupKind.UpdateAvailable)]
    public void New_version_is_announced_only_once(int knownVersion, int versionOfGame, params string[] popups)
    {
        World.Managers.Edit(Manager).News.Version = knownVersion;
        for (int visit = 0; visit < 2; visit++)
            ReleaseNotes.AddVersionPopup(World, Manager, versionOfGame);
        World.Commit();

        Assert.Equal(popups, GetUpdatePopups());
    }

    [Fact]
    public void Updated_game_no_longer_asks_for_the_update()
    {
        World.Managers.Edit(Manager).News.Version = VersionBefore;
        ReleaseNotes.AddVersionPopup(World, Manager, VersionBefore);
        ReleaseNotes.AddVersionPopup(World, Manager, ThisVersion);
        World.Commit();

        Assert.Equal([PopupKind.UpdateInstalled], GetUpdatePopups());
    }

    [Fact]
    public void Inbox_keeps_only_the_latest_of_several_promotions()
    {
        OpenInbox();
        ChangeWorld(() =>
        {
            World.LeagueNews.RewardPromotion(Club, 7);
            World.LeagueNews.RewardPromotion(Club, 6);
        });

        var notice = Assert.Single(World.Notices.NewOf(Manager));
        Assert.Equal("Promoted! We now play in Division VI.", notice.Message);
    }

    /// <param name="hoursLater">Negative if the machine's clock was ahead and has been corrected.</param>
    [Theory]
    [InlineData(1), InlineData(-1000)]
    public void New_features_are_announced_one_at_a_time_with_a_pause(int hoursLater)
    {
        string[] features = [PopupKind.AuctionsUnlocked, PopupKind.YouthScout];
        // this manager level unlocks both features
        ChangeWorld(() => World.Reputations.Earn(Manager, Reputations.PointsOf(4) - Manager.Reputation, "A good day"));
        Assert.Equal([features[0]], GetAnnouncedFeatures());

        // the second feature isn't announced until the manager has seen the first announcement
        TestServer.Clock.Advance(TimeSpan.FromHours(20));
        Assert.Equal([features[0]], GetAnnouncedFeatures());
        Game.Send(ApiHelper.MarkPopupSeen(Popups.Find(popup => popup.Type == features[0])!.Id));
        Assert.Empty(GetAnnouncedFeatures());

        TestServer.Clock.Advance(TimeSpan.FromHours(hoursLater));
        Assert.Equal([features[1]], GetAnnouncedFeatures());

        // a feature that the manager has already found needs no announcement
        Game.Send(ApiHelper.GetScoutingAtHome());
        Assert.Empty(GetAnnouncedFeatures());

        IEnumerable<string> GetAnnouncedFeatures() => Popups.Select(popup => popup.Type).Intersect(features);
    }
}
