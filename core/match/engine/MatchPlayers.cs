namespace Vantrel.Core;

partial class Player
{
    /// <summary>Copies the player with only the data that a simulated match uses or shows.</summary>
    public Player ForMatch() =>
        new()
        {
            Id = Id,
            Name = Name,
            AssignedShirtNumber = AssignedShirtNumber,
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
            Traits = Traits.ConvertAll(trait => new PlayerTrait
            {
                Type = trait.Type,
                TreeType = trait.TreeType,
                Effects = trait.Effects,
            }),
            PlayerSkills = new() { Fielding = PlayerSkills.Fielding, WicketKeeping = PlayerSkills.WicketKeeping },
        };
}
