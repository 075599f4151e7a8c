/*
 * Writes the summary of a finished match, with one method for five-over matches and one for league
 * matches. Both refuse a match that hasn't ended, so its result must be recorded before they are
 * called. The first takes nearly everything from the match itself; the second adds the state of
 * the victory kit and works out the innings from the stored scorecard, if there still is one.
 * Neither pays or changes anything in the world.
 */
namespace Vantrel.Server;

/// <summary>Writes what there is to tell when a match is over.</summary>
sealed class MatchSummaries(World world)
{
    const int Players = 11;

    public MatchSummeryData Of(Manager manager, FiveOverMatch match)
    {
        if (match.Status != MatchStatus.Ended) throw new Refusal("This match isn't over yet.");
        // The new tier is worked out from the rating at the time of the match, not from today's:
        // 990 with a change of 20 compares the tiers of 990 and 1010. Later matches therefore
        // don't alter an old summary.
        var (before, after) = (LadderTier.Of(match.RatingBefore), LadderTier.Of(match.RatingBefore + match.RatingChange));
        var today = world.DailyTasks.Today(manager);
        // Rewards are offered only while they are unpaid, so a second look at the same match
        // doesn't offer them again. The collect button for quests looks at all of the day's tasks,
        // not just those of five-over matches.
        return new()
        {
            match = FiveOverCards.Create(match, world),
            match_summary = match.Innings,
            is_f5_pool_match = true,
            is_captain_mode_f5_pool_match = true,
            can_show_performance_for_f5_captain_mode_match = match.Innings.Count > 0,
            is_match_winner = match.IsWon,
            f5_match_rewards_finance = match.Money,
            f5_match_objective_rewards_finance = match.Bonus,
            f5_match_rewards_mrp = match.Reputation,
            credits_won = match.Glintcoins,
            f5_points_won = match.RatingChange,
            show_f5_pool_rewards = match.HasReward && !match.IsPaid,
            players_experience_log_data = match.Experience,
            match_analysis_data = match.LossReasons,
            count_of_f5_matches_won = manager.FiveOvers.Wins,
            show_collect_quest_button = world.DailyTasks.Of(manager).Any(task => task.Done(today) >= task.Of),
            challenger_team_old_tier_id = before.Number,
            challenger_team_new_tier_id = after.Number,
            animation_image_path = after.GroupName,
            group_name = after.Name,
            group_level = "You have reached a new tier!",
        };
    }

    public MatchSummeryData Of(Manager manager, LeagueMatch match)
    {
        if (match.Status != MatchStatus.Ended) throw new Refusal("This match isn't over yet.");
        // Matches of other clubs can be looked at too; for them both are false, and the parts
        // about kit and experience stay out.
        bool is_own = match.Has(manager.ClubId), has_won = match.WinnerId == manager.ClubId;
        // Only the match whose kit is waiting now can be redeemed; for any other the time left is
        // 0.
        bool kit_waits = world.VictoryKits.Waiting(manager) == match;
        var card = MatchCards.Create(match, world);
        var summary = new MatchSummeryData
        {
            match = card,
            is_match_winner = has_won,
            is_this_match_eligible_for_chest_reward = is_own,
            chest_id = match.id,
            can_redeem_chest = kit_waits,
            has_redeemed_chest_already = match.IsKitOpened,
            time_left_to_redeem_chest = kit_waits ? world.Clock.SecondsTo(world.Seasons.NextResult) : 0,
        };
        // A match can outlast its scorecard. The result is then still shown, and the card is
        // marked so that the game knows the details are gone.
        if (world.Scorecards.Find(match.id) is { } scorecard)
        {
            var report = new MatchReport(new() { first_innings = scorecard.First, second_innings = scorecard.Second });
            summary.match_summary = [report.Summary(scorecard.First.is_home_team, Players), report.Summary(scorecard.Second.is_home_team, Players)];
            // The manager's players are found on the batting card of whichever innings his club
            // batted in; if it wasn't the first, it was the second. Each of them is listed with
            // the same constant gain.
            if (is_own)
                summary.players_experience_log_data = (scorecard.First.batting_team_id == manager.ClubId ? scorecard.First : scorecard.Second).batting_score_card
                    .ConvertAll(player => new PlayerLevelLog { player_id = player.player_id, player_name = player.player_name, skill_increase = Careers.ExperienceOfAMatch });
        }
        else card.match_data_deleted = true;
        return summary;
    }
}
