/*
 * Checks the node tree of a screen: finding nodes by name, destroying them, moving them to another
 * parent, and reporting which area a change touches. Each test builds its own small tree, and
 * steps the screen where layout or later frames matter.
 */
namespace Vantrel.Stage.Tests;

public class TreeTests
{
    readonly Screen screen = new();

    [Fact]
    public void A_path_finds_the_first_match_inactive_ones_too()
    {
        var page = screen.Add(new Node { Name = "Page" });
        page.Add(new Node { Name = "Overview" });
        var second = page.Add(new Node { Name = "Overview", Active = false });
        var button = second.Add(new Node { Name = "ShareButton" });

        // The first "Overview" has no such child, so the search must go on to the second, inactive
        // one.
        Assert.Same(button, screen.Find("Page/Overview/ShareButton"));
        Assert.Same(button, screen.FindDeep("ShareButton"));
        // A path starts at the direct children of the screen, whereas FindDeep looks further down.
        Assert.Null(screen.Find("Overview"));
    }

    [Fact]
    public void A_destroyed_node_is_gone_at_once_and_harmless()
    {
        var page = screen.Add(new Column());
        var row = page.Add(new Label("Hello", new TextStyle(Face.Text, 20, SKColors.White)));
        row.FadeTo(0, 1);

        page.Destroy();
        // The row went with its page while its fade was running; changing it and stepping on must
        // not throw.
        row.Text = "Still held";
        row.Add(new Node());
        screen.Step(1);

        Assert.Empty(screen.Children);
        Assert.True(row.Destroyed);
        Assert.False(row.Shown);
    }

    [Fact]
    public void Moving_to_another_parent_can_keep_the_place_on_screen()
    {
        var left = screen.Add(new Node { Width = 300, Height = 300, Shift = new(40, 50) });
        var right = screen.Add(new Node { Width = 300, Height = 300, Shift = new(400, 600) });
        var coin = left.Add(new Node { Width = 20, Height = 20, Shift = new(7, 8), Scale = 2 });
        screen.Step(0);
        var before = coin.OnScreen;

        // The parents lie (360, 550) apart, so the coin's place within its parent must change by
        // as much the other way, and without waiting for a step.
        coin.MoveTo(right, keepPlace: true);

        Assert.Equal(before, coin.OnScreen);
        Assert.Same(right, coin.Parent);
    }

    [Fact]
    public void A_resting_screen_draws_nothing_and_a_change_touches_only_its_place()
    {
        var label = screen.Add(new Label("0", new TextStyle(Face.Figures, 30, SKColors.White)) { Width = 100, Height = 40, Shift = new(200, 300) });
        screen.Step(0);
        // Takes away what adding the label has touched, so that the last check sees just the
        // change of text.
        screen.TakeTouched();
        Assert.False(screen.Busy);

        label.Text = "1";
        screen.Step(0);

        Assert.Equal(new SKRect(200, 300, 300, 340), Assert.Single(screen.TakeTouched()));
    }
}
