namespace Vantrel.Server;

/// <summary>The character of a computer manager, which never changes.</summary>
enum Personality { Warm, Dry, Proud, Eager }

static class Personalities
{
    /// <summary>The number of levels by which others may be below a proud manager who still takes an interest in them.</summary>
    const int Condescension = 3;

    public static Personality Of(Manager manager) => (Personality)(manager.Id % 4);

    /// <summary>Whether a computer manager takes an interest in another manager. Only proud ones are particular.</summary>
    public static bool Likes(Manager manager, Manager other) =>
        Of(manager) != Personality.Proud || Reputations.LevelOf(other) + Condescension >= Reputations.LevelOf(manager);
}
