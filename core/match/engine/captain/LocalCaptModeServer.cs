/*
 * Runs the match as nested iterators: Play fixes the team, settles who bats first and hands over
 * to the inherited PlayInnings, while the overrides supply the steps around bowlers, batsmen and
 * balls. Each step is yielded as an event, and the code after a yield runs only when the next step
 * is requested, which is why Decision is read there. Where no decision came, a default takes its
 * place. DecideBall leaves some balls to the wheel, and those stay open until StopRot settles
 * them.
 */
namespace Vantrel.Core;

/// <summary>
/// The five-over match in which the manager picks his players over by over and sets how boldly they play. It keeps no
/// clock: whoever shows a question answers it, by its default when the time is up. In a roulette match the wheel decides
/// the balls that he faces.
/// </summary>
public sealed class LocalCaptModeServer : CaptModeServer
{
    readonly LocalSimulationMatchEngine match_engine;
    readonly RouletteWheel? wheel;
    readonly int count_of_completed_f5_matches_by_user;
    /// <summary>
    /// Holds the raw outcome of the last ball that the engine decided, to be fed back to it with
    /// the next one. Balls left to the wheel don't change it, and it isn't reset between innings.
    /// </summary>
    int runs_on_previous_ball;
    /// <summary>
    /// Set anew by DecideBall for each ball and read by ChooseFieldSegment, so the outcome has to
    /// be decided before the segment. True implies that the wheel isn't null.
    /// </summary>
    bool wheel_decides;

    LocalCaptModeServer(Match match, int count_of_completed_f5_matches_by_user, MatchContext context, RouletteWheel? wheel)
        : base(match, context)
    {
        this.count_of_completed_f5_matches_by_user = count_of_completed_f5_matches_by_user;
        this.wheel = wheel;
        // The engine draws from the same dice as the toss and the powerplay, so an added or
        // dropped draw anywhere shifts the ones that follow.
        match_engine = new(dice);
    }

    public static LocalCaptModeServer setup(
        Match match, int count_of_completed_f5_matches_by_user, MatchContext context, RouletteWheel? wheel = null) =>
        new(match, count_of_completed_f5_matches_by_user, context, wheel);

    protected override bool BatsmanComesFirst => false;

    /// <summary>Seconds for a decision; an opponent who passes for another manager is kept waiting less.</summary>
    int Seconds(int usually, int with_fake_multiplayer) =>
        match.is_f5_with_fake_multiplayer ? with_fake_multiplayer : usually;

    protected override IEnumerable<MatchEvent> Play()
    {
        // The best team plays without a question to the manager. It has to be set before the next
        // call, which drops the players outside it.
        match.playing_xi_ids = match.getHomeTeamPlayerIdsSortedBySkillIndexForPlayingXiSelection();
        match.removeNonPlayingElevenPlayeridsFromUsersIdModelDictionary();

        if (match.is_offline_match) match.initializeFirstInnings(is_home_team_batting_first: true);
        else foreach (var step in Toss()) yield return step;
        foreach (var step in PlayInnings()) yield return step;
    }

    IEnumerable<MatchEvent> Toss()
    {
        // a new manager calls in his first two matches, and wins
        bool is_new = count_of_completed_f5_matches_by_user < 2;
        // For a new manager the condition stops at the first operand: he calls, and no chance is
        // drawn.
        bool opponent_calls = !is_new && dice.Chance(match.is_f5_with_fake_multiplayer ? 0.4f : 0.5f);
        int caller = opponent_calls ? match.away_team_id : match.home_team_id;
        int proposed_call = dice.Between(0, 2);
        yield return Ask("TOSS_SELECTION", Seconds(8, opponent_calls ? 3 : 5), new()
        {
            int_vals = { ["default_user_toss_preference"] = proposed_call, ["team_id"] = caller },
        });

        // The proposed call covers two cases: an answer without the key, through getInt, and no
        // answer at all, through the operator at the end.
        int call = Decision?.getInt("toss_choice", proposed_call) ?? proposed_call;
        // The coin has to wait for the call, because a new manager's coin is copied from it.
        int coin = is_new ? call : dice.Between(0, 2);
        yield return Ask("TOSS_COIN_FLIP_ANIMATION", Seconds(3, 5), new()
        {
            bool_vals = { ["has_user_won_the_toss"] = call == coin },
            int_vals = { ["generated_toss"] = coin, ["toss_called_by_team_id"] = caller },
        });

        // Groups as (call == coin) != opponent_calls: the user wins if he called correctly or the
        // opponent called wrongly. If the opponent calls 1 and the coin shows 0, false != true
        // gives true.
        bool user_won = call == coin != opponent_calls;
        yield return Ask("INNING_SELECTION", user_won ? Seconds(10, 5) : Seconds(2, 3), new()
        {
            string_vals = { ["default_innings_preference"] = "BATTING" },
            int_vals = { ["team_id"] = user_won ? match.home_team_id : match.away_team_id },
        });
        // Without an answer the winner of the toss bats: user_won is true for the user's team and
        // false for the opponent's, which is just what the parameter expects.
        match.initializeFirstInnings(Decision?.getBool("is_user_batting_first", user_won) ?? user_won);
    }

