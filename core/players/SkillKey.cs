namespace Vantrel.Core;

/// <summary>The names of a player's skills in records.</summary>
public static class SkillKey
{
    public const string BattingSeam = "batting_seam", BattingSpin = "batting_spin", BowlingMain = "bowling_main", BowlingVariation = "bowling_variation",
        Fielding = "fielding", Keeping = "wicket_keeper";
}
