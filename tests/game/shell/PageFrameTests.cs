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
        driver.Settle();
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

    string PageName => Frame.Content!.PageName;

    /// <summary>The page from which managers start five-over matches.</summary>
    const string FiveOverPage = "F5poolPage";

    bool IsAtHome => PageName == "NewDashboardPage";

    void OpenTeams(int firstId, int lastId)
    {
        for (int id = firstId; id <= lastId; id++)
            game.Go(new ToTeam(id));
    }

    /// <summary>Goes back until the home page is open, and returns the IDs of the teams on the way.</summary>
    List<int> GoBackHome()
    {
        var ids = new List<int>();
        while (Frame.OnBack() && !IsAtHome)
            ids.Add(((ToTeam)Frame.Content!.Route).Id);
        Assert.True(IsAtHome);
        return ids;
    }

    static readonly string[] menuEntries =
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

    [Fact]
    public void Every_menu_entry_opens_its_own_page_which_leads_back_home()
    {
        var openedPages = new HashSet<string>();

        foreach (string entry in menuEntries)
        {
            driver.Tap("Menu");
            driver.Tap(entry);
            driver.WaitUntil(() => !IsAtHome);
            openedPages.Add(PageName);

            CloseIntroduction();
            driver.Tap(game.FindDeep<Look.TopBar>()!.BackButton);
            driver.WaitUntil(() => IsAtHome);
        }

        Assert.Equal(menuEntries.Length, openedPages.Count);
    }

    /// <summary>Closes the introduction that some pages first show.</summary>
    void CloseIntroduction()
    {
        driver.Settle();
        if (game.IsOccupied)
            driver.Press(Key.Escape);
    }

    /// <summary>Opens the inbox, which is a popup, selects one of its tabs, and opens two pages from there.</summary>
    InboxView OpenPagesFromInbox()
    {
        var inbox = (InboxView)game.OpenPopup(new ToNotifications()).RootView;
        driver.Settle();
        inbox.Tabs.Select(InboxView.MatchesTab);
        foreach (int teamId in new[] { 1, 2 })
        {
            game.Go(new ToTeam(teamId));
            driver.Settle();
            Assert.False(inbox.IsVisible);
        }
        return inbox;
    }

    void GoBackToFirstPage()
    {
        while (Frame.OnBack())
            driver.Settle();
    }

    /// <summary>A popup is hidden while the manager looks at pages that were opened from it.</summary>
    [Fact]
    public void Popup_returns_with_the_same_tab_when_the_manager_goes_back()
    {
        var inbox = OpenPagesFromInbox();

        GoBackToFirstPage();

        Assert.True(inbox.IsVisible);
        Assert.Equal(InboxView.MatchesTab, inbox.Tabs.SelectedIndex);
    }

    [Fact]
    public void Popup_does_not_return_once_the_manager_has_opened_the_home_page()
    {
        var inbox = OpenPagesFromInbox();

        game.Go(new ToHome());
        GoBackToFirstPage();

        Assert.False(inbox.IsVisible);
    }

    /// <summary>The game remembers only the last five pages.</summary>
    [Fact]
    public void Going_back_leads_through_five_pages_and_then_home()
    {
        OpenTeams(firstId: 1, lastId: 8);

        Assert.Equal([7, 6, 5, 4, 3], GoBackHome());
        Assert.False(Frame.OnBack()); // nothing comes before the home page
    }

    /// <summary>The game remembers the last five pages, including those from before a match.</summary>
    [Theory]
    [InlineData(6, new[] { 5, 4, 3, 2, 1 })]
    [InlineData(7, new[] { 6, 5, 4, 3, 2 })]
    [InlineData(9, new[] { 8, 7, 6, 5, 4 })]
    public void Going_back_after_a_match_leads_through_the_last_five_pages(int currentTeam, int[] previousTeams)
    {
        OpenTeamsWithMatchInBetween(currentTeam);

        Assert.Equal(previousTeams, GoBackHome());
    }

    /// <summary>Opens the pages of teams 1 and 2, plays a match, and then opens those of team 3 and of later ones.</summary>
    void OpenTeamsWithMatchInBetween(int lastId)
    {
        driver.Screen.RunGuarded(() => game.Go(new ToLogin())); // closes the frame, as a match does
        game.Go(new ToTeam(3));
        // the new frame gets the history from before the match
        Frame.RestoreHistory([new ToTeam(2), new ToTeam(1)], states: []);
        OpenTeams(firstId: 4, lastId);
    }

    /// <summary>
    /// The summary of a match leads to its full result. If the manager opens several of them in a row, only the last
    /// match stays in the history.
    /// </summary>
    [Fact]
    public void Going_back_skips_earlier_match_results()
    {
        game.Go(new ToTeam(1));
        foreach (int matchId in new[] { 5, 6, 7 })
        {
            game.Go(new ToMatchSummary(matchId));
            game.Go(new ToPlayedMatch(matchId));
        }

        Assert.True(Frame.OnBack());
        Assert.Equal(new ToMatchSummary(7), Frame.Content!.Route);

        Assert.True(Frame.OnBack());
        Assert.Equal(new ToTeam(1), Frame.Content!.Route);
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(2, true)]
    public void Back_key_on_the_home_page_offers_to_quit_from_manager_level_2(int level, bool isOffered)
    {
        game.Manager = CreateManager(level);

        driver.Press(Key.Escape);
        driver.Settle();

        Assert.Equal(isOffered, driver.Shows("Exit Vantrel?"));
    }

    /// <summary>Presses the back key more often than necessary to get to the home page.</summary>
    void HurryHome()
    {
        const double ShortPause = .5; // after a second, the game would no longer take it for hurry
        game.Manager = CreateManager(level: 2);
        game.Go(new ToTeam(1));
        driver.Settle();
        for (int i = 0; i < 4; i++)
        {
            driver.Press(Key.Escape);
            driver.Wait(ShortPause);
        }
        Assert.True(IsAtHome);
    }

    [Fact]
    public void Repeated_back_key_presses_on_the_way_home_do_not_offer_to_quit()
    {
        HurryHome();

        Assert.False(driver.Shows("Exit Vantrel?"));
    }

    [Fact]
    public void Back_key_offers_to_quit_some_time_after_the_manager_has_hurried_home()
    {
        HurryHome();

        driver.Settle();
        driver.Press(Key.Escape);

        driver.See("Exit Vantrel?");
    }

    [Fact]
    public void Going_home_removes_all_earlier_pages()
    {
        game.Go(new ToTeam(1));
        game.Go(new ToFinances());

        driver.Tap("Home");
        driver.Settle();

        Assert.True(IsAtHome);
        Assert.Equal([Frame.Content!.RootView], FindPages());
    }

    /// <summary>Finds all pages within the frame, visible or not.</summary>
    IEnumerable<Node> FindPages() => game.FindDeep("MainContainer")!.Children;

    [Fact]
    public void Going_back_leads_no_further_than_the_home_page()
    {
        game.Go(new ToTeam(1));
        driver.Tap("Home");
        driver.Settle();

        game.Go(new ToAuctions());
        Frame.OnBack();

        Assert.True(IsAtHome);
    }

    [Theory]
    [InlineData("No", typeof(ToTeam))]
    [InlineData("Yes", typeof(ToAuctions))]
    public void Page_with_unsaved_changes_is_left_only_after_confirmation(string answer, Type expectedPage)
    {
        game.Go(new ToTeam(1));
        game.Page!.LeaveConfirmation = new("Leave?", "Your changes are lost");

        game.Go(new ToAuctions());
        driver.Tap(answer);
        driver.DontSee("Leave?");

        driver.WaitUntil(() => game.Page.Route.GetType() == expectedPage);
    }

    /// <summary>A match fills the screen, so it closes the page with everything that isn't saved.</summary>
    [Fact]
    public void Live_match_replaces_a_page_with_unsaved_changes_only_after_confirmation()
    {
        game.Go(new ToTeam(1));
        var page = game.Page!;
        page.LeaveConfirmation = new("Leave?", "Your changes are lost");

        game.Go(new ToMatch(3, HasMatchStarted: true));
        driver.See("Leave?");
        driver.Tap("No");
        driver.DontSee("Leave?");

        Assert.Equal(page, game.Page);
    }

    [Fact]
    public void Locked_page_names_the_level_that_opens_it()
    {
        game.Server.UpdateManager(CreateManager(level: 5));

        driver.Tap("Tournament");

        driver.See("Unlocked at level 6!");
    }

    [Fact]
    public void Locked_menu_entry_describes_its_page_and_names_the_level_that_opens_it()
    {
        game.Server.UpdateManager(CreateManager(level: 5));
        driver.Tap("Menu");

        driver.Tap("Alliance");

        driver.See("Cooperate to dominate");
        driver.See("Unlocked at level 9!");
        Assert.True(IsAtHome);
    }

    [Fact]
    public void Locked_menu_entry_leads_to_ways_to_unlock_it()
    {
        game.Server.UpdateManager(CreateManager(level: 5));
        driver.Tap("Menu");
        driver.Tap("Alliance");

        driver.Tap("How to get there");

        driver.WaitUntil(() => game.Page!.Route is ToReputation);
        Assert.False(Frame.IsMenuOpen);
    }

    [Fact]
    public void Menu_also_lists_pages_that_unlock_much_later()
    {
        game.Server.UpdateManager(CreateManager(level: 5));

        driver.Tap("Menu");

        driver.See("Youth Cup");
    }

    [Fact]
    public void Tap_beside_the_open_menu_only_closes_it()
    {
        driver.Tap("Menu");
        driver.WaitUntil(() => Frame.IsMenuOpen);
        driver.Settle();

        var rightOfMenu = new SKPoint(Screen.PageWidth - 40, 560);
        driver.Tap(rightOfMenu);
        driver.WaitUntil(() => !Frame.IsMenuOpen);

        Assert.True(IsAtHome);
        Assert.False(game.IsOccupied);
    }

    /// <summary>The menu opens by itself for a moment when a new manager comes to the home page.</summary>
    [Fact]
    public void Tap_while_the_menu_introduces_itself_opens_no_page()
    {
        game.Manager = CreateManager(level: 1);
        driver.Screen.RunGuarded(() => game.RecreateFrame(new ToHome()));

        driver.Tap(WaitForMenuEntry());
        driver.Settle();

        Assert.True(IsAtHome);
        Assert.False(game.IsOccupied);
    }

    /// <summary>Waits until the menu has come so far into the window that its first entry can be seen.</summary>
    PageTile WaitForMenuEntry()
    {
        driver.WaitUntil(() => FindEntry() is { ScreenArea.Left: >= 0 });
        return FindEntry()!;

        PageTile? FindEntry() => game.FindDeep<PageTile>(tile => tile.IsVisible);
    }

    /// <summary>Presses the button that leads to the manager's next match.</summary>
    void PressPlayNow() => driver.Screen.RunGuarded(Frame.FindMatch);

    /// <summary>At this manager's level, matches of five and of 20 overs are unlocked.</summary>
    [Fact]
    public void Play_now_offers_a_choice_between_several_kinds_of_matches()
    {
        SaveHomePage();

        PressPlayNow();
        driver.See("Play T20");
        driver.Tap("Play five overs");

        driver.WaitUntil(() => PageName == FiveOverPage);
    }

    /// <summary>At level 9, only five-over matches are unlocked.</summary>
    [Fact]
    public void Play_now_starts_the_only_kind_of_match_that_is_open()
    {
        game.Server.UpdateManager(CreateManager(level: 9));
        SaveHomePage(ladderMatches: 1); // otherwise, the first match on the ladder would come next

        PressPlayNow();

        driver.WaitUntil(() => PageName == FiveOverPage);
    }

    [Fact]
    public void Join_page_leads_home_if_the_club_already_has_a_league()
    {
        JoinLeague();
        game.Go(new ToFinances()); // any page except the home page

        driver.Screen.RunGuarded(() => game.Go(new ToLeagueJoin()));

        Assert.True(IsAtHome);
    }

    /// <summary>Tells the game that the club has a league, as the server would.</summary>
    void JoinLeague() => game.Home.Save(new DashboardData { Team = new() { League = new() } }.EncodeToJson());

    /// <summary>A new manager's first match is on the ladder. Then comes the Warm-up Cup.</summary>
    [Theory]
    [InlineData(0, PageNames.FiveOverLadder)]
    [InlineData(1, PageNames.WarmUp)]
    public void Play_now_leads_newcomers_to_the_warm_up_cup_after_one_match(int matchesPlayed, string expectedPage)
    {
        var warmUpTask = new DashboardTask { PageName = PageNames.WarmUp };
        game.Server.UpdateManager(CreateManager(level: 1));
        SaveHomePage(ladderMatches: matchesPlayed, warmUpTask);

        PressPlayNow();

        driver.WaitUntil(() => PageName == expectedPage);
    }

    /// <summary>Stores data of the home page, as if the server had sent them.</summary>
    void SaveHomePage(int ladderMatches = 0, DashboardTask? task = null)
    {
        var home = new DashboardData { HasPlayedLadder = ladderMatches };
        if (task != null)
            home.Tasks.Add(task);
        game.Home.Save(home.EncodeToJson());
    }

    /// <summary>A task at the gym counts as news of the gym's page.</summary>
    [Fact]
    public void Menu_marks_a_page_with_news()
    {
        game.Go(new ToGameManual()); // any page except the home page and the gym

        ReceiveTaskAtGym();

        driver.See(OnePageWithNews);
        Assert.True(GymEntry.HasNews);
    }

    /// <summary>A task at the gym counts as news of the gym's page, until the manager has been there.</summary>
    [Fact]
    public void Menu_no_longer_marks_a_page_that_the_manager_has_visited()
    {
        ReceiveTaskAtGym();
        driver.Tap("Menu");
        driver.Tap("Gym");

        ReceiveTaskAtGym(); // the same task once more

        Assert.False(GymEntry.HasNews);
        driver.DontSee(OnePageWithNews);
    }

    void ReceiveTaskAtGym() => SaveHomePage(task: new() { FeatureLabel = "Gym" });

    /// <summary>The menu button shows the number of pages with news.</summary>
    const string OnePageWithNews = "1";

    MenuTile GymEntry => game.FindDeep<MenuTile>(tile => tile.Text == "Gym")!;

    [Fact]
    public void Header_counts_up_to_a_new_balance()
    {
        const float NewBalance = 362.5f;

        game.Server.UpdateManager(CreateManager(level: 24, NewBalance));
        driver.Wait(.1);

        Assert.False(driver.Shows("362.5")); // still counting
        driver.See("362.5");
    }

    [Fact]
    public void Header_shows_the_balance_on_the_next_page_too()
    {
        game.Server.UpdateManager(CreateManager(level: 24, glintcoins: 362.5f));

        game.Go(new ToFinances());

        driver.See("362.5");
    }

    /// <summary>The button in the settings menu switches music and sounds off, and on again.</summary>
    [Theory]
    [InlineData(.4f, true)]
    [InlineData(.4f, false)]
    [InlineData(0, true)]
    public void Switching_sound_back_on_restores_the_managers_settings(float musicVolume, bool areSoundsEnabled)
    {
        game.Audio.MusicVolume = musicVolume;
        game.Audio.AreSoundsEnabled = areSoundsEnabled;
        driver.Tap(game.FindDeep("Settings")!);

        driver.Tap("Music and sounds");
        AssertAudio(expectedVolume: 0, expectsSounds: false);

        driver.Tap("Music and sounds");
        AssertAudio(musicVolume, areSoundsEnabled);
    }

    /// <summary>Checks what can be heard, and what the game has stored for its next start.</summary>
    void AssertAudio(float expectedVolume, bool expectsSounds)
    {
        Assert.Equal(expectedVolume, game.Audio.Sound.Music.Volume);
        Assert.Equal(expectedVolume, game.Preferences.GetFloat("bg_music_volumn", -1));
        Assert.Equal(expectsSounds ? 1 : 0, game.Preferences.GetInt("click_sound_enabled", -1));
    }

    [Fact]
    public void Game_manual_can_be_opened_from_the_settings_menu()
    {
        driver.Tap(game.FindDeep("Settings")!);

        driver.Tap("Game manual");

        driver.WaitUntil(() => game.Page!.Route is ToGameManual);
    }

    /// <summary>
    /// Some popups refresh the page below when they close. The manager may have opened that page just before, with a
    /// button in the popup.
    /// </summary>
    [Fact]
    public void Page_can_be_refreshed_before_it_has_started()
    {
        driver.Screen.RunGuarded(() =>
        {
            game.Go(new ToGym());
            Frame.RefreshPage();
        });

        driver.Settle(); // fails if an exception is thrown
        Assert.IsType<GymController>(Frame.Content);
    }
}
