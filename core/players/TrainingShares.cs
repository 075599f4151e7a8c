namespace Vantrel.Core;

/// <summary>Which skills each focus of the training improves, and with how many percent of the effort. Servers train by it, and pages tell it.</summary>
public static class TrainingShares
{
    const string BattingSeam = "batting_seam", BattingSpin = "batting_spin", BowlingMain = "bowling_main", BowlingVariation = "bowling_variation";

    static readonly Dictionary<string, (string Skill, int Percent)[]> all = new(StringComparer.OrdinalIgnoreCase)
    {
        ["Batting"] = [(BattingSeam, 50), (BattingSpin, 50)],
        ["Individual Batting"] = [(BattingSeam, 50), (BattingSpin, 50)],
        ["Batting Seam"] = [(BattingSeam, 70), (BattingSpin, 30)],
        ["Batting Spin"] = [(BattingSpin, 70), (BattingSeam, 30)],
        ["Bowling Seam"] = [(BowlingMain, 80), (BowlingVariation, 20)],
        ["Bowling Spin"] = [(BowlingMain, 80), (BowlingVariation, 20)],
        ["Bowling Variation"] = [(BowlingMain, 60), (BowlingVariation, 40)],
        [TrainingType.Keeping] = [("wicket_keeper", 100), ("fielding", 100), (BattingSeam, 50), (BattingSpin, 50)],
    };

    /// <summary>None for a focus that isn't known.</summary>
    public static (string Skill, int Percent)[] Of(string focus) => all.GetValueOrDefault(focus) ?? [];
}
