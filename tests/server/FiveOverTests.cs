/*
 * Plays matches through the server's API and checks what it books, pays, refuses and counts as
 * lost. A five-over match takes three steps: player.Start gives its ID, player.Play returns the
 * match with its innings, and player.Report sends the result and returns the server's summary. The
 * steps belong in this order, and several tests leave one out or repeat one to see how the server
 * copes. Since balance, ranking points and status live on the server, tests read them before and
 * after a step and compare.
 */
namespace Vantrel.Server.Tests;

public sealed class FiveOverTests : ManagerTests
{
    [Fact]
    public void Both_kinds_of_match_are_booked_once_and_told_as_they_were_played()
    {
        // The kinds take turns: i = 0, 2 and 4 are played without roulette, and 1, 3 and 5 with
        // it.
        for (int i = 0; i < 6; i++)
        {
            var page = player.Ladder();
            Assert.Equal(i % 2 == 1, page.has_roulette_match);
            // The rating has to be read before the match is reported, because the report changes
            // it. The end of the loop adds the change to this value.
            int rating = page.user_team.ranking_points, id = player.Start();
            var match = player.Play(id, page.has_roulette_match);
            var summary = player.Report(id, match);
            Assert.True(summary.status == "SUCCESS", summary.message);
            Assert.Equal((match.winner_team_id, match.result_message), (summary.match.winner_team_id, summary.match.result_message));
            // The expected summaries are worked out here from the match itself, first innings
            // first, so the server's figures are checked against a second calculation.
            var report = new MatchReport(match);
            var played = new[] { match.first_innings, match.second_innings }.Select(innings => report.Summary(innings.is_home_team, lines: 6));
            Assert.Equal(played.Select(Lines), summary.match_summary.Select(Lines));

            // A repeated report must give the same answer to the letter. The rating is compared
            // after both reports, so a change booked twice would show.
            Assert.Equal(summary.encodeToJSON(), player.Report(id, match).encodeToJSON());
            Assert.Equal(rating + summary.match.ladder_ranking_points_change, player.Ladder().user_team.ranking_points);
        }

        // Puts the compared figures of an innings into one text, so a difference in any total,
        // batsman's runs or bowler's figures fails the test and can be read in its message.
        static string Lines(MatchSummary innings) => $"{innings.team_name} {innings.total}/{innings.wickets} in {innings.overs}: "
            + string.Join(", ", innings.batsmen.Select(batsman => batsman.runs_scored).Concat(innings.bowlers.SelectMany(bowler => new[] { bowler.wickets, bowler.runs_conceded })));
    }

    [Fact]
    public void A_win_is_paid_once_whatever_the_game_asks_for()
    {
        var summary = player.Win();
        Assert.True(summary is { f5_match_rewards_finance: > 0, f5_match_rewards_mrp: > 0, credits_won: > 0, show_f5_pool_rewards: true });
        Assert.Equal(6, summary.players_experience_log_data.Count);

        // The amounts before payment come from the summary, and collecting happens afterwards. The
        // expected sums hold each reward once, so a factor of 1000 sent by the game must make no
        // difference.
        var (before, paid) = (summary.current_user_data, Collect(multiplying_factor: 1000));
        Assert.Equal(
            (before.current_balance + summary.f5_match_rewards_finance, before.reputation_points + summary.f5_match_rewards_mrp, before.credits + summary.credits_won),
            (paid.current_balance, paid.reputation_points, paid.credits));
        // The match has been paid, so collecting again leaves the balance as it was.
        Assert.Equal(paid.current_balance, Collect(multiplying_factor: 1).current_balance);
        Assert.False(game.Ask<MatchSummeryData>(ApiHelper.matchSummaryData(summary.match.id)).show_f5_pool_rewards);

        // the game was closed before it could collect; the last of the day's wins brings a bonus
        for (int i = 0; i < 2; i++)
        {
            summary = player.Win();
            int won = summary.f5_match_rewards_finance + summary.f5_match_objective_rewards_finance;
            // Nobody collects here: the next request of any kind has to pay the open rewards. The
            // same request is then sent again, to show that they aren't paid twice.
            Assert.Equal(summary.current_user_data.current_balance + won, player.Ladder().current_user_data.current_balance);
            Assert.Equal(summary.current_user_data.current_balance + won, player.Ladder().current_user_data.current_balance);
        }
        // Two wins were left uncollected, so there are two notices. The first win was collected
        // and brings none.
        Assert.Equal(2, game.Ask<NotificationPage>(ApiHelper.NotificationUrl(0)).notifications.Count(notice => notice.message.StartsWith("You have got your rewards")));

        // Reads the variable summary at the time of the call, so it means the match that was won
        // last.
        CurrentUserData Collect(int multiplying_factor) => game.Ask(ApiHelper.f5CollectRewards(summary.match.id, multiplying_factor)).current_user_data;
    }

