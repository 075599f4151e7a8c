namespace Vantrel.Stage;

/// <summary>Measures how long something new has been visible. The frame that first shows it may take a while to draw, and doesn't count.</summary>
public sealed class VisibilityTimer
{
    readonly Clock time;
    double since;

    public VisibilityTimer(Screen screen)
    {
        (time, since) = (screen.Time, screen.Time.Wall);
        // the next frame draws the new content, and the frame after that knows how long it took
        screen.Defer(() => screen.Run(WaitUntilDrawn));
    }

    /// <summary>Whether the new content has been drawn.</summary>
    public bool IsDrawn { get; private set; }

    /// <summary>Seconds since the new content was drawn, by a wall clock: late frames delay animations, but not the manager.</summary>
    public double Seconds => IsDrawn ? time.Wall - since : 0;

    async Task WaitUntilDrawn()
    {
        double behind = time.Lag;
        await time.NextFrame();
        since += Math.Max(0, time.Lag - behind);
        IsDrawn = true;
    }
}
