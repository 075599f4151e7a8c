/*
 * Follows a member of an alliance through its squads, the lending of players, the match days and
 * the cup's pages in both the new and the classic look. The constructor brings the manager into a
 * league and an alliance, which the field own keeps for later look-ups. Tests that need a match
 * day call Sleep to reach the next day. Those about countdowns build a page of their own, whose
 * canned answers read local variables that the test replaces while the page is open.
 */
using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class AllianceCupTests : ClubTests
{
    readonly Server.Alliance own;

    public AllianceCupTests()
    {
        JoinLeague();
        // Needs an alliance with a free place; First throws if there is none. Home is opened only
        // after the manager has entered, so that it loads with the membership.
        own = World.AllianceTable.First(World.Alliances.HasRoom);
        Change(() => World.Alliances.Enter(own, Manager));
        Go(new ToHome());
    }

    /// <summary>Makes the world's next day begin immediately, without simulating the rest of the current one.</summary>
    void Sleep()
    {
        Change(() => World.Calendars.Change(World.Calendar).LastPeopleDay = 0);
        // The reset above brings on the new day, so ten seconds are enough. Home is then loaded
        // again, and its news closed, to let tests go on from a free screen.
        Turn(TimeSpan.FromSeconds(10));
        Go(new ToHome());
        LeaveNews();
    }

    [Fact]
    public void Manager_joins_an_alliance_squad_and_lends_its_members_a_player()
    {
        Go(new ToAllianceSeries());
        Play.Tap("Join", "Join Squad");
        Play.Tap("Yes", "Successfully added to the squad.");
        // the other places are free, except in the squad that opens later
        Play.Until(() => Play.Says("Free") && Play.Says("Later"));
        // a new club has no player whom the other members could use, so one of its players gets better skills
        Change(() => World.Cricketers.Change(World.Cricketers[Own.PlayerIds[0]]).ScaleSkills(10));
        // The player's skills are raised before the new day, on which the series page shows the
        // matches and the button for lending.
        Sleep();
        Go(new ToAllianceSeries());
        Play.See("Matches");
        Play.Tap(Play.Screen.FindDeep<SquadRow>()!.LendButton);
        Play.See("Lend a player");
        // The view for lending lies in a layer above the page, so it is searched for there.
        Play.Tap(Play.Screen.Above.FindDeep<LendPlayerView>()!.LendButton);
        Play.Tap("Lend him");
        Play.DontSee("lend your best");
        Play.Tap("Knockouts", "Who takes it?");
        Play.Tap("Series", "Set line-up");
        Play.Tap("Set line-up", "Eleven");
    }

    [Fact]
    public void Squad_place_taken_by_a_faster_manager_shows_who_has_it()
    {
        Go(new ToAllianceSeries());
        Play.See("Join");
        Play.Tap(Play.Screen.FindDeep<SquadPlace>()!);
        Play.See("Join Squad");
        // An empty answer from WhyNot means that nothing keeps a member from joining. The test's
        // own manager could qualify too and has to be left out.
        var faster = World.Alliances.ManagersOf(own).First(member => World.SeriesSquads.WhyNot(member, own) == "" && member != Manager);
        // Takes the very place that was tapped, while the question is still open. "Yes" must then
        // fail, and the page must show the other club's crest.
        Change(() => World.SeriesSquads.Join(faster, level: 0, place: 0));
        Play.Tap("Yes", "were faster");
        Play.Until(() => Play.Screen.FindDeep<SquadPlace>()!.FindDeep<ClubCrest>()!.Source == World.Clubs[faster.ClubId].Logo);
    }

    [Fact]
    public void Match_day_task_at_home_leads_to_the_clubs_to_challenge()
    {
        // Sleeps until the alliance has a match day, at most three times. If the first new day
        // brings one, the loop ends after a single Sleep.
        for (int days = 0; days < 3 && World.MatchDays.Today(own) == null; days++) Sleep();
        // The home page's data arrives later than the world's change. The Find below relies on
        // this wait, as it expects a task to be there.
        Play.Until(() => Game.Home.Data!.DashboardCounters.Exists(IsOfCup));
        Game.TakeUp(Game.Home.Data!.DashboardCounters.Find(IsOfCup)!);
        Play.See("Theirs");
        Play.See("Challenge");

        static bool IsOfCup(DashboardUrgentTask task) => task.Title.Contains("challenge somebody");
    }

    [Fact]
    public void Alliance_cup_page_updates_when_a_match_day_begins()
    {
        // The answers read cup and day anew at each request, so a new value shows up only when the
        // page loads again. Both countdowns last 5 seconds to make that happen soon.
        var cup = new AllianceWorldCupData { TimeLeftToStart = 5, CustomMessage = "The groups are drawn soon." };
        var day = new MatchesData { RoundName = "Day 1", TimerText = "Time left", CanShowTimer = true, TimeLeft = 5 };
        var play = new Play(new RealPage(
            new ToAllianceWorldCup(), new CannedAnswer(ApiHelper.GetAllianceData().Path, _ => cup),
            new CannedAnswer(ApiHelper.GetAllianceGroupData().Path, _ => new AllianceWorldCupGroupData { AllianceWorldCupMatchDayData = [day] }),
            (ApiHelper.GetAllianceKnockoutData(), new AllianceWorldCupKnockoutData())));
        play.See("Begins in");
        cup = new();
        play.Tap("Group", "Day 1");
        // Replaced only after "Day 1" has been seen; otherwise the page might never show the first
        // day, and no update would be proved.
        day = new() { RoundName = "Day 2" };
        play.See("Day 2");
    }

    [Fact]
    public void Classic_alliance_cup_page_updates_when_a_match_day_begins()
    {
        var cup = new AllianceWorldCupOverviewData { TimeLeft = 5, CustomMessage = "The groups are drawn soon." };
        var play = new Play(new RealPage(new ToAllianceWorldCup(), new CannedAnswer(ApiHelper.AllianceWorldCupOverview().Path, _ => cup)) { IsClassic = true });
        play.See("The groups are drawn soon.");
        play.See("Next day in");
        // Takes effect when the 5 seconds have run out and the page asks again. A tree with a
        // final changes the label of the countdown from the next day to the final's end.
        cup = new() { SubTitle = "Final is on", TimeLeft = 5, WorldCupTreeData = new() { Finals = new() } };
        play.See("Final is on");
        play.See("Final ends in");
    }

    [Fact]
    public void Classic_alliance_cup_page_explains_rounds_that_have_not_begun()
    {
        // The group's message comes with a flag, ShowCustomText, while that of the knockouts needs
        // only its text. Both tabs are switched on in the overview.
        var play = new Play(new RealPage(
            new ToAllianceWorldCup(), (ApiHelper.AllianceWorldCupOverview(), new AllianceWorldCupOverviewData { ShowGroupTab = true, ShowKnockoutTab = true }),
            (ApiHelper.GetAllianceGroupData(), new AllianceWorldCupGroupData { ShowCustomText = true, Message = "The groups are drawn soon." }),
            (ApiHelper.GetAllianceKnockoutData(), new AllianceWorldCupKnockoutData { CustomMessage = "The best two meet here." })) { IsClassic = true });
        play.See("The groups are drawn soon.");
        play.See("The best two meet here.");
    }

    [Fact]
    public void Clubs_can_be_challenged_from_the_new_and_the_classic_cup_page()
    {
        Sleep();
        Go(new ToAllianceWorldCup());
        Play.See("Day 1");
        Play.Tap(Play.Screen.FindDeep<MatchDayRow>()!);
        Play.Tap("Challenge", () => Game.Frame!.Content!.Route is ToMatchSummary);

        Game.Display.IsClassic = true;
        // Builds the frame again, so that the change to the classic look applies to the pages
        // opened from here on.
        Game.FrameAnew(new ToHome());
        Go(new ToAllianceWorldCup());
        Play.See("Day 3");
        Play.Tap(Play.Screen.FindDeep<SeriesDay>()!.FindDeep<Look.TouchRow>()!);
        Play.See("The series");
        Play.Tap("Challenge", "Theirs");
        Play.Tap("Matches", "Matches of the day");
    }

    [Fact]
    public void Match_day_shows_the_strength_of_a_newly_saved_lineup()
    {
        // Saves the usual line-up before the nine-star player joins, so he can't be in it. The
        // best eleven chosen later can therefore raise the strength shown.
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
        // a new manager would be led home after saving the line-up
        Game.Preferences.SetInt("first_match_set_order", 1);
        // Opens the line-up over the match day, whose view stays on the screen and has to update
        // after saving.
        Play.Screen.Guarded(() => Game.Go(new ToSetOrder(AllianceMatchDayId: day)));
        Play.Tap("Load", "Best eleven now");
        Play.Tap("Best eleven now");
        Play.Tap("Bowling", "Save line-up");
        Play.Tap("Save line-up", () => Play.Screen.FindDeep<SaveLineupView>() != null);
        Play.Tap(Play.Screen.FindDeep<SaveLineupView>()!.Save);
        Play.Until(() => !Told().SequenceEqual(before));

        // Reads the labels from the club's name onwards, three in all. From "Bath", "4", "5",
        // "York", "6", "7", with York as the own club, it takes "York", "6", "7", so changes on
        // the opponent's side don't count.
        string[] Told() =>
            [.. Play.Screen.FindDeep<MatchDayView>()!.All().OfType<Label>().Select(label => label.Text).SkipWhile(text => text != Own.Name).Take(3)];
    }

    [Fact]
    public void Buttons_below_a_long_list_of_series_matches_stay_visible()
    {
        // Makes more rows than fit on the page, so the buttons stay in view only if the list gives
        // way to them.
        var matches = Enumerable.Range(1, 25).Select(id => new Match { Id = id });
        var sheet = new SeriesMatchesView(new() { ShowDonatePlayerButton = true, CanChallenge = true, Matches = [.. matches] }, ownTeamId: 1);
        var play = new Play(sheet);
        play.Tap("Challenge");
        Assert.True(sheet.Play.OnScreen.Bottom < Stage.Screen.PageHeight);
    }
}
