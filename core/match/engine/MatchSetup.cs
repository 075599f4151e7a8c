/*
 * Builds the innings and their score cards from the two squads, the match orders and the pitch.
 * The players first have to be entered in the two id dictionaries, and the manager's side in
 * playing_xi_ids, because NewInnings looks them up there: the manager's cards follow
 * playing_xi_ids, the opponent's follow away_team_match_order. initializeSecondInnings takes its
 * sides from the first innings, which therefore has to exist before it. The tutorial and the
 * 20-over match build on the same steps, with figures and limits of their own.
 */
namespace Vantrel.Core;

// how a match that the server sent becomes one that can be played here
partial class Match
{
    /// <summary>Makes the players of both sides known by their ids.</summary>
    public void initializeLocalsimulationMatch(MatchContext context)
    {
        Know(home_team_players, user_player_id_model_dictionary);
        Know(away_team_players, opponent_player_id_model_dictionary);

        void Know(List<Player> players, Dictionary<int, Player> by_id)
        {
            // Clearing first lets the method run again on the same match; otherwise the players of
            // the last run would count as duplicates. Of two players with one id the first in the
            // list stays, and the second is only logged.
            by_id.Clear();
            foreach (var player in players)
                if (!by_id.TryAdd(player.id, player)) context.Log("key already exists");
        }
    }

    /// <summary>
    /// The manager's best players, as many as play. Limits other than -1 make it a match of eleven.
    /// </summary>
    public List<int> getHomeTeamPlayerIdsSortedBySkillIndexForPlayingXiSelection(int max_players = -1, int max_wickets = -1)
    {
        // It takes both limits to change the match; with either at -1 its numbers stay as they
        // are.
        if (max_players != -1 && max_wickets != -1)
        {
            max_number_of_players = 11;
            max_number_of_wickets = 10;
        }
        // Sorts the squad list itself, so whoever reads home_team_players afterwards finds the
        // best first. List.Sort isn't stable: players of equal skill may come in either order.
        home_team_players.Sort((a, b) => b.skill_index.CompareTo(a.skill_index));
        return home_team_players.Take(max_number_of_players).Select(player => player.id).ToList();
    }

    public void removeNonPlayingElevenPlayeridsFromUsersIdModelDictionary()
    {
        // Removing entries from a Dictionary doesn't invalidate a running enumeration, so the keys
        // needn't be copied. playing_xi_ids has to be filled beforehand: while it is empty, nobody
        // stays in the dictionary.
        foreach (int id in user_player_id_model_dictionary.Keys)
            if (!playing_xi_ids.Contains(id)) user_player_id_model_dictionary.Remove(id);
    }

    public void initializeFirstInnings(bool is_home_team_batting_first)
    {
        first_innings = NewInnings(1, is_home_team_batting_first);
        // An empty innings replaces the old one, so no figures of an earlier second innings
        // remain.
        second_innings = new();
    }

    public void initializeSecondInnings() => second_innings = NewInnings(2, !first_innings.is_home_team);

    public void endFirstInningsAndStartSecondInnings() => initializeSecondInnings();

    /// <summary>The opponent has already batted: 39 for 3.</summary>
    public void initializeTutorialMatch()
    {
        total_overs = 5;
        initializeFirstInnings(is_home_team_batting_first: false);
        first_innings.total_runs = 39;
        first_innings.total_wickets = 3;
        // 30 balls are the whole 5 overs, one of the conditions by which checkWhetherInningsEnded
        // finds an innings over.
        first_innings.total_balls = 30;
        // Has to come before the second innings starts, because it fills the cards of whichever
        // innings is current.
        assignRunsToBatsmanAndBowlerForFirstInnings();
        initializeSecondInnings();
    }

