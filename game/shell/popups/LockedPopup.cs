namespace Vantrel.Game;

/// <summary>Explains what a locked page is for, which manager level unlocks it, and how to reach that level.</summary>
sealed class LockedPopup(Feature feature, string name, Icon icon, int unlockLevel, CurrentUserData manager)
    : AnnouncementView(
        name.ToUpperInvariant(),
        FormatMessage(feature, unlockLevel, manager),
        Picture(icon),
        "How to get there"
    )
{
    static string FormatMessage(Feature feature, int unlockLevel, CurrentUserData manager) =>
        $"{FeatureDescriptions.Of(feature)}\n\n{FeatureDescriptions.UnlockedAt(unlockLevel)} ".TrimStart()
        + $"You're at level {manager.ManagerLevel}, {Quantity.Of(manager.PointsToNextLevel, "reputation point")} short of the next.";

    static Node Picture(Icon icon) =>
        new()
        {
            Children =
            [
                CreateMedal(icon, Palette.Blue),
                new DrawnNode((canvas, r) => VelvetRope.Draw(canvas, r with { Top = r.MidY })),
            ],
        };
}
