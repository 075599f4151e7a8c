/*
 * Keeps one offset into its first child and places that child shifted back by it. Layout, setters,
 * drags and the glide that animates steps and throws change the offset through Move, which places
 * the content again, invalidates the view, shows the bar and raises Moved. The offset's upper end,
 * Farthest, depends on the sizes from the last layout, so the At and Position setters and Reveal
 * arrange the screen before they use it. Drawing consists of a plain middle, up to two faded edges
 * and the bar on top.
 */
namespace Vantrel.Stage;

/// <summary>Content that is longer than the room for it. Fingers, wheel, keys and its bar move it; it fades where it goes on.</summary>
public class Scroll : Node
{
    const float Fade = 32, Margin = 24, Line = 96, Firm = 14, Resistance = .4f;

    const int FadeSteps = 16;

    readonly Glide glide;
    readonly ScrollBar bar;
    /// <summary>
    /// May lie outside 0 to Farthest while a finger drags past an end; the next layout brings it
    /// back into that range.
    /// </summary>
    float at;

    public Scroll()
    {
        (Clips, Solid) = (true, true);
        glide = new(this, Move);
        bar = new(this);
    }

    /// <summary>Goes from left to right, not from top to bottom.</summary>
    public bool Across { get; init; }

    /// <summary>Another part of the content is seen.</summary>
    public event Action? Moved;

    /// <summary>Units from the start of the content to the first that is seen.</summary>
    public float At
    {
        get => at;
        set
        {
            Screen?.Arrange();
            glide.Stop();
            Move(Math.Clamp(value, 0, Farthest));
        }
    }

    public void ToStart()
    {
        // Without this, a glide still under way would carry the content off again. No layout is
        // needed first, since 0 is valid for any length.
        glide.Stop();
        Move(0);
    }

    /// <summary>From 0, the start, to 1, the end.</summary>
    public float Position
    {
        get => Farthest > 0 ? Math.Clamp(at / Farthest, 0, 1) : 0;
        set
        {
            // The setter of At arranges too, but only after the product below has been computed,
            // which would then use an outdated Farthest.
            Screen?.Arrange();
            At = value * Farthest;
        }
    }

    /// <summary>
    /// Each step goes through the setter of Position, so it stops a running glide and uses the
    /// length that the content has at that moment.
    /// </summary>
    public Tween MoveTo(float position, float seconds, Func<float, float>? ease = null) =>
        this.Change("Position", Position, position, seconds, value => Position = value, ease);

    Node? Content => Children.Count > 0 ? Children[0] : null;

    internal float Room => Across ? W : H;
    internal float Length => Content is { Active: true } content ? Across ? content.W : content.H : 0;
    /// <summary>
    /// Content of 1000 units in a room of 600 gives 400. Content that fits, is missing or is
    /// inactive gives 0, which also turns dragging off.
    /// </summary>
    internal float Farthest => Math.Max(0, Length - Room);

    /// <summary>
    /// Across, the content is asked for its size without a limit on its width, and only the result
    /// is cut to the available width. The height is passed on in full.
    /// </summary>
    protected override SKSize Measure(float available) => Content?.Want(Across ? float.MaxValue : available) is { } size ? new(Math.Min(available, size.Width), size.Height) : default;

    protected override void Arrange()
    {
        // Must come first, because Farthest reads the size that the content gets here. If the
        // content has become shorter, the offset is then pulled back to the new end. Move raises
        // Moved itself, so the other branch raises it only when the offset stays.
        PlaceContent();
        float inside = Math.Clamp(at, 0, Farthest);
        if (inside != at) Move(inside);
        else Moved?.Invoke();
    }

    void PlaceContent()
    {
        if (Content is not { } content) return;
        var size = content.Want(Across ? float.MaxValue : W);
        // whole device pixels keep what stands on the content sharp
        float pixels = Screen?.PixelScale ?? 1, shift = -MathF.Round(at * pixels) / pixels;
        // Content shorter than the room is stretched to fill its height; across, it keeps the
        // width it wants.
        if (Across) content.Place(shift, 0, size.Width, H);
        else content.Place(0, shift, W, Math.Max(H, size.Height));
    }

    void Move(float to)
    {
        if (at == to) return;
        at = to;
        PlaceContent();
        Invalidate();
        bar.Show();
        Moved?.Invoke();
    }

    /// <summary>Brings a part into view, with a little of what is next to it.</summary>
    public override void Reveal(Node? part = null)
    {
        if (part != null && part != this && Content is { } content)
        {
            Screen?.Arrange();
            var place = part.Within(content);
            float start = (Across ? place.Left : place.Top) - Margin, end = (Across ? place.Right : place.Bottom) + Margin;
            // A part too long for the room shows its start. Otherwise the view moves just far
            // enough: in a room of 600 at offset 0, a part from 580 to 640 ends at 664 with its
            // margin, so the goal is 64.
            if (end - start > Room || start < at) GlideTo(start);
            else if (end > at + Room) GlideTo(end - Room);
        }
        base.Reveal(part);
    }

    void GlideTo(float to) => glide.To(at, Math.Clamp(to, 0, Farthest), Firm);

    protected internal override void OnPress(SKPoint at)
    {
        glide.Stop();
        bar.Press(at);
    }

    protected internal override void OnHover(bool over) => bar.Hover(over);

