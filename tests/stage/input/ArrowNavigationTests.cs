namespace Vantrel.Stage.Tests;

public class ArrowNavigationTests : KeyboardTests
{
    sealed class Field : TextEdit;

    [Fact]
    public void Arrow_key_focuses_a_visible_neighbour_or_scrolls_if_none_exists()
    {
        page.Destroy();
        TestButton top = new() { Height = 60 };
        TestButton next = new() { Height = 60 };
        TestButton far = new() { Height = 60 };
        TestButton aside = new() { Width = 300, Height = 200 };
        var scroll = new ScrollView
        {
            Width = 300,
            Height = 200,
            Child = new Column { Children = [top, next, new Node { Height = 900 }, far] },
        };
        screen.Add(new Column { Children = [new Row { Children = [scroll, aside] }] });
        screen.Step(0);
        PressAndCheckFocus((Key.Right, top), (Key.Down, next), (Key.Right, aside), (Key.Left, next), (Key.Down, next));
        screen.RunUntilIdle();
        Assert.True(scroll.ScrollOffset > 0);
        screen.Press(Key.End);
        screen.RunUntilIdle();
        screen.Press(Key.Down);
        Assert.Same(far, screen.Focus.Node);
    }

    [Fact]
    public void Focus_moves_along_when_keys_scroll_a_long_list()
    {
        TestButton[] rows = [.. Enumerable.Range(0, 10).Select(_ => new TestButton { Height = 60 })];
        var list = page.First.Parent!.Add(
            new ScrollView
            {
                Height = 200,
                Child = new Column { Children = [.. rows, new Node { Height = 900 }] },
            }
        );
        screen.Step(0);
        PressAndCheckFocus(
            (Key.Down, rows[0]),
            (Key.Down, rows[1]),
            (Key.PageDown, rows[4]),
            (Key.Home, rows[0]),
            (Key.PageDown, rows[3]),
            (Key.PageUp, rows[0])
        );

        // nothing at the end of the list can have the focus, so the focus stays where it is
        screen.Press(Key.End);
        Assert.Same(rows[0], screen.Focus.Node);
        Assert.True(list.IsAtEnd);
    }

    [Fact]
    public void Down_key_focuses_the_first_visible_button_in_a_list_or_scrolls()
    {
        page.Destroy();
        TestButton top = new() { Height = 60 };
        TestButton next = new() { Height = 60 };
        var scroll = screen.Add(
            new ScrollView
            {
                Height = 200,
                Child = new Column { Children = [top, next, new Node { Height = 900 }] },
            }
        );
        screen.Step(0);
        scroll.ScrollOffset = 30;
        screen.Press(Key.Down);
        Assert.Same(next, screen.Focus.Node);

        screen.Focus.Set(null);
        scroll.ScrollOffset = 400;
        screen.Press(Key.Down);
        screen.RunUntilIdle();
        Assert.Null(screen.Focus.Node);
        Assert.True(scroll.ScrollOffset > 400);
    }

    [Fact]
    public void Arrow_key_does_not_skip_the_page_between_its_two_sides()
    {
        page.Destroy();
        TestButton menu = new()
        {
            Width = 100,
            Height = 60,
            Shift = new(-200, 0),
        };
        TestButton between = new()
        {
            Width = 300,
            Height = 200,
            Shift = new(0, 100),
        };
        TestButton desk = new()
        {
            Width = 100,
            Height = 60,
            Shift = new(Screen.PageWidth + 100, 0),
        };
        var low = new TestButton
        {
            Width = 100,
            Height = 60,
            Shift = new(Screen.PageWidth + 100, 150),
        };
        screen.Add(new Node { Children = [menu, desk, low] });
        screen.Add(new Node { Children = [between] });
        screen.Step(0);
        screen.Focus.Set(menu, byKey: true);
        PressAndCheckFocus((Key.Right, between), (Key.Right, low), (Key.Up, desk), (Key.Left, between));
    }

    [Fact]
    public void Arrow_key_from_beside_the_page_keeps_to_the_same_height()
    {
        page.Destroy();
        TestButton row = new()
        {
            Width = 600,
            Height = 100,
            Shift = new(60, 800),
        };
        TestButton foot = new()
        {
            Width = Screen.PageWidth,
            Height = 100,
            Shift = new(0, 1180),
        };
        var chat = new TestButton
        {
            Width = 200,
            Height = 600,
            Shift = new(Screen.PageWidth + 10, 650),
        };
        screen.Add(new Node { Children = [row, foot, chat] });
        screen.Step(0);
        screen.Focus.Set(chat, byKey: true);
        PressAndCheckFocus((Key.Left, row), (Key.Down, foot), (Key.Right, chat), (Key.Left, foot));
    }

