/*
 * Plays through the alliance pages of the game and checks the screen, the client's own state or
 * the world behind it. A test usually prepares the world inside Change, opens a page with Go, then
 * taps, types and waits through Play; World, Game, Manager and these helpers come from the base
 * class. Two tests need no world: they wrap a RealPage with canned answers in a Play of their own.
 * Another calls SquadDuel directly. Steps build on each other, so a wait between two taps usually
 * makes sure that the page has reached the state the next tap needs.
 */
using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class AllianceTests : ClubTests
{
    /// <summary>
    /// The founder is the only member, so leaving empties the alliance. Both taps go to the caption
    /// "Leave": the first brings up the question and the second answers it, which is why the
    /// question is awaited in between.
    /// </summary>
    [Fact]
    public void Last_member_who_leaves_an_alliance_is_led_to_the_search()
    {
        Change(() => World.Alliances.Open(Manager, "The Sundowners", "", isOpen: false));
        Go(new ToAlliance(World.Alliances.Of(Manager)!.Id));
        Play.Tap(Manager.Name, "See the club");
        Play.Tap("Leave", "Leave the alliance?");
        Play.Tap("Leave", () => Game.Page?.Route is ToAllianceSearch);
        Play.See("You have left The Sundowners.");
    }

    [Fact]
    public void Age_of_alliance_events_updates_while_the_page_is_open()
    {
        Change(() =>
        {
            World.Alliances.Open(Manager, "The Sundowners", "", isOpen: false);
            World.Alliances.Count(Manager, 5, "A win to remember");
        });
        Go(new ToAlliance());
        Play.ScrollTo("A win to remember");
        Play.See("Just now");
        // After 70 seconds the event is one full minute old, so the label must turn from "Just
        // now" to "1 minute ago". The page isn't opened again, so it has to refresh the age by
        // itself.
        Pass(70);
        Play.See("1 minute ago");
    }

    [Fact]
    public void Manager_who_left_an_alliance_sees_when_they_can_rejoin()
    {
        // WhyNot gives the reason for a refusal as text, and an empty text means that the alliance
        // would take the manager.
        var alliance = World.AllianceTable.First(alliance => World.AllianceDoors.WhyNot(Manager, alliance) == "");
        Change(() =>
        {
            // Joining and leaving happen in one change, before the page opens, so the page only
            // has to deal with a manager who has already left.
            World.Alliances.Enter(alliance, Manager);
            World.Alliances.Leave(Manager);
        });
        Go(new ToAlliance(alliance.Id));
        Play.See("members");
        Play.Tap(Game.FindDeep<AllianceView>()!.JoinButton);
        Play.See("opens for you again in");
        // The refusal must not leave a request behind in the world, so the message on the screen
        // alone isn't enough.
        Assert.Empty(World.JoinRequestsOf[Manager.Id]);
    }

    /// <summary>
    /// One continuous story with two clients, in which later steps rely on earlier ones. The motto
    /// typed near the start stays unsaved until the founder gives it up, just before lending a
    /// player.
    /// </summary>
    [Fact]
    public void Founder_admits_another_manager_and_lends_them_a_player()
    {
        JoinLeague();
        var ann = Manager;
        Change(() =>
        {
            // Founding needs both the level and the price. PointsOf turns the level into the
            // reputation that reaches it.
            World.Managers.Change(ann).Reputation = Reputations.PointsOf(Alliances.LevelToFound);
            World.Bank.PayGlintcoins(ann, Alliances.Price, "Bought");
        });
        Go(new ToHome());
        LeaveNews();
        Go(new ToAlliance());
        Play.Tap("Found your own alliance");
        Play.See("Your own alliance");
        Play.Type("The Sundowners");
        Play.Tap("They ask first");
        Play.Tap("Found the alliance");
        Play.See("THE SUNDOWNERS");

        // the text that the manager is typing is kept when the page is updated
        Play.Tap("Settings");
        Play.Tap("Motto");
        Play.Type("Tea first");
        // Must be a manager without an alliance, because this one joins Ann's while she is typing.
        var first = World.Managers.First(manager => manager.IsComputer && World.Alliances.Of(manager) == null);
        Change(() => World.Alliances.Enter(World.Alliances.Of(ann)!, first));
        Play.See(first.Name);
        Play.See("Tea first");

        var (game, his) = StartSecondGame();
        // The second game has just added a human manager, and the last one in the list is taken to
        // be its player.
        var bob = World.Managers.Last(manager => !manager.IsComputer);
        int house;
        // The ID is copied out while the gate is held, so the steps below need only the number and
        // not the alliance.
        lock (World.Gate) house = World.Alliances.Of(ann)!.Id;
        his.Screen.Guarded(() => game.Go(new ToAlliance(house)));
        his.Tap("Matches");
        his.See("They haven't played a series lately.");
        // Goes to the same alliance again to get from its matches back to the page with the button
        // for asking.
        his.Screen.Guarded(() => game.Go(new ToAlliance(house)));
        his.Tap("Ask to join");
        his.See("They have been asked");

        // no toast announces the request, since the open page already shows it
        Play.Tap("House");
        Play.See("Let in");
        // A toast could come a little late. Without this pause, the check below might pass before
        // it had a chance to appear.
        Play.Wait(1);
        Assert.False(Play.Says("would like to join"));
        Play.Tap("Let in");
        Play.See(bob.Name);
        his.Screen.Guarded(() => game.Go(new ToAlliance()));
        his.Tap("Ask for a player");
        his.Type("Somebody who can bat");
        his.Tap("Send");
        his.See("Yours");

        // The motto "Tea first" is still unsaved, so even going to the alliance again raises the
        // question. The request for a player can be answered only after it is confirmed.
        Go(new ToAlliance());
        Play.See("Forget your changes?");
        Play.Tap("Yes");
        Play.Tap("Lend");
        Play.See("Lend a player");
        Play.Tap(Play.Screen.Above.FindDeep<LendPlayerView>()!.LendButton);
        Play.Tap("Lend him");
        // The loan reaches the world some time after the tap, so the count is polled rather than
        // asserted once.
        Play.Until(() => Borrowed() == 1);

        int Borrowed()
        {
            lock (World.Gate) return World.Loans.BorrowedBy(World.Clubs[bob.ClubId]).Count();
        }
    }

    /// <summary>
    /// The level changes while the search is open and nothing navigates afterwards, so the button
    /// must become enabled on the open page.
    /// </summary>
    [Fact]
    public void Founding_an_alliance_unlocks_as_soon_as_the_level_is_reached()
    {
        JoinLeague();
        Go(new ToAllianceSearch());
        Play.See($"Found your own at level {Alliances.LevelToFound}");
        Change(() => World.Managers.Change(Manager).Reputation = Reputations.PointsOf(Alliances.LevelToFound));
        Play.Until(() => Game.FindDeep<AllianceSearchView>()!.CreateButton.Enabled);
    }

    /// <summary>Not every server includes the alliance in the manager's data, which come with each response.</summary>
    [Fact]
    public void Own_alliance_opens_even_if_the_managers_data_do_not_name_it()
    {
        // The route names no alliance, so the page asks for ID 0 and gets alliance 3 in return.
        // Only the two flags in this answer say that the manager is a member.
        var page = new AlliancePage { Alliance = new() { Id = 3, Name = "Night Watch" }, IsMemberOfAlliance = true, IsMemberOfCurrentAlliance = true };
        new Play(new RealPage(new ToAlliance(), (ApiHelper.AllianceHomePage(0), page))).See("NIGHT WATCH");
    }

    [Fact]
    public void Squad_wins_are_counted_if_only_the_winners_name_is_known()
    {
        // The Owls play away and are named as the winner, which gives (0, 1). The second match
        // names no winner and must count for neither side.
        AllianceSeriesStructureFixture won = new() { HomeTeamName = "Hawks", AwayTeamName = "Owls", WinnerTeamName = "Owls" };
        Assert.Equal((0, 1), SquadDuel.Wins([won, new() { HomeTeamName = "Hawks", AwayTeamName = "Owls" }]));
    }

    [Fact]
    public void Alliance_that_drops_in_the_ranking_is_listed_only_once()
    {
        Core.Alliance ahead = new() { Id = 1, Name = "Night Watch" }, behind = new() { Id = 2, Name = "Old Oak" }, last = new() { Id = 3, Name = "Last Over" };
        // Counts the requests: the first gets "Night Watch" and "Old Oak", and any later one gets
        // "Old Oak" and "Last Over". Four entries are sent in two pages, but only three different
        // alliances.
        int pages = 0;
        var play = new Play(new RealPage(new ToAllianceSearch(), new CannedAnswer(ApiHelper.AllianceSearch(0, 0, "", 0).Path, _ => pages++ == 0
            ? new AllianceSearchData { Alliances = [ahead, behind], ShowLoadMore = true } : new AllianceSearchData { Alliances = [behind, last] })));
        play.Tap("More houses");
        play.See(last.Name);
        Assert.Single(play.Screen.All().OfType<Label>(), label => label.Text == behind.Name);
    }

    [Fact]
    public void Joining_a_full_alliance_reports_that_all_places_are_taken()
    {
        JoinLeague();
        var house = World.AllianceTable.First(alliance => alliance.IsOpen && World.AllianceDoors.WhyNot(Manager, alliance) == "");
        // Leaves exactly one place free, so that the page still offers to join. The second call
        // takes that place just before the tap.
        Change(() => Fill(ClubRules.MostMembers - 1));
        Go(new ToAlliance(house.Id));
        Play.See("Join");
        Change(() => Fill(ClubRules.MostMembers));
        Play.Tap("Join");
        Play.See("All places are taken");

        // Adds computer managers until the count is reached, and does nothing if it already is.
        // First throws if no computer manager without an alliance is left.
        void Fill(int members)
        {
            while (World.MembersIn[house.Id].Count < members)
                World.Alliances.Enter(house, World.Managers.First(manager => manager.IsComputer && World.Alliances.Of(manager) == null));
        }
    }

    [Fact]
    public void Back_button_skips_the_alliance_search_after_joining_an_alliance()
    {
        JoinLeague();
        var house = World.AllianceTable.First(alliance => alliance.IsOpen && World.AllianceDoors.WhyNot(Manager, alliance) == "");
        Go(new ToFriends());
        // The manager has no alliance yet, so this route shows the search. It becomes the step in
        // the history that going back must skip, to end at the friends.
        Go(new ToAlliance());
        Play.See("Found your own");
        Go(new ToAlliance(house.Id));
        Play.Tap("Join");
        Play.Until(() => Game.Manager.AllianceId == house.Id);
        Play.Screen.Guarded(() => Game.Frame!.GoBack());
        Assert.IsType<ToFriends>(Game.Page!.Route);
    }

    /// <summary>A menu appears in the button's place, where the second press could open it.</summary>
    [Fact]
    public void Double_press_on_the_join_button_joins_and_opens_nothing_else()
    {
        JoinLeague();
        int house = 0;
        Change(() =>
        {
            var alliance = World.AllianceTable.First(alliance => World.AllianceDoors.WhyNot(Manager, alliance) == "");
            // the manager has asked to join before the alliance was opened to everybody
            World.AllianceTable.Change(alliance).IsOpen = false;
            // The alliance is closed at this moment, so this only leaves a request. Opening it on
            // the next line lets the waiting manager join at once.
            World.AllianceDoors.Join(Manager, alliance);
            alliance.IsOpen = true;
            house = alliance.Id;
        });
        Go(new ToAlliance(house));
        Play.See("Join");
        var button = Game.FindDeep<AllianceView>()!.JoinButton;
        // The place is kept before the first tap, because the second one must hit the same spot
        // after the button has gone.
        var middle = new SKPoint(button.OnScreen.MidX, button.OnScreen.MidY);
        Play.Tap(middle);
        // Only once the button is hidden can the second tap reach whatever has taken its place.
        Play.Until(() => !button.Shown);
        Play.Tap(middle);
        Play.Wait(1);
        Assert.Equal(house, Game.Manager.AllianceId);
        // The popup could open in either of two layers, so both are searched.
        Assert.Null(Play.Screen.Above.FindDeep<LockedPopup>());
        Assert.Null(Game.PopupCanvas.FindDeep<LockedPopup>());
    }
}
