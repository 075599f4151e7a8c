using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class OptionsTests
{
    [Fact]
    public void All_of_an_option_can_be_read_though_the_pill_is_narrow()
    {
        var play = new Play(new Node { Children = [new OptionPill { Options = ["Usual side", "For crumbling pitches"], Chosen = 0, Anchor = new(1, 1) }] });
        play.Tap("Usual side");
        play.See("For crumbling pitches");
    }
}
