namespace Vantrel.Server.Tests;

/// <summary>Tests that managers get each piece of news only once, and not all news at the same time.</summary>
public sealed class NewsTests : ManagerTests
{
    Club Club => OwnClub;

    List<NewsPopup> Popups => Game.Send(ApiHelper.GetPopups()).PopupList;

    /// <summary>Opening the inbox marks all notices in it as read.</summary>
    NotificationPage OpenInbox() => Game.Send(ApiHelper.GetNotifications(offset: 0));

    [Fact]
    public void News_seen_in_a_popup_is_not_unread_in_the_inbox()
    {
        const string OtherNews = "Somebody has bid more.";
        OpenInbox(); // so that only later notices are new
        ChangeWorld(() =>
        {
            World.LeagueNews.RewardPromotion(Club, division: 7);
            World.Notices.Add(Manager, OtherNews);
        });
        Assert.Equal(2, World.Notices.CountNew(Manager));

        var promotion = Assert.Single(Popups, popup => popup.Type == PopupKind.LeagueChange);
        var response = Game.Send(ApiHelper.MarkPopupSeen(promotion.Id));

        Assert.Equal(1, response.CurrentUserData.NewNotificationCount);
        var unreadNotice = Assert.Single(World.Notices.NewOf(Manager));
        Assert.Equal(OtherNews, unreadNotice.Message);
    }

    [Fact]
    public void Each_feature_is_introduced_only_once()
    {
        ChangeWorld(() => World.Popups.IntroduceFeature(Manager, PopupKind.YouthCup));
        var introduction = Assert.Single(Popups, popup => popup.Type == PopupKind.YouthCup);
        Game.Send(ApiHelper.MarkPopupSeen(introduction.Id));

        ChangeWorld(() => World.Popups.IntroduceFeature(Manager, PopupKind.YouthCup));
        TestServer.Advance(TimeSpan.FromHours(1)); // introductions follow each other slowly

        Assert.DoesNotContain(Popups, popup => popup.Type == PopupKind.YouthCup);
    }

    /// <summary>The assistant on the home page tells the manager all news that is unread in the inbox.</summary>
    [Fact]
    public void Assistant_tells_the_manager_about_notices_until_the_inbox_is_opened()
    {
        OpenInbox(); // so that only later notices are unread
        ChangeWorld(() => World.Notices.Add(Manager, "Somebody has bid more."));
        Assert.Equal(["Somebody has bid more."], GetAssistantMessages());

        Assert.Equal(0, OpenInbox().CurrentUserData.NewNotificationCount);
        Assert.Empty(GetAssistantMessages());

        IEnumerable<string> GetAssistantMessages() =>
            Game.Send(ApiHelper.GetAssistantMessages()).Messages.Select(notice => notice.Message);
    }

    [Fact]
    public void Many_match_results_do_not_displace_other_notices_from_the_inbox()
    {
        const int InboxSize = 50;
        const string Gift = "Bob Ray has given you 3 Glintcoins!";
        ChangeWorld(() =>
        {
            World.Notices.Add(Manager, Gift, PageNames.Team);
            for (int match = 1; match <= 2 * InboxSize; match++)
                World.Notices.Add(Manager, $"Match {match}", PageNames.MatchSummary, match);
        });

        var messages = World.Notices.NoticesOf(Manager).ConvertAll(notice => notice.Message);
        Assert.Equal(InboxSize, messages.Count);
        Assert.Equal("Match 100", messages[0]);
        Assert.Contains(Gift, messages);
    }

    [Fact]
    public void Notices_do_not_link_to_deleted_matches()
    {
        const int DeletedId = 500_000_000;
        string[] pagesOfMatches = [PageNames.MatchSummary, PageNames.AllianceMatchDay, PageNames.FantasyDay];
        ChangeWorld(() =>
        {
            foreach (string page in pagesOfMatches)
                World.Notices.Add(Manager, "A day of old", page, DeletedId);
        });

        var notices = OpenInbox().Notifications.FindAll(notice => notice.Message == "A day of old");
        Assert.Equal(["", "", ""], notices.Select(notice => notice.PageName));
    }

