using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class MoneyFieldTests
{
    [Fact]
    public void An_amount_reads_like_any_other_and_tells_how_much_it_is_while_it_is_written()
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
    public void Whoever_presses_an_amount_writes_another_one_and_mends_it_with_the_next_press()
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
