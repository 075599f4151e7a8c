/*
 * Shows two shouts half a second apart: the second must stop the first and be the only one left,
 * then vanish itself.
 */
using SkiaSharp;

using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class ShoutTests
{
    readonly Screen screen = new();

    [Fact]
    public void New_shout_replaces_the_previous_one_and_disappears()
    {
        var first = Shout.Over(screen.Above, "Fitter!", SKColors.Lime);
        screen.Step(.5f);
        Shout.Over(screen.Above, "Fitter!", SKColors.Lime);
        Assert.False(first.Running);
        Assert.Single(screen.Above.Children.OfType<Shout>());

        // Thirty steps of 0.1 make three seconds.
        for (int frame = 0; frame < 30; frame++) screen.Step(.1f);
        Assert.Empty(screen.Above.Children.OfType<Shout>());
    }
}
