using Vantrel.Look;
using Icon = Material.Icons.MaterialIconKind;

namespace Vantrel.Game.Tests;

public class TabsTests
{
    [Fact]
    public void Ctrl_Tab_cycles_through_the_visible_tabs_wherever_the_focus_is()
    {
        var tabs = new Tabs(("A", Icon.Star), ("B", Icon.Star), ("C", Icon.Star), ("D", Icon.Star));
        tabs.Children[1].Active = false;
        var selected = new List<int>();
        var button = new Button("Play");
        tabs.Changed += selected.Add;
        var driver = new ScreenDriver(
            new Column { Children = [tabs, new ScrollView { Height = 300, Child = button }] }
        );

        driver.Screen.Focus.Set(button, byKey: true);
        driver.Press(Key.Tab, command: true);
        Assert.Same(tabs.Children[2], driver.Screen.Focus.Node);
        foreach (bool back in new[] { false, false, true, true })
            driver.Press(Key.Tab, shift: back, command: true);

        Assert.Equal([2, 3, 0, 3, 2], selected);
    }
}
