namespace Vantrel.Core;

/// <summary>One innings: its totals, its two cards and what else is told of it.</summary>
public sealed partial class MatchInning
{
    /// <summary>By the overs that have been bowled.</summary>
    static readonly int[] new_ball_advantages = [8, 6, 5, 4, 3];

    public int number;
    public bool started;
    public int total_runs;
    public int aft;
    public int total_wickets;

    /// <summary>Wides don't count.</summary>
    public int total_balls;
    public int batting_team_id;
    public string batting_team_name = "";

    /// <summary>The home team bats.</summary>
    public bool is_home_team;

    // of the batting side
    public int captain_id;
    public int wicket_keeper_id;
    public List<MatchBattingRecord> batting_score_card = [];
    public List<MatchBowlingRecord> bowling_score_card = [];

    /// <summary>A text for each wicket.</summary>
    public List<string> fall_of_wickets = [];
    public List<Partnership> partnership = [];
    public List<MatchBowlingRecord> overs_assigned = [];
    public List<OverData> over_data = [];
    public int wides;
    public int runs_saved;
    public int byes;
    public int misfield_runs;
    public int dropped_catches;

    /// <summary>Empty until a powerplay has been taken.</summary>
    public string powerplay_over_start = "";
    public string powerplay_string = "";
    public int fielding_ability = -1;
    public int keeper_ability = -1;
    public int elixer_count;
    public int elixer_level;

    /// <summary>Stars that the elixir would give now.</summary>
    public int exiler_star_value;
    public bool has_used_elixer;
    public int ball_number_at_which_bot_uses_elixir;

    /// <summary>Balls bowled to a left-handed and a right-handed batsman together.</summary>
    public int lr_combo_balls_played;
    public bool can_user_challenge_for_instant_match;

    /// <summary>A powerplay is on.</summary>
    public bool powerplay_start;
    public bool has_taken_powerplay;

    // every ball asks for these three, so the ones found last are tried first
    MatchBattingRecord? striker, partner;
    MatchBowlingRecord? bowler;

    /// <summary>What the new ball gives a bowler, in percent. It helps seamers for some overs, and takes half of that from spinners.</summary>
    public int getNewBallAdvantage(string bowler_type, bool is_f5_match)
    {
        if (total_balls > (is_f5_match ? 6 : 29)) return 0;
        int advantage = new_ball_advantages[total_balls / 6];
        return bowler_type.Equals("Spin", StringComparison.OrdinalIgnoreCase) ? -advantage / 2 : advantage;
    }

    public string getPlayerName(int player_id) => Batsman(player_id)?.player_name ?? "";

    internal MatchBattingRecord? AtCrease(bool on_strike)
    {
        var last = on_strike ? striker : partner;
        return last is { currently_batting: true } && last.is_on_strike == on_strike ? last : FindAtCrease(on_strike);
    }

    MatchBattingRecord? FindAtCrease(bool on_strike)
    {
        MatchBattingRecord? found = null;
        foreach (var record in batting_score_card)
            if (record.currently_batting && record.is_on_strike == on_strike
                && (found == null || record.batting_position < found.batting_position)) found = record;
        if (on_strike) striker = found;
        else partner = found;
        return found;
    }

    internal MatchBowlingRecord? CurrentBowler()
    {
        if (bowler is not { currently_bowling: true }) bowler = bowling_score_card.Find(record => record.currently_bowling);
        return bowler;
    }

    internal MatchBattingRecord? Batsman(int player_id)
    {
        if (striker?.player_id == player_id) return striker;
        foreach (var record in batting_score_card)
            if (record.player_id == player_id) return record;
        return null;
    }

    internal MatchBowlingRecord? Bowler(int player_id)
    {
        if (bowler?.player_id == player_id) return bowler;
        foreach (var record in bowling_score_card)
            if (record.player_id == player_id) return record;
        return null;
    }
}
