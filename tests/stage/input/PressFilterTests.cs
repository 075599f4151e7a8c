namespace Vantrel.Stage.Tests;

/// <summary>
/// Tests that Enter presses only what the manager means. If no button has the focus, Enter is meant for the main button
/// of a popup, but on a page it only focuses the main button, and the next Enter presses it.
/// </summary>
public class PressFilterTests : KeyboardTests
{
    /// <summary>A button that costs something.</summary>
    sealed class BuyButton : Pressable
    {
        protected override bool HasCost => true;
    }

    /// <summary>
    /// New pages and popups ignore Enter until the manager can have noticed them, and so does the page after a popup.
    /// </summary>
    void WaitUntilEnterIsAccepted()
    {
        screen.SimulateLateFrame(realSeconds: 1);
        screen.SimulateLateFrame(realSeconds: .1);
    }

    void PressEnterWithControl() => screen.Focus.Press(new(Key.Enter, Command: true));

    /// <summary>The second button of the page has the focus, so Enter presses it.</summary>
    [Fact]
    public void Double_press_of_Enter_does_not_answer_the_popup_it_opens()
    {
        int answers = 0;
        var dialog = new Dialog { Yes = { Pressed = () => answers++ } };
        page.Second.Pressed = () => screen.TopLayer.Add(dialog);

        screen.Press(Key.Enter, Key.Enter);

        Assert.Same(screen.TopLayer, dialog.Parent);
        Assert.Equal(0, answers);
    }

    /// <summary>The second button of the page has the focus, so Enter presses it.</summary>
    [Fact]
    public void Double_press_of_Enter_that_answers_a_popup_does_not_open_it_again()
    {
        page.Second.Pressed = () =>
        {
            var dialog = screen.TopLayer.Add(new Dialog());
            dialog.Yes.Pressed = dialog.ClosePopup;
        };
        screen.Press(Key.Enter); // opens the popup
        var opened = Assert.Single(screen.TopLayer.Children);
        WaitUntilEnterIsAccepted();

        screen.Press(Key.Enter, Key.Enter);
        screen.RunUntilIdle();

        Assert.True(opened.IsDestroyed);
        Assert.Empty(screen.TopLayer.Children);
    }

    static TestButton CreateMainButton(Action? pressed = null) =>
        new()
        {
            Height = 60,
            IsDefault = true,
            Pressed = pressed ?? (() => { }),
        };

    /// <summary>Adds a menu button that opens a page with a main button, and focuses it.</summary>
    /// <returns>The main button of the page, which isn't open yet.</returns>
    TestButton AddMenu(Action mainButtonPressed)
    {
        var mainButton = CreateMainButton(mainButtonPressed);
        var menu = screen.Add(
            new TestButton
            {
                Height = 60,
                Pressed = () => screen.Focus.OnPageOpened(screen.Add(new Column { Children = [mainButton] })),
            }
        );
        screen.Focus.Set(menu, byKey: true);
        return mainButton;
    }

    /// <summary>The first press opens a page, and the second one comes before the manager has seen it.</summary>
    [Fact]
    public void Double_press_of_Enter_in_a_menu_presses_nothing_on_the_page()
    {
        int presses = 0;
        AddMenu(mainButtonPressed: () => presses++);

        screen.Press(Key.Enter, Key.Enter);

        Assert.Null(screen.Focus.Node);
        Assert.Equal(0, presses);
    }

    /// <summary>
    /// On a busy machine, it can take a second until the new page is drawn for the first time. The first Enter that
    /// counts only focuses the main button of the page, and another would press it.
    /// </summary>
    [Fact]
    public void Enter_is_ignored_until_the_manager_has_seen_the_page_for_a_moment()
    {
        var mainButton = AddMenu(mainButtonPressed: () => { });
        screen.Press(Key.Enter); // opens the page

        // the page becomes visible only at the end of this second
        screen.SimulateLateFrame(realSeconds: 1);
        screen.Press(Key.Enter);
        Assert.Null(screen.Focus.Node);

        // now the manager has seen the page for a moment
        screen.SimulateLateFrame(realSeconds: .1);
        PressAndCheckFocus((Key.Enter, mainButton));
    }

    [Fact]
    public void Enter_on_a_new_page_focuses_its_main_button_and_then_presses_it()
    {
        int presses = 0;
        var mainButton = AddMenu(mainButtonPressed: () => presses++);
        screen.Press(Key.Enter); // opens the page
        WaitUntilEnterIsAccepted();

        PressAndCheckFocus((Key.Enter, mainButton));
        Assert.Equal(0, presses);

        screen.Press(Key.Enter);
        Assert.Equal(1, presses);
    }

    /// <summary>
    /// A manager who skips messages presses Enter every .8 seconds, and notices only after some time that no message is
    /// left. So a press counts for the page only if it comes a second or more after the previous one.
    /// </summary>
    [Fact]
    public void Enter_pressed_repeatedly_to_skip_messages_presses_nothing_behind_them()
    {
        int presses = 0;
        var mainButton = FocusMainButton(pressed: () => presses++);
        var message = screen.TopLayer.Add(new Dialog());
        message.Yes.Pressed = message.ClosePopup;

        for (int i = 0; i < 3; i++)
            PressEnterAfter(.8f);
        Assert.True(message.IsClosing);
        Assert.Same(mainButton, screen.Focus.Node);
        Assert.Equal(0, presses);

        PressEnterAfter(1);
        Assert.Equal(1, presses);
    }

