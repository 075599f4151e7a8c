namespace Vantrel.Core;

partial class Player
{
    /// <summary>
    /// Copies what a match needs of the player: the data that the engine for matches by orders reads, and those that are shown.
    /// </summary>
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
