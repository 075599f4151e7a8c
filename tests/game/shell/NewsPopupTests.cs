using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests the popups with the server's news, for a manager whose home page is open.</summary>
public sealed class NewsPopupTests : ClubTests
{
    /// <summary>An hour in real seconds.</summary>
    const int Hour = 3600;

    public NewsPopupTests() => Driver.See("Play now");

    /// <summary>Changes the manager on the server, and opens the home page, which then shows the news.</summary>
    void ChangeAndGoHome(Action<Manager> change)
    {
        ChangeWorld(() => change(World.Managers.Edit(Manager)));
        Go(new ToHome());
    }

    void ReachLevel(Manager manager, int level)
    {
        int missingReputation = Reputations.PointsOf(level) - manager.Reputation;
        World.Reputations.Earn(manager, missingReputation, "Test");
    }

    /// <summary>Opens a page, and presses a key there, so that the game knows that the manager is looking.</summary>
    void OpenAndUse(Route page)
    {
        Go(page);
        Driver.Settle();
        Driver.Press(Key.Tab);
    }

    /// <summary>Lets some seconds pass, in which a popup with this text would appear.</summary>
    void ExpectNoPopup(string text)
    {
        Driver.Wait(3);
        Assert.False(Driver.Shows(text));
    }

    void WaitUntilAllNewsIsRead() => WaitForPush(() => !World.PopupQueue.Any());

    /// <summary>Popups that come together are combined into one.</summary>
    [Fact]
    public void Level_up_popup_lists_new_features_and_completed_steps()
    {
        const string FeatureOfLevel3 = "Gym";

        ChangeAndGoHome(manager =>
        {
            World.Popups.Add(manager, PopupKind.ChecklistItemDone, text: "Bid for a player");
            ReachLevel(manager, 3);
        });

        Driver.See("Level 3 Manager");
        Driver.See(FeatureOfLevel3);
        Driver.See("Bid for a player");
    }

    [Fact]
    public void News_of_a_kind_that_only_newer_games_know_is_skipped()
    {
        ChangeAndGoHome(manager =>
        {
            World.Popups.Add(manager, "KIND_OF_NEWER_GAMES", value: 1);
            ReachLevel(manager, 2);
        });

        Driver.See("Level 2 Manager");
    }

    [Fact]
    public void Level_up_popup_that_was_not_closed_returns_after_a_restart()
    {
        ChangeAndGoHome(manager => ReachLevel(manager, 3));
        Driver.See("Level 3 Manager");

        RestartGame();

        Driver.See("Level 3 Manager");
    }

    [Fact]
    public void Closed_level_up_popup_does_not_return()
    {
        ChangeAndGoHome(manager => ReachLevel(manager, 3));
        Driver.See("Level 3 Manager");
        Driver.Press(Key.Escape);
        Driver.DontSee("Level up!");
        WaitUntilAllNewsIsRead();

        Driver.Tap("Home");

        ExpectNoPopup("Level up!");
    }

    /// <summary>One popup at a time is enough. The offer waits until the manager comes to the home page again.</summary>
    [Fact]
    public void Offer_is_not_shown_right_after_other_news()
    {
        const string Offer = "Try it for free!";
        ChangeAndGoHome(manager =>
        {
            ReachLevel(manager, 2);
            World.Popups.Add(manager, PopupKind.FormRefreshTrial, text: Offer);
        });

        Driver.Tap("Great!"); // closes the popup about the new level
        Driver.DontSee("Level up!");
        ExpectNoPopup(Offer);

        Go(new ToSquad());
        Driver.Settle();
        Go(new ToHome());
        Driver.See(Offer);
    }

    /// <summary>News waits while the manager is looking at another window.</summary>
    [Fact]
    public void Manager_who_returns_from_another_window_sees_only_the_latest_level()
    {
        IsAway = true;
        ChangeAndGoHome(manager => ReachLevel(manager, 2));
        ExpectNoPopup("Level up!");
        ChangeAndGoHome(manager => ReachLevel(manager, 3));
        ExpectNoPopup("Level up!");

        IsAway = false;
        Driver.See("Level 3 Manager");

        CloseLevelUpPopup();
        WaitUntilAllNewsIsRead();
        ExpectNoPopup("Level up!");
    }

