namespace Vantrel.Look;

/// <summary>One big button with any contents, such as a list row or a whole panel.</summary>
public class PressableArea : Pressable
{
    public float Corner { get; init; } = Space.SmallCorner;

    /// <summary>Whether a red dot shows that there is something new here for the manager.</summary>
    public bool HasNews
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                Invalidate();
            }
        }
    }

    /// <summary>
    /// Whether pressing the node does anything. If not, it neither lights up nor makes a sound, and keyboard focus
    /// skips it.
    /// </summary>
    bool HasEffect => Pressed != null || Tip != null;

    public override bool Focusable => base.Focusable && HasEffect;

    public override void Press()
    {
        if (HasEffect || !Enabled)
            base.Press();
    }

    protected override FocusOutline? FocusOutline => new(Bounds, Corner);

    protected override void DrawAboveChildren(SKCanvas canvas)
    {
        if (Enabled && HasEffect && (IsHovered || IsPressed))
            canvas.DrawBox(Bounds, Corner, SKColors.White.WithOpacity(IsPressed ? .1f : .05f));
        if (HasNews)
            NewsDot.Paint(canvas, W - Space.Small, Space.Small);
    }
}
