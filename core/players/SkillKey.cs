namespace Vantrel.Core;

/// <summary>How records call the skills of a player.</summary>
public static class SkillKey
{
    public const string BattingSeam = "batting_seam", BattingSpin = "batting_spin", BowlingMain = "bowling_main", BowlingVariation = "bowling_variation",
        Fielding = "fielding", Keeping = "wicket_keeper";
}
