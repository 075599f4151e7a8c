namespace Vantrel.Game;

/// <summary>Explains what a locked page is for, which manager level unlocks it, and how to reach that level.</summary>
sealed class LockedPopup(Feature feature, string name, Icon icon, int unlockLevel, CurrentUserData manager)
    : AnnouncementView(
        name.ToUpperInvariant(),
        FormatMessage(feature, unlockLevel, manager),
        CreatePicture(icon),
        "How to get there"
    )
{
    static string FormatMessage(Feature feature, int unlockLevel, CurrentUserData manager)
    {
        // not every feature has a description
        string description = $"{FeatureDescriptions.Of(feature)}\n\n".TrimStart();
        string requirement = FeatureDescriptions.UnlockedAt(unlockLevel);
        string missingPoints = Quantity.Of(manager.PointsToNextLevel, "reputation point");
        return $"{description}{requirement} You're at level {manager.ManagerLevel}, {missingPoints} short of the next.";
    }

    static Node CreatePicture(Icon icon) =>
        new()
        {
            Children =
            [
                CreateMedal(icon, Palette.Blue),
                new DrawnNode((canvas, r) => VelvetRope.Draw(canvas, r with { Top = r.MidY })),
            ],
        };
}
