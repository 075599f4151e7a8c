namespace Vantrel.Stage;

/// <summary>A change of a value over time. It ends when its target is destroyed, or when another begins on the same value.</summary>
public sealed class Tween
{
    readonly Signal ended = new();
    readonly Action<float> apply;
    readonly Func<float, float> ease;
    readonly float seconds, delay;
    readonly double start;
    Action? then;
    bool completed;

    internal Tween(Node target, string value, float seconds, Action<float> apply, Func<float, float>? ease, float delay, Clock clock)
    {
        (Target, Value, this.seconds, this.apply, this.delay) = (target, value, seconds, apply, delay);
        this.ease = ease ?? Ease.Out;
        InRealTime = target.MovesInRealTime;
        start = Time(clock);
    }

    internal Node Target { get; }
    internal string Value { get; }
    internal bool InRealTime { get; }

    public bool Running { get; private set; } = true;

    double Time(Clock clock) => InRealTime ? clock.Real : clock.Now;

    /// <summary>Whether it moves, and doesn't wait any more.</summary>
    internal bool Begun { get; private set; }

    /// <summary>Called when the tween has reached its end, not when it is cut short.</summary>
    public Tween Then(Action action)
    {
        if (completed) action();
        else then += action;
        return this;
    }

    /// <summary>Ends the tween where it is, or with its last value.</summary>
    public void Stop(bool atEnd = false)
    {
        if (!Running) return;
        Running = false;
        if (atEnd)
        {
            apply(ease(1));
            completed = true;
            then?.Invoke();
        }
        ended.Set();
    }

    public Wait Ended() => ended.Wait();

    internal void Step(Tweens all, Clock clock)
    {
        double passed = Time(clock) - start - delay;
        if (passed < 0) return;
        if (!Begun)
        {
            Begun = true;
            all.EndOthers(this);
        }
        if (passed >= seconds) Stop(atEnd: true);
        else apply(ease((float)(passed / seconds)));
    }
}

public sealed class Tweens(Clock clock)
{
    readonly List<Tween> running = [];

    /// <summary>Whether something moves: what waits for a game that stands still doesn't.</summary>
    internal bool Any => running.Exists(tween => tween.InRealTime || clock.Scale > 0);

    /// <param name="value">The name of what changes: a tween that begins on it ends the one before.</param>
    /// <param name="apply">Gets the eased progress from 0 to 1.</param>
    public Tween Start(Node target, string value, float seconds, Action<float> apply, Func<float, float>? ease = null, float delay = 0)
    {
        var tween = new Tween(target, value, seconds, apply, ease, delay, clock);
        if (delay <= 0) EndOthers(tween, waiting: true);
        running.Add(tween);
        if (target.Screen is { } screen) screen.Woken?.Invoke();
        else tween.Stop(atEnd: true);
        return tween;
    }

    internal void EndOthers(Tween begun, bool waiting = false)
    {
        foreach (var tween in running)
            if (tween != begun && tween.Target == begun.Target && tween.Value == begun.Value && (tween.Begun || waiting)) tween.Stop();
    }

    internal void Step(Action<Action> run)
    {
        foreach (var tween in running.ToArray())
            if (tween.Running) run(() => tween.Step(this, clock));
        running.RemoveAll(tween => !tween.Running);
    }

    internal void Forget(Node target)
    {
        foreach (var tween in running.FindAll(tween => tween.Target == target)) tween.Stop();
    }
}
