using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests the pages of the Alliance Cup and the alliance series, for a member of an alliance.</summary>
public sealed class AllianceCupPageTests : ClubTests
{
    readonly Server.Alliance ownAlliance;

    public AllianceCupPageTests()
    {
        JoinLeague();
        ownAlliance = World.AllianceTable.First(World.Alliances.HasRoom);
        ChangeWorld(() => World.Alliances.AddMember(ownAlliance, Manager));
        Go(new ToHome());
    }

    /// <summary>
    /// Starts the world's next day immediately, without simulating the rest of the current one. On that day, the
    /// alliances' first match day begins.
    /// </summary>
    void StartNextDay()
    {
        ChangeWorld(() => World.Calendars.Edit(World.Calendar).LastActiveDay = 0);
        AdvanceWorld(TimeSpan.FromSeconds(10));
        Go(new ToHome());
        ClosePopups();
    }

    /// <summary>A few managers of an alliance form a squad, which plays against that of another alliance.</summary>
    [Fact]
    public void Manager_joins_a_squad_of_the_alliance()
    {
        Go(new ToAllianceSeries());

        Driver.Tap("Join", until: "Join squad");
        Driver.Tap("Yes", until: "Successfully added to the squad.");

        var squads = World.EntriesOfAlliance[ownAlliance.Id];
        Assert.Contains(squads, squad => squad.ClubIds.Contains(OwnClub.Id));
    }

    /// <summary>The last squad of an alliance opens when the others are full.</summary>
    [Fact]
    public void Series_page_shows_free_places_and_the_squad_that_opens_later()
    {
        JoinSquad(Manager);

        Go(new ToAllianceSeries());

        Driver.See("Free");
        Driver.See("Later");
    }

    void JoinSquad(Manager manager) => ChangeWorld(() => World.SeriesSquads.Join(manager, level: 0, place: 0));

    /// <summary>The page asks each member of a squad to lend the others the best player.</summary>
    [Fact]
    public void Squad_member_lends_the_others_a_player()
    {
        var player = World.Cricketers[OwnClub.PlayerIds[0]];
        ImproveSkills(player);
        OpenSeriesAsSquadMember();
        Driver.See("lend your best");

        OpenLendingPopup();
        Driver.Tap("Lend him");

        Driver.See($"{player.Name} is on loan to");
        Driver.DontSee("lend your best");
    }

    /// <summary>Makes a player good enough for the other members. In a new club, nobody is.</summary>
    void ImproveSkills(Cricketer player) => ChangeWorld(() => World.Cricketers.Edit(player).ScaleSkills(10));

    void OpenLendingPopup()
    {
        Driver.Tap(Driver.Screen.FindDeep<SquadRow>()!.LendButton);
        Driver.See("Lend a player");
        Driver.Tap(Driver.Screen.TopLayer.FindDeep<LendPlayerView>()!.LendButton);
    }

    [Fact]
    public void Series_page_leads_to_the_knockouts()
    {
        OpenSeriesAsSquadMember();

        Driver.Tap("Knockouts");

        Driver.See("Who'll win it?");
    }

    [Fact]
    public void Series_page_leads_squad_members_to_the_lineup()
    {
        OpenSeriesAsSquadMember();

        Driver.Tap("Set line-up");

        Driver.See("Eleven");
    }

    void OpenSeriesAsSquadMember()
    {
        JoinSquad(Manager);
        StartNextDay();
        Go(new ToAllianceSeries());
        Driver.See("Matches");
    }

    [Fact]
    public void Squad_place_taken_by_a_faster_manager_shows_who_has_it()
    {
        var rival = FindOtherMemberWhoCanJoin();
        Go(new ToAllianceSeries());
        Driver.See("Join");
        Driver.Tap(FirstPlace);
        Driver.See("Join squad");

        JoinSquad(rival);
        Driver.Tap("Yes", until: "were faster");

        Driver.WaitUntil(() => CrestInFirstPlace == World.Clubs[rival.ClubId].Logo);
    }

    /// <summary>The first place in the alliance's squad.</summary>
    SquadSlot FirstPlace => Driver.Screen.FindDeep<SquadSlot>()!;

    string CrestInFirstPlace => FirstPlace.FindDeep<ClubCrest>()!.Source;

    /// <summary>Finds a manager of the same alliance who could take the free place in the squad.</summary>
    Manager FindOtherMemberWhoCanJoin() =>
        World
            .Alliances.ManagersOf(ownAlliance)
            .First(member => member != Manager && World.SeriesSquads.WhyNotJoin(member, ownAlliance) == "");

