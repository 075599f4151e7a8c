using Vantrel.Core;

namespace Vantrel.Game.Tests;

public sealed class WebsitesTests() : ClubTests(fanGroup: "https://fans.example/vantrel")
{
    [Fact]
    public async Task Only_the_first_visit_to_the_fan_group_is_rewarded()
    {
        Game.Display.IsClassic = true;
        Driver.Screen.RunGuarded(() => Game.RecreateFrame(new ToHome()));
        int before = Manager.Reputation;
        for (int visit = 1; visit <= 2; visit++)
        {
            Driver.Tap("Club");
            Driver.Tap("Play online");
            Driver.See("Our group");
            Driver.DontSee("Our website");
            Driver.Tap("Our group");
            Driver.WaitUntil(() => OpenedWebPages.Count == visit);
        }
        // this server has no website, so there is no reward for visiting it
        await Game.Server.Send(ApiHelper.CollectVisitReward(WebPage.Website));
        Assert.Equal(
            (before + WebPage.Reputation, "https://fans.example/vantrel"),
            (Manager.Reputation, OpenedWebPages[0].AbsoluteUri)
        );
    }
}
