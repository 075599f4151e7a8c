namespace Vantrel.Core;

// who bats next, and how strong and how bold the two at the crease are
partial class Match
{
    /// <summary>The batting side's two best batsmen.</summary>
    public List<int> getTopTwoBatsmanForOpenersSelection()
    {
        var players = BattingSide();
        return getCurrentInnings().batting_score_card
            .OrderByDescending(record => players.GetValueOrDefault(record.player_id)?.batting_stars ?? record.bat_power)
            .Take(2).Select(record => record.player_id).ToList();
    }

    /// <summary>The first one takes strike. Ids that aren't on the card are replaced by the best batsmen's.</summary>
    public void initializeOpenerBattingRecords(List<int> batting_player_ids)
    {
        var innings = getCurrentInnings();
        var openers = batting_player_ids.Where(id => innings.Batsman(id) != null)
            .Concat(getTopTwoBatsmanForOpenersSelection()).Distinct().Take(2).ToList();
        foreach (var record in innings.batting_score_card)
        {
            int place = openers.IndexOf(record.player_id);
            record.currently_batting = place >= 0;
            record.yet_to_bat = place < 0;
            record.is_on_strike = place == 0;
            if (place >= 0) record.batting_position = place + 1;
        }
        resetBatsmanBatPowerBasedOnBowlerType();
    }

    /// <summary>The id of the strongest batsman who hasn't batted, or nothing when all have.</summary>
    public List<int> getNextBestAvailableBatsman() =>
        getNextAvailableBatsmanRecords().MaxBy(record => record.bat_power) is { } best ? [best.player_id] : [];

    /// <summary>Sends the manager's choice in, or the best batsman left when that one can't bat.</summary>
    public void initializeUserTeamsBattingRecord(int batting_player_id)
    {
        var innings = getCurrentInnings();
        var next = innings.Batsman(batting_player_id);
        if (next is not { yet_to_bat: true }) next = getNextAvailableBatsmanRecords().MaxBy(record => record.bat_power);
        if (next == null) return;

        next.batting_position = innings.batting_score_card.Count(record => !record.yet_to_bat) + 1;
        SendIn(next);
    }

    /// <summary>The opponent bats in the order of its line-up.</summary>
    public void initializeNextOpponentBatsman()
    {
        var waiting = getCurrentInnings().batting_score_card.Where(record => record.yet_to_bat);
        if (waiting.MinBy(record => record.batting_position) is { } next) SendIn(next);
    }

    void SendIn(MatchBattingRecord batsman)
    {
        bool takes_strike = getOnstrikeBatsmanBattingRecord() == null;
        batsman.setAsPlaying();
        batsman.is_on_strike = takes_strike;
        resetBatsmanBatPowerBasedOnBowlerType();
    }

    public void interChangeStrikerandNonStriker() => getCurrentInnings().ChangeStrike();

    public void setBatsmanAgression(float on_strike_batsman_aggression, float off_strike_batsman_aggression)
    {
        if (getOnstrikeBatsmanBattingRecord() is { } striker) striker.aggression_level = on_strike_batsman_aggression;
        if (getOffstrikeBatsmanBattingRecord() is { } partner) partner.aggression_level = off_strike_batsman_aggression;
    }

    /// <summary>Gives both batsmen the stars that they have against the current bowler; a powerplay adds one.</summary>
    public void resetBatsmanBatPowerBasedOnBowlerType()
    {
        var innings = getCurrentInnings();
        if (innings.CurrentBowler() is not { } bowler) return;

        int extra = innings.powerplay_start ? 1 : 0;
        if (innings.AtCrease(on_strike: true) is { } striker) striker.bat_power = StarsAgainst(bowler, striker) + extra;

        // in mid-over of a powerplay the partner keeps what he has
        if (innings.AtCrease(on_strike: false) is { } partner && (extra == 0 || innings.total_balls % 6 == 0))
            partner.bat_power = StarsAgainst(bowler, partner) + extra;
    }

    Dictionary<int, Player> BattingSide() =>
        getCurrentInnings().is_home_team ? user_player_id_model_dictionary : opponent_player_id_model_dictionary;

    static float StarsAgainst(MatchBowlingRecord bowler, MatchBattingRecord batsman) =>
        bowler.bowler_type == "Seam" ? batsman.batting_vs_seam_stars : batsman.batting_vs_spin_stars;
}
