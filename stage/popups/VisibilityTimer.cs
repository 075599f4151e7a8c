namespace Vantrel.Stage;

/// <summary>
/// Measures how long new content has been visible. The time that it takes to draw the content for the first time isn't
/// included.
/// </summary>
public sealed class VisibilityTimer
{
    readonly Clock clock;
    double visibleSince;

    public VisibilityTimer(Screen screen)
    {
        clock = screen.Time;
        visibleSince = clock.Wall;
        // the next frame draws the new content, and by the frame after that, the clock knows how long the drawing took
        screen.Defer(() => screen.Run(WaitUntilDrawn));
    }

    /// <summary>Whether the new content has been drawn.</summary>
    public bool IsDrawn { get; private set; }

    /// <summary>
    /// Seconds since the new content was drawn. Measured by the wall clock, because late frames slow down animations,
    /// but not the manager's reactions.
    /// </summary>
    public double Seconds => IsDrawn ? clock.Wall - visibleSince : 0;

    async Task WaitUntilDrawn()
    {
        double previousLag = clock.Lag;
        await clock.NextFrame();
        double drawingTime = Math.Max(0, clock.Lag - previousLag);
        visibleSince += drawingTime;
        IsDrawn = true;
    }
}
