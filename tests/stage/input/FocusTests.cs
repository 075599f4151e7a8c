namespace Vantrel.Stage.Tests;

public class FocusTests
{
    sealed class Page : View
    {
        public readonly Block First = new() { Height = 60 }, Second = new() { Height = 60 };

        protected override Node Build() => new Column { Children = [First, Second] };
    }

    sealed class Desk(Block menu) : View
    {
        protected override bool StandsBeside => true;

        protected override Node Build() => menu;
    }

    sealed class Dialog : Popup
    {
        public readonly Block Out = new() { Height = 60 }, Yes = new() { Height = 60, IsDefault = true };

        protected internal override Node KeysBeginAfter => Out;

        protected override Node Build() => new Column { Width = 400, Children = [Out, Yes] };
    }

    sealed class Field : TextEdit;

    sealed class Cloud : Bubble;

    readonly Screen screen = new();
    readonly Page page;

    public FocusTests()
    {
        page = screen.Add(new Page());
        screen.Step(0);
        screen.Press(Key.Tab, Key.Tab);
    }

    [Fact]
    public void Keys_go_on_where_they_were_before_a_popup_or_another_page()
    {
        screen.Above.Add(new Dialog());
        screen.Rest();
        screen.Press(Key.Escape);
        screen.Rest();
        Assert.Equal((page.Second, true), (screen.Focus.Node, screen.Focus.ByKey));

        page.Active = false;
        var next = screen.Add(new Page());
        screen.Press(Key.Tab);
        Assert.Same(next.First, screen.Focus.Node);
        next.Destroy();
        page.Active = true;
        Assert.Equal((page.Second, true), (screen.Focus.Node, screen.Focus.ByKey));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Keys_come_back_to_what_stands_beside_the_page_and_has_led_to_another(bool isView)
    {
        var menu = new Block { Height = 60 };
        screen.Add<Node>(isView ? new Desk(menu) : menu);
        screen.Step(0);
        screen.Focus.Set(menu, byKey: true);
        page.Active = false;
        screen.Focus.Set(null);
        page.Active = true;
        Assert.Same(menu, screen.Focus.Node);
    }

    [Fact]
    public void Keys_come_to_what_a_popup_is_about_before_the_way_out()
    {
        var dialog = screen.Above.Add(new Dialog());
        screen.Press(Key.Tab);
        Assert.Same(dialog.Yes, screen.Focus.Node);
        screen.Press(Key.Tab);
        Assert.Same(dialog.Out, screen.Focus.Node);
    }

    [Fact]
    public void Enter_that_is_pressed_twice_does_not_press_what_it_has_led_to()
    {
        int answered = 0;
        page.Second.Pressed = () =>
        {
            var dialog = screen.Above.Add(new Dialog());
            dialog.Yes.Pressed = () =>
            {
                answered++;
                dialog.Leave();
            };
        };
        screen.Press(Key.Enter, Key.Enter);
        Assert.Equal(0, answered);
        screen.Rest();
        screen.Step(.4f);
        screen.Press(Key.Enter, Key.Enter);
        Assert.Equal(1, answered);
        screen.Rest();
        Assert.Empty(screen.Above.Children);
    }

    [Fact]
    public void An_arrow_key_leads_to_what_is_in_sight_on_its_side_and_scrolls_where_nothing_is()
    {
        page.Destroy();
        Block top = new() { Height = 60 }, next = new() { Height = 60 }, far = new() { Height = 60 }, aside = new() { Width = 300, Height = 200 };
        var scroll = new Scroll { Width = 300, Height = 200, Child = new Column { Children = [top, next, new Node { Height = 900 }, far] } };
        screen.Add(new Column { Children = [new Row { Children = [scroll, aside] }] });
        screen.Step(0);
        Follow((Key.Right, top), (Key.Down, next), (Key.Right, aside), (Key.Left, next), (Key.Down, next));
        screen.Rest();
        Assert.True(scroll.At > 0);
        screen.Press(Key.End);
        screen.Rest();
        screen.Press(Key.Down);
        Assert.Same(far, screen.Focus.Node);
    }

    [Fact]
    public void The_ring_comes_along_through_a_long_list()
    {
        Block[] rows = [.. Enumerable.Range(0, 10).Select(_ => new Block { Height = 60 })];
        var list = page.First.Parent!.Add(new Scroll { Height = 200, Child = new Column { Children = [.. rows, new Node { Height = 900 }] } });
        screen.Step(0);
        Follow((Key.Down, rows[0]), (Key.Down, rows[1]), (Key.PageDown, rows[4]), (Key.Home, rows[0]), (Key.PageDown, rows[3]), (Key.PageUp, rows[0]));

        // where there is only text, it stays behind
        screen.Press(Key.End);
        Assert.Same(rows[0], screen.Focus.Node);
        Assert.True(list.IsAtEnd);
    }

    [Fact]
    public void Down_begins_at_the_first_thing_in_sight_of_a_list_and_scrolls_where_there_is_only_text()
    {
        page.Destroy();
        Block top = new() { Height = 60 }, next = new() { Height = 60 };
        var scroll = screen.Add(new Scroll { Height = 200, Child = new Column { Children = [top, next, new Node { Height = 900 }] } });
        screen.Step(0);
        scroll.At = 30;
        screen.Press(Key.Down);
        Assert.Same(next, screen.Focus.Node);

        screen.Focus.Set(null);
        scroll.At = 400;
        screen.Press(Key.Down);
        screen.Rest();
        Assert.Null(screen.Focus.Node);
        Assert.True(scroll.At > 400);
    }

    [Fact]
    public void An_arrow_key_does_not_leap_over_the_page_from_what_stands_beside_it()
    {
        page.Destroy();
        Block menu = new() { Width = 100, Height = 60, Shift = new(-200, 0) }, between = new() { Width = 300, Height = 200, Shift = new(0, 100) };
        Block desk = new() { Width = 100, Height = 60, Shift = new(Screen.PageWidth + 100, 0) };
        var low = new Block { Width = 100, Height = 60, Shift = new(Screen.PageWidth + 100, 150) };
        screen.Add(new Node { Children = [menu, desk, low] });
        screen.Add(new Node { Children = [between] });
        screen.Step(0);
        screen.Focus.Set(menu, byKey: true);
        Follow((Key.Right, between), (Key.Right, low), (Key.Up, desk), (Key.Left, between));
    }

    [Fact]
    public void From_beside_the_page_the_arrow_leads_to_what_is_level_with_it()
    {
        page.Destroy();
        Block row = new() { Width = 600, Height = 100, Shift = new(60, 800) }, foot = new() { Width = Screen.PageWidth, Height = 100, Shift = new(0, 1180) };
        var chat = new Block { Width = 200, Height = 600, Shift = new(Screen.PageWidth + 10, 650) };
        screen.Add(new Node { Children = [row, foot, chat] });
        screen.Step(0);
        screen.Focus.Set(chat, byKey: true);
        Follow((Key.Left, row), (Key.Down, foot), (Key.Right, chat), (Key.Left, foot));
    }

    [Fact]
    public void The_arrow_keys_stay_in_a_spotlight()
    {
        screen.Focus.Set(page.First, byKey: true);
        screen.Add(new Spotlight(page.First));
        screen.Step(1);
        Follow((Key.Down, page.First), (Key.Tab, page.First));
    }

    [Fact]
    public void The_ring_comes_back_when_a_spotlight_elsewhere_is_gone()
    {
        var light = screen.Add(new Spotlight(page.First) { OnlyShows = true });
        screen.Step(1);
        screen.Press(Key.Down);
        Assert.Null(screen.Focus.Node);
        light.Destroy();
        Assert.Same(page.Second, screen.Focus.Node);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void The_ring_stays_on_its_row_when_the_list_is_drawn_anew(bool wraps)
    {
        var list = screen.Add(new Column());
        Show(("Leeds", 3), ("Cork", 9));
        screen.Focus.Set(AcceptOf(1), byKey: true);
        Show(("Galle", 5), ("Leeds", 2), ("Cork", 8));
        Assert.Same(AcceptOf(2), screen.Focus.Node);
        // another one that has come to its place isn't meant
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
                var style = new TextStyle(Face.Text, 22, SKColors.White);
                Node words = wraps ? new Paragraph(club, style) : new Label(club, style);
                list.Add(new Row { Children = [words, new Block { Width = 90, Height = 60 }, new Label($"{seconds} s ago", style)] });
            }
            screen.Step(0);
        }
    }