    void CloseLevelUpPopup()
    {
        Driver.Tap("Great!");
        Driver.DontSee("Level up!");
    }

    [Fact]
    public void Level_up_popup_waits_until_the_manager_opens_another_page()
    {
        OpenAndUse(new ToGameManual());

        ChangeWorld(() => ReachLevel(Manager, 2));
        Driver.WaitUntil(() => Game.Manager.NewsPopupCount == 1);
        ExpectNoPopup("Level up!");

        Go(new ToSquad());
        Driver.See("Level up!");
    }

    /// <summary>A promotion can't wait, because the manager may be watching the end of the season. A new level can.</summary>
    [Fact]
    public void Promotion_is_celebrated_on_the_open_page_before_the_new_level()
    {
        JoinLeague();
        OpenAndUse(new ToLeague());

        ChangeWorld(() =>
        {
            ReachLevel(Manager, 2);
            World.LeagueNews.RewardPromotion(OwnClub, division: 6);
        });
        Driver.See("Welcome to Division VI");
        Assert.False(Driver.Shows("Level up!"));

        Driver.Tap("Let's go!");
        Driver.DontSee("Welcome to Division VI");
        Assert.IsType<ToLeague>(Game.Page!.Route);

        Go(new ToHome());
        Driver.See("Level up!");
    }

    [Theory]
    [InlineData(PopupKind.ChecklistItemDone)]
    [InlineData(PopupKind.PreparationDone)]
    public void Completed_task_is_praised_at_once_on_any_page(string kind)
    {
        OpenAndUse(new ToGameManual());

        ChangeWorld(() => World.Popups.Add(Manager, kind, text: "Bid for a player"));

        Driver.See("Bid for a player");
    }

    /// <summary>A completed task is praised at once. A new level is celebrated only on the next page.</summary>
    [Theory]
    [InlineData(PopupKind.ChecklistItemDone)]
    [InlineData(PopupKind.PreparationDone)]
    public void Level_up_popup_does_not_repeat_a_task_that_has_been_praised(string kind)
    {
        OpenAndUse(new ToGameManual());
        ReachLevelByCompletingTask(kind, "Bid for a player");
        Driver.See("Bid for a player");

        Driver.Tap("Home");

        Driver.See("Level up!");
        Assert.False(Driver.Shows("Bid for a player"));
    }

    void ReachLevelByCompletingTask(string kind, string task) =>
        ChangeWorld(() =>
        {
            World.Popups.Add(Manager, kind, text: task);
            ReachLevel(Manager, 2);
        });

    [Fact]
    public void News_that_arrives_while_a_popup_is_open_is_shown_next()
    {
        ChangeAndGoHome(manager => ReachLevel(manager, 2));
        Driver.See("Level up!");

        ChangeWorld(() => World.Popups.Add(Manager, PopupKind.ChecklistItemDone, text: "Train your players"));

        Driver.Tap("Great!");
        Driver.See("Train your players");
    }

    /// <summary>The first popup fails because its link can't be opened.</summary>
    [Fact]
    public void News_popup_that_fails_is_skipped_and_the_next_one_appears()
    {
        UseMachineWithoutBrowser();
        ChangeAndGoHome(manager =>
        {
            AnnounceWithLink(manager, "First news");
            World.Popups.Add(manager, PopupKind.ChecklistItemDone, text: "Second news");
        });
        Driver.See("First news");

        Driver.Tap("Read more"); // the link

        Driver.See("Second news");
        Assert.Equal("There is no browser", Assert.Single(Driver.ToleratedErrors!).Message);
        WaitUntilAllNewsIsRead();
    }

    void UseMachineWithoutBrowser()
    {
        LacksBrowser = true;
        Driver.ToleratedErrors = []; // collects the error, which would otherwise fail the test
    }

    void AnnounceWithLink(Manager manager, string text) =>
        World.Popups.Add(manager, PopupKind.Announcement, text: text).Link = "https://vantrel.example/more";

