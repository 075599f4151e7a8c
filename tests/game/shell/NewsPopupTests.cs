using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests the popups with the server's news, for a manager whose home page is open.</summary>
public sealed class NewsPopupTests : ClubTests
{
    public NewsPopupTests() => Driver.See("Play now");

    void ChangeAndGoHome(Action<Manager> change)
    {
        ChangeWorld(() => change(World.Managers.Edit(Manager)));
        Go(new ToHome());
    }

    [Fact]
    public void Level_up_popup_lists_completed_steps_and_returns_until_it_is_read()
    {
        ChangeAndGoHome(manager =>
        {
            World.Popups.Add(manager, "SOMETHING_OF_TOMORROW", 1);
            World.Popups.Add(manager, PopupKind.ChecklistItemDone, text: "Bid for a player");
            World.Reputations.Earn(manager, Vantrel.Server.Reputations.PointsOf(3) - manager.Reputation, "Test");
        });
        Driver.See("Level 3 Manager");

        // the popup appears again after a restart, because the game was closed before the manager closed the popup
        OpenGame();
        Driver.See("Level 3 Manager");
        Driver.See("Gym");
        Driver.See("Bid for a player");
        Driver.Press(Key.Escape);
        Driver.DontSee("Level up!");
        Driver.WaitUntil(() => !World.PopupQueue.Any());
        Driver.Tap("Home");
        Driver.Wait(1);
        Assert.False(Driver.Shows("Level up!"));
    }

    [Fact]
    public void Offer_is_not_shown_right_after_other_news()
    {
        const string Offer = "Try it for free!";
        ChangeAndGoHome(manager =>
        {
            World.Reputations.Earn(manager, 60 - manager.Reputation, "Test");
            World.Popups.Add(manager, PopupKind.FormRefreshTrial, text: Offer);
        });
        Driver.Tap("Great!");
        Driver.DontSee("Level up!");
        Driver.Wait(3);
        Assert.False(Driver.Shows(Offer));
        Go(new ToSquad());
        Driver.Wait(1);
        Go(new ToHome());
        Driver.See(Offer);
    }

    [Fact]
    public void Manager_who_returns_from_another_window_sees_only_the_latest_level()
    {
        IsAway = true;
        foreach (int level in new[] { 2, 3 })
        {
            ChangeAndGoHome(manager =>
                World.Reputations.Earn(manager, Vantrel.Server.Reputations.PointsOf(level) - manager.Reputation, "Test")
            );
            Driver.Wait(3);
            Assert.False(Driver.Shows("Level up!"));
        }
        IsAway = false;
        Driver.See("Level 3 Manager");
        Driver.Press(Key.Escape);
        Driver.WaitUntil(() => !World.PopupQueue.Any());
        Driver.Wait(2);
        Assert.False(Driver.Shows("Level up!"));
    }

    [Fact]
    public void Level_up_popup_waits_until_the_manager_opens_another_page()
    {
        Go(new ToGameManual());
        Driver.Wait(1);
        Driver.Press(Key.Tab);
        ChangeWorld(() => World.Reputations.Earn(Manager, 60 - Manager.Reputation, "Test"));
        Driver.WaitUntil(() => Game.Manager.NewsPopupCount == 1);
        Driver.Wait(2);
        Assert.False(Driver.Shows("Level up!"));
        Go(new ToSquad());
        Driver.See("Level up!");
    }

