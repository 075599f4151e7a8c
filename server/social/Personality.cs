namespace Vantrel.Server;

/// <summary>The character of a computer manager, which never changes.</summary>
enum Personality
{
    Warm,
    Dry,
    Proud,
    Eager,
}

static class Personalities
{
    /// <summary>Proud managers ignore others who are more than this many levels below them.</summary>
    const int MaxLevelsBelow = 3;

    const int PersonalityCount = 4;

    public static Personality Of(Manager manager) => (Personality)(manager.Id % PersonalityCount);

    /// <summary>
    /// Whether a computer manager takes an interest in another manager. Only proud ones care about the other's level.
    /// </summary>
    public static bool Likes(Manager manager, Manager other)
    {
        if (Of(manager) != Personality.Proud)
            return true;
        int levelsBelow = Reputations.LevelOf(manager) - Reputations.LevelOf(other);
        return levelsBelow <= MaxLevelsBelow;
    }
}
