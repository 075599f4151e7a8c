/*
 * Turns a stored five-over match into the record that the game reads. Create fills in what any
 * page needs, and CreateForPlay builds on it by adding the players.
 */
namespace Vantrel.Server;

/// <summary>Five-over matches as pages show them, and as they are played.</summary>
static class FiveOverCards
{
    public static Match Create(FiveOverMatch match, World world)
    {
        var (home, away) = (world.Clubs[match.HomeId], world.Clubs[match.AwayId]);
        bool has_ended = match.Status == MatchStatus.Ended;
        // The wicket limit is one below the number of players, because the last batsman has no
        // partner left. A reward is only pending once the match has ended, and until it is paid.
        var card = new Match
        {
            id = match.id,
            type = "F5 Match",
            match_type_initials = "F5",
            status = match.Status,
            start_time = world.Clock.UnixOf(match.StartedAt),
            has_match_started = true,
            is_f5_captain_mode_match = true,
            is_f5_captain_mode_live = !has_ended,
            is_f5_ladder_system_match = true,
            is_opponent_team_bot = !world.IsManaged(away.id),
            max_number_of_players = Sixes.Size,
            max_number_of_wickets = Sixes.Size - 1,
            winner_team_id = match.WinnerId,
            result_message = match.Result,
            mom_name = match.ManOfTheMatch,
            ladder_ranking_points_change = match.RatingChange,
            has_pending_f5_captain_mode_reward_collection = has_ended && match.HasReward && !match.IsPaid,
        };
        TeamCards.Enter(card, home, away, world);
        Pitches.Prepare(card, match.PitchId);
        // Innings are stored in batting order, so the team's ID decides whose score it is. 54 runs
        // for 3 wickets become "54/3". A match without innings gets no scores.
        foreach (var innings in match.Innings)
        {
            string runs = $"{innings.total}/{innings.wickets}";
            if (innings.team_id == home.id) (card.home_team_performance, card.home_team_overs) = (runs, innings.overs);
            else (card.away_team_performance, card.away_team_overs) = (runs, innings.overs);
        }
        return card;
    }

    /// <summary>With both sides, and the orders of the opponent's captain.</summary>
    public static Match CreateForPlay(FiveOverMatch match, World world)
    {
        // Once a match is closed its stored sides are empty, and so are the ones here.
        var card = Create(match, world);
        (card.home_team_players, card.away_team_players) = ([.. match.HomeSix], [.. match.AwaySix]);
        card.away_team_match_order = Sixes.Order(match.AwaySix);
        return card;
    }
}
