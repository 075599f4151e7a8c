namespace Vantrel.Stage;

/// <summary>A callback that runs in every frame while its node is shown.</summary>
public sealed class FrameCallback
{
    readonly Screen? screen;

    internal FrameCallback(Node owner, Action<float> action, bool realTime)
    {
        Owner = owner;
        Action = action;
        RunsInRealTime = realTime || owner.MovesInRealTime;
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

    /// <summary>Whether the callback also runs while the game is paused.</summary>
    internal bool RunsInRealTime { get; }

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
        const float Duration = 8;
        const float SlowingDuration = 2;
        const float MinStep = 1 / 40f;
        float secondsLeft = node.Screen is { ReducesMotion: true } ? 0 : Duration;
        float secondsSinceStep = 0;
        FrameCallback? callback = null;
        callback = node.EachFrame(OnFrame);
        return callback;

        void OnFrame(float seconds)
        {
            secondsSinceStep += seconds;
            if (secondsSinceStep < MinStep)
                return;

            secondsLeft -= secondsSinceStep;
            if (secondsLeft > 0)
            {
                // slows down towards the end
                float speed = Math.Min(1, secondsLeft / SlowingDuration);
                step(secondsSinceStep * speed);
            }
            else
                callback!.Stop();
            secondsSinceStep = 0;
        }
    }
}