    /// <summary>Shares the 39 for 3 of the tutorial match out among the players.</summary>
    public void assignRunsToBatsmanAndBowlerForFirstInnings()
    {
        var innings = getCurrentInnings();
        world_tour_first_innings_data.total_runs = first_innings.total_runs;

        (int balls, int runs, int wickets)[] bowling = [(12, 14, 2), (12, 15, 1), (6, 10, 0)];
        // The rows add up to the innings: 12 + 12 + 6 = 30 balls, 14 + 15 + 10 = 39 runs, 2 + 1 +
        // 0 = 3 wickets. A card with fewer bowlers takes only the first rows.
        for (int i = 0; i < Math.Min(bowling.Length, innings.bowling_score_card.Count); i++)
        {
            var bowler = innings.bowling_score_card[i];
            (bowler.balls_bowled, bowler.runs_conceded, bowler.wickets) = bowling[i];
            bowler.overs_bowled = bowler.balls_bowled / 6;
            bowler.bowling_position = i + 1;
        }

        (int runs, int balls, int fours, int sixes, string dismissal)[] batting =
        [
            (17, 12, 1, 1, $"b {Bowler(0)}"), (12, 11, 1, 0, $"lbw {Bowler(0)}"), (2, 2, 0, 0, $"b {Bowler(1)}"),
            (4, 1, 1, 0, "not out"), (4, 4, 0, 0, "not out"),
        ];
        // These rows have to agree with the bowling: 17 + 12 + 2 + 4 + 4 = 39 runs off 12 + 11 + 2
        // + 1 + 4 = 30 balls, with two dismissals for the first bowler and one for the second.
        for (int i = 0; i < innings.batting_score_card.Count; i++)
        {
            var batsman = innings.batting_score_card[i];
            batsman.batting_position = i + 1;
            // From the sixth batsman on, only the position is set; the rest stays as NewInnings
            // made it.
            if (i >= batting.Length) continue;
            (batsman.runs_scored, batsman.balls_faced, batsman.fours, batsman.sixes, batsman.mode_of_dismissal) = batting[i];
            batsman.yet_to_bat = false;
            batsman.currently_batting = i >= 3;
        }

        string Bowler(int i) => i < innings.bowling_score_card.Count ? innings.bowling_score_card[i].player_name : "";
    }

    /// <summary>Prepares the 20-over match that a new manager is called into.</summary>
    public void initialisePlayersForInterruptMatch(MatchContext context)
    {
        initializeLocalsimulationMatch(context);
        // Passing both limits also sets the match to 11 players and 10 wickets. The ids have to be
        // stored before initializeMatch, which makes the manager's cards from them.
        playing_xi_ids = getHomeTeamPlayerIdsSortedBySkillIndexForPlayingXiSelection(11, 10);
        total_overs = 20;
    }

    /// <summary>Starts an innings of the 20-over match, in which the opponent bats first.</summary>
    public void initializeMatch(bool is_first_innings)
    {
        if (is_first_innings)
        {
            initializeFirstInnings(is_home_team_batting_first: false);
            // ManagersBowlers leaves the positions unset, so they are numbered here, from 0.
            for (int i = 0; i < first_innings.bowling_score_card.Count; i++)
                first_innings.bowling_score_card[i].bowling_position = i;
        }
        else
        {
            second_innings = NewInnings(2, is_home_team_batting: true);
            // ManagersBatsmen sets no positions either; the batsmen are numbered from 1.
            for (int i = 0; i < second_innings.batting_score_card.Count; i++)
                second_innings.batting_score_card[i].batting_position = i + 1;
        }
    }

    /// <summary>
    /// The two cards come from opposite sides, while captain and wicket-keeper are those of the
    /// batting side.
    /// </summary>
    MatchInning NewInnings(int number, bool is_home_team_batting)
    {
        var order = is_home_team_batting ? home_team_match_order : away_team_match_order;
        return new()
        {
            number = number,
            started = true,
            is_home_team = is_home_team_batting,
            batting_team_id = is_home_team_batting ? home_team_id : away_team_id,
            batting_team_name = is_home_team_batting ? home_team_name : away_team_name,
            captain_id = order.captain_id,
            wicket_keeper_id = order.wicket_keeper_id,
            batting_score_card = is_home_team_batting ? ManagersBatsmen() : OpponentsBatsmen(),
            bowling_score_card = is_home_team_batting ? OpponentsBowlers() : ManagersBowlers(),
        };
    }

