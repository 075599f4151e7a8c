namespace Vantrel.Core;

// who bowls the next over
partial class Match
{
    /// <summary>Those who may bowl the next over, the strongest first.</summary>
    public List<MatchBowlingRecord> getAvailableBowlingRecords() =>
        getCurrentInnings().bowling_score_card.Where(MayBowl).OrderByDescending(record => record.ball_power).ToList();

    public List<int> getBestBowlerOutOfTheEligibleOnes() =>
        getAvailableBowlingRecords() is [var best, ..] ? [best.player_id] : [];

    /// <summary>Starts an over. Somebody else bowls it when the given player may not.</summary>
    public void initializeBowlerBowlingRecords(int player_id, List<int> pitch_points_selected)
    {
        var innings = getCurrentInnings();
        var bowler = innings.Bowler(player_id);
        if (bowler == null || !MayBowl(bowler)) bowler = Substitute();
        if (bowler == null) return;

        foreach (var record in innings.bowling_score_card) record.currently_bowling = record == bowler;
        bowler.bowling_position = innings.total_balls / 6 + 1;
        bowler.overs_bowled++;
        if (pitch_points_selected.Count > 0) bowler.selected_pitch_positions_list = pitch_points_selected;
        resetBatsmanBatPowerBasedOnBowlerType();
    }

    /// <summary>Starts an over of the opponent, which bowls by the plan of its line-up.</summary>
    public void setOpponentsBowlersRecordAsCurrentlyBowling()
    {
        int over = getCurrentInnings().total_balls / 6 + 1;
        initializeBowlerBowlingRecords(away_team_match_order.PlannedBowler(over), []);
    }

    public void setBowlerAgression(float bowler_aggression)
    {
        if (getCurrentlyBowlingPlayersMatchBowlingRecords() is { } bowler) bowler.aggression_level = bowler_aggression;
    }

    bool MayBowl(MatchBowlingRecord record) => record.overs_bowled < OversOfABowler && !BowledLastOver(record);

    bool BowledLastOver(MatchBowlingRecord record) =>
        record.overs_bowled > 0 && record.bowling_position == getCurrentInnings().total_balls / 6;

    // a side too short of bowlers for the rules lets the least used one go on
    MatchBowlingRecord? Substitute() => getAvailableBowlingRecords().FirstOrDefault()
        ?? getCurrentInnings().bowling_score_card.OrderBy(BowledLastOver).ThenBy(record => record.overs_bowled).FirstOrDefault();
}
