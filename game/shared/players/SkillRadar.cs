namespace Vantrel.Game;

/// <summary>
/// A player's six skills in a radar chart: batting at the top, bowling at the bottom, fielding and keeping at the
/// sides. Pressing a skill explains its scale.
/// </summary>
public sealed class SkillRadar : Node
{
    /// <summary>The skills at the corners, clockwise from the upper left.</summary>
    public static readonly IReadOnlyList<PlayerSkill> CornerSkills =
    [
        PlayerSkill.BattingSeam,
        PlayerSkill.BattingSpin,
        PlayerSkill.Fielding,
        PlayerSkill.BowlingVariation,
        PlayerSkill.BowlingMain,
        PlayerSkill.WicketKeeping,
    ];

    readonly LevelBar[] corners = [.. CornerSkills.Select(_ => new LevelBar(bare: true))];
    readonly RadarChart chart;

    public SkillRadar() => chart = Add(new RadarChart([Palette.Cyan], corners));

    public void Show(Player player)
    {
        foreach (var (corner, skill) in corners.Zip(CornerSkills))
            corner.Show(skill, player);
        chart.Show(0, GetValues(player));
    }

    /// <summary>Returns the player's levels in the order of the corners, from 0 to 1.</summary>
    public static IEnumerable<float> GetValues(Player player) =>
        CornerSkills.Select(skill => (float)SkillScale.LevelNumberOf(skill.Level(player)) / SkillScale.Max);
}
