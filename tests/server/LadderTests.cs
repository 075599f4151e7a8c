/*
 * Plays five-over matches as a manager and checks the ladder's offers, prizes, seasons and
 * rankings. Time passes in two ways: ground.Play lets the world run, while Clock.Turn only moves
 * the clock, and the next request catches up. The last two tests look at the ratings of all clubs
 * instead of the manager's pages.
 */
namespace Vantrel.Server.Tests;

public sealed class LadderTests : ManagerTests
{
    [Fact]
    public void Three_clubs_are_offered_until_one_is_played_or_others_are_wanted()
    {
        var page = player.Ladder();
        int[] ids = [.. page.opponent_teams_data.Select(team => team.id)];
        Assert.Equal(3, ids.Distinct().Count());
        Assert.DoesNotContain(page.user_team.id, ids);
        Assert.Equal(page.opponent_teams_data.OrderBy(team => team.meter_value), page.opponent_teams_data);
        Assert.InRange(page.opponent_teams_data[0].meter_value, .2, .5);
        Assert.InRange(page.opponent_teams_data[2].meter_value, .5, .8);
        Assert.Equal((300, "III", "ladder_group_1"), (page.user_team.ranking_points, page.user_team.tier_name, page.user_team.group_position));

        // Sending back the offered IDs keeps the offer, and -1 in all three places asks for other
        // clubs. A club that has dropped out of the offer can't be challenged any more, and
        // playing one of the three changes the offer again.
        Assert.Equal(ids, Offered(ids));
        var others = Offered(-1, -1, -1);
        Assert.NotEqual(ids, others);
        Assert.Equal("This team can't play you now. Please choose another one!", game.Ask(ApiHelper.createF5LadderMatch(ids.Except(others).First())).message);
        player.Play(game.Ask<ChallengeRequestData>(ApiHelper.createF5LadderMatch(others[0])).match_id);
        Assert.NotEqual(others, Offered(others));

        int[] Offered(params int[] ids) => [.. player.Ladder(ids).opponent_teams_data.Select(team => team.id)];
    }

    [Fact]
    public void The_first_wins_are_a_quest_and_the_day_and_the_season_have_limits()
    {
        // The query is lazy: the four wins are played only when the assertion below reads it, so
        // that must come before the page is requested. The third win completes the quest and the
        // fourth pays nothing. 20,000 + 20,000 + 320,000 gives the season's 360,000.
        var prizes = Enumerable.Range(0, 4).Select(_ => player.Win()).Select(summary => (summary.f5_match_rewards_finance, summary.f5_match_objective_rewards_finance, summary.show_f5_pool_rewards));
        Assert.Equal([(20_000, 0, true), (20_000, 0, true), (320_000, DailyTasks.RewardForWins, true), (0, 0, false)], prizes);
        var page = player.Ladder();
        Assert.Equal((false, 0, 0, 360_000), (page.has_quest, page.no_of_reward_winning_matches_left, page.finance, page.finance_won_in_current_season));
        Assert.True(page.user_team.ranking_points > 300);

        ground.Clock.Turn(TimeSpan.FromDays(1));
        page = player.Ladder();
        // The division drops the remainder: 300 points would give 10,000 + 3000 * 2 = 16,000.
        Assert.Equal((3, 10_000 + 3000 * (page.user_team.ranking_points / 140)), (page.no_of_reward_winning_matches_left, page.finance));
        // With 5 left below the season's limit, the next prize is cut to 5 instead of being
        // refused. Reputation is at its limit, so nothing is left of it.
        Manager.FiveOvers.MoneyOfSeason = page.season_finance_limit - 5;
        Manager.FiveOvers.ReputationOfSeason = page.season_mrp_limit;
        Assert.Equal((5, 0), (player.Ladder().finance, player.Ladder().mrp));

        Pass(seasons: 1);
        page = player.Ladder();
        Assert.True(page is { finance: > 5, mrp: > 0, finance_won_in_current_season: 0 });
    }