    protected override MatchEvent StartInnings(string last_innings_commentary) =>
        buildEvent("pre_innings", Innings.number == 1 ? 0 : 2, last_innings_commentary);

    protected override IEnumerable<MatchEvent> ChooseBowler()
    {
        if (UserBats)
        {
            yield return buildEvent("OPPONENT_BOWLER_SELECTION", Innings.total_balls == 0 ? 3 : 2);
            match.setOpponentsBowlersRecordAsCurrentlyBowling();
        }
        else
        {
            var best = match.getBestBowlerOutOfTheEligibleOnes();
            yield return AskForPlayers("BOWLER_SELECTION", Seconds(20, 10), best);
            // With nobody selected and nobody proposed, -1 is passed as the bowler. The list of
            // pitch cells stays empty, since the question here doesn't ask where to aim.
            match.initializeBowlerBowlingRecords(SelectedPlayers(best).FirstOrDefault(-1), []);
            // When the manager bowls, the powerplay isn't his choice. It comes by an even chance
            // at each choice of a bowler, and for certain in the last over if it hasn't been taken
            // by then.
            if (!Innings.has_taken_powerplay && (IsLastOver || dice.Chance(0.5f))) StartPowerplay();
        }
        yield return buildEvent("new_bowler", 3);
    }

    protected override IEnumerable<MatchEvent> ChooseBatsmen()
    {
        bool are_openers = Innings.total_balls == 0;
        if (!UserBats)
        {
            yield return Ask("OPPONENT_BATSMAN_SELECTION", 3,
                Bundle.createFromOneBool("show_opponent_opener_selection_message", are_openers));
            // For the opponent's openers nothing is initialized here, so their records must
            // already exist when they are shown below.
            if (!are_openers) match.initializeNextOpponentBatsman();
        }
        else if (are_openers)
        {
            var best = match.getTopTwoBatsmanForOpenersSelection();
            yield return AskForPlayers("OPENERS_SELECTION", Seconds(30, 15), best);
            match.initializeOpenerBattingRecords(SelectedPlayers(best));
        }
        else
        {
            var best = match.getNextBestAvailableBatsman();
            yield return AskForPlayers("NEXT_BATSMAN_SELECTION", Seconds(20, 10), best);
            match.initializeUserTeamsBattingRecord(SelectedPlayers(best).FirstOrDefault(-1));
        }

        if (are_openers)
        {
            yield return ShowBatsman(match.getOnstrikeBatsmanBattingRecord()!, UserBats ? 2 : 3);
            yield return ShowBatsman(match.getOffstrikeBatsmanBattingRecord()!, 3);
        }
        else yield return ShowBatsman(NewestBatsman, 3);
    }

    protected override IEnumerable<MatchEvent> PrepareBall(bool over_starts, bool batsman_is_new)
    {
        // The && binds first: the start of an over always brings a question, but a new batsman
        // within an over does so only when the manager bats.
        if (over_starts || batsman_is_new && UserBats)
            foreach (var step in UserBats ? ChooseBattingAggression(over_starts, batsman_is_new) : ChooseBowlingAggression())
                yield return step;

        if (!over_starts) yield break;
        // Built after the question about aggression, because a powerplay may be started there and
        // this event reports powerplay_start.
        var start = Ask("pre_over", 3, Bundle.createFromOneBool("has_taken_power_play", Innings.powerplay_start));
        // Whole-number division makes the count start at 1: after 0 balls it is over 1, after 12
        // balls over 3.
        start.over = Innings.total_balls / 6 + 1;
        yield return start;
    }

    MatchEvent AskForPlayers(string event_type, int time_allocated, List<int> default_player_ids) =>
        Ask(event_type, time_allocated, Bundle.createFromOneIntList("default_player_ids", default_player_ids));

    /// <summary>
    /// An empty selection counts as no selection, so callers get an empty list only if the proposal
    /// is empty too.
    /// </summary>
    List<int> SelectedPlayers(List<int> proposed) =>
        Decision?.getIntList("selected_player_ids") is { Count: > 0 } selected ? selected : proposed;

