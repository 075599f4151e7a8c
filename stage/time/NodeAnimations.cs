namespace Vantrel.Stage;

/// <summary>
/// Extension methods that animate nodes. A node that isn't on a screen gets the final values at once.
/// </summary>
public static class NodeAnimations
{
    public static Tween Animate(
        this Node node,
        string value,
        float from,
        float to,
        float seconds,
        Action<float> set,
        Func<float, float>? ease = null,
        float delay = 0
    ) => node.Animate(value, seconds, t => set(from + (to - from) * t), ease, delay);

    public static Tween Animate(
        this Node node,
        string value,
        float seconds,
        Action<float> apply,
        Func<float, float>? ease = null,
        float delay = 0
    ) => (node.Screen?.Tweens ?? new Tweens(new Clock())).Start(node, value, seconds, apply, ease, delay);

    /// <summary>Animates a number from the value that it has when the animation begins, after the delay.</summary>
    static Tween AnimateTo(
        this Node node,
        string value,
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
            value,
            seconds,
            t =>
            {
                float from = start ??= get();
                set(from + (to - from) * t);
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
    public static Tween FlyTo(this Node node, SKPoint onScreen, float seconds, Func<float, float>? ease = null) =>
        node.MoveTo(
            () =>
            {
                node.Screen?.Arrange();
                return (node.Parent ?? node).FromScreen(onScreen)
                    - new SKPoint(node.X + node.W / 2, node.Y + node.H / 2);
            },
            seconds,
            ease,
            delay: 0
        );

    static Tween MoveTo(this Node node, Func<SKPoint> offset, float seconds, Func<float, float>? ease, float delay)
    {
        (SKPoint From, SKPoint To)? path = null;
        return node.Animate(
            "Offset",
            seconds,
            t =>
            {
                var (from, to) = path ??= (node.Offset, offset());
                node.Offset = from + new SKPoint((to.X - from.X) * t, (to.Y - from.Y) * t);
            },
            ease,
            delay
        );
    }

    /// <summary>Shakes the node from side to side, more and more weakly, in addition to its other movement.</summary>
    public static Tween Shake(this Node node, float strength = 14, float seconds = .45f) =>
        node.Animate(
            "Shake",
            seconds,
            t => node.ShakeOffset = MathF.Sin(t * MathF.Tau * 4) * strength * (1 - t),
            Ease.Linear
        );
}
