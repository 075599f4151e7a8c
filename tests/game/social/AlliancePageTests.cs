using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests how managers found, find, join and leave alliances, and how members help each other.</summary>
public sealed class AlliancePageTests : ClubTests
{
    const string AllianceName = "The Sundowners";

    /// <summary>Founds an alliance for the manager of this game, or for somebody else.</summary>
    Server.Alliance FoundAlliance(Manager? founder = null)
    {
        Server.Alliance alliance = null!;
        ChangeWorld(() =>
            alliance = World.Alliances.AddAlliance(founder ?? Manager, AllianceName, motto: "", isOpen: false)
        );
        return alliance;
    }

    /// <summary>Finds an alliance that would admit the manager.</summary>
    Server.Alliance FindAlliance() =>
        World.AllianceTable.First(alliance => World.AllianceAdmissions.WhyNotAdmit(Manager, alliance) == "");

    /// <summary>Finds an alliance that the manager can join without a request.</summary>
    Server.Alliance FindOpenAlliance() =>
        World.AllianceTable.First(alliance =>
            alliance.IsOpen && World.AllianceAdmissions.WhyNotAdmit(Manager, alliance) == ""
        );

    Manager FindComputerManagerWithoutAlliance() =>
        World.Managers.First(manager => manager.IsComputer && World.Alliances.AllianceOf(manager) == null);

    [Fact]
    public void Last_member_to_leave_an_alliance_is_taken_to_the_search()
    {
        Go(new ToAlliance(FoundAlliance().Id));
        Driver.Tap(Manager.Name, until: "See the club");
        Driver.Tap("Leave", until: "Leave the alliance?");

        Driver.Tap("Leave", until: () => Game.Page?.Route is ToAllianceSearch);

        Driver.See($"You have left {AllianceName}.");
    }

    [Fact]
    public void Age_of_alliance_events_updates_while_the_page_is_open()
    {
        FoundAlliance();
        ChangeWorld(() => World.Alliances.AddPoints(Manager, 5, "A win to remember"));
        Go(new ToAlliance());
        Driver.ScrollTo("A win to remember");
        Driver.See("Just now");

        AdvanceTime(seconds: 70);

        Driver.See("1 minute ago");
    }

    /// <summary>A manager who has left an alliance has to wait for a while before joining it again.</summary>
    [Fact]
    public void Manager_who_left_an_alliance_sees_when_they_can_rejoin()
    {
        var alliance = FindAlliance();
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

    /// <summary>Founding an alliance requires a certain level, and costs Glintcoins.</summary>
    [Fact]
    public void Manager_founds_an_alliance()
    {
        JoinLeague();
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(Alliances.MinFounderLevel);
            World.Bank.PayGlintcoins(Manager, Alliances.FoundingPrice, "Bought");
        });
        Go(new ToHome());
        ClosePopups();
        Go(new ToAlliance());

        Driver.Tap("Found your own alliance");
        Driver.See("Your own alliance");
        Driver.Type(AllianceName);
        Driver.Tap("By request");
        Driver.Tap("Found the alliance");

