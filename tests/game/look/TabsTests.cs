/*
 * Presses Ctrl+Tab, sent as Tab with the command flag, and checks which tab gets selected. Both
 * tests share four tabs, of which the first is selected at the start.
 */
using Vantrel.Look;
using Icon = Material.Icons.MaterialIconKind;

namespace Vantrel.Game.Tests;

public class TabsTests
{
    readonly Tabs tabs = new(("A", Icon.Star), ("B", Icon.Star), ("C", Icon.Star), ("D", Icon.Star));

    [Fact]
    public void Ctrl_Tab_selects_a_tab_wherever_the_focus_is()
    {
        var button = new Button("Play");
        var driver = new ScreenDriver(
            new Column { Children = [tabs, new ScrollView { Height = 300, Child = button }] }
        );
        // The focus starts outside the tabs, inside a scroll view, so the key has to reach them
        // from there.
        driver.Screen.Focus.Set(button, byKey: true);

        driver.Press(Key.Tab, command: true);

        Assert.Same(tabs.Children[1], driver.Screen.Focus.Node);
        Assert.Equal(1, tabs.SelectedIndex);
    }

    /// <summary>With the Shift key, the order is reversed.</summary>
    [Fact]
    public void Ctrl_Tab_cycles_through_the_visible_tabs()
    {
        // Hides "B", so going forward from 0 gives 2 and 3, then wraps to 0.
        tabs.Children[1].Active = false;
        var driver = new ScreenDriver(tabs);
        var selectedTabs = new List<int>();
        tabs.Changed += selectedTabs.Add;

        for (int press = 0; press < 3; press++)
            driver.Press(Key.Tab, command: true);
        Assert.Equal([2, 3, 0], selectedTabs);

        selectedTabs.Clear();
        // Backwards from 0 it wraps to 3 first.
        for (int press = 0; press < 2; press++)
            driver.Press(Key.Tab, shift: true, command: true);
        Assert.Equal([3, 2], selectedTabs);
    }
}
