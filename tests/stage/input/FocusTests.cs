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

    /// <summary>
    /// Before the spotlight appears, the second button of the page has the focus. The spotlight shows the first one,
    /// but only to look at, so meanwhile no key can focus anything.
    /// </summary>
    [Fact]
    public void Focus_returns_when_a_spotlight_on_another_node_is_gone()
    {
        var spotlight = screen.Add(new Spotlight(page.First) { IsViewOnly = true });
        screen.Step(1);
        screen.Press(Key.Down);
        Assert.Null(screen.Focus.Node);

        spotlight.Destroy();

        Assert.Same(page.Second, screen.Focus.Node);
    }

    /// <summary>
    /// Shows a list of requests, each with the name of a club, a button, and the time since the request.
    /// </summary>
    /// <param name="canNamesWrap">Whether long names can continue in another line. Such names are another type of
    /// node.</param>
    /// <returns>The buttons.</returns>
    List<TestButton> ShowRequests(Node list, bool canNamesWrap, params (string Club, string Time)[] requests)
    {
        list.DestroyChildren();
        var buttons = new List<TestButton>();
        foreach (var (club, time) in requests)
        {
            Node name = canNamesWrap ? new Paragraph(club, style) : new Label(club, style);
            var button = new TestButton { Width = 90, Height = 60 };
            buttons.Add(button);
            list.Add(new Row { Children = [name, button, new Label(time, style)] });
        }
        screen.Step(0);
        return buttons;
    }

    /// <summary>A row is recognised by the name beside its button, although the time beside it changes.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Focus_stays_on_the_same_row_when_a_list_is_rebuilt(bool canNamesWrap)
    {
        var list = screen.Add(new Column());
        var buttons = ShowRequests(list, canNamesWrap, ("Leeds", "3 s ago"), ("Cork", "9 s ago"));
        screen.Focus.Set(buttons[1], byKey: true);

        buttons = ShowRequests(list, canNamesWrap, ("Galle", "1 s ago"), ("Leeds", "4 s ago"), ("Cork", "10 s ago"));

        Assert.Same(buttons[2], screen.Focus.Node);
    }

    /// <summary>A row is recognised by the name beside its button, and not by its place or the time.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Focus_does_not_move_to_a_different_row_in_the_same_place(bool canNamesWrap)
    {
        var list = screen.Add(new Column());
        var buttons = ShowRequests(list, canNamesWrap, ("Galle", "5 s ago"), ("Cork", "8 s ago"));
        screen.Focus.Set(buttons[1], byKey: true);

        ShowRequests(list, canNamesWrap, ("Galle", "5 s ago"), ("Delhi", "8 s ago"));

        Assert.Null(screen.Focus.Node);
    }

    /// <summary>A row is recognised by the name beside its button, and not by its place or the time.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Focus_is_lost_if_two_rows_have_the_name_of_the_focused_one(bool canNamesWrap)
    {
        var list = screen.Add(new Column());
        var buttons = ShowRequests(list, canNamesWrap, ("Galle", "5 s ago"), ("Leeds", "2 s ago"));
        screen.Focus.Set(buttons[1], byKey: true);

        ShowRequests(list, canNamesWrap, ("Leeds", "5 s ago"), ("Leeds", "2 s ago"));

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

    /// <summary>Nothing takes the place of the last button, so any key leads to the nearest one, above it.</summary>
    [Theory, InlineData(Key.Down), InlineData(Key.Up), InlineData(Key.Tab), InlineData(Key.Enter)]
    public void Next_key_continues_from_the_place_of_a_node_that_disappeared_behind_a_popup(Key nextKey)
    {
        AddMainButtonAtTop();
        var buttonAboveLast = page.Column.Children[^1];
        var last = page.Column.Add(new TestButton { Height = 60 });
        screen.Step(0);
        screen.Focus.Set(last, byKey: true);

        screen.TopLayer.Add(new Dialog());
        screen.RunUntilIdle();
        last.Active = false;
        screen.Press(Key.Escape); // closes the popup
        screen.RunUntilIdle();
        Assert.Null(screen.Focus.Node);

        PressAndCheckFocus((nextKey, buttonAboveLast));
    }

    /// <summary>
    /// For example, a button that starts something is replaced by one that stops it, and one for details.
    /// </summary>
    [Fact]
    public void Enter_focuses_the_main_button_if_several_have_replaced_the_focused_one()
    {
        var replaced = CreateButton(width: 150, isDefault: true);
        var otherButton = CreateButton(width: 90, isDefault: false);
        var mainButton = CreateButton(width: 60, isDefault: true);
        var row = page.Column.Add(new Row { Children = [replaced] });
        screen.Step(0);
        screen.Focus.Set(replaced, byKey: true);

        replaced.Active = false;
        row.Add(otherButton);
        row.Add(mainButton);
        screen.Step(0);

        PressAndCheckFocus((Key.Enter, mainButton));
    }

    static TestButton CreateButton(float width, bool isDefault) =>
        new()
        {
            Width = width,
            Height = 60,
            IsDefault = isDefault,
        };

    /// <summary>
    /// After a button has disappeared, the next key leads to the one that is nearest to its place. That is the one
    /// below, but the Up key must never lead down.
    /// </summary>
    [Theory, InlineData(Key.Up, "above"), InlineData(Key.Tab, "below"), InlineData(Key.Down, "below")]
    public void Arrow_key_at_a_removed_nodes_place_keeps_to_its_direction(Key nextKey, string expectedFocus)
    {
        TestButton removed = new() { Height = 60 };
        page.Column.Add(new TestButton { Name = "above", Height = 200 });
        page.Column.Add(new Node { Height = 60, Children = [removed] });
        page.Column.Add(new TestButton { Name = "below", Height = 60 });
        screen.Step(0);
        screen.Focus.Set(removed, byKey: true);

        removed.Active = false;
        screen.Press(nextKey);

        Assert.Equal(expectedFocus, screen.Focus.Node!.Name);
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