    /// <summary>
    /// Keeps the order of playing_xi_ids and passes over ids without a known player. A shorter card
    /// shortens the innings: with 9 batsmen, checkWhetherInningsEnded ends it at 8 wickets.
    /// </summary>
    List<MatchBattingRecord> ManagersBatsmen()
    {
        var card = new List<MatchBattingRecord>(playing_xi_ids.Count);
        foreach (int id in playing_xi_ids)
            if (user_player_id_model_dictionary.TryGetValue(id, out var player)) card.Add(Batsman(player));
        return card;
    }

    List<MatchBowlingRecord> ManagersBowlers()
    {
        var card = new List<MatchBowlingRecord>(playing_xi_ids.Count);
        foreach (int id in playing_xi_ids)
            if (user_player_id_model_dictionary.TryGetValue(id, out var player)) card.Add(Bowler(player));
        return card;
    }

    /// <summary>
    /// The card keeps the order of the list in the match order, even where the position numbers say
    /// otherwise.
    /// </summary>
    List<MatchBattingRecord> OpponentsBatsmen()
    {
        var card = new List<MatchBattingRecord>(away_team_match_order.batting_positions.Count);
        foreach (var place in away_team_match_order.batting_positions)
            if (opponent_player_id_model_dictionary.TryGetValue(place.player_id, out var player))
            {
                var record = Batsman(player);
                record.aggression_level = Aggression.Neutral;
                record.batting_position = place.position;
                card.Add(record);
            }
        return card;
    }

    /// <summary>One record a bowler, however many overs of the plan are his.</summary>
    List<MatchBowlingRecord> OpponentsBowlers()
    {
        var card = new List<MatchBowlingRecord>(away_team_match_order.bowling_positions.Count);
        foreach (var over in away_team_match_order.bowling_positions)
            if (opponent_player_id_model_dictionary.TryGetValue(over.player_id, out var player)
                && !card.Exists(record => record.player_id == player.id))
            {
                var record = Bowler(player);
                record.aggression_level = Aggression.Neutral;
                // The first entry in the plan counts: a bowler listed for overs 2 and 4, in that
                // order, gets position 2.
                record.bowling_position = over.over_number;
                card.Add(record);
            }
        return card;
    }

    /// <summary>
    /// A pitch value of 100 is neutral: 110 becomes a boost of 10. getStarDifference adds the three
    /// boosts as percentages, so 5 stars with 10 in all count as 5.5.
    /// </summary>
    MatchBattingRecord Batsman(Player player) => new()
    {
        player_id = player.id,
        player_name = player.name,
        fitness_boost = player.fitness_bat_boost_percentage,
        form_boost = player.form_boost_percentage,
        batting_pitch_boost = pitch_details.batting - 100,
        bat_power = player.batting_stars,
        batting_vs_seam_stars = player.batting_vs_seam_stars,
        batting_vs_spin_stars = player.batting_vs_spin_stars,
        batting_style_name = player.getBattingStyleShortForm(),
        batting_style_full_name = player.batting_style,
    };

    /// <summary>
    /// Any type other than "Seam" takes the pitch's spin value. MatchSimulation also calls this for
    /// fielders without a place in the bowling plan.
    /// </summary>
    internal MatchBowlingRecord Bowler(Player player)
    {
        string type = BowlingStyle.Kind(player.bowling_style);
        return new()
        {
            player_id = player.id,
            player_name = player.name,
            fitness_boost = player.fitness_bowl_boost_percentage,
            form_boost = player.form_boost_percentage,
            bowler_type = type,
            bowling_style_full_name = player.bowling_style,
            bowling_pitch_boost = (type == "Seam" ? pitch_details.seam : pitch_details.spin) - 100,
            ball_power = player.bowling_stars,
        };
    }
}
