using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class AlliancePageTests : ClubTests
{
    [Fact]
    public void Last_member_to_leave_an_alliance_is_taken_to_the_search()
    {
        ChangeWorld(() => World.Alliances.AddAlliance(Manager, "The Sundowners", "", isOpen: false));
        Go(new ToAlliance(World.Alliances.AllianceOf(Manager)!.Id));
        Driver.Tap(Manager.Name, "See the club");
        Driver.Tap("Leave", "Leave the alliance?");
        Driver.Tap("Leave", () => Game.Page?.Route is ToAllianceSearch);
        Driver.See("You have left The Sundowners.");
    }

    [Fact]
    public void Age_of_alliance_events_updates_while_the_page_is_open()
    {
        ChangeWorld(() =>
        {
            World.Alliances.AddAlliance(Manager, "The Sundowners", "", isOpen: false);
            World.Alliances.AddPoints(Manager, 5, "A win to remember");
        });
        Go(new ToAlliance());
        Driver.ScrollTo("A win to remember");
        Driver.See("Just now");
        AdvanceTime(70);
        Driver.See("1 minute ago");
    }

    [Fact]
    public void Manager_who_left_an_alliance_sees_when_they_can_rejoin()
    {
        var alliance = World.AllianceTable.First(alliance =>
            World.AllianceAdmissions.WhyNotAdmit(Manager, alliance) == ""
        );
        ChangeWorld(() =>
        {
            World.Alliances.AddMember(alliance, Manager);
            World.Alliances.Leave(Manager);
        });
        Go(new ToAlliance(alliance.Id));
        Driver.See("members");
        Driver.Tap(Game.FindDeep<AllianceView>()!.JoinButton);
        Driver.See("You can rejoin");
        Assert.Empty(World.JoinRequestsOf[Manager.Id]);
    }

    [Fact]
    public void Founder_admits_another_manager_and_lends_them_a_player()
    {
        JoinLeague();
        var ann = Manager;
        ChangeWorld(() =>
        {
            World.Managers.Edit(ann).Reputation = Reputations.PointsOf(Alliances.MinFounderLevel);
            World.Bank.PayGlintcoins(ann, Alliances.FoundingPrice, "Bought");
        });
        Go(new ToHome());
        ClosePopups();
        Go(new ToAlliance());
        Driver.Tap("Found your own alliance");
        Driver.See("Your own alliance");
        Driver.Type("The Sundowners");
        Driver.Tap("By request");
        Driver.Tap("Found the alliance");
        Driver.See("THE SUNDOWNERS");

        // the text that the manager is typing is kept when the page is updated
        Driver.Tap("Settings");
        Driver.Tap("Motto");
        Driver.Type("Tea first");
        var first = World.Managers.First(manager => manager.IsComputer && World.Alliances.AllianceOf(manager) == null);
        ChangeWorld(() => World.Alliances.AddMember(World.Alliances.AllianceOf(ann)!, first));
        Driver.See(first.Name);
        Driver.See("Tea first");

        var (bobsGame, bobsDriver) = StartSecondGame();
        var bob = World.Managers.Last(manager => !manager.IsComputer);
        int house;
        lock (World.Gate)
            house = World.Alliances.AllianceOf(ann)!.Id;
        bobsDriver.Screen.RunGuarded(() => bobsGame.Go(new ToAlliance(house)));
        bobsDriver.Tap("Matches");
        bobsDriver.See("No series played recently.");
        bobsDriver.Screen.RunGuarded(() => bobsGame.Go(new ToAlliance(house)));
        bobsDriver.Tap("Ask to join");
        bobsDriver.See("You've asked to join");

        // no toast announces the request, since the open page already shows it
        Driver.Tap("House");
        Driver.See("Let in");
        Driver.Wait(1);
        Assert.False(Driver.Shows("would like to join"));
        Driver.Tap("Let in");
        Driver.See(bob.Name);
        bobsDriver.Screen.RunGuarded(() => bobsGame.Go(new ToAlliance()));
        bobsDriver.Tap("Ask for a player");
        bobsDriver.Type("Somebody who can bat");
        bobsDriver.Tap("Send");
        bobsDriver.See("Yours");

        Go(new ToAlliance());
        Driver.See("Discard your changes?");
        Driver.Tap("Yes");
        Driver.Tap("Lend");
        Driver.See("Lend a player");
        Driver.Tap(Driver.Screen.TopLayer.FindDeep<LendPlayerView>()!.LendButton);
        Driver.Tap("Lend him");
        Driver.WaitUntil(() => Borrowed() == 1);

        int Borrowed()
        {
            lock (World.Gate)
                return World.Loans.BorrowedBy(World.Clubs[bob.ClubId]).Count();
        }
    }

    [Fact]
    public void Founding_an_alliance_unlocks_when_the_level_is_reached()
    {
        JoinLeague();
        Go(new ToAllianceSearch());
        Driver.See($"Found your own at level {Alliances.MinFounderLevel}");
        ChangeWorld(() => World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(Alliances.MinFounderLevel));
        Driver.WaitUntil(() => Game.FindDeep<AllianceSearchView>()!.CreateButton.Enabled);
    }

    /// <summary>Not every server names the alliance in the manager's data that comes with each response.</summary>
    [Fact]
    public void Own_alliance_opens_even_if_the_managers_data_does_not_name_it()
    {
        var page = new AlliancePage
        {
            Alliance = new() { Id = 3, Name = "Night Watch" },
            IsMemberOfAnyAlliance = true,
            IsMemberOfThisAlliance = true,
        };
        new ScreenDriver(new GamePage(new ToAlliance(), (ApiHelper.GetAlliancePage(0), page))).See("NIGHT WATCH");
    }

    [Fact]
    public void Squad_wins_are_counted_if_only_the_winners_name_is_known()
    {
        AllianceSeriesMatch won = new()
        {
            HomeTeamName = "Hawks",
            AwayTeamName = "Owls",
            WinnerTeamName = "Owls",
        };
        Assert.Equal((0, 1), SquadDuel.CountWins([won, new() { HomeTeamName = "Hawks", AwayTeamName = "Owls" }]));
    }

    [Fact]
    public void Alliance_that_drops_in_the_ranking_is_listed_only_once()
    {
        Core.Alliance ahead = new() { Id = 1, Name = "Night Watch" };
        Core.Alliance behind = new() { Id = 2, Name = "Old Oak" };
        Core.Alliance last = new() { Id = 3, Name = "Last Over" };
        int pages = 0;
        var driver = new ScreenDriver(
            new GamePage(
                new ToAllianceSearch(),
                new CannedAnswer(ApiHelper.SearchAlliances(0, 0, "", 0).Path, _ =>
                    pages++ == 0
                        ? new AllianceSearchData { Alliances = [ahead, behind], HasMoreAlliances = true }
                        : new AllianceSearchData { Alliances = [behind, last] }
                )
            )
        );
        driver.Tap("More alliances");
        driver.See(last.Name);
        Assert.Single(driver.Screen.DescendantsAndSelf().OfType<Label>(), label => label.Text == behind.Name);
    }

    [Fact]
    public void Joining_a_full_alliance_reports_that_all_places_are_taken()
    {
        JoinLeague();
        var house = World.AllianceTable.First(alliance =>
            alliance.IsOpen && World.AllianceAdmissions.WhyNotAdmit(Manager, alliance) == ""
        );
        ChangeWorld(() => Fill(ClubRules.MaxAllianceMembers - 1));
        Go(new ToAlliance(house.Id));
        Driver.See("Join");
        ChangeWorld(() => Fill(ClubRules.MaxAllianceMembers));
        Driver.Tap("Join");
        Driver.See("All places are taken");

        void Fill(int members)
        {
            while (World.MembersIn[house.Id].Count < members)
                World.Alliances.AddMember(
                    house,
                    World.Managers.First(manager => manager.IsComputer && World.Alliances.AllianceOf(manager) == null)
                );
        }
    }

    [Fact]
    public void Back_button_skips_the_alliance_search_after_joining_an_alliance()
    {
        JoinLeague();
        var house = World.AllianceTable.First(alliance =>
            alliance.IsOpen && World.AllianceAdmissions.WhyNotAdmit(Manager, alliance) == ""
        );
        Go(new ToFriends());
        Go(new ToAlliance());
        Driver.See("Found your own");
        Go(new ToAlliance(house.Id));
        Driver.Tap("Join");
        Driver.WaitUntil(() => Game.Manager.AllianceId == house.Id);
        Driver.Screen.RunGuarded(() => Game.Frame!.OnBack());
        Assert.IsType<ToFriends>(Game.Page!.Route);
    }

    /// <summary>
    /// After the first press, a menu takes the place of the button. The second press must not open it.
    /// </summary>
    [Fact]
    public void Double_press_on_the_join_button_joins_and_opens_nothing_else()
    {
        JoinLeague();
        int house = 0;
        ChangeWorld(() =>
        {
            var alliance = World.AllianceTable.First(alliance =>
                World.AllianceAdmissions.WhyNotAdmit(Manager, alliance) == ""
            );
            // the manager asks to join while the alliance is still closed, so a request is waiting when it opens to
            // everybody
            World.AllianceTable.Edit(alliance).IsOpen = false;
            World.AllianceAdmissions.JoinOrRequest(Manager, alliance);
            alliance.IsOpen = true;
            house = alliance.Id;
        });
        Go(new ToAlliance(house));
        Driver.See("Join");
        var button = Game.FindDeep<AllianceView>()!.JoinButton;
        var middle = new SKPoint(button.ScreenArea.MidX, button.ScreenArea.MidY);
        Driver.Tap(middle);
        Driver.WaitUntil(() => !button.IsVisible);
        Driver.Tap(middle);
        Driver.Wait(1);
        Assert.Equal(house, Game.Manager.AllianceId);
        Assert.Null(Driver.Screen.TopLayer.FindDeep<LockedPopup>());
        Assert.Null(Game.PopupLayer.FindDeep<LockedPopup>());
    }
}
