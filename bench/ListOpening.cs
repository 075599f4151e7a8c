using System.Diagnostics;

namespace Vantrel.Bench;

/// <summary>How long it takes from a thousand players to the frame that shows the list of them.</summary>
static class ListOpening
{
    const int Players = 1000, Rounds = 30;

    sealed class PlayerRow : ListRow
    {
        readonly JerseyView jersey;
        readonly Label name, value;

        public PlayerRow()
        {
            (Height, Kept) = (72, true);
            jersey = Add(new JerseyView(Jersey.Kits[0], 56));
            name = Add(new Label("", Letter.Name) { Grow = 1 });
            Add(new Stars(4.5f));
            value = Add(new Label("", Letter.SmallFigure));
        }

        public void Fill(int player)
        {
            (jersey.Kit, jersey.Number) = (Jersey.Kits[player % Jersey.Kits.Length], $"{player % 100}");
            (name.Text, value.Text, Even) = ($"Player {player}", $"{player * 7}", player % 2 == 0);
        }
    }

    public static void Run()
    {
        var screen = new Screen { Children = [Page.Of(new TopBar("A page like any other"), new Menu(), new Panel { Grow = 1, Children = [new Label("1", Letter.Name), new Label("2", Letter.Figure)] })] };
        using var window = new Window(screen, "Lists", new WindowPlace(540, 960));
        var times = new List<double>();
        for (int round = 0; round < Rounds; round++)
        {
            window.Frame(1 / 60f);
            long start = Stopwatch.GetTimestamp();
            var rows = new Rows<PlayerRow>();
            rows.Show(Enumerable.Range(0, Players), (row, player) => row.Fill(player));
            var page = screen.Add(Page.Of(new TopBar("Players"), new Menu(), new Panel { Grow = 1, Child = new Scroll { Grow = 1, Child = rows } }));
            window.Frame(1 / 60f);
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            page.Destroy();
        }
        Table.Head("a list of a thousand rows, ms", "first", "median");
        Table.Row("opens in", $"{times[0]:0.0}", $"{times.Order().ElementAt(Rounds / 2):0.0}");
    }
}
