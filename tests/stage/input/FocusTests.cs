namespace Vantrel.Stage.Tests;

public class FocusTests : KeyboardTests
{
    static readonly TextStyle style = new(FontFace.Text, 22, SKColors.White);

    /// <summary>A panel beside the pages, which contains only a menu button.</summary>
    sealed class SidePanel(TestButton menu) : View
    {
        protected override bool IsSidePanel => true;

        protected override Node Build() => menu;
    }

    sealed class TestBubble : Bubble;

    void AssertKeyboardFocus(Node expected)
    {
        Assert.Same(expected, screen.Focus.Node);
        Assert.True(screen.Focus.IsFromKeyboard);
    }

    [Fact]
    public void Focus_returns_to_its_node_after_a_popup()
    {
        AssertKeyboardFocus(page.Second);
        screen.TopLayer.Add(new Dialog());
        screen.RunUntilIdle();

        screen.Press(Key.Escape);
        screen.RunUntilIdle();

        AssertKeyboardFocus(page.Second);
    }

    [Fact]
    public void Focus_returns_to_its_node_after_another_page()
    {
        AssertKeyboardFocus(page.Second);
        page.Active = false;
        var nextPage = screen.Add(new TwoButtonPage());
        screen.Press(Key.Tab);
        Assert.Same(nextPage.First, screen.Focus.Node);

        nextPage.Destroy();
        page.Active = true;

        AssertKeyboardFocus(page.Second);
    }

    /// <summary>Focuses a menu button, hides the page and the focus with it, and shows the page again.</summary>
    void LeavePageAndReturn(TestButton focusedMenu)
    {
        screen.Step(0);
        screen.Focus.Set(focusedMenu, byKey: true);
        page.Active = false;
        screen.Focus.Set(null);
        page.Active = true;
    }

    [Fact]
    public void Focus_returns_to_a_menu_below_the_page()
    {
        var menu = screen.Add(new TestButton { Height = 60 });
        LeavePageAndReturn(focusedMenu: menu);
        Assert.Same(menu, screen.Focus.Node);
    }

    [Fact]
    public void Focus_returns_to_a_menu_in_a_panel_beside_the_page()
    {
        var menu = new TestButton { Height = 60 };
        screen.Add(new SidePanel(menu));
        LeavePageAndReturn(focusedMenu: menu);
        Assert.Same(menu, screen.Focus.Node);
    }

    [Fact]
    public void Tab_reaches_a_popups_main_button_before_its_close_button()
    {
        var dialog = screen.TopLayer.Add(new Dialog());
        PressAndCheckFocus((Key.Tab, dialog.Yes), (Key.Tab, dialog.CloseButton));
    }

    /// <summary>While a spotlight shows something that can't be pressed, no key can focus anything.</summary>
    [Fact]
    public void Focus_returns_when_a_spotlight_on_another_node_is_gone()
    {
        var focusedButton = page.Second;
        screen.Focus.Set(focusedButton, byKey: true);

        var spotlight = screen.Add(new Spotlight(page.First) { IsViewOnly = true });
        screen.Step(1);
        screen.Press(Key.Down);
        Assert.Null(screen.Focus.Node);

        spotlight.Destroy();
        Assert.Same(focusedButton, screen.Focus.Node);
    }

    /// <summary>
    /// Shows a list of requests, each with the name of a club, a button, and a time, which depends on the row.
    /// </summary>
    /// <param name="nameLines">How many lines a name can have. One with several lines is another type of node.</param>
    /// <returns>The buttons.</returns>
    List<TestButton> ShowRequests(Node list, int nameLines, params string[] clubs)
    {
        list.DestroyChildren();
        var buttons = new List<TestButton>();
        foreach (string club in clubs)
        {
            Node name = nameLines > 1 ? new Paragraph(club, style) : new Label(club, style);
            var button = new TestButton { Width = 90, Height = 60 };
            buttons.Add(button);
            list.Add(new Row { Children = [name, button, new Label($"{buttons.Count} s ago", style)] });
        }
        screen.Step(0);
        return buttons;
    }

    /// <summary>A row is recognised by its name, whether the name can have one line or two.</summary>
    [Theory, InlineData(1), InlineData(2)]
    public void Focus_stays_on_the_same_row_when_a_list_is_rebuilt(int nameLines)
    {
        var list = screen.Add(new Column());
        var buttons = ShowRequests(list, nameLines, "Leeds", "Cork");
        screen.Focus.Set(buttons[1], byKey: true);

        buttons = ShowRequests(list, nameLines, "Galle", "Leeds", "Cork");

        Assert.Same(buttons[2], screen.Focus.Node);
    }

    /// <summary>A row is recognised by its name, whether the name can have one line or two.</summary>
    [Theory, InlineData(1), InlineData(2)]
    public void Focus_does_not_move_to_a_different_row_in_the_same_place(int nameLines)
    {
        var list = screen.Add(new Column());
        var buttons = ShowRequests(list, nameLines, "Galle", "Cork");
        screen.Focus.Set(buttons[1], byKey: true);

        ShowRequests(list, nameLines, "Galle", "Delhi");

        Assert.Null(screen.Focus.Node);
    }