    /// <summary>Otherwise, the manager couldn't press anything on the page any more.</summary>
    [Fact]
    public void Popup_that_cannot_be_built_leaves_nothing_over_the_page()
    {
        Driver.ToleratedErrors = []; // collects the popup's error, which would otherwise fail the test

        var news = ShowNewsThatCannotBeBuilt();

        Driver.WaitUntil(() => news.RootView.IsDestroyed);
        Assert.IsType<FormatException>(Assert.Single(Driver.ToleratedErrors));
        Assert.Empty(Game.PopupLayer.Children);
    }

    FailingNewsController ShowNewsThatCannotBeBuilt()
    {
        var controller = new FailingNewsController();
        Driver.Screen.RunGuarded(() =>
        {
            controller.Initialize(Game, new ToNewsPopups());
            Game.PopupLayer.Add(controller.RootView);
            controller.Start();
        });
        return controller;
    }

    sealed class FailingNewsController : NewsControllerBase<ToNewsPopups>
    {
        protected override Task ShowNews() => View.Show(new FailingPopup());
    }

    sealed class FailingPopup : PopupView
    {
        protected override Node Build() => throw new FormatException();
    }

    /// <summary>As soon as the server is back, the game tells it which news the manager has read.</summary>
    [Fact]
    public void News_read_while_the_server_was_offline_is_not_repeated()
    {
        ChangeAndGoHome(manager => ReachLevel(manager, 2));
        Driver.See("Level up!");
        StopServer();
        WaitForPush(() => Game.Server.IsDisconnected);
        CloseLevelUpPopup();

        StartServer();
        WaitUntilAllNewsIsRead();
        Go(new ToHome());

        ExpectNoPopup("Level up!");
    }

    [Fact]
    public void Borrowed_player_can_be_put_into_the_lineup_from_the_popup()
    {
        SaveLineup();
        int playerId = BorrowGoodPlayer();
        Go(new ToHome());
        Driver.See("Here to help!");

        Driver.Tap("Welcome him");
        Driver.Tap("Play him");
        Driver.See("is in the side!");

        var savedLineup = ReadWorld(() => Assert.Single(World.SavedLineups));
        Assert.Contains(savedLineup.First.BattingPositions, position => position.PlayerId == playerId);
    }

    void SaveLineup()
    {
        var lineup = AutoLineup.Choose(World.SquadOf(OwnClub));
        ChangeWorld(() => World.Lineups.Save(OwnClub, matchId: 0, Lineups.Usual, lineup, lineup.Copy()));
    }

    /// <summary>Borrows a player from another club for a day, and makes him better than the club's own.</summary>
    /// <returns>The player's ID.</returns>
    int BorrowGoodPlayer()
    {
        var player = World.Cricketers.First(player => World.Loans.WhyNotLend(player, OwnClub) == "");
        ChangeWorld(() =>
        {
            World.Loans.Lend(player, OwnClub, World.Now + WorldClock.Day);
            World.Cricketers.Edit(player).ScaleSkills(20);
        });
        return player.Id;
    }

    [Fact]
    public void Tap_skips_the_animation_that_introduces_a_bought_player()
    {
        ChangeAndGoHome(manager => World.Popups.Add(manager, PopupKind.AuctionWon, OwnClub.PlayerIds[0]));
        Driver.See("He's yours!");
        var player = WaitForHiddenPlayer();

        Driver.Tap(player);

        Assert.Equal(1, player.Alpha);
        Driver.See("Welcome him");
    }

    /// <summary>Waits until the popup can be tapped, and returns its part about the player, which isn't visible yet.</summary>
    Node WaitForHiddenPlayer()
    {
        Driver.Wait(.6);
        var player = Game.PopupLayer.FindDeep<PlayerLine>()!.Parent!;
        Assert.Equal(0, player.Alpha);
        return player;
    }

    [Fact]
    public void News_about_an_update_stays_open_while_the_browser_is_used()
    {
        const string News = "Something new is here!";
        Game.Preferences.SetString("website", "https://vantrel.example");
        ChangeAndGoHome(manager => World.Popups.Add(manager, PopupKind.UpdateAvailable, text: News));
        Driver.See(News);

        Driver.Tap("Update");
        Assert.Equal("vantrel.example", Assert.Single(OpenedWebPages).Host);
        Driver.Settle();
        Driver.See(News);

        Driver.Tap("Later");
        Driver.DontSee(News);
    }