    [Fact]
    public void What_can_not_have_happened_is_refused()
    {
        // All forgeries are tried on this one match. A refusal must leave it open, because the
        // honest report at the end still has to succeed.
        int id = player.Start();
        var match = player.Play(id);
        // These change the result that is sent, while the match stays as it was played. The
        // forgeries further down change the match itself.
        Action<CaptainModeResult>[] forgeries =
        [
            result => result.home_team_total++,
            result => result.winner_id = match.getOtherTeamId(result.winner_id),
            result => result.away_team_wickets = 9,
            result => result.first_batting_team = 77,
            result => result.second_innings_balls_bowled = 31,
        ];
        foreach (var forge in forgeries) Refused(() => player.Report(id, match, forge));

        var innings = match.first_innings;
        var batsman = innings.batting_score_card.First(record => record.runs_scored > 0);
        var bowler = innings.bowling_score_card.First(record => record.runs_conceded > 0);
        Forge(sign => batsman.player_id += sign * 1_000_000);
        Forge(sign => batsman.sixes += sign * 30);
        Forge(sign => bowler.runs_conceded += sign);
        // Batsman, bowler and innings grow by the same 200 runs, so they still agree with each
        // other. The score is impossible by its size: thirty balls hit for six make 180.
        Forge(sign => (batsman.runs_scored, bowler.runs_conceded, innings.total_runs) =
            (batsman.runs_scored + sign * 200, bowler.runs_conceded + sign * 200, innings.total_runs + sign * 200));
        // The server can't read a result enciphered with these made-up values, and must answer
        // differently than to an impossible one.
        string strange = new MatchReport(match).Result().Encipher(new(new string('x', 32), new string('y', 32)));
        Assert.Equal("The result has not arrived whole.", game.Ask(ApiHelper.endCaptainModeF5PoolMatch(id, strange), ("encrypted_batting_positions", "?")).message);
        Assert.Equal("SUCCESS", player.Report(id, match).status);

        void Forge(Action<int> change)
        {
            // Makes the change, then takes it back with the opposite sign, so that the next
            // forgery starts from the match as it was played.
            change(1);
            Refused(() => player.Report(id, match));
            change(-1);
        }

        static void Refused(Func<MatchSummeryData> report) => Assert.StartsWith("This result can't be counted", report().message);
    }

    [Fact]
    public void A_match_that_was_given_up_is_lost()
    {
        int id = player.Start();
        var match = player.Play(id);
        Assert.Equal("SUCCESS", game.Ask(ApiHelper.forfeitCaptainModeF5Match(id)).status);
        Assert.Equal("This match is over.", game.Ask(ApiHelper.getF5CaptainModeSimulationData(id)).message);
        // A result that arrives after giving up changes nothing: the away side stays the winner,
        // and no innings are shown.
        var summary = player.Report(id, match);
        Assert.Equal((match.away_team_id, false, 0), (summary.match.winner_team_id, summary.is_match_winner, summary.match_summary.Count));
        Assert.Equal("MATCH_FORFEITED", game.Ask(ApiHelper.getSimulationRejoinMatchData(id)).status);
    }

