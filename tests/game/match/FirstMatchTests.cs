using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests what the assistant explains to a new manager in the first five-over match with tactics.</summary>
public sealed class FirstMatchTests : ClubTests
{
    static readonly string[] lessons =
    [
        "star ratings between the Batsman and Bowler", "Increasing the Batsman's Aggression", "Setting an Aggressive field", "Select a bowler to start",
        "elect two", "show you the match controls",
    ];

    /// <summary>Plays a match with tactics into its second innings, forfeits it, and returns the lessons that the assistant has given.</summary>
    List<string> Listen()
    {
        (World.Managers.Change(Manager).FiveOvers.Chases, Manager.FiveOvers.WheelIsNext) = (2, false);
        World.Commit();
        int opponent = Ask(ApiHelper.GetF5LadderOpponentTeams(-1, -1, -1)).OpponentTeamsData[0].Id;
        return Listen(Ask(ApiHelper.CreateF5LadderMatch(opponent)).MatchId, lessons);
    }

    List<string> Listen(int id, string[] lessons)
    {
        Go(new ToMatchScene(id, "LocalCaptMode"));
        var heard = new List<string>();
        for (int seconds = 0; Game.Match is not { Match.SecondInnings.TotalBalls: > 12 }; seconds++)
        {
            Assert.True(seconds < 900, "The match stands still");
            if (Game.Match is { UnderWay: true } match) match.Speed.Factor = 2;
            // the assistant waits until a question has settled
            if (Play.Screen.FindDeep<PromptPanel>() != null) Play.Wait(1);
            Assert.False(Play.Screen.FindDeep<TopLayer>()!.Shades && Play.Says("The two of your side who bat first"), "A word is explained in the dark");
            heard.AddRange(lessons.Where(lesson => !heard.Contains(lesson) && Play.Says(lesson)));
            Play.Decide();
            Play.Wait(1);
        }
        Ask(ApiHelper.ForfeitCaptainModeF5Match(id));
        return heard;
    }

    T Ask<T>(Address<T> address) where T : ResponseDataModel, new() => Json.CreateFromJson<T>(Game.Server.Send(address).GetAwaiter().GetResult().Text);

    [Fact]
    public void Assistant_gives_each_lesson_once_and_repeats_them_after_a_reset()
    {
        Assert.Equal(lessons.Order(), Listen().Order());
        Assert.True(Game.Told.Has("word_Openers"));
        Assert.Empty(Listen());
        Change(() => World.Managers.Change(Manager).Reputation = Reputations.PointsOf(9));
        Game.Told.Forget();
        Assert.Equal(lessons.Order(), Listen().Order());
    }

    [Fact]
    public void Assistant_explains_the_target_to_a_manager_joining_at_half_time()
    {
        Change(() => World.Managers.Change(Manager).Tour.Stars = [1]);
        var second = Ask(ApiHelper.WorldTourCountryTeamsList(1)).TeamsData[1];
        Assert.Single(Listen(Ask(ApiHelper.CreateWorldTourMatch(second.Id)).MatchId, [$"{second.Name} have set us a target of "]));
    }
}