    [Fact]
    public void Glintcoins_for_match_preparation_fly_to_the_purse_and_are_explained()
    {
        EarnGlintcoinsForPreparation(3);

        Driver.See("+3");
        Driver.See("Congratulations, you've earned 3 Glintcoins!");
        Assert.Equal(Game.Manager.Glintcoins, Game.Frame!.PurseOf(Look.Currency.Glintcoins).Value);
    }

    void EarnGlintcoinsForPreparation(int glintcoins) =>
        ChangeAndGoHome(manager =>
        {
            manager.Glintcoins += glintcoins;
            World.Popups.Add(manager, PopupKind.PreparationDone, glintcoins, "Your club is ready");
        });

    /// <summary>An explanation follows when all Glintcoins have arrived in the purse, unless the page has closed.</summary>
    [Fact]
    public void Flying_Glintcoins_are_not_explained_if_the_manager_opens_a_match()
    {
        EarnGlintcoinsForPreparation(3);
        WaitUntilFirstGlintcoinArrives();

        Game.Go(new ToLiveMatch(Id: 0));

        ExpectNoPopup("Congratulations, you've earned 3 Glintcoins!");
    }

    /// <summary>Waits until the first of the Glintcoins that fly to the purse has arrived there.</summary>
    void WaitUntilFirstGlintcoinArrives()
    {
        var purse = Game.Frame!.PurseOf(Look.Currency.Glintcoins);
        double oldBalance = purse.Value;
        Driver.WaitUntil(() => purse.Value > oldBalance);
        Assert.True(purse.Value < Game.Manager.Glintcoins, "All Glintcoins have arrived at once");
    }

    /// <summary>Managers get a reward on the first login of each day.</summary>
    [Fact]
    public void Daily_reward_flies_to_the_purse()
    {
        const int RewardOfFirstDay = 10_000;
        long oldMoney = Game.Manager.Money;
        ChangeAndGoHome(BeginNewDay);
        Driver.See("Today's reward");
        var purse = FindPurseAboveReward();

        Driver.Tap("Collect");
        Assert.Equal(oldMoney, purse.Value);
        Driver.WaitUntil(() => purse.Value == oldMoney + RewardOfFirstDay);

        Driver.DontSee("Today's reward");
        Assert.Equal(oldMoney + RewardOfFirstDay, Game.Manager.Money);
    }

    /// <summary>Finds the purse that shows the club's money above the daily reward.</summary>
    Look.Purse FindPurseAboveReward() =>
        Game.FindDeep<DailyRewardView>()!.FindDeep<Look.RewardPurses>()!.PurseOf(Look.Currency.Money);

    /// <summary>Lets the manager's last login be on the day before, so that today's reward is due.</summary>
    static void BeginNewDay(Manager manager) => manager.Logins.LastDay--;

    /// <summary>Collects the reward of a new day, and returns home some minutes later.</summary>
    void ReturnAfterDailyReward()
    {
        ChangeAndGoHome(BeginNewDay);
        Driver.Tap("Collect");
        Driver.DontSee("Today's reward");
        ClosePopups();
        Driver.WaitUntil(() => World.Popups.DuePopupsOf(Manager).Count == 0);

        AdvanceWorld(TimeSpan.FromMinutes(11));
        Go(new ToHome());
    }

    [Fact]
    public void Free_power_up_is_offered_some_minutes_after_the_daily_reward()
    {
        ReturnAfterDailyReward();

        Driver.See("Today's power-up");
    }

    [Fact]
    public void Manager_who_postpones_the_free_power_up_learns_where_to_find_it()
    {
        ReturnAfterDailyReward();
        Driver.See("Today's power-up");

        Driver.Tap("Later");

        Driver.See("You can open your power-ups in the shop at any time before they expire!");
    }

    [Fact]
    public void Todays_power_up_opens_as_soon_as_the_manager_takes_it()
    {
        Game.SeenHints.Add(RewardLessons.PowerUps.Key); // explains how to open one
        ChangeWorld(() => World.Popups.Add(Manager, PopupKind.PowerUp));
        Go(new ToHome());

        Driver.Tap("Take it");

        Driver.See("You found");
    }

