/*
 * Runs the home page against a live server and compares what the screen says with the server's
 * World. Tests that need a special situation change World under its gate and commit, then tap
 * "Home" to see the effect. Where time matters, Pass moves the server's clock and the screen
 * together. The last tests turn to the dashboard document that the game keeps in its preferences,
 * and to the wording of a league place, which needs no server.
 */
using System.Text;
using Vantrel.Core;
using Vantrel.Server;
using Vantrel.Stage.Tests;

namespace Vantrel.Game.Tests;

/// <summary>Home in a world that goes on, with a server that can be turned through time.</summary>
public sealed class HomeTests : ClubTests
{
    /// <summary>
    /// Waits for home to appear, so that a test can use Home or the dashboard data in its first
    /// line.
    /// </summary>
    public HomeTests() => play.See("Play now");

    DashboardView Home => game.FindDeep<DashboardView>()!;

    string Page => game.getCurrentPageLayoutController()!.active_content_panel_instance!.Template;

    string Stored => game.preferences.getString("dashboard_data");

    /// <summary>Time goes by, for the manager as for the world.</summary>
    void Pass(int seconds)
    {
        // Time passes in steps of one second, with the answers awaited after each, so that
        // requests and timers take their turn as in real play. A single jump of 905 seconds would
        // skip what happens in between.
        for (; seconds > 0; seconds--)
        {
            clock.Turn(TimeSpan.FromSeconds(1));
            play.Screen.Step(1);
            AwaitAnswers();
        }
    }

    [Fact]
    public void The_worth_of_the_club_is_explained_part_by_part()
    {
        play.Tap("Net worth");
        play.See(AppHelper.formatMoney(NetWorth.Of(World.Clubs[Manager.ClubId], World).Players));
        play.Tap("Stadium");
        play.See("Amount spent on renovating our stadium.");
        play.Press(Key.Escape);
        play.Tap("Close");
        play.DontSee("Manager level");
    }

    [Fact]
    public void What_the_world_does_is_seen_without_being_asked_for()
    {
        play.See("League match · Round 1");
        Pass(905);
        play.See("Live now");
        play.DontSee("Set line-up");
        // the result is told as it comes, and gone soon after
        for (int seconds = 0; seconds < 200 && !play.Says("wins by") && !play.Says("tied"); seconds++) Pass(1);
        play.See(MatchCards.Last(World.Clubs[Manager.ClubId], World)!.Result);
        play.See("Round 2");

        var league = World.Leagues[World.Clubs[Manager.ClubId].LeagueId];
        // FindIndex counts from 0, so the club at index 1 is in place 2, shown as "2nd".
        int place = 1 + league.Table.FindIndex(standing => standing.ClubId == Manager.ClubId);
        play.See($"{place}{(place switch { 1 => "st", 2 => "nd", 3 => "rd", _ => "th" })}");
    }

    [Fact]
    public void A_server_that_was_away_when_the_match_began_is_asked_again_soon()
    {
        play.See("League match · Round 1");
        Pass(890);
        // The match begins during the outage: 890 seconds have passed here and 910 when the server
        // returns, while the test above sees the match live at 905. Home then has 40 seconds to
        // ask again.
        server.Stop();
        Pass(20);
        play.DontSee("Live now");
        StartServer();
        Pass(40);
        Assert.True(play.Says("Live now"));
    }

    [Fact]
    public void A_finished_task_pays_once_and_makes_room_for_the_next()
    {
        // Read before the task is finished, because another task takes its place after "Collect".
        string title = game.dashboard_data!.dashboard_counters[0].title;
        lock (World.Gate)
        {
            World.DailyTasks.AddFiveOver(Manager, won: true, runs: 80, wickets: 9);
            World.Commit();
        }
        play.Tap("Home");
        play.See("Win 2 more");
        var (money, glintcoins) = (game.current_user_data!.current_balance, game.current_user_data.credits);
        play.Tap("Collect");
        play.DontSee(title);
        // A task may pay in either currency, so growth in one of them is enough.
        Assert.True(game.current_user_data!.current_balance > money || game.current_user_data.credits > glintcoins);
        var header = game.FindDeep<HomeHeader>()!;
        Assert.Equal((game.current_user_data.current_balance, game.current_user_data.credits), ((long)header.Money.Value, (float)header.Glintcoins.Value));
    }

