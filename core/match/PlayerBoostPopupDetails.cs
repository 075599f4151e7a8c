/*
 * Gathers the figures, boosts and traits that explain the current strength of one batsman or
 * bowler. Each of the two factory methods reads the player's record, the current innings and the
 * match's events, and fills only the fields that suit the role; the others keep their empty
 * defaults. A batsman's team boost and traits are searched for backwards through the events,
 * whereas a bowler's come from the latest event alone.
 */
namespace Vantrel.Core;

/// <summary>What makes a player as strong as he is at this moment of a match. Boosts are percentages, and 0 for none.</summary>
public sealed class PlayerBoostPopupDetails
{
    /// <summary>
    /// The trait limits keep the first entries of an event's list, so its order decides which ones
    /// are shown.
    /// </summary>
    const int MatchBoost = 10, MostBattingTraits = 3, MostBowlingTraits = 5;

    public string name = "";

    /// <summary>A batsman's runs and balls; what a bowler has conceded for how many wickets.</summary>
    public string runs = "";

    /// <summary>With all that is lent to him.</summary>
    public float stars;
    public List<SkillSubDescription> characteristics = [];
    public int team_boost_percentage;
    /// <summary>
    /// Set only for a bowler, like the left-right boost, overs and economy.
    /// </summary>
    public int new_ball;
    public int pitch_boost;
    public int match_boost;

    /// <summary>Empty while there is no powerplay.</summary>
    public string power_play = "";

    /// <summary>In stars.</summary>
    public int elixer_boost;
    public int form_boost;
    public int fitness_boost;
    public int left_right_combo_boost;
    /// <summary>
    /// Set only for a batsman, like the sixes.
    /// </summary>
    public int fours;
    public int sixes;
    public string strike_rate = "";
    public string overs = "";
    public string economy = "";

    /// <summary>Empty for a bowler.</summary>
    public List<int> runs_scored_per_field_segment_used = [];

    /// <summary>
    /// Must be given a batsman of the current innings, because the captain, powerplay and home side
    /// are taken from it. The team boost is the last positive one of this innings: after 5 percent,
    /// later events with 0 or none still give 5. The list of field segments is the record's own, so
    /// changing it here changes the record.
    /// </summary>
    public static PlayerBoostPopupDetails OfBatsman(MatchViewPage page, MatchBattingRecord batsman)
    {
        var match = page.match;
        var innings = match.getCurrentInnings();
        return new()
        {
            name = batsman.displayName(innings.captain_id, innings.wicket_keeper_id),
            runs = $"{batsman.runs_scored} ({batsman.balls_faced})",
            stars = batsman.bat_power,
            fours = batsman.fours,
            sixes = batsman.sixes,
            strike_rate = AppHelper.calculateStrikeRate(batsman.runs_scored, batsman.balls_faced),
            runs_scored_per_field_segment_used = batsman.runs_scored_per_field_segment,
            form_boost = batsman.form_boost,
            fitness_boost = batsman.fitness_boost,
            pitch_boost = batsman.batting_pitch_boost,
            elixer_boost = batsman.elixer_boost,
            power_play = innings.powerplay_start ? "+1 star" : "",
            match_boost = BoostOf(page, home: innings.is_home_team),
            // it holds until it is told otherwise
            team_boost_percentage = match.events
                .FindLast(step => step.inning == innings.number && step.team_boost is { batting.boost_percentage: > 0 })?.team_boost!.batting.boost_percentage ?? 0,
            characteristics = [.. BattingTraits(match.events, batsman.player_id).Take(MostBattingTraits)],
        };
    }

    /// <summary>
    /// The bowler belongs to the side that isn't batting, hence the negated home flag. The
    /// left-right effect changes sign, so 5 in the event becomes -5 here, and a negative team boost
    /// counts as 0. Traits appear only if this bowler bowled the latest ball.
    /// </summary>
    public static PlayerBoostPopupDetails OfBowler(MatchViewPage page, MatchBowlingRecord bowler)
    {
        var match = page.match;
        var innings = match.getCurrentInnings();
        // Null before the first event; the boosts read from it are then 0 and the traits empty.
        var latest = match.events.LastOrDefault();
        return new()
        {
            name = bowler.player_name,
            runs = $"{bowler.runs_conceded}/{bowler.wickets}",
            stars = bowler.ball_power,
            strike_rate = AppHelper.calculateBowlerStrikeRate(bowler.balls_bowled, bowler.wickets),
            overs = AppHelper.oversFromBalls(bowler.balls_bowled),
            economy = AppHelper.calculateEconomy(bowler.balls_bowled, bowler.runs_conceded),
            form_boost = bowler.form_boost,
            fitness_boost = bowler.fitness_boost,
            pitch_boost = bowler.bowling_pitch_boost,
            new_ball = innings.getNewBallAdvantage(bowler.bowler_type, match.is_f5_captain_mode_match),
            match_boost = BoostOf(page, home: !innings.is_home_team),
            left_right_combo_boost = -(latest?.left_right_effect ?? 0),
            team_boost_percentage = Math.Max(0, latest?.team_boost?.bowling.boost_percentage ?? 0),
            characteristics = latest?.bowler_id == bowler.player_id ? [.. (latest.player_characteristics?.bowling ?? []).Take(MostBowlingTraits)] : [],
        };
    }

    /// <summary>
    /// Only the sign of the page's value matters: 3 gives 10, and 0 or less gives 0.
    /// </summary>
    static int BoostOf(MatchViewPage page, bool home) => (home ? page.home_team_match_boost : page.away_team_match_boost) > 0 ? MatchBoost : 0;

    /// <summary>Those of his latest ball; when somebody has just got out, only that ball counts.</summary>
    static List<SkillSubDescription> BattingTraits(List<MatchEvent> events, int batsman_id)
    {
        // After a wicket the search sees that single event, so the batsman who stays in gets an
        // empty list even if earlier balls had traits for him. Otherwise balls without batting
        // traits are skipped, and his last ones remain.
        var told = events is [.., { event_type: "out" } wicket] ? [wicket] : events;
        return told.FindLast(step => step.batsman_id == batsman_id && step.player_characteristics is { batting.Count: > 0 })?.player_characteristics!.batting ?? [];
    }
}
