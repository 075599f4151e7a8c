/*
 * Tests the in-page tutorial on a small page with two buttons. The constructor opens this page in
 * a game and makes each button write its name to a list, to which the callbacks of the steps add
 * their messages, so the list shows what happened and in which order.
 */
using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class TutorialTests
{
    sealed class GroundView : View
    {
        public readonly Button Gym = new("Gym"), Squad = new("Squad");

        protected override Node Build() => new Column { Padding = new Inset(0, 700, 0, 0), Children = [Gym, Squad] };
    }

    sealed class GroundController : BaseController<GroundView>
    {
        public GroundView View => view;
        public InPageTutorialController Vessi => tutorial;
    }

    readonly GameManager game = Games.New();
    readonly List<string> happened = [];
    readonly GroundController page = new();
    readonly Play play;

    public TutorialTests()
    {
        play = new(game);
        page.Open(game, null);
        game.parent_panel.Add(page.Page);
        page.View.Gym.Pressed = () => happened.Add("gym");
        page.View.Squad.Pressed = () => happened.Add("squad");
    }

    /// <summary>
    /// Lights the Gym button. With pressed, this button has to be tapped to go on; without it, a
    /// tap only ends the step.
    /// </summary>
    InPageTutorialStep Step(string message, bool pressed = false) => new(message, page.View.Gym)
    {
        navigate_by_clicking_element_on_page = pressed, after_vessi_callback = () => happened.Add(message),
    };

    bool Dark => game.popup_canvas.Children.Count > 0;

    [Fact]
    public void A_tap_goes_on_or_the_lit_button_that_does_what_it_always_does()
    {
        page.Vessi.show(Step("This is the gym"), Step("Go there!", pressed: true));
        play.See("This is the gym");
        play.Tap(page.View.Gym);
        play.See("Go there!");
        play.Tap(page.View.Squad);
        play.Tap(page.View.Gym);
        play.Wait(1);
        // The first tap on Gym ends its step without pressing the button, and the one on Squad
        // does nothing. The second on Gym presses it, and the step's callback follows.
        Assert.Equal(["This is the gym", "gym", "Go there!"], happened);
        Assert.False(Dark);

        page.Vessi.show(Step("That was all"));
        play.See("That was all");
    }

    [Theory]
    [InlineData(.2), InlineData(1.5)]
    public void Nothing_stays_dark_when_the_page_is_left(double after)
    {
        page.Vessi.show(Step("This is the gym"), Step("And this?"));
        play.Wait(after);
        page.Page.Active = false;
        play.Wait(1);
        Assert.False(Dark);
        page.Page.Active = true;
        play.Wait(1);
        Assert.False(Dark);

        page.Vessi.show(Step("Once more"));
        play.Wait(after);
        page.Page.Destroy();
        play.Wait(1);
        Assert.False(Dark);
        // No callback may run for a step that was cut short, whether the page was hidden or
        // destroyed.
        Assert.Empty(happened);
    }

    [Fact]
    public void What_a_step_adds_is_explained_next()
    {
        // The callback shows a new tutorial just as the old one ends, so clearing away the old one
        // must not remove "Two".
        page.Vessi.show(new InPageTutorialStep("One") { after_vessi_callback = () => page.Vessi.show(Step("Two")) });
        play.See("One");
        play.Press(Key.Enter);
        play.See("Two");
    }
}
