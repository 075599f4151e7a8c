/*
 * Builds a match that is ready to start, for tests that need full squads. Create fills both teams,
 * gives the opponent its batting order and its bowling plan, initializes the match and then
 * selects the manager's eleven.
 */
namespace Vantrel.Core.Tests;

/// <summary>Two sides of eleven: the manager's players are 1 to 11, the opponent's 101 to 111.</summary>
static class MatchFixture
{
    /// <summary>
    /// The matches share this one Dice object, so a test must not count on particular draws from
    /// it.
    /// </summary>
    public static readonly MatchContext Context = new() { Dice = new Dice(1), Clock = TimeProvider.System };

    static readonly string[] styles = ["Right-arm fast", "Off break", "Left-arm medium", "Leg break googly"];

    /// <param name="plan">Who bowls the opponent's overs.</param>
    public static Match Create(params int[] plan)
    {
        var match = new Match
        {
            home_team_id = 1, home_team_name = "Home", home_team_players = Squad(1),
            away_team_id = 2, away_team_name = "Away", away_team_players = Squad(101),
        };
        // The opponent bats in the order 101 to 106; the plan gives over 1 to its first ID, over 2
        // to its second.
        for (int i = 0; i < 6; i++) match.away_team_match_order.batting_positions.Add(BattingPosition.create(i + 1, 101 + i));
        for (int i = 0; i < plan.Length; i++)
            match.away_team_match_order.bowling_positions.Add(BowlingPosition.create(i + 1, plan[i], null));
        match.initializeLocalsimulationMatch(Context);
        match.playing_xi_ids = match.getHomeTeamPlayerIdsSortedBySkillIndexForPlayingXiSelection();
        return match;
    }

    /// <summary>
    /// Batting falls and bowling rises by half a star per player: the first has 10 and 3, the
    /// eleventh 5 and 8. Styles repeat after four players.
    /// </summary>
    static List<Player> Squad(int first_id) =>
        [.. Enumerable.Range(0, 11).Select(i => new Player
        {
            id = first_id + i,
            name = $"Ann Player{first_id + i}",
            skill_index = 100 - i,
            batting_stars = 10 - i * 0.5f,
            batting_vs_seam_stars = 9 - i * 0.5f,
            batting_vs_spin_stars = 8 - i * 0.5f,
            bowling_stars = 3 + i * 0.5f,
            batting_style = i % 2 == 0 ? "Right-hand" : "Left-hand",
            bowling_style = styles[i % styles.Length],
        })];
}
