/*
 * Checks that a pager and a deck build their pages only when these are shown, and that keys can't
 * reach hidden pages. The builders and the pager's Changed handler write to one shared log, so its
 * entries prove both what happened and in which order. Tests set further handlers before they call
 * Open, because the first page is announced while the pager opens.
 */
namespace Vantrel.Stage.Tests;

public class PagerTests
{
    readonly Screen screen = new();
    readonly List<string> log = [];
    readonly Pager pager;

    public PagerTests()
    {
        pager = new Pager { Name = "Pager" };
        foreach (string name in new[] { "Overview", "Matches", "Finals", "Fame" })
            pager.Add(new Later(() =>
            {
                log.Add("built " + name);
                return new Block();
            }) { Name = name });
        pager.Changed = page => log.Add($"page {page}");
    }

    void Open()
    {
        screen.Add(pager);
        screen.Step(0);
        screen.Rest();
    }

    [Fact]
    public void It_tells_its_first_page_once_then_that_it_has_started_then_each_change()
    {
        pager.Started = () =>
        {
            // Moving on from here means that page 0 is announced but never seen, so "built
            // Overview" must be missing from the first log.
            log.Add("started");
            pager.GoTo(1);
        };
        Open();
        Assert.Equal(["page 0", "started", "page 1", "built Matches"], log);

        log.Clear();
        screen.Drag(new(100, 600), new(400, 600));
        screen.Rest();
        Assert.Equal(["built Overview", "page 0"], log);
        // Matches was built earlier, so passing it again logs only its number.
        screen.Press(Key.Right, Key.Right);
        // This drag goes 20 sideways but 280 down, so it must not turn the page.
        screen.Drag(new(600, 600), new(580, 900));
        screen.Rest();
        Assert.Equal(["built Overview", "page 0", "page 1", "page 2", "built Finals"], log);
        Assert.Equal(0, pager.Children[2].OnScreen.Left);
    }

    [Fact]
    public void Pages_can_be_removed()
    {
        Open();
        pager.GoTo(2);
        screen.Rest();
        log.Clear();

        pager.Children[0].Destroy();
        screen.Rest();
        Assert.Empty(log);
        // Finals moves from index 2 to 1 but stays in view, so nothing is logged.
        Assert.Equal((1, 0), (pager.Chosen, pager.Children[1].OnScreen.Left));

        pager.Children[1].Destroy();
        screen.Rest();
        Assert.Equal("Fame", pager.Children[pager.Chosen].Name);
        // The index is still 1, but another page is now behind it, so the change is announced.
        Assert.Equal(["built Fame", "page 1"], log);
    }

    [Fact]
    public void Keys_reach_only_the_page_that_is_seen()
    {
        Open();
        pager.GoTo(1);
        screen.Rest();
        screen.Press(Key.Tab, Key.Tab);
        Assert.Equal("Matches", screen.Focus.Node!.Parent!.Name);
    }

    [Fact]
    public void A_deck_builds_what_it_shows_and_lets_nothing_else_be_reached()
    {
        var deck = screen.Add(new Deck());
        for (int i = 0; i < 3; i++)
        {
            string name = $"tab {i}";
            deck.Add(new Later(() =>
            {
                log.Add(name);
                return new Block { Name = name };
            }));
        }
        screen.Rest();
        deck.Show(2);
        screen.Rest();
        deck.Show(0);
        screen.Rest();
        Assert.Equal(["tab 0", "tab 2"], log);
        screen.Press(Key.Tab, Key.Tab);
        Assert.Equal("tab 0", screen.Focus.Node!.Name);
    }
}
