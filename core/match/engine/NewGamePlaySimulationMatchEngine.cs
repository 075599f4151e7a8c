namespace Vantrel.Core;

/// <summary>
/// Decides the balls of the gameplay in which the batsman picks a sector of the field and the bowler a cell of the
/// pitch. Whole stars tell how likely a wicket and a boundary are; then the fielders may stop some of the runs.
/// </summary>
public sealed class NewGamePlaySimulationMatchEngine(Dice dice)
{
    /// <summary>Stars that a batsman gains by his sector (a row each) against the bowler's cell (a column each).</summary>
    static readonly int[][] sector_and_pitch_grid_boost_mapping =
    [
        [0, 0, 6, 0, 0, 0, 0, 0, 6],
        [0, 0, 6, 0, 3, 6, 0, 6, 6],
        [0, 6, 0, 0, 3, 6, 0, 0, 6],
        [3, 6, 0, 6, 3, 0, 3, 0, 6],
        [6, 0, 0, 6, 3, 0, 3, 6, 0],
        [3, 0, 0, 0, 0, 0, 6, 0, 0],
    ];

    const int MostStars = 10;

    // by the stars that the batsman is ahead, from -10 to 10: a draw from 1 to 100 has to stay below
    static readonly int[] wicketChances =
        [30, 28, 26, 23, 21, 18, 16, 14, 11, 9, 6, 6, 5, 5, 4, 3, 3, 2, 2, 1, 0];
    static readonly int[] boundaryChances =
        [0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 13, 16, 19, 22, 25, 28, 31, 34, 37, 40];

    public static int getProbabilityOfTakingAWicket(int star_difference) => wicketChances[star_difference + MostStars];

    public static int getProbabilityOfHittingABoundary(int star_difference) => boundaryChances[star_difference + MostStars];

    public int getEventOutCome(Match given_match_data)
    {
        var innings = given_match_data.getCurrentInnings();
        int outcome = AfterFielding(getBallEventOutCome(given_match_data, innings));
        var situation = new BallSituation
        {
            total_ball_number = innings.total_balls,
            current_innings_total_score = innings.total_runs,
            current_inning_wickets = innings.total_wickets,
            max_no_of_wickets_allowed = given_match_data.max_number_of_wickets,
            target_for_second_innings = given_match_data.getScoreToPass(),
        };
        return situation.PreventTie(outcome, balls: 30);
    }

    int getBallEventOutCome(Match match, MatchInning innings)
    {
        var batsman = match.getOnstrikeBatsmanBattingRecord()!;
        var bowler = match.getCurrentlyBowlingPlayersMatchBowlingRecords()!;

        int sector = bowler.batsman_selected_sectors_list[^1];
        int cell = bowler.selected_pitch_positions_list[innings.total_balls % 6];
        int boost = sector_and_pitch_grid_boost_mapping[sector][cell] + (innings.powerplay_start ? 1 : 0);

        bool seam = bowler.getBowlingStyleShortForm() == "Seam";
        int stars = (int)(seam ? batsman.batting_vs_seam_stars : batsman.batting_vs_spin_stars);
        batsman.bat_power = Boosted(stars, batsman.form_boost + batsman.fitness_boost) + boost;

        int ahead = (int)batsman.bat_power - Boosted(bowler.ball_power, bowler.form_boost + bowler.fitness_boost);
        ahead = Math.Clamp(ahead, -MostStars, MostStars);

        if (Succeeds(getProbabilityOfTakingAWicket(ahead))) return BallOutcome.Wicket;
        return Succeeds(getProbabilityOfHittingABoundary(ahead))
            ? Pick((4, 70), (6, 30))
            : Pick((0, 40), (1, 40), (2, 20));
    }

    static int Boosted(float stars, int percent) => (int)Math.Round(stars * (1 + percent / 100.0));

    int AfterFielding(int outcome) => outcome switch
    {
        4 when FieldStops() => Pick((0, 30), (1, 70)),
        4 when FieldStops() => Pick((1, 20), (2, 60), (3, 20)),
        2 when FieldStops() => Pick((0, 30), (1, 70)),
        2 when FieldStops() => 1,
        1 when FieldStops() => 0,
        _ => outcome,
    };

    /// <summary>The inner ring tries first, then the outer one.</summary>
    bool FieldStops() => Succeeds(30);

    bool Succeeds(int chance) => dice.Between(1, 101) < chance;

    /// <summary>One of the outcomes by their shares, which add up to 100.</summary>
    int Pick(params ReadOnlySpan<(int outcome, int share)> outcomes)
    {
        int draw = dice.Between(0, 100), last = 0;
        foreach (var (outcome, share) in outcomes)
        {
            last = outcome;
            if ((draw -= share) < 0) break;
        }
        return last;
    }
}
