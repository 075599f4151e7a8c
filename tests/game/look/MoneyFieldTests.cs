/*
 * Types into a money field as a manager would, and checks the text on screen and the stored
 * digits.
 */
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class MoneyFieldTests
{
    readonly MoneyField price = new("Price");
    readonly ScreenDriver driver;

    public MoneyFieldTests() => driver = new(new Column { Children = [price] });

    [Fact]
    public void Money_field_groups_digits_and_abbreviates_the_amount_while_typing()
    {
        price.Text = "2400000";
        driver.See("2,400,000");

        // With the focus, the groups give way to plain digits and a short form appears beside
        // them.
        driver.Screen.Focus.Set(price);
        driver.Type("0");

        driver.See("24000000");
        driver.See("24M");
    }

    [Fact]
    public void Money_field_selects_the_whole_amount_on_the_first_press_only()
    {
        price.Text = "860000";

        driver.Tap(price);
        driver.Type("777000");
        Assert.Equal("777000", price.Text);

        // the second press places the cursor, so that the digit is added to the amount
        driver.Wait(1);
        driver.Tap(price);
        driver.Type("5");
        // Only the length is compared, as the digit lands wherever the press put the cursor.
        Assert.Equal("777000".Length + 1, price.Text.Length);
    }
}
