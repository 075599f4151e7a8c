/*
 * Pairs a label with a function that orders players, so a page can list the choices and apply one
 * without knowing what it compares. Name and age sort upwards; the sorts made with By put the
 * highest value first. Each returns a lazy LINQ query: the given list isn't reordered, and is read
 * only on enumeration.
 */
namespace Vantrel.Game;

/// <summary>A way to order a squad. Players who are equal in it keep their order.</summary>
sealed record PlayerSort(string Label, Func<IEnumerable<Player>, IEnumerable<Player>> Sort)
{
    /// <summary>
    /// These must stay above Choices: static fields are initialised in textual order, and Choices
    /// would otherwise take null for SkillIndex.
    /// </summary>
    public static readonly PlayerSort
        SkillIndex = By("Skill Index", player => player.skill_index),
        BattingStars = By("Batting stars", player => player.batting_stars),
        BowlingStars = By("Bowling stars", player => player.bowling_stars);

    /// <summary>The ways that managers can choose.</summary>
    public static readonly IReadOnlyList<PlayerSort> Choices =
    [
        new("Name", players => players.OrderBy(player => player.name, StringComparer.OrdinalIgnoreCase)),
        new("Age", players => players.OrderBy(player => player.age)),
        SkillIndex,
        By("Form", player => player.getFormValue()),
        By("Fitness", player => player.getFitnessValue()),
        By("Experience", player => player.getExperienceValue()),
        By("Fielding", player => player.player_skills.getFieldingValue()),
        By("Wicket Keeping", player => player.player_skills.getWicketKeepingValue()),
        By("Batting vs Seam", player => player.player_skills.getBattingSeamValue()),
        By("Batting vs Spin", player => player.player_skills.getBattingSpinValue()),
        By("Bowling Main", player => player.player_skills.getBowlingMainValue()),
        By("Bowling Variation", player => player.player_skills.getBowlingVariationValue()),
    ];

    /// <summary>
    /// Equal values are decided by skill index: fitness 80, 80, 90 with skill 500, 700, 300 gives
    /// the third player, the second, then the first.
    /// </summary>
    static PlayerSort By(string label, Func<Player, float> value) =>
        new(label, players => players.OrderByDescending(value).ThenByDescending(player => player.skill_index));
}
