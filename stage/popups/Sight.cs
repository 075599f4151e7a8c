namespace Vantrel.Stage;

/// <summary>Measures how long something new has been visible. The frame that first shows it may take long to draw, and doesn't count.</summary>
public sealed class Sight
{
    readonly Clock time;
    double since;

    public Sight(Screen screen)
    {
        (time, since) = (screen.Time, screen.Time.Wall);
        // the next picture shows it, and the frame after that one knows how long it took
        screen.Soon(() => screen.Run(AwaitPicture));
    }

    /// <summary>Whether the new content has been drawn.</summary>
    public bool HasCome { get; private set; }

    /// <summary>Seconds since the new content was drawn, by a wall clock: late frames delay animations, but not the manager.</summary>
    public double Seconds => HasCome ? time.Wall - since : 0;

    async Task AwaitPicture()
    {
        double behind = time.Behind;
        await time.NextFrame();
        since += Math.Max(0, time.Behind - behind);
        HasCome = true;
    }
}