    /// <summary>Adds a main button to the page, and focuses it with Enter.</summary>
    TestButton FocusMainButton(Action pressed)
    {
        var mainButton = page.Column.Add(CreateMainButton(pressed));
        screen.Focus.Set(null);
        PressAndCheckFocus((Key.Enter, mainButton));
        return mainButton;
    }

    /// <summary>Lets some time pass, in which two frames are drawn, and presses Enter.</summary>
    void PressEnterAfter(float seconds)
    {
        screen.Step(seconds / 2);
        screen.Step(seconds / 2);
        screen.Press(Key.Enter);
    }

    [Fact]
    public void Enter_presses_the_main_button_of_a_popup()
    {
        int answers = 0;
        var dialog = screen.Add(new Dialog());
        dialog.Yes.Pressed = () => answers++;
        WaitUntilEnterIsAccepted();

        screen.Press(Key.Enter);

        Assert.Equal(1, answers);
    }

    /// <summary>
    /// Enter usually presses the main button of a popup at once, but the manager may have wanted to press the previous
    /// one again.
    /// </summary>
    [Fact]
    public void Enter_only_focuses_a_main_button_that_has_replaced_the_pressed_one()
    {
        int presses = 0;
        var dialog = screen.Add(new Dialog());
        var newButton = dialog.Column.Add(CreateMainButton(() => presses++));
        newButton.Active = false;
        dialog.Yes.Pressed = () =>
        {
            dialog.Yes.Active = false;
            newButton.Active = true;
        };
        WaitUntilEnterIsAccepted();

        screen.Press(Key.Enter);
        Assert.True(newButton.Active);
        WaitUntilEnterIsAccepted();

        PressAndCheckFocus((Key.Enter, newButton));
        Assert.Equal(0, presses);
    }

    /// <summary>The list may have other buttons, so the manager should see which one Enter means.</summary>
    [Fact]
    public void Enter_only_focuses_a_main_button_in_a_list()
    {
        int presses = 0;
        var dialog = screen.Add(new Dialog());
        dialog.Yes.Active = false;
        var listedButton = CreateMainButton(() => presses++);
        dialog.Column.Add(new ScrollView { Height = 60, Children = [listedButton] });
        WaitUntilEnterIsAccepted();

        PressAndCheckFocus((Key.Enter, listedButton));
        Assert.Equal(0, presses);
    }

    /// <summary>Nobody should buy something by accident, so the first Enter only focuses the button.</summary>
    [Fact]
    public void Enter_presses_a_button_that_costs_something_only_if_focused()
    {
        int purchases = 0;
        var dialog = screen.Add(new Dialog());
        dialog.Yes.Active = false;
        var buyButton = dialog.Column.Add(
            new BuyButton
            {
                Height = 60,
                IsDefault = true,
                Pressed = () => purchases++,
            }
        );

        WaitUntilEnterIsAccepted();
        PressAndCheckFocus((Key.Enter, buyButton));
        Assert.Equal(0, purchases);

        WaitUntilEnterIsAccepted();
        screen.Press(Key.Enter);
        Assert.Equal(1, purchases);
    }

    /// <summary>With Control, Enter is meant for the page's main button, wherever the focus is.</summary>
    [Fact]
    public void Control_with_Enter_focuses_the_main_button_and_then_presses_it()
    {
        int rowPresses = 0;
        int mainPresses = 0;
        TestButton row = new() { Height = 60, Pressed = () => rowPresses++ };
        var mainButton = CreateMainButton(() => mainPresses++);
        ReplacePage(new Column { Children = [row, mainButton] }, focusedNode: row);

        PressEnterWithControl();
        Assert.Same(mainButton, screen.Focus.Node);
        Assert.Equal(0, mainPresses);

        PressEnterWithControl();
        Assert.Equal(1, mainPresses);
        Assert.Equal(0, rowPresses);
    }

    /// <summary>With Control, Enter focuses the main button of the page, and the next one presses it.</summary>
    [Fact]
    public void Up_key_leads_back_from_the_main_button_to_where_the_focus_was()
    {
        TestButton row = new() { Height = 60 };
        TestButton otherRow = new() { Height = 60 };
        var mainButton = CreateMainButton();
        ReplacePage(new Column { Children = [row, otherRow, mainButton] }, focusedNode: row);

        PressEnterWithControl();
        PressEnterWithControl();
        Assert.Same(mainButton, screen.Focus.Node);

        PressAndCheckFocus((Key.Up, row));
    }

    /// <summary>With Control, Enter focuses the main button of the page.</summary>
    [Fact]
    public void Up_key_leads_from_the_main_button_to_another_one_in_the_same_group()
    {
        TestButton row = new() { Height = 60 };
        TestButton otherButton = new() { Height = 60 };
        var mainButton = CreateMainButton();
        var group = new Column { Children = [otherButton, mainButton] };
        ReplacePage(new Column { Children = [row, group] }, focusedNode: row);

        PressEnterWithControl();
        Assert.Same(mainButton, screen.Focus.Node);

        PressAndCheckFocus((Key.Up, otherButton));
    }
}