        Driver.See(AllianceName.ToUpperInvariant());
        var alliance = World.Alliances.AllianceOf(Manager)!;
        Assert.Equal(AllianceName, alliance.Name);
        Assert.False(alliance.IsOpen);
    }

    [Fact]
    public void Motto_that_the_founder_is_typing_is_kept_when_a_new_member_joins()
    {
        var alliance = FoundAlliance();
        Go(new ToAlliance());
        TypeMotto("Tea first");

        var newMember = FindComputerManagerWithoutAlliance();
        ChangeWorld(() => World.Alliances.AddMember(alliance, newMember));

        Driver.See(newMember.Name);
        Driver.See("Tea first");
    }

    [Fact]
    public void Leaving_the_page_asks_whether_to_discard_an_unsaved_motto()
    {
        FoundAlliance();
        Go(new ToAlliance());
        TypeMotto("Tea first");

        Go(new ToHome());

        Driver.See("Discard your changes?");
    }

    void TypeMotto(string motto)
    {
        Driver.Tap("Settings");
        Driver.Tap("Motto");
        Driver.Type(motto);
    }

    /// <summary>The alliance admits new members only by request.</summary>
    [Fact]
    public void Founder_lets_in_a_manager_who_has_asked_to_join()
    {
        var alliance = FoundAlliance();
        Go(new ToAlliance());
        Driver.See(AllianceName.ToUpperInvariant());
        var (bobsGame, bobsDriver) = StartSecondGame();

        bobsDriver.Screen.RunGuarded(() => bobsGame.Go(new ToAlliance(alliance.Id)));
        bobsDriver.Tap("Ask to join");
        bobsDriver.See("You've asked to join");

        Driver.Tap("Let in");
        Driver.See("Bob Ray");
        Driver.DontSee("Let in");
        Assert.Equal(2, World.MembersIn[alliance.Id].Count);
    }

    /// <summary>On other pages, a toast tells founders about requests to join.</summary>
    [Fact]
    public void Request_to_join_is_not_announced_to_a_founder_who_already_sees_it()
    {
        var alliance = FoundAlliance();
        StartSecondGame(); // requests of computer managers are never announced
        var bob = World.Managers.Last(manager => !manager.IsComputer);
        Go(new ToAlliance());
        Driver.See(AllianceName.ToUpperInvariant());

        ChangeWorld(() => World.AllianceAdmissions.JoinOrRequest(bob, alliance));
        Driver.See("Let in"); // the button beside the request
        Driver.Settle();

        Assert.False(Driver.Shows("would like to join"));
    }

    [Fact]
    public void Matches_of_a_new_alliance_are_empty_for_visitors()
    {
        var alliance = FoundAlliance(FindComputerManagerWithoutAlliance());
        Go(new ToAlliance(alliance.Id));

        Driver.Tap("Matches");

        Driver.See("No series played recently.");
    }

    /// <summary>Members of an alliance can borrow players from each other.</summary>
    [Fact]
    public void Member_lends_a_player_to_another_who_asks_for_one()
    {
        JoinLeague();
        var alliance = FoundAlliance();
        var (bobsGame, bobsDriver) = StartSecondGame();
        var bob = World.Managers.Last(manager => !manager.IsComputer);
        ChangeWorld(() => World.Alliances.AddMember(alliance, bob));

        bobsDriver.Screen.RunGuarded(() => bobsGame.Go(new ToAlliance()));
        AskForPlayer(bobsDriver);

        Go(new ToAlliance());
        LendPlayer();

        Driver.WaitUntil(() => ReadWorld(() => World.Loans.BorrowedBy(World.Clubs[bob.ClubId]).Count()) == 1);
    }

    /// <summary>Writes a request on the alliance's page, and waits until it is listed there.</summary>
    static void AskForPlayer(ScreenDriver driver)
    {
        driver.Tap("Ask for a player");
        driver.Type("Somebody who can bat");
        driver.Tap("Send");
        driver.See("Yours"); // on the manager's own request
    }

    /// <summary>Answers the request for a player on the alliance's page.</summary>
    void LendPlayer()
    {
        Driver.Tap("Lend");
        Driver.See("Lend a player");
        Driver.Tap(Driver.Screen.TopLayer.FindDeep<LendPlayerView>()!.LendButton);
        Driver.Tap("Lend him");
    }

    [Fact]
    public void Founding_an_alliance_unlocks_when_the_level_is_reached()
    {
        int level = Alliances.MinFounderLevel;
        JoinLeague();
        Go(new ToAllianceSearch());
        Driver.See($"Found your own at level {level}");

        SetManagerLevel(level);

        Driver.WaitUntil(() => Game.FindDeep<AllianceSearchView>()!.CreateButton.Enabled);
    }

    /// <summary>
    /// Most servers say in <see cref="CurrentUserData"/> which alliance the manager belongs to. This one doesn't, but its
    /// page of the alliance does.
    /// </summary>
    [Fact]
    public void Own_alliance_opens_even_if_the_managers_data_does_not_name_it()
    {
        const int OwnAlliance = 0; // the ID that requests the manager's own alliance
        var response = new AlliancePage
        {
            Alliance = new() { Id = 3, Name = "Night Watch" },
            IsMemberOfAnyAlliance = true,
            IsMemberOfThisAlliance = true,
        };

        var driver = new ScreenDriver(
            new GamePage(new ToAlliance(), (ApiHelper.GetAlliancePage(OwnAlliance), response))
        );

        driver.See("NIGHT WATCH");
    }

    [Fact]
    public void Squad_wins_are_counted_if_only_the_winners_name_is_known()
    {
        AllianceSeriesMatch wonByAwayTeam = new()
        {
            HomeTeamName = "Hawks",
            AwayTeamName = "Owls",
            WinnerTeamName = "Owls",
        };
        AllianceSeriesMatch undecided = new() { HomeTeamName = "Hawks", AwayTeamName = "Owls" };

        var wins = SquadDuel.CountWins([wonByAwayTeam, undecided]);

        Assert.Equal((Home: 0, Away: 1), wins);
    }

    /// <summary>
    /// An alliance drops from the second to the third place before the manager loads more, so the server sends it again.
    /// </summary>
    [Fact]
    public void Alliance_that_drops_in_the_ranking_is_listed_only_once()
    {
        Core.Alliance winner = new() { Id = 1, Name = "Night Watch" };
        Core.Alliance dropped = new() { Id = 2, Name = "Old Oak" };
        Core.Alliance last = new() { Id = 3, Name = "Last Over" };
        var responses = new Queue<AllianceSearchData>([
            new() { Alliances = [winner, dropped], HasMoreAlliances = true },
            new() { Alliances = [dropped, last] },
        ]);
        var search = new CannedAnswer(ApiHelper.SearchAlliances(0, 0, "", 0).Path, _ => responses.Dequeue());
        var driver = new ScreenDriver(new GamePage(new ToAllianceSearch(), search));

        driver.Tap("More alliances");
        driver.See(last.Name);

        Assert.Single(driver.Screen.DescendantsAndSelf().OfType<Label>(), label => label.Text == dropped.Name);
    }

    [Fact]
    public void Joining_reports_that_somebody_else_has_taken_the_last_place()
    {
        JoinLeague();
        var alliance = FindOpenAlliance();
        AddMembersUntil(alliance, ClubRules.MaxAllianceMembers - 1);
        Go(new ToAlliance(alliance.Id));
        Driver.See("Join");

        AddMembersUntil(alliance, ClubRules.MaxAllianceMembers);
        Driver.Tap("Join");

        Driver.See("All places are taken");
    }

    void AddMembersUntil(Server.Alliance alliance, int memberCount) =>
        ChangeWorld(() =>
        {
            while (World.MembersIn[alliance.Id].Count < memberCount)
                World.Alliances.AddMember(alliance, FindComputerManagerWithoutAlliance());
        });

    [Fact]
    public void Back_button_skips_the_alliance_search_after_joining_an_alliance()
    {
        JoinLeague();
        var alliance = FindOpenAlliance();
        Go(new ToFriends());
        Go(new ToAlliance());
        Driver.See("Found your own");
        Go(new ToAlliance(alliance.Id));
        Driver.Tap("Join");
        Driver.WaitUntil(() => Game.Manager.AllianceId == alliance.Id);

        Driver.Screen.RunGuarded(() => Game.Frame!.OnBack());

        Assert.IsType<ToFriends>(Game.Page!.Route);
    }

    /// <summary>After the first press, a menu with locked entries takes the place of the button.</summary>
    [Fact]
    public void Double_press_on_the_join_button_does_not_reach_the_menu_that_replaces_it()
    {
        JoinLeague();
        var alliance = FindOpenAlliance();
        Go(new ToAlliance(alliance.Id));
        Driver.See("Join");

        TapTwice(Game.FindDeep<AllianceView>()!.JoinButton);
        Driver.Settle();

        Assert.Equal(alliance.Id, Game.Manager.AllianceId);
        Assert.Null(Driver.Screen.FindDeep<LockedPopup>()); // which explains why an entry is locked
    }

    [Fact]
    public void Manager_who_has_asked_to_join_can_join_at_once_when_the_alliance_opens_to_everybody()
    {
        JoinLeague();
        var alliance = FindAlliance();
        AskToJoinAndOpenToAll(alliance);
        Go(new ToAlliance(alliance.Id));

        Driver.Tap("Join");

        Driver.WaitUntil(() => Game.Manager.AllianceId == alliance.Id);
    }

    /// <summary>Taps a button that disappears, and then the same place again.</summary>
    void TapTwice(Node button)
    {
        var place = new SKPoint(button.ScreenArea.MidX, button.ScreenArea.MidY);
        Driver.Tap(place);
        Driver.WaitUntil(() => !button.IsVisible);
        Driver.Tap(place);
    }

    /// <summary>
    /// Asks to join a closed alliance, which then opens to everybody while the request is still waiting.
    /// </summary>
    void AskToJoinAndOpenToAll(Server.Alliance alliance) =>
        ChangeWorld(() =>
        {
            World.AllianceTable.Edit(alliance).IsOpen = false;
            World.AllianceAdmissions.JoinOrRequest(Manager, alliance);
            alliance.IsOpen = true;
        });
}