    [Theory, InlineData(Key.Down), InlineData(Key.Up), InlineData(Key.Tab), InlineData(Key.Enter)]
    public void Keys_go_on_in_the_place_of_what_is_done_and_gone(Key next)
    {
        var list = page.First.Parent!;
        list.Add(new Block { Height = 60, IsDefault = true }, 0);
        Block row = new() { Height = 60 }, last = new() { Height = 60 };
        list.Add(row);
        list.Add(last);
        screen.Step(0);
        screen.Focus.Set(row, byKey: true);
        row.Destroy();
        screen.Step(0);
        screen.Press(next);
        Assert.Same(last, screen.Focus.Node);

        // a popup has led to its end
        screen.Above.Add(new Dialog());
        screen.Rest();
        last.Active = false;
        screen.Press(Key.Escape);
        screen.Rest();
        Assert.Null(screen.Focus.Node);
        screen.Press(next);
        Assert.Same(page.Second, screen.Focus.Node);
    }

    [Theory, InlineData(Key.Up, 0), InlineData(Key.Tab, 2), InlineData(Key.Down, 2)]
    public void An_arrow_does_not_lead_back_from_where_something_is_gone(Key next, int to)
    {
        var list = page.First.Parent!;
        Block above = new() { Height = 200 }, gone = new() { Height = 60 }, below = new() { Height = 60 };
        Node held = new() { Height = 60, Children = [gone] };
        foreach (var row in new Node[] { above, held, below }) list.Add(row);
        screen.Step(0);
        screen.Focus.Set(gone, byKey: true);
        gone.Active = false;
        screen.Press(next);
        Assert.Same(new[] { above, gone, below }[to], screen.Focus.Node);
    }

