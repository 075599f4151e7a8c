namespace Vantrel.Stage.Tests;

public class PressFilterTests : KeyboardTests
{
    sealed class Offer : Pressable
    {
        protected override bool HasCost => true;
    }

    [Fact]
    public void Double_press_of_Enter_does_not_answer_the_popup_it_opens()
    {
        int answered = 0;
        page.Second.Pressed = () =>
        {
            var dialog = screen.TopLayer.Add(new Dialog());
            dialog.Yes.Pressed = () =>
            {
                answered++;
                dialog.ClosePopup();
            };
        };
        screen.Press(Key.Enter, Key.Enter);
        Assert.Equal(0, answered);
        screen.RunUntilIdle();
        screen.Step(.4f);
        screen.Press(Key.Enter, Key.Enter);
        Assert.Equal(1, answered);
        screen.RunUntilIdle();
        Assert.Empty(screen.TopLayer.Children);
    }

    [Fact]
    public void Double_press_of_Enter_in_a_menu_presses_nothing_on_the_page()
    {
        var menu = new TestButton { Height = 60 };
        var main = new TestButton { Height = 60, IsDefault = true };
        int pressed = 0;
        main.Pressed = () => pressed++;
        menu.Pressed = () => screen.Focus.OnPageOpened(screen.Add(new Column { Children = [main] }));
        screen.Add(menu);
        screen.Focus.Set(menu, byKey: true);
        screen.Press(Key.Enter, Key.Enter);
        Assert.Equal((null, 0), (screen.Focus.Node, pressed));
        screen.SimulateLateFrame(1);
        screen.Press(Key.Enter);
        Assert.Equal(0, pressed);
        screen.SimulateLateFrame(.1);
        screen.Press(Key.Enter);
        Assert.Equal((main, 0), (screen.Focus.Node, pressed));
        screen.Press(Key.Enter);
        Assert.Equal(1, pressed);
    }

    [Fact]
    public void Enter_pressed_repeatedly_to_skip_messages_presses_nothing_behind_them()
    {
        int pressed = 0;
        var main = page.First.Parent!.Add(
            new TestButton
            {
                Height = 60,
                IsDefault = true,
                Pressed = () => pressed++,
            }
        );
        screen.Focus.Set(null);
        screen.Press(Key.Enter);
        Assert.Same(main, screen.Focus.Node);
        var dialog = screen.TopLayer.Add(new Dialog());
        dialog.Yes.Pressed = dialog.ClosePopup;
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
    public void Enter_answers_a_popup_but_only_focuses_later_or_listed_buttons()
    {
        int answered = 0;
        int accepted = 0;
        var dialog = screen.Add(new Dialog());
        dialog.Yes.Pressed = () => answered++;
        screen.SimulateLateFrame(1);
        screen.Press(Key.Enter);
        Assert.Equal(1, answered);
        // another button takes the place of "Yes", but hasn't been drawn yet
        dialog.Yes.Active = false;
        var more = dialog.CloseButton.Parent!.Add(new TestButton { Height = 60, IsDefault = true });
        int asked = 0;
        more.Pressed = () => asked++;
        screen.SimulateLateFrame(1);
        screen.SimulateLateFrame(.1);
        screen.Press(Key.Enter);
        Assert.Equal((more, 0), (screen.Focus.Node, asked));
        more.Destroy();

        var accept = new TestButton
        {
            Height = 60,
            IsDefault = true,
            Pressed = () => accepted++,
        };
        dialog.CloseButton.Parent.Add(new ScrollView { Height = 60, Children = [accept] });
        screen.SimulateLateFrame(1);
        screen.SimulateLateFrame(.1);
        screen.Press(Key.Enter);
        Assert.Equal((accept, 0), (screen.Focus.Node, accepted));
    }

    [Fact]
    public void Enter_presses_a_button_that_costs_something_only_if_focused()
    {
        int paid = 0;
        var dialog = screen.Add(new Dialog());
        dialog.Yes.Active = false;
        var offer = dialog.CloseButton.Parent!.Add(
            new Offer
            {
                Height = 60,
                IsDefault = true,
                Pressed = () => paid++,
            }
        );
        screen.SimulateLateFrame(1);
        screen.Press(Key.Enter);
        Assert.Equal((offer, 0), (screen.Focus.Node, paid));
        screen.SimulateLateFrame(1);
        screen.Press(Key.Enter);
        Assert.Equal(1, paid);
    }

    [Fact]
    public void Control_with_Enter_focuses_the_main_button_and_Up_returns()
    {
        page.Destroy();
        int listed = 0;
        int saved = 0;
        TestButton row = new() { Height = 60, Pressed = () => listed++ };
        TestButton save = new()
        {
            Height = 60,
            IsDefault = true,
            Pressed = () => saved++,
        };
        screen.Add(new Column { Children = [row, new TestButton { Height = 60 }, save] });
        screen.Step(0);
        screen.Focus.Set(row, byKey: true);
        screen.Focus.Press(new(Key.Enter, Command: true));
        Assert.Equal((save, 0, 0), (screen.Focus.Node, listed, saved));
        screen.Focus.Press(new(Key.Enter, Command: true));
        Assert.Equal((0, 1), (listed, saved));
        PressAndCheckFocus((Key.Up, row));
    }

    [Fact]
    public void Up_key_leads_from_a_main_button_to_its_neighbour_if_any()
    {
        page.Destroy();
        TestButton first = new() { Height = 60 };
        TestButton easy = new() { Height = 60 };
        TestButton main = new() { Height = 60, IsDefault = true };
        screen.Add(new Column { Children = [first, new Column { Children = [easy, main] }] });
        screen.Step(0);
        screen.Focus.Set(first, byKey: true);
        screen.Focus.Press(new(Key.Enter, Command: true));
        PressAndCheckFocus((Key.Up, easy));
    }
}
