using SkiaSharp;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class BurstTextTests
{
    readonly Screen screen = new();

    [Fact]
    public void New_burst_text_replaces_the_previous_one_and_disappears()
    {
        var first = BurstText.ShowOver(screen.TopLayer, "Fitter!", SKColors.Lime);
        screen.Step(.5f);
        BurstText.ShowOver(screen.TopLayer, "Fitter!", SKColors.Lime);
        Assert.False(first.IsRunning);
        Assert.Single(screen.TopLayer.Children.OfType<BurstText>());

        for (int frame = 0; frame < 30; frame++)
            screen.Step(.1f);
        Assert.Empty(screen.TopLayer.Children.OfType<BurstText>());
    }
}
