using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Tests links to websites of a server that has a fan group, but no website.</summary>
public sealed class WebsitesTests() : ClubTests(fanGroup: FanGroup)
{
    const string FanGroup = "https://fans.example/vantrel";

    [Fact]
    public void Only_the_first_visit_to_the_fan_group_is_rewarded()
    {
        int reputationBefore = Manager.Reputation;
        Game.Display.IsClassic = true;
        Driver.Screen.RunGuarded(() => Game.RecreateFrame(new ToHome()));

        for (int visits = 1; visits <= 2; visits++)
        {
            Driver.Tap("Club");
            Driver.Tap("Play online");
            Driver.See("Our group");
            Driver.DontSee("Our website");
            Driver.Tap("Our group");
            Driver.WaitUntil(() => OpenedWebPages.Count == visits);
        }

        Assert.Equal(FanGroup, OpenedWebPages[0].AbsoluteUri);
        Driver.WaitUntil(() => Manager.Reputation > reputationBefore);
        Driver.Wait(1);
        Assert.Equal(reputationBefore + WebPage.Reputation, Manager.Reputation);
    }

    [Fact]
    public async Task Visit_to_a_missing_website_is_not_rewarded()
    {
        int reputationBefore = Manager.Reputation;

        await Game.Server.Send(ApiHelper.CollectVisitReward(WebPage.Website));

        Assert.Equal(reputationBefore, Manager.Reputation);
    }
}