    /// <summary>The reward for the third day in a row contains 25,000.</summary>
    [Fact]
    public void Sponsor_video_increases_the_money_of_the_daily_reward_by_half()
    {
        long oldMoney = Game.Manager.Money;
        OpenRewardOfThirdDay();
        Driver.WaitUntil(() => Game.Manager.Money == oldMoney + 25_000);

        WatchSponsorVideo();

        var purse = FindPurseAboveReward();
        Driver.WaitUntil(() => purse.Value == oldMoney + 37_500);
        Assert.Equal(oldMoney + 37_500, Game.Manager.Money);
    }

    /// <summary>The reward for the third day in a row also contains 60 points of talent for the youth scout.</summary>
    [Fact]
    public void Sponsor_video_increases_the_talent_points_of_the_daily_reward_by_half()
    {
        const int TalentWithVideo = 90;
        OpenRewardOfThirdDay();

        WatchSponsorVideo();

        Driver.See($"{TalentWithVideo}/1000");
        Assert.Equal(TalentWithVideo, Manager.Scouting.Common.Talent);
    }

    /// <summary>Watches the video that the popup with the reward offers, until it closes itself.</summary>
    void WatchSponsorVideo()
    {
        Driver.Tap("Half as much again");
        Driver.See("Our sponsor");
        Driver.DontSee("Our sponsor");
        Assert.NotNull(Game.FindDeep<DailyRewardView>());
    }

    void OpenRewardOfThirdDay()
    {
        ChangeAndGoHome(manager =>
        {
            BeginNewDay(manager);
            manager.Logins.DaysInARow = 2;
            manager.Reputation = Reputations.PointsOf(Sponsors.MinLevel);
        });
        Driver.See("Day 3");
    }

    [Fact]
    public void Daily_reward_mentions_that_members_get_twice_as_much()
    {
        ChangeAndGoHome(manager =>
        {
            BeginNewDay(manager);
            manager.Reputation = Reputations.PointsOf(Sponsors.MinLevel);
        });

        Driver.See("Members get twice as much");
    }

    /// <summary>If the club's match ends within seconds, other news waits until the manager has seen the result.</summary>
    [Fact]
    public void Result_of_a_match_about_to_end_is_shown_before_other_news()
    {
        JoinLeague();
        var match = ReadWorld(FindNextMatch);
        AdvanceToLastSecondsOf(match);
        Driver.See("Live now");

        ChangeAndGoHome(manager => ReachLevel(manager, 2));
        ExpectNoPopup("Level up!");

        AdvanceToEndOf(match);
        Go(new ToHome());
        Driver.See("in the table"); // the result, and the club's new place
        Driver.Tap("OK");
        Driver.See("Level up!");
    }

    void AdvanceToEndOf(ClubMatch match)
    {
        while (match.Status != MatchStatus.Ended)
            AdvanceWorld(TimeSpan.FromSeconds(10));
    }

    ClubMatch FindNextMatch()
    {
        var futureMatches = World.MatchesOf(OwnClub.Id).Where(match => match.Status == MatchStatus.Future);
        return futureMatches.MinBy(match => match.StartsAt)!;
    }

    void AdvanceToLastSecondsOf(ClubMatch match)
    {
        const int MatchSeconds = 300;
        const int SecondsLeft = 20;
        AdvanceWorld(TimeSpan.FromSeconds(World.Clock.SecondsTo(match.StartsAt) + MatchSeconds - SecondsLeft));
    }

    /// <summary>Lets the manager return after being away for long enough to miss some news.</summary>
    void ReturnAfterAbsence(Action<Manager> addMissedNews) =>
        ChangeAndGoHome(manager =>
        {
            manager.SeenAt -= Hour;
            addMissedNews(manager);
        });

    /// <summary>The manager has missed a promotion, a season without one, and a new level.</summary>
    [Fact]
    public void News_from_the_managers_absence_is_combined_into_one_popup()
    {
        ReturnAfterAbsence(manager =>
        {
            World.LeagueNews.RewardPromotion(OwnClub, division: 6);
            World.LeagueNews.NotifyNotPromoted(OwnClub, place: 5);
            World.Popups.Add(manager, PopupKind.LevelUp, value: 2);
        });

        Driver.See("While you were away");
        Driver.See("Welcome to Division VI");
        Driver.See("Another try");
        Driver.See("You reached level 2");
    }

