namespace Vantrel.Core;

partial class Player
{
    /// <summary>
    /// As he is on the day of a match, with no more than it needs: what the engine reads of a player who plays by orders, and
    /// what is seen of him.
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
