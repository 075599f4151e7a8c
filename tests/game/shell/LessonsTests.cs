using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class LessonsTests
{
    [Fact]
    public void Every_lesson_has_a_unique_name()
    {
        var names = typeof(GameManager)
            .Assembly.GetTypes()
            .Where(type => type.Name.EndsWith("Lessons", StringComparison.Ordinal))
            .SelectMany(type => type.GetFields())
            .Select(field => field.GetValue(null)!)
            .SelectMany(field => field is Array several ? several.Cast<object>() : [field])
            .Where(field => field is not string)
            .Select(lesson => (string)lesson.GetType().GetProperty("Key")!.GetValue(lesson)!);
        Assert.Equal([], names.Where(name => name != "").CountBy(name => name).Where(name => name.Value > 1));
    }

    [Theory]
    [InlineData(6, true)]
    [InlineData(16, false)]
    public void Experienced_managers_see_lessons_on_a_new_machine_only_on_request(int level, bool isNew)
    {
        const string First = "The youth scout is a great way";
        var driver = new ScreenDriver(
            new GamePage(new ToScout(), (ApiHelper.GetScoutingAtHome(), SampleScouting.Page()))
            {
                Manager = new() { ManagerLevel = level },
            }
        );
        driver.Wait(2);
        Assert.Equal(isNew, driver.Shows(First));
        if (isNew)
            return;
        var game = driver.Screen.FindDeep<GameManager>()!;
        game.SeenHints.RepeatAll();
        driver.Screen.RunGuarded(() => game.Go(new ToScout()));
        driver.See(First);
    }

    [Fact]
    public void Lessons_seen_on_another_machine_are_repeated_only_on_request()
    {
        var hints = SampleGame.Create().SeenHints;
        Assert.True(hints.TryAdd("gym"));
        hints.Remove("gym");
        hints.AddFromServer(["gym", "coach"]);
        Assert.Equal((true, false), (hints.TryAdd("gym"), hints.TryAdd("coach")));
        hints.RepeatAll();
        Assert.True(hints.TryAdd("coach"));
    }
}
