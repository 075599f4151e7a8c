namespace Vantrel.Stage.Tests;

public class PointerTests
{
    sealed class TestBubble : Bubble;

    /// <summary>
    /// If the pressed button is still there, such as the back button, the manager may want to press it twice.
    /// </summary>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void Second_press_of_a_double_click_is_not_for_the_next_page(bool isStillThere)
    {
        var screen = new Screen();
        int onNext = 0;
        int onLast = 0;
        TestButton next = screen.Add(
            new TestButton
            {
                Width = 200,
                Height = 100,
                Active = false,
            }
        );
        TestButton last = screen.Add(new TestButton { Width = 200, Height = 100 });
        next.Pressed = () => onNext++;
        last.Pressed = () =>
        {
            onLast++;
            last.Active = isStillThere;
            next.Active = true;
            screen.Pointer.OnPageOpened();
        };
        screen.Step(0);
        for (int i = 0; i < 2; i++)
        {
            screen.Tap(new SKPoint(100, 50));
            screen.Step(.1f);
        }
        Assert.Equal((isStillThere ? 2 : 1, 0), (onLast, onNext));

        // a second later, the next page accepts presses, even if late frames have delayed all animations
        screen.Time.Lag += 1;
        screen.Tap(new SKPoint(100, 50));
        Assert.Equal(isStillThere ? 0 : 1, onNext);
    }

    [Fact]
    public void Press_before_the_next_page_has_become_visible_is_ignored()
    {
        var screen = new Screen();
        int onNext = 0;
        TestButton next = screen.Add(
            new TestButton
            {
                Width = 200,
                Height = 100,
                Active = false,
            }
        );
        TestButton last = screen.Add(new TestButton { Width = 200, Height = 100 });
        next.Pressed = () => onNext++;
        last.Pressed = () =>
        {
            last.Active = false;
            next.Active = true;
            screen.Pointer.OnPageOpened();
        };
        screen.Step(0);
        screen.Tap(new SKPoint(100, 50));
        screen.SimulateLateFrame(1);
        screen.Tap(new SKPoint(100, 50));
        Assert.Equal(0, onNext);
        screen.SimulateLateFrame(.5);
        screen.Tap(new SKPoint(100, 50));
        Assert.Equal(1, onNext);
    }

    [Fact]
    public void Second_press_of_a_double_click_ignores_a_button_that_moved_under_the_pointer()
    {
        var screen = new Screen();
        int onNext = 0;
        TestButton above = new() { Height = 100 };
        TestButton pressed = new() { Height = 100, Pressed = () => above.Active = false };
        screen.Add(
            new Column
            {
                Width = 200,
                Children = [above, pressed, new TestButton { Height = 100, Pressed = () => onNext++ }],
            }
        );
        for (int i = 0; i < 2; i++)
        {
            screen.Step(.1f);
            screen.Tap(new SKPoint(100, 150));
        }
        Assert.Equal((false, 0), (above.Active, onNext));
        screen.Step(.4f);
        screen.Tap(new SKPoint(100, 150));
        Assert.Equal(1, onNext);
    }

    [Fact]
    public void Invisible_button_cannot_be_pressed()
    {
        var screen = new Screen();
        int presses = 0;
        var page = screen.Add(
            new Node
            {
                Alpha = 0,
                Children =
                [
                    new TestButton
                    {
                        Width = 200,
                        Height = 100,
                        Pressed = () => presses++,
                    },
                ],
            }
        );
        screen.Step(0);
        screen.Tap(new SKPoint(100, 50));
        Assert.Equal(0, presses);
        page.Alpha = .2f;
        screen.Tap(new SKPoint(100, 50));
        Assert.Equal(1, presses);
    }

    [Theory]
    [InlineData("Kites", true), InlineData("Claws", false)]
    public void Press_during_a_list_rebuild_counts_only_for_the_same_row(string newName, bool counts)
    {
        var screen = new Screen();
        bool isPressed = false;
        var list = screen.Add(new Column { Width = 200 });
        list.Add(new TestButton { Name = "Kites", Height = 100 });
        screen.Step(0);
        screen.Pointer.Down(new(100, 50));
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
        screen.Pointer.Up(new(100, 50));
        Assert.Equal(counts, isPressed);
    }

    [Fact]
    public void Press_in_a_row_counts_even_if_the_list_is_rebuilt_and_reordered()
    {
        var screen = new Screen();
        var pressed = new List<string>();
        var list = screen.Add(new Column { Width = 200 });
        Fill("Kites", "Claws");
        screen.Pointer.Down(new(150, 150));
        Fill("Kites", "Claws");
        screen.Pointer.Up(new(150, 150));
        screen.Pointer.Down(new(150, 150));
        Fill("Claws", "Kites");
        screen.Pointer.Up(new(150, 150));
        Assert.Equal(["Claws"], pressed);

        void Fill(params string[] names)
        {
            list.DestroyChildren();
            foreach (string name in names)
            {
                var button = new TestButton
                {
                    Width = 100,
                    Height = 100,
                    Pressed = () => pressed.Add(name),
                };
                list.Add(new Row { Height = 100, Children = [new Label(name, new()) { Width = 100 }, button] });
            }
            screen.Step(0);
        }
    }

    [Fact]
    public void Press_on_a_locked_button_buys_nothing_even_if_its_row_is_rebuilt()
    {
        var screen = new Screen();
        int bought = 0;
        var list = screen.Add(new Column { Width = 200 });
        var button = Fill();
        button.Locked = true;
        screen.Pointer.Down(new(150, 50));
        Fill();
        screen.Pointer.Up(new(150, 50));
        Assert.Equal(0, bought);

        TestButton Fill()
        {
            list.DestroyChildren();
            var buy = new TestButton
            {
                Width = 100,
                Height = 100,
                Pressed = () => bought++,
            };
            list.Add(new Row { Height = 100, Children = [new Label("Kites", new()) { Width = 100 }, buy] });
            screen.Step(0);
            return buy;
        }
    }

    [Fact]
    public void Press_after_a_tip_was_shown_reaches_the_button_that_replaced_the_disabled_one()
    {
        var screen = new Screen();
        int pressed = 0;
        var closed = new TestButton
        {
            Height = 100,
            Enabled = false,
            Tip = () => new TestBubble { Width = 100, Height = 50 },
        };
        var list = screen.Add(new Column { Width = 200, Children = [closed] });
        screen.Step(0);
        screen.Tap(new SKPoint(100, 50));
        screen.RunUntilIdle();
        Assert.Single(screen.TopLayer.Children);
        list.DestroyChildren();
        list.Add(new TestButton { Height = 100, Pressed = () => pressed++ });
        screen.Step(3);
        screen.Tap(new SKPoint(100, 50));
        Assert.Equal(1, pressed);
    }

    [Fact]
    public void Press_that_starts_while_a_button_is_locked_does_nothing()
    {
        var screen = new Screen();
        int pressed = 0;
        var button = screen.Add(
            new TestButton
            {
                Width = 200,
                Height = 100,
                Pressed = () => pressed++,
                Locked = true,
            }
        );
        screen.Step(0);
        screen.Pointer.Down(new(100, 50));
        button.Locked = false;
        screen.Pointer.Up(new(100, 50));
        Assert.Equal(0, pressed);
        screen.Tap(button);
        Assert.Equal(1, pressed);
    }
}
