/*
 * Opens a pill anchored at the bottom right corner, where the list has least room, and looks for
 * the longer option.
 */
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class OptionsTests
{
    [Fact]
    public void Option_list_shows_long_options_in_full_below_a_narrow_pill()
    {
        var play = new Play(new Node { Children = [new OptionPill { Options = ["Usual side", "For crumbling pitches"], Chosen = 0, Anchor = new(1, 1) }] });
        play.Tap("Usual side");
        play.See("For crumbling pitches");
    }
}
