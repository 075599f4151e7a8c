using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class LessonsTests
{
    [Fact]
    public void Every_lesson_has_a_unique_name()
    {
        var names = typeof(GameManager).Assembly.GetTypes().Where(type => type.Name.EndsWith("Lessons", StringComparison.Ordinal))
            .SelectMany(type => type.GetFields()).Select(field => field.GetValue(null)!)
            .SelectMany(field => field is Array several ? several.Cast<object>() : [field]).Where(field => field is not string)
            .Select(lesson => (string)lesson.GetType().GetProperty("Told")!.GetValue(lesson)!);
        Assert.Equal([], names.Where(name => name != "").CountBy(name => name).Where(name => name.Value > 1));
    }

    [Theory]
    [InlineData(6, true)]
    [InlineData(16, false)]
    public void Experienced_managers_see_lessons_on_a_new_machine_only_on_request(int level, bool isNew)
    {
        const string First = "Youth Scout is a great place";
        var play = new Play(new RealPage(new ToScout(), (ApiHelper.YouthScoutPageUrl(), SampleScouting.Page())) { Manager = new() { ManagerLevel = level } });
        play.Wait(2);
        Assert.Equal(isNew, play.Says(First));
        if (isNew) return;
        var game = play.Screen.FindDeep<GameManager>()!;
        game.Told.Forget();
        play.Screen.Guarded(() => game.Go(new ToScout()));
        play.See(First);
    }

    [Fact]
    public void Lessons_seen_on_another_machine_are_repeated_only_on_request()
    {
        var told = SampleGame.New().Told;
        Assert.True(told.IsFirst("gym"));
        told.TakeBack("gym");
        told.Learn(["gym", "coach"]);
        Assert.Equal((true, false), (told.IsFirst("gym"), told.IsFirst("coach")));
        told.Forget();
        Assert.True(told.IsFirst("coach"));
    }
}
