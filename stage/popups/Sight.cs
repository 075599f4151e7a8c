namespace Vantrel.Stage;

/// <summary>How long something new has been before the manager's eyes: the frame that brings it can take long, and he sees nothing of it until then.</summary>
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

    /// <summary>Whether there has been a picture of it.</summary>
    public bool HasCome { get; private set; }

    /// <summary>By the clock on the wall: late frames hold back what moves, and not him.</summary>
    public double Seconds => HasCome ? time.Wall - since : 0;

    async Task AwaitPicture()
    {
        double behind = time.Behind;
        await time.NextFrame();
        since += Math.Max(0, time.Behind - behind);
        HasCome = true;
    }
}
