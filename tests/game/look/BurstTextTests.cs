/*
 * Drives a burst text by stepping the screen by hand: a second text must stop the first one's
 * animation and take its place in the top layer.
 */
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class BurstTextTests
{
    readonly Screen screen = new();

    /// <summary>Shows a text, and returns its animation.</summary>
    Tween ShowText() => BurstText.ShowOver(screen.TopLayer, "Fitter!", SKColors.Lime);

    [Fact]
    public void New_burst_text_replaces_the_previous_one_and_disappears()
    {
        var first = ShowText();
        screen.Step(.5f);

        ShowText();
        Assert.False(first.IsRunning);
        Assert.Single(screen.TopLayer.Children.OfType<BurstText>());

        // Steps through about three seconds, after which the text must be gone.
        for (float seconds = 0; seconds < 3; seconds += .1f)
            screen.Step(.1f);
        Assert.Empty(screen.TopLayer.Children.OfType<BurstText>());
    }
}
