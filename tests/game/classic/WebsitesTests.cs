using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Tests links to websites of a server that has a fan group, but no website.</summary>
public sealed class WebsitesTests() : ClubTests(fanGroup: FanGroup)
{
    const string FanGroup = "https://fans.example/vantrel";

    /// <summary>Opens the fan group in the browser, from the menu of the classic pages.</summary>
    void VisitFanGroup()
    {
        int visitsBefore = OpenedWebPages.Count;
        Driver.Tap("Club");
        Driver.Tap("Play online");
        Driver.See("Our group");
        Driver.DontSee("Our website");
        Driver.Tap("Our group");
        Driver.WaitUntil(() => OpenedWebPages.Count > visitsBefore);
        Assert.Equal(FanGroup, OpenedWebPages[^1].AbsoluteUri);
    }

    [Fact]
    public void Only_the_first_visit_to_the_fan_group_is_rewarded()
    {
        int reputationBefore = Manager.Reputation;
        TurnOnClassicPages(); // their menu has a link to the group

        VisitFanGroup();
        Driver.WaitUntil(() => Manager.Reputation == reputationBefore + WebPage.Reputation);

        VisitFanGroup();
        Driver.Settle();
        Assert.Equal(reputationBefore + WebPage.Reputation, Manager.Reputation);
    }

    void TurnOnClassicPages()
    {
        Game.Display.IsClassic = true;
        Driver.Screen.RunGuarded(() => Game.RecreateFrame(new ToHome()));
    }

    [Fact]
    public async Task Visit_to_a_missing_website_is_not_rewarded()
    {
        int reputationBefore = Manager.Reputation;

        await Game.Server.Send(ApiHelper.CollectVisitReward(WebPage.Website));

        Assert.Equal(reputationBefore, Manager.Reputation);
    }
}
