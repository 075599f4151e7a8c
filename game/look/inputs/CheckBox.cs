/*
 * Shows a state that other code sets through IsChecked; nothing here changes it on a press. Draw
 * passes the state and the hover to the static Paint, which needs no node, so the same mark can be
 * drawn elsewhere.
 */
namespace Vantrel.Look;

/// <summary>A round checkbox.</summary>
public sealed class CheckBox : Pressable
{
    /// <summary>
    /// The node is wider than the disc, which spans 48 of its 72 units, so there is a margin of 12
    /// on each side.
    /// </summary>
    const float Size = 72;
    const float Radius = 24;

    public bool IsChecked
    {
        get;
        set
        {
            field = value;
            Invalidate();
        }
    }

    protected override SKSize Measure(float available) => new(Size, Size);

    protected override FocusOutline? FocusOutline => new(Drawing.SquareAround(W / 2, H / 2, Radius), Radius);

    protected override void Draw(SKCanvas canvas) => Paint(canvas, W / 2, H / 2, Radius, IsChecked, IsHovered);

    /// <summary>Draws a green disc with a tick, or an empty ring.</summary>
    public static void Paint(SKCanvas canvas, float x, float y, float radius, bool on, bool hovered = false)
    {
        // A ticked box looks the same with or without hover, since it returns before hovered is
        // read.
        if (on)
        {
            canvas.DrawDisc(x, y, radius, Fill.Vertical(Palette.LimeLight, Palette.LimeDeep));
            canvas.DrawIcon(Icon.CheckBold, x, y, size: radius * 1.35f, Palette.Ink);
            return;
        }
        canvas.DrawDisc(x, y, radius, Palette.Night.WithOpacity(hovered ? .25f : .5f));
        canvas.DrawRing(x, y, radius, hovered ? Palette.Text : Palette.Disabled, width: 2.5f);
    }
}
