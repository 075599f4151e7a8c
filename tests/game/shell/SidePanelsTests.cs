using Vantrel.Core;
using Vantrel.Look;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests the menu and the overview that a wide window shows beside each page.</summary>
public sealed class SidePanelsTests : ClubTests
{
    /// <summary>The space on each side of the page in a window that is wide enough for the side panels.</summary>
    const float MarginWithPanels = 300;

    PermanentMenu SideMenu => Game.FindDeep<PermanentMenu>()!;
    OverviewPanel Overview => Game.FindDeep<OverviewPanel>()!;
    OverviewChat? Chat => Game.FindDeep<OverviewChat>(chat => chat.IsVisible);

    /// <summary>Makes the window so wide that the menu and the overview appear beside the page.</summary>
    void ShowSidePanels() => SetMargin(MarginWithPanels);

    void SetMargin(float margin)
    {
        Driver.Screen.SideMargin = margin;
        Driver.Wait(.1);
    }

    [Fact]
    public void Panels_are_visible_only_in_a_wide_window()
    {
        const float NarrowMargin = 100;
        JoinLeague();

        ShowSidePanels();
        Assert.True(SideMenu.IsVisible);
        Assert.True(Overview.IsVisible);

        SetMargin(NarrowMargin);
        Assert.False(SideMenu.IsVisible);
        Assert.False(Overview.IsVisible);
    }

    [Fact]
    public void Whole_menu_fits_beside_the_page()
    {
        const float SpaceBelow = 8;
        JoinLeague();

        ShowSidePanels();

        var lastPart = SideMenu.FindMatch.Parent!;
        Assert.InRange(lastPart.Y + lastPart.H, 0, SideMenu.H - SpaceBelow);
    }

    [Fact]
    public void Overview_leaves_out_the_match_and_the_global_chat_that_the_home_page_shows()
    {
        JoinLeague();
        UnlockFeature(Feature.Chat);
        Driver.WaitUntil(() => Game.LockedUntilLevel(Feature.Chat) == null);

        ShowSidePanels();

        Assert.True(Overview.IsVisible);
        Assert.False(Overview.Match.IsVisible);
        Assert.False(Overview.Chat.IsVisible);
    }

    /// <summary>The home page shows only the global chat.</summary>
    [Fact]
    public void Alliance_chat_appears_beside_the_home_page_after_it_was_opened_there()
    {
        int allianceChat = JoinAlliance();
        ShowSidePanels();

        Go(new ToChats(allianceChat));

        Driver.WaitUntil(() => GetChatHeading() == "Alliance chat");
    }

    /// <summary>The league page shows the next match itself, so the overview beside it doesn't.</summary>
    [Fact]
    public void Next_match_in_the_overview_leads_to_the_league_page()
    {
        JoinLeague();
        ShowSidePanels();
        OpenFirstMenuEntry(); // any page except the home page, which has no match beside it
        WaitForNextMatch();

        Driver.Tap(Overview.Match);

        Driver.WaitUntil(() => Game.Page!.Route is ToLeague);
        Assert.False(Overview.Match.IsVisible);
    }

    /// <summary>Waits until the overview shows the club's next match.</summary>
    void WaitForNextMatch()
    {
        const int NoMatch = -1;
        Driver.WaitUntil(() => Overview.Match is { IsVisible: true, Match.Id: not NoMatch });
    }

    /// <summary>Opens the first page of the menu that isn't locked, and waits until the menu marks it as open.</summary>
    void OpenFirstMenuEntry()
    {
        var entry = SideMenu.Tiles.First(tile => tile.LockedUntilLevel == null);
        Driver.Tap(entry);
        Driver.WaitUntil(() => entry.IsCurrent);
        ClosePopups();
    }

    /// <summary>
    /// The menu beside the page already leads everywhere, so the back button isn't the first to get the focus.
    /// </summary>
    [Fact]
    public void Tab_key_skips_the_back_button_in_a_wide_window()
    {
        JoinLeague();
        ShowSidePanels();
        OpenFirstMenuEntry();

        Driver.Press(Key.Tab);

        Assert.NotNull(Driver.Screen.Focus.Node);
        Assert.NotSame(Game.Frame!.BackButton, Driver.Screen.Focus.Node);
    }

