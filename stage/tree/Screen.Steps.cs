using System.Collections.Concurrent;

namespace Vantrel.Stage;

/// <summary>What happens from one picture to the next: all code of the game's runs here, and other threads hand over what they have done.</summary>
public sealed partial class Screen
{
    readonly List<Frames> frames = [];
    readonly ConcurrentQueue<Action> arrived = new();
    readonly Queue<Action> soon = new();
    readonly SynchronizationContext context;
    int awaited;

    /// <summary>An error in a routine or in a handler; whoever runs the screen logs it or fails.</summary>
    public event Action<Exception>? Failed;

    /// <summary>Hands an action over from another thread; it runs at the start of the next frame, with all that it hands over itself.</summary>
    public void Post(Action action)
    {
        arrived.Enqueue(action);
        Woken?.Invoke();
    }

    /// <summary>Hands an action over when work on another thread is done.</summary>
    internal void PostAfter(Task work, Action action)
    {
        Interlocked.Increment(ref awaited);
        _ = work.ContinueWith(_ =>
        {
            Post(action);
            Interlocked.Decrement(ref awaited);
        }, TaskScheduler.Default);
    }

    /// <summary>Whether other threads still work on what the screen waits for: tests let no time go by then.</summary>
    public bool AwaitsOthers => Volatile.Read(ref awaited) > 0;

    /// <summary>Puts an action off until just before the next picture is drawn, when the code that runs now is done.</summary>
    public void Soon(Action action)
    {
        soon.Enqueue(action);
        Woken?.Invoke();
    }

    /// <summary>Called from any thread when a frame is needed.</summary>
    public Action? Woken { get; set; }

    /// <summary>One frame: what arrived, what was waited for, what moves, and the layout.</summary>
    public void Step(float seconds) => Guarded(() =>
    {
        Time.Advance(seconds);
        while (arrived.TryDequeue(out var action)) Try(action);
        Time.Resume(Try);
        Tweens.Step(Try);
        foreach (var step in frames.ToArray())
            if (step.Running && step.Owner.Shown) Try(() => step.Action(step.RealTime ? seconds : seconds * Time.Scale));
        while (soon.TryDequeue(out var action)) Try(action);
        Arrange();
    });

    /// <summary>Runs code of the game's outside a frame, as frames do: on its own context, errors reported.</summary>
    public void Guarded(Action action)
    {
        var before = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(context);
        try
        {
            Try(action);
        }
        finally
        {
            SynchronizationContext.SetSynchronizationContext(before);
        }
    }

    void Try(Action action)
    {
        try
        {
            action();
        }
        catch (Exception error)
        {
            Fail(error);
        }
    }

    /// <summary>Reports an error after which somebody has found a way on.</summary>
    public void Fail(Exception error)
    {
        if (Failed == null) throw new InvalidOperationException("An error that nobody listens for", error);
        Failed(error);
    }

    internal void AddFrames(Frames step)
    {
        frames.Add(step);
        Woken?.Invoke();
    }

    internal void RemoveFrames(Frames step) => frames.Remove(step);

    sealed class ScreenContext(Screen screen) : SynchronizationContext
    {
        public override void Post(SendOrPostCallback callback, object? state) => screen.Post(() => callback(state));
        public override SynchronizationContext CreateCopy() => this;
    }
}
