namespace Vantrel.Stage.Tests;

public class FocusTests : KeyboardTests
{
    sealed class Desk(TestButton menu) : View
    {
        protected override bool IsSidePanel => true;

        protected override Node Build() => menu;
    }

    sealed class TestBubble : Bubble;

    [Fact]
    public void Focus_returns_to_its_node_after_a_popup_or_another_page()
    {
        screen.TopLayer.Add(new Dialog());
        screen.RunUntilIdle();
        screen.Press(Key.Escape);
        screen.RunUntilIdle();
        Assert.Equal((page.Second, true), (screen.Focus.Node, screen.Focus.IsFromKeyboard));

        page.Active = false;
        var next = screen.Add(new TwoButtonPage());
        screen.Press(Key.Tab);
        Assert.Same(next.First, screen.Focus.Node);
        next.Destroy();
        page.Active = true;
        Assert.Equal((page.Second, true), (screen.Focus.Node, screen.Focus.IsFromKeyboard));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Focus_returns_to_the_menu_when_its_page_is_active_again(bool isView)
    {
        var menu = new TestButton { Height = 60 };
        screen.Add<Node>(isView ? new Desk(menu) : menu);
        screen.Step(0);
        screen.Focus.Set(menu, byKey: true);
        page.Active = false;
        screen.Focus.Set(null);
        page.Active = true;
        Assert.Same(menu, screen.Focus.Node);
    }

    [Fact]
    public void Tab_reaches_a_popups_main_button_before_its_close_button()
    {
        var dialog = screen.TopLayer.Add(new Dialog());
        screen.Press(Key.Tab);
        Assert.Same(dialog.Yes, screen.Focus.Node);
        screen.Press(Key.Tab);
        Assert.Same(dialog.CloseButton, screen.Focus.Node);
    }

    [Fact]
    public void Focus_returns_when_a_spotlight_on_another_node_is_gone()
    {
        var light = screen.Add(new Spotlight(page.First) { IsViewOnly = true });
        screen.Step(1);
        screen.Press(Key.Down);
        Assert.Null(screen.Focus.Node);
        light.Destroy();
        Assert.Same(page.Second, screen.Focus.Node);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Focus_stays_on_the_same_row_when_a_list_is_rebuilt(bool wraps)
    {
        var list = screen.Add(new Column());
        Show(("Leeds", 3), ("Cork", 9));
        screen.Focus.Set(AcceptOf(1), byKey: true);
        Show(("Galle", 5), ("Leeds", 2), ("Cork", 8));
        Assert.Same(AcceptOf(2), screen.Focus.Node);
        // a different row in the same place doesn't get the focus
        Show(("Galle", 5), ("Leeds", 2), ("Delhi", 8));
        Assert.Null(screen.Focus.Node);
        screen.Focus.Set(AcceptOf(1), byKey: true);
        Show(("Leeds", 5), ("Leeds", 2));
        Assert.Null(screen.Focus.Node);

        Node AcceptOf(int row) => list.Children[row].Children[1];

        void Show(params (string Club, int Seconds)[] requests)
        {
            list.DestroyChildren();
            foreach (var (club, seconds) in requests)
            {
                var style = new TextStyle(FontFace.Text, 22, SKColors.White);
                Node words = wraps ? new Paragraph(club, style) : new Label(club, style);
                list.Add(
                    new Row
                    {
                        Children =
                        [
                            words,
                            new TestButton { Width = 90, Height = 60 },
                            new Label($"{seconds} s ago", style),
                        ],
                    }
                );
            }
            screen.Step(0);
        }
    }

    [Theory, InlineData(Key.Down), InlineData(Key.Up), InlineData(Key.Tab), InlineData(Key.Enter)]
    public void Next_key_continues_from_the_place_of_a_removed_node(Key next)
    {
        var list = page.First.Parent!;
        list.Add(new TestButton { Height = 60, IsDefault = true }, 0);
        TestButton row = new() { Height = 60 };
        TestButton last = new() { Height = 60 };
        list.Add(row);
        list.Add(last);
        screen.Step(0);
        screen.Focus.Set(row, byKey: true);
        row.Destroy();
        screen.Step(0);
        screen.Press(next);
        Assert.Same(last, screen.Focus.Node);

        // the focused node disappears while a popup is open
        screen.TopLayer.Add(new Dialog());
        screen.RunUntilIdle();
        last.Active = false;
        screen.Press(Key.Escape);
        screen.RunUntilIdle();
        Assert.Null(screen.Focus.Node);
        screen.Press(next);
        Assert.Same(page.Second, screen.Focus.Node);
    }

    [Fact]
    public void Enter_focuses_the_main_button_among_those_that_replaced_one()
    {
        TestButton done = new()
        {
            Height = 60,
            Grow = 1,
            IsDefault = true,
        };
        TestButton aside = new()
        {
            Height = 60,
            Width = 90,
            Active = false,
        };
        var next = new TestButton
        {
            Height = 60,
            Width = 60,
            IsDefault = true,
            Active = false,
        };
        page.First.Parent!.Add(new Row { Children = [done, aside, next] });
        screen.Step(0);
        screen.Focus.Set(done, byKey: true);
        done.Active = false;
        aside.Active = true;
        next.Active = true;
        screen.Step(0);
        screen.Press(Key.Enter);
        Assert.Same(next, screen.Focus.Node);
    }

    [Theory, InlineData(Key.Up, 0), InlineData(Key.Tab, 2), InlineData(Key.Down, 2)]
    public void Arrow_key_at_a_removed_nodes_place_does_not_lead_back(Key next, int to)
    {
        var list = page.First.Parent!;
        TestButton above = new() { Height = 200 };
        TestButton gone = new() { Height = 60 };
        TestButton below = new() { Height = 60 };
        Node held = new() { Height = 60, Children = [gone] };
        foreach (var row in new Node[] { above, held, below })
            list.Add(row);
        screen.Step(0);
        screen.Focus.Set(gone, byKey: true);
        gone.Active = false;
        screen.Press(next);
        Assert.Same(new[] { above, gone, below }[to], screen.Focus.Node);
    }

    [Fact]
    public void Enter_on_a_disabled_node_shows_its_tip()
    {
        int asked = 0;
        page.First.Enabled = false;
        page.Second.Enabled = false;
        page.Second.Tip = () =>
        {
            asked++;
            return new TestBubble { Width = 100, Height = 50 };
        };
        screen.Focus.Set(null);
        screen.Press(Key.Tab);
        Assert.Same(page.Second, screen.Focus.Node);
        screen.Press(Key.Enter);
        Assert.Equal(1, asked);
    }
}
