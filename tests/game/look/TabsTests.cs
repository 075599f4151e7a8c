using Vantrel.Look;
using Icon = Material.Icons.MaterialIconKind;

namespace Vantrel.Game.Tests;

public class TabsTests
{
    [Fact]
    public void Ctrl_Tab_cycles_through_the_visible_tabs_wherever_the_focus_is()
    {
        var tabs = new Tabs(("A", Icon.Star), ("B", Icon.Star), ("C", Icon.Star), ("D", Icon.Star));
        var hiddenTab = tabs.Children[1];
        hiddenTab.Active = false;
        var selectedTabs = new List<int>();
        tabs.Changed += selectedTabs.Add;
        var button = new Button("Play");
        var driver = new ScreenDriver(
            new Column { Children = [tabs, new ScrollView { Height = 300, Child = button }] }
        );
        driver.Screen.Focus.Set(button, byKey: true);

        PressCtrlTab();
        Assert.Same(tabs.Children[2], driver.Screen.Focus.Node);

        PressCtrlTab();
        PressCtrlTab();
        PressCtrlTab(shift: true);
        PressCtrlTab(shift: true);
        Assert.Equal([2, 3, 0, 3, 2], selectedTabs);

        void PressCtrlTab(bool shift = false) => driver.Press(Key.Tab, shift, command: true);
    }
}
