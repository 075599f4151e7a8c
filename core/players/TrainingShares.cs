namespace Vantrel.Core;

/// <summary>
/// The skills that each training focus improves, and the percentage of the effort that goes into each skill. The server
/// trains players by these figures, and pages show them.
/// </summary>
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
        [TrainingType.Keeping] =
        [
            (SkillKey.Keeping, 100),
            (SkillKey.Fielding, 100),
            (SkillKey.BattingSeam, 50),
            (SkillKey.BattingSpin, 50),
        ],
    };

    /// <summary>Returns an empty array for an unknown focus.</summary>
    public static (string Skill, int Percent)[] Of(string focus) => all.GetValueOrDefault(focus) ?? [];
}
