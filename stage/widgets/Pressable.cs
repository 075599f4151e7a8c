namespace Vantrel.Stage;

/// <summary>Something to press. It has one action at a time, and code can press it too.</summary>
public abstract class Pressable : Control
{
    /// <summary>What pressing does. Setting it replaces what was bound before.</summary>
    public Action? Pressed { get; set; }

    /// <summary>The button that Enter presses when nothing else uses the key.</summary>
    public bool IsDefault { get; init; }

    /// <summary>While what it did last is still going on, it can't be pressed again; it looks as ever.</summary>
    public bool Locked { get; set; }

    protected bool CanPress => Enabled && !Locked;

    /// <summary>What pressing means, whoever presses.</summary>
    public virtual void Press()
    {
        bool idle = Pressed == null || !Enabled;
        if (CanPress) Screen?.Press(this);
        if (idle) ShowTip();
    }

    protected internal override bool OnTap(SKPoint at)
    {
        Press();
        return true;
    }

    protected internal override bool OnKey(KeyPress key)
    {
        if (key.Key is not (Key.Enter or Key.Space) || !Focused) return false;
        Press();
        return true;
    }

    protected internal override bool OnLooseKey(KeyPress key)
    {
        if (!IsDefault || !Enabled || key.Key != Key.Enter) return false;
        Press();
        return true;
    }
}
