namespace Vantrel.Core;

// Where the fielders stand. Positions are numbered 1 to 26, the first twelve inside the circle; the ground has six
// sectors, counted from 0, which events call field segments and count from 1.
partial class Match
{
    internal const int last_infield_position = 12, last_position = 26;

    /// <summary>The manager's players; while they field, the bowler is the second.</summary>
    public List<int> getUsersPlayingElevenIds()
    {
        if (getCurrentInnings().is_home_team) return playing_xi_ids;
        int bowler_id = getCurrentlyBowlingPlayersMatchBowlingRecords()?.player_id ?? -1;
        return WithBowlerSecond(playing_xi_ids, bowler_id);
    }

    /// <summary>The opponent's players; while they field, the bowler is the second.</summary>
    public List<int> getOpponentsPlayingElevenIds()
    {
        var innings = getCurrentInnings();
        if (!innings.is_home_team) return innings.batting_score_card.ConvertAll(record => record.player_id);

        // those who don't bowl field too
        var ids = innings.bowling_score_card.Select(record => record.player_id)
            .Union(away_team_match_order.batting_positions.Select(position => position.player_id)).ToList();
        return innings.CurrentBowler() is { } bowler ? WithBowlerSecond(ids, bowler.player_id) : ids;
    }

    static List<int> WithBowlerSecond(List<int> ids, int bowler_id)
    {
        var others = ids.FindAll(id => id != bowler_id);
        others.Insert(Math.Min(1, others.Count), bowler_id);
        return others;
    }

    /// <summary>Spreads the fielders at random; a powerplay leaves two of them outside the circle.</summary>
    public void setDefaultFieldingData(Dice dice)
    {
        var innings = getCurrentInnings();
        if (innings.CurrentBowler() is not { } bowler) return;

        // the first keeps wicket, the second bowls
        var fielders = (innings.is_home_team ? getOpponentsPlayingElevenIds() : getUsersPlayingElevenIds()).Skip(2);
        List<int> positions = innings.powerplay_start
            ? [.. Draw(2, last_infield_position + 1, last_position, dice), .. Draw(7, 1, last_infield_position, dice)]
            : Draw(9, 1, last_position, dice);
        foreach (var (fielder, position) in fielders.Zip(positions))
            bowler.player_id_and_fielding_position_mapping[fielder] = position;
    }

    /// <summary>Some of the positions from the first to the last one, in random order.</summary>
    static List<int> Draw(int count, int first, int last, Dice dice)
    {
        List<int> positions = [.. Enumerable.Range(first, last - first + 1)];
        for (int i = 0; i < count; i++)
        {
            int other = dice.Between(i, positions.Count);
            (positions[i], positions[other]) = (positions[other], positions[i]);
        }
        return positions[..count];
    }

    /// <summary>The position of each fielder by his id.</summary>
    public Dictionary<int, int> getFieldingInformation() =>
        getCurrentlyBowlingPlayersMatchBowlingRecords()?.player_id_and_fielding_position_mapping ?? [];

    /// <summary>
    /// Where the six balls of an over are aimed unless the manager says otherwise: as in the over before.
    /// </summary>
    public List<int> getDefaultPitchGridList()
    {
        var innings = getCurrentInnings();
        var last = innings.is_home_team || innings.total_balls == 0 ? null : innings.bowling_score_card.Find(BowledLastOver);
        return last is { selected_pitch_positions_list: { Count: 6 } cells } ? [.. cells] : [0, 0, 0, 1, 1, 1];
    }

    public int getDefaultSectorIndex(Dice dice) => dice.Between(0, 6);

    /// <summary>The display name of a fielder who doesn't bowl, drawn at random; empty when there is none.</summary>
    public string getCatchersName(Dice dice)
    {
        bool opponent_fields = getCurrentInnings().is_home_team;
        var players = opponent_fields ? opponent_player_id_model_dictionary : user_player_id_model_dictionary;
        var ids = opponent_fields ? getOpponentsPlayingElevenIds() : getUsersPlayingElevenIds();
        int? bowler_id = getCurrentlyBowlingPlayersMatchBowlingRecords()?.player_id;
        ids = ids.FindAll(id => id != bowler_id && players.ContainsKey(id));
        return ids.Count > 0 ? players[dice.Pick(ids)].getDisplayName() : "";
    }

    public void storeRunsScoredByBatsmanPerFieldSegments(int batsman_id, int field_segment, int runs)
    {
        if (runs > 0 && field_segment > 0 && getCurrentInnings().Batsman(batsman_id) is { currently_batting: true } batsman
            && field_segment <= batsman.runs_scored_per_field_segment.Count)
            batsman.runs_scored_per_field_segment[field_segment - 1] += runs;
    }
}