    [Fact]
    public void Down_leads_into_a_panel_and_goes_on_straight_below_what_is_wide()
    {
        page.Destroy();
        Block panel = new() { Height = 200 }, first = new() { Height = 60 }, second = new() { Height = 60 }, wide = new() { Height = 60 };
        Block left = new() { Grow = 1 }, right = new() { Grow = 1 }, under = new() { Grow = 1 }, beside = new() { Grow = 1 };
        panel.Add(new Column { Children = [first, second] });
        screen.Add(new Column { Children = [panel, Pair(left, right), wide, Pair(under, beside)] });
        screen.Step(0);
        screen.Focus.Set(panel, byKey: true);
        Follow((Key.Down, first), (Key.Down, second), (Key.Down, left), (Key.Up, second), (Key.Down, left), (Key.Right, right));
        Follow((Key.Down, wide), (Key.Down, beside), (Key.Up, wide), (Key.Up, right));

        static Row Pair(Node one, Node other) => new() { Height = 60, Cross = Cross.Stretch, Children = [one, other] };
    }

    [Fact]
    public void Arrow_keys_lead_from_card_to_card_past_what_explains_them()
    {
        page.Destroy();
        Block[] cards = [.. Enumerable.Range(0, 4).Select(_ => new Block { Height = 200, Grow = 1 })];
        foreach (var card in cards)
            card.Add(new Row { Height = 40, Cross = Cross.Stretch, Children = [.. Enumerable.Range(0, 3).Select(_ => new Block { Grow = 1 })] });
        screen.Add(new Column { Children = [new Row { Children = cards[..2] }, new Row { Children = cards[2..] }] });
        screen.Step(0);
        screen.Focus.Set(cards[0], byKey: true);
        Follow((Key.Right, cards[1]), (Key.Down, cards[3]), (Key.Left, cards[2]), (Key.Up, cards[0]), (Key.Down, cards[2]));
    }

