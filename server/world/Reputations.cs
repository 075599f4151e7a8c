namespace Vantrel.Server;

/// <summary>The points that managers earn, and the levels that these bring them to.</summary>
sealed class Reputations(World world)
{
    /// <summary>The points from which on a manager has the level after the place in this list: level 1, 2, 3 and so on.</summary>
    static readonly int[] levels =
    [
        0, 60, 150, 300, 500, 800, 1200, 1700, 2300, 3000, 4000, 5500, 7500, 10_000, 13_000, 17_000, 22_000, 28_000, 35_000, 45_000,
    ];

    public static int LevelOf(Manager manager) => levels.Count(points => points <= manager.Reputation);

    /// <summary>Points to the next level; 0 on the highest.</summary>
    public static int Missing(Manager manager) =>
        LevelOf(manager) is var level && level < levels.Length ? levels[level] - manager.Reputation : 0;

    /// <summary>How much of the way from level to level he has gone, in percent.</summary>
    public static int Progress(Manager manager)
    {
        int level = LevelOf(manager);
        return level == levels.Length ? 100 : 100 * (manager.Reputation - levels[level - 1]) / (levels[level] - levels[level - 1]);
    }

    public void Earn(Manager manager, int points)
    {
        if (manager.IsComputer) return;
        int before = LevelOf(manager);
        world.Managers.Change(manager).Reputation += points;
        for (int level = before + 1; level <= LevelOf(manager); level++) world.Popups.Add(manager, Popups.LevelUp, level);
    }
}
