namespace Vantrel.Stage;

/// <summary>
/// A piece of work that goes on over many frames: an async method that waits on the screen's own clock.
/// It ends with its owner, or when it is stopped; its finally blocks run then. Who waits for one that is stopped goes on.
/// </summary>
public sealed class Routine
{
    static readonly AsyncLocal<Routine?> current = new();

    readonly Signal ended = new();
    readonly List<Wait> waits = [];
    readonly Node owner;
    readonly Screen screen;

    internal Routine(Node owner, Func<Task> body)
    {
        this.owner = owner;
        screen = owner.Screen ?? throw new InvalidOperationException($"{owner.Name} is on no screen");
        var outer = current.Value;
        current.Value = this;
        try
        {
            screen.Guarded(() => _ = Watch(body));
        }
        finally
        {
            current.Value = outer;
        }
    }

    internal static Routine? Current => current.Value;

    public bool Running { get; private set; } = true;

    internal bool Stopped { get; private set; }

    public void Stop()
    {
        if (!Running || Stopped) return;
        Stopped = true;
        while (waits.Count > 0) waits[^1].Cancel();
    }

    /// <summary>Waits until it has ended, in whatever way.</summary>
    public Wait Ended() => ended.Wait();

    internal void Add(Wait wait) => waits.Add(wait);

    internal void Remove(Wait wait) => waits.Remove(wait);

    async Task Watch(Func<Task> body)
    {
        try
        {
            await body();
        }
        catch (OperationCanceledException) when (Stopped) { }
        catch (Exception error)
        {
            screen.Fail(error);
        }
        finally
        {
            Running = false;
            owner.Forget(this);
            ended.Set();
        }
    }
}
