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

    /// <summary>
    /// Left leads back to the button from which Right has come.
    /// <code>
    /// first  | besideList
    /// second |
    /// </code>
    /// </summary>
    [Fact]
    public void Arrow_key_focuses_the_neighbour_in_its_direction()
    {
        TestButton first = new() { Height = 60 };
        TestButton second = new() { Height = 60 };
        var list = new ScrollView
        {
            Width = 300,
            Height = 200,
            Child = new Column { Children = [first, second] },
        };
        TestButton besideList = new() { Width = 300, Height = 200 };
        ReplacePage(new Row { Anchor = default(SKPoint), Children = [list, besideList] }, focusedNode: first);

        PressAndCheckFocus((Key.Down, second), (Key.Right, besideList), (Key.Left, second), (Key.Up, first));
    }

    /// <summary>Shows a list with a button at each end, which are so far apart that only one is in view.</summary>
    (ScrollView List, TestButton First, TestButton Last) ShowListWithDistantButtons()
    {
        TestButton first = new() { Height = 60 };
        TestButton last = new() { Height = 60 };
        var list = new ScrollView
        {
            Height = 200,
            Child = new Column { Children = [first, new Node { Height = 900 }, last] },
        };
        ReplacePage(list, focusedNode: first);
        return (list, first, last);
    }

    [Fact]
    public void Down_key_scrolls_a_list_if_its_next_button_is_not_in_view_yet()
    {
        var (list, first, _) = ShowListWithDistantButtons();

        screen.Press(Key.Down);
        screen.RunUntilIdle();

        Assert.Same(first, screen.Focus.Node);
        Assert.True(list.ScrollOffset > 0);
    }

    [Fact]
    public void Down_key_focuses_the_next_button_of_a_list_once_it_is_in_view()
    {
        var (_, _, last) = ShowListWithDistantButtons();
        screen.Press(Key.End); // scrolls to the last button
        screen.RunUntilIdle();

        screen.Press(Key.Down);

        Assert.Same(last, screen.Focus.Node);
    }

    /// <summary>Three rows are in view at a time.</summary>
    [Fact]
    public void Focus_moves_along_when_keys_scroll_a_long_list()
    {
        TestButton[] rows = [.. Enumerable.Range(0, 10).Select(_ => new TestButton { Height = 60 })];
        page.Column.Add(
            new ScrollView
            {
                Height = 200,
                Child = new Column { Children = rows },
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
    }

    [Fact]
    public void Focus_stays_where_it_is_if_no_button_is_at_the_end_of_a_list()
    {
        TestButton row = new() { Height = 60 };
        var list = page.Column.Add(
            new ScrollView
            {
                Height = 200,
                Child = new Column { Children = [row, new Node { Height = 900 }] },
            }
        );
        screen.Step(0);
        screen.Focus.Set(row, byKey: true);

        PressAndCheckFocus((Key.End, row));
        Assert.True(list.IsAtEnd);
    }

    [Fact]
    public void Down_key_in_a_list_focuses_the_first_button_that_is_completely_visible()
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
    }

    [Fact]
    public void Down_key_scrolls_a_list_if_no_button_is_in_view()
    {
        var list = new ScrollView
        {
            Height = 200,
            Child = new Column { Children = [new TestButton { Height = 60 }, new Node { Height = 900 }] },
        };
        ReplacePage(list);
        const float BelowButton = 400;
        list.ScrollOffset = BelowButton;

        screen.Press(Key.Down);
        screen.RunUntilIdle();

        Assert.Null(screen.Focus.Node);
        Assert.True(list.ScrollOffset > BelowButton);
    }

    /// <summary>Creates a button at a position on the page, or beside it.</summary>
    static TestButton CreateButtonAt(float x, float y, float width = 100, float height = 60) =>
        new()
        {
            Width = width,
            Height = height,
            Shift = new(x, y),
        };

    /// <summary>
    /// In a wide window, there are panels on both sides of the page:
    /// <code>
    /// left |        | upperRight
    ///      | onPage | lowerRight
    /// </code>
    /// </summary>
    [Fact]
    public void Arrow_key_does_not_skip_the_page_between_its_two_sides()
    {
        const float LeftOfPage = -200;
        const float RightOfPage = Screen.PageWidth + 100;
        var left = CreateButtonAt(LeftOfPage, 0);
        var upperRight = CreateButtonAt(RightOfPage, 0);
        var lowerRight = CreateButtonAt(RightOfPage, 150);
        screen.Add(new Node { Children = [left, upperRight, lowerRight] });
        var onPage = CreateButtonAt(0, 150);
        ReplacePage(new Node { Children = [onPage] }, focusedNode: left);

        PressAndCheckFocus((Key.Right, onPage), (Key.Right, lowerRight), (Key.Up, upperRight), (Key.Left, onPage));
    }

    /// <summary>
    /// Shows a page with a panel beside it. The footer is nearer to the panel, but the row is as high as its middle.
    /// <code>
    ///   row    | panel
    /// --footer-|
    /// </code>
    /// </summary>
    (TestButton Row, TestButton Footer, TestButton Panel) ShowPageWithPanel()
    {
        var row = CreateButtonAt(x: 60, y: 800, width: 600, height: 100);
        var footer = CreateButtonAt(x: 0, y: 1180, width: Screen.PageWidth, height: 100);
        var panel = CreateButtonAt(x: Screen.PageWidth + 10, y: 650, width: 200, height: 600);
        ReplacePage(new Node { Children = [row, footer, panel] });
        return (row, footer, panel);
    }

    [Fact]
    public void Arrow_key_leads_from_a_panel_to_the_button_at_the_same_height()
    {
        var (row, _, panel) = ShowPageWithPanel();
        screen.Focus.Set(panel, byKey: true);

        PressAndCheckFocus((Key.Left, row));
    }

    [Fact]
    public void Arrow_key_leads_back_from_a_panel_to_where_the_focus_was()
    {
        var (_, footer, panel) = ShowPageWithPanel();
        screen.Focus.Set(footer, byKey: true);

        PressAndCheckFocus((Key.Right, panel), (Key.Left, footer));
    }

    /// <summary>A spotlight darkens everything except one button.</summary>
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

    [Fact]
    public void Arrow_keys_lead_from_card_to_card_past_the_buttons_inside_them()
    {
        TestButton upperLeft = CreateCardWithButtons();
        TestButton upperRight = CreateCardWithButtons();
        TestButton lowerLeft = CreateCardWithButtons();
        TestButton lowerRight = CreateCardWithButtons();
        var upperRow = CreateRow(200, upperLeft, upperRight);
        var lowerRow = CreateRow(200, lowerLeft, lowerRight);
        ReplacePage(new Column { Children = [upperRow, lowerRow] }, focusedNode: upperLeft);

        PressAndCheckFocus(
            (Key.Right, upperRight),
            (Key.Down, lowerRight),
            (Key.Left, lowerLeft),
            (Key.Up, upperLeft),
            (Key.Down, lowerLeft)
        );
    }

    /// <summary>A card that can be pressed, with a row of three buttons inside it.</summary>
    static TestButton CreateCardWithButtons()
    {
        var buttons = CreateRow(
            40,
            new TestButton { Grow = 1 },
            new TestButton { Grow = 1 },
            new TestButton { Grow = 1 }
        );
        return new() { Grow = 1, Children = [buttons] };
    }

    // the places of buttons in a card, of which two are side by side
    static TestButton CreateButtonAtTopRight() => CreateButtonAt(x: 220, y: 10);

    static TestButton CreateButtonAtBottomLeft() => CreateButtonAt(x: 20, y: 140);

    /// <summary>
    /// The arrow keys lead from card to card. But the lower right card can't be pressed, only the button in it.
    /// <code>
    /// upperLeft            | upperRight
    /// lowerLeft [a button] | [onlyButton]
    /// </code>
    /// </summary>
    (TestButton UpperRight, TestButton LowerLeft, TestButton OnlyButton) ShowFourCards()
    {
        TestButton upperLeft = new() { Grow = 1 };
        TestButton upperRight = new() { Grow = 1 };
        TestButton lowerLeft = new() { Grow = 1, Children = [CreateButtonAtTopRight()] };
        var onlyButton = CreateButtonAtBottomLeft();
        Node lowerRight = new() { Grow = 1, Children = [onlyButton] };
        var upperRow = CreateRow(height: 200, upperLeft, upperRight);
        var lowerRow = CreateRow(height: 200, lowerLeft, lowerRight);
        ReplacePage(new Column { Children = [upperRow, lowerRow] });
        return (upperRight, lowerLeft, onlyButton);
    }

    /// <summary>The arrow keys lead from card to card, but the card below can't be pressed itself.</summary>
    [Fact]
    public void Down_key_reaches_the_only_button_of_a_card_that_cannot_be_pressed()
    {
        var (cardAbove, _, onlyButton) = ShowFourCards();
        screen.Focus.Set(cardAbove, byKey: true);

        PressAndCheckFocus((Key.Down, onlyButton));
    }

    /// <summary>The card on the left has a button too, which is nearer. But the card itself can be pressed.</summary>
    [Fact]
    public void Left_key_leads_from_the_only_button_of_a_card_to_the_next_card()
    {
        var (_, cardOnTheLeft, onlyButton) = ShowFourCards();
        screen.Focus.Set(onlyButton, byKey: true);

        PressAndCheckFocus((Key.Left, cardOnTheLeft));
    }

    /// <summary>The next card can't be pressed itself, so the key leads to its only button, wherever it is.</summary>
    [Fact]
    public void Arrow_key_leads_from_a_button_in_a_card_to_the_only_button_of_the_next_card()
    {
        var buttonInCard = CreateButtonAtTopRight();
        var onlyButtonInNextCard = CreateButtonAtBottomLeft();
        TestButton card = new() { Grow = 1, Children = [buttonInCard] };
        Node nextCard = new() { Grow = 1, Children = [onlyButtonInNextCard] };
        ReplacePage(CreateRow(height: 200, card, nextCard), focusedNode: buttonInCard);

        PressAndCheckFocus((Key.Right, onlyButtonInNextCard));
    }

    [Fact]
    public void Arrow_key_leaves_a_text_field_only_if_the_field_is_empty()
    {
        TextField field = new() { Width = 200 };
        TestButton besideField = new() { Width = 100, Height = 60 };
        ReplacePage(new Row { Anchor = default(SKPoint), Children = [field, besideField] }, focusedNode: field);
        PressAndCheckFocus((Key.Right, besideField), (Key.Left, field));

        // now the key moves the cursor
        field.Text = "Hi";
        PressAndCheckFocus((Key.Right, field));
    }

    [Fact]
    public void Up_key_leaves_a_text_field_after_the_cursor_has_reached_its_beginning()
    {
        TestButton above = new() { Height = 60 };
        TextField fieldWithTwoLines = new()
        {
            Height = 100,
            Lines = 2,
            Text = "One\nTwo",
        };
        ReplacePage(new Column { Children = [above, fieldWithTwoLines] }, focusedNode: above);

        PressAndCheckFocus(
            (Key.Down, fieldWithTwoLines),
            (Key.Up, fieldWithTwoLines), // to the first line
            (Key.Up, fieldWithTwoLines), // to its beginning
            (Key.Up, above)
        );
    }
}