    [Fact]
    public void A_card_that_is_pressed_at_its_foot_lies_below_and_beside_others_like_any_card()
    {
        page.Destroy();
        Block left = new() { Grow = 1 }, right = new() { Grow = 1 }, card = new() { Grow = 1 };
        Block about = new() { Width = 40, Height = 40, Shift = new(280, 10) }, open = new() { Width = 100, Height = 50, Shift = new(20, 140) };
        card.Add(about);
        screen.Add(new Column { Children = [Pair(left, right), Pair(card, new Node { Grow = 1, Children = [open] })] });
        screen.Step(0);
        screen.Focus.Set(right, byKey: true);
        Follow((Key.Down, open), (Key.Left, card), (Key.Up, left));
        screen.Focus.Set(about, byKey: true);
        Follow((Key.Right, open));

        static Row Pair(Node one, Node other) => new() { Height = 200, Gap = 10, Cross = Cross.Stretch, Children = [one, other] };
    }

    [Fact]
    public void The_keys_learn_why_something_can_not_be_pressed_now()
    {
        int asked = 0;
        (page.First.Enabled, page.Second.Enabled) = (false, false);
        page.Second.Tip = () =>
        {
            asked++;
            return new Cloud { Width = 100, Height = 50 };
        };
        screen.Focus.Set(null);
        screen.Press(Key.Tab);
        Assert.Same(page.Second, screen.Focus.Node);
        screen.Press(Key.Enter);
        Assert.Equal(1, asked);
    }

    [Fact]
    public void Arrow_keys_leave_a_field_when_there_is_nothing_to_do_in_it()
    {
        page.Destroy();
        Field line = new() { Width = 200 }, text = new() { Width = 200, Height = 100, Lines = 3, Text = "One\nTwo" };
        Block send = new() { Width = 100, Height = 60 }, below = new() { Height = 60 };
        screen.Add(new Column { Children = [new Row { Children = [line, send] }, text, below] });
        screen.Step(0);
        screen.Focus.Set(line, byKey: true);
        Follow((Key.Right, send), (Key.Left, line));
        line.Text = "Hi";
        Follow((Key.Right, line), (Key.Down, text), (Key.Up, text), (Key.Up, text), (Key.Up, line));
    }

    [Fact]
    public void Enter_that_is_pressed_twice_in_a_menu_does_not_press_what_is_on_the_page()
    {
        var (menu, main, pressed) = (new Block { Height = 60 }, new Block { Height = 60, IsDefault = true }, 0);
        main.Pressed = () => pressed++;
        menu.Pressed = () => screen.Focus.LeadOn(screen.Add(new Column { Children = [main] }));
        screen.Add(menu);
        screen.Focus.Set(menu, byKey: true);
        screen.Press(Key.Enter, Key.Enter);
        Assert.Equal((null, 0), (screen.Focus.Node, pressed));
        screen.Stall(1);
        screen.Press(Key.Enter);
        Assert.Equal(0, pressed);
        screen.Stall(.1);
        screen.Press(Key.Enter);
        Assert.Equal((main, 0), (screen.Focus.Node, pressed));
        screen.Press(Key.Enter);
        Assert.Equal(1, pressed);
    }

