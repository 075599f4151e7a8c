using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>What the assistant explains to a new manager in his first five-over match.</summary>
public sealed class FirstMatchTests : ClubTests
{
    static readonly string[] lessons =
    [
        "star ratings between the Batsman and Bowler", "Increasing the Batsman's Aggression", "Setting an Aggressive field", "Select a bowler to start",
        "elect two", "show you the match controls",
    ];

    /// <summary>Into a match with tactics, until his side has batted and bowled, and out again.</summary>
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
            // she waits until a question has settled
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
    public void She_explains_everything_once_and_again_when_she_is_asked_to()
    {
        Assert.Equal(lessons.Order(), Listen().Order());
        Assert.True(Game.Told.Has("word_Openers"));
        Assert.Empty(Listen());
        Change(() => World.Managers.Change(Manager).Reputation = Reputations.PointsOf(9));
        Game.Told.Forget();
        Assert.Equal(lessons.Order(), Listen().Order());
    }

    [Fact]
    public void Who_comes_at_half_time_hears_what_the_score_asks_of_his_side()
    {
        Change(() => World.Managers.Change(Manager).Tour.Stars = [1]);
        var second = Ask(ApiHelper.WorldTourCountryTeamsList(1)).TeamsData[1];
        Assert.Single(Listen(Ask(ApiHelper.CreateWorldTourMatch(second.Id)).MatchId, [$"{second.Name} have set us a target of "]));
    }
}