    /// <summary>On a match day, the members of two alliances challenge each other's clubs.</summary>
    [Fact]
    public void Match_day_task_at_home_leads_to_the_clubs_to_challenge()
    {
        StartNextDay();
        Driver.WaitUntil(() => FindTask() != null);

        Game.OpenTask(FindTask()!);

        Driver.See("Theirs");
        Driver.See("Challenge");

        DashboardTask? FindTask() => Game.Home.Data!.Tasks.Find(task => task.Title.Contains("challenge somebody"));
    }

    /// <summary>The page counts down to the first match day, and loads its data again at the end.</summary>
    [Fact]
    public void Alliance_Cup_page_updates_when_the_cup_begins()
    {
        const int SecondsToStart = 5;
        cupOnServer = new() { TimeLeftToStart = SecondsToStart, GroupMessage = "The groups are drawn soon." };
        var driver = OpenAllianceCup();
        driver.See("Begins in");

        cupOnServer = new();
        matchDayOnServer = CreateMatchDay("Day 1");
        driver.Wait(SecondsToStart);

        driver.Tap("Group", until: "Day 1");
    }

    /// <summary>The page counts down to the end of the match day, and loads its data again.</summary>
    [Fact]
    public void Alliance_Cup_page_updates_when_the_next_match_day_begins()
    {
        matchDayOnServer = CreateMatchDay("Day 1", secondsLeft: 5);
        var driver = OpenAllianceCup();
        driver.Tap("Group", until: "Day 1");

        matchDayOnServer = CreateMatchDay("Day 2");

        driver.See("Day 2");
    }

    /// <summary>The cup and its match day, as the server sends them whenever the page loads its data.</summary>
    AllianceCupPage cupOnServer = new();
    AllianceMatchDay matchDayOnServer = new();

    ScreenDriver OpenAllianceCup()
    {
        var page = new GamePage(
            new ToAllianceCup(),
            new CannedAnswer(ApiHelper.GetAllianceCup().Path, _ => cupOnServer),
            new CannedAnswer(ApiHelper.GetAllianceCupGroup().Path, _ => new AllianceCupGroupData
            {
                MatchDays = [matchDayOnServer],
            }),
            (ApiHelper.GetAllianceCupKnockouts(), new AllianceCupKnockoutData())
        );
        return new(page);
    }

    static AllianceMatchDay CreateMatchDay(string name, int secondsLeft = 60) =>
        new()
        {
            RoundName = name,
            TimerText = "Time left",
            HasTimer = true,
            TimeLeft = secondsLeft,
        };

    /// <summary>The classic page, an older look, counts down to the final, and then loads its data again.</summary>
    [Fact]
    public void Classic_Alliance_Cup_page_updates_when_the_final_begins()
    {
        var cup = new AllianceCupOverviewData { TimeLeft = 5, CustomMessage = "The groups are drawn soon." };
        var driver = OpenClassicAllianceCup(new CannedAnswer(ApiHelper.GetAllianceCupOverview().Path, _ => cup));
        driver.See("The groups are drawn soon.");
        driver.See("Next matches in");

        cup = new()
        {
            SubTitle = "Final is on",
            TimeLeft = 5,
            Tree = new() { Final = new() },
        };

        driver.See("Final is on");
        driver.See("Final ends in");
    }

    static ScreenDriver OpenClassicAllianceCup(params CannedAnswer[] answers) =>
        new(new GamePage(new ToAllianceCup(), answers) { IsClassic = true });

    /// <summary>The classic page is an older look, which managers can choose.</summary>
    [Fact]
    public void Classic_Alliance_Cup_page_explains_rounds_that_have_not_begun()
    {
        var overview = new AllianceCupOverviewData { ShowGroupTab = true, ShowKnockoutTab = true };
        var group = new AllianceCupGroupData { ShowCustomText = true, Message = "The groups are drawn soon." };
        var knockouts = new AllianceCupKnockoutData { CustomMessage = "The best two meet here." };

        var driver = OpenClassicAllianceCup(
            (ApiHelper.GetAllianceCupOverview(), overview),
            (ApiHelper.GetAllianceCupGroup(), group),
            (ApiHelper.GetAllianceCupKnockouts(), knockouts)
        );

        driver.See("The groups are drawn soon.");
        driver.See("The best two meet here.");
    }

    /// <summary>On a match day, the members of two alliances challenge each other's clubs.</summary>
    [Fact]
    public void Club_can_be_challenged_from_the_cup_page()
    {
        StartNextDay();

        ChallengeSomebody();

        Assert.IsType<ToMatchSummary>(Game.Frame!.Content!.Route);
    }

    /// <summary>Challenges one of the other alliance's clubs from the cup page, and returns that club.</summary>
    Club ChallengeSomebody()
    {
        Go(new ToAllianceCup());
        Driver.See("Day 1");
        Driver.Tap(Driver.Screen.FindDeep<MatchDayRow>()!);
        Driver.Tap("Challenge", until: () => Game.Frame!.Content!.Route is ToMatchSummary);
        var match = World.MatchesOf(OwnClub.Id).MaxBy(match => match.Id)!;
        return World.Clubs[match.OpponentOf(OwnClub.Id)];
    }

