namespace Vantrel.Stage.Tests;

public class ArrowNavigationTests : KeyboardTests
{
    sealed class TextField : TextEdit;

    static Row CreateRow(float height, params Node[] children) =>
        new()
        {
            Height = height,
            Gap = 10,
            Align = Align.Stretch,
            Children = children,
        };

    /// <summary>The last button of the list is far below the others, so it isn't in view at first.</summary>
    [Fact]
    public void Arrow_key_focuses_a_visible_neighbour_or_scrolls_if_none_exists()
    {
        TestButton first = new() { Height = 60 };
        TestButton second = new() { Height = 60 };
        TestButton last = new() { Height = 60 };
        var list = new ScrollView
        {
            Width = 300,
            Height = 200,
            Child = new Column { Children = [first, second, new Node { Height = 900 }, last] },
        };
        TestButton besideList = new() { Width = 300, Height = 200 };
        ReplacePage(new Column { Children = [new Row { Children = [list, besideList] }] });

        PressAndCheckFocus((Key.Right, first), (Key.Down, second), (Key.Right, besideList), (Key.Left, second));
        Assert.Equal(0, list.ScrollOffset);

        PressAndCheckFocus((Key.Down, second));
        screen.RunUntilIdle();
        Assert.True(list.ScrollOffset > 0);

        screen.Press(Key.End);
        screen.RunUntilIdle();
        PressAndCheckFocus((Key.Down, last));
    }

    /// <summary>Three buttons fit into the view. Below the buttons, there is only text, which can't have the focus.</summary>
    [Fact]
    public void Focus_moves_along_when_keys_scroll_a_long_list()
    {
        TestButton[] buttons = [.. Enumerable.Range(0, 10).Select(_ => new TestButton { Height = 60 })];
        var text = new Node { Height = 900 };
        var list = page.Column.Add(
            new ScrollView
            {
                Height = 200,
                Child = new Column { Children = [.. buttons, text] },
            }
        );
        screen.Step(0);

        PressAndCheckFocus(
            (Key.Down, buttons[0]),
            (Key.Down, buttons[1]),
            (Key.PageDown, buttons[4]),
            (Key.Home, buttons[0]),
            (Key.PageDown, buttons[3]),
            (Key.PageUp, buttons[0])
        );

        PressAndCheckFocus((Key.End, buttons[0]));
        Assert.True(list.IsAtEnd);
    }

    /// <summary>The first button is partly scrolled out of view, and then both are.</summary>
    [Fact]
    public void Down_key_focuses_the_first_visible_button_in_a_list_or_scrolls()
    {
        TestButton first = new() { Height = 60 };
        TestButton second = new() { Height = 60 };
        var list = new ScrollView
        {
            Height = 200,
            Child = new Column { Children = [first, second, new Node { Height = 900 }] },
        };
        ReplacePage(list);

        const float WithinFirst = 30;
        list.ScrollOffset = WithinFirst;
        PressAndCheckFocus((Key.Down, second));

        screen.Focus.Set(null);
        const float BelowAllButtons = 400;
        list.ScrollOffset = BelowAllButtons;
        screen.Press(Key.Down);
        screen.RunUntilIdle();
        Assert.Null(screen.Focus.Node);
        Assert.True(list.ScrollOffset > BelowAllButtons);
    }

    /// <summary>In a wide window, there are buttons on both sides of the page.</summary>
    [Fact]
    public void Arrow_key_does_not_skip_the_page_between_its_two_sides()
    {
        const float RightSide = Screen.PageWidth + 100;
        TestButton leftOfPage = CreateButtonAt(-200, 0);
        TestButton rightOfPage = CreateButtonAt(RightSide, 0);
        TestButton lowerRightOfPage = CreateButtonAt(RightSide, 150);
        TestButton onPage = CreateButtonAt(0, 100);
        onPage.Width = 300;
        onPage.Height = 200;
        screen.Add(new Node { Children = [leftOfPage, rightOfPage, lowerRightOfPage] });
        ReplacePage(new Node { Children = [onPage] }, focusedNode: leftOfPage);

        PressAndCheckFocus(
            (Key.Right, onPage),
            (Key.Right, lowerRightOfPage),
            (Key.Up, rightOfPage),
            (Key.Left, onPage)
        );

        static TestButton CreateButtonAt(float x, float y) =>
            new()
            {
                Width = 100,
                Height = 60,
                Shift = new(x, y),
            };
    }

