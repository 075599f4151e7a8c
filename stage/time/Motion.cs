namespace Vantrel.Stage;

/// <summary>The movements that pages ask for by name. On a node that is on no screen they are over at once.</summary>
public static class Motion
{
    /// <summary>Any number of a node's, from here to there.</summary>
    public static Tween Change(this Node node, string value, float from, float to, float seconds, Action<float> set, Func<float, float>? ease = null, float delay = 0) =>
        node.Animate(value, seconds, t => set(from + (to - from) * t), ease, delay);

    public static Tween Animate(this Node node, string value, float seconds, Action<float> apply, Func<float, float>? ease = null, float delay = 0) =>
        (node.Screen?.Tweens ?? new Tweens(new Clock())).Start(node, value, seconds, apply, ease, delay);

    public static Tween FadeTo(this Node node, float alpha, float seconds, Func<float, float>? ease = null, float delay = 0) =>
        node.Change("Alpha", node.Alpha, alpha, seconds, value => node.Alpha = value, ease, delay);

    public static Tween ScaleTo(this Node node, float scale, float seconds, Func<float, float>? ease = null, float delay = 0) =>
        node.Change("Scale", node.Scale, scale, seconds, value => node.Scale = value, ease, delay);

    public static Tween TurnTo(this Node node, float degrees, float seconds, Func<float, float>? ease = null, float delay = 0) =>
        node.Change("Turn", node.Turn, degrees, seconds, value => node.Turn = value, ease, delay);

    /// <summary>Moves the node away from the place that its layout gives it; (0, 0) brings it back.</summary>
    public static Tween MoveTo(this Node node, SKPoint offset, float seconds, Func<float, float>? ease = null, float delay = 0)
    {
        var from = node.Offset;
        return node.Animate("Offset", seconds, t => node.Offset = from + new SKPoint((offset.X - from.X) * t, (offset.Y - from.Y) * t), ease, delay);
    }

    /// <summary>Moves the node's middle to a point of the screen.</summary>
    public static Tween FlyTo(this Node node, SKPoint onScreen, float seconds, Func<float, float>? ease = null, float delay = 0)
    {
        var parent = node.Parent ?? node;
        var there = parent.FromScreen(onScreen);
        return node.MoveTo(there - new SKPoint(node.X + node.W / 2, node.Y + node.H / 2), seconds, ease, delay);
    }

    /// <summary>Shakes the node around its place, less and less.</summary>
    public static Tween Shake(this Node node, float strength = 14, float seconds = .45f)
    {
        var rest = node.Offset;
        return node.Animate("Offset", seconds, t =>
            node.Offset = rest + new SKPoint(MathF.Sin(t * MathF.Tau * 4) * strength * (1 - t), 0), Ease.Linear);
    }
}

/// <summary>Movements and calls set out on one line of time.</summary>
public sealed class Sequence(Node owner)
{
    readonly List<(float At, Action Start)> steps = [];
    float end;

    /// <summary>Starts something so many seconds after the beginning; <paramref name="lasts"/> is what the end waits for.</summary>
    public Sequence At(float seconds, Action start, float lasts = 0)
    {
        steps.Add((seconds, start));
        end = Math.Max(end, seconds + lasts);
        return this;
    }

    public Routine Play(Action? done = null) => owner.Run(async () =>
    {
        var clock = owner.Screen!.Time;
        double start = clock.Now;
        foreach (var (at, action) in steps.OrderBy(step => step.At))
        {
            double wait = start + at - clock.Now;
            if (wait > 0) await clock.Seconds(wait);
            action();
        }
        if (start + end > clock.Now) await clock.Seconds(start + end - clock.Now);
        done?.Invoke();
    });
}