    [Fact]
    public void Who_stays_away_for_more_than_a_season_has_to_join_again()
    {
        player.Ladder();
        // One season away is still allowed, as the test above shows by opening the page after it.
        Pass(seasons: 2);
        Assert.Equal("NEED_TO_REJOIN", player.Ladder().status);
        Assert.Equal("SUCCESS", game.Ask(ApiHelper.joinF5LadderSystem()).status);
        Assert.Equal("SUCCESS", player.Ladder().status);
    }

    void Pass(int seasons)
    {
        // Fixes the target season before the loop, then plays in small steps until the calendar
        // reaches it. This counts changes of season, not full seasons, so it stops soon after the
        // last change.
        for (int last = World.Calendar.Season + seasons; World.Calendar.Season < last;) ground.Play(TimeSpan.FromMinutes(5));
    }

    [Fact]
    public void The_leaderboard_shows_the_group_and_how_far_a_match_has_brought_the_manager()
    {
        int own = Manager.ClubId;
        // Puts six clubs level with a new manager's 300 points, so that the group has neighbours
        // to overtake.
        foreach (var club in World.Clubs.Where(club => club.id != own).TakeLast(6)) World.Clubs.Change(club).Rating = 300;
        World.Commit();

        for (int i = 0; i < 3; i++)
        {
            // The place must be read before the match starts. It counts from 0, but only the
            // difference matters: from 4 to 2 is a change of 2, and a positive number means a
            // rise.
            int before = Place(Board(match_id: -1)), id = player.Start();
            player.Report(id, player.Play(id));
            var board = Board(id);
            Assert.Equal(before - Place(board), board.change_in_rank);
            Assert.Equal(board.leader_board_teams.OrderByDescending(team => team.ranking_points), board.leader_board_teams);
            Assert.All(board.leader_board_teams, team => Assert.Equal("ladder_group_1", team.group_position));
        }

        F5LadderLeaderBoardData Board(int match_id) => game.Ask<F5LadderLeaderBoardData>(ApiHelper.getF5LadderLeaderBoardData(match_id));
        int Place(F5LadderLeaderBoardData board) => board.leader_board_teams.FindIndex(team => team.id == own);
    }

    [Fact]
    public void The_computers_clubs_move_too()
    {
        // Copies the ratings, as the clubs themselves change while the world runs. The manager
        // plays no match here, so his rating must stay the same.
        var before = World.Clubs.ToDictionary(club => club.id, club => club.Rating);
        ground.Play(TimeSpan.FromHours(2));
        Assert.InRange(World.Clubs.Count(club => club.Rating != before[club.id]), 90, 100);
        Assert.Equal(before[Manager.ClubId], World.Clubs[Manager.ClubId].Rating);
        Assert.InRange(World.Clubs.Average(club => club.Rating), before.Values.Average() - 5, before.Values.Average() + 5);
        var strongest = World.Clubs.OrderByDescending(club => World.Sixes.StarsOf(club).Total).Take(10);
        Assert.All(strongest, club => Assert.InRange(World.Ladder.RankOf(club), 1, 25));
    }

    [Fact]
    public void The_ladder_keeps_its_shape_over_the_years()
    {
        // Points only move between clubs, so the sum must be exactly the same after 2000 days.
        // PassDay is called directly, without playing the time in between. The other limits catch
        // ratings that pile up at 0 or drift apart without end.
        int points = World.Clubs.Sum(club => club.Rating);
        for (int day = 0; day < 2000; day++) World.Ladder.PassDay();
        World.Commit();
        Assert.Equal(points, World.Clubs.Sum(club => club.Rating));
        Assert.InRange(World.Clubs.Count(club => club.Rating == 0), 0, 5);
        Assert.InRange(World.Clubs.Max(club => club.Rating), 1500, 2500);
    }
}