    [Fact]
    public void Whoever_joins_in_the_middle_of_a_season_is_told_once()
    {
        lock (World.Gate)
        {
            // One second after the season's start already counts as joining during it.
            World.Managers.Change(Manager).TookOverAt = World.Seasons.StartOf(0) + 1;
            World.Commit();
        }
        play.Tap("Home");
        play.See("Congratulations on reaching Division 7!");
        // Opens home again while the congratulations are still showing. A second copy would
        // survive the single tap below.
        play.Screen.Guarded(() => game.gotoDashboard());
        play.Wait(.5);
        play.Tap("Congratulations");
        play.DontSee("Congratulations");
        play.Tap("Home");
        play.Wait(1);
        Assert.False(play.Says("Congratulations"));
    }

    [Fact]
    public void All_that_home_shows_leads_somewhere()
    {
        foreach (var (part, page) in new (Pressable, string)[]
        {
            (Home.MatchInfo, "LeaguePage"), (Home.MatchInfo.SetLineup, "SetOrderNewPage"), (Home.DailyGoals.PlayNow, "F5PoolNewPage"),
            (Home.MyTasks.Rows[0], "F5PoolNewPage"), (Home.MyTasks.Rows[1], "TeamMatchesPage"), (Home.MyTasks.Rows[2], "SettingsPage"),
            (Home.LeaguePlace, "LeaguePage"), (Home.Upgrades[""], "PlayerListPage"), (Home.Social, "SocialPage"),
        })
        {
            part.Press();
            play.Until(() => Page == page, what: $"{part.Name} leads to {page}");
            play.Screen.Guarded(() => game.gotoDashboard());
            // Without this wait, the next check could pass on the page left open by the previous
            // one, since two neighbouring parts both lead to "F5PoolNewPage".
            play.Until(() => Page == "NewDashboardPage");
        }
        play.Tap("Auction: level 4");
        play.See("Unlocks at Manager level 4");
    }

    [Fact]
    public void The_stored_document_is_seen_at_once_and_only_an_accepted_one_takes_its_place()
    {
        string stored = Stored;
        // The refusal carries a readable but empty document, so the test notices if the game
        // stores it despite the status "ERROR".
        var refusal = new RefreshedDashboardData { status = "ERROR", message = "Not now!", dashboard_data_json_format = new DashboardData().encodeToJSON() };
        using var refusing = new LocalServer(async (_, _, response) => await response.OutputStream.WriteAsync(Encoding.UTF8.GetBytes(refusal.encodeToJSON())));
        // The second game shares the preferences of the first. Its server only refuses, so the
        // match it shows at once must come from the stored document.
        var later = Games.New(refusing.Address.TrimEnd('/'), game.preferences);
        var play = new Play(later);
        play.Screen.Guarded(() => later.gotoDashboard());
        play.Wait(0);
        Assert.True(play.Says("League match · Round 1"));
        play.See("Not now!");
        Assert.Null(later.keepDashboard(""));
        Assert.Equal(stored, Stored);
    }

    [Fact]
    public void A_change_to_the_document_keeps_what_has_come_since_it_was_read()
    {
        // Stands for a newer document that arrives before the patch. Patching an older copy would
        // lose the 3.
        game.keepDashboard(new DashboardData { gym_slots_left = 3 }.encodeToJSON());
        game.patchDashboard(data => data.eligible_offers.Clear());
        Assert.Equal(3, game.dashboard_data!.gym_slots_left);
    }

    /// <summary>
    /// 11 and 12 take "th" despite their last digits, 21 takes "st" again, and 0 means that there
    /// is no place to tell.
    /// </summary>
    [Theory]
    [InlineData(1, "1st"), InlineData(2, "2nd"), InlineData(3, "3rd"), InlineData(4, "4th"), InlineData(11, "11th"), InlineData(12, "12th"), InlineData(21, "21st"), InlineData(0, "–")]
    public void A_place_is_told_as_people_do(int place, string told)
    {
        var place_shown = new LeaguePlace();
        place_shown.Show(new() { league_rankings = new() { user_league_rank = place } });
        Assert.Contains(Reading.Of(new Play(place_shown).Screen), seen => seen.Text == told);
    }
}
