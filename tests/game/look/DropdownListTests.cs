using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class DropdownListTests
{
    /// <summary>The pill is only as wide as the selected option. In a corner, its list has the least room.</summary>
    [Fact]
    public void Option_list_shows_long_options_in_full_below_a_narrow_pill()
    {
        var pill = new DropdownPill
        {
            Options = ["Usual side", "For crumbling pitches"],
            SelectedIndex = 0,
            Anchor = new(1, 1), // in the bottom right corner
        };
        var driver = new ScreenDriver(new Node { Children = [pill] });

        driver.Tap("Usual side");

        driver.See("For crumbling pitches");
    }
}