    [Fact]
    public void A_match_that_was_cut_off_is_lost_until_its_result_comes_in_after_all()
    {
        player.Win();
        int id = player.Start();
        var match = player.Play(id);
        // The match is still live after 29 minutes and has ended after 31, so the limit lies
        // between the two.
        ground.Play(TimeSpan.FromMinutes(29));
        Assert.Equal("LIVE", Status());
        ground.Play(TimeSpan.FromMinutes(2));
        Assert.Equal("ENDED", Status());
        Assert.Contains(game.Ask<NotificationPage>(ApiHelper.NotificationUrl(0)).notifications, notice => notice.message.EndsWith("was cut off, so it counts as a loss."));

        // Unlike a match given up, one that was cut off takes the late result in place of the
        // loss.
        var summary = player.Report(id, match);
        Assert.Equal(match.winner_team_id, summary.match.winner_team_id);
        var played = game.Ask<F5LadderMatches>(ApiHelper.getCompletedLadderMatchesList()).previous_matches;
        // Points start at 300. If the loss stayed booked beside the late result, they would differ
        // from this sum.
        Assert.Equal(300 + played.Sum(match => match.ladder_ranking_points_change), player.Ladder().user_team.ranking_points);

        string Status() => World.FiveOvers[id].Status;
    }

    [Fact]
    public void Who_starts_another_match_has_lost_the_one_before_if_he_ever_saw_it()
    {
        // This match is never opened with Play, so it must not appear among the completed ones at
        // the end.
        player.Start();
        int begun = player.Start();
        player.Play(begun);
        Assert.Equal("SUCCESS", game.Ask(ApiHelper.getSimulationRejoinMatchData(begun)).status);
        player.Start();
        Assert.Equal("MATCH_FORFEITED", game.Ask(ApiHelper.getSimulationRejoinMatchData(begun)).status);
        Assert.Equal([begun], game.Ask<F5LadderMatches>(ApiHelper.getCompletedLadderMatchesList()).previous_matches.Select(match => match.id));
    }

    [Fact]
    public void The_manager_chooses_his_six()
    {
        var squad = game.Ask<F5SetOrderData>(ApiHelper.f5SetOrder()).players_data;
        Assert.Equal(6, squad.Count(player => player.is_selected));
        Assert.InRange(squad.Count(player => player.getClassification() == "WICKET_KEEPER"), 0, 2);
        // Takes six players who aren't selected yet, so that saving them really changes the side.
        int[] six = [.. squad.Where(player => !player.is_selected).Take(6).Select(player => player.id)];

        Assert.Equal("Please select 6 players!", Save(six.Take(5)).message);
        Assert.Equal("One of them doesn't play for you any more.", Save(six.Take(5).Append(1_000_000)).message);
        Assert.Equal("SUCCESS", Save(six).status);
        var match = game.Ask<MatchViewPage>(ApiHelper.getF5CaptainModeSimulationData(player.Start())).match;
        Assert.Equal(six.Order(), match.home_team_players.Select(player => player.id).Order());
        var overs = match.away_team_match_order.bowling_positions;
        // Five overs with at most two for each bowler need at least three bowlers, for example 2 +
        // 2 + 1.
        Assert.Equal((5, 2), (overs.Count, overs.CountBy(over => over.player_id).Max(bowler => bowler.Value)));

        // Sends each ID in a field numbered by its place: players_data[0], players_data[1] and so
        // on.
        _ResponseDataModel Save(IEnumerable<int> ids) => game.Ask(ApiHelper.saveF5Order(), [.. ids.Select((id, i) => ($"players_data[{i}]", $"{id}"))]);
    }

    [Fact]
    public void A_league_match_has_a_summary_with_its_kit()
    {
        int id = game.Dashboard().currently_playing_match.id;
        Assert.Equal("This match isn't over yet.", game.Ask(ApiHelper.matchSummaryData(id)).message);
        ground.Play(TimeSpan.FromMinutes(20));
        var summary = game.Ask<MatchSummeryData>(ApiHelper.matchSummaryData(id));
        Assert.Equal(summary.match.home_team_performance, Score(summary.match.home_team_id));
        Assert.Equal(summary.match.away_team_performance, Score(summary.match.away_team_id));
        // The kit goes with a win. Either outcome of the match passes, as long as the offer and
        // its remaining time agree with it.
        Assert.Equal((summary.is_match_winner, summary.is_match_winner), (summary.can_redeem_chest, summary.time_left_to_redeem_chest > 0));

        // Single fails unless the side has exactly one innings in the summary.
        string Score(int team_id) => summary.match_summary.Where(innings => innings.team_id == team_id).Select(innings => $"{innings.total}/{innings.wickets}").Single();
    }
}
