/*
 * Taps column titles and checks the order, first as reported by a bare header, then as seen in the
 * rows of a table.
 */
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class TableHeaderTests
{
    [Fact]
    public void Second_press_on_a_column_reverses_the_order()
    {
        // Positions of the columns in the header below, where "Player" is 0.
        const int Runs = 1;
        const int Wickets = 2;
        var header = new TableHeader(
            new("Player"),
            new("Runs", Width: 90, IsSortable: true),
            new("Wkts", Width: 90, IsSortable: true)
        );
        var orders = new List<(int Column, bool IsDescending)>();
        header.Sorted += (column, isDescending) => orders.Add((column, isDescending));
        var driver = new ScreenDriver(header);

        driver.Tap("Wkts");
        driver.Tap("Wkts");
        // Going to another column starts from the highest again, whatever the order of the
        // previous one.
        driver.Tap("Runs");

        Assert.Equal([(Wickets, true), (Wickets, false), (Runs, true)], orders);
    }

    /// <summary>
    /// The first press sorts from the highest to the lowest number, and the second the other way round.
    /// </summary>
    [Fact]
    public void Table_sorts_its_rows_by_the_pressed_column()
    {
        // The sort key is the number and not its text, by which "9" would come before "31" in
        // descending order.
        var table = new ListTable<(string Name, int Runs)>(
            new("Player", row => row.Name),
            new("Runs", row => $"{row.Runs}", 90) { SortKey = row => row.Runs }
        );
        table.Show([("Ada", 9), ("Ben", 31), ("Cy", 17)]);
        var driver = new ScreenDriver(table);

        driver.Tap("Runs");
        Assert.Equal(["Ben", "Cy", "Ada"], ReadNames());

        driver.Tap("Runs");
        Assert.Equal(["Ada", "Cy", "Ben"], ReadNames());

        // Reads the names from the screen, leaving out titles and runs, so it checks the displayed
        // order.
        IEnumerable<string> ReadNames() =>
            ScreenText.ReadAll(driver.Screen).Select(seen => seen.Text).Where(text => text is "Ada" or "Ben" or "Cy");
    }
}
