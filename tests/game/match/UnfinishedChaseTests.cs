using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

/// <summary>A chase that is cut off while the manager's own balls are bowled.</summary>
public sealed class UnfinishedChaseTests : ClubTests
{
    [Fact]
    public void Over_track_includes_runs_made_before_the_match_was_interrupted()
    {
        var opponents = Ask(ApiHelper.GetF5LadderOpponentTeams(-1, -1, -1)).OpponentTeamsData;
        Go(new ToMatchScene(Ask(ApiHelper.CreateF5LadderMatch(opponents[0].Id)).MatchId, "LocalCaptMode"));
        Play.Tap("Are you game?", "Let them bat");
        Play.Wait(.5);
        Play.Tap("Let them bat");
        Play.Until(() => Game.Match!.Match.SecondInnings.TotalBalls == 2);

        OpenGame();
        Play.See("was cut off");
        Play.Tap("Play on");
        Play.Tap("Take control");
        Play.Until(() => Game.Match is { Match.SecondInnings.TotalBalls: 3 });
        int made = Game.Match!.Match.SecondInnings.TotalRuns;
        Assert.NotEqual(0, made);
        Play.See("show you the match controls");
        var track = Play.Screen.FindDeep<OverTrack>()!.OnScreen;
        Assert.Contains($"+{made}", Reading.Of(Play.Screen).Where(seen => track.Contains(seen.Place)).Select(seen => seen.Text));
    }

    T Ask<T>(Address<T> address) where T : ResponseDataModel, new() => Json.CreateFromJson<T>(Game.Server.Send(address).GetAwaiter().GetResult().Text);
}
