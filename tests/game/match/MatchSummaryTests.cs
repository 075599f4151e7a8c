/*
 * Plays short matches against the test server without showing them, then checks what the manager
 * sees and gains afterwards. PlayOne simulates a match locally, Report sends its result through
 * the game, and End repeats both with new seeds until the wanted outcome turns up. Open then shows
 * that summary as a popup, while the tests on the victory kit turn the clock until the club has a
 * kit to open. The tests share one game, server and world, so balances are compared from a reading
 * taken after the set-up, not from fixed amounts.
 */
using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>The end of a match, from its report to the next opponent.</summary>
public sealed class MatchSummaryTests : ClubTests
{
    /// <summary>
    /// The highest seed that End tries, starting from 1, before it gives up.
    /// </summary>
    const int MostMatches = 12;

    /// <summary>
    /// Sends a request straight to the server, past the screens, and fails the test with the
    /// server's message unless the status is "SUCCESS". Callers can therefore use the data without
    /// checking it.
    /// </summary>
    T Ask<T>(Address address) where T : _ResponseDataModel, new()
    {
        var answer = Json.createFromJSON<T>(game.Send(address).GetAwaiter().GetResult().Text);
        Assert.True(answer.status == "SUCCESS", answer.message);
        return answer;
    }

    /// <summary>A match that has played itself.</summary>
    /// <param name="opponent">From 0, the weakest.</param>
    MatchViewPage PlayOne(int opponent, ulong seed = 1)
    {
        // The match must be created on the server first, because its ID is needed to fetch the
        // page that is simulated here.
        var opponents = Ask<F5LadderPageData>(ApiHelper.getF5LadderOpponentTeams(-1, -1, -1)).opponent_teams_data;
        int id = Ask<ChallengeRequestData>(ApiHelper.createF5LadderMatch(opponents[opponent].id)).match_id;
        var page = Ask<MatchViewPage>(ApiHelper.getF5CaptainModeSimulationData(id));
        var captain = LocalCaptModeServer.setup(page.match, page.count_of_completed_f5_pool_matches, new() { Dice = new Dice(seed), Clock = TimeProvider.System, ManagerLevel = 1 });
        while (captain.TakeEvent() is { } step)
        {
            // Each event is answered with a null input, so no choice of a manager enters the
            // match. A ball is entered before its answer is processed, and the loop ends when no
            // event is left.
            if (step.IsBall()) captain.Enter(step);
            captain.addInput(new(step.id, null));
            captain.processInputs();
        }
        return page;
    }

    /// <summary>Reports a match as its scene does.</summary>
    MatchSummeryData? Report(MatchViewPage page)
    {
        // The result is kept before it is sent, and what was kept is what gets sent.
        var answer = game.sendMatchResult(game.keepMatchResult(page));
        play.Until(() => answer.IsCompleted);
        return answer.Result;
    }

    /// <summary>Plays until a match ends like this.</summary>
    MatchSummeryData End(MatchOutcome outcome)
    {
        for (ulong seed = 1; seed <= MostMatches; seed++)
        {
            // A win is sought against the weakest opponent, and any other outcome against the
            // third on the list.
            var page = PlayOne(outcome == MatchOutcome.Won ? 0 : 2, seed);
            var summary = Report(page)!;
            // Matches with another outcome have been reported too, so they may already have
            // changed the club's figures.
            if (summary.match.OutcomeFor(page.match.home_team_id) == outcome) return summary;
        }
        throw new InvalidOperationException($"No match was {outcome}");
    }

    MatchSummeryData Open(MatchOutcome outcome)
    {
        var summary = End(outcome);
        play.Screen.Guarded(() => game.openPopup("MatchSummaryPage", new()
        {
            int_vals = { ["id"] = summary.match.id }, string_vals = { ["match_summary_data"] = summary.encodeToJSON() },
        }));
        play.See(AppHelper.firstCharToUpper(summary.match.result_message));
        return summary;
    }

