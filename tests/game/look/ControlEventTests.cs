using Vantrel.Look;
using Icon = Material.Icons.MaterialIconKind;

namespace Vantrel.Game.Tests;

public class ControlEventTests
{
    [Fact]
    public void Controls_raise_change_events_for_user_input_but_not_for_code()
    {
        var events = new List<string>();
        (string, Icon)[] three = [("A", Icon.Star), ("B", Icon.Star), ("C", Icon.Star)];
        var tabs = new Tabs(three);
        var segments = new SegmentedControl("A", "B", "C");
        var chips = new ChipRow(three);
        var steps = new StepTabs("A", "B", "C");
        var choices = new TilePicker(3, 50, (_, _, _) => { });
        var level = new LevelPicker("Form", Icon.Star, Palette.Lime, "Low", "High");
        var slider = new ValueSlider();
        var range = new ValueRangeSlider();
        var sounds = new Switch("Sounds");
        var options = new DropdownField("", Icon.Star) { Options = ["A", "B"] };
        var words = new TextField("Name", Icon.Star);
        var head = new TableHeader(new TableColumn("Runs", 90, IsSortable: true));
        tabs.Changed += _ => events.Add("tabs");
        segments.Changed += _ => events.Add("segments");
        chips.Changed += _ => events.Add("chips");
        steps.Changed += _ => events.Add("steps");
        choices.Changed += _ => events.Add("choices");
        level.Changed += _ => events.Add("level");
        options.Changed += _ => events.Add("options");
        slider.Changed += _ => events.Add("slider");
        range.Changed += (_, _) => events.Add("range");
        sounds.Changed += _ => events.Add("sounds");
        words.Changed += _ => events.Add("words");
        head.Sorted += (_, _) => events.Add("head");
        var driver = new ScreenDriver(
            new Column
            {
                Children = [tabs, segments, chips, steps, choices, level, options, slider, range, sounds, words, head],
            }
        );

        tabs.SelectedIndex =
            segments.SelectedIndex =
            chips.SelectedIndex =
            steps.SelectedIndex =
            choices.SelectedIndex =
            level.SelectedIndex =
            options.SelectedIndex =
                1;
        slider.Value = .3f;
        range.Low = .2f;
        range.High = .7f;
        sounds.IsOn = true;
        words.Text = "Ada";
        head.SortOrder = (0, false);
        driver.Wait(1);
        Assert.Empty(events);

        foreach (var part in new Control[] { slider, range, level })
        {
            driver.Screen.Focus.Set(part);
            driver.Press(Key.Left);
        }
        driver.Tap(options);
        driver.Tap("A");
        driver.Wait(1);
        driver.Tap(sounds);
        driver.Screen.Focus.Set(words);
        driver.Type("m");
        head.Sort(0);
        tabs.Select(2);
        segments.Select(2);
        chips.Select(2);
        steps.Select(2);
        choices.Select(2);
        Assert.Equal(
            [
                "slider",
                "range",
                "level",
                "options",
                "sounds",
                "words",
                "head",
                "tabs",
                "segments",
                "chips",
                "steps",
                "choices",
            ],
            events
        );
    }
}