    protected internal override bool TakesDrag(SKPoint moved) =>
        Farthest > 0 && (Across ? Math.Abs(moved.X) > Math.Abs(moved.Y) : Math.Abs(moved.Y) > Math.Abs(moved.X));

    protected internal override void OnDrag(SKPoint at, SKPoint by)
    {
        float way = Across ? by.X : by.Y;
        // The bar moves the offset along with the finger, multiplied by its speed and kept in
        // range. Dragged content follows the finger, so the offset changes the opposite way; past
        // an end, 10 units of finger move it by 4.
        if (bar.Held) Move(Math.Clamp(this.at + way * bar.Speed, 0, Farthest));
        else Move(this.at - way * (this.at < 0 || this.at > Farthest ? Resistance : 1));
    }

    protected internal override void OnDragEnd(SKPoint at, SKPoint speed)
    {
        if (!bar.Held) glide.Throw(this.at, -(Across ? speed.X : speed.Y), 0, Farthest);
        bar.Release();
    }

    protected internal override bool OnWheel(float lines)
    {
        // a strip that lies in a page leaves the wheel to the page
        if (Across)
            for (var node = Parent; node != null; node = node.Parent)
                if (node is Scroll { Across: false, Farthest: > 0 }) return false;
        return Step(-lines * Line);
    }

    /// <summary>
    /// Home and End step by the whole length, which Step cuts down to the distance that is left.
    /// </summary>
    protected internal override bool OnKey(KeyPress key) => key.Key switch
    {
        Key.Up when !Across => Step(-Line),
        Key.Down when !Across => Step(Line),
        Key.Left when Across => Step(-Line),
        Key.Right when Across => Step(Line),
        Key.PageUp => Step(-Room * .9f),
        Key.PageDown => Step(Room * .9f),
        Key.Home => Step(-Length),
        Key.End => Step(Length),
        _ => false,
    };

    protected internal override bool OnLooseKey(KeyPress key) => OnKey(key);

    /// <summary>Goes on from where the last step leads to; at the end, others may use the key or the wheel.</summary>
    bool Step(float by)
    {
        // Two quick steps of 96 from 0 lead to 96 and then 192, even if the glide has only reached
        // 30 by the second.
        float from = glide.Goal ?? at, to = Math.Clamp(from + by, 0, Farthest);
        if (to == from) return false;
        GlideTo(to);
        return true;
    }

    protected override void DrawChildren(SKCanvas canvas)
    {
        // Each edge is as deep as the content hidden beyond it, up to 32 units: at offset 10 the
        // first 10 units fade, at 0 none do. The fade thus grows in gradually, and the clip leaves
        // these strips out of the plain drawing.
        float before = Math.Clamp(at, 0, Fade), after = Math.Clamp(Farthest - at, 0, Fade);
        canvas.Save();
        canvas.ClipRect(Across ? new(before, 0, W - after, H) : new(0, before, W, H - after));
        base.DrawChildren(canvas);
        canvas.Restore();
        if (before > 0) DrawEdge(canvas, Across ? new(0, 0, before, H) : new(0, 0, W, before), atStart: true);
        if (after > 0) DrawEdge(canvas, Across ? new(W - after, 0, W, H) : new(0, H - after, W, H), atStart: false);
    }

    /// <summary>The content fades in steps: a gradient over it would cost as much as all the rest of a page.</summary>
    void DrawEdge(SKCanvas canvas, SKRect edge, bool atStart)
    {
        if (canvas.QuickReject(edge)) return;
        var matrix = canvas.TotalMatrix;
        var pixels = SKRectI.Ceiling(matrix.MapRect(edge), outwards: true);
        // Holds just the strip, in device pixels. The matrix is shifted so that the strip's top
        // left pixel lands at 0, 0.
        using var surface = Screen!.NewSurface(new(pixels.Width, pixels.Height));
        surface.Canvas.SetMatrix(matrix.PostConcat(SKMatrix.CreateTranslation(-pixels.Left, -pixels.Top)));
        base.DrawChildren(surface.Canvas);
        using var content = surface.Snapshot();
        using var paint = new SKPaint();
        for (int i = 0; i < FadeSteps; i++)
        {
            float from = (float)i / FadeSteps, to = (i + 1f) / FadeSteps;
            // At the start, opacity rises from 1/16 in the outermost slice to 1 in the innermost;
            // at the end, it falls from 1 to 1/16.
            paint.Color = SKColors.White.Faint(atStart ? to : 1 - from);
            canvas.Save();
            canvas.ClipRect(Across
                ? new(edge.Left + edge.Width * from, edge.Top, edge.Left + edge.Width * to, edge.Bottom)
                : new(edge.Left, edge.Top + edge.Height * from, edge.Right, edge.Top + edge.Height * to));
            // The clip above is set in the node's units and stays in force. The image is already
            // in device pixels, so it must be drawn without the matrix, or it would be scaled
            // twice.
            canvas.SetMatrix(SKMatrix.Identity);
            canvas.DrawImage(content, pixels.Left, pixels.Top, new SKSamplingOptions(SKFilterMode.Nearest), paint);
            canvas.Restore();
        }
    }

    protected override void DrawOver(SKCanvas canvas) => bar.Draw(canvas);

    internal void InvalidateBar(SKRect place) => Invalidate(place);
}
