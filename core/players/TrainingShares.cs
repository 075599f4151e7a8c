namespace Vantrel.Core;

/// <summary>Which skills each focus of the training improves, and with how many percent of the effort. Servers train by it, and pages tell it.</summary>
public static class TrainingShares
{
    static readonly Dictionary<string, (string Skill, int Percent)[]> all = new(StringComparer.OrdinalIgnoreCase)
    {
        ["Batting"] = [(SkillKey.BattingSeam, 50), (SkillKey.BattingSpin, 50)],
        ["Individual Batting"] = [(SkillKey.BattingSeam, 50), (SkillKey.BattingSpin, 50)],
        ["Batting Seam"] = [(SkillKey.BattingSeam, 70), (SkillKey.BattingSpin, 30)],
        ["Batting Spin"] = [(SkillKey.BattingSpin, 70), (SkillKey.BattingSeam, 30)],
        ["Bowling Seam"] = [(SkillKey.BowlingMain, 80), (SkillKey.BowlingVariation, 20)],
        ["Bowling Spin"] = [(SkillKey.BowlingMain, 80), (SkillKey.BowlingVariation, 20)],
        ["Bowling Variation"] = [(SkillKey.BowlingMain, 60), (SkillKey.BowlingVariation, 40)],
        [TrainingType.Keeping] = [(SkillKey.Keeping, 100), (SkillKey.Fielding, 100), (SkillKey.BattingSeam, 50), (SkillKey.BattingSpin, 50)],
    };

    /// <summary>None for a focus that isn't known.</summary>
    public static (string Skill, int Percent)[] Of(string focus) => all.GetValueOrDefault(focus) ?? [];
}
