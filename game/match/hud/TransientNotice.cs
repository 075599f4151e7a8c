namespace Vantrel.Game;

/// <summary>
/// Base class for notices that are shown for a moment. They disappear automatically, or at once when they are tapped.
/// </summary>
abstract class TransientNotice : Pressable
{
    readonly Signal closed = new();
    bool isClosing;

    protected TransientNotice() => Pressed = CloseNotice;

    /// <summary>How long the notice stays, including the time that it takes to appear.</summary>
    protected abstract float Seconds { get; }

    protected abstract void AnimateIn();

    /// <returns>The animation that ends when the notice is no longer visible.</returns>
    protected abstract Tween AnimateOut();

    /// <summary>Waits until the notice starts to disappear.</summary>
    public Wait UntilClosed() => closed.Wait();

    /// <summary>Whether the notice is removed when a notice of another type is shown in the same container.</summary>
    protected virtual bool IsReplaceable => true;

    /// <summary>
    /// Shows a notice in a container, and removes the notices that are already there, so that they don't overlap.
    /// Notices of another type only stay if <see cref="IsReplaceable"/> is false.
    /// </summary>
    public static T Show<T>(Node container, T notice)
        where T : TransientNotice
    {
        var replacedNotices = container
            .Children.OfType<TransientNotice>()
            .Where(other => other is T || other.IsReplaceable)
            .ToArray();
        foreach (var replaced in replacedNotices)
            replaced.Destroy();
        return container.Add(notice);
    }

    protected override void OnStart()
    {
        AnimateIn();
        Run(async () =>
        {
            await Screen!.Time.Seconds(Seconds);
            CloseNotice();
        });
    }

    void CloseNotice()
    {
        if (isClosing)
            return;
        isClosing = true;
        IgnoresInput = true;
        AnimateOut().Then(Destroy);
        closed.Set();
    }

    protected override void OnDestroy() => closed.Set();
}
