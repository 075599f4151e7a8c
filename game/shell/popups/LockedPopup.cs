namespace Vantrel.Game;

/// <summary>Explains what a locked page is for, which manager level unlocks it, and how to get there.</summary>
sealed class LockedPopup(Feature feature, string name, Icon icon, int opensAt, CurrentUserData manager) : AnnouncementView(
    name.ToUpperInvariant(), Tell(feature, opensAt, manager), Picture(icon), "How to get there")
{
    static string Tell(Feature feature, int opensAt, CurrentUserData manager) =>
        $"{FeatureWords.Of(feature)}\n\n{FeatureWords.UnlockedAt(opensAt)} ".TrimStart()
        + $"You are at level {manager.ManagerLevel}, {Quantity.Of(manager.PointsForNextMrpLevel, "reputation point")} below the next.";

    static Node Picture(Icon icon) => new()
    {
        Children = [Sign(icon, Palette.Blue), new Drawn((canvas, r) => VelvetRope.Draw(canvas, r with { Top = r.MidY }))],
    };
}
