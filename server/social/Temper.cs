namespace Vantrel.Server;

/// <summary>How a computer manager meets others. He stays as he is.</summary>
enum Temper { Warm, Dry, Proud, Eager }

static class Tempers
{
    /// <summary>By how many levels a proud manager looks down on somebody and still knows him.</summary>
    const int Condescension = 3;

    public static Temper Of(Manager manager) => (Temper)(manager.Id % 4);

    /// <summary>Whether he has any interest in somebody. Only the proud choose.</summary>
    public static bool Likes(Manager manager, Manager other) =>
        Of(manager) != Temper.Proud || Reputations.LevelOf(other) + Condescension >= Reputations.LevelOf(manager);
}
