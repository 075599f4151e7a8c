using System.Text.Json.Serialization;

namespace Vantrel.Core;

// what holds between two balls: who may play on, when an innings is over, who has won
partial class Match
{
    /// <summary>The winner of a tied match.</summary>
    public const int NoTeam = -1;

    /// <summary>Overs of an innings.</summary>
    [JsonIgnore] public int total_overs = 5;

    int OversOfABowler => Math.Max(2, total_overs / 5);

    /// <summary>An innings also ends when nobody is left to bat with the last man.</summary>
    public bool checkWhetherInningsEnded()
    {
        var innings = getCurrentInnings();
        return innings.total_balls >= total_overs * 6
            || innings.total_wickets >= max_number_of_wickets
            || innings.total_wickets > 0 && innings.total_wickets >= innings.batting_score_card.Count - 1
            || innings.number == 2 && innings.total_runs > first_innings.total_runs;
    }

    /// <summary>The score that the side batting now has to pass; -1 while the first innings lasts.</summary>
    public int getScoreToPass() => getCurrentInnings().number == 2 ? first_innings.total_runs : -1;

    /// <summary>Level scores are a tie, which nobody wins.</summary>
    public void storeWinnerIdAndResultMessage()
    {
        int lead = first_innings.total_runs - second_innings.total_runs;
        if (lead == 0)
        {
            winner_team_id = NoTeam;
            result_message = "match tied";
            return;
        }
        winner_team_id = lead > 0 ? first_innings.batting_team_id : second_innings.batting_team_id;
        string name = winner_team_id == home_team_id ? home_team_name : away_team_name;
        result_message = $"{name} wins by {(lead > 0 ? Quantity.Of(lead, "run") : Quantity.Of(max_number_of_wickets - second_innings.total_wickets, "wicket"))}";
    }

    public MatchOutcome OutcomeFor(int team_id) =>
        home_team_id != team_id && away_team_id != team_id ? MatchOutcome.Watched
        : winner_team_id == NoTeam ? MatchOutcome.Tied
        : winner_team_id == team_id ? MatchOutcome.Won : MatchOutcome.Lost;

    /// <summary>The milestone that a ball brings, asked before the ball is entered; empty when it brings none.</summary>
    public string checkAndSendSpecialMatchEvents(int ball_outcome)
    {
        if (ball_outcome == BallOutcome.Wicket)
            return getCurrentlyBowlingPlayersMatchBowlingRecords() is { wickets: 3 or 4 } ? "wicket_haul" : "";

        int before = getOnstrikeBatsmanBattingRecord()?.runs_scored ?? 0, after = before + Math.Max(0, ball_outcome);
        return before < 50 && after >= 50 ? "fifty" : before < 100 && after >= 100 ? "century" : "";
    }

    /// <summary>Whether a ball that has been entered is its bowler's third wicket in a row.</summary>
    public bool isHatTrick(MatchEvent ball)
    {
        var last_balls = events.Where(step => step.IsBall() && step.inning == ball.inning && step.bowler_id == ball.bowler_id).TakeLast(3).ToArray();
        return last_balls.Length == 3 && last_balls.All(step => step.IsDismissal());
    }

    /// <summary>50 or 100 when the pair at the crease has just reached so many runs together with a ball that has been entered, otherwise 0.</summary>
    public int getPartnershipMilestone(MatchEvent ball)
    {
        if (getCurrentInnings().partnership is not [.., var pair] || ball.event_type != "runs") return 0;
        int before = pair.total_runs - Math.Max(0, ball.runs);
        return before < 50 && pair.total_runs >= 50 ? 50 : before < 100 && pair.total_runs >= 100 ? 100 : 0;
    }

    public bool canShowPowerPlayOption() => getCurrentInnings() is { is_home_team: true, has_taken_powerplay: false };

    public bool checkIfPowerPlayCanBeTaken() => getCurrentInnings().powerplay_over_start == "";

    public void checkAndEndPowerplayAtOverEnd() => getCurrentInnings().powerplay_start = false;

    public bool isUndergoingTutorialOrWorldTour(MatchContext context) =>
        !context.HasCompletedTutorial || is_undergoing_world_tour;

    public int getOtherTeamId(int team_id_given) => team_id_given == home_team_id ? away_team_id : home_team_id;

    /// <summary>How much stronger the striker is than the bowler, in stars.</summary>
    /// <param name="extra_bat_power">Stars that the batsman hasn't got yet.</param>
    public float getStarDifference(float extra_bat_power = 0)
    {
        if (getOnstrikeBatsmanBattingRecord() is not { } batsman) return 0;
        if (getCurrentlyBowlingPlayersMatchBowlingRecords() is not { } bowler) return 0;
        return Strength(batsman.bat_power + extra_bat_power, batsman.form_boost + batsman.fitness_boost + batsman.batting_pitch_boost)
            - Strength(bowler.ball_power, bowler.form_boost + bowler.fitness_boost + bowler.bowling_pitch_boost);

        static float Strength(float stars, int boosts) => stars * (1 + boosts / 100f);
    }
}