    /// <summary>The league page may be open because the manager is watching the last seconds of the season.</summary>
    [Fact]
    public void Promotion_is_celebrated_on_the_open_page_before_the_new_level()
    {
        JoinLeague();
        Go(new ToLeague());
        Driver.Wait(1);
        Driver.Press(Key.Tab);
        ChangeWorld(() =>
        {
            World.Reputations.Earn(Manager, 60 - Manager.Reputation, "Test");
            World.LeagueNews.RewardPromotion(World.Clubs[Manager.ClubId], 6);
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
    public void Completed_tasks_are_praised_once_on_any_page_without_a_press(string news)
    {
        Go(new ToGameManual());
        Driver.Wait(1);
        Driver.Press(Key.Tab);
        ChangeWorld(() =>
        {
            World.Popups.Add(Manager, news, text: "Bid for a player");
            World.Reputations.Earn(Manager, 60 - Manager.Reputation, "Test");
        });
        Driver.See("Bid for a player");
        Driver.Tap("Home");
        Driver.See("Level up!");
        Assert.False(Driver.Shows("Bid for a player"));
    }

    [Fact]
    public void News_that_arrives_while_a_popup_is_open_is_shown_next()
    {
        ChangeAndGoHome(manager => World.Reputations.Earn(manager, 60 - manager.Reputation, "Test"));
        Driver.See("Level up!");
        ChangeWorld(() => World.Popups.Add(Manager, PopupKind.ChecklistItemDone, text: "Train your players"));
        Driver.Tap("Great!");
        Driver.See("Train your players");
    }

    [Fact]
    public void News_popup_that_fails_is_skipped_and_the_next_one_appears()
    {
        LacksBrowser = true;
        Driver.ToleratedErrors = [];
        ChangeAndGoHome(manager =>
        {
            World.Popups.Add(manager, PopupKind.Announcement, text: "More of this on the web").Link =
                "https://vantrel.example/more";
            World.Popups.Add(manager, PopupKind.ChecklistItemDone, text: "Bid for a player");
        });
        Driver.See("More of this on the web");
        Driver.Tap("Read more");
        Driver.See("Bid for a player");
        Assert.Equal("There is no browser", Assert.Single(Driver.ToleratedErrors).Message);
        Driver.WaitUntil(() => !World.PopupQueue.Any());
    }

    [Fact]
    public void Popup_that_cannot_be_built_leaves_nothing_over_the_page()
    {
        Driver.ToleratedErrors = [];
        var controller = new FailingNewsController();
        Driver.Screen.RunGuarded(() =>
        {
            controller.Initialize(Game, new ToNewsPopups());
            Game.PopupLayer.Add(controller.RootView);
            controller.Start();
        });
        Driver.WaitUntil(() => controller.RootView.IsDestroyed);
        Assert.IsType<FormatException>(Assert.Single(Driver.ToleratedErrors));
    }

    sealed class FailingNewsController : NewsControllerBase<ToNewsPopups>
    {
        protected override Task ShowNews() => View.Show(new FailingPopup());
    }

    sealed class FailingPopup : PopupView
    {
        protected override Node Build() => throw new FormatException();
    }

    [Fact]
    public void News_read_while_the_server_was_offline_is_not_repeated()
    {
        ChangeAndGoHome(manager => World.Reputations.Earn(manager, 60 - manager.Reputation, "Test"));
        Driver.See("Level up!");
        StopServer();
        WaitForPush(() => Game.Server.IsDisconnected);
        Driver.Tap("Great!");
        Driver.Wait(1);
        StartServer();
        WaitForPush(() => !World.PopupQueue.Any());
    }

    [Fact]
    public void Borrowed_player_can_be_put_into_the_lineup_from_the_popup()
    {
        int helper = 0;
        ChangeAndGoHome(manager =>
        {
            var club = World.Clubs[manager.ClubId];
            var order = AutoLineup.Choose(World.SquadOf(club));
            World.Lineups.Save(club, 0, Lineups.Usual, order, order.Copy());
            var player = World.Cricketers[club.PlayerIds.First(id => !order.BattingOrder.Contains(id))];
            World.Cricketers.Edit(player).ScaleSkills(20);
            helper = player.Id;
            World.Popups.Add(manager, PopupKind.PlayerBorrowed, player.Id);
        });
        Driver.See("Here to help!");
        Driver.Tap("Welcome him");
        Driver.Tap("Play him");
        Driver.See("will play from the next match");
        lock (World.Gate)
            Assert.Contains(World.SavedLineups.Single().First.BattingPositions, place => place.PlayerId == helper);
    }

    [Fact]
    public void Tap_skips_the_animation_that_introduces_a_bought_player()
    {
        ChangeAndGoHome(manager =>
            World.Popups.Add(manager, PopupKind.AuctionWon, World.Clubs[manager.ClubId].PlayerIds[0])
        );
        Driver.See("He's yours!");
        Driver.Wait(.6);
        var facts = Game.PopupLayer.FindDeep<PlayerLine>()!.Parent!;
        Assert.Equal(0, facts.Alpha);
        Driver.Tap(facts);
        Assert.Equal(1, facts.Alpha);
        Driver.See("Welcome him");
    }

    [Fact]
    public void News_about_an_update_stays_open_while_the_browser_is_used()
    {
        Game.Preferences.SetString("website", "https://vantrel.example");
        ChangeAndGoHome(manager =>
            World.Popups.Add(manager, PopupKind.UpdateAvailable, text: "Something new is here!")
        );
        Driver.See("Something new is here!");
        Driver.Tap("Update");
        Assert.Equal("vantrel.example", Assert.Single(OpenedWebPages).Host);
        Driver.Wait(1);
        Driver.See("Something new is here!");
        Driver.Tap("Later");
        Driver.DontSee("Something new is here!");
    }

    [Fact]
    public void Glintcoins_for_match_preparation_fly_to_the_purse_and_are_explained()
    {
        ChangeAndGoHome(manager =>
        {
            manager.Glintcoins += 3;
            World.Popups.Add(manager, PopupKind.PreparationDone, 3, "Your club is ready");
        });
        Driver.See("+3");
        Driver.See("Congratulations, you've earned 3 Glintcoins!");
        Assert.Equal(Game.Manager.Glintcoins, Game.Frame!.PurseOf(Look.Currency.Glintcoins).Value);
    }

    [Fact]
    public void Flying_Glintcoins_are_not_explained_if_the_manager_opens_a_match()
    {
        ChangeAndGoHome(manager =>
        {
            manager.Glintcoins += 3;
            World.Popups.Add(manager, PopupKind.PreparationDone, 3, "Your club is ready");
        });
        var purse = Game.Frame!.PurseOf(Look.Currency.Glintcoins);
        Driver.WaitUntil(() => purse.Value > Game.Manager.Glintcoins - 3 && purse.Value < Game.Manager.Glintcoins);
        Game.Go(new ToLiveMatch(0));
        Assert.Null(Game.FindDeep<AdvicePopup>());
    }

    [Fact]
    public void Daily_reward_flies_to_the_purse_and_a_power_up_comes_later()
    {
        long money = Game.Manager.Money;
        ChangeAndGoHome(manager => manager.Logins.LastDay--);
        Driver.See("Today's reward");
        var purse = Game.FindDeep<DailyRewardView>()!.FindDeep<Look.RewardPurses>()!.PurseOf(Look.Currency.Money);
        Driver.Tap("Collect");
        Assert.Equal(money, purse.Value);
        Driver.WaitUntil(() => purse.Value == money + 10_000);
        Driver.DontSee("Today's reward");
        Assert.Equal(money + 10_000, Game.Manager.Money);
        ClosePopups();
        // the free power-up of the day is offered a few minutes later
        Driver.WaitUntil(() => World.Popups.DuePopupsOf(Manager).Count == 0);
        AdvanceWorld(TimeSpan.FromMinutes(11));
        Go(new ToHome());
        Driver.See("Today's power-up");
        Driver.Tap("Later");
        Driver.See("You can open your power-ups in the shop at any time!");
    }

    [Fact]
    public void Sponsor_video_increases_the_daily_reward()
    {
        long money = Game.Manager.Money;
        ChangeAndGoHome(manager =>
        {
            manager.Logins.LastDay = manager.Logins.LastDay - 1;
            manager.Logins.DaysInARow = 2;
            manager.Reputation = Reputations.PointsOf(Sponsors.MinLevel);
        });
        Driver.See("Members get twice as much");
        Driver.Tap("Collect");
        var purse = Game.FindDeep<DailyRewardView>()!.FindDeep<Look.RewardPurses>()!.PurseOf(Look.Currency.Money);
        Driver.Tap("Half as much again");
        Driver.See("Our sponsor");
        Driver.WaitUntil(() => Game.Manager.Money == money + 37_500);
        // waits until the video has closed itself, because its button could disappear during a tap
        Driver.DontSee("Continue");
        Assert.NotNull(Game.FindDeep<DailyRewardView>());
        // 90 talent points: 60 for the daily reward, and 30 more for watching the video
        Driver.See("90/1000");
        Assert.Equal(money + 37_500, purse.Value);
        Assert.Equal(90, Manager.Scouting.Common.Talent);
    }

    [Fact]
    public void Result_of_a_match_about_to_end_is_shown_before_other_news()
    {
        JoinLeague();
        TurnToNextMatch(280);
        Driver.See("Live now");
        ChangeAndGoHome(manager => World.Reputations.Earn(manager, 60 - manager.Reputation, "Test"));
        Driver.Wait(3);
        Assert.False(Driver.Shows("Level up!"));

        TurnToNextMatch(-90);
        Go(new ToHome());
        Driver.See("in the table");
        Driver.Tap("OK");
        Driver.See("Level up!");

        void TurnToNextMatch(int seconds)
        {
            var next = World
                .MatchesOf(Manager.ClubId)
                .Where(match => match.Status == MatchStatus.Future)
                .MinBy(match => match.StartsAt)!;
            AdvanceWorld(TimeSpan.FromSeconds(World.Clock.SecondsTo(next.StartsAt) + seconds));
        }
    }

    [Fact]
    public void News_from_the_managers_absence_is_combined_into_one_popup()
    {
        ChangeAndGoHome(manager =>
        {
            var club = World.Clubs[manager.ClubId];
            manager.SeenAt -= 3600;
            World.LeagueNews.RewardPromotion(club, 6);
            World.LeagueNews.NotifyNotPromoted(club, 5);
            World.Popups.Add(manager, PopupKind.LevelUp, 2);
        });
        Driver.See("While you were away");
        Driver.See("Welcome to Division VI");
        Driver.See("Another try");
        Driver.See("You reached level 2");
        Driver.Tap("To the league");
        Driver.DontSee("While you were away");
        Driver.WaitUntil(() =>
            !World.PopupQueue.Any(popup =>
                popup is { Type: PopupKind.LeagueChange } or { Type: PopupKind.LevelUp, Value: 2 }
            )
        );
    }

    [Fact]
    public void Popup_after_a_long_absence_describes_only_the_last_season()
    {
        ChangeAndGoHome(manager =>
        {
            manager.SeenAt -= 3600;
            for (int season = 1; season <= 12; season++)
                World.LeagueNews.RewardPromotion(World.Clubs[manager.ClubId], 2);
            World.LeagueNews.NotifyNotPromoted(World.Clubs[manager.ClubId], 5);
        });
        Driver.See("Another try");
        Driver.See("Latest of 13 seasons");
        Driver.DontSee("Welcome to Division II");
    }

    [Theory]
    [InlineData("Home", "Knockout")]
    [InlineData("Squad", "Set line-up")]
    public void Popup_about_a_cup_win_opens_the_cup_only_from_home(string from, string seen)
    {
        Go(from == "Home" ? new ToHome() : new ToSquad());
        ChangeWorld(() =>
        {
            int cup = World
                .CupsThatAreOpen[true]
                .First(cup => cup.Kind == World.MatchKinds.Find<Tournaments>().Name)
                .Id;
            var entry = World.CupEntries.Add(new() { CupId = cup, ClubId = OwnClub.Id });
            World.Popups.Celebrate(OwnClub, PopupKind.CupEnd, "The cup is ours!", value: entry.Id);
        });
        Driver.See("The cup is ours!");
        Driver.Tap("Great!");
        Driver.DontSee("The cup is ours!");
        Driver.See(seen);
    }

    [Fact]
    public void Level_up_popup_waits_for_an_open_dialog_and_a_running_match()
    {
        Driver.Screen.RunGuarded(() => Game.Dialogs.ShowMessage("Think!", "About this", "I have"));
        ChangeAndGoHome(manager => World.Reputations.Earn(manager, 60 - manager.Reputation, "Test"));
        Driver.WaitUntil(() => Game.Manager.NewsPopupCount == 1);
        Driver.Wait(1);
        Assert.False(Driver.Shows("Level up!"));
        Assert.NotEmpty(World.PopupQueue);

        Driver.Screen.RunGuarded(() =>
        {
            Game.Go(new ToMatchScene(MatchSimulationType: "LocalCaptMode"));
            Game.Server.UpdateManager(Game.Manager);
            Assert.Null(Game.PopupLayer.FindDeep<NewsPopupView>());
        });
        Driver.Wait(.1);
        Driver.Screen.RunGuarded(() => Game.LeaveMatch(new ToHome()));
        Driver.See("Level up!");
        Driver.Tap("Great!");
        Driver.DontSee("Level up!");
        Assert.False(Game.IsOccupied);
    }
}
