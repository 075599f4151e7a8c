namespace Vantrel.Stage.Tests;

public class PointerTests
{
    sealed class TestBubble : Bubble;

    static readonly SKPoint onButton = new(100, 50);

    readonly Screen screen = new();

    /// <summary>Adds a button in the top left corner.</summary>
    TestButton AddButton(Action? pressed = null) =>
        screen.Add(
            new TestButton
            {
                Width = 200,
                Height = 100,
                Pressed = pressed,
            }
        );

    /// <summary>
    /// Adds the buttons of two pages, in the same place. The button of the first page opens the second one.
    /// </summary>
    /// <param name="isFirstOnBothPages">Whether the first button is on the second page too, like a back button.</param>
    void AddTwoPages(Action firstPressed, Action secondPressed, bool isFirstOnBothPages = false)
    {
        var second = AddButton(secondPressed);
        second.Active = false;
        var first = AddButton();
        first.Pressed = () =>
        {
            firstPressed();
            first.Active = isFirstOnBothPages;
            second.Active = true;
            screen.Pointer.OnPageOpened();
        };
        screen.Step(0);
    }

    /// <summary>Presses twice so quickly that it counts as a double click.</summary>
    void DoubleClick(SKPoint at)
    {
        screen.Tap(at);
        screen.Step(.1f);
        screen.Tap(at);
    }

    /// <summary>The first press opens the next page, which has a button in the same place.</summary>
    [Fact]
    public void Second_press_of_a_double_click_is_not_for_the_next_page()
    {
        int firstPresses = 0;
        int pressesOnNextPage = 0;
        AddTwoPages(() => firstPresses++, () => pressesOnNextPage++);

        DoubleClick(onButton);

        Assert.Equal(1, firstPresses);
        Assert.Equal(0, pressesOnNextPage);
    }

    /// <summary>For example, both pages have a back button, and the manager wants to go back twice.</summary>
    [Fact]
    public void Double_click_presses_a_button_twice_if_the_next_page_has_the_same_button()
    {
        int backPresses = 0;
        int pressesBehindBackButton = 0;
        AddTwoPages(() => backPresses++, () => pressesBehindBackButton++, isFirstOnBothPages: true);

        DoubleClick(onButton);

        Assert.Equal(2, backPresses);
        Assert.Equal(0, pressesBehindBackButton);
    }

    /// <summary>A new page ignores presses for a moment, because they may belong to a double click.</summary>
    [Fact]
    public void Next_page_accepts_presses_after_a_second_even_on_a_busy_machine()
    {
        int pressesOnNextPage = 0;
        AddTwoPages(() => { }, () => pressesOnNextPage++);
        screen.Tap(onButton); // opens the next page
        screen.Step(.1f);

        screen.SimulateLateFrame(realSeconds: 1);
        screen.Tap(onButton);

        Assert.Equal(1, pressesOnNextPage);
    }

    /// <summary>On a busy machine, it may take a second until the next page is drawn for the first time.</summary>
    [Fact]
    public void Press_before_the_next_page_has_become_visible_is_ignored()
    {
        int pressesOnNextPage = 0;
        AddTwoPages(() => { }, () => pressesOnNextPage++);
        screen.Tap(onButton); // opens the next page

        screen.SimulateLateFrame(realSeconds: 1); // draws it only at the end of this second
        screen.Tap(onButton);
        Assert.Equal(0, pressesOnNextPage);

        screen.SimulateLateFrame(realSeconds: .5); // it has been visible for half a second now
        screen.Tap(onButton);
        Assert.Equal(1, pressesOnNextPage);
    }

    [Fact]
    public void Second_press_of_a_double_click_ignores_a_button_that_moved_under_the_pointer()
    {
        int pressesOfThird = 0;
        TestButton first = new() { Height = 100 };
        TestButton second = new() { Height = 100, Pressed = () => first.Active = false };
        TestButton third = new() { Height = 100, Pressed = () => pressesOfThird++ };
        screen.Add(new Column { Width = 200, Children = [first, second, third] });
        screen.Step(0);
        SKPoint onSecond = new(100, 150);

        // when the first button disappears, the third one moves to the place of the second
        DoubleClick(onSecond);
        Assert.False(first.Active);
        Assert.Equal(0, pressesOfThird);

        screen.Step(Pointer.DoubleClickSeconds);
        screen.Tap(onSecond);
        Assert.Equal(1, pressesOfThird);
    }