    [Fact]
    public void Enter_that_goes_on_after_the_last_words_presses_nothing_behind_them()
    {
        int pressed = 0;
        var main = page.First.Parent!.Add(new Block { Height = 60, IsDefault = true, Pressed = () => pressed++ });
        screen.Focus.Set(null);
        screen.Press(Key.Enter);
        Assert.Same(main, screen.Focus.Node);
        var words = screen.Above.Add(new Dialog());
        words.Yes.Pressed = words.Leave;
        for (int i = 0; i < 3; i++)
        {
            screen.Step(.4f);
            screen.Step(.4f);
            screen.Press(Key.Enter);
        }
        Assert.Equal((main, 0), (screen.Focus.Node, pressed));
        screen.Step(1);
        screen.Press(Key.Enter);
        Assert.Equal(1, pressed);
    }

    [Fact]
    public void Enter_answers_a_popup_but_only_leads_to_what_comes_then_or_lies_in_its_list()
    {
        var (answered, accepted) = (0, 0);
        var dialog = screen.Add(new Dialog());
        dialog.Yes.Pressed = () => answered++;
        screen.Stall(1);
        screen.Press(Key.Enter);
        Assert.Equal(1, answered);
        // what takes its place hasn't been seen yet
        dialog.Yes.Active = false;
        var (more, asked) = (dialog.Out.Parent!.Add(new Block { Height = 60, IsDefault = true }), 0);
        more.Pressed = () => asked++;
        screen.Stall(1);
        screen.Stall(.1);
        screen.Press(Key.Enter);
        Assert.Equal((more, 0), (screen.Focus.Node, asked));
        more.Destroy();

        var accept = new Block { Height = 60, IsDefault = true, Pressed = () => accepted++ };
        dialog.Out.Parent.Add(new Scroll { Height = 60, Children = [accept] });
        screen.Stall(1);
        screen.Stall(.1);
        screen.Press(Key.Enter);
        Assert.Equal((accept, 0), (screen.Focus.Node, accepted));
    }

    [Fact]
    public void Enter_pays_only_for_what_the_ring_is_on()
    {
        int paid = 0;
        var dialog = screen.Add(new Dialog());
        dialog.Yes.Active = false;
        var offer = dialog.Out.Parent!.Add(new Offer { Height = 60, IsDefault = true, Pressed = () => paid++ });
        screen.Stall(1);
        screen.Press(Key.Enter);
        Assert.Equal((offer, 0), (screen.Focus.Node, paid));
        screen.Stall(1);
        screen.Press(Key.Enter);
        Assert.Equal(1, paid);
    }

    [Fact]
    public void Control_with_Enter_leads_to_the_main_button_from_anywhere_and_up_back_there()
    {
        page.Destroy();
        var (listed, saved) = (0, 0);
        Block row = new() { Height = 60, Pressed = () => listed++ }, save = new() { Height = 60, IsDefault = true, Pressed = () => saved++ };
        screen.Add(new Column { Children = [row, new Block { Height = 60 }, save] });
        screen.Step(0);
        screen.Focus.Set(row, byKey: true);
        screen.Focus.Press(new(Key.Enter, Command: true));
        Assert.Equal((save, 0, 0), (screen.Focus.Node, listed, saved));
        screen.Focus.Press(new(Key.Enter, Command: true));
        Assert.Equal((0, 1), (listed, saved));
        Follow((Key.Up, row));
    }

    [Fact]
    public void From_a_main_button_among_others_up_leads_to_the_next_of_them()
    {
        page.Destroy();
        Block first = new() { Height = 60 }, easy = new() { Height = 60 }, main = new() { Height = 60, IsDefault = true };
        screen.Add(new Column { Children = [first, new Column { Children = [easy, main] }] });
        screen.Step(0);
        screen.Focus.Set(first, byKey: true);
        screen.Focus.Press(new(Key.Enter, Command: true));
        Follow((Key.Up, easy));
    }

    sealed class Offer : Pressable
    {
        protected override bool Costs => true;
    }

    void Follow(params (Key Key, Node Reached)[] way)
    {
        foreach (var (key, reached) in way)
        {
            screen.Press(key);
            Assert.Same(reached, screen.Focus.Node);
        }
    }
}
