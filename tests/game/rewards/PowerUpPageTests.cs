using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class PowerUpPageTests
{
    [Fact]
    public void Power_up_that_no_longer_exists_disappears_from_the_page()
    {
        // the last power-up is opened on another machine after the page has loaded
        int requestCount = 0;
        var driver = new ScreenDriver(
            new GamePage(
                new ToPowerUps(),
                new CannedAnswer(ApiHelper.GetPowerUpOverview().Path, _ => CreateOverview(requestCount++ == 0 ? 1 : 0)),
                (ApiHelper.OpenPowerUps(1), new() { Status = ResponseStatus.Error, Message = "Not enough power-ups" }),
                (ApiHelper.LogPurchaseEventOnServer("", "", ""), new())
            )
        );
        driver.See("Open one");

        driver.Press(Key.Tab);
        Assert.Equal("Open one", ((Button)driver.Screen.Focus.Node!).Text);
        driver.Press(Key.Enter);

        driver.See("More tomorrow");

        static PowerUpOverviewData CreateOverview(int powerUpsLeft) =>
            new()
            {
                CurrentUserData = new()
                {
                    UserId = 3,
                    ManagerLevel = 9,
                    PowerUpsLeft = powerUpsLeft,
                },
            };
    }
}
