/*
 * Supplies the keys that TrainingShares pairs with percentages; changing a value breaks the match
 * with records that use the old one.
 */
namespace Vantrel.Core;

/// <summary>The names of a player's skills in records.</summary>
public static class SkillKey
{
    public const string BattingSeam = "batting_seam";
    public const string BattingSpin = "batting_spin";
    public const string BowlingMain = "bowling_main";
    public const string BowlingVariation = "bowling_variation";
    public const string Fielding = "fielding";
    public const string Keeping = "wicket_keeper";
}
