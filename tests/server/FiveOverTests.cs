namespace Vantrel.Server.Tests;

public class FiveOverTests
{
    static readonly ApiHelper.Encryption cipher = new(ApiHelper.Encryption.DefaultKey, ApiHelper.Encryption.DefaultIV);

    static Playground SignedUp()
    {
        var ground = new Playground();
        ground.Game.SignUp(GameClient.Found("Ann Lee", "Leeds Lions"));
        return ground;
    }

    static F5LadderPageData Ladder(GameClient game, params int[] offered) => offered is [var a, var b, var c]
        ? game.Ask<F5LadderPageData>(ApiHelper.getF5LadderOpponentTeams(a, b, c))
        : game.Ask<F5LadderPageData>(ApiHelper.getF5LadderOpponentTeams(-1, -1, -1));

    static int Begin(GameClient game) => game.Ask<ChallengeRequestData>(ApiHelper.createF5LadderMatch(Ladder(game).opponent_teams_data[0].id)).match_id;

    /// <summary>Plays a match as the game does, with every decision left to its default.</summary>
    static Match Play(GameClient game, int id, ulong seed)
    {
        var page = game.Ask<MatchViewPage>(ApiHelper.getF5CaptainModeSimulationData(id));
        Assert.Equal("SUCCESS", page.status);
        var server = LocalCaptModeServer.setup(page.match, page.count_of_completed_f5_pool_matches, new() { Dice = new Dice(seed), Clock = TimeProvider.System, ManagerLevel = 1 });
        while (!server.HasEnded || page.match.status != "ENDED")
        {
            if (server.TakeEvent() is not { } step) break;
            if (step.IsBall()) server.Enter(step);
            server.addInput(new(step.id, null));
            server.processInputs();
        }
        return page.match;
    }

    static MatchSummeryData Report(GameClient game, int id, Match match, Action<CaptainModeResult>? forge = null)
    {
        var report = new MatchReport(match);
        var result = report.Result();
        forge?.Invoke(result);
        return game.Ask<MatchSummeryData>(ApiHelper.endCaptainModeF5PoolMatch(id, result.Encipher(cipher)),
            ("encrypted_batting_positions", report.EncryptedBattingPositions(cipher)), ("encrypted_bowling_positions", report.EncryptedBowlingPositions(cipher)));
    }

    [Fact]
    public void The_ladder_offers_three_clubs_and_keeps_to_them()
    {
        using var ground = SignedUp();
        var page = Ladder(ground.Game);
        int[] ids = [.. page.opponent_teams_data.Select(team => team.id)];
        Assert.Equal(3, ids.Distinct().Count());
        Assert.DoesNotContain(page.user_team.id, ids);
        Assert.True(page.opponent_teams_data[0].meter_value < page.opponent_teams_data[2].meter_value);
        Assert.Equal((300, "ladder_group_1", 3), (page.user_team.ranking_points, page.user_team.group_position, page.no_of_reward_winning_matches_left));
        Assert.Equal(ids, Ladder(ground.Game, ids).opponent_teams_data.Select(team => team.id));
    }

    [Fact]
    public void Matches_are_booked_and_paid_once()
    {
        using var ground = SignedUp();
        var game = ground.Game;
        int won = 0, lost = 0;
        for (ulong seed = 1; seed <= 12 && (won == 0 || lost == 0); seed++)
        {
            int rating = Ladder(game).user_team.ranking_points, id = Begin(game);
            var match = Play(game, id, seed);
            var summary = Report(game, id, match);
            Assert.True(summary.status == "SUCCESS", summary.message);
            Assert.Equal(match.winner_team_id, summary.match.winner_team_id);
            Assert.Equal(match.first_innings.total_runs, summary.match_summary[0].total);
            var again = Report(game, id, match);
            Assert.Equal(summary.f5_points_won, again.f5_points_won);
            Assert.Equal(Math.Max(0, rating + summary.f5_points_won), Ladder(game, Ladder(game).opponent_teams_data.ConvertAll(team => team.id).ToArray()).user_team.ranking_points);
            if (summary.is_match_winner) won++;
            else lost++;
        }
        Assert.True(won > 0, "somebody must win sometimes");
    }