    IEnumerable<MatchEvent> ChooseBattingAggression(bool over_starts, bool batsman_is_new)
    {
        // A batsman who comes in at the start of a later over suppresses the offer, but the
        // openers don't: with a new batsman it is made at 0 balls and not at 6.
        bool powerplay_is_offered = over_starts && match.canShowPowerPlayOption()
            && (!batsman_is_new || Innings.total_balls == 0);
        yield return Ask("SELECT_AGGRESSION", 6, new()
        {
            int_vals = { ["match_total_balls"] = Innings.total_balls },
            string_vals = { ["aggression_type"] = "BATTING" },
            float_vals =
            {
                ["batsman_1_aggression_default"] = Level(match.getOnstrikeBatsmanBattingRecord()),
                ["batsman_2_aggression_default"] = Level(match.getOffstrikeBatsmanBattingRecord()),
            },
            bool_vals = { ["show_powerplay_option"] = powerplay_is_offered },
        });

        match.setBatsmanAgression(DecidedLevel("batsman_1_aggression"), DecidedLevel("batsman_2_aggression"));
        // The offer is checked again, so a powerplay in the answer has no effect unless it was
        // offered with this question.
        bool is_asked_for = powerplay_is_offered && Decision?.getBool("has_taken_powerplay", false) == true;
        // In the last over an unused powerplay starts whatever was offered or answered.
        if (is_asked_for || IsLastOver && !Innings.has_taken_powerplay) StartPowerplay();
    }

    IEnumerable<MatchEvent> ChooseBowlingAggression()
    {
        yield return Ask("SELECT_AGGRESSION", 6, new()
        {
            int_vals = { ["match_total_balls"] = Innings.total_balls },
            string_vals = { ["aggression_type"] = "BOWLING" },
            float_vals = { ["bowler_aggression_default"] = Aggression.Neutral },
            bool_vals = { ["show_powerplay_option"] = false },
        });
        match.setBowlerAgression(DecidedLevel("bowler_aggression"));
    }

    /// <summary>
    /// A missing record or a negative level, which means that none has been set, is shown as
    /// neutral.
    /// </summary>
    static float Level(MatchBattingRecord? batsman) =>
        batsman is { aggression_level: >= 0 } ? batsman.aggression_level : Aggression.Neutral;

    float DecidedLevel(string key) => Decision?.getFloat(key, Aggression.Neutral) ?? Aggression.Neutral;

    protected override int DecideBall()
    {
        var innings = Innings;
        var batsman = match.getOnstrikeBatsmanBattingRecord()!;
        // Evaluated for each ball, so switching the automatic mode takes effect with the next one.
        wheel_decides = UserBats && wheel is { is_auto_mode_enabled: false };
        if (wheel_decides) return BallOutcome.Roulette;
        // Reached only in automatic mode, since the wheel's own balls have returned above. It
        // overwrites the level kept in the batsman's record, which is the one handed to the engine
        // below.
        if (UserBats && wheel != null)
            batsman.aggression_level = match.is_offline_match ? Aggression.UltraAggressive : Aggression.Neutral;

        // Both parts must hold: a manager of level 4 with 2 completed matches qualifies, with 3
        // only if the match is offline, and at level 5 he doesn't in either case.
        match.make_user_win_in_world_tour_match = context.ManagerLevel <= 4
            && (count_of_completed_f5_matches_by_user <= 2 || match.is_offline_match);
        // The argument is built before the assignment happens, so the engine still sees the
        // previous ball's outcome while the new one is being decided.
        return runs_on_previous_ball = match_engine.runScoredPerball(new()
        {
            run_scored_on_previous_ball = runs_on_previous_ball,
            match_type = LocalSimulationMatchEngine.f5MatchTypeNameForEngine(
                context.HasCompletedTutorial, count_of_completed_f5_matches_by_user),
            total_ball_number = innings.total_balls,
            is_user_bowling = !UserBats,
            star_difference = match.getStarDifference(),
            current_innings_total_score = innings.total_runs,
            current_inning_wickets = innings.total_wickets,
            max_no_of_wickets_allowed = match.max_number_of_wickets,
            current_strike_aggression_value = batsman.aggression_level,
            bowling_aggression = match.getCurrentlyBowlingPlayersMatchBowlingRecords()!.aggression_level,
            target_for_second_innings = match.getScoreToPass(),
            is_first_innings = innings.number == 1,
            make_user_win = match.make_user_win_in_world_tour_match,
            run_f5_automated_runs_script = match.is_single_innings_match
                && match.world_tour_first_innings_data.world_tour_team_number == 2
                && context.Preference("run_f5_automated_runs_script") == 1,
        });
    }

    protected override int ChooseFieldSegment(int outcome) =>
        wheel_decides ? wheel!.selected_sector : base.ChooseFieldSegment(outcome);

    /// <summary>The wheel has stopped: what it shows is what the ball brings.</summary>
    public void StopRot(MatchEvent ball)
    {
        // Only a ball still marked as the wheel's is settled; for other outcomes the call does
        // nothing. The wheel returns runs or a wicket, never the marker itself.
        if (ball.runs == BallOutcome.Roulette && wheel != null) SettleBall(ball, wheel.StopRot());
    }
}
