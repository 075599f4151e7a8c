namespace Vantrel.Server;

/// <summary>
/// Accesses scout points by skill. They come from power-ups. Each point raises the minimum skill of the next player whom the scout finds at home.
/// </summary>
static class ScoutPoints
{
    public static ref int Of(this GachaSkillPointRewards points, Skill skill)
    {
        if (skill == Skill.BattingSeam) return ref points.BattingSeam;
        if (skill == Skill.BattingSpin) return ref points.BattingSpin;
        if (skill == Skill.BowlingMain) return ref points.BowlingMain;
        if (skill == Skill.BowlingVariation) return ref points.BowlingVariation;
        if (skill == Skill.Fielding) return ref points.Fielding;
        return ref points.WicketKeeper;
    }

    public static int Sum(GachaSkillPointRewards points) => Skill.All.Sum(skill => points.Of(skill));
}
