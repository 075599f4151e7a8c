using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class MoneyFieldTests
{
    [Fact]
    public void Money_field_groups_digits_and_abbreviates_the_amount_while_typing()
    {
        var price = new MoneyField("Price") { Text = "2400000" };
        var play = new Play(new Column { Children = [price] });
        play.See("2,400,000");
        play.Screen.Focus.Set(price);
        play.Type("0");
        play.See("24000000");
        play.See("24M");
    }

    [Fact]
    public void Money_field_selects_the_whole_amount_on_the_first_press_only()
    {
        var price = new MoneyField("Price") { Text = "860000" };
        var play = new Play(new Column { Children = [price] });
        play.Tap(price);
        play.Type("777000");
        Assert.Equal("777000", price.Text);
        play.Wait(1);
        play.Tap(price);
        play.Type("5");
        Assert.Equal(7, price.Text.Length);
    }
}
