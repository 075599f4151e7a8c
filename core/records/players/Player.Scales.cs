/*
 * Thin static lookups that turn a level's name or index into values, labels and colours by asking
 * SkillScale for primary skills and FormScale for form and fitness; nothing is stored here.
 */
namespace Vantrel.Core;

/// <summary>The players' scales by the names that the game's pages use.</summary>
public sealed partial class Player
{
    public static int getPrimarySkillValue(string level) => SkillScale.Value(level);

    /// <summary>
    /// Each level is worth 5 percent, so value 7 gives 35 and value 20 gives 100.
    /// </summary>
    public static int getPrimarySkillPercentage(string level) => 5 * SkillScale.Value(level);

    public static string getSkillName(int level_value) => SkillScale.Name(level_value) ?? "";

    public static int getSecondarySkillsValue(string level) => FormScale.Value(level);

    /// <summary>
    /// An index that FormScale doesn't hold becomes "Superb", while AppHelper's operation of the
    /// same name gives an empty text.
    /// </summary>
    public static string getSecondarySkillsName(int index) => FormScale.At(index)?.Name ?? "Superb";

    public static string getFormEffectValue(int index) => FormScale.At(index)?.FormEffect ?? "";

    public static string getFitnessEffectValue(int index) => FormScale.At(index)?.FitnessEffect ?? "";

    /// <summary>
    /// The value goes to At without adding 1, so the name is the next level's only where Value runs
    /// one ahead of At's index.
    /// </summary>
    public static string getNextFitnessSkillsName(string current_level) =>
        FormScale.At(FormScale.Value(current_level))?.Name ?? "";

    public static string getSecondarySkillColor(string level) => FormScale.Of(level).Color;

    public static string getSecondarySkillColorForGym(string level) => FormScale.Of(level).GymColor;

    public static string getSecondarySkillColorForGymFitness(string level) => FormScale.Of(level).GymFitnessColor;
}
