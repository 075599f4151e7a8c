using Vantrel.Core;
using Vantrel.Look;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests the menu and the overview that a wide window shows beside each page.</summary>
public sealed class SidePanelsTests : ClubTests
{
    /// <summary>The space on either side of the page, of which the panels need about 300.</summary>
    const float WideMargin = 300;

    PermanentMenu SideMenu => Game.FindDeep<PermanentMenu>()!;
    OverviewPanel Overview => Game.FindDeep<OverviewPanel>()!;
    OverviewChat? Chat => Game.FindDeep<OverviewChat>(chat => chat.IsVisible);

    void SetMargin(float margin)
    {
        Driver.Screen.SideMargin = margin;
        Driver.Wait(.1);
    }

    [Fact]
    public void Panels_are_visible_only_in_a_wide_window()
    {
        JoinLeague();

        SetMargin(WideMargin);
        Assert.True(SideMenu.IsVisible);
        Assert.True(Overview.IsVisible);
        var findMatch = SideMenu.FindMatch.Parent!;
        Assert.InRange(findMatch.Y + findMatch.H, 0, SideMenu.H - 8);

        SetMargin(100);
        Assert.False(SideMenu.IsVisible);
        Assert.False(Overview.IsVisible);
    }

    [Fact]
    public void Overview_shows_the_next_match_except_beside_pages_that_show_it_themselves()
    {
        JoinLeague();
        SetMargin(WideMargin);
        Assert.False(Overview.Match.IsVisible);
        Assert.False(Overview.Chat.IsVisible);

        var fixtures = SideMenu.Tiles.First(tile => tile.LockedUntilLevel == null);
        Driver.Tap(fixtures);
        Driver.WaitUntil(() => fixtures.IsCurrent);
        Driver.WaitUntil(() => Overview.Match is { IsVisible: true, Match.Id: not -1 });
        ClosePopups();

        Driver.Tap(Overview.Match);
        Driver.WaitUntil(() => Game.Page!.Route is ToLeague);
        Assert.False(Overview.Match.IsVisible);
    }

    /// <summary>The menu beside the page already leads everywhere.</summary>
    [Fact]
    public void Tab_key_skips_the_back_button_in_a_wide_window()
    {
        JoinLeague();
        SetMargin(WideMargin);
        Driver.Tap(SideMenu.Tiles.First(tile => tile.LockedUntilLevel == null));
        Driver.WaitUntil(() => Game.Page!.Route is not ToHome);
        ClosePopups();

        Driver.Press(Key.Tab);

        Assert.NotNull(Driver.Screen.Focus.Node);
        Assert.NotSame(Game.Frame!.BackButton, Driver.Screen.Focus.Node);
    }

    [Fact]
    public void Menu_beside_the_page_leads_home_from_pages_without_a_menu()
    {
        JoinLeague();
        SetMargin(WideMargin);
        Go(new ToFiveOverLadder());
        Driver.WaitUntil(() => Game.FindDeep<Menu>(menu => menu.IsVisible) == null);

        Driver.Tap(SideMenu.Home);

        Driver.WaitUntil(() => Game.Page!.Route is ToHome);
    }

