namespace Vantrel.Stage.Tests;

public class PointerTests
{
    /// <summary>What is still there, such as a way back, may be meant twice.</summary>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void The_second_press_of_a_double_click_is_not_for_the_next_page(bool isStillThere)
    {
        var screen = new Screen();
        int onNext = 0, onLast = 0;
        Block next = screen.Add(new Block { Width = 200, Height = 100, Active = false }), last = screen.Add(new Block { Width = 200, Height = 100 });
        next.Pressed = () => onNext++;
        last.Pressed = () =>
        {
            onLast++;
            (last.Active, next.Active) = (isStillThere, true);
            screen.Pointer.LeadOn();
        };
        screen.Step(0);
        for (int i = 0; i < 2; i++)
        {
            screen.Tap(new SKPoint(100, 50));
            screen.Step(.1f);
        }
        Assert.Equal((isStillThere ? 2 : 1, 0), (onLast, onNext));

        // a second on the wall, in which late frames have moved nothing
        screen.Time.Behind += 1;
        screen.Tap(new SKPoint(100, 50));
        Assert.Equal(isStillThere ? 0 : 1, onNext);
    }

    [Fact]
    public void Whoever_presses_again_before_he_sees_the_next_page_does_not_mean_it()
    {
        var screen = new Screen();
        int onNext = 0;
        Block next = screen.Add(new Block { Width = 200, Height = 100, Active = false }), last = screen.Add(new Block { Width = 200, Height = 100 });
        next.Pressed = () => onNext++;
        last.Pressed = () =>
        {
            (last.Active, next.Active) = (false, true);
            screen.Pointer.LeadOn();
        };
        screen.Step(0);
        screen.Tap(new SKPoint(100, 50));
        screen.Stall(1);
        screen.Tap(new SKPoint(100, 50));
        Assert.Equal(0, onNext);
        screen.Stall(.5);
        screen.Tap(new SKPoint(100, 50));
        Assert.Equal(1, onNext);
    }

    [Fact]
    public void What_is_not_seen_yet_can_not_be_pressed()
    {
        var screen = new Screen();
        int presses = 0;
        var page = screen.Add(new Node { Alpha = 0, Children = [new Block { Width = 200, Height = 100, Pressed = () => presses++ }] });
        screen.Step(0);
        screen.Tap(new SKPoint(100, 50));
        Assert.Equal(0, presses);
        page.Alpha = .2f;
        screen.Tap(new SKPoint(100, 50));
        Assert.Equal(1, presses);
    }

    [Theory]
    [InlineData("Kites", true), InlineData("Claws", false)]
    public void A_press_counts_when_its_list_is_drawn_anew_meanwhile_for_what_was_pressed(string inItsPlace, bool counts)
    {
        var screen = new Screen();
        bool isPressed = false;
        var list = screen.Add(new Column { Width = 200 });
        list.Add(new Block { Name = "Kites", Height = 100 });
        screen.Step(0);
        screen.Pointer.Down(new(100, 50));
        list.DestroyChildren();
        list.Add(new Block { Name = inItsPlace, Height = 100, Pressed = () => isPressed = true });
        screen.Step(0);
        screen.Pointer.Up(new(100, 50));
        Assert.Equal(counts, isPressed);
    }

    [Fact]
    public void A_press_that_has_begun_while_the_last_one_was_at_work_does_nothing()
    {
        var screen = new Screen();
        int pressed = 0;
        var button = screen.Add(new Block { Width = 200, Height = 100, Pressed = () => pressed++, Locked = true });
        screen.Step(0);
        screen.Pointer.Down(new(100, 50));
        button.Locked = false;
        screen.Pointer.Up(new(100, 50));
        Assert.Equal(0, pressed);
        screen.Tap(button);
        Assert.Equal(1, pressed);
    }
}
