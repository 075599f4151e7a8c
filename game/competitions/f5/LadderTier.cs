namespace Vantrel.Game;

/// <summary>The tiers of the ladder lie in six groups, from "ladder_group_1" to "ladder_group_6", each with a badge of its own.</summary>
static class LadderTier
{
    static readonly string[] groups = ["Iron", "Bronze", "Silver", "Gold", "Emerald", "Amethyst"];

    public static int Group(string group_position) =>
        int.TryParse(group_position.AsSpan(group_position.LastIndexOf('_') + 1), out int group) ? Math.Clamp(group, 1, groups.Length) : 1;

    /// <summary>"Gold II".</summary>
    public static string Name(string group_position, string tier_name) => $"{groups[Group(group_position) - 1]} {tier_name}".TrimEnd();

    public static void DrawBadge(SKCanvas canvas, SKRect r, string group_position, string tier_name) =>
        LevelBadge.Draw(canvas, r.MidX, r.MidY, r.Height * 1.14f, Group(group_position), tier_name);
}