    /// <summary>
    /// The button beside the page is as high as both buttons of the page together. From there, the arrow key leads back to
    /// the button at which the manager left the page.
    /// </summary>
    [Fact]
    public void Arrow_key_from_beside_the_page_keeps_to_the_same_height()
    {
        TestButton row = new()
        {
            Width = 600,
            Height = 100,
            Shift = new(60, 800),
        };
        TestButton footer = new()
        {
            Width = Screen.PageWidth,
            Height = 100,
            Shift = new(0, 1180),
        };
        TestButton besidePage = new()
        {
            Width = 200,
            Height = 600,
            Shift = new(Screen.PageWidth + 10, 650),
        };
        ReplacePage(new Node { Children = [row, footer, besidePage] }, focusedNode: besidePage);

        PressAndCheckFocus((Key.Left, row), (Key.Down, footer), (Key.Right, besidePage), (Key.Left, footer));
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
    public void Down_key_enters_a_panel_and_leads_through_its_buttons()
    {
        TestButton first = new() { Height = 60 };
        TestButton second = new() { Height = 60 };
        TestButton panel = new() { Height = 200, Children = [new Column { Children = [first, second] }] };
        TestButton below = new() { Height = 60 };
        ReplacePage(new Column { Children = [panel, below] }, focusedNode: panel);

        PressAndCheckFocus((Key.Down, first), (Key.Down, second), (Key.Down, below), (Key.Up, second));
    }

    /// <summary>Between two rows of two buttons, there is a button that is as wide as both.</summary>
    [Fact]
    public void Up_and_down_keys_keep_their_column_past_wide_buttons()
    {
        TestButton upperLeft = new() { Grow = 1 };
        TestButton upperRight = new() { Grow = 1 };
        TestButton wide = new() { Height = 60 };
        TestButton lowerLeft = new() { Grow = 1 };
        TestButton lowerRight = new() { Grow = 1 };
        ReplacePage(
            new Column
            {
                Children = [CreateRow(60, upperLeft, upperRight), wide, CreateRow(60, lowerLeft, lowerRight)],
            },
            focusedNode: upperLeft
        );

        PressAndCheckFocus(
            (Key.Right, upperRight),
            (Key.Down, wide),
            (Key.Down, lowerRight),
            (Key.Up, wide),
            (Key.Up, upperRight)
        );
    }

    /// <summary>There are two rows of two cards. Each card can be pressed, and has three small buttons in it.</summary>
    [Fact]
    public void Arrow_keys_lead_from_card_to_card_past_the_buttons_inside_them()
    {
        TestButton upperLeft = CreateCardWithButtons();
        TestButton upperRight = CreateCardWithButtons();
        TestButton lowerLeft = CreateCardWithButtons();
        TestButton lowerRight = CreateCardWithButtons();
        var upperRow = new Row { Children = [upperLeft, upperRight] };
        var lowerRow = new Row { Children = [lowerLeft, lowerRight] };
        ReplacePage(new Column { Children = [upperRow, lowerRow] }, focusedNode: upperLeft);

        PressAndCheckFocus(
            (Key.Right, upperRight),
            (Key.Down, lowerRight),
            (Key.Left, lowerLeft),
            (Key.Up, upperLeft),
            (Key.Down, lowerLeft)
        );

        static TestButton CreateCardWithButtons() =>
            new()
            {
                Height = 200,
                Grow = 1,
                Children = [CreateRow(40, [.. Enumerable.Range(0, 3).Select(_ => new TestButton { Grow = 1 })])],
            };
    }

    /// <summary>
    /// Below two buttons, there are two cards with a small button in each. The left card can be pressed itself, and the
    /// right one can't.
    /// </summary>
    [Fact]
    public void Arrow_keys_reach_the_only_button_of_an_unpressable_card()
    {
        TestButton upperLeft = new() { Grow = 1 };
        TestButton upperRight = new() { Grow = 1 };
        TestButton buttonInLeftCard = new()
        {
            Width = 40,
            Height = 40,
            Shift = new(280, 10),
        };
        TestButton leftCard = new() { Grow = 1, Children = [buttonInLeftCard] };
        TestButton buttonInRightCard = new()
        {
            Width = 100,
            Height = 50,
            Shift = new(20, 140),
        };
        var rightCard = new Node { Grow = 1, Children = [buttonInRightCard] };
        ReplacePage(
            new Column { Children = [CreateRow(200, upperLeft, upperRight), CreateRow(200, leftCard, rightCard)] },
            focusedNode: upperRight
        );

        PressAndCheckFocus((Key.Down, buttonInRightCard), (Key.Left, leftCard), (Key.Up, upperLeft));

        screen.Focus.Set(buttonInLeftCard, byKey: true);
        PressAndCheckFocus((Key.Right, buttonInRightCard));
    }

    [Fact]
    public void Right_key_leaves_a_text_field_only_if_the_field_is_empty()
    {
        TextField field = new() { Width = 200 };
        TestButton besideField = new() { Width = 100, Height = 60 };
        ReplacePage(new Column { Children = [new Row { Children = [field, besideField] }] }, focusedNode: field);

        PressAndCheckFocus((Key.Right, besideField), (Key.Left, field));

        field.Text = "Hi";
        PressAndCheckFocus((Key.Right, field));
    }

    /// <summary>The cursor moves up to the first line, then to its beginning, and then leaves the field.</summary>
    [Fact]
    public void Up_key_leaves_a_text_field_from_the_beginning_of_its_text()
    {
        TestButton above = new() { Height = 60 };
        TextField field = new()
        {
            Height = 100,
            Lines = 3,
            Text = "One\nTwo",
        };
        ReplacePage(new Column { Children = [above, field] }, focusedNode: above);

        PressAndCheckFocus((Key.Down, field), (Key.Up, field), (Key.Up, field), (Key.Up, above));
    }
}
