namespace Vantrel.Stage;

/// <summary>
/// Measures how long new content has been visible. The time that it takes to draw the content for the first time isn't
/// included.
/// </summary>
public sealed class VisibilityTimer
{
    readonly Clock time;
    double since;

    public VisibilityTimer(Screen screen)
    {
        time = screen.Time;
        since = screen.Time.Wall;
        // the next frame draws the new content, and by the frame after that, the clock knows how long the drawing took
        screen.Defer(() => screen.Run(WaitUntilDrawn));
    }

    /// <summary>Whether the new content has been drawn.</summary>
    public bool IsDrawn { get; private set; }

    /// <summary>
    /// Seconds since the new content was drawn. Measured by the wall clock, because late frames slow down animations,
    /// but not the manager's reactions.
    /// </summary>
    public double Seconds => IsDrawn ? time.Wall - since : 0;

    async Task WaitUntilDrawn()
    {
        double behind = time.Lag;
        await time.NextFrame();
        since += Math.Max(0, time.Lag - behind);
        IsDrawn = true;
    }
}
