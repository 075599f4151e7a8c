using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class AllianceCupPageTests : ClubTests
{
    readonly Server.Alliance own;

    public AllianceCupPageTests()
    {
        JoinLeague();
        own = World.AllianceTable.First(World.Alliances.HasRoom);
        ChangeWorld(() => World.Alliances.AddMember(own, Manager));
        Go(new ToHome());
    }

    /// <summary>Starts the world's next day immediately, without simulating the rest of the current one.</summary>
    void StartNextDay()
    {
        ChangeWorld(() => World.Calendars.Edit(World.Calendar).LastActiveDay = 0);
        AdvanceWorld(TimeSpan.FromSeconds(10));
        Go(new ToHome());
        ClosePopups();
    }

    [Fact]
    public void Manager_joins_an_alliance_squad_and_lends_its_members_a_player()
    {
        Go(new ToAllianceSeries());
        Driver.Tap("Join", "Join squad");
        Driver.Tap("Yes", "Successfully added to the squad.");
        // "Free" marks the open places in the squad, and "Later" a squad that can't be joined yet
        Driver.WaitUntil(() => Driver.Shows("Free") && Driver.Shows("Later"));
        // no player of a new club is good enough for the other members, so one of them gets better skills
        ChangeWorld(() => World.Cricketers.Edit(World.Cricketers[OwnClub.PlayerIds[0]]).ScaleSkills(10));
        StartNextDay();
        Go(new ToAllianceSeries());
        Driver.See("Matches");
        Driver.Tap(Driver.Screen.FindDeep<SquadRow>()!.LendButton);
        Driver.See("Lend a player");
        Driver.Tap(Driver.Screen.TopLayer.FindDeep<LendPlayerView>()!.LendButton);
        Driver.Tap("Lend him");
        Driver.DontSee("lend your best");
        Driver.Tap("Knockouts", "Who'll win it?");
        Driver.Tap("Series", "Set line-up");
        Driver.Tap("Set line-up", "Eleven");
    }

    [Fact]
    public void Squad_place_taken_by_a_faster_manager_shows_who_has_it()
    {
        Go(new ToAllianceSeries());
        Driver.See("Join");
        Driver.Tap(Driver.Screen.FindDeep<SquadSlot>()!);
        Driver.See("Join squad");
        var faster = World
            .Alliances.ManagersOf(own)
            .First(member => World.SeriesSquads.WhyNotJoin(member, own) == "" && member != Manager);
        ChangeWorld(() => World.SeriesSquads.Join(faster, level: 0, place: 0));
        Driver.Tap("Yes", "were faster");
        Driver.WaitUntil(() =>
            Driver.Screen.FindDeep<SquadSlot>()!.FindDeep<ClubCrest>()!.Source == World.Clubs[faster.ClubId].Logo
        );
    }

    [Fact]
    public void Match_day_task_at_home_leads_to_the_clubs_to_challenge()
    {
        for (int days = 0; days < 3 && World.AllianceMatchDays.CurrentMatchDayOf(own) == null; days++)
            StartNextDay();
        Driver.WaitUntil(() => Game.Home.Data!.Tasks.Exists(IsOfCup));
        Game.OpenTask(Game.Home.Data!.Tasks.Find(IsOfCup)!);
        Driver.See("Theirs");
        Driver.See("Challenge");

        static bool IsOfCup(DashboardTask task) => task.Title.Contains("challenge somebody");
    }

    [Fact]
    public void Alliance_Cup_page_updates_when_a_match_day_begins()
    {
        var cup = new AllianceCupPage { TimeLeftToStart = 5, GroupMessage = "The groups are drawn soon." };
        var day = new AllianceMatchDay
        {
            RoundName = "Day 1",
            TimerText = "Time left",
            HasTimer = true,
            TimeLeft = 5,
        };
        var driver = new ScreenDriver(
            new GamePage(
                new ToAllianceCup(),
                new CannedAnswer(ApiHelper.GetAllianceCup().Path, _ => cup),
                new CannedAnswer(ApiHelper.GetAllianceCupGroup().Path, _ => new AllianceCupGroupData
                {
                    MatchDays = [day],
                }),
                (ApiHelper.GetAllianceCupKnockouts(), new AllianceCupKnockoutData())
            )
        );
        driver.See("Begins in");
        cup = new();
        driver.Tap("Group", "Day 1");
        day = new() { RoundName = "Day 2" };
        driver.See("Day 2");
    }

    [Fact]
    public void Classic_Alliance_Cup_page_updates_when_a_match_day_begins()
    {
        var cup = new AllianceCupOverviewData { TimeLeft = 5, CustomMessage = "The groups are drawn soon." };
        var driver = new ScreenDriver(
            new GamePage(new ToAllianceCup(), new CannedAnswer(ApiHelper.GetAllianceCupOverview().Path, _ => cup))
            {
                IsClassic = true,
            }
        );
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

    [Fact]
    public void Classic_Alliance_Cup_page_explains_rounds_that_have_not_begun()
    {
        var driver = new ScreenDriver(
            new GamePage(
                new ToAllianceCup(),
                (
                    ApiHelper.GetAllianceCupOverview(),
                    new AllianceCupOverviewData { ShowGroupTab = true, ShowKnockoutTab = true }
                ),
                (
                    ApiHelper.GetAllianceCupGroup(),
                    new AllianceCupGroupData { ShowCustomText = true, Message = "The groups are drawn soon." }
                ),
                (
                    ApiHelper.GetAllianceCupKnockouts(),
                    new AllianceCupKnockoutData { CustomMessage = "The best two meet here." }
                )
            )
            {
                IsClassic = true,
            }
        );
        driver.See("The groups are drawn soon.");
        driver.See("The best two meet here.");
    }

    [Fact]
    public void Clubs_can_be_challenged_from_the_new_and_the_classic_cup_page()
    {
        StartNextDay();
        Go(new ToAllianceCup());
        Driver.See("Day 1");
        Driver.Tap(Driver.Screen.FindDeep<MatchDayRow>()!);
        Driver.Tap("Challenge", () => Game.Frame!.Content!.Route is ToMatchSummary);

        Game.Display.IsClassic = true;
        Game.RecreateFrame(new ToHome());
        Go(new ToAllianceCup());
        Driver.See("Day 3");
        Driver.Tap(Driver.Screen.FindDeep<SeriesDay>()!.FindDeep<Look.PressableRow>()!);
        Driver.See("The series");
        Driver.Tap("Challenge", "Theirs");
        Driver.Tap("Matches", "Matches of the day");
    }

    [Fact]
    public void Match_day_shows_the_strength_of_a_newly_saved_lineup()
    {
        ChangeWorld(() =>
        {
            var usual = AutoLineup.Choose(World.SquadOf(OwnClub));
            World.Lineups.Save(OwnClub, 0, Lineups.Usual, usual, usual);
            new Squads(World).AddYouth(World.Clubs.Edit(OwnClub), stars: 9, days: 25 * Player.DaysAYear);
        });
        StartNextDay();
        int day = World.AllianceMatchDays.CurrentMatchDayOf(own)!.Id;
        Driver.Screen.RunGuarded(() => Game.OpenPopup(new ToAllianceMatchDay(day)));
        Driver.See("Theirs");
        string[] before = Told();
        // this manager isn't new any more: new ones would be taken to the home page after saving the line-up
        Game.Preferences.SetInt("first_match_set_order", 1);
        Driver.Screen.RunGuarded(() => Game.Go(new ToLineup(AllianceMatchDayId: day)));
        Driver.Tap("Load", "Best eleven now");
        Driver.Tap("Best eleven now");
        Driver.Tap("Bowling", "Save line-up");
        Driver.Tap("Save line-up", () => Driver.Screen.FindDeep<SaveLineupView>() != null);
        Driver.Tap(Driver.Screen.FindDeep<SaveLineupView>()!.SaveButton);
        Driver.WaitUntil(() => !Told().SequenceEqual(before));

        string[] Told() =>
            [
                .. Driver
                    .Screen.FindDeep<MatchDayView>()!
                    .DescendantsAndSelf()
                    .OfType<Label>()
                    .Select(label => label.Text)
                    .SkipWhile(text => text != OwnClub.Name)
                    .Take(3),
            ];
    }

    [Fact]
    public void Buttons_below_a_long_list_of_series_matches_stay_visible()
    {
        var matches = Enumerable.Range(1, 25).Select(id => new Match { Id = id });
        var sheet = new SeriesMatchesView(
            new()
            {
                ShowLendButton = true,
                CanChallenge = true,
                Matches = [.. matches],
            },
            ownTeamId: 1
        );
        var driver = new ScreenDriver(sheet);
        driver.Tap("Challenge");
        Assert.True(sheet.ChallengeButton.ScreenArea.Bottom < Stage.Screen.PageHeight);
    }
}
