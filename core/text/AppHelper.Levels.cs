/*
 * Turns levels, stars and type texts into the names and colours that pages show. Names come from
 * SkillScale and FormScale; for level colours, SkillScale.Band reduces a level to an index into
 * one of two tables. Some colours carry an alpha pair and others don't, so code that parses or
 * compares them must accept both lengths.
 */
namespace Vantrel.Core;

/// <summary>Names and colours of levels and kinds. Colours are hex texts.</summary>
public static partial class AppHelper
{
    /// <summary>
    /// Indexed by SkillScale.Band, as is manager_colors; both have eight entries, so Band must stay
    /// within 0 to 7.
    /// </summary>
    static readonly string[] skill_colors =
        ["#BBBBBB", "#976926", "#02c002", "#47A4F4", "#19ACBA", "#FF9966", "#FF6633", "#FF3300"];

    static readonly string[] manager_colors =
        ["#BBBBBB", "#976926", "#009900", "#0099FF", "#19ACBAFF", "#FF9966", "#FF6633", "#FF3300"];

    const string red = "#FF0000FF", blue = "#0000FFFF", black = "#000000FF";

    /// <summary>
    /// A level without a name in SkillScale becomes "Titan", where Player.getSkillName gives an
    /// empty text.
    /// </summary>
    public static string getPrimarySkillName(int level) => SkillScale.Name(level) ?? "Titan";

    public static string getSecondarySkillsName(int level) => FormScale.At(level)?.Name ?? "";

    /// <summary>What a manager's level is called: "Level 5" up to there, "Reliable" and the like from 6 on.</summary>
    public static string getManagerLevelName(int manager_level) =>
        manager_level < 6 ? $"Level {manager_level}" : getPrimarySkillName(manager_level);

    public static string getPrimarySkillColor(string level) => skill_colors[SkillScale.Band(SkillScale.Value(level))];

    /// <summary>
    /// A negative level skips Band and takes the second colour, #976926.
    /// </summary>
    public static string getManagerLevelColor(int manager_level) =>
        manager_colors[manager_level < 0 ? 1 : SkillScale.Band(manager_level)];

    public static string getStarColor(float star_value) => star_value < 11 ? "#FFEB04FF" : blue;

    /// <summary>
    /// Case doesn't matter; an empty type shares red with lhb and seam, and an unknown one is
    /// black.
    /// </summary>
    public static string getTypeBgColor(string type) => type.ToLowerInvariant() switch
    {
        "" or "lhb" or "seam" => red,
        "rhb" or "spin" => blue,
        _ => black,
    };

    public static string getNewTypeBgColor(string type) => type.ToLowerInvariant() switch
    {
        "" or "lhb" => "#FF0084FF",
        "rhb" => "#0066B0FF",
        "seam" => "#FFB500FF",
        "spin" => "#005C27FF",
        _ => black,
    };
}
