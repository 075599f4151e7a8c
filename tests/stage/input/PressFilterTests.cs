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
        LetPageAppearAfterSecond();
        WaitForMoment();
    }

    void WaitAndPressEnter()
    {
        WaitUntilEnterIsAccepted();
        screen.Press(Key.Enter);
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

    /// <summary>The focused button opens a popup, which closes when it is answered.</summary>
    [Fact]
    public void Double_press_of_Enter_that_answers_a_popup_does_not_open_it_again()
    {
        int openedPopups = 0;
        page.Second.Pressed = () =>
        {
            openedPopups++;
            ShowQuestion();
        };
        screen.Press(Key.Enter);
        WaitUntilEnterIsAccepted();

        screen.Press(Key.Enter, Key.Enter);
        screen.RunUntilIdle();

        Assert.Empty(screen.TopLayer.Children);
        Assert.Equal(1, openedPopups);
    }

    /// <summary>Shows a popup that closes when its main button is pressed.</summary>
    Dialog ShowQuestion()
    {
        var dialog = screen.TopLayer.Add(new Dialog());
        dialog.Yes.Pressed = dialog.ClosePopup;
        return dialog;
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

    /// <summary>The manager needs a moment to notice a new page. After that, Enter focuses its main button.</summary>
    [Fact]
    public void Enter_is_ignored_until_a_new_page_has_been_visible_for_a_moment()
    {
        var mainButton = AddMenu(mainButtonPressed: () => { });
        screen.Press(Key.Enter); // opens the page

        LetPageAppearAfterSecond();
        screen.Press(Key.Enter);
        Assert.Null(screen.Focus.Node);

        WaitForMoment();
        screen.Press(Key.Enter);
        Assert.Same(mainButton, screen.Focus.Node);
    }

    /// <summary>On a busy machine, it can take a second until a new page becomes visible.</summary>
    void LetPageAppearAfterSecond() => screen.SimulateLateFrame(realSeconds: 1);

    void WaitForMoment() => screen.SimulateLateFrame(realSeconds: .1);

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
    /// Managers who skip messages with Enter may notice too late that none is left. So Enter is ignored until there has
    /// been a second without a press.
    /// </summary>
    [Fact]
    public void Enter_presses_the_page_behind_a_message_only_after_a_pause_of_a_second()
    {
        int pressesOnPage = 0;
        FocusMainButton(pressed: () => pressesOnPage++);
        var message = ShowQuestion();

        PressEnterAfter(seconds: .8f);
        Assert.True(message.IsClosing);

        PressEnterAfter(seconds: .8f);
        PressEnterAfter(seconds: .8f);
        Assert.Equal(0, pressesOnPage);

        PressEnterAfter(seconds: 1);
        Assert.Equal(1, pressesOnPage);
    }

    /// <summary>Adds a main button to the page, and focuses it with Enter.</summary>
    void FocusMainButton(Action pressed)
    {
        var mainButton = page.Column.Add(CreateMainButton(pressed));
        screen.Focus.Set(null);
        PressAndCheckFocus((Key.Enter, mainButton));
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
    /// The main button disappears when it is pressed, and another one takes its place. The manager may have wanted to
    /// press the first one again.
    /// </summary>
    [Fact]
    public void Second_Enter_only_focuses_a_button_that_has_replaced_the_pressed_one()
    {
        int presses = 0;
        var nextButton = CreateMainButton(() => presses++);
        ShowDialogWithTwoSteps(nextButton);

        WaitAndPressEnter(); // presses the first button
        Assert.True(nextButton.Active);

        WaitAndPressEnter();
        Assert.Same(nextButton, screen.Focus.Node);
        Assert.Equal(0, presses);
    }

    /// <summary>Shows a dialog whose main button, once it has been pressed, is replaced by the next one.</summary>
    void ShowDialogWithTwoSteps(TestButton nextButton)
    {
        var dialog = screen.Add(new Dialog());
        dialog.Column.Add(nextButton);
        nextButton.Active = false;
        dialog.Yes.Pressed = () =>
        {
            dialog.Yes.Active = false;
            nextButton.Active = true;
        };
    }

    /// <summary>Shows a dialog with this content in place of its usual main button.</summary>
    void ShowInDialog(Node content)
    {
        var dialog = screen.Add(new Dialog());
        dialog.Yes.Active = false;
        dialog.Column.Add(content);
    }

    /// <summary>The list may have other buttons, so the manager should see which one Enter means.</summary>
    [Fact]
    public void Enter_only_focuses_a_main_button_in_a_list()
    {
        int presses = 0;
        var listedButton = CreateMainButton(() => presses++);
        ShowInDialog(new ScrollView { Height = 60, Children = [listedButton] });

        WaitAndPressEnter();

        Assert.Same(listedButton, screen.Focus.Node);
        Assert.Equal(0, presses);
    }

    /// <summary>To prevent accidental purchases, the first Enter only focuses the button.</summary>
    [Fact]
    public void Enter_presses_a_button_that_costs_something_only_if_focused()
    {
        int purchases = 0;
        BuyButton buyButton = new() { Height = 60, IsDefault = true };
        buyButton.Pressed = () => purchases++;
        ShowInDialog(buyButton);

        WaitAndPressEnter();
        Assert.Same(buyButton, screen.Focus.Node);
        Assert.Equal(0, purchases);

        WaitAndPressEnter();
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

    /// <summary>With Control, Enter focuses the main button of the page, and then presses it.</summary>
    [Fact]
    public void Up_key_leads_back_from_the_main_button_to_where_the_focus_was()
    {
        TestButton focusedRow = new() { Height = 60 };
        TestButton rowAboveMainButton = new() { Height = 60 };
        var mainButton = CreateMainButton();
        ReplacePage(new Column { Children = [focusedRow, rowAboveMainButton, mainButton] }, focusedNode: focusedRow);
        PressEnterWithControl(); // focuses the main button
        PressEnterWithControl(); // presses it
        Assert.Same(mainButton, screen.Focus.Node);

        screen.Press(Key.Up);

        Assert.Same(focusedRow, screen.Focus.Node);
    }

    /// <summary>
    /// With Control, Enter focuses the main button of the page. Up usually leads back from there, but not if there is
    /// another button above it in the same part of the page.
    /// </summary>
    [Fact]
    public void Up_key_leads_from_the_main_button_to_another_one_in_the_same_footer()
    {
        TestButton focusedRow = new() { Height = 60 };
        TestButton buttonAbove = new() { Height = 60 };
        var mainButton = CreateMainButton();
        var footer = new Column { Children = [buttonAbove, mainButton] };
        ReplacePage(new Column { Children = [focusedRow, footer] }, focusedNode: focusedRow);

        PressEnterWithControl();
        Assert.Same(mainButton, screen.Focus.Node);

        PressAndCheckFocus((Key.Up, buttonAbove));
    }
}