    [Fact]
    public void What_a_win_brings_is_paid_once_and_seen_to_arrive()
    {
        var summary = Open(MatchOutcome.Won);
        // Read after Open, so that only the collecting lies between the two readings.
        var before = game.current_user_data!;
        play.Tap("Collect all");
        play.See("Play More");
        var after = game.current_user_data!;
        Assert.Equal((before.current_balance + summary.f5_match_rewards_finance, before.reputation_points + summary.f5_match_rewards_mrp, before.credits + summary.credits_won),
            (after.current_balance, after.reputation_points, after.credits));
        play.See(AppHelper.formatMoney(after.current_balance));

        play.Tap("Play More");
        play.See("Choose an opponent");
        Assert.Null(game.FindDeep<MatchSummaryView>());
        // Leaving the page must not pay the rewards a second time.
        Assert.Equal(after.current_balance, game.current_user_data!.current_balance);
    }

    [Fact]
    public void Rewards_that_could_not_be_collected_block_nobody()
    {
        Open(MatchOutcome.Won);
        long before = game.current_user_data!.current_balance;
        server.Stop();
        play.Tap("Collect all");
        // The server is still down, so this second attempt fails as well, and the home button must
        // offer a way out.
        play.Tap("Retry");
        play.Until(() => game.FindDeep<MatchSummaryView>()!.HomeButton.Shown);
        Assert.Equal(before, game.current_user_data!.current_balance);

        StartServer();
        play.Tap("Try again");
        play.See("Play More");
        Assert.True(game.current_user_data!.current_balance > before);
    }

    [Fact]
    public void A_result_over_which_the_server_stumbles_is_not_lost()
    {
        var page = PlayOne(opponent: 0);
        var booked = World.FiveOvers[page.match.id];
        // With this away team the server can't book the result, and Report returns null. The right
        // ID is put back before the game gets another chance to deliver it.
        booked.AwayId = -1;
        Assert.Null(Report(page));
        booked.AwayId = page.match.away_team_id;

        play.Screen.Guarded(() => game.loadPanelInParentPanel("PageLayout"));
        play.See($"The result against {page.match.away_team_name} is in");
        play.Tap("Summary");
        play.See(AppHelper.firstCharToUpper(page.match.result_message));
    }

    [Fact]
    public void A_loss_can_be_left_with_the_back_key()
    {
        Open(MatchOutcome.Lost);
        play.See("Defeat");
        play.Press(Key.Escape);
        play.Until(() => game.FindDeep<MatchSummaryView>() == null);
        Assert.Equal("NewDashboardPage", game.getCurrentPageLayoutController()!.active_content_panel_instance!.Template);
    }

    [Fact]
    public void An_earlier_match_can_be_looked_at_in_the_frame()
    {
        var summary = End(MatchOutcome.Won);
        // Only the ID is passed here, whereas Open hands the popup the whole summary.
        play.Screen.Guarded(() => game.gotoMatch(summary.match.id, show_summary_page: true));
        play.See("Victory");
        play.Tap("Collect all");
        play.See("Play More");
    }

    [Fact]
    public void The_kit_of_a_league_win_is_opened_where_the_match_is_told()
    {
        OpenSummaryWithKit();
        play.Tap("+15 experience");
        play.See("All the players who played this match have received experience.");
        play.Press(Key.Escape);
        long before = game.current_user_data!.current_balance;
        play.Tap("Open");
        play.DontSee("Victory kit");
        play.Until(() => game.current_user_data!.current_balance > before);
        play.See(AppHelper.formatMoney(game.current_user_data!.current_balance));
    }

    [Fact]
    public void A_kit_that_has_been_opened_elsewhere_is_shown_to_be()
    {
        // The argument is evaluated first, so the page is already showing the unopened kit when
        // this request redeems it behind its back.
        Ask<ChestRewardsData>(ApiHelper.redeemChestCards(OpenSummaryWithKit()));
        play.Tap("Open");
        play.See("Kit Claimed!");
    }

    /// <summary>Answers which match it is.</summary>
    int OpenSummaryWithKit()
    {
        VictoryKitData kit;
        // Asks again after every quarter of an hour on the test clock. After 30 turns, or 7.5
        // hours, without a kit, the test fails instead of looping forever.
        for (int rounds = 0; !(kit = Ask<VictoryKitData>(ApiHelper.getDashboardChestData())).can_redeem_chest; rounds++)
        {
            Assert.True(rounds < 30, "The club never wins");
            clock.Turn(TimeSpan.FromMinutes(15));
        }
        play.Screen.Guarded(() => game.gotoMatch(kit.match_id, show_summary_page: true));
        play.See("Still yours for");
        return kit.match_id;
    }
}
