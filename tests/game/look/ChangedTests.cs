/*
 * Checks in one pass that controls tell of user input only. The handlers append a name to one
 * shared list, which must stay empty while code sets the values. Then each control is operated
 * once, and the list must hold the names in the order of those actions.
 */
using Vantrel.Look;
using Icon = Material.Icons.MaterialIconKind;

namespace Vantrel.Game.Tests;

public class ChangedTests
{
    [Fact]
    public void Controls_raise_change_events_for_user_input_but_not_for_code()
    {
        var told = new List<string>();
        (string, Icon)[] three = [("A", Icon.Star), ("B", Icon.Star), ("C", Icon.Star)];
        var (tabs, segments, chips, steps) = (new Tabs(three), new Segments("A", "B", "C"), new Chips(three), new StepTabs("A", "B", "C"));
        var (choices, level) = (new Choices(3, 50, (_, _, _) => { }), new LevelPicker("Form", Icon.Star, Palette.Lime, "Low", "High"));
        var (slider, range, sounds) = (new ValueSlider(), new ValueRange(), new Switch("Sounds"));
        var (options, words) = (new OptionField("", Icon.Star) { Options = ["A", "B"] }, new Field("Name", Icon.Star));
        var head = new TableHead(new TableColumn("Runs", 90, Sorts: true));
        tabs.Changed += _ => told.Add("tabs");
        segments.Changed += _ => told.Add("segments");
        chips.Changed += _ => told.Add("chips");
        steps.Changed += _ => told.Add("steps");
        choices.Changed += _ => told.Add("choices");
        level.Changed += _ => told.Add("level");
        options.Changed += _ => told.Add("options");
        slider.Changed += _ => told.Add("slider");
        range.Changed += (_, _) => told.Add("range");
        sounds.Changed += _ => told.Add("sounds");
        words.Changed += _ => told.Add("words");
        head.Sorted += (_, _) => told.Add("head");
        var play = new Play(new Column { Children = [tabs, segments, chips, steps, choices, level, options, slider, range, sounds, words, head] });

        // Index 1 leaves room for a change on both sides: Left can lower the level to 0, and
        // Choose(2) picks something new.
        tabs.Chosen = segments.Chosen = chips.Chosen = steps.Chosen = choices.Chosen = level.Chosen = options.Chosen = 1;
        (slider.Value, range.Low, range.High, sounds.On, words.Text, head.By) = (.3f, .2f, .7f, true, "Ada", (0, false));
        // Gives an event that is raised late, for example during an animation, time to show up
        // before the list is checked.
        play.Wait(1);
        Assert.Empty(told);

        foreach (var part in new Control[] { slider, range, level })
        {
            play.Screen.Focus.Set(part);
            play.Press(Key.Left);
        }
        // The first tap opens the list and the second picks "A", which differs from the "B" set
        // above.
        play.Tap(options);
        play.Tap("A");
        play.Wait(1);
        play.Tap(sounds);
        play.Screen.Focus.Set(words);
        play.Type("m");
        // Sort and Choose are called directly but count as user input, unlike setting By or
        // Chosen.
        head.Sort(0);
        tabs.Choose(2);
        segments.Choose(2);
        chips.Choose(2);
        steps.Choose(2);
        choices.Choose(2);
        // Comparing the whole list also catches a control that reports twice or out of turn.
        Assert.Equal(["slider", "range", "level", "options", "sounds", "words", "head", "tabs", "segments", "chips", "steps", "choices"], told);
    }
}
