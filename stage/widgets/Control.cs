namespace Vantrel.Stage;

/// <summary>
/// Something that is worked by pointer or keys. This layer knows how it behaves; the game's look derives from it
/// and draws the state that it finds here.
/// </summary>
public abstract class Control : Node
{
    Tooltip? tooltip;

    protected Control() => Solid = true;

    public bool Enabled
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (!value) Held = false;
            Invalidate();
        }
    } = true;

    /// <summary>Whether a finger or the mouse holds it down.</summary>
    public bool Held { get; private protected set { if (field != value) { field = value; Invalidate(); } } }

    public bool Hovered { get; private set { if (field != value) { field = value; Invalidate(); } } }

    /// <summary>
    /// Builds a bubble that explains the control: it comes while the mouse rests here, and when a press does nothing else.
    /// </summary>
    public Func<Bubble>? Tip { get; set { field = value; tooltip = value == null ? null : new(this, value); } }

    protected void ShowTip() => tooltip?.Show();

    /// <summary>Whether the keys have come here, and that has to be seen.</summary>
    protected bool Marked => Focused && Screen!.Focus.ByKey;

    public override bool Focusable => Enabled;

    protected internal override void OnPress(SKPoint at)
    {
        // a button in a card is pressed without the card
        var pressed = Screen!.Pointer.Pressed;
        while (pressed is not (null or Control)) pressed = pressed.Parent;
        Held = Enabled && pressed == this;
    }

    protected internal override void OnRelease() => Held = false;

    protected internal override void OnHover(bool over)
    {
        Hovered = over;
        tooltip?.Hover(over);
    }
}
