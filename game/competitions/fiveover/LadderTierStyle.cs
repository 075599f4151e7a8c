namespace Vantrel.Game;

/// <summary>
/// Names and badges of the ladder's tiers. The tiers are divided into six groups, from "ladder_group_1" to
/// "ladder_group_6".
/// </summary>
static class LadderTierStyle
{
    static readonly string[] groupNames = ["Iron", "Bronze", "Silver", "Gold", "Emerald", "Amethyst"];

    /// <param name="number">The number of the group, from 1 to 6.</param>
    public static string GetGroup(int number) => $"ladder_group_{number}";

    /// <summary>Returns the number at the end of the group, from 1 to 6.</summary>
    static int GetGroupNumber(string group)
    {
        var lastPart = group.AsSpan(group.LastIndexOf('_') + 1);
        return int.TryParse(lastPart, out int number) ? Math.Clamp(number, 1, groupNames.Length) : 1;
    }

    public static string GetGroupName(string group) => groupNames[GetGroupNumber(group) - 1];

    /// <summary>Returns the group and the tier, such as "Gold II".</summary>
    public static string GetName(string group, string tierName) => $"{GetGroupName(group)} {tierName}".TrimEnd();

    public static void DrawBadge(SKCanvas canvas, SKRect r, string group, string tierName) =>
        LevelBadge.Draw(canvas, r.MidX, r.MidY, r.Height * 1.14f, GetGroupNumber(group), tierName);
}
