using System.Collections.Concurrent;

namespace Vantrel.Stage;

/// <summary>
/// Runs the screen frame by frame. All game code runs here, on one thread; other threads post their results.
/// </summary>
public sealed partial class Screen
{
    readonly List<FrameCallback> frameCallbacks = [];
    readonly ConcurrentQueue<Action> posted = new();
    readonly Queue<Action> deferred = new();
    readonly SynchronizationContext context;
    int pendingTasks;

    /// <summary>
    /// Raised when a routine or an event handler has thrown an exception. The screen itself continues.
    /// </summary>
    public event Action<Exception>? Failed;

    /// <summary>
    /// Queues an action from any thread. It runs at the start of the next frame. If it posts another action, that one
    /// runs in the same frame.
    /// </summary>
    public void Post(Action action)
    {
        posted.Enqueue(action);
        FrameRequested?.Invoke();
    }

    /// <summary>Posts an action when work on another thread is done.</summary>
    internal void PostAfter(Task work, Action action)
    {
        Interlocked.Increment(ref pendingTasks);
        _ = work.ContinueWith(
            _ =>
            {
                Post(action);
                Interlocked.Decrement(ref pendingTasks);
            },
            TaskScheduler.Default
        );
    }

    /// <summary>
    /// Whether the screen is waiting for work on other threads. Tests don't advance the clock until that work is done.
    /// </summary>
    public bool HasPendingTasks => Volatile.Read(ref pendingTasks) > 0;

    /// <summary>Defers an action until all other code of the frame has run, just before the screen is drawn.</summary>
    public void Defer(Action action)
    {
        deferred.Enqueue(action);
        FrameRequested?.Invoke();
    }

    /// <summary>Called from any thread when a frame is needed.</summary>
    public Action? FrameRequested { get; set; }

    /// <summary>Runs one frame: posted actions, waits that are due, animations, and the layout.</summary>
    public void Step(float seconds) => RunGuarded(() => RunFrame(seconds));

    void RunFrame(float seconds)
    {
        Time.Advance(seconds);
        while (posted.TryDequeue(out var action))
            Try(action);
        Time.CompleteDueWaits(Try);
        Tweens.Step(Try);
        RunFrameCallbacks(seconds);
        while (deferred.TryDequeue(out var action))
            Try(action);
        Arrange();
    }

    void RunFrameCallbacks(float seconds)
    {
        foreach (var callback in frameCallbacks.ToArray())
        {
            if (!callback.IsRunning || !callback.Owner.IsVisible)
                continue;
            var action = callback.Action;
            float elapsedSeconds = callback.RunsInRealTime ? seconds : seconds * Time.Scale;
            Try(() => action(elapsedSeconds));
        }
    }

    bool HasActiveFrameCallback =>
        frameCallbacks.Exists(callback => callback.Owner.IsVisible && (callback.RunsInRealTime || Time.Scale > 0));

    /// <summary>
    /// Runs game code outside a frame. As in a frame, the screen's synchronization context is set, and exceptions are
    /// reported.
    /// </summary>
    public void RunGuarded(Action action)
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
            ReportError(error);
        }
    }

    /// <summary>Reports an exception after which the caller can continue.</summary>
    public void ReportError(Exception error)
    {
        if (Failed == null)
            throw new InvalidOperationException("An error that nobody handles", error);
        Failed(error);
    }

    internal void AddFrameCallback(FrameCallback callback)
    {
        frameCallbacks.Add(callback);
        FrameRequested?.Invoke();
    }

    internal void RemoveFrameCallback(FrameCallback callback) => frameCallbacks.Remove(callback);

    sealed class ScreenContext(Screen screen) : SynchronizationContext
    {
        public override void Post(SendOrPostCallback callback, object? state) => screen.Post(() => callback(state));

        public override SynchronizationContext CreateCopy() => this;
    }
}
