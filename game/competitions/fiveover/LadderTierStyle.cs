namespace Vantrel.Game;

/// <summary>
/// Names and badges of the ladder's tiers. The tiers are divided into six groups, from "ladder_group_1" to
/// "ladder_group_6".
/// </summary>
static class LadderTierStyle
{
    static readonly string[] groups = ["Iron", "Bronze", "Silver", "Gold", "Emerald", "Amethyst"];

    public static int Group(string groupPosition) =>
        int.TryParse(groupPosition.AsSpan(groupPosition.LastIndexOf('_') + 1), out int group)
            ? Math.Clamp(group, 1, groups.Length)
            : 1;

    public static string GroupName(string groupPosition) => groups[Group(groupPosition) - 1];

    /// <summary>Returns the group and the tier, such as "Gold II".</summary>
    public static string Name(string groupPosition, string tierName) =>
        $"{GroupName(groupPosition)} {tierName}".TrimEnd();

    public static void DrawBadge(SKCanvas canvas, SKRect r, string groupPosition, string tierName) =>
        LevelBadge.Draw(canvas, r.MidX, r.MidY, r.Height * 1.14f, Group(groupPosition), tierName);
}