    [Fact]
    public void Menu_beside_the_page_leads_home_from_pages_without_a_menu()
    {
        JoinLeague();
        ShowSidePanels();
        Go(new ToFiveOverLadder());
        Driver.WaitUntil(() => Game.FindDeep<Menu>(menu => menu.IsVisible) == null);

        Driver.Tap(SideMenu.Home);

        Driver.WaitUntil(() => Game.Page!.Route is ToHome);
    }

    /// <summary>The F6 key moves from one part of the window to the next: the page, the overview, and the menu.</summary>
    [Fact]
    public void F6_key_moves_the_focus_around_the_panels_and_back()
    {
        JoinLeague();
        ShowSidePanels();
        Go(new ToLeague());
        Driver.Press(Key.Tab);
        Driver.Press(Key.Down);
        var focusOnPage = Driver.Screen.Focus.Node;

        Driver.Press(Key.F6);
        Assert.True(Overview.Contains(Driver.Screen.Focus.Node));

        Driver.Press(Key.F6);
        Assert.True(SideMenu.Contains(Driver.Screen.Focus.Node));

        Driver.Press(Key.F6);
        Assert.Same(focusOnPage, Driver.Screen.Focus.Node);
    }

    /// <summary>In a narrow window, the menu is a drawer that opens over the page.</summary>
    [Fact]
    public void Home_and_End_keys_focus_the_first_and_last_entry_of_the_menu_drawer()
    {
        JoinLeague();
        Driver.Tap("Menu");
        Driver.Settle();
        var entries = Game.FindDeep<DrawerMenu>()!.Tiles;

        Driver.Press(Key.End);
        Assert.Same(entries[^1], Driver.Screen.Focus.Node);

        Driver.Press(Key.Home);
        Assert.Same(entries[0], Driver.Screen.Focus.Node);
    }

    [Fact]
    public void Home_and_End_keys_focus_the_first_and_last_entry_of_the_menu_beside_the_page()
    {
        JoinLeague();
        ShowSidePanels();
        Driver.Tap("Menu"); // moves the focus to the menu
        Driver.Settle();

        Driver.Press(Key.End);
        Assert.Same(SideMenu.Tiles[^1], Driver.Screen.Focus.Node);

        Driver.Press(Key.Home);
        Assert.Same(SideMenu.Tiles[0], Driver.Screen.Focus.Node);
    }

    /// <summary>An invitation to an alliance is a task until the manager joins.</summary>
    [Fact]
    public void Task_beside_the_page_disappears_once_it_is_done()
    {
        JoinLeague();
        var alliance = ReceiveInvitationToAlliance();
        string task = $"An alliance wants you: {alliance.Name}";
        ShowSidePanels();
        Go(new ToAllianceSearch());
        Driver.WaitUntil(() => ShowsTask(task));

        Go(new ToAlliance(alliance.Id));
        Driver.Tap("Join");

        Driver.WaitUntil(() => !ShowsTask(task));
    }

    Server.Alliance ReceiveInvitationToAlliance()
    {
        var alliance = World.AllianceTable.First(World.Alliances.HasRoom);
        ChangeWorld(() =>
        {
            World.AllianceTable.Edit(alliance).IsOpen = true;
            World.Managers.Edit(Manager).Alliances = new() { UnseenInvitationId = alliance.Id, InvitationCount = 1 };
        });
        return alliance;
    }

    /// <summary>Whether the overview beside the page lists a task.</summary>
    bool ShowsTask(string title) => Overview.Tasks.Lines.Any(line => line.Active && line.Task.Title == title);

    [Fact]
    public void Chat_last_opened_is_shown_beside_other_pages()
    {
        int allianceChat = JoinAlliance();
        ShowSidePanels();
        Go(new ToFinances());
        Driver.WaitUntil(() => GetChatHeading() == "Global chat");

        VisitChat(allianceChat);

        Driver.WaitUntil(() => GetChatHeading() == "Alliance chat");
        Driver.WaitUntil(() => Chat!.FindDeep<Paragraph>(line => line.Text == "We meet at eight.") != null);
    }

    /// <summary>A narrow window doesn't show the chat, so the game needn't receive its messages.</summary>
    [Fact]
    public void Game_follows_the_chat_beside_the_page_only_in_a_wide_window()
    {
        int allianceChat = JoinAlliance();
        ShowSidePanels();
        VisitChat(allianceChat);
        WaitForListening(Rooms.OfChat(allianceChat));

        SetMargin(0); // makes the window narrow

        WaitForListening(Rooms.OfChat(allianceChat), isListening: false);
    }

