/*
 * Drives the page frame of a game without a server through its menu, its back and home buttons and
 * direct calls such as gotoTeam, and checks which page is open afterwards. The constructor opens
 * the dashboard for a level 24 manager before each test. Tests that need another level or balance
 * replace the user data with updateWithCurrentUserData. Nearly all checks compare Page, the
 * template name of the open page.
 */
using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class FrameTests
{
    readonly GameManager game;
    readonly Play play;

    public FrameTests()
    {
        game = Games.New();
        // The user data is set before the dashboard opens. Level 24 is high enough for the menu
        // entries that the tests open.
        game.current_user_data = Manager(level: 24);
        play = new Play(game);
        play.Screen.Guarded(() => game.gotoDashboard());
        play.Wait(.5);
    }

    static CurrentUserData Manager(int level, float credits = 320) => new()
    {
        user_id = 5, team_id = 7, team_name = "Harbour Hawks", has_completed_tutorial = true, manager_level = level, sub_tutorial_type = 17,
        credits = credits, current_balance = 2_400_000,
    };

    /// <summary>
    /// Looked up anew at each use. It relies on the constructor having opened the dashboard, since
    /// there must be a page layout.
    /// </summary>
    PageLayoutController Frame => game.getCurrentPageLayoutController()!;

    string Page => Frame.active_content_panel_instance!.Template;

    [Fact]
    public void Every_entry_leads_to_a_page_from_which_the_way_back_leads_home()
    {
        string[] entries =
        [
            "League fixtures", "Stadium", "Squad update", "Team records", "Player stats", "Youth scout", "Training", "Gym", "Personal coach",
            "Elite academy", "T20 challenge", "U20 Cup", "Alliance", "Auction", "Corvalant",
        ];
        var pages = new HashSet<string>();
        foreach (string entry in entries)
        {
            play.Tap("Menu");
            play.Tap(entry);
            play.Until(() => Page != "NewDashboardPage");
            pages.Add(Page);
            play.Tap("Back");
            play.Until(() => Page == "NewDashboardPage");
        }
        // The set drops duplicates, so two entries that lead to the same page would give 14 pages
        // for 15 entries.
        Assert.Equal(entries.Length, pages.Count);
    }

    [Fact]
    public void Five_pages_are_kept_to_go_back_to_and_then_the_dashboard()
    {
        // Team 8 is open after the loop. Going back shows 7, 6, 5, 4 and 3, which are the five
        // kept pages; 1 and 2 have been dropped. The sixth step back reaches the dashboard, and
        // the seventh returns false because nothing is left.
        for (int id = 1; id <= 8; id++) game.gotoTeam(id);
        for (int id = 7; id >= 3; id--)
        {
            Assert.True(Frame.goBack());
            Assert.Equal(id, Frame.active_content_panel_instance!.bundle.getInt("id", 0));
        }
        Assert.True(Frame.goBack());
        Assert.Equal("NewDashboardPage", Page);
        Assert.False(Frame.goBack());
    }

    [Fact]
    public void Nothing_of_the_old_ways_is_left_after_going_home()
    {
        game.gotoTeam(1);
        game.gotoGymPage();
        play.Tap("Home");
        play.Wait(.1);
        var container = game.FindDeep("MainContainer")!;
        // Page objects carry the suffix "(Clone)" in their name, unlike the template name in Page.
        // A team or gym page still in the container would make the list longer.
        Assert.Equal(["NewDashboardPage(Clone)"], container.Children.Select(page => page.Name));

        // Going back from a page opened after Home must reach the dashboard, not the team or the
        // gym visited before it.
        game.gotoAuctionPage();
        Frame.goBack();
        Assert.Equal("NewDashboardPage", Page);
    }

    /// <summary>
    /// The line-up page is kept in the history when the shop opens, but dropped when the gym opens.
    /// Going back from the gym therefore skips it and shows the team page.
    /// </summary>
    [Fact]
    public void A_line_up_is_left_for_good_but_not_for_the_shop()
    {
        game.gotoTeam(1);
        game.gotoSetOrderPage(3);
        play.Tap("Shop");
        Frame.goBack();
        Assert.Equal("SetOrderNewPage", Page);
        game.gotoGymPage();
        Frame.goBack();
        Assert.Equal("TeamPage", Page);
    }

    [Fact]
    public void A_page_that_asks_before_it_is_left_stays_until_the_manager_says_yes()
    {
        game.gotoTeam(1);
        bool saved = false;
        // The action runs only when the manager agrees, so saved tells the two answers apart. The
        // question isn't used up by a No: the second attempt to leave asks again.
        game.setConfirmBeforeExitText("Leave?", "Your changes are lost", () => saved = true);

        game.gotoAuctionPage();
        play.Tap("No");
        play.DontSee("Leave?");
        Assert.Equal(("TeamPage", false), (Page, saved));

        game.gotoAuctionPage();
        play.Tap("Yes");
        // Right after the Yes the action has run, but the team page is still open. The auction
        // page follows later, so it has to be waited for.
        Assert.Equal(("TeamPage", true), (Page, saved));
        play.Until(() => Page == "AuctionPage");
    }

    [Fact]
    public void What_the_level_does_not_open_yet_says_when_it_will()
    {
        game.updateWithCurrentUserData(Manager(level: 5), "");
        play.Tap("Tournament");
        play.See("Unlocks at Manager level 6");
        play.Wait(5);
        play.Tap("Menu");
        play.Tap("Alliance");
        play.See("Unlocks at Manager level 9");
        Assert.Equal("NewDashboardPage", Page);
    }

    /// <summary>
    /// At level 24 the manager must pick "Play F5" before the page opens. At level 9 the same call
    /// leads there without a question.
    /// </summary>
    [Fact]
    public void Play_now_asks_only_who_has_a_choice()
    {
        play.Screen.Guarded(Frame.playNow);
        play.Tap("Play F5");
        play.Until(() => Page == "F5PoolNewPage");

        play.Screen.Guarded(() => game.gotoDashboard());
        game.updateWithCurrentUserData(Manager(level: 9), "");
        play.Screen.Guarded(Frame.playNow);
        play.Until(() => Page == "F5PoolNewPage");
    }

    [Fact]
    public void A_place_where_something_waits_is_marked_until_the_manager_has_been_there()
    {
        var gym = game.FindDeep<MenuTile>(tile => tile.Text == "Gym")!;
        Frame.renderLeftMenuFromDashboard(["Gym"]);
        play.See("1");
        Assert.True(gym.HasNews);

        play.Tap("Menu");
        play.Tap("Gym");
        // The same news is reported again after the visit, and must not bring the mark back.
        Frame.renderLeftMenuFromDashboard(["Gym"]);
        Assert.False(gym.HasNews);
        play.DontSee("1");
    }

    [Fact]
    public void A_new_balance_is_counted_to_on_every_page()
    {
        game.updateWithCurrentUserData(Manager(level: 24, credits: 362.5f), "");
        play.Wait(.1);
        // The display counts up from 320, so the final number must not be there after a tenth of a
        // second, only later.
        play.DontSee("362.5");
        play.See("362.5");
        game.gotoGymPage();
        play.See("362.5");
    }

    [Fact]
    public void Sound_comes_back_as_loud_as_the_manager_had_it()
    {
        game.music_volume = .4f;
        play.Tap(game.FindDeep("Settings")!);
        play.Tap("Music and sounds");
        // The first tap mutes. The defaults of 1 matter here: if the entries weren't written, the
        // getters would return 1 and the check would fail.
        Assert.Equal((0, 0, 0), (game.sound.Music.Volume, game.preferences.getFloat("bg_music_volumn", 1), game.preferences.getInt("click_sound_enabled", 1)));
        play.Tap("Music and sounds");
        // The second tap must restore .4, not full volume, although the stored volume was 0 in
        // between.
        Assert.Equal((.4f, .4f, 1), (game.sound.Music.Volume, game.preferences.getFloat("bg_music_volumn"), game.preferences.getInt("click_sound_enabled")));
        play.Tap("Game manual");
        play.Until(() => Page == "GameManualPage");
    }
}
