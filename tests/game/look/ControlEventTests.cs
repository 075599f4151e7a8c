using Vantrel.Look;
using Icon = Material.Icons.MaterialIconKind;

namespace Vantrel.Game.Tests;

/// <summary>Tests that controls report changes by the manager, but not those by the program itself.</summary>
public class ControlEventTests
{
    static readonly (string, Icon)[] threeOptions = [("A", Icon.Star), ("B", Icon.Star), ("C", Icon.Star)];

    /// <summary>How often the control has reported a change.</summary>
    int reportCount;

    void AssertReportsOnlyManager(Node control, Action changeByProgram, Action<ScreenDriver> changeByManager)
    {
        var driver = new ScreenDriver(new Column { Children = [control] });

        changeByProgram();
        driver.Wait(1);
        Assert.Equal(0, reportCount);

        changeByManager(driver);
        Assert.Equal(1, reportCount);
    }

    static void PressLeft(ScreenDriver driver, Control control)
    {
        driver.Screen.Focus.Set(control);
        driver.Press(Key.Left);
    }

    [Fact]
    public void Tabs_report_only_what_the_manager_selects()
    {
        var tabs = new Tabs(threeOptions);
        tabs.Changed += _ => reportCount++;
        AssertReportsOnlyManager(tabs, () => tabs.SelectedIndex = 1, _ => tabs.Select(2));
    }

    [Fact]
    public void Segmented_control_reports_only_what_the_manager_selects()
    {
        var segments = new SegmentedControl("A", "B", "C");
        segments.Changed += _ => reportCount++;
        AssertReportsOnlyManager(segments, () => segments.SelectedIndex = 1, _ => segments.Select(2));
    }

    [Fact]
    public void Chips_report_only_what_the_manager_selects()
    {
        var chips = new ChipRow(threeOptions);
        chips.Changed += _ => reportCount++;
        AssertReportsOnlyManager(chips, () => chips.SelectedIndex = 1, _ => chips.Select(2));
    }

    [Fact]
    public void Steps_report_only_what_the_manager_selects()
    {
        var steps = new StepTabs("A", "B", "C");
        steps.Changed += _ => reportCount++;
        AssertReportsOnlyManager(steps, () => steps.SelectedIndex = 1, _ => steps.Select(2));
    }

    [Fact]
    public void Tiles_report_only_what_the_manager_selects()
    {
        var tiles = new TilePicker(3, 50, (_, _, _) => { });
        tiles.Changed += _ => reportCount++;
        AssertReportsOnlyManager(tiles, () => tiles.SelectedIndex = 1, _ => tiles.Select(2));
    }

    [Fact]
    public void Dropdown_reports_only_what_the_manager_selects()
    {
        var dropdown = new DropdownField("", Icon.Star) { Options = ["A", "B"] };
        dropdown.Changed += _ => reportCount++;
        AssertReportsOnlyManager(
            dropdown,
            () => dropdown.SelectedIndex = 1,
            driver =>
            {
                driver.Tap(dropdown);
                driver.Tap("A");
                driver.Wait(1);
            }
        );
    }

    [Fact]
    public void Level_picker_reports_only_levels_that_the_manager_chooses()
    {
        var level = new LevelPicker("Form", Icon.Star, Palette.Lime, "Low", "High");
        level.Changed += _ => reportCount++;
        AssertReportsOnlyManager(level, () => level.SelectedIndex = 1, driver => PressLeft(driver, level));
    }

    [Fact]
    public void Slider_reports_only_when_the_manager_moves_it()
    {
        var slider = new ValueSlider();
        slider.Changed += _ => reportCount++;
        AssertReportsOnlyManager(slider, () => slider.Value = .3f, driver => PressLeft(driver, slider));
    }

    [Fact]
    public void Range_slider_reports_only_when_the_manager_moves_it()
    {
        var range = new ValueRangeSlider();
        range.Changed += (_, _) => reportCount++;
        AssertReportsOnlyManager(range, () => (range.Low, range.High) = (.2f, .7f), driver => PressLeft(driver, range));
    }

    [Fact]
    public void Switch_reports_only_when_the_manager_presses_it()
    {
        var sounds = new Switch("Sounds");
        sounds.Changed += _ => reportCount++;
        AssertReportsOnlyManager(sounds, () => sounds.IsOn = true, driver => driver.Tap(sounds));
    }

    [Fact]
    public void Text_field_reports_only_what_the_manager_types()
    {
        var name = new TextField("Name", Icon.Star);
        name.Changed += _ => reportCount++;
        AssertReportsOnlyManager(
            name,
            () => name.Text = "Ada",
            driver =>
            {
                driver.Screen.Focus.Set(name);
                driver.Type("m");
            }
        );
    }

    [Fact]
    public void Table_header_reports_only_when_the_manager_sorts()
    {
        var header = new TableHeader(new TableColumn("Runs", 90, IsSortable: true));
        header.Sorted += (_, _) => reportCount++;
        AssertReportsOnlyManager(header, () => header.SortOrder = (0, false), _ => header.Sort(0));
    }
}