    /// <summary>The classic page is an older look, which managers can choose.</summary>
    [Fact]
    public void Classic_cup_page_leads_to_the_clubs_to_challenge()
    {
        StartNextDay();

        OpenMatchDayFromClassicCupPage();

        Driver.See("Theirs");
    }

    /// <summary>Opens the cup page, from there the series of the day, and then the clubs that can be challenged.</summary>
    void OpenMatchDayFromClassicCupPage()
    {
        OpenClassicCupPage();
        Driver.Tap(Driver.Screen.FindDeep<SeriesDay>()!.FindDeep<Look.PressableRow>()!);
        Driver.See("The series");
        Driver.Tap("Challenge", until: "Theirs");
    }

    /// <summary>The classic page is an older look, which managers can choose.</summary>
    [Fact]
    public void Classic_cup_page_leads_to_the_matches_of_the_day()
    {
        StartNextDay();
        var opponent = ChallengeSomebody();
        ChangeWorld(() => World.Clubs.Edit(opponent).Name = "York Rams"); // short enough for the list
        OpenMatchDayFromClassicCupPage();

        Driver.Tap("Matches", until: "Matches of the day");

        Driver.See("York Rams");
    }

    void OpenClassicCupPage()
    {
        Game.Display.IsClassic = true;
        Game.RecreateFrame(new ToHome());
        Go(new ToAllianceCup());
        Driver.See("Day 3");
    }

    /// <summary>The manager improves the line-up while the page that compares the two clubs is open.</summary>
    [Fact]
    public void Match_day_shows_the_strength_of_a_newly_saved_lineup()
    {
        SaveLineupWithoutStar();
        StartNextDay();
        int matchDayId = World.AllianceMatchDays.CurrentMatchDayOf(ownAlliance)!.Id;
        Driver.Screen.RunGuarded(() => Game.OpenPopup(new ToAllianceMatchDay(matchDayId)));
        Driver.See("Theirs");
        float strengthWithoutStar = ReadOwnStrength();

        SaveBestLineup(matchDayId);

        Driver.WaitUntil(() => ReadOwnStrength() > strengthWithoutStar);
    }

    /// <summary>Saves a line-up of the club's players, and then gives the club a player who is better than all.</summary>
    void SaveLineupWithoutStar() =>
        ChangeWorld(() =>
        {
            var lineup = AutoLineup.Choose(World.SquadOf(OwnClub));
            World.Lineups.Save(OwnClub, matchId: 0, Lineups.Usual, lineup, lineup);
            new Squads(World).AddYouth(World.Clubs.Edit(OwnClub), stars: 9, days: 25 * Player.DaysAYear);
        });

    /// <summary>Saves the line-up that the game suggests, as a manager would.</summary>
    void SaveBestLineup(int matchDayId)
    {
        // new managers would be taken to the home page after saving their first line-up
        Game.Preferences.SetInt("first_match_set_order", 1);
        Driver.Screen.RunGuarded(() => Game.Go(new ToLineup(AllianceMatchDayId: matchDayId)));
        Driver.Tap("Load", until: "Best eleven now");
        Driver.Tap("Best eleven now");
        Driver.Tap("Bowling", until: "Save line-up");
        Driver.Tap("Save line-up", until: () => Driver.Screen.FindDeep<SaveLineupView>() != null);
        Driver.Tap(Driver.Screen.FindDeep<SaveLineupView>()!.SaveButton);
    }

    /// <summary>Reads how many stars the match day's page shows for the club's batting and bowling together.</summary>
    float ReadOwnStrength()
    {
        var ownPanel = Driver.Screen.FindDeep<MatchDayView>()!.FindDeep<Look.Panel>(IsAboutOwnClub)!;
        return ownPanel.DescendantsAndSelf().OfType<DisciplineRating>().Sum(rating => rating.Stars);

        bool IsAboutOwnClub(Look.Panel panel) =>
            panel.Children.OfType<Label>().Any(label => label.Text == OwnClub.Name);
    }

    [Fact]
    public void Buttons_below_a_long_list_of_series_matches_stay_visible()
    {
        const int MoreMatchesThanFit = 25;
        var matches = Enumerable.Range(1, MoreMatchesThanFit).Select(id => new Match { Id = id });
        var data = new AllianceCupFixture
        {
            ShowLendButton = true,
            CanChallenge = true,
            Matches = [.. matches],
        };
        var view = new SeriesMatchesView(data, ownTeamId: 1);
        var driver = new ScreenDriver(view);

        driver.Tap("Challenge"); // fails if the button is out of reach

        Assert.True(view.ChallengeButton.ScreenArea.Bottom < Stage.Screen.PageHeight);
    }
}
