/*
 * Checks the panels beside a page: the menu, and the desk with the next match, tasks, chat and
 * news. Tests set Play.Screen.Margin to make room for them, or to take it away, and then go to a
 * page. Changes to the server's World go through Change, and the panels catch up later, so results
 * are polled with Until rather than asserted at once.
 */
using Vantrel.Core;
using Vantrel.Look;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public class SurroundingsTests : ClubTests
{
    [Fact]
    public void Wide_window_shows_the_menu_and_the_next_match_beside_pages()
    {
        JoinLeague();
        LeaveNews();
        var (menu, desk) = (Game.FindDeep<StandingMenu>()!, Game.FindDeep<DeskView>()!);
        Play.Screen.Margin = 300;
        Play.Wait(.1);
        Assert.False(desk.Match.Shown || desk.Chat.Shown, "Home has both itself.");
        // Y + H is the lower edge of the box around FindMatch. It must leave at least 8 units
        // free: in a menu 600 high, it may end at 592 at most.
        Assert.InRange(menu.FindMatch.Parent!.Y + menu.FindMatch.Parent.H, 0, menu.H - 8);

        var fixtures = menu.Tiles.First(tile => tile.OpensAt == null);
        Play.Tap(fixtures);
        Play.Until(() => fixtures.Lit);
        // Being shown is not enough: the panel is tapped below, so it must also hold a match whose
        // Id isn't -1.
        Play.Until(() => desk.Match is { Shown: true, Match.Id: not -1 });
        LeaveNews();
        Play.Press(Key.Tab);
        Assert.NotSame(Game.Frame!.BackButton, Play.Screen.Focus.Node);
        Play.Tap(desk.Match);
        Play.Until(() => Game.Page!.Route is ToLeague);
        Assert.False(desk.Match.Shown, "The page shows the match itself.");

        Play.Screen.Margin = 100;
        Play.Wait(.1);
        Assert.False(menu.Shown || desk.Shown);
    }

    [Fact]
    public void Menu_beside_the_page_leads_home_from_pages_without_a_menu()
    {
        JoinLeague();
        LeaveNews();
        Play.Screen.Margin = 300;
        Go(new ToF5Ladder());
        // Once no Menu is shown in the game, StandingMenu is what remains to lead home.
        Play.Until(() => Game.FindDeep<Menu>(menu => menu.Shown) == null);
        Play.Tap(Game.FindDeep<StandingMenu>()!.Home);
        Play.Until(() => Game.Page!.Route is ToHome);
    }

    [Fact]
    public void F6_key_moves_the_focus_around_the_panels_and_back()
    {
        JoinLeague();
        LeaveNews();
        Play.Screen.Margin = 300;
        Go(new ToLeague());
        Play.Press(Key.Tab);
        Play.Press(Key.Down);
        var before = Play.Screen.Focus.Node;
        // F6 goes from the page to the desk, then to the menu. The third press must return to the
        // very node that had the focus before, not just to the page.
        foreach (var part in new Node[] { Game.FindDeep<DeskView>()!, Game.FindDeep<StandingMenu>()! })
        {
            Play.Press(Key.F6);
            Assert.True(part.Holds(Play.Screen.Focus.Node));
        }
        Play.Press(Key.F6);
        Assert.Same(before, Play.Screen.Focus.Node);
    }

    /// <summary>
    /// The two margins cover both menus: IsMenuStanding decides whether the entries are read from
    /// StandingMenu or from SideMenu.
    /// </summary>
    [Theory]
    [InlineData(300), InlineData(0)]
    public void Home_and_End_keys_focus_the_first_and_last_menu_entry(float margin)
    {
        JoinLeague();
        LeaveNews();
        Play.Screen.Margin = margin;
        Play.Wait(.1);
        Play.Tap("Menu");
        Play.Wait(1);
        var places = Game.Frame!.IsMenuStanding ? Game.FindDeep<StandingMenu>()!.Tiles : Game.FindDeep<SideMenu>()!.Tiles;
        // End comes first, so that Home has to bring the focus back from the last entry and can't
        // pass by finding it on the first already.
        foreach (var (key, place) in new[] { (Key.End, places[^1]), (Key.Home, places[0]) })
        {
            Play.Press(key);
            Assert.Same(place, Play.Screen.Focus.Node);
        }
    }

    [Fact]
    public void Task_beside_the_page_disappears_once_it_is_done()
    {
        JoinLeague();
        var alliance = World.AllianceTable.First(World.Alliances.HasRoom);
        Change(() =>
        {
            World.AllianceTable.Change(alliance).IsOpen = true;
            World.Managers.Change(Manager).Alliances = new() { InvitedTo = alliance.Id, Invitations = 1 };
        });
        Play.Screen.Margin = 300;
        Go(new ToAllianceSearch());
        Play.Until(IsAsked);
        Go(new ToAlliance(alliance.Id));
        Play.Tap("Join");
        Play.Until(() => !IsAsked());

        // The title includes the alliance's name, so other tasks don't count. A line that still
        // exists but is no longer Active counts as gone.
        bool IsAsked() => Game.FindDeep<DeskView>()!.Tasks.Lines.Any(line => line.Active && line.Task.Title == $"An alliance wants you: {alliance.Name}");
    }

    [Fact]
    public void Chat_last_opened_stays_beside_the_page_until_the_manager_leaves_it()
    {
        JoinLeague();
        var alliance = World.AllianceTable.First(World.Alliances.HasRoom);
        Change(() =>
        {
            World.Managers.Change(Manager).Reputation = Reputations.PointsOf(9);
            World.Alliances.Enter(alliance, Manager);
            World.Chats.Write(alliance.ChatBox, World.Managers[alliance.FounderId], "We meet at eight.");
        });
        LeaveNews();
        Play.Screen.Margin = 300;
        Go(new ToFinances());
        Play.Until(() => Heading() == "Global chat");

        Go(new ToChats(alliance.ChatBox));
        Play.Until(() => Heading() == "Alliance chat");
        Assert.NotNull(Chat!.FindDeep<Paragraph>(line => line.Text == "We meet at eight."));
        Go(new ToFinances());
        AwaitListening(Rooms.OfChat(alliance.ChatBox));
        // Without room for the chat, the game must stop listening to its room. The margin is then
        // restored for the last part.
        Play.Screen.Margin = 0;
        AwaitListening(Rooms.OfChat(alliance.ChatBox), isThere: false);
        Play.Screen.Margin = 300;

        // The chat opened last is now closed to the manager. After the frame is built anew, the
        // panel must fall back to the global chat instead of showing a refusal.
        Change(() => World.Alliances.Leave(Manager));
        Play.Screen.Guarded(() => Game.FrameAnew(new ToFinances()));
        Play.Until(() => Heading() == "Global chat");
        Play.DontSee("You don't take part in this conversation.");

        string? Heading() => Chat?.FindDeep<Label>()?.Text;
    }

    /// <summary>
    /// Null while no chat is shown. Heading passes that on, so an Until that compares it simply
    /// keeps waiting.
    /// </summary>
    DeskChat? Chat => Game.FindDeep<DeskChat>(chat => chat.Shown);

    [Fact]
    public void Pressed_news_opens_its_own_page_even_if_newer_news_arrives()
    {
        JoinLeague();
        int rival = World.Leagues[Own.LeagueId].Table.First(standing => standing.ClubId != Own.Id).ClubId;
        // This notice leads to a team and the later one to a player, so the route at the end tells
        // which of them was opened.
        Change(() => World.Notices.Tell(Manager, "They have never answered.", PageNames.Team, rival));
        LeaveNews();
        Play.Screen.Margin = 300;
        Go(new ToLeague());
        Play.Until(() => Line("They have never answered.") is { Shown: true });
        Play.Wait(1);
        // The position is kept because the line moves when newer news arrives. Pointer.Up must hit
        // the same point as Pointer.Down, though another line is there by then.
        var place = Line("They have never answered.")!.OnScreen;
        Play.Screen.Pointer.Down(new(place.MidX, place.MidY));
        // newer news takes that place before the manager lets go
        Change(() => World.Notices.Tell(Manager, "They have answered after all.", PageNames.Player, Own.PlayerIds[0]));
        Play.Until(() => Line("They have answered after all.") != null);
        Play.Screen.Pointer.Up(new(place.MidX, place.MidY));
        Play.Until(() => Game.Page!.Route is ToTeam { Id: var id } && id == rival);
        // Checks the server's side as well: the pressed notice must be marked as read. Single also
        // demands that exactly one notice matches.
        Await(() => World.Notices.Of(Manager).Single(notice => notice.PageId == rival && notice.Page == PageNames.Team).IsRead);

        DeskNewsLine? Line(string words) => Game.FindDeep<DeskView>()!.News.Lines.FirstOrDefault(line => line.News.Message == words);
    }

    [Fact]
    public void Celebration_hides_the_panels_beside_the_page_until_it_is_closed()
    {
        LeaveNews();
        (Play.Screen.Margin, Play.Screen.Aside) = (700, 300);
        Game.Show(new WinPopup(new()));
        // By the time the panels have faded out, Aside must have dropped from 300 to 0. Closing
        // the popup has to bring back both the opacity and the 300.
        Play.Until(() => Game.Surroundings.Alpha == 0);
        Assert.Equal(0, Play.Screen.Aside);

        Play.Tap("Continue");
        Play.Until(() => Game.Surroundings.Alpha == 1 && Play.Screen.Aside == 300);
    }
}
