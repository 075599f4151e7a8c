namespace Vantrel.Stage;

/// <summary>
/// Extension methods that animate nodes. A node that isn't on a screen gets the final values at once.
/// </summary>
public static class NodeAnimations
{
    public static Tween Animate(
        this Node node,
        string valueName,
        float from,
        float to,
        float seconds,
        Action<float> set,
        Func<float, float>? ease = null,
        float delay = 0
    ) => node.Animate(valueName, seconds, progress => set(from + (to - from) * progress), ease, delay);

    public static Tween Animate(
        this Node node,
        string valueName,
        float seconds,
        Action<float> apply,
        Func<float, float>? ease = null,
        float delay = 0
    )
    {
        var tweens = node.Screen?.Tweens ?? new Tweens(new Clock());
        return tweens.Start(node, valueName, seconds, apply, ease, delay);
    }

    /// <summary>Animates a number from the value that it has when the animation begins, after the delay.</summary>
    static Tween AnimateTo(
        this Node node,
        string valueName,
        float to,
        float seconds,
        Func<float> get,
        Action<float> set,
        Func<float, float>? ease,
        float delay
    )
    {
        float? start = null;
        return node.Animate(
            valueName,
            seconds,
            progress =>
            {
                start ??= get();
                float from = start.Value;
                set(from + (to - from) * progress);
            },
            ease,
            delay
        );
    }

    public static Tween FadeTo(
        this Node node,
        float alpha,
        float seconds,
        Func<float, float>? ease = null,
        float delay = 0
    ) => node.AnimateTo("Alpha", alpha, seconds, () => node.Alpha, value => node.Alpha = value, ease, delay);

    public static Tween ScaleTo(
        this Node node,
        float scale,
        float seconds,
        Func<float, float>? ease = null,
        float delay = 0
    ) => node.AnimateTo("Scale", scale, seconds, () => node.Scale, value => node.Scale = value, ease, delay);

    public static Tween RotateTo(
        this Node node,
        float degrees,
        float seconds,
        Func<float, float>? ease = null,
        float delay = 0
    ) => node.AnimateTo("Turn", degrees, seconds, () => node.Rotation, value => node.Rotation = value, ease, delay);

    /// <summary>Moves the node to an offset from its place in the layout; (0, 0) moves it back.</summary>
    public static Tween MoveTo(
        this Node node,
        SKPoint offset,
        float seconds,
        Func<float, float>? ease = null,
        float delay = 0
    ) => node.MoveTo(() => offset, seconds, ease, delay);

    /// <summary>Moves the node's centre to a point on the screen.</summary>
    public static Tween FlyTo(this Node node, SKPoint screenPoint, float seconds, Func<float, float>? ease = null)
    {
        return node.MoveTo(GetOffset, seconds, ease, delay: 0);

        SKPoint GetOffset()
        {
            node.Screen?.Arrange();
            var target = (node.Parent ?? node).FromScreen(screenPoint);
            var center = new SKPoint(node.X + node.W / 2, node.Y + node.H / 2);
            return target - center;
        }
    }

    /// <param name="getOffset">Called when the animation begins, after the delay.</param>
    static Tween MoveTo(this Node node, Func<SKPoint> getOffset, float seconds, Func<float, float>? ease, float delay)
    {
        (SKPoint From, SKPoint To)? path = null;
        return node.Animate(
            "Offset",
            seconds,
            progress =>
            {
                path ??= (node.Offset, getOffset());
                var (from, to) = path.Value;
                node.Offset = from + new SKPoint((to.X - from.X) * progress, (to.Y - from.Y) * progress);
            },
            ease,
            delay
        );
    }

    /// <summary>Shakes the node from side to side, more and more weakly, in addition to its other movement.</summary>
    public static Tween Shake(this Node node, float strength = 14, float seconds = .45f)
    {
        const int Swings = 4;
        return node.Animate(
            "Shake",
            seconds,
            progress => node.ShakeOffset = MathF.Sin(progress * MathF.Tau * Swings) * strength * (1 - progress),
            Ease.Linear
        );
    }
}
