using Vantrel.Core;
using Vantrel.Look;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public class SidePanelsTests : ClubTests
{
    [Fact]
    public void Wide_window_shows_the_menu_and_the_next_match_beside_pages()
    {
        JoinLeague();
        ClosePopups();
        var menu = Game.FindDeep<PermanentMenu>()!;
        var overview = Game.FindDeep<OverviewPanel>()!;
        Driver.Screen.SideMargin = 300;
        Driver.Wait(.1);
        Assert.False(overview.Match.IsVisible || overview.Chat.IsVisible, "Home has both itself.");
        Assert.InRange(menu.FindMatch.Parent!.Y + menu.FindMatch.Parent.H, 0, menu.H - 8);

        var fixtures = menu.Tiles.First(tile => tile.LockedUntilLevel == null);
        Driver.Tap(fixtures);
        Driver.WaitUntil(() => fixtures.IsCurrent);
        Driver.WaitUntil(() => overview.Match is { IsVisible: true, Match.Id: not -1 });
        ClosePopups();
        Driver.Press(Key.Tab);
        Assert.NotSame(Game.Frame!.BackButton, Driver.Screen.Focus.Node);
        Driver.Tap(overview.Match);
        Driver.WaitUntil(() => Game.Page!.Route is ToLeague);
        Assert.False(overview.Match.IsVisible, "The page shows the match itself.");

        Driver.Screen.SideMargin = 100;
        Driver.Wait(.1);
        Assert.False(menu.IsVisible || overview.IsVisible);
    }

    [Fact]
    public void Menu_beside_the_page_leads_home_from_pages_without_a_menu()
    {
        JoinLeague();
        ClosePopups();
        Driver.Screen.SideMargin = 300;
        Go(new ToFiveOverLadder());
        Driver.WaitUntil(() => Game.FindDeep<Menu>(menu => menu.IsVisible) == null);
        Driver.Tap(Game.FindDeep<PermanentMenu>()!.Home);
        Driver.WaitUntil(() => Game.Page!.Route is ToHome);
    }

    [Fact]
    public void F6_key_moves_the_focus_around_the_panels_and_back()
    {
        JoinLeague();
        ClosePopups();
        Driver.Screen.SideMargin = 300;
        Go(new ToLeague());
        Driver.Press(Key.Tab);
        Driver.Press(Key.Down);
        var before = Driver.Screen.Focus.Node;
        foreach (var part in new Node[] { Game.FindDeep<OverviewPanel>()!, Game.FindDeep<PermanentMenu>()! })
        {
            Driver.Press(Key.F6);
            Assert.True(part.Contains(Driver.Screen.Focus.Node));
        }
        Driver.Press(Key.F6);
        Assert.Same(before, Driver.Screen.Focus.Node);
    }

    [Theory]
    [InlineData(300), InlineData(0)]
    public void Home_and_End_keys_focus_the_first_and_last_menu_entry(float margin)
    {
        JoinLeague();
        ClosePopups();
        Driver.Screen.SideMargin = margin;
        Driver.Wait(.1);
        Driver.Tap("Menu");
        Driver.Wait(1);
        var entries = Game.Frame!.IsMenuPermanent
            ? Game.FindDeep<PermanentMenu>()!.Tiles
            : Game.FindDeep<DrawerMenu>()!.Tiles;
        foreach (var (key, entry) in new[] { (Key.End, entries[^1]), (Key.Home, entries[0]) })
        {
            Driver.Press(key);
            Assert.Same(entry, Driver.Screen.Focus.Node);
        }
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
        Driver.Screen.SideMargin = 300;
        Go(new ToAllianceSearch());
        Driver.WaitUntil(IsAsked);
        Go(new ToAlliance(alliance.Id));
        Driver.Tap("Join");
        Driver.WaitUntil(() => !IsAsked());

        bool IsAsked() =>
            Game.FindDeep<OverviewPanel>()!
                .Tasks.Lines.Any(line => line.Active && line.Task.Title == $"An alliance wants you: {alliance.Name}");
    }

    [Fact]
    public void Chat_last_opened_stays_beside_the_page_until_the_manager_leaves_it()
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
        Driver.Screen.SideMargin = 300;
        Go(new ToFinances());
        Driver.WaitUntil(() => Heading() == "Global chat");

        Go(new ToChats(alliance.ChatBox));
        Driver.WaitUntil(() => Heading() == "Alliance chat");
        Assert.NotNull(Chat!.FindDeep<Paragraph>(line => line.Text == "We meet at eight."));
        Go(new ToFinances());
        WaitForListening(Rooms.OfChat(alliance.ChatBox));
        Driver.Screen.SideMargin = 0;
        WaitForListening(Rooms.OfChat(alliance.ChatBox), isListening: false);
        Driver.Screen.SideMargin = 300;

        ChangeWorld(() => World.Alliances.Leave(Manager));
        Driver.Screen.RunGuarded(() => Game.RecreateFrame(new ToFinances()));
        Driver.WaitUntil(() => Heading() == "Global chat");
        Driver.DontSee("You aren't part of this conversation.");

        string? Heading() => Chat?.FindDeep<Label>()?.Text;
    }

    OverviewChat? Chat => Game.FindDeep<OverviewChat>(chat => chat.IsVisible);

    [Fact]
    public void Pressed_news_opens_its_own_page_even_if_newer_news_arrives()
    {
        JoinLeague();
        int rival = World.Leagues[OwnClub.LeagueId].Table.First(standing => standing.ClubId != OwnClub.Id).ClubId;
        ChangeWorld(() => World.Notices.Add(Manager, "They have never answered.", PageNames.Team, rival));
        ClosePopups();
        Driver.Screen.SideMargin = 300;
        Go(new ToLeague());
        Driver.WaitUntil(() => Line("They have never answered.") is { IsVisible: true });
        Driver.Wait(1);
        var pressed = Line("They have never answered.")!.ScreenArea;
        Driver.Screen.Pointer.Down(new(pressed.MidX, pressed.MidY));
        // more recent news moves into the pressed line before the manager releases the button
        ChangeWorld(() =>
            World.Notices.Add(Manager, "They have answered after all.", PageNames.Player, OwnClub.PlayerIds[0])
        );
        Driver.WaitUntil(() => Line("They have answered after all.") != null);
        Driver.Screen.Pointer.Up(new(pressed.MidX, pressed.MidY));
        Driver.WaitUntil(() => Game.Page!.Route is ToTeam { Id: var id } && id == rival);
        WaitForPush(() =>
            World
                .Notices.NoticesOf(Manager)
                .Single(notice => notice.PageId == rival && notice.Page == PageNames.Team)
                .IsRead
        );

        OverviewNewsLine? Line(string words) =>
            Game.FindDeep<OverviewPanel>()!.News.Lines.FirstOrDefault(line => line.News.Message == words);
    }

    [Fact]
    public void Celebration_hides_the_panels_beside_the_page_until_it_is_closed()
    {
        ClosePopups();
        Driver.Screen.SideMargin = 700;
        Driver.Screen.PageOffset = 300;
        Game.Show(new WarmUpWinPopup(new()));
        Driver.WaitUntil(() => Game.SidePanels.Alpha == 0);
        Assert.Equal(0, Driver.Screen.PageOffset);

        Driver.Tap("Continue");
        Driver.WaitUntil(() => Game.SidePanels.Alpha == 1 && Driver.Screen.PageOffset == 300);
    }
}
