namespace Vantrel.Game;

/// <summary>What the first page needs before it can be shown. Other threads see to it while the system opens the window.</summary>
public static class HeadStart
{
    /// <param name="scale">The pixels of the window for a unit of the page, as far as they are known.</param>
    public static void Take(float scale)
    {
        _ = Task.Run(() => Ways.Pages);
        _ = Task.Run(() =>
        {
            var unseen = new Screen { PixelScale = scale, Children = [new LandingPageView { Progress = 0 }] };
            unseen.Step(0);
            unseen.Capture().Dispose();
        });
    }
}
