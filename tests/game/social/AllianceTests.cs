using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class AllianceTests : ClubTests
{
    [Fact]
    public void The_last_to_leave_an_alliance_looks_for_another_one()
    {
        Change(() => World.Alliances.Open(Manager, "The Sundowners", "", isOpen: false));
        Go(new ToAlliance(World.Alliances.Of(Manager)!.Id));
        Play.Tap(Manager.Name, "See the club");
        Play.Tap("Leave", "Leave the alliance?");
        Play.Tap("Leave", () => Game.Page?.Way is ToAllianceSearch);
        Play.See("You have left The Sundowners.");
    }

    [Fact]
    public void What_has_just_happened_grows_older_while_one_looks()
    {
        Change(() =>
        {
            World.Alliances.Open(Manager, "The Sundowners", "", isOpen: false);
            World.Alliances.Count(Manager, 5, "A win to remember");
        });
        Go(new ToAlliance());
        Play.ScrollTo("A win to remember");
        Play.See("Just now");
        Pass(70);
        Play.See("1 minute ago");
    }

    [Fact]
    public void Whoever_has_just_left_reads_at_the_door_when_it_opens_for_him_again()
    {
        var alliance = World.AllianceTable.First(alliance => World.AllianceDoors.WhyNot(Manager, alliance) == "");
        Change(() =>
        {
            World.Alliances.Enter(alliance, Manager);
            World.Alliances.Leave(Manager);
        });
        Go(new ToAlliance(alliance.Id));
        Play.See("members");
        Play.Tap(Game.FindDeep<AllianceView>()!.JoinButton);
        Play.See("opens for you again in");
        Assert.Empty(World.JoinRequestsOf[Manager.Id]);
    }

    [Fact]
    public void One_founds_an_alliance_and_another_one_joins_and_gets_a_player()
    {
        JoinLeague();
        var ann = Manager;
        Change(() =>
        {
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

        // whatever happens meanwhile, what he writes stays
        Play.Tap("Settings");
        Play.Tap("Motto");
        Play.Type("Tea first");
        var first = World.Managers.First(manager => manager.IsComputer && World.Alliances.Of(manager) == null);
        Change(() => World.Alliances.Enter(World.Alliances.Of(ann)!, first));
        Play.See(first.Name);
        Play.See("Tea first");

        var (game, his) = StartSecondGame();
        var bob = World.Managers.Last(manager => !manager.IsComputer);
        int house;
        lock (World.Gate) house = World.Alliances.Of(ann)!.Id;
        his.Screen.Guarded(() => game.Go(new ToAlliance(house)));
        his.Tap("Matches");
        his.See("They haven't played a series lately.");
        his.Screen.Guarded(() => game.Go(new ToAlliance(house)));
        his.Tap("Ask to join");
        his.See("They have been asked");

        // who sees him at the door needn't be told
        Play.Tap("House");
        Play.See("Let in");
        Play.Wait(1);
        Assert.False(Play.Says("would like to join"));
        Play.Tap("Let in");
        Play.See(bob.Name);
        his.Screen.Guarded(() => game.Go(new ToAlliance()));
        his.Tap("Ask for a player");
        his.Type("Somebody who can bat");
        his.Tap("Send");
        his.See("Yours");

        Go(new ToAlliance());
        Play.See("Forget your changes?");
        Play.Tap("Yes");
        Play.Tap("Lend");
        Play.See("Lend a player");
        Play.Tap(Play.Screen.Above.FindDeep<LendPlayerView>()!.LendButton);
        Play.Tap("Lend him");
        Play.Until(() => Borrowed() == 1);

        int Borrowed()
        {
            lock (World.Gate) return World.Loans.BorrowedBy(World.Clubs[bob.ClubId]).Count();
        }
    }

    [Fact]
    public void Whoever_reaches_the_level_while_he_looks_can_found_his_own_at_once()
    {
        JoinLeague();
        Go(new ToAllianceSearch());
        Play.See($"Found your own at level {Alliances.LevelToFound}");
        Change(() => World.Managers.Change(Manager).Reputation = Reputations.PointsOf(Alliances.LevelToFound));
        Play.Until(() => Game.FindDeep<AllianceSearchView>()!.CreateButton.Enabled);
    }

    /// <summary>Not every server names it in the summary that comes with each answer.</summary>
    [Fact]
    public void A_member_finds_his_alliance_on_any_server()
    {
        var page = new AlliancePage { Alliance = new() { Id = 3, Name = "Night Watch" }, IsMemberOfAlliance = true, IsMemberOfCurrentAlliance = true };
        new Play(new RealPage(new ToAlliance(), (ApiHelper.AllianceHomePage(0), page))).See("NIGHT WATCH");
    }

    [Fact]
    public void Squads_win_also_where_a_server_only_names_the_winners()
    {
        AllianceSeriesStructureFixture won = new() { HomeTeamName = "Hawks", AwayTeamName = "Owls", WinnerTeamName = "Owls" };
        Assert.Equal((0, 1), SquadDuel.Wins([won, new() { HomeTeamName = "Hawks", AwayTeamName = "Owls" }]));
    }

    [Fact]
    public void A_house_that_falls_behind_while_he_looks_is_found_once()
    {
        Core.Alliance ahead = new() { Id = 1, Name = "Night Watch" }, behind = new() { Id = 2, Name = "Old Oak" }, last = new() { Id = 3, Name = "Last Over" };
        int pages = 0;
        var play = new Play(new RealPage(new ToAllianceSearch(), new CannedAnswer(ApiHelper.AllianceSearch(0, 0, "", 0).Path, _ => pages++ == 0
            ? new AllianceSearchData { Alliances = [ahead, behind], ShowLoadMore = true } : new AllianceSearchData { Alliances = [behind, last] })));
        play.Tap("More houses");
        play.See(last.Name);
        Assert.Single(play.Screen.All().OfType<Label>(), label => label.Text == behind.Name);
    }

    [Fact]
    public void Whoever_comes_too_late_for_the_last_place_sees_that_it_is_taken()
    {
        JoinLeague();
        var house = World.AllianceTable.First(alliance => alliance.IsOpen && World.AllianceDoors.WhyNot(Manager, alliance) == "");
        Change(() => Fill(ClubRules.MostMembers - 1));
        Go(new ToAlliance(house.Id));
        Play.See("Join");
        Change(() => Fill(ClubRules.MostMembers));
        Play.Tap("Join");
        Play.See("All places are taken");

        void Fill(int members)
        {
            while (World.MembersIn[house.Id].Count < members)
                World.Alliances.Enter(house, World.Managers.First(manager => manager.IsComputer && World.Alliances.Of(manager) == null));
        }
    }

    [Fact]
    public void Whoever_has_joined_an_alliance_isnt_led_back_to_look_for_one()
    {
        JoinLeague();
        var house = World.AllianceTable.First(alliance => alliance.IsOpen && World.AllianceDoors.WhyNot(Manager, alliance) == "");
        Go(new ToFriends());
        Go(new ToAlliance());
        Play.See("Found your own");
        Go(new ToAlliance(house.Id));
        Play.Tap("Join");
        Play.Until(() => Game.Manager.AllianceId == house.Id);
        Play.Screen.Guarded(() => Game.Frame!.GoBack());
        Assert.IsType<ToFriends>(Game.Page!.Way);
    }

    /// <summary>The menu comes where the button was.</summary>
    [Fact]
    public void Whoever_presses_twice_to_join_is_in_the_house_and_opens_nothing_else()
    {
        JoinLeague();
        int house = 0;
        Change(() =>
        {
            var alliance = World.AllianceTable.First(alliance => World.AllianceDoors.WhyNot(Manager, alliance) == "");
            // he had asked before the founders opened the door
            World.AllianceTable.Change(alliance).IsOpen = false;
            World.AllianceDoors.Join(Manager, alliance);
            alliance.IsOpen = true;
            house = alliance.Id;
        });
        Go(new ToAlliance(house));
        Play.See("Join");
        var button = Game.FindDeep<AllianceView>()!.JoinButton;
        var middle = new SKPoint(button.OnScreen.MidX, button.OnScreen.MidY);
        Play.Tap(middle);
        Play.Until(() => !button.Shown);
        Play.Tap(middle);
        Play.Wait(1);
        Assert.Equal(house, Game.Manager.AllianceId);
        Assert.Null(Play.Screen.Above.FindDeep<LockedPopup>());
        Assert.Null(Game.PopupCanvas.FindDeep<LockedPopup>());
    }
}
