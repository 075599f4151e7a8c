using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests what the assistant explains to a new manager in the first five-over match with tactics.</summary>
public sealed class FirstMatchTests : ClubTests
{
    static readonly string[] lessons =
    [
        "difference in stars between the batsman and the bowler",
        "Increasing the batsman's aggression",
        "Setting an aggressive field",
        "Select a bowler to start",
        "elect two",
        "show you the match controls",
    ];

    /// <summary>
    /// Plays a match with tactics into its second innings, forfeits it, and returns the lessons that the assistant has
    /// given.
    /// </summary>
    List<string> CollectLessons()
    {
        World.Managers.Edit(Manager).FiveOvers.Chases = 2;
        Manager.FiveOvers.WheelIsNext = false;
        World.Commit();
        int opponent = Send(ApiHelper.GetLadderPage(-1, -1, -1)).Opponents[0].Id;
        return CollectLessons(Send(ApiHelper.CreateLadderMatch(opponent)).MatchId, lessons);
    }

    List<string> CollectLessons(int id, string[] lessons)
    {
        Go(new ToMatchScene(id, "LocalCaptMode"));
        var givenLessons = new List<string>();
        for (int seconds = 0; Game.Match is not { Match.SecondInnings.TotalBalls: > 12 }; seconds++)
        {
            Assert.True(seconds < 900, "The match is stuck");
            if (Game.Match is { IsInProgress: true } match)
                match.Speed.Factor = 2;
            // the assistant says nothing until a question accepts taps
            if (Driver.Screen.FindDeep<PromptPanel>() != null)
                Driver.Wait(1);
            Assert.False(
                Driver.Screen.FindDeep<TopLayer>()!.DarkensPages && Driver.Shows("The two batsmen who go in first"),
                "A word is explained in the dark"
            );
            givenLessons.AddRange(lessons.Where(lesson => !givenLessons.Contains(lesson) && Driver.Shows(lesson)));
            Driver.AnswerPrompt();
            Driver.Wait(1);
        }
        Send(ApiHelper.ForfeitFiveOverMatch(id));
        return givenLessons;
    }

    T Send<T>(ApiRequest<T> request)
        where T : ApiResponse, new() => Json.CreateFromJson<T>(Game.Server.Send(request).GetAwaiter().GetResult().Text);

    [Fact]
    public void Assistant_gives_each_lesson_once_and_repeats_them_after_a_reset()
    {
        Assert.Equal(lessons.Order(), CollectLessons().Order());
        Assert.True(Game.SeenHints.Has("word_Openers"));
        Assert.Empty(CollectLessons());
        ChangeWorld(() => World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(9));
        Game.SeenHints.RepeatAll();
        Assert.Equal(lessons.Order(), CollectLessons().Order());
    }

    [Fact]
    public void Assistant_explains_the_target_to_a_manager_joining_at_half_time()
    {
        ChangeWorld(() => World.Managers.Edit(Manager).Tour.Stars = [1]);
        var second = Send(ApiHelper.GetWorldTourCountry(1)).Teams[1];
        Assert.Single(
            CollectLessons(
                Send(ApiHelper.CreateWorldTourMatch(second.Id)).MatchId,
                [$"{second.Name} have set us a target of "]
            )
        );
    }
}
