using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Tests which of the assistant's lessons a manager sees, and which are repeated.</summary>
public class LessonsTests
{
    /// <summary>The game remembers by its key whether the manager has seen a lesson.</summary>
    [Fact]
    public void Every_lesson_has_a_unique_key()
    {
        var keys = FindLessons().Select(ReadKey).Where(key => key != "").ToList();

        Assert.NotEmpty(keys);
        Assert.Equal(keys.Distinct(), keys);
    }

    /// <summary>Finds all lessons, which are in fields of classes such as <c>HomeLessons</c>.</summary>
    static IEnumerable<object> FindLessons()
    {
        var fields = typeof(GameManager)
            .Assembly.GetTypes()
            .Where(type => type.Name.EndsWith("Lessons", StringComparison.Ordinal))
            .SelectMany(type => type.GetFields());
        var values = fields.Select(field => field.GetValue(null)!);
        return values
            .SelectMany(value => value is Array array ? array.Cast<object>() : [value])
            .Where(value => value is not string);
    }

    static string ReadKey(object lesson) => (string)lesson.GetType().GetProperty("Key")!.GetValue(lesson)!;

    const string FirstLesson = "The youth scout is a great way";

    static ScreenDriver OpenYouthScout(int managerLevel)
    {
        var page = new GamePage(new ToScout(), (ApiHelper.GetScoutingAtHome(), SampleScouting.CreatePage()))
        {
            Manager = new() { ManagerLevel = managerLevel },
        };
        var driver = new ScreenDriver(page);
        driver.Wait(2);
        return driver;
    }

    [Fact]
    public void New_manager_sees_lessons()
    {
        var driver = OpenYouthScout(managerLevel: 6);

        Assert.True(driver.Shows(FirstLesson));
    }

    /// <summary>A new machine doesn't know which lessons the manager has already seen.</summary>
    [Fact]
    public void Experienced_manager_sees_lessons_on_a_new_machine_only_on_request()
    {
        var driver = OpenYouthScout(managerLevel: 16);
        Assert.False(driver.Shows(FirstLesson));

        var game = driver.Screen.FindDeep<GameManager>()!;
        game.SeenHints.RepeatAll();
        driver.Screen.RunGuarded(() => game.Go(new ToScout()));

        driver.See(FirstLesson);
    }

    /// <summary>The server knows which lessons the manager has seen on other machines.</summary>
    [Fact]
    public void Lesson_seen_on_another_machine_is_not_given_again()
    {
        var seenHints = SampleGame.Create().SeenHints;
        seenHints.AddFromServer(["coach"]);

        bool isGiven = seenHints.TryAdd("coach");

        Assert.False(isGiven);
    }

    [Fact]
    public void Lesson_seen_on_another_machine_can_be_repeated_on_request()
    {
        var seenHints = SampleGame.Create().SeenHints;
        seenHints.AddFromServer(["coach"]);
        seenHints.RepeatAll();

        bool isGiven = seenHints.TryAdd("coach");

        Assert.True(isGiven);
    }

    /// <summary>A lesson is interrupted if the manager leaves its page before the assistant appears.</summary>
    [Fact]
    public void Interrupted_lesson_is_repeated_although_the_server_counts_it_as_seen()
    {
        var seenHints = SampleGame.Create().SeenHints;
        InterruptLesson(seenHints, "gym");
        seenHints.AddFromServer(["gym"]);

        bool isRepeated = seenHints.TryAdd("gym");

        Assert.True(isRepeated);
    }

    static void InterruptLesson(SeenHints seenHints, string lesson)
    {
        Assert.True(seenHints.TryAdd(lesson));
        seenHints.Remove(lesson);
    }
}
