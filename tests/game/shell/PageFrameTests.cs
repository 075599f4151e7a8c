using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class PageFrameTests
{
    readonly GameManager game;
    readonly ScreenDriver driver;

    public PageFrameTests()
    {
        game = TestGames.Create();
        game.Account.SignIn("secret");
        game.Manager = CreateManager(level: 24);
        driver = new ScreenDriver(game);
        driver.Screen.RunGuarded(() => game.Go(new ToHome()));
        driver.Wait(.5);
    }

    static CurrentUserData CreateManager(int level, float glintcoins = 320) =>
        new()
        {
            UserId = 5,
            TeamId = 7,
            TeamName = "Harbour Hawks",
            HasCompletedTutorial = true,
            ManagerLevel = level,
            TutorialVariant = 17,
            Glintcoins = glintcoins,
            Money = 2_400_000,
        };

    PageLayoutController Frame => game.Frame!;

    string Page => Frame.Content!.PageName;

    [Fact]
    public void Every_menu_entry_opens_its_own_page_which_leads_back_home()
    {
        string[] entries =
        [
            "Matches",
            "Stadium",
            "Squad updates",
            "Team records",
            "Player stats",
            "Youth scout",
            "Training",
            "Gym",
            "Personal coach",
            "Elite academy",
            "T20 pool",
            "Youth Cup",
            "Alliance",
            "Forum",
            "Auction",
            "Corvalant",
        ];
        var pages = new HashSet<string>();
        foreach (string entry in entries)
        {
            driver.Tap("Menu");
            driver.Tap(entry);
            driver.WaitUntil(() => Page != "NewDashboardPage");
            pages.Add(Page);
            // some pages first show an introduction, which is closed here
            driver.Wait(.5);
            if (game.IsOccupied)
                driver.Press(Key.Escape);
            driver.Tap(game.FindDeep<Look.TopBar>()!.BackButton);
            driver.WaitUntil(() => Page == "NewDashboardPage");
        }
        Assert.Equal(entries.Length, pages.Count);
    }

    /// <summary>The popup doesn't come back if the manager has been on the home page in the meantime.</summary>
    [Fact]
    public void Popup_over_a_page_returns_unchanged_when_going_back()
    {
        var inbox = (InboxView)game.OpenPopup(new ToNotifications()).RootView;
        driver.Wait(.5);
        inbox.Tabs.Select(InboxView.MatchesTab);
        foreach (bool comesBack in new[] { true, false })
        {
            game.Go(new ToTeam(1));
            driver.Wait(.5);
            game.Go(new ToTeam(2));
            driver.Wait(.5);
            Assert.False(inbox.IsVisible);
            if (!comesBack)
                game.Go(new ToHome());
            while (Frame.OnBack())
                driver.Wait(.5);
            Assert.Equal((comesBack, InboxView.MatchesTab), (inbox.IsVisible, inbox.Tabs.SelectedIndex));
        }
    }

    [Fact]
    public void Going_back_leads_through_five_pages_and_then_home()
    {
        for (int id = 1; id <= 8; id++)
            game.Go(new ToTeam(id));
        for (int id = 7; id >= 3; id--)
        {
            Assert.True(Frame.OnBack());
            Assert.Equal(id, ((ToTeam)Frame.Content!.Route).Id);
        }
        Assert.True(Frame.OnBack());
        Assert.Equal("NewDashboardPage", Page);
        Assert.False(Frame.OnBack());
    }

    [Theory]
    [InlineData(6), InlineData(7), InlineData(9)]
    public void Going_back_after_a_match_leads_through_five_pages_without_gaps(int last)
    {
        driver.Screen.RunGuarded(() => game.Go(new ToLogin()));
        game.Go(new ToTeam(3));
        Frame.RestoreHistory([new ToTeam(2), new ToTeam(1)], []);
        for (int id = 4; id <= last; id++)
            game.Go(new ToTeam(id));
        for (int id = last - 1; id >= last - 5; id--)
        {
            Assert.True(Frame.OnBack());
            Assert.Equal(id, ((ToTeam)Frame.Content!.Route).Id);
        }
        Assert.True(Frame.OnBack());
        Assert.Equal("NewDashboardPage", Page);
    }

    [Fact]
    public void Going_back_skips_earlier_match_results()
    {
        game.Go(new ToTeam(1));
        for (int match = 5; match <= 7; match++)
        {
            game.Go(new ToMatchSummary(match));
            game.Go(new ToPlayedMatch(match));
        }
        Assert.True(Frame.OnBack());
        Assert.Equal(new ToMatchSummary(7), Frame.Content!.Route);
        Assert.True(Frame.OnBack());
        Assert.Equal(new ToTeam(1), Frame.Content!.Route);
    }

    [Theory]
    [InlineData(1, false), InlineData(2, true)]
    public void Back_key_on_the_home_page_offers_to_quit_except_for_newcomers(int level, bool asks)
    {
        game.Manager = CreateManager(level);
        driver.Press(Key.Escape);
        driver.Wait(.5);
        Assert.Equal(asks, driver.Shows("Exit Vantrel?"));
    }

    [Fact]
    public void Repeated_back_key_presses_on_the_way_home_do_not_offer_to_quit()
    {
        game.Manager = CreateManager(2);
        game.Go(new ToTeam(1));
        driver.Wait(.5);
        for (int i = 0; i < 4; i++)
        {
            driver.Press(Key.Escape);
            driver.Wait(.5);
        }
        Assert.Equal(("NewDashboardPage", false), (Page, driver.Shows("Exit Vantrel?")));
        driver.Wait(1);
        driver.Press(Key.Escape);
        driver.See("Exit Vantrel?");
    }

    [Fact]
    public void Going_home_removes_all_earlier_pages()
    {
        game.Go(new ToTeam(1));
        game.Go(new ToFinances());
        driver.Tap("Home");
        driver.Wait(.1);
        var container = game.FindDeep("MainContainer")!;
        Assert.Equal(["NewDashboardPage(Clone)"], container.Children.Select(page => page.Name));

        game.Go(new ToAuctions());
        Frame.OnBack();
        Assert.Equal("NewDashboardPage", Page);
    }

    [Fact]
    public void Page_with_unsaved_changes_is_left_only_after_confirmation()
    {
        game.Go(new ToTeam(1));
        game.Page!.LeaveConfirmation = new("Leave?", "Your changes are lost");

        game.Go(new ToAuctions());
        driver.Tap("No");
        driver.DontSee("Leave?");
        Assert.Equal("TeamPage", Page);

        game.Go(new ToAuctions());
        driver.Tap("Yes");
        driver.WaitUntil(() => Page == "AuctionPage");
    }

    [Fact]
    public void Locked_page_names_the_level_that_opens_it_and_leads_there()
    {
        game.Server.UpdateManager(CreateManager(level: 5));
        driver.Tap("Tournament");
        driver.See("Unlocked at level 6!");
        driver.Tap("Later");
        driver.Tap("Menu");
        // the menu also lists pages that unlock much later
        driver.See("Youth Cup");
        driver.Tap("Alliance");
        driver.See("Cooperate to dominate");
        driver.See("Unlocked at level 9!");
        Assert.Equal("NewDashboardPage", Page);
        driver.Tap("How to get there");
        driver.WaitUntil(() => Page == "MRPPage");
        Assert.False(game.Frame!.IsMenuOpen);
    }

    [Fact]
    public void Tap_beside_the_open_menu_only_closes_it()
    {
        driver.Tap("Menu");
        driver.WaitUntil(() => Frame.IsMenuOpen);
        driver.Wait(.5);
        driver.Tap(new SKPoint(Screen.PageWidth - 40, 560));
        driver.WaitUntil(() => !Frame.IsMenuOpen);
        Assert.Equal(("NewDashboardPage", false), (Page, game.IsOccupied));
    }

    [Fact]
    public void Tap_while_the_menu_introduces_itself_opens_no_page()
    {
        game.Manager = CreateManager(level: 1);
        driver.Screen.RunGuarded(() => game.RecreateFrame(new ToHome()));
        driver.WaitUntil(() => Frame.IsMenuOpen);
        driver.Wait(.3);
        var place = game.FindDeep<PageTile>(tile => tile.IsVisible)!.ScreenArea;
        driver.Tap(new SKPoint(place.MidX, place.MidY));
        driver.Wait(.5);
        Assert.Equal(("NewDashboardPage", false), (Page, game.IsOccupied));
    }

    [Fact]
    public void Play_now_asks_only_if_several_kinds_of_matches_are_open()
    {
        game.Home.Save(new DashboardData { HasPlayedLadder = 0 }.EncodeToJson());
        driver.Screen.RunGuarded(Frame.FindMatch);
        driver.Tap("Play five overs");
        driver.WaitUntil(() => Page == "F5poolPage");

        game.Home.Save(new DashboardData { HasPlayedLadder = 1 }.EncodeToJson());
        driver.Screen.RunGuarded(() => game.Go(new ToHome()));
        game.Server.UpdateManager(CreateManager(level: 9));
        driver.Screen.RunGuarded(Frame.FindMatch);
        driver.WaitUntil(() => Page == "F5poolPage");
    }

    [Fact]
    public void Join_page_leads_home_if_the_club_already_has_a_league()
    {
        game.Home.Save(new DashboardData { Team = new() { League = new() } }.EncodeToJson());
        driver.Screen.RunGuarded(() => game.Go(new ToLeagueJoin()));
        Assert.Equal("NewDashboardPage", Page);
    }

    [Theory]
    [InlineData(0, PageNames.FiveOverLadder)]
    [InlineData(1, PageNames.WarmUp)]
    public void Play_now_leads_newcomers_to_the_warm_up_cup_after_one_match(int hasPlayed, string page)
    {
        game.Server.UpdateManager(CreateManager(level: 1));
        game.Home.Save(
            new DashboardData
            {
                HasPlayedLadder = hasPlayed,
                Tasks = [new() { PageName = PageNames.WarmUp }],
            }.EncodeToJson()
        );
        driver.Screen.RunGuarded(Frame.FindMatch);
        driver.WaitUntil(() => Page == page);
    }

    [Fact]
    public void Menu_marks_a_page_with_news_until_the_manager_visits_it()
    {
        string document = new DashboardData { Tasks = [new() { FeatureLabel = "Gym" }] }.EncodeToJson();
        var gym = game.FindDeep<MenuTile>(tile => tile.Text == "Gym")!;
        driver.Screen.RunGuarded(() => game.Go(new ToGameManual()));
        game.Home.Save(document);
        driver.See("1");
        Assert.True(gym.HasNews);

        driver.Tap("Menu");
        driver.Tap("Gym");
        game.Home.Save(document);
        Assert.False(gym.HasNews);
        driver.DontSee("1");
    }

    [Fact]
    public void Header_counts_up_to_a_new_balance_on_every_page()
    {
        game.Server.UpdateManager(CreateManager(level: 24, glintcoins: 362.5f));
        driver.Wait(.1);
        driver.DontSee("362.5");
        driver.See("362.5");
        game.Go(new ToFinances());
        driver.See("362.5");
    }

    [Theory]
    [InlineData(.4f, 1)]
    [InlineData(.4f, 0)]
    [InlineData(0, 1)]
    public void Switching_sound_back_on_restores_the_managers_settings(float music, int clicks)
    {
        game.Audio.MusicVolume = music;
        game.Audio.AreSoundsEnabled = clicks == 1;
        driver.Tap(game.FindDeep("Settings")!);
        driver.Tap("Music and sounds");
        Assert.Equal(
            (0, 0, 0),
            (
                game.Audio.Sound.Music.Volume,
                game.Preferences.GetFloat("bg_music_volumn", 1),
                game.Preferences.GetInt("click_sound_enabled", 1)
            )
        );
        driver.Tap("Music and sounds");
        Assert.Equal(
            (music, music, clicks),
            (
                game.Audio.Sound.Music.Volume,
                game.Preferences.GetFloat("bg_music_volumn"),
                game.Preferences.GetInt("click_sound_enabled")
            )
        );
        driver.Tap("Game manual");
        driver.WaitUntil(() => Page == "GameManualPage");
    }
}
