using System.Collections.Concurrent;

namespace Vantrel.Stage;

/// <summary>Runs the screen frame by frame. All code of the game runs here, on one thread; other threads post their results.</summary>
public sealed partial class Screen
{
    readonly List<Frames> frames = [];
    readonly ConcurrentQueue<Action> arrived = new();
    readonly Queue<Action> soon = new();
    readonly SynchronizationContext context;
    int awaited;

    /// <summary>Raised when a routine or an event handler has thrown an exception. The program that runs the screen logs it or fails.</summary>
    public event Action<Exception>? Failed;

    /// <summary>Queues an action from any thread. It runs at the start of the next frame, as do further actions that it posts itself.</summary>
    public void Post(Action action)
    {
        arrived.Enqueue(action);
        Woken?.Invoke();
    }

    /// <summary>Posts an action as soon as work on another thread is done.</summary>
    internal void PostAfter(Task work, Action action)
    {
        Interlocked.Increment(ref awaited);
        _ = work.ContinueWith(_ =>
        {
            Post(action);
            Interlocked.Decrement(ref awaited);
        }, TaskScheduler.Default);
    }

    /// <summary>Whether other threads still work on something that the screen waits for. Tests let no time pass meanwhile.</summary>
    public bool AwaitsOthers => Volatile.Read(ref awaited) > 0;

    /// <summary>Defers an action until the code that is running now is done, just before the next picture is drawn.</summary>
    public void Soon(Action action)
    {
        soon.Enqueue(action);
        Woken?.Invoke();
    }

    /// <summary>Called from any thread when a frame is needed.</summary>
    public Action? Woken { get; set; }

    /// <summary>Runs one frame: posted actions, waits that are over, animations, and the layout.</summary>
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

    /// <summary>Runs code of the game outside a frame, but as in one: in the screen's synchronization context, and with its exceptions reported.</summary>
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

    /// <summary>Reports an exception that doesn't keep the caller from going on.</summary>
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
