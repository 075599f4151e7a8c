/*
 * Checks a list that creates row nodes only for the items in view and reuses them while it
 * scrolls. The list lies below a head of 100 units in a scroll area 700 high, and its rows repeat
 * every 70 units: 60 for the block and 10 for the gap. The expected names and positions follow
 * from these numbers. Tests fill the list with Show and read back what is visible with Seen.
 */
using System.Diagnostics;

namespace Vantrel.Stage.Tests;

public class RowsTests
{
    sealed class NameRow : Node
    {
        /// <summary>
        /// Shared by all instances, so the test that reads it must reset it first.
        /// </summary>
        public static int Built;

        readonly Label name;
        public readonly Block Open = new() { Width = 80, Height = 60, Anchor = new(1, 0) };

        public NameRow()
        {
            Built++;
            name = Add(new Label("", new TextStyle(Face.Text, 24, SKColors.White)));
            Add(Open);
        }

        public string Text { get => name.Text; set => name.Text = value; }
    }

    readonly Screen screen = new();
    readonly Rows<NameRow> rows = new() { Gap = 10, Empty = "Nobody" };
    readonly Scroll scroll;

    public RowsTests()
    {
        scroll = screen.Add(new Scroll { Height = 700, Child = new Column { Children = [new Node { Height = 100, Name = "Head" }, rows] } });
        screen.Step(0);
    }

    /// <summary>
    /// Sorted by position, because reused rows needn't be in the order of their items.
    /// </summary>
    string[] Seen() => [.. rows.Children.OfType<NameRow>().Where(row => row.Active && row.OnScreen.Top < 700 && row.OnScreen.Bottom > 0)
        .OrderBy(row => row.Y).Select(row => row.Text)];

    static string[] Names(int from, int count) => [.. Enumerable.Range(from, count).Select(i => $"Player {i}")];

    [Fact]
    public void Ten_thousand_items_open_in_no_time_and_only_those_in_view_exist()
    {
        NameRow.Built = 0;
        var items = Names(0, 10_000);
        var watch = Stopwatch.StartNew();
        rows.Show(items, (row, name) => row.Text = name);
        screen.Step(0);
        Assert.True(watch.ElapsedMilliseconds < 500, $"{watch.ElapsedMilliseconds} ms");

        // Row 8 begins at 100 + 8 * 70 = 660 and is partly visible; row 9 would begin at 730.
        Assert.Equal(Names(0, 9), Seen());
        // Puts row 5000 exactly at the top, so ten rows of 70 fill the 700 units.
        scroll.At = 100 + 70 * 5000;
        Assert.Equal(Names(5000, 10), Seen());
        scroll.Position = 1;
        Assert.Equal("Player 9999", Seen()[^1]);
        Assert.InRange(NameRow.Built, 10, 14);
    }

    [Fact]
    public void Other_items_begin_at_the_top_unless_the_place_is_kept()
    {
        rows.Show(Names(0, 100), (row, name) => row.Text = name);
        scroll.At = 800;
        rows.Show(Names(500, 90), (row, name) => row.Text = name, keepPlace: true);
        screen.Step(0);
        // (800 - 100) / 70 = 10, so the kept place shows the item at index 10.
        Assert.Equal("Player 510", Seen()[0]);

        rows.Show(Names(700, 3), (row, name) => row.Text = name);
        screen.Step(0);
        Assert.Equal(Names(700, 3), Seen());

        rows.Show(Names(0, 0), (row, name) => row.Text = name);
        screen.Step(0);
        Assert.Empty(Seen());
        Assert.True(rows.FindDeep<Paragraph>()!.Shown);
    }

    [Fact]
    public void Keys_go_from_row_to_row_and_the_focused_row_stays_itself()
    {
        rows.Show(Names(0, 100), (row, name) => row.Text = name);
        screen.Step(0);
        screen.Press(Key.Tab);
        for (int i = 0; i < 30; i++)
        {
            screen.Press(Key.Down);
            screen.Rest();
        }
        Assert.Same(rows[30]!.Open, screen.Focus.Node);

        // Row 30 is out of view at both places. Its node must not be given to another item while
        // it has the focus.
        scroll.At = 0;
        scroll.At = 5000;
        Assert.Equal("Player 30", ((NameRow)screen.Focus.Node!.Parent!).Text);
    }

    [Fact]
    public void Uneven_rows_keep_their_heights()
    {
        var talk = screen.Add(new Rows<NameRow> { Uneven = true });
        talk.Show([50, 200, 80], (row, height) => row.Height = height);
        screen.Step(0);
        // Each row begins where the one before ends: 50, then 50 + 200.
        Assert.Equal([0, 50, 250], talk.Children.OfType<NameRow>().Where(row => row.Active).Select(row => row.Y).Order());
    }
}
