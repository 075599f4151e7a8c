/*
 * Holds a player's six primary skills as level names and turns them into numbers, percentages and
 * colours; beside them stand the finer sub-skill steps and the icons for them. The names are the
 * source: each conversion starts from a name and goes through SkillScale, Player or AppHelper. The
 * numeric fields are only a copy, which the percentages and colours neither read nor write. After
 * changing a name, call its value operation before reading the field.
 */
namespace Vantrel.Core;

/// <summary>The six primary skills by the names of their levels, empty where the server withholds them.</summary>
public sealed class PlayerSkills
{
    public string fielding = "";
    public string wicket_keeping = "";
    public string batting_seam = "";
    public string batting_spin = "";
    public string bowling_main = "";
    public string bowling_variation = "";

    /// <summary>The levels as the server sent them, or as the operations below last found them.</summary>
    public int fielding_value = -1, wicket_keeping_value = -1, batting_seam_value = -1, batting_spin_value = -1,
        bowling_main_value = -1, bowling_variation_value = -1;

    /// <summary>
    /// Looks the name up anew at each call and stores the result before returning it, so even a
    /// mere read replaces the level that the server sent.
    /// </summary>
    public int getFieldingValue() => fielding_value = SkillScale.Value(fielding);
    public int getWicketKeepingValue() => wicket_keeping_value = SkillScale.Value(wicket_keeping);
    public int getBattingSeamValue() => batting_seam_value = SkillScale.Value(batting_seam);
    public int getBattingSpinValue() => batting_spin_value = SkillScale.Value(batting_spin);
    public int getBowlingMainValue() => bowling_main_value = SkillScale.Value(bowling_main);
    public int getBowlingVariationValue() => bowling_variation_value = SkillScale.Value(bowling_variation);

    /// <summary>
    /// Worked out from the name, so it is right even while fielding_value is still -1.
    /// </summary>
    public int getFieldingPercentage() => Player.getPrimarySkillPercentage(fielding);
    public int getWicketKeepingPercentage() => Player.getPrimarySkillPercentage(wicket_keeping);
    public int getBattingSeamPercentage() => Player.getPrimarySkillPercentage(batting_seam);
    public int getBattingSpinPercentage() => Player.getPrimarySkillPercentage(batting_spin);
    public int getBowlingMainPercentage() => Player.getPrimarySkillPercentage(bowling_main);
    public int getBowlingVariationPercentage() => Player.getPrimarySkillPercentage(bowling_variation);

    public string getFieldingColor() => AppHelper.getPrimarySkillColor(fielding);
    public string getWicketKeepingColor() => AppHelper.getPrimarySkillColor(wicket_keeping);
    public string getBattingSeamColor() => AppHelper.getPrimarySkillColor(batting_seam);
    public string getBattingSpinColor() => AppHelper.getPrimarySkillColor(batting_spin);
    public string getBowlingMainColor() => AppHelper.getPrimarySkillColor(bowling_main);
    public string getBowlingVariationColor() => AppHelper.getPrimarySkillColor(bowling_variation);
}

/// <summary>Finer steps inside a skill's level: 1 to 3 when shown, 0 for none, -1 locked, -99 not sent.</summary>
public sealed class PlayerSubSkills
{
    public int fielding = -99, wicket_keeping = -99, batting_seam = -99, batting_spin = -99, bowling_main = -99,
        bowling_variation = -99, experience = -99, form = -99, fitness = -99;

    /// <summary>
    /// The picture's number is one above the step: 1 gives level_2 and 3 gives level_4. A locked
    /// step has an icon only once the tutorial is completed; before that, and for 0, -99 or
    /// anything above 3, the path is empty, so callers must be ready to show no icon.
    /// </summary>
    public static string getSubSkillLevelIconPath(int sub_skill_level, bool has_completed_tutorial) =>
        sub_skill_level switch
        {
            >= 1 and <= 3 => $"Sprites/SubSkillLevelIndicator/level_{sub_skill_level + 1}",
            -1 when has_completed_tutorial => "Sprites/SubSkillLevelIndicator/locked",
            _ => "",
        };
}