    [Fact]
    public void A_win_pays_when_it_is_collected_and_only_then()
    {
        using var ground = SignedUp();
        var game = ground.Game;
        MatchSummeryData summary;
        int id;
        ulong seed = 1;
        do summary = Report(game, id = Begin(game), Play(game, id, seed++));
        while (!summary.is_match_winner);

        Assert.True(summary is { f5_match_rewards_finance: > 0, f5_match_rewards_mrp: > 0, credits_won: > 0, show_f5_pool_rewards: true });
        var before = summary.current_user_data;
        var paid = game.Ask(ApiHelper.f5CollectRewards(id, 1000)).current_user_data;
        Assert.Equal(
            (before.current_balance + summary.f5_match_rewards_finance, before.reputation_points + summary.f5_match_rewards_mrp, before.credits + summary.credits_won),
            (paid.current_balance, paid.reputation_points, paid.credits));
        Assert.Equal(paid.current_balance, game.Ask(ApiHelper.f5CollectRewards(id, 1)).current_user_data.current_balance);
        Assert.Equal(2, Ladder(game).no_of_reward_winning_matches_left);
    }

    [Fact]
    public void A_result_that_cannot_be_is_refused()
    {
        using var ground = SignedUp();
        var game = ground.Game;
        int id = Begin(game);
        var match = Play(game, id, seed: 3);
        Action<CaptainModeResult>[] forgeries =
        [
            result => result.home_team_total += 1, result => result.winner_id = result.winner_id == match.home_team_id ? match.away_team_id : match.home_team_id,
            result => result.home_team_wickets = 9, result => result.first_batting_team = 77, result => result.second_innings_balls_bowled = 31,
        ];
        foreach (var forge in forgeries) Assert.StartsWith("This result can't be counted", Report(game, id, match, forge).message);
        Assert.Equal("The result has not arrived whole.",
            game.Ask(ApiHelper.endCaptainModeF5PoolMatch(id, new MatchReport(match).Result().Encipher(new(new string('x', 32), new string('y', 32)))), ("encrypted_batting_positions", "?")).message);
        Assert.Equal("SUCCESS", Report(game, id, match).status);
    }

    [Fact]
    public void Who_leaves_a_match_has_lost_it()
    {
        using var ground = SignedUp();
        var game = ground.Game;
        int given_up = Begin(game);
        Assert.Equal("SUCCESS", game.Ask(ApiHelper.forfeitCaptainModeF5Match(given_up)).status);
        Assert.Equal("This match is over.", game.Ask(ApiHelper.getF5CaptainModeSimulationData(given_up)).message);
        Assert.False(game.Ask<MatchSummeryData>(ApiHelper.matchSummaryData(given_up)).is_match_winner);

        int forgotten = Begin(game);
        ground.Play(TimeSpan.FromMinutes(40));
        Assert.Equal(2, Ladder(game).opponent_teams_data.Count - 1);
        Assert.Equal("ENDED", game.Ask<F5LadderMatches>(ApiHelper.getCompletedLadderMatchesList()).previous_matches.Single(match => match.id == forgotten).status);
        Assert.Contains(game.Ask<NotificationPage>(ApiHelper.NotificationUrl(0)).notifications, notice => notice.message.Contains("counts as a loss"));
    }

    [Fact]
    public void The_manager_chooses_his_six()
    {
        using var ground = SignedUp();
        var game = ground.Game;
        var squad = game.Ask<F5SetOrderData>(ApiHelper.f5SetOrder()).players_data;
        Assert.Equal(6, squad.Count(player => player.is_selected));
        int[] six = [.. squad.Where(player => !player.is_selected).Take(6).Select(player => player.id)];
        (string, string)[] Form(IEnumerable<int> ids) => [.. ids.Select((id, i) => ($"players_data[{i}]", $"{id}"))];

        Assert.Equal("Please select 6 players!", game.Ask(ApiHelper.saveF5Order(), Form(six.Take(5))).message);
        Assert.Equal("One of them doesn't play for you any more.", game.Ask(ApiHelper.saveF5Order(), Form([.. six.Take(5), 1_000_000])).message);
        Assert.Equal("SUCCESS", game.Ask(ApiHelper.saveF5Order(), Form(six)).status);
        var match = game.Ask<MatchViewPage>(ApiHelper.getF5CaptainModeSimulationData(Begin(game))).match;
        Assert.Equal(six.Order(), match.home_team_players.Select(player => player.id).Order());
    }
}