    [Fact]
    public void Full_inbox_drops_read_notices_before_unread_ones()
    {
        const int NewNotices = 20;
        FillInbox();
        OpenInbox();
        Assert.Equal(0, World.Notices.CountNew(Manager));

        ChangeWorld(() =>
        {
            for (int match = 1; match <= NewNotices; match++)
                World.Notices.Add(Manager, $"Match {match}", PageNames.MatchSummary);
        });

        Assert.Equal(NewNotices, World.Notices.CountNew(Manager));
    }

    /// <summary>
    /// Fills the inbox with several kinds of notices, so that none is the most frequent one for long: of that kind, even
    /// unread notices are dropped.
    /// </summary>
    void FillInbox()
    {
        const int InboxSize = 50;
        string[] pages = [PageNames.Team, PageNames.Stadium, PageNames.Scout, PageNames.League, PageNames.Player];
        ChangeWorld(() =>
        {
            for (int i = 0; i < InboxSize; i++)
                World.Notices.Add(Manager, "Old", pages[i % pages.Length]);
        });
    }

    /// <summary>The page to which notices about a cup lead, and the request with which the game opens it.</summary>
    public static TheoryData<string, ApiRequest> CupPages =>
        new()
        {
            { PageNames.ChallengerCup, ApiHelper.GetChallengerCup() },
            { PageNames.YouthCup, ApiHelper.GetYouthCupPage() },
            { PageNames.IndependenceCup, ApiHelper.GetIndependenceCupData(-1) },
            { PageNames.FantasyLeague, ApiHelper.GetFantasyMatchDays() },
            { PageNames.AllianceCup, ApiHelper.GetAllianceCup() },
            // the cup's classic page
            { PageNames.AllianceCup, ApiHelper.GetAllianceCupOverview() },
        };

    [Theory, MemberData(nameof(CupPages))]
    public void Visiting_a_cups_page_marks_its_notices_as_read(string page, ApiRequest visit)
    {
        ChangeWorld(() => World.Notices.Add(Manager, "We are in it!", page));
        Assert.Contains(World.Notices.NewOf(Manager), notice => notice.Page == page);

        Game.Send(visit);

        Assert.DoesNotContain(World.Notices.NewOf(Manager), notice => notice.Page == page);
    }

    const int ThisVersion = ApiIdentity.AppVersion;
    const int VersionBefore = ApiIdentity.AppVersion - 1;

    IEnumerable<string> GetUpdatePopups() =>
        Popups.Select(popup => popup.Type).Intersect([PopupKind.UpdateInstalled, PopupKind.UpdateAvailable]);

    /// <summary>Checks for updates twice, as on each visit to the home page, and returns which popups about updates the manager has got.</summary>
    /// <param name="knownVersion">The latest version that the manager has heard of, or 0 for a new manager.</param>
    /// <param name="versionOfGame">The version of the manager's game. The server has the latest one.</param>
    IEnumerable<string> GetPopupsAfterTwoVisits(int knownVersion, int versionOfGame)
    {
        ChangeWorld(() => World.Managers.Edit(Manager).News.Version = knownVersion);
        CheckForUpdates(versionOfGame);
        CheckForUpdates(versionOfGame);
        return GetUpdatePopups();
    }

    void CheckForUpdates(int versionOfGame) =>
        ChangeWorld(() => ReleaseNotes.AddVersionPopup(World, Manager, versionOfGame));

    [Fact]
    public void New_manager_is_not_told_about_the_latest_version()
    {
        Assert.Empty(GetPopupsAfterTwoVisits(knownVersion: 0, versionOfGame: ThisVersion));
    }

    [Fact]
    public void Manager_is_told_once_that_the_game_has_been_updated()
    {
        var popups = GetPopupsAfterTwoVisits(knownVersion: VersionBefore, versionOfGame: ThisVersion);
        Assert.Equal([PopupKind.UpdateInstalled], popups);
    }

    [Fact]
    public void Manager_with_an_older_game_is_told_once_that_an_update_is_available()
    {
        var popups = GetPopupsAfterTwoVisits(knownVersion: VersionBefore, versionOfGame: VersionBefore);
        Assert.Equal([PopupKind.UpdateAvailable], popups);
    }

