using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class TableHeaderTests
{
    [Fact]
    public void Second_press_on_a_column_reverses_the_order()
    {
        var sorted = new List<(int, bool)>();
        var head = new TableHeader(new("Player"), new("Runs", 90, IsSortable: true), new("Wkts", 90, IsSortable: true));
        head.Sorted += (column, down) => sorted.Add((column, down));
        var driver = new ScreenDriver(head);
        foreach (string column in new[] { "Wkts", "Wkts", "Runs" })
            driver.Tap(column);
        Assert.Equal([(2, true), (2, false), (1, true)], sorted);
    }

    [Fact]
    public void Table_sorts_its_rows_by_the_pressed_column()
    {
        var table = new ListTable<(string Name, int Runs)>(
            new("Player", row => row.Name),
            new("Runs", row => $"{row.Runs}", 90) { SortKey = row => row.Runs }
        );
        table.Show([("Ada", 9), ("Ben", 31), ("Cy", 17)]);
        var driver = new ScreenDriver(table);
        driver.Tap("Runs");
        Assert.Equal(["Ben", "Cy", "Ada"], Names());
        driver.Tap("Runs");
        Assert.Equal(["Ada", "Cy", "Ben"], Names());

        string[] Names() =>
            [
                .. ScreenText
                    .ReadAll(driver.Screen)
                    .Select(seen => seen.Text)
                    .Where(text => text is "Ada" or "Ben" or "Cy"),
            ];
    }
}
