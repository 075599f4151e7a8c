namespace Vantrel.Bench;

/// <summary>Two clubs whose squads are alike, but for the stars that the home side may be ahead.</summary>
sealed class Clubs(float advantage)
{
    const float Stars = 12;

    // how far each man of the eleven is behind the best, with the bat and with the ball
    static readonly float[] batting = [0, 0, 0, 0, 0.5f, 1, 3, 5, 6, 7, 8];
    static readonly float[] bowling = [9, 9, 8, 8, 9, 2, 1, 0.5f, 0, 0, 0];

    readonly List<Player> home = Squad(1, Stars + advantage), away = Squad(101, Stars);

    public Match NewMatch() => new()
    {
        home_team_id = 1, home_team_name = "Home", home_team_players = home, home_team_match_order = Order(home),
        away_team_id = 2, away_team_name = "Away", away_team_players = away, away_team_match_order = Order(away),
        total_overs = 20, max_number_of_players = 11, max_number_of_wickets = 10,
    };

    static List<Player> Squad(int first_id, float stars) =>
        [.. Enumerable.Range(0, 11).Select(i => new Player
        {
            id = first_id + i,
            name = $"Player {first_id + i}",
            skill_index = 100 - i,
            batting_stars = stars - batting[i],
            batting_vs_seam_stars = stars - batting[i],
            batting_vs_spin_stars = stars - batting[i],
            bowling_stars = stars - bowling[i],
            batting_style = i % 3 == 0 ? "Left-hand" : "Right-hand",
            bowling_style = i % 2 == 0 ? "Right-arm fast" : "Off break",
            player_skills = new() { fielding = Player.getSkillName(10), wicket_keeping = Player.getSkillName(15) },
        })];

    /// <summary>The last five men of the eleven bowl four overs each.</summary>
    static MatchOrder Order(List<Player> players) => new()
    {
        batting_positions = [.. players.Select((player, i) => BattingPosition.create(i + 1, player.id))],
        bowling_positions = [.. Enumerable.Range(0, 20).Select(i => BowlingPosition.create(i + 1, players[10 - i % 5].id, null))],
        captain_id = players[0].id,
        wicket_keeper_id = players[4].id,
        powerplay_over = 1,
    };
}
