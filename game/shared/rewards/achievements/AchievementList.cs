namespace Vantrel.Game;

/// <summary>A list of achievements. If they are read-only, the rows grow to fill the available height.</summary>
public sealed class AchievementList : Column
{
    public AchievementList() => Gap = Space.Medium;

    public IEnumerable<AchievementRow> Rows => Children.OfType<AchievementRow>();

    public void Show(IEnumerable<AchievementProgress> achievements, AchievementUse use)
    {
        DestroyChildren();
        foreach (var achievement in achievements)
            Add(new AchievementRow { Name = achievement.Title, Grow = use == AchievementUse.Look ? 1 : 0 })
                .Show(achievement, use);
        if (Children.Count == 0)
            Add(new EmptyList("No achievements to work on right now.", sign: Icon.Medal));
    }
}
