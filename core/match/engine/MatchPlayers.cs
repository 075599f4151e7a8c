namespace Vantrel.Core;

partial class Player
{
    /// <summary>Copies the player with only the data that a simulated match uses or shows.</summary>
    public Player CopyForMatch() =>
        new()
        {
            Id = Id,
            Name = Name,
            Age = Age,
            CountryId = CountryId,
            AssignedShirtNumber = AssignedShirtNumber,
            BattingStyle = BattingStyle,
            BowlingStyle = BowlingStyle,
            SkillIndex = SkillIndex,
            BattingStars = Rounding.ToHundredths(BattingStars),
            BattingVsSeamStars = Rounding.ToHundredths(BattingVsSeamStars),
            BattingVsSpinStars = Rounding.ToHundredths(BattingVsSpinStars),
            BowlingStars = Rounding.ToHundredths(BowlingStars),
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