    /// <summary>A row is recognised by its name, whether the name can have one line or two.</summary>
    [Theory, InlineData(1), InlineData(2)]
    public void Focus_is_lost_if_two_rows_have_the_name_of_the_focused_one(int nameLines)
    {
        var list = screen.Add(new Column());
        var buttons = ShowRequests(list, nameLines, "Galle", "Leeds");
        screen.Focus.Set(buttons[1], byKey: true);

        ShowRequests(list, nameLines, "Leeds", "Leeds");

        Assert.Null(screen.Focus.Node);
    }

    /// <summary>
    /// Adds a main button at the top, to which any key would lead if it didn't continue from a place.
    /// </summary>
    void AddMainButtonAtTop() => page.Column.Add(new TestButton { Height = 60, IsDefault = true }, 0);

    /// <summary>The next button moves up into the place of the removed one, so any key leads there.</summary>
    [Theory, InlineData(Key.Down), InlineData(Key.Up), InlineData(Key.Tab), InlineData(Key.Enter)]
    public void Next_key_continues_from_the_place_of_a_removed_node(Key nextKey)
    {
        AddMainButtonAtTop();
        var removed = page.Column.Add(new TestButton { Height = 60 });
        var afterRemoved = page.Column.Add(new TestButton { Height = 60 });
        screen.Step(0);
        screen.Focus.Set(removed, byKey: true);

        removed.Destroy();
        screen.Step(0);

        PressAndCheckFocus((nextKey, afterRemoved));
    }

    /// <summary>The last button is hidden while a popup is open. The one above it is nearest to its place.</summary>
    [Theory, InlineData(Key.Down), InlineData(Key.Up), InlineData(Key.Tab), InlineData(Key.Enter)]
    public void Next_key_after_a_popup_leads_to_the_neighbour_of_a_hidden_button(Key nextKey)
    {
        AddMainButtonAtTop(); // where keys lead if nothing had the focus before
        var neighbour = page.Second;
        var lastButton = page.Column.Add(new TestButton { Height = 60 });
        screen.Step(0);
        screen.Focus.Set(lastButton, byKey: true);

        HideBehindPopup(lastButton);

        Assert.Null(screen.Focus.Node);
        PressAndCheckFocus((nextKey, neighbour));
    }

    /// <summary>Hides a button while a popup is open, and closes the popup.</summary>
    void HideBehindPopup(TestButton button)
    {
        screen.TopLayer.Add(new Dialog());
        screen.RunUntilIdle();
        button.Active = false;
        screen.Press(Key.Escape);
        screen.RunUntilIdle();
    }

    /// <summary>A wide button that starts something is replaced by two: one for details, and one that stops it.</summary>
    [Fact]
    public void Enter_focuses_the_main_button_among_those_that_have_replaced_the_focused_one()
    {
        var row = page.Column.Add(new Row());
        var start = AddButton(row, width: 200, isMainButton: true);
        screen.Focus.Set(start, byKey: true);

        start.Active = false;
        AddButton(row, width: 100, isMainButton: false); // shows details
        var stop = AddButton(row, width: 100, isMainButton: true);

        PressAndCheckFocus((Key.Enter, stop));
    }

    TestButton AddButton(Row row, float width, bool isMainButton)
    {
        var button = row.Add(
            new TestButton
            {
                Width = width,
                Height = 60,
                IsDefault = isMainButton,
            }
        );
        screen.Step(0);
        return button;
    }

    /// <summary>Lets the focused button disappear between two others, of which the lower one is nearer to it.</summary>
    (TestButton Upper, TestButton Lower) RemoveFocusedButtonBetweenOthers()
    {
        TestButton removed = new() { Height = 60 };
        var upper = page.Column.Add(new TestButton { Height = 200 });
        page.Column.Add(new Node { Height = 60, Children = [removed] });
        var lower = page.Column.Add(new TestButton { Height = 60 });
        screen.Step(0);
        screen.Focus.Set(removed, byKey: true);

        removed.Active = false;
        return (upper, lower);
    }

    [Theory, InlineData(Key.Tab), InlineData(Key.Down)]
    public void Next_key_leads_to_the_button_that_is_nearest_to_a_removed_one(Key nextKey)
    {
        var (_, nearest) = RemoveFocusedButtonBetweenOthers();
        PressAndCheckFocus((nextKey, nearest));
    }

    [Fact]
    public void Up_key_leads_up_from_a_removed_button_even_if_the_lower_one_is_nearer()
    {
        var (upper, _) = RemoveFocusedButtonBetweenOthers();
        PressAndCheckFocus((Key.Up, upper));
    }

    [Fact]
    public void Enter_on_a_disabled_button_shows_its_tip()
    {
        int shownTips = 0;
        page.Second.Enabled = false;
        page.Second.Tip = () =>
        {
            shownTips++;
            return new TestBubble { Width = 100, Height = 50 };
        };
        screen.Focus.Set(page.Second, byKey: true);
        Assert.Equal(0, shownTips);

        screen.Press(Key.Enter);

        Assert.Equal(1, shownTips);
    }

    [Fact]
    public void Tab_skips_disabled_buttons_without_a_tip()
    {
        page.First.Enabled = false;
        page.Second.Enabled = false;
        page.Second.Tip = () => new TestBubble { Width = 100, Height = 50 };
        screen.Focus.Set(null);

        PressAndCheckFocus((Key.Tab, page.Second));
    }
}
