namespace Vantrel.Look;

/// <summary>Makes everything in it a single thing to press, such as a row of a list or a panel.</summary>
public class PressableArea : Pressable
{
    public float Corner { get; init; } = Space.SmallCorner;

    /// <summary>Whether a red dot tells that something new waits here for the manager.</summary>
    public bool HasNews { get; set { if (field != value) { field = value; Invalidate(); } } }

    /// <summary>Whether a press has any effect. Without one, the node doesn't light up or click, and the keys skip it.</summary>
    bool HasEffect => Pressed != null || Tip != null;

    public override bool Focusable => base.Focusable && HasEffect;

    public override void Press()
    {
        if (HasEffect || !Enabled) base.Press();
    }

    protected override FocusOutline? FocusOutline => new(Box, Corner);

    protected override void DrawAboveChildren(SKCanvas canvas)
    {
        if (Enabled && HasEffect && (IsHovered || IsPressed)) canvas.Box(Box, Corner, SKColors.White.Opacity(IsPressed ? .1f : .05f));
        if (HasNews) canvas.Disc(W - Space.Small, Space.Small, 9, Palette.Red);
    }
}