    [Fact]
    public void The_arrow_keys_stay_in_a_spotlight()
    {
        screen.Focus.Set(page.First, byKey: true);
        screen.Add(new Spotlight(page.First));
        screen.Step(1);
        PressAndCheckFocus((Key.Down, page.First), (Key.Tab, page.First));
    }

    [Fact]
    public void Down_key_enters_a_panel_and_keeps_its_column_below_wide_buttons()
    {
        page.Destroy();
        TestButton panel = new() { Height = 200 };
        TestButton first = new() { Height = 60 };
        TestButton second = new() { Height = 60 };
        TestButton wide = new() { Height = 60 };
        TestButton left = new() { Grow = 1 };
        TestButton right = new() { Grow = 1 };
        TestButton under = new() { Grow = 1 };
        TestButton beside = new() { Grow = 1 };
        panel.Add(new Column { Children = [first, second] });
        screen.Add(new Column { Children = [panel, Pair(left, right), wide, Pair(under, beside)] });
        screen.Step(0);
        screen.Focus.Set(panel, byKey: true);
        PressAndCheckFocus(
            (Key.Down, first),
            (Key.Down, second),
            (Key.Down, left),
            (Key.Up, second),
            (Key.Down, left),
            (Key.Right, right)
        );
        PressAndCheckFocus((Key.Down, wide), (Key.Down, beside), (Key.Up, wide), (Key.Up, right));

        static Row Pair(Node one, Node other) =>
            new()
            {
                Height = 60,
                Align = Align.Stretch,
                Children = [one, other],
            };
    }

    [Fact]
    public void Arrow_keys_lead_from_card_to_card_past_the_buttons_inside_them()
    {
        page.Destroy();
        TestButton[] cards = [.. Enumerable.Range(0, 4).Select(_ => new TestButton { Height = 200, Grow = 1 })];
        foreach (var card in cards)
            card.Add(
                new Row
                {
                    Height = 40,
                    Align = Align.Stretch,
                    Children = [.. Enumerable.Range(0, 3).Select(_ => new TestButton { Grow = 1 })],
                }
            );
        screen.Add(new Column { Children = [new Row { Children = cards[..2] }, new Row { Children = cards[2..] }] });
        screen.Step(0);
        screen.Focus.Set(cards[0], byKey: true);
        PressAndCheckFocus(
            (Key.Right, cards[1]),
            (Key.Down, cards[3]),
            (Key.Left, cards[2]),
            (Key.Up, cards[0]),
            (Key.Down, cards[2])
        );
    }

    [Fact]
    public void Arrow_keys_reach_the_only_button_of_an_unpressable_card()
    {
        page.Destroy();
        TestButton left = new() { Grow = 1 };
        TestButton right = new() { Grow = 1 };
        TestButton card = new() { Grow = 1 };
        TestButton about = new()
        {
            Width = 40,
            Height = 40,
            Shift = new(280, 10),
        };
        TestButton open = new()
        {
            Width = 100,
            Height = 50,
            Shift = new(20, 140),
        };
        card.Add(about);
        screen.Add(new Column { Children = [Pair(left, right), Pair(card, new Node { Grow = 1, Children = [open] })] });
        screen.Step(0);
        screen.Focus.Set(right, byKey: true);
        PressAndCheckFocus((Key.Down, open), (Key.Left, card), (Key.Up, left));
        screen.Focus.Set(about, byKey: true);
        PressAndCheckFocus((Key.Right, open));

        static Row Pair(Node one, Node other) =>
            new()
            {
                Height = 200,
                Gap = 10,
                Align = Align.Stretch,
                Children = [one, other],
            };
    }

    [Fact]
    public void Arrow_keys_leave_a_text_field_if_its_cursor_cannot_move()
    {
        page.Destroy();
        Field line = new() { Width = 200 };
        Field text = new()
        {
            Width = 200,
            Height = 100,
            Lines = 3,
            Text = "One\nTwo",
        };
        TestButton send = new() { Width = 100, Height = 60 };
        TestButton below = new() { Height = 60 };
        screen.Add(new Column { Children = [new Row { Children = [line, send] }, text, below] });
        screen.Step(0);
        screen.Focus.Set(line, byKey: true);
        PressAndCheckFocus((Key.Right, send), (Key.Left, line));
        line.Text = "Hi";
        PressAndCheckFocus((Key.Right, line), (Key.Down, text), (Key.Up, text), (Key.Up, text), (Key.Up, line));
    }
}
