using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests what the assistant explains to a new manager in the first five-over match with tactics.</summary>
public sealed class FirstMatchTests : ClubTests
{
    const int MaxMatchSeconds = 15 * 60;

    static readonly string[] allLessons =
    [
        "difference in star ratings between the batsman and the bowler",
        "Increasing the batsman's aggression",
        "Setting an aggressive field",
        "Select a bowler to start",
        "elect two",
        "show you the match controls",
    ];

    /// <summary>Creates a ladder match with tactics, and returns its ID.</summary>
    int CreateMatch()
    {
        SkipChases();
        ChangeWorld(() => World.Managers.Edit(Manager).FiveOvers.WheelIsNext = false);
        var opponent = Send(ApiHelper.GetLadderPage(-1, -1, -1)).Opponents[0];
        return Send(ApiHelper.CreateLadderMatch(opponent.Id)).MatchId;
    }

    /// <summary>
    /// Plays a match into its second innings, and forfeits it. Returns those of the possible lessons that the assistant
    /// has taught during the match.
    /// </summary>
    List<string> PlayAndCollectLessons(int matchId, string[] possibleLessons)
    {
        Go(new ToMatchScene(matchId, "LocalCaptMode"));
        var taughtLessons = new List<string>();
        for (int seconds = 0; Game.Match is not { Match.SecondInnings.TotalBalls: > 12 }; seconds++)
        {
            Assert.True(seconds < MaxMatchSeconds, "The match is stuck");
            // the assistant says nothing until a question accepts taps
            if (Driver.Screen.FindDeep<PromptPanel>() != null)
                Driver.Settle();
            AssertWordsAreReadable();

            taughtLessons.AddRange(possibleLessons.Except(taughtLessons).Where(Driver.Shows).ToList());
            ContinueMatch();
        }
        Send(ApiHelper.ForfeitFiveOverMatch(matchId));
        return taughtLessons;
    }

    void ContinueMatch()
    {
        if (Game.Match is { IsInProgress: true } match)
            match.Speed.Factor = 2;
        Driver.AnswerPrompt();
        Driver.Settle();
    }

    /// <summary>The explanation of a word must not appear while the assistant darkens the page for a lesson.</summary>
    void AssertWordsAreReadable()
    {
        bool isPageDark = Driver.Screen.FindDeep<TopLayer>()!.DarkensPages;
        Assert.False(isPageDark && Driver.Shows("The two batsmen who go in first"));
    }

    T Send<T>(ApiRequest<T> request)
        where T : ApiResponse, new() => Json.CreateFromJson<T>(Game.Server.Send(request).GetAwaiter().GetResult().Text);

    [Fact]
    public void Assistant_gives_each_lesson_only_in_the_first_match()
    {
        var lessonsInFirstMatch = PlayAndCollectLessons(CreateMatch(), possibleLessons: allLessons);
        var lessonsInSecondMatch = PlayAndCollectLessons(CreateMatch(), possibleLessons: allLessons);

        Assert.Equal(allLessons.Order(), lessonsInFirstMatch.Order());
        Assert.Empty(lessonsInSecondMatch);
    }

    /// <summary>The openers are the two batsmen who go in first. The assistant explains such words once.</summary>
    [Fact]
    public void Assistant_explains_the_word_openers_in_the_first_match()
    {
        Go(new ToMatchScene(CreateMatch(), "LocalCaptMode"));

        ContinueMatchUntil(() => Game.SeenHints.Has("word_Openers"));
    }

    void ContinueMatchUntil(Func<bool> condition) =>
        Driver.WaitUntil(() =>
        {
            ContinueMatch();
            return condition();
        });

    /// <summary>Managers can ask for all hints again, even when they are no longer new.</summary>
    [Fact]
    public void Assistant_repeats_all_lessons_after_a_reset()
    {
        _ = PlayAndCollectLessons(CreateMatch(), possibleLessons: allLessons); // uses up all lessons
        const int ExperiencedLevel = 9;
        SetManagerLevel(ExperiencedLevel);

        Game.SeenHints.RepeatAll();
        var lessonsAfterReset = PlayAndCollectLessons(CreateMatch(), possibleLessons: allLessons);

        Assert.Equal(allLessons.Order(), lessonsAfterReset.Order());
    }

    /// <summary>In some matches of the world tour, the opponent has already batted, and the manager only has to chase.</summary>
    [Fact]
    public void Assistant_explains_the_target_to_a_manager_joining_at_half_time()
    {
        int matchId = CreateMatchAtHalfTime(out string opponent);
        string lessonAboutTarget = $"{opponent} have set us a target of ";

        var taughtLessons = PlayAndCollectLessons(matchId, possibleLessons: [lessonAboutTarget, .. allLessons]);

        Assert.Contains(lessonAboutTarget, taughtLessons);
    }

    /// <summary>Creates a match against the second team of the world tour, and returns its ID.</summary>
    int CreateMatchAtHalfTime(out string opponent)
    {
        // a star against the first team unlocks the second
        ChangeWorld(() => World.Managers.Edit(Manager).Tour.Stars = [1]);
        var secondTeam = Send(ApiHelper.GetWorldTourCountry(1)).Teams[1];
        opponent = secondTeam.Name;
        return Send(ApiHelper.CreateWorldTourMatch(secondTeam.Id)).MatchId;
    }
}
