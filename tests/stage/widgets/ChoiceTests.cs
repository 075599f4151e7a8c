/*
 * Drives toggles, sliders, drop-downs, tips and nested buttons through taps, drags, keys and
 * passing time, and checks the values and callbacks that result. The nested types are small
 * concrete widgets for these tests. Callbacks write to a shared log, so one comparison checks both
 * which calls came and in what order.
 */
namespace Vantrel.Stage.Tests;

public class ChoiceTests
{
    sealed class Switch : Toggle;

    sealed class Level : Slider
    {
        /// <summary>
        /// The track begins and ends 20 inside the widget, so at a width of 240 it is 200 long. The
        /// coordinates in the tests rely on that.
        /// </summary>
        public Level() => Ends = 20;
    }

    sealed class Prices : RangeSlider
    {
        public Prices() => Ends = 20;
    }

    sealed class Cloud : Bubble;

    sealed class Select : DropDown
    {
        protected override Pressable BuildOption(string text, bool chosen) => new Block { Height = 60, Name = text };

        protected override Bubble BuildList() => new Cloud();
    }

    readonly Screen screen = new();
    readonly List<string> log = [];

    T Open<T>(T widget) where T : Node
    {
        // The step of zero seconds gives the widget a frame before input arrives, without letting
        // time pass.
        screen.Add(widget);
        screen.Step(0);
        return widget;
    }

    [Fact]
    public void Of_a_group_one_is_on_and_only_the_manager_is_told_of()
    {
        var group = new ToggleGroup { Changed = number => log.Add($"{number}") };
        var row = Open(new Row { Height = 80 });
        for (int i = 0; i < 4; i++) row.Add(new Switch { Width = 100, Height = 80, Group = group, Enabled = i != 2 });
        group.Chosen = 1;
        Assert.Empty(log);

        screen.Step(0);
        // Switch 2 is disabled and the second tap on 0 changes nothing, so the taps log just 0.
        // The keys then go to 1 and, past the disabled one, to 3.
        foreach (int i in new[] { 0, 2, 0 }) screen.Tap(row.Children[i]);
        screen.Press(Key.Right, Key.Right);
        Assert.Equal(["0", "1", "3"], log);
        Assert.Equal(3, group.Chosen);

        var free = new ToggleGroup { MayBeNone = true };
        var only = row.Add(new Switch { Group = free });
        only.Press();
        only.Press();
        Assert.Equal(-1, free.Chosen);
    }

    [Fact]
    public void A_slider_goes_by_steps_and_settles_when_it_is_let_go()
    {
        // Value is set before To and Step, and must still be 7 once they are known.
        var level = Open(new Level { Width = 240, Height = 60, Anchor = default(SKPoint), Value = 7, To = 10, Step = 1 });
        level.Changed = value => log.Add($"{value}");
        level.Settled = () => log.Add("settled");
        Assert.Equal(7, level.Value);

        // Ten steps share 200, so 48 / 20 = 2.4 becomes 2. The drag then ends far beyond the track
        // and stops at 10.
        screen.Tap(new SKPoint(20 + 48, 30));
        screen.Drag(new(70, 30), new(700, 30));
        Assert.Equal(["2", "settled", "6", "9", "10", "settled"], log);
        Assert.Equal(10, level.Value);

        log.Clear();
        // Right can't pass 10, so it reports no change but still settles.
        screen.Press(Key.Right, Key.Left, Key.Home);
        Assert.Equal(["settled", "9", "settled", "0", "settled"], log);
        level.Enabled = false;
        screen.Tap(level);
        Assert.Equal(0, level.Value);
    }

    [Fact]
    public void The_ends_of_a_range_never_pass_one_another()
    {
        var prices = Open(new Prices { Width = 240, Height = 60, Anchor = default(SKPoint), To = 20, Step = 1 });
        Assert.Equal((0, 20), (prices.Low, prices.High));

        screen.Drag(new(220, 30), new(120, 30), rests: true);
        // At 10 per unit, x = 200 would mean 18, but Low stops at High, which is 10.
        screen.Drag(new(20, 30), new(200, 30), rests: true);
        Assert.Equal((10, 10), (prices.Low, prices.High));
        // Both handles now lie at 120. Grabbing just right of them moves High, to (160 - 20) / 10
        // = 14.
        screen.Drag(new(121, 30), new(160, 30));
        Assert.Equal((10, 14), (prices.Low, prices.High));
        screen.Press(Key.Space, Key.Left);
        Assert.Equal((9, 14), (prices.Low, prices.High));
    }

    [Fact]
    public void A_drop_down_opens_its_list_and_keys_choose_in_it()
    {
        var select = Open(new Select { Width = 300, Height = 80, Anchor = new(0, .9f), Options = [.. Enumerable.Range(0, 40).Select(i => $"Region {i}")], Chosen = 30 });
        select.Changed = number => log.Add($"{number}");
        screen.Focus.Set(select, byKey: true);
        screen.Press(Key.Enter);
        screen.Rest();
        Assert.Equal("Region 30", screen.Focus.Node!.Name);
        // The 40 options are 2400 high in all, so the list must have scrolled to the chosen one.
        Assert.True(screen.Above.FindDeep<Scroll>()!.OnScreen.Contains(screen.Focus.Node.OnScreen));

        screen.Press(Key.Down, Key.Down, Key.Enter);
        screen.Rest();
        Assert.Equal(["32"], log);
        Assert.Same(select, screen.Focus.Node);

        // Up changes the closed drop-down from 32 to 31, and Escape closes the list without a
        // choice.
        screen.Press(Key.Up, Key.Enter, Key.Escape);
        screen.Rest();
        Assert.Equal((31, 0), (select.Chosen, screen.Above.Children.Count));
    }

    [Fact]
    public void A_tip_comes_while_the_mouse_rests_and_says_why_a_button_is_locked()
    {
        int pressed = 0;
        var button = Open(new Block { Width = 200, Height = 80, Anchor = new(.5f, .5f), Pressed = () => pressed++, Tip = () => new Cloud { Width = 100, Height = 50 } });
        screen.Pointer.Move(new(360, 640));
        screen.Step(.3f);
        Assert.Empty(screen.Above.Children);
        // The tip appears after more than .3 and at most .6 seconds of rest.
        screen.Step(.3f);
        Assert.Single(screen.Above.Children);
        screen.Tap(button);
        screen.Pointer.Move(new(10, 10));
        screen.Rest();
        Assert.Equal((1, 0), (pressed, screen.Above.Children.Count));

        button.Enabled = false;
        screen.Tap(button);
        screen.Rest();
        Assert.Single(screen.Above.Children);
        screen.Tap(new SKPoint(10, 10));
        screen.Rest();
        Assert.Empty(screen.Above.Children);
    }

    [Fact]
    public void A_button_in_a_card_is_pressed_without_the_card_even_if_the_hand_trembles()
    {
        var button = new Block { Width = 100, Height = 100, Anchor = new(1, 1), Pressed = () => log.Add("button") };
        var card = Open(new Block { Width = 400, Height = 400, Anchor = default(SKPoint), Pressed = () => log.Add("card"), Child = button });
        // The button covers 300 to 400 of the card both ways. Moving to (370, 360) stays on it and
        // presses it, while letting go at (100, 100) presses neither.
        screen.Pointer.Down(new(350, 350));
        Assert.Equal((true, false), (button.Held, card.Held));
        screen.Pointer.Move(new(370, 360));
        screen.Pointer.Up(new(370, 360));
        screen.Pointer.Down(new(350, 350));
        screen.Pointer.Up(new(100, 100));
        Assert.Equal(["button"], log);
    }
}