    /// <summary>The overview beside a page shows the chat that the manager has opened last.</summary>
    [Fact]
    public void Global_chat_replaces_the_chat_of_an_alliance_that_the_manager_has_left()
    {
        int allianceChat = JoinAlliance();
        ShowSidePanels();
        VisitChat(allianceChat);
        Driver.WaitUntil(() => GetChatHeading() == "Alliance chat");

        ChangeWorld(() => World.Alliances.Leave(Manager));
        ReopenSidePanels();

        Driver.WaitUntil(() => GetChatHeading() == "Global chat");
        Driver.DontSee("You aren't part of this conversation.");
    }

    /// <summary>Reads a chat on its own page, and then goes on to a page with the chat beside it.</summary>
    void VisitChat(int chat)
    {
        Go(new ToChats(chat));
        Driver.See("We meet at eight.");
        Go(new ToFinances());
    }

    void ReopenSidePanels() => Driver.Screen.RunGuarded(() => Game.RecreateFrame(new ToFinances()));

    /// <summary>Joins an alliance whose founder has written in its chat, and returns the chat's ID.</summary>
    int JoinAlliance()
    {
        JoinLeague();
        var alliance = World.AllianceTable.First(World.Alliances.HasRoom);
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(9);
            World.Alliances.AddMember(alliance, Manager);
            World.Chats.Write(alliance.ChatBox, World.Managers[alliance.FounderId], "We meet at eight.");
        });
        ClosePopups();
        return alliance.ChatBox;
    }

    string? GetChatHeading() => Chat?.FindDeep<Label>()?.Text;

    /// <summary>Later news moves into the line that the manager is pressing, and the old news moves down.</summary>
    [Fact]
    public void Pressed_news_opens_its_own_page_even_if_later_news_arrives()
    {
        JoinLeague();
        AddNews("They have never answered.", PageNames.Team, OwnClub.Id);
        ShowNewsBesideLeague();
        var place = WaitForNews("They have never answered.");

        Driver.Screen.Pointer.Down(place);
        AddNews("They have answered after all.", PageNames.Player, OwnClub.PlayerIds[0]);
        WaitForNews("They have answered after all.");
        Driver.Screen.Pointer.Up(place);

        Driver.WaitUntil(() => Game.Page!.Route is ToTeam team && team.Id == OwnClub.Id);
    }

    [Fact]
    public void Pressed_news_counts_as_read()
    {
        JoinLeague();
        AddNews("They have answered.", PageNames.Player, OwnClub.PlayerIds[0]);
        ShowNewsBesideLeague();

        Driver.Tap(WaitForNews("They have answered."));

        WaitForPush(() =>
            World.Notices.NoticesOf(Manager).Single(notice => notice.Message == "They have answered.").IsRead
        );
    }

    /// <param name="page">The page to which the news leads, with the ID of what that page shows.</param>
    void AddNews(string text, string page, int id) => ChangeWorld(() => World.Notices.Add(Manager, text, page, id));

    void ShowNewsBesideLeague()
    {
        ClosePopups();
        ShowSidePanels();
        Go(new ToLeague());
    }

    /// <summary>Waits until news can be pressed beside the page, and returns the middle of its line.</summary>
    SKPoint WaitForNews(string text)
    {
        Driver.WaitUntil(() => FindLine() is { IsVisible: true });
        Driver.Settle();
        var area = FindLine()!.ScreenArea;
        return new(area.MidX, area.MidY);

        OverviewNewsLine? FindLine() => Overview.News.Lines.FirstOrDefault(line => line.News.Message == text);
    }

    /// <summary>The celebration takes the whole window, so the page moves to its middle.</summary>
    [Fact]
    public void Celebration_hides_the_panels_beside_the_page_until_it_is_closed()
    {
        const float PageOffset = 300;
        ClosePopups();
        Driver.Screen.SideMargin = 700;
        Driver.Screen.PageOffset = PageOffset;

        Game.Show(new WarmUpWinPopup(new()));
        Driver.WaitUntil(() => Game.SidePanels.Alpha == 0);
        Assert.Equal(0, Driver.Screen.PageOffset);

        Driver.Tap("Continue");
        Driver.WaitUntil(() => Game.SidePanels.Alpha == 1);
        Driver.WaitUntil(() => Driver.Screen.PageOffset == PageOffset);
    }
}
