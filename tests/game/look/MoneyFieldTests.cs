using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class MoneyFieldTests
{
    [Fact]
    public void Money_field_groups_digits_and_abbreviates_the_amount_while_typing()
    {
        var price = new MoneyField("Price") { Text = "2400000" };
        var driver = new ScreenDriver(new Column { Children = [price] });
        driver.See("2,400,000");
        driver.Screen.Focus.Set(price);
        driver.Type("0");
        driver.See("24000000");
        driver.See("24M");
    }

    [Fact]
    public void Money_field_selects_the_whole_amount_on_the_first_press_only()
    {
        var price = new MoneyField("Price") { Text = "860000" };
        var driver = new ScreenDriver(new Column { Children = [price] });
        driver.Tap(price);
        driver.Type("777000");
        Assert.Equal("777000", price.Text);
        driver.Wait(1);
        driver.Tap(price);
        driver.Type("5");
        Assert.Equal(7, price.Text.Length);
    }
}
