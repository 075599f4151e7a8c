/*
 * Describes a trained skill as a name plus two functions that read its level and its sub-skill
 * from a player, so that callers can treat skills alike. The records hold no player data, and All
 * and Main hand out the same shared instances. Main picks three by the player's classification,
 * and a classification that it doesn't list gets the bowling set.
 */
namespace Vantrel.Game;

/// <summary>One of the six skills that players train, and what a player has of it.</summary>
public sealed record PlayerSkill(string Name, Func<Player, string> Level, Func<Player, int> SubSkill)
{
    static readonly PlayerSkill
        batting_seam = new("Bat v seam", player => player.player_skills.batting_seam, player => player.player_sub_skills.batting_seam),
        batting_spin = new("Bat v spin", player => player.player_skills.batting_spin, player => player.player_sub_skills.batting_spin),
        bowling_main = new("Bowling", player => player.player_skills.bowling_main, player => player.player_sub_skills.bowling_main),
        bowling_variation = new("Variation", player => player.player_skills.bowling_variation, player => player.player_sub_skills.bowling_variation),
        fielding = new("Fielding", player => player.player_skills.fielding, player => player.player_sub_skills.fielding),
        wicket_keeping = new("Keeping", player => player.player_skills.wicket_keeping, player => player.player_sub_skills.wicket_keeping);

    /// <summary>
    /// Must stay below the six fields: static initialisers run in textual order, so above them this
    /// list would hold nulls.
    /// </summary>
    public static readonly IReadOnlyList<PlayerSkill> All = [batting_seam, batting_spin, bowling_main, bowling_variation, fielding, wicket_keeping];

    /// <summary>The three that count most for a player's role.</summary>
    public static PlayerSkill[] Main(Player player) => player.getClassification() switch
    {
        "BATSMAN" => [batting_seam, batting_spin, fielding],
        "WICKET_KEEPER" => [batting_seam, batting_spin, wicket_keeping],
        "ALL_ROUNDER" => [batting_seam, batting_spin, bowling_main],
        _ => [bowling_main, bowling_variation, fielding],
    };
}