    [Fact]
    public void Invisible_button_cannot_be_pressed()
    {
        int presses = 0;
        var button = AddButton(() => presses++);
        var page = screen.Add(new Node { Alpha = 0, Children = [button] });
        screen.Step(0);

        screen.Tap(onButton);
        Assert.Equal(0, presses);

        page.Alpha = .2f;
        screen.Tap(onButton);
        Assert.Equal(1, presses);
    }

    /// <summary>The list is rebuilt with new data between pressing the mouse button and releasing it.</summary>
    [Theory]
    [InlineData("Kites", true), InlineData("Claws", false)]
    public void Press_during_a_list_rebuild_counts_only_for_the_same_row(string newName, bool counts)
    {
        bool isPressed = false;
        var list = screen.Add(new Column { Width = 200 });
        list.Add(new TestButton { Name = "Kites", Height = 100 });
        screen.Step(0);

        screen.Pointer.Down(onButton);
        list.DestroyChildren();
        list.Add(
            new TestButton
            {
                Name = newName,
                Height = 100,
                Pressed = () => isPressed = true,
            }
        );
        screen.Step(0);
        screen.Pointer.Up(onButton);

        Assert.Equal(counts, isPressed);
    }

    /// <summary>Replaces the rows of a list. Each has a label with a club's name, and a button on the right.</summary>
    /// <returns>The buttons.</returns>
    List<TestButton> FillList(Node list, string[] clubs, Action<string> pressed)
    {
        list.DestroyChildren();
        var buttons = new List<TestButton>();
        foreach (string club in clubs)
        {
            var button = new TestButton
            {
                Width = 100,
                Height = 100,
                Pressed = () => pressed(club),
            };
            buttons.Add(button);
            list.Add(new Row { Height = 100, Children = [new Label(club, new()) { Width = 100 }, button] });
        }
        screen.Step(0);
        return buttons;
    }

    /// <summary>If the rows are in another order afterwards, the manager would press the wrong one.</summary>
    [Theory]
    [InlineData(new[] { "Kites", "Claws" }, new[] { "Claws" })]
    [InlineData(new[] { "Claws", "Kites" }, new string[0])]
    public void Press_in_a_row_counts_if_the_list_is_rebuilt_but_not_if_it_is_reordered(
        string[] clubsAfterwards,
        string[] expectedPresses
    )
    {
        var pressedClubs = new List<string>();
        var list = screen.Add(new Column { Width = 200 });
        FillList(list, ["Kites", "Claws"], pressedClubs.Add);
        SKPoint onSecondRow = new(150, 150);

        screen.Pointer.Down(onSecondRow);
        FillList(list, clubsAfterwards, pressedClubs.Add);
        screen.Pointer.Up(onSecondRow);

        Assert.Equal(expectedPresses, pressedClubs);
    }

    /// <summary>A button is locked while a server handles its last press.</summary>
    [Fact]
    public void Press_on_a_locked_button_buys_nothing_even_if_an_unlocked_one_replaces_it()
    {
        var pressedClubs = new List<string>();
        var list = screen.Add(new Column { Width = 200 });
        var lockedButton = FillList(list, ["Kites"], pressedClubs.Add)[0];
        lockedButton.Locked = true;
        SKPoint onLockedButton = new(150, 50);

        screen.Pointer.Down(onLockedButton);
        var newButton = FillList(list, ["Kites"], pressedClubs.Add)[0];
        screen.Pointer.Up(onLockedButton);

        Assert.False(newButton.Locked);
        Assert.Empty(pressedClubs);
    }

    /// <summary>A tip says why a button is disabled. It mustn't catch a press on the next button.</summary>
    [Fact]
    public void Button_that_replaces_a_disabled_one_with_a_visible_tip_can_be_pressed()
    {
        int presses = 0;
        var disabledButton = AddButton();
        disabledButton.Enabled = false;
        disabledButton.Tip = () => new TestBubble { Width = 100, Height = 50 };
        screen.Step(0);
        screen.Tap(onButton);
        screen.RunUntilIdle();
        Assert.Single(screen.TopLayer.Children); // the tip

        disabledButton.Destroy();
        AddButton(() => presses++);
        screen.Step(3); // so that the next press is no double click
        screen.Tap(onButton);

        Assert.Equal(1, presses);
    }

    /// <summary>A button is locked while a server handles its last press.</summary>
    [Fact]
    public void Press_that_starts_while_a_button_is_locked_does_nothing()
    {
        int presses = 0;
        var button = AddButton(() => presses++);
        button.Locked = true;
        screen.Step(0);

        screen.Pointer.Down(onButton);
        button.Locked = false;
        screen.Pointer.Up(onButton);
        Assert.Equal(0, presses);

        screen.Tap(onButton);
        Assert.Equal(1, presses);
    }
}
