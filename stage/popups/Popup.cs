namespace Vantrel.Stage;

/// <summary>
/// A box on a shade, above all pages. It comes up from the page and leaves towards the manager, also while the game
/// stands still, and keeps pointer and keys to itself until then.
/// </summary>
public abstract class Popup : View
{
    const float Moving = .22f, Faint = .5f, Margin = 24;

    readonly Signal left = new();
    Node? focusedBefore;
    bool leaving;

    protected Popup()
    {
        (Modal, InRealTime, Solid) = (true, true, true);
        Dismissed = Leave;
    }

    /// <summary>What a tap beside the box and Escape do. None: the manager has to choose in the box.</summary>
    public Action? Dismissed { get; set; }

    /// <summary>What lies over the pages.</summary>
    protected SKColor Shade { get; init; } = SKColors.Black.Faint(.65f);

    /// <summary>The size from which the box comes.</summary>
    protected virtual float Near => 1.3f;

    protected Node Content => Children[0];

    float Darkness { get; set { field = value; Invalidate(); } }

    protected override void OnStart()
    {
        base.OnStart();
        if (Modal)
        {
            focusedBefore = Screen!.Focus.Node;
            Screen.Focus.Set(null);
        }
        (Content.Scale, Content.Alpha) = (Near, Faint);
        Move(1, 1, 1);
    }

    public void Leave()
    {
        if (leaving || Destroyed) return;
        leaving = Untouchable = true;
        Move(Near, Faint, 0).Then(Destroy);
        left.Set();
        if (Modal && Screen?.Focus is { } focus && (focus.Node == null || Holds(focus.Node)))
            focus.Set(focusedBefore is { Shown: true } ? focusedBefore : null, focus.ByKey);
    }

    Tween Move(float scale, float alpha, float darkness)
    {
        Content.ScaleTo(scale, Moving);
        Content.FadeTo(alpha, Moving);
        return this.Change("Darkness", Darkness, darkness, Moving, value => Darkness = value);
    }

    /// <summary>Waits until it leaves or is destroyed.</summary>
    public Wait Left() => left.Wait();

    protected override void OnDestroy()
    {
        base.OnDestroy();
        left.Set();
    }

    protected override void Arrange()
    {
        var size = Content.Want(W - 2 * Margin);
        float height = Math.Min(size.Height, H - 2 * Margin);
        Content.Place((W - size.Width) / 2, (H - height) / 2, size.Width, height);
    }

    protected override void Draw(SKCanvas canvas) => canvas.Box(Box, 0, Shade.Faint(Shade.Alpha / 255f * Darkness));

    protected internal override bool OnTap(SKPoint at)
    {
        if (!Content.Within(this).Contains(at)) Dismissed?.Invoke();
        return true;
    }

    protected internal override bool OnKey(KeyPress key)
    {
        if (key.Key != Key.Escape) return false;
        Dismissed?.Invoke();
        return true;
    }
}
