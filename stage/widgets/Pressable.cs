namespace Vantrel.Stage;

/// <summary>Something to press, by pointer or keys. It has one action at a time, and code can press it too.</summary>
public abstract class Pressable : Node
{
    protected Pressable() => Solid = true;

    /// <summary>What pressing does. Setting it replaces what was bound before.</summary>
    public Action? Pressed { get; set; }

    /// <summary>The button that Enter presses when nothing else uses the key.</summary>
    public bool IsDefault { get; init; }

    public bool Enabled
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (!value && Focused) Screen!.Focus.Set(null);
            Invalidate();
        }
    } = true;

    /// <summary>Whether a finger or the mouse holds it down.</summary>
    public bool Held { get; private set; }

    public bool Hovered { get; private set; }

    public override bool Focusable => Enabled;

    /// <summary>What pressing means, whoever presses.</summary>
    public virtual void Press()
    {
        if (Enabled) Screen?.Press(this);
    }

    protected internal override void OnPress(SKPoint at) => Hold(Enabled);

    protected internal override void OnRelease() => Hold(false);

    protected internal override bool OnTap(SKPoint at)
    {
        Press();
        return true;
    }

    protected internal override void OnHover(bool over)
    {
        Hovered = over;
        Invalidate();
    }

    protected internal override bool OnKey(KeyPress key)
    {
        if (key.Key is not (Key.Enter or Key.Space) || !Focused) return false;
        Press();
        return true;
    }

    void Hold(bool held)
    {
        if (Held == held) return;
        Held = held;
        Invalidate();
    }
}
