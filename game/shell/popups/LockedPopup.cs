namespace Vantrel.Game;

/// <summary>Explains what a locked page is for, which manager level unlocks it, and how to get there.</summary>
sealed class LockedPopup(Feature feature, string name, Icon icon, int opensAt, CurrentUserData manager) : AnnouncementView(
    name.ToUpperInvariant(), FormatMessage(feature, opensAt, manager), Picture(icon), "How to get there")
{
    static string FormatMessage(Feature feature, int opensAt, CurrentUserData manager) =>
        $"{FeatureDescriptions.Of(feature)}\n\n{FeatureDescriptions.UnlockedAt(opensAt)} ".TrimStart()
        + $"You are at level {manager.ManagerLevel}, {Quantity.Of(manager.PointsForNextMrpLevel, "reputation point")} below the next.";

    static Node Picture(Icon icon) => new()
    {
        Children = [CreateMedal(icon, Palette.Blue), new DrawnNode((canvas, r) => VelvetRope.Draw(canvas, r with { Top = r.MidY }))],
    };
}