    [Fact]
    public void F6_key_moves_the_focus_around_the_panels_and_back()
    {
        JoinLeague();
        SetMargin(WideMargin);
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

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Home_and_End_keys_focus_the_first_and_last_menu_entry(bool isWindowWide)
    {
        JoinLeague();
        SetMargin(isWindowWide ? WideMargin : 0);
        Driver.Tap("Menu");
        Driver.Wait(1);
        Assert.Equal(isWindowWide, Game.Frame!.IsMenuPermanent);
        var entries = isWindowWide ? SideMenu.Tiles : Game.FindDeep<DrawerMenu>()!.Tiles;

        Driver.Press(Key.End);
        Assert.Same(entries[^1], Driver.Screen.Focus.Node);

        Driver.Press(Key.Home);
        Assert.Same(entries[0], Driver.Screen.Focus.Node);
    }

    [Fact]
    public void Task_beside_the_page_disappears_once_it_is_done()
    {
        JoinLeague();
        var alliance = World.AllianceTable.First(World.Alliances.HasRoom);
        ChangeWorld(() =>
        {
            World.AllianceTable.Edit(alliance).IsOpen = true;
            World.Managers.Edit(Manager).Alliances = new() { UnseenInvitationId = alliance.Id, InvitationCount = 1 };
        });
        SetMargin(WideMargin);
        Go(new ToAllianceSearch());
        Driver.WaitUntil(ShowsInvitation);

        Go(new ToAlliance(alliance.Id));
        Driver.Tap("Join");

        Driver.WaitUntil(() => !ShowsInvitation());

        bool ShowsInvitation() =>
            Overview.Tasks.Lines.Any(line =>
                line.Active && line.Task.Title == $"An alliance wants you: {alliance.Name}"
            );
    }

    [Fact]
    public void Chat_last_opened_is_shown_beside_other_pages()
    {
        int allianceChat = JoinAlliance();
        SetMargin(WideMargin);
        Go(new ToFinances());
        Driver.WaitUntil(() => GetChatHeading() == "Global chat");

        Go(new ToChats(allianceChat));
        Driver.See("We meet at eight.");
        Go(new ToFinances());

        Driver.WaitUntil(() => GetChatHeading() == "Alliance chat");
        Driver.WaitUntil(() => Chat!.FindDeep<Paragraph>(line => line.Text == "We meet at eight.") != null);
        WaitForListening(Rooms.OfChat(allianceChat));

        // a narrow window doesn't show the chat, so the game needn't receive its messages
        SetMargin(0);
        WaitForListening(Rooms.OfChat(allianceChat), isListening: false);
    }

    [Fact]
    public void Global_chat_replaces_the_chat_of_an_alliance_that_the_manager_has_left()
    {
        int allianceChat = JoinAlliance();
        SetMargin(WideMargin);
        Go(new ToChats(allianceChat));
        Driver.See("We meet at eight.");
        Go(new ToFinances());
        Driver.WaitUntil(() => GetChatHeading() == "Alliance chat");

        ChangeWorld(() => World.Alliances.Leave(Manager));
        Driver.Screen.RunGuarded(() => Game.RecreateFrame(new ToFinances()));

        Driver.WaitUntil(() => GetChatHeading() == "Global chat");
        Driver.DontSee("You aren't part of this conversation.");
    }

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

    [Fact]
    public void Pressed_news_opens_its_own_page_even_if_newer_news_arrives()
    {
        const string OldNews = "They have never answered.";
        const string LatestNews = "They have answered after all.";
        JoinLeague();
        int rivalId = World.Leagues[OwnClub.LeagueId].Table.First(standing => standing.ClubId != OwnClub.Id).ClubId;
        ChangeWorld(() => World.Notices.Add(Manager, OldNews, PageNames.Team, rivalId));
        ClosePopups();
        SetMargin(WideMargin);
        Go(new ToLeague());
        Driver.WaitUntil(() => FindLine(OldNews) is { IsVisible: true });
        Driver.Wait(1);

        var area = FindLine(OldNews)!.ScreenArea;
        var center = new SKPoint(area.MidX, area.MidY);
        Driver.Screen.Pointer.Down(center);
        // the latest news moves into the pressed line before the manager releases the button
        ChangeWorld(() => World.Notices.Add(Manager, LatestNews, PageNames.Player, OwnClub.PlayerIds[0]));
        Driver.WaitUntil(() => FindLine(LatestNews) != null);
        Driver.Screen.Pointer.Up(center);

        Driver.WaitUntil(() => Game.Page!.Route is ToTeam { Id: var id } && id == rivalId);
        WaitForPush(() => World.Notices.NoticesOf(Manager).Single(notice => notice.Message == OldNews).IsRead);

        OverviewNewsLine? FindLine(string news) =>
            Overview.News.Lines.FirstOrDefault(line => line.News.Message == news);
    }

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
