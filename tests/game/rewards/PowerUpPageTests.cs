using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class PowerUpPageTests
{
    /// <summary>The manager has opened the last power-up on another machine.</summary>
    [Fact]
    public void Power_up_that_no_longer_exists_disappears_from_the_page()
    {
        powerUpsLeft = 1;
        var driver = OpenPage();
        driver.See("Open one");

        powerUpsLeft = 0;
        driver.Tap("Open one");

        driver.See("More soon");
    }

    /// <summary>How many power-ups the manager still has on the server.</summary>
    int powerUpsLeft;

    /// <summary>Opens the page on a server that refuses to open any power-up.</summary>
    ScreenDriver OpenPage() =>
        new(
            new GamePage(
                new ToPowerUps(),
                new CannedAnswer(ApiHelper.GetPowerUpOverview().Path, _ => CreateOverview()),
                (ApiHelper.OpenPowerUps(1), new() { Status = ResponseStatus.Error, Message = "Not enough power-ups" }),
                (ApiHelper.LogPurchaseEventOnServer("", "", ""), new()) // the page logs each visit
            )
        );

    [Fact]
    public void Tab_key_first_focuses_the_button_that_opens_a_power_up()
    {
        powerUpsLeft = 1;
        var driver = OpenPage();
        driver.See("Open one");

        driver.Press(Key.Tab);

        Assert.True(driver.Screen.Focus.Node is Button { Text: "Open one" });
    }

    PowerUpOverviewData CreateOverview() =>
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
