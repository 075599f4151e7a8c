namespace Vantrel.Stage;

/// <summary>A callback that runs in every frame while its node is shown.</summary>
public sealed class FrameCallback
{
    readonly Screen? screen;

    internal FrameCallback(Node owner, Action<float> action, bool realTime)
    {
        Owner = owner;
        Action = action;
        RealTime = realTime || owner.MovesInRealTime;
        screen = owner.Screen;
        if (screen != null)
            screen.AddFrameCallback(this);
        else if (owner.IsDestroyed)
            IsRunning = false;
        else
            throw new InvalidOperationException($"{owner.Name} is on no screen");
    }

    internal Node Owner { get; }
    internal Action<float> Action { get; }
    internal bool RealTime { get; }

    public bool IsRunning { get; private set; } = true;

    public void Stop()
    {
        IsRunning = false;
        screen?.RemoveFrameCallback(this);
    }
}

public static class FrameExtensions
{
    /// <summary>
    /// Calls <paramref name="step"/> in every frame with the number of seconds that have passed, until the callback is
    /// stopped or the node leaves the screen.
    /// </summary>
    public static FrameCallback EachFrame(this Node node, Action<float> step, bool realTime = false) =>
        new(node, step, realTime);

    /// <summary>
    /// Like <see cref="EachFrame"/>, but for slow, decorative movement. It skips some frames, and stops after a few
    /// seconds, so that an idle page costs nothing.
    /// </summary>
    public static FrameCallback AnimateDecoration(this Node node, Action<float> step)
    {
        const float Lasts = 8;
        const float Calming = 2;
        const float Step = 1 / 40f;
        float left = node.Screen is { ReducesMotion: true } ? 0 : Lasts;
        float passed = 0;
        FrameCallback? frames = null;
        return frames = node.EachFrame(seconds =>
        {
            passed += seconds;
            if (passed < Step)
                return;
            left -= passed;
            if (left > 0)
                step(passed * Math.Min(1, left / Calming));
            else
                frames!.Stop();
            passed = 0;
        });
    }
}