    [Fact]
    public void Updated_game_no_longer_asks_for_the_update()
    {
        ChangeWorld(() => World.Managers.Edit(Manager).News.Version = VersionBefore);
        CheckForUpdates(versionOfGame: VersionBefore);
        Assert.Equal([PopupKind.UpdateAvailable], GetUpdatePopups());

        CheckForUpdates(versionOfGame: ThisVersion);

        Assert.Equal([PopupKind.UpdateInstalled], GetUpdatePopups());
    }

    [Fact]
    public void Inbox_keeps_only_the_latest_of_several_promotions()
    {
        OpenInbox(); // so that only later notices are new
        ChangeWorld(() =>
        {
            World.LeagueNews.RewardPromotion(Club, division: 7);
            World.LeagueNews.RewardPromotion(Club, division: 6);
        });

        var notice = Assert.Single(World.Notices.NewOf(Manager));
        Assert.Equal("Promoted! We now play in Division VI.", notice.Message);
    }

    /// <summary>Lets the manager reach the level that unlocks both auctions and the youth scout.</summary>
    void UnlockAuctionsAndScout()
    {
        int missingPoints = Reputations.PointsOf(4) - Manager.Reputation;
        ChangeWorld(() => World.Reputations.Earn(Manager, missingPoints, "A good day"));
    }

    IEnumerable<string> GetAnnouncedFeatures() =>
        Popups.Select(popup => popup.Type).Intersect([PopupKind.AuctionsUnlocked, PopupKind.YouthScout]);

    void MarkFeatureSeen(string feature)
    {
        var popup = Popups.Find(popup => popup.Type == feature)!;
        Game.Send(ApiHelper.MarkPopupSeen(popup.Id));
    }

    /// <summary>Managers should get to know one new feature at a time.</summary>
    [Fact]
    public void Second_new_feature_is_not_announced_before_the_manager_has_seen_the_first()
    {
        UnlockAuctionsAndScout();
        Assert.Equal([PopupKind.AuctionsUnlocked], GetAnnouncedFeatures());

        TestServer.Clock.Advance(TimeSpan.FromDays(1));

        Assert.Equal([PopupKind.AuctionsUnlocked], GetAnnouncedFeatures());
    }

    /// <summary>The manager should have time to try the first feature.</summary>
    [Fact]
    public void Second_new_feature_is_announced_an_hour_after_the_first_was_seen()
    {
        UnlockAuctionsAndScout();
        MarkFeatureSeen(PopupKind.AuctionsUnlocked);
        Assert.Empty(GetAnnouncedFeatures());

        TestServer.Clock.Advance(TimeSpan.FromHours(1));

        Assert.Equal([PopupKind.YouthScout], GetAnnouncedFeatures());
    }

    /// <summary>
    /// The second feature is usually announced an hour after the first, but a clock that has been set back could need weeks
    /// to get there.
    /// </summary>
    [Fact]
    public void Second_new_feature_is_announced_at_once_if_the_clock_is_set_back()
    {
        UnlockAuctionsAndScout();
        MarkFeatureSeen(PopupKind.AuctionsUnlocked);
        Assert.Empty(GetAnnouncedFeatures());

        TestServer.Clock.ShiftSystemTime(TimeSpan.FromDays(-40));

        Assert.Equal([PopupKind.YouthScout], GetAnnouncedFeatures());
    }

    [Fact]
    public void Feature_that_the_manager_has_already_found_is_not_announced()
    {
        UnlockAuctionsAndScout();
        WaitUntilScoutIsAnnounced();

        VisitScout();

        Assert.Empty(GetAnnouncedFeatures());
    }

    void WaitUntilScoutIsAnnounced()
    {
        MarkFeatureSeen(PopupKind.AuctionsUnlocked);
        TestServer.Clock.Advance(TimeSpan.FromHours(1));
        Assert.Equal([PopupKind.YouthScout], GetAnnouncedFeatures());
    }

    void VisitScout() => Game.Send(ApiHelper.GetScoutingAtHome());
}
