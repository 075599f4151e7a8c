/*
 * Puts one control at a time on a screen and counts its change events. Each test first sets the
 * value in code, lets the screen settle and expects a count of 0. It then acts as the manager
 * would, by tap, key or typing, and expects exactly 1. The order matters, since the second check
 * relies on the count still being 0.
 */
using Vantrel.Look;
using Icon = Material.Icons.MaterialIconKind;

namespace Vantrel.Game.Tests;

/// <summary>Tests that controls report changes by the manager, but not those by the program itself.</summary>
public class ControlEventTests
{
    /// <summary>
    /// Shared by the tests of tabs and chips. The labels must differ, because the tests find an
    /// option by tapping its text.
    /// </summary>
    static readonly (string, Icon)[] threeOptions = [("A", Icon.Star), ("B", Icon.Star), ("C", Icon.Star)];

    /// <summary>How often the control has reported a change.</summary>
    int reportCount;

    /// <summary>
    /// Wraps the control in a column, so that it is laid out on a screen and can be tapped or
    /// focused.
    /// </summary>
    static ScreenDriver Show(Node control) => new(new Column { Children = [control] });

    /// <summary>
    /// The key goes to the focused control, so the focus has to be set first.
    /// </summary>
    static void PressLeft(ScreenDriver driver, Control control)
    {
        driver.Screen.Focus.Set(control);
        driver.Press(Key.Left);
    }

    /// <summary>
    /// xUnit creates a new instance of the class for each test, so the count starts at 0 without a
    /// reset.
    /// </summary>
    [Fact]
    public void Tabs_report_only_what_the_manager_selects()
    {
        var tabs = new Tabs(threeOptions);
        tabs.Changed += _ => reportCount++;
        var driver = Show(tabs);

        tabs.SelectedIndex = 1;
        // Settling comes before the check, so that an event raised only in a later frame would be
        // counted too.
        driver.Settle();
        Assert.Equal(0, reportCount);

        // "C" is index 2, while code has chosen index 1, so the tap is a real change.
        driver.Tap("C");
        Assert.Equal(1, reportCount);
    }

    [Fact]
    public void Segmented_control_reports_only_what_the_manager_selects()
    {
        var segments = new SegmentedControl("A", "B", "C");
        segments.Changed += _ => reportCount++;
        var driver = Show(segments);

        segments.SelectedIndex = 1;
        driver.Settle();
        Assert.Equal(0, reportCount);

        driver.Tap("C");
        Assert.Equal(1, reportCount);
    }

    [Fact]
    public void Chips_report_only_what_the_manager_selects()
    {
        var chips = new ChipRow(threeOptions);
        chips.Changed += _ => reportCount++;
        var driver = Show(chips);

        chips.SelectedIndex = 1;
        driver.Settle();
        Assert.Equal(0, reportCount);

        driver.Tap("C");
        Assert.Equal(1, reportCount);
    }

    [Fact]
    public void Steps_report_only_what_the_manager_selects()
    {
        var steps = new StepTabs("A", "B", "C");
        steps.Changed += _ => reportCount++;
        var driver = Show(steps);

        steps.SelectedIndex = 1;
        driver.Settle();
        Assert.Equal(0, reportCount);

        driver.Tap("C");
        Assert.Equal(1, reportCount);
    }

    [Fact]
    public void Tiles_report_only_what_the_manager_selects()
    {
        // The tiles are drawn by a callback and carry no text. An empty callback is enough here,
        // and the test selects by index instead of tapping a label.
        var tiles = new TilePicker(count: 3, size: 50, draw: (_, _, _) => { });
        tiles.Changed += _ => reportCount++;
        var driver = Show(tiles);

        tiles.SelectedIndex = 1;
        driver.Settle();
        Assert.Equal(0, reportCount);

        tiles.Select(2); // as if the manager had pressed the third tile
        Assert.Equal(1, reportCount);
    }

    [Fact]
    public void Dropdown_reports_only_what_the_manager_selects()
    {
        var dropdown = new DropdownField("", Icon.Star) { Options = ["A", "B"] };
        dropdown.Changed += _ => reportCount++;
        var driver = Show(dropdown);

        // Code selects "B", so that picking "A" below changes the selection.
        dropdown.SelectedIndex = 1;
        driver.Settle();
        Assert.Equal(0, reportCount);

        // The options can be tapped only once the list is open, hence two taps for one report.
        // Opening the list must not count as a change.
        driver.Tap(dropdown);
        driver.Tap("A");
        driver.Settle();
        Assert.Equal(1, reportCount);
    }

    [Fact]
    public void Level_picker_reports_only_levels_that_the_manager_chooses()
    {
        var level = new LevelPicker("Form", Icon.Star, Palette.Lime, "Low", "High");
        level.Changed += _ => reportCount++;
        var driver = Show(level);

        // Starts at the upper of the two levels, because Left moves down and would have nowhere to
        // go from index 0.
        level.SelectedIndex = 1;
        driver.Settle();
        Assert.Equal(0, reportCount);

        PressLeft(driver, level);
        Assert.Equal(1, reportCount);
    }

    [Fact]
    public void Slider_reports_only_when_the_manager_moves_it()
    {
        var slider = new ValueSlider();
        slider.Changed += _ => reportCount++;
        var driver = Show(slider);

        // Starts above the lower end, so that Left has room to move the slider.
        slider.Value = .3f;
        driver.Settle();
        Assert.Equal(0, reportCount);

        PressLeft(driver, slider);
        Assert.Equal(1, reportCount);
    }

    [Fact]
    public void Range_slider_reports_only_when_the_manager_moves_it()
    {
        var range = new ValueRangeSlider();
        range.Changed += (_, _) => reportCount++;
        var driver = Show(range);

        (range.Low, range.High) = (.2f, .7f);
        driver.Settle();
        Assert.Equal(0, reportCount);

        // One key press moves one end of the range, and must give one report even though the event
        // carries both values.
        PressLeft(driver, range);
        Assert.Equal(1, reportCount);
    }

    [Fact]
    public void Switch_reports_only_when_the_manager_presses_it()
    {
        var sounds = new Switch("Sounds");
        sounds.Changed += _ => reportCount++;
        var driver = Show(sounds);

        // The tap below therefore turns the switch off again, which has to be reported like
        // turning it on.
        sounds.IsOn = true;
        driver.Settle();
        Assert.Equal(0, reportCount);

        driver.Tap(sounds);
        Assert.Equal(1, reportCount);
    }

    [Fact]
    public void Text_field_reports_only_what_the_manager_types()
    {
        var name = new TextField("Name", Icon.Star);
        name.Changed += _ => reportCount++;
        var driver = Show(name);

        name.Text = "Ada";
        driver.Settle();
        Assert.Equal(0, reportCount);

        driver.Screen.Focus.Set(name);
        // A single letter is typed because typing is reported per change: the count must be 1
        // after one key.
        driver.Type("m");
        Assert.Equal(1, reportCount);
    }

    [Fact]
    public void Table_header_reports_only_when_the_manager_sorts()
    {
        var header = new TableHeader(new TableColumn("Runs", Width: 90, IsSortable: true));
        header.Sorted += (_, _) => reportCount++;
        var driver = Show(header);

        // Sets an order in code for the same column that is tapped below, so both ways of sorting
        // are tried on it.
        header.SortOrder = (Column: 0, Down: false);
        driver.Settle();
        Assert.Equal(0, reportCount);

        driver.Tap("Runs");
        Assert.Equal(1, reportCount);
    }
}
