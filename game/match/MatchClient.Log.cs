namespace Vantrel.Game;

/// <summary>What is noted of how new managers play their first matches.</summary>
public sealed partial class MatchClient
{
    const int FirstMatches = 3;

    /// <summary>As what a wicket has always been noted in matches without the wheel.</summary>
    const int WicketWithoutWheel = 3;

    bool IsEarly => match.is_offline_match || match_data.count_of_completed_f5_pool_matches < FirstMatches;

    /// <summary>Which of the manager's matches it is; 0 is the one before he has an account.</summary>
    int MatchNumber => match.is_offline_match ? 0 : match_data.count_of_completed_f5_pool_matches + 1;

    void Log(MatchEvent match_event, Bundle? decision)
    {
        switch (match_event.event_type)
        {
            case "TOSS_SELECTION":
                Log("TOSS_SELECTION");
                if (match_event.default_choice_data.getInt("team_id", -1) != match.home_team_id) LogEarly("OPPONENT_PICKED_TOSS");
                else LogEarly(decision?.getInt("toss_choice", 0) == 0 ? "TOSS_HEADS_PICKED" : "TOSS_TAILS_PICKED");
                break;
            case "INNING_SELECTION":
                Log("INNING_SELECTION");
                LogEarly($"BATTING_FIRST_{decision?.getBool("is_user_batting_first", false)}");
                break;
            case "pre_over":
                LogEarly($"INNINGS_{match_event.inning}_OVER_{match_event.over}_STARTED");
                break;
            case "runs" or "out":
                if (IsEarly) game.logEventOnServerNewUser(Describe(match_event, decision));
                break;
            case "MATCH_END":
                Log(match.winner_team_id == match.home_team_id ? "MATCH_END_WIN" : "MATCH_END_LOSS");
                break;
        }
    }

    /// <summary>Matches without the wheel have a count of their own, which begins at 2.</summary>
    void Log(string name) =>
        game.logEventOnServerNewUser($"{(Wheel == null ? match_data.count_of_completed_f5_pool_matches + 2 : MatchNumber)}_{name}");

    void LogEarly(string name)
    {
        if (IsEarly) Log(name);
    }

    /// <summary>Something that the manager has chosen, with the moment of the match in which he did.</summary>
    /// <param name="bats">As which side; null: as the one that he is.</param>
    internal void logDecision(string what, bool? bats = null)
    {
        if (!IsEarly) return;
        var (innings, last_ball) = (match.getCurrentInnings(), match.getLastBallEvent());
        game.logEventOnServerNewUser(
            $"{MatchNumber}_{(innings.number == 2 ? 2 : 1)}_{(bats ?? innings.is_home_team ? "BAT" : "BAL")}_{last_ball?.over ?? 0}.{last_ball?.ball ?? 0}_{what}");
    }

    internal void logPowerplay(bool on)
    {
        if (IsEarly) game.logEventOnServerNewUser($"{match_data.count_of_completed_f5_pool_matches}_POWERPLAY_{(on ? "ACTIVATED" : "DEACTIVATED")}");
    }

    string Describe(MatchEvent ball, Bundle? decision)
    {
        var innings = ball.inning == 2 ? match.second_innings : match.first_innings;
        var (way, wicket, end) = Wheel == null ? ($"_AGGRESSION_{AggressionLevel}", WicketWithoutWheel, "")
            : ("", BallOutcome.Wicket, decision == null ? "_AUTO_BALL" : $"_SPEED_{Wheel.getSpeedValue(ball.bat_power, ball.ball_power)}");
        return $"{MatchNumber}_{ball.inning}_{(innings.is_home_team ? "BAT" : "BAL")}_{ball.over}.{ball.ball}{way}_STARS_{ball.bat_power}_{ball.ball_power}"
            + $"_SCORED_{(ball.event_type == "out" ? wicket : ball.runs)}_TOTAL_{ball.total}_WICKETS_{ball.wickets}{end}";
    }
}
