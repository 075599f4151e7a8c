namespace Vantrel.Server;

/// <summary>
/// Accesses the scout points for a skill. Managers get these points from power-ups. Each point raises the minimum skill
/// of the next player whom the scout finds at home.
/// </summary>
static class ScoutPoints
{
    public static int Of(this ScoutSkillPoints points, Skill skill) => FieldOf(points, skill);

    /// <param name="added">The number of points to add, or a negative number to take some away.</param>
    public static void Add(this ScoutSkillPoints points, Skill skill, int added) => FieldOf(points, skill) += added;

    static ref int FieldOf(ScoutSkillPoints points, Skill skill)
    {
        if (skill == Skill.BattingSeam)
            return ref points.BattingSeam;
        if (skill == Skill.BattingSpin)
            return ref points.BattingSpin;
        if (skill == Skill.BowlingMain)
            return ref points.BowlingMain;
        if (skill == Skill.BowlingVariation)
            return ref points.BowlingVariation;
        if (skill == Skill.Fielding)
            return ref points.Fielding;
        return ref points.WicketKeeping;
    }

    public static int Sum(ScoutSkillPoints points) => Skill.All.Sum(skill => points.Of(skill));
}