    /// <summary>A manager who returns after some time sees all missed news in a single popup.</summary>
    [Fact]
    public void Combined_news_counts_as_read_once_its_popup_is_closed()
    {
        ReturnAfterAbsence(manager =>
        {
            World.LeagueNews.RewardPromotion(OwnClub, division: 6);
            World.Popups.Add(manager, PopupKind.LevelUp, value: 2);
        });
        Assert.Contains(World.PopupQueue, IsMissedNews);

        Driver.Tap("To the league"); // closes the popup, and opens the page of the league

        Driver.DontSee("While you were away");
        Driver.WaitUntil(() => !World.PopupQueue.Any(IsMissedNews));
    }

    static bool IsMissedNews(QueuedPopup popup) =>
        popup is { Type: PopupKind.LeagueChange } or { Type: PopupKind.LevelUp, Value: 2 };

    /// <summary>Many seasons may pass before the manager returns, each with news of its own.</summary>
    [Fact]
    public void Popup_after_a_long_absence_describes_only_the_last_season()
    {
        const int Promotions = 12;
        ReturnAfterAbsence(_ =>
        {
            for (int season = 1; season <= Promotions; season++)
                World.LeagueNews.RewardPromotion(OwnClub, division: 2);
            World.LeagueNews.NotifyNotPromoted(OwnClub, place: 5);
        });

        Driver.See("Another try");
        Driver.See("Latest of 13 seasons"); // twelve promotions, and a season without one
        Driver.DontSee("Welcome to Division II");
    }

    [Fact]
    public void Popup_about_a_cup_win_on_the_home_page_leads_to_the_cup()
    {
        Go(new ToHome());
        WinCup();
        Driver.See("The cup is ours!");

        Driver.Tap("Great!");

        Driver.DontSee("The cup is ours!");
        Driver.See("Knockout");
    }

    /// <summary>The manager is busy there.</summary>
    [Fact]
    public void Popup_about_a_cup_win_on_another_page_leads_back_to_that_page()
    {
        Go(new ToSquad());
        WinCup();
        Driver.See("The cup is ours!");

        Driver.Tap("Great!");

        Driver.DontSee("The cup is ours!");
        Driver.See("Set line-up");
    }

    /// <summary>Lets the club win any cup.</summary>
    void WinCup() =>
        ChangeWorld(() =>
        {
            string kind = World.MatchKinds.Find<Tournaments>().Name;
            var cup = World.CupsThatAreOpen[true].First(cup => cup.Kind == kind);
            var entry = World.CupEntries.Add(new() { CupId = cup.Id, ClubId = OwnClub.Id });
            World.Popups.Celebrate(OwnClub, PopupKind.CupEnd, "The cup is ours!", value: entry.Id);
        });

    /// <summary>Reaches a new level while a dialog holds its popup back.</summary>
    void ReachLevelBehindDialog()
    {
        Driver.Screen.RunGuarded(() => Game.Dialogs.ShowMessage("Think!", "About this", "I have"));
        ChangeAndGoHome(manager => ReachLevel(manager, 2));
        Driver.WaitUntil(() => Game.Manager.NewsPopupCount == 1);
    }

    [Fact]
    public void Level_up_popup_waits_for_an_open_dialog()
    {
        ReachLevelBehindDialog();
        ExpectNoPopup("Level up!");
        Assert.NotEmpty(World.PopupQueue);

        Driver.Tap("I have");

        Driver.See("Level up!");
    }

    /// <summary>Begins a match, which closes the open dialog, and makes the game look for news.</summary>
    void BeginMatch() =>
        Driver.Screen.RunGuarded(() =>
        {
            Game.Go(new ToMatchScene(MatchSimulationType: ToMatchScene.ByOvers));
            Game.Server.UpdateManager(Game.Manager);
        });

    void LeaveMatch() => Driver.Screen.RunGuarded(() => Game.LeaveMatch(new ToHome()));

    [Fact]
    public void Level_up_popup_that_a_dialog_has_held_back_does_not_appear_during_a_match()
    {
        ReachLevelBehindDialog();

        BeginMatch();
        ExpectNoPopup("Level up!");

        LeaveMatch();
        Driver.See("Level up!");
        CloseLevelUpPopup();
        Assert.False(Game.IsOccupied);
    }
}
