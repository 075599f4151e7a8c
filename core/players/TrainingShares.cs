namespace Vantrel.Core;

/// <summary>Which skills each focus of the training improves, and with how many percent of the effort. Servers train by it, and pages tell it.</summary>
public static class TrainingShares
{
    static readonly Dictionary<string, (string Skill, int Percent)[]> all = new(StringComparer.OrdinalIgnoreCase)
    {
        [TrainingType.Batting] = [(SkillKey.BattingSeam, 50), (SkillKey.BattingSpin, 50)],
        [TrainingType.Individual] = [(SkillKey.BattingSeam, 50), (SkillKey.BattingSpin, 50)],
        [TrainingType.BattingSeam] = [(SkillKey.BattingSeam, 70), (SkillKey.BattingSpin, 30)],
        [TrainingType.BattingSpin] = [(SkillKey.BattingSpin, 70), (SkillKey.BattingSeam, 30)],
        [TrainingType.BowlingSeam] = [(SkillKey.BowlingMain, 80), (SkillKey.BowlingVariation, 20)],
        [TrainingType.BowlingSpin] = [(SkillKey.BowlingMain, 80), (SkillKey.BowlingVariation, 20)],
        [TrainingType.BowlingVariation] = [(SkillKey.BowlingMain, 60), (SkillKey.BowlingVariation, 40)],
        [TrainingType.Keeping] = [(SkillKey.Keeping, 100), (SkillKey.Fielding, 100), (SkillKey.BattingSeam, 50), (SkillKey.BattingSpin, 50)],
    };

    /// <summary>None for a focus that isn't known.</summary>
    public static (string Skill, int Percent)[] Of(string focus) => all.GetValueOrDefault(focus) ?? [];
}
