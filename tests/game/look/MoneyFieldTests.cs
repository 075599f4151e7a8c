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
}
