namespace Vantrel.Game;

/// <summary>Prepares the first page on other threads while the system opens the window.</summary>
public static class Preloader
{
    /// <param name="scale">The expected number of window pixels per unit of the page.</param>
    public static void Start(float scale)
    {
        _ = Task.Run(() => Routes.Pages);
        _ = Task.Run(() =>
        {
            var unseen = new Screen { PixelScale = scale, Children = [new LandingPageView { Progress = 0 }] };
            unseen.Step(0);
            unseen.Capture().Dispose();
        });
    }
}
