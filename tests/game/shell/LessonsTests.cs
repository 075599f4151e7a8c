namespace Vantrel.Game.Tests;

public class LessonsTests
{
    [Fact]
    public void None_counts_as_told_because_of_another()
    {
        var names = typeof(GameManager).Assembly.GetTypes().Where(type => type.Name.EndsWith("Lessons", StringComparison.Ordinal))
            .SelectMany(type => type.GetFields()).Select(field => field.GetValue(null)!)
            .SelectMany(field => field is Array several ? several.Cast<object>() : [field]).Where(field => field is not string)
            .Select(lesson => (string)lesson.GetType().GetProperty("Told")!.GetValue(lesson)!);
        Assert.Equal([], names.Where(name => name != "").CountBy(name => name).Where(name => name.Value > 1));
    }
}
