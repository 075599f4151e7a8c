using Vantrel.Core;

namespace Vantrel.Game.Tests;

public sealed class PlayOnlineTests() : ClubTests(fanGroup: "https://fans.example/vantrel")
{
    [Fact]
    public async Task The_first_visit_to_a_group_on_the_web_is_paid()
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
            Play.Until(() => Browsed.Count == visit);
        }
        // nobody has named it
        await Game.Server.Send(ApiHelper.CollectMrpForFbButtonClick(WebPlace.Website));
        Assert.Equal((before + WebPlace.Reputation, "https://fans.example/vantrel"), (Manager.Reputation, Browsed[0].AbsoluteUri));
    }
}
