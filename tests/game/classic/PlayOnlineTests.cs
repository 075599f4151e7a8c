/*
 * Opens the fan group twice from the classic menu, then claims a reward for a website that the
 * server lacks, and checks that the manager's reputation rose only once.
 */
using Vantrel.Core;

namespace Vantrel.Game.Tests;

public sealed class PlayOnlineTests() : ClubTests(fanGroup: "https://fans.example/vantrel")
{
    [Fact]
    public async Task Only_the_first_visit_to_the_fan_group_is_rewarded()
    {
        Game.Display.IsClassic = true;
        Play.Screen.Guarded(() => Game.FrameAnew(new ToHome()));
        int before = Manager.Reputation;
        for (int visit = 1; visit <= 2; visit++)
        {
            Play.Tap("Club");
            Play.Tap("Play online");
            Play.See("Our group");
            Play.DontSee("Our website");
            Play.Tap("Our group");
            // Each visit must add one browsed address before the next begins.
            Play.Until(() => Browsed.Count == visit);
        }
        // this server names no website, so there is no reward for it
        await Game.Server.Send(ApiHelper.CollectMrpForFbButtonClick(WebPlace.Website));
        // A second reward would give before + 2 × Reputation.
        Assert.Equal((before + WebPlace.Reputation, "https://fans.example/vantrel"), (Manager.Reputation, Browsed[0].AbsoluteUri));
    }
}
