namespace Vantrel.Server;

/// <summary>The character of a computer manager, which never changes.</summary>
enum Temper { Warm, Dry, Proud, Eager }

static class Tempers
{
    /// <summary>The number of levels by which others may be below a proud manager who still takes an interest in them.</summary>
    const int Condescension = 3;

    public static Temper Of(Manager manager) => (Temper)(manager.Id % 4);

    /// <summary>Whether a computer manager takes an interest in another manager. Only proud ones are particular.</summary>
    public static bool Likes(Manager manager, Manager other) =>
        Of(manager) != Temper.Proud || Reputations.LevelOf(other) + Condescension >= Reputations.LevelOf(manager);
}
