namespace Vantrel.Game;

/// <summary>A list of achievements. If they are read-only, the rows grow to fill the available height.</summary>
public sealed class AchievementList : Column
{
    public AchievementList() => Gap = Space.Medium;

    public IEnumerable<AchievementRow> Rows => Children.OfType<AchievementRow>();

    public void Show(IEnumerable<AchievementProgress> achievements, AchievementUse use)
    {
        DestroyChildren();
        bool isReadOnly = use == AchievementUse.Look;
        foreach (var achievement in achievements)
        {
            var row = Add(new AchievementRow { Name = achievement.Title, Grow = isReadOnly ? 1 : 0 });
            row.Show(achievement, use);
        }
        if (Children.Count == 0)
            Add(new EmptyList("No achievements to work on right now.", sign: Icon.Medal));
    }
}
