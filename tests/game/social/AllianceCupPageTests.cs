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

    /// <summary>Starts the world's next day immediately, without simulating the rest of the current one.</summary>
    void StartNextDay()
    {
        ChangeWorld(() => World.Calendars.Edit(World.Calendar).LastActiveDay = 0);
        AdvanceWorld(TimeSpan.FromSeconds(10));
        Go(new ToHome());
        ClosePopups();
    }

    [Fact]
    public void Manager_joins_an_alliance_squad()
    {
        Go(new ToAllianceSeries());
        Driver.Tap("Join", wanted: "Join squad");
        Driver.Tap("Yes", wanted: "Successfully added to the squad.");

        // "Free" marks the open places in the squad, and "Later" a squad that can't be joined yet
        Driver.See("Free");
        Driver.See("Later");
    }

    [Fact]
    public void Squad_member_lends_the_others_a_player_and_sets_the_lineup()
    {
        ChangeWorld(() =>
        {
            World.SeriesSquads.Join(Manager, level: 0, place: 0);
            // no player of a new club is good enough for the other members
            World.Cricketers.Edit(World.Cricketers[OwnClub.PlayerIds[0]]).ScaleSkills(10);
        });
        StartNextDay();
        Go(new ToAllianceSeries());
        Driver.See("Matches");

        Driver.Tap(Driver.Screen.FindDeep<SquadRow>()!.LendButton);
        Driver.See("Lend a player");
        Driver.Tap(Driver.Screen.TopLayer.FindDeep<LendPlayerView>()!.LendButton);
        Driver.Tap("Lend him");
        Driver.DontSee("lend your best");

        Driver.Tap("Knockouts", wanted: "Who'll win it?");
        Driver.Tap("Series", wanted: "Set line-up");
        Driver.Tap("Set line-up", wanted: "Eleven");
    }

    [Fact]
    public void Squad_place_taken_by_a_faster_manager_shows_who_has_it()
    {
        Go(new ToAllianceSeries());
        Driver.See("Join");
        var place = Driver.Screen.FindDeep<SquadSlot>()!;
        Driver.Tap(place);
        Driver.See("Join squad");

        var fasterManager = World
            .Alliances.ManagersOf(ownAlliance)
            .First(member => member != Manager && World.SeriesSquads.WhyNotJoin(member, ownAlliance) == "");
        ChangeWorld(() => World.SeriesSquads.Join(fasterManager, level: 0, place: 0));
        Driver.Tap("Yes", wanted: "were faster");

        string crest = World.Clubs[fasterManager.ClubId].Logo;
        Driver.WaitUntil(() => Driver.Screen.FindDeep<SquadSlot>()!.FindDeep<ClubCrest>()!.Source == crest);
    }

    [Fact]
    public void Match_day_task_at_home_leads_to_the_clubs_to_challenge()
    {
        for (int days = 0; days < 3 && World.AllianceMatchDays.CurrentMatchDayOf(ownAlliance) == null; days++)
            StartNextDay();
        Driver.WaitUntil(() => FindTask() != null);

        Game.OpenTask(FindTask()!);

        Driver.See("Theirs");
        Driver.See("Challenge");

        DashboardTask? FindTask() => Game.Home.Data!.Tasks.Find(task => task.Title.Contains("challenge somebody"));
    }

    [Fact]
    public void Alliance_Cup_page_updates_when_a_match_day_begins()
    {
        const int SecondsToStart = 5;
        var cup = new AllianceCupPage { TimeLeftToStart = SecondsToStart, GroupMessage = "The groups are drawn soon." };
        var matchDay = new AllianceMatchDay
        {
            RoundName = "Day 1",
            TimerText = "Time left",
            HasTimer = true,
            TimeLeft = SecondsToStart,
        };
        var page = new GamePage(
            new ToAllianceCup(),
            new CannedAnswer(ApiHelper.GetAllianceCup().Path, _ => cup),
            new CannedAnswer(ApiHelper.GetAllianceCupGroup().Path, _ => new AllianceCupGroupData
            {
                MatchDays = [matchDay],
            }),
            (ApiHelper.GetAllianceCupKnockouts(), new AllianceCupKnockoutData())
        );
        var driver = new ScreenDriver(page);
        driver.See("Begins in");

        cup = new();
        driver.Tap("Group", wanted: "Day 1");
        matchDay = new() { RoundName = "Day 2" };

        driver.See("Day 2");
    }

    [Fact]
    public void Classic_Alliance_Cup_page_updates_when_a_match_day_begins()
    {
        const int SecondsLeft = 5;
        var cup = new AllianceCupOverviewData { TimeLeft = SecondsLeft, CustomMessage = "The groups are drawn soon." };
        var response = new CannedAnswer(ApiHelper.GetAllianceCupOverview().Path, _ => cup);
        var driver = new ScreenDriver(new GamePage(new ToAllianceCup(), response) { IsClassic = true });
        driver.See("The groups are drawn soon.");
        driver.See("Next matches in");

        cup = new()
        {
            SubTitle = "Final is on",
            TimeLeft = SecondsLeft,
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
    public void Club_can_be_challenged_from_the_cup_page()
    {
        StartNextDay();

        ChallengeSomebody();

        Assert.IsType<ToMatchSummary>(Game.Frame!.Content!.Route);
    }

    void ChallengeSomebody()
    {
        Go(new ToAllianceCup());
        Driver.See("Day 1");
        Driver.Tap(Driver.Screen.FindDeep<MatchDayRow>()!);
        Driver.Tap("Challenge", wanted: () => Game.Frame!.Content!.Route is ToMatchSummary);
    }

    [Fact]
    public void Classic_cup_page_leads_to_the_clubs_to_challenge_and_the_matches_so_far()
    {
        StartNextDay();
        ChallengeSomebody();
        Game.Display.IsClassic = true;
        Game.RecreateFrame(new ToHome());
        Go(new ToAllianceCup());
        Driver.See("Day 3");

        Driver.Tap(Driver.Screen.FindDeep<SeriesDay>()!.FindDeep<Look.PressableRow>()!);
        Driver.See("The series");
        Driver.Tap("Challenge", wanted: "Theirs");

        Driver.Tap("Matches", wanted: "Matches of the day");
    }

    [Fact]
    public void Match_day_shows_the_strength_of_a_newly_saved_lineup()
    {
        ChangeWorld(() =>
        {
            var lineup = AutoLineup.Choose(World.SquadOf(OwnClub));
            World.Lineups.Save(OwnClub, 0, Lineups.Usual, lineup, lineup);
            // a star who isn't in the line-up yet
            new Squads(World).AddYouth(World.Clubs.Edit(OwnClub), stars: 9, days: 25 * Player.DaysAYear);
        });
        StartNextDay();
        int matchDayId = World.AllianceMatchDays.CurrentMatchDayOf(ownAlliance)!.Id;
        Driver.Screen.RunGuarded(() => Game.OpenPopup(new ToAllianceMatchDay(matchDayId)));
        Driver.See("Theirs");
        string[] oldStrength = ReadStrength();

        // new managers would be taken to the home page after saving their first line-up
        Game.Preferences.SetInt("first_match_set_order", 1);
        Driver.Screen.RunGuarded(() => Game.Go(new ToLineup(AllianceMatchDayId: matchDayId)));
        Driver.Tap("Load", wanted: "Best eleven now");
        Driver.Tap("Best eleven now");
        Driver.Tap("Bowling", wanted: "Save line-up");
        Driver.Tap("Save line-up", wanted: () => Driver.Screen.FindDeep<SaveLineupView>() != null);
        Driver.Tap(Driver.Screen.FindDeep<SaveLineupView>()!.SaveButton);

        Driver.WaitUntil(() => !ReadStrength().SequenceEqual(oldStrength));

        // the club's name, and the two figures after it
        string[] ReadStrength()
        {
            var labels = Driver.Screen.FindDeep<MatchDayView>()!.DescendantsAndSelf().OfType<Label>();
            return [.. labels.Select(label => label.Text).SkipWhile(text => text != OwnClub.Name).Take(3)];
        }
    }

    [Fact]
    public void Buttons_below_a_long_list_of_series_matches_stay_visible()
    {
        var matches = Enumerable.Range(1, 25).Select(id => new Match { Id = id });
        var data = new AllianceCupFixture
        {
            ShowLendButton = true,
            CanChallenge = true,
            Matches = [.. matches],
        };
        var view = new SeriesMatchesView(data, ownTeamId: 1);
        var driver = new ScreenDriver(view);

        driver.Tap("Challenge");

        Assert.True(view.ChallengeButton.ScreenArea.Bottom < Stage.Screen.PageHeight);
    }
}
