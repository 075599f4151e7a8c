namespace Vantrel.Core;

partial class Player
{
    /// <summary>Copies the player with only the data that a simulated match uses or shows.</summary>
    public Player ForMatch() => new()
    {
        Id = Id,
        Name = Name,
        JerseyNumber = JerseyNumber,
        BattingStyle = BattingStyle,
        BowlingStyle = BowlingStyle,
        SkillIndex = SkillIndex,
        BattingStars = Rounding.Hundredths(BattingStars),
        BattingVsSeamStars = Rounding.Hundredths(BattingVsSeamStars),
        BattingVsSpinStars = Rounding.Hundredths(BattingVsSpinStars),
        BowlingStars = Rounding.Hundredths(BowlingStars),
        FormBoostPercentage = FormBoostPercentage,
        FitnessBatBoostPercentage = FitnessBatBoostPercentage,
        FitnessBowlBoostPercentage = FitnessBowlBoostPercentage,
        TeamBoost = TeamBoost,
        PlayerCharacteristics =
            PlayerCharacteristics.ConvertAll(
                trait => new SkillCharacteristics { Type = trait.Type, TreeType = trait.TreeType, SubDescription = trait.SubDescription }),
        PlayerSkills = new() { Fielding = PlayerSkills.Fielding, WicketKeeping = PlayerSkills.WicketKeeping },
    };
}
