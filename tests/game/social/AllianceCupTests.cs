using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class AllianceCupTests : ClubTests
{
    readonly Server.Alliance own;

    public AllianceCupTests()
    {
        JoinLeague();
        own = World.AllianceTable.First(World.Alliances.HasRoom);
        Change(() => World.Alliances.Enter(own, Manager));
        Go(new ToHome());
    }

    /// <summary>The next day begins, and nothing else has happened in the world.</summary>
    void Sleep()
    {
        Change(() => World.Calendars.Change(World.Calendar).LastPeopleDay = 0);
        Turn(TimeSpan.FromSeconds(10));
        Go(new ToHome());
        LeaveNews();
    }

    [Fact]
    public void A_manager_takes_a_place_in_a_squad_and_lends_its_others_a_player()
    {
        Go(new ToAllianceSeries());
        Play.Tap("Join", "Join Squad");
        Play.Tap("Yes", "Successfully added to the squad.");
        // the others are free, but for the squad that hasn't opened yet
        Play.Until(() => Play.Says("Free") && Play.Says("Later"));
        // a newcomer has nobody else whom they could use
        Change(() => World.Cricketers.Change(World.Cricketers[Own.PlayerIds[0]]).ScaleSkills(10));
        Sleep();
        Go(new ToAllianceSeries());
        Play.See("Matches");
        Play.Tap(Play.Screen.FindDeep<SquadRow>()!.LendButton);
        Play.See("Lend a player");
        Play.Tap(Play.Screen.Above.FindDeep<LendPlayerView>()!.LendButton);
        Play.Tap("Lend him");
        Play.DontSee("lend your best");
        Play.Tap("Knockouts", "Who takes it?");
        Play.Tap("Series", "Set line-up");
        Play.Tap("Set line-up", "Eleven");
    }

    [Fact]
    public void Whoever_comes_too_late_for_a_place_sees_who_has_it()
    {
        Go(new ToAllianceSeries());
        Play.See("Join");
        Play.Tap(Play.Screen.FindDeep<SquadPlace>()!);
        Play.See("Join Squad");
        var faster = World.Alliances.ManagersOf(own).First(member => World.SeriesSquads.WhyNot(member, own) == "" && member != Manager);
        Change(() => World.SeriesSquads.Join(faster, level: 0, place: 0));
        Play.Tap("Yes", "were faster");
        Play.Until(() => Play.Screen.FindDeep<SquadPlace>()!.FindDeep<ClubCrest>()!.Source == World.Clubs[faster.ClubId].Logo);
    }

    [Fact]
    public void Home_leads_to_those_whom_one_can_challenge_on_a_match_day()
    {
        for (int days = 0; days < 3 && World.MatchDays.Today(own) == null; days++) Sleep();
        Play.Until(() => Game.Home.Data!.DashboardCounters.Exists(IsOfCup));
        Game.TakeUp(Game.Home.Data!.DashboardCounters.Find(IsOfCup)!);
        Play.See("Theirs");
        Play.See("Challenge");

        static bool IsOfCup(DashboardUrgentTask task) => task.Title.Contains("challenge somebody");
    }

    [Fact]
    public void Whoever_waits_for_the_first_day_sees_it_begin()
    {
        var cup = new AllianceWorldCupData { TimeLeftToStart = 5, CustomMessage = "The groups are drawn soon." };
        var day = new MatchesData { RoundName = "Day 1", TimerText = "Time left", CanShowTimer = true, TimeLeft = 5 };
        var play = new Play(new RealPage(
            new ToAllianceWorldCup(), new CannedAnswer(ApiHelper.GetAllianceData().Path, _ => cup),
            new CannedAnswer(ApiHelper.GetAllianceGroupData().Path, _ => new AllianceWorldCupGroupData { AllianceWorldCupMatchDayData = [day] }),
            (ApiHelper.GetAllianceKnockoutData(), new AllianceWorldCupKnockoutData())));
        play.See("Begins in");
        cup = new();
        play.Tap("Group", "Day 1");
        day = new() { RoundName = "Day 2" };
        play.See("Day 2");
    }

    [Fact]
    public void The_classic_page_too_goes_on_when_the_day_begins()
    {
        var cup = new AllianceWorldCupOverviewData { TimeLeft = 5, CustomMessage = "The groups are drawn soon." };
        var play = new Play(new RealPage(new ToAllianceWorldCup(), new CannedAnswer(ApiHelper.AllianceWorldCupOverview().Path, _ => cup)) { IsClassic = true });
        play.See("The groups are drawn soon.");
        play.See("Next day in");
        cup = new() { SubTitle = "Final is on", TimeLeft = 5, WorldCupTreeData = new() { Finals = new() } };
        play.See("Final is on");
        play.See("Final ends in");
    }

    [Fact]
    public void The_classic_page_says_what_rounds_that_have_not_begun_wait_for()
    {
        var play = new Play(new RealPage(
            new ToAllianceWorldCup(), (ApiHelper.AllianceWorldCupOverview(), new AllianceWorldCupOverviewData { ShowGroupTab = true, ShowKnockoutTab = true }),
            (ApiHelper.GetAllianceGroupData(), new AllianceWorldCupGroupData { ShowCustomText = true, Message = "The groups are drawn soon." }),
            (ApiHelper.GetAllianceKnockoutData(), new AllianceWorldCupKnockoutData { CustomMessage = "The best two meet here." })) { IsClassic = true });
        play.See("The groups are drawn soon.");
        play.See("The best two meet here.");
    }

    [Fact]
    public void He_challenges_somebody_on_a_match_day_whatever_the_page_looks_like()
    {
        Sleep();
        Go(new ToAllianceWorldCup());
        Play.See("Day 1");
        Play.Tap(Play.Screen.FindDeep<MatchDayRow>()!);
        Play.Tap("Challenge", () => Game.Frame!.Content!.Way is ToMatchSummary);

        Game.Display.IsClassic = true;
        Game.FrameAnew(new ToHome());
        Go(new ToAllianceWorldCup());
        Play.See("Day 3");
        Play.Tap(Play.Screen.FindDeep<SeriesDay>()!.FindDeep<Look.TouchRow>()!);
        Play.See("The series");
        Play.Tap("Challenge", "Theirs");
        Play.Tap("Matches", "Matches of the day");
    }

    [Fact]
    public void A_match_day_tells_how_strong_the_side_is_that_he_has_just_set()
    {
        Change(() =>
        {
            var usual = Lineups.Choose(World.SquadOf(Own));
            World.Orders.Save(Own, 0, Orders.Usual, usual, usual);
            new Squads(World).AddYouth(World.Clubs.Change(Own), stars: 9, days: 25 * Player.DaysAYear);
        });
        Sleep();
        int day = World.MatchDays.Today(own)!.Id;
        Play.Screen.Guarded(() => Game.Open(new ToAllianceMatchDay(day)));
        Play.See("Theirs");
        string[] before = Told();
        // a newcomer would be led home
        Game.Preferences.SetInt("first_match_set_order", 1);
        Play.Screen.Guarded(() => Game.Go(new ToSetOrder(AllianceMatchDayId: day)));
        Play.Tap("Load", "Best eleven now");
        Play.Tap("Best eleven now");
        Play.Tap("Bowling", "Save line-up");
        Play.Tap("Save line-up", () => Play.Screen.FindDeep<SaveLineupView>() != null);
        Play.Tap(Play.Screen.FindDeep<SaveLineupView>()!.Save);
        Play.Until(() => !Told().SequenceEqual(before));

        string[] Told() =>
            [.. Play.Screen.FindDeep<MatchDayView>()!.All().OfType<Label>().Select(label => label.Text).SkipWhile(text => text != Own.Name).Take(3)];
    }

    [Fact]
    public void However_many_matches_a_series_has_its_buttons_stay_within_reach()
    {
        var matches = Enumerable.Range(1, 25).Select(id => new Match { Id = id });
        var sheet = new SeriesMatchesView(new() { ShowDonatePlayerButton = true, CanChallenge = true, Matches = [.. matches] }, ownTeamId: 1);
        var play = new Play(sheet);
        play.Tap("Challenge");
        Assert.True(sheet.Play.OnScreen.Bottom < Stage.Screen.PageHeight);
    }
}
