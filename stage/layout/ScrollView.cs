namespace Vantrel.Stage;

/// <summary>
/// Scrolls content that is larger than the space for it: by touch, wheel, keys or scroll bar. The content fades out at
/// an edge if there is more of it beyond.
/// </summary>
public class ScrollView : Node
{
    /// <summary>The distance that an arrow key or a notch of the wheel scrolls.</summary>
    internal const float LineStep = 96;

    const float FadeLength = 32;
    const float RevealMargin = 24;
    const float GlideRate = 14;
    const float Resistance = .4f;

    const int FadeSteps = 16;

    readonly Glide glide;
    readonly ScrollBar bar;
    float offset;

    public ScrollView()
    {
        Clips = true;
        BlocksPointer = true;
        Bleed = Control.RingMargin;
        glide = new(this, SetOffset);
        bar = new(this);
    }

    public bool IsHorizontal { get; init; }

    /// <summary>Raised when another part of the content may be visible, because of scrolling or a new layout.</summary>
    public event Action? Scrolled;

    /// <summary>The distance from the start of the content to its visible part.</summary>
    public float ScrollOffset
    {
        get => offset;
        set
        {
            Screen?.Arrange();
            glide.Stop();
            SetOffset(Math.Clamp(value, 0, MaxOffset));
        }
    }

    public bool IsAtEnd => offset > MaxOffset - 1;

    public void ScrollToStart()
    {
        glide.Stop();
        SetOffset(0);
    }

    /// <summary>The scroll position, from 0 at the start to 1 at the end.</summary>
    public float ScrollFraction
    {
        get => MaxOffset > 0 ? Math.Clamp(offset / MaxOffset, 0, 1) : 0;
        set
        {
            Screen?.Arrange();
            ScrollOffset = value * MaxOffset;
        }
    }

    public Tween ScrollTo(float position, float seconds, Func<float, float>? ease = null) =>
        this.Animate("Position", ScrollFraction, position, seconds, value => ScrollFraction = value, ease);

    Node? Content => Children.Count > 0 ? Children[0] : null;

    internal float VisibleLength => IsHorizontal ? W : H;
    internal float ContentLength =>
        Content is { Active: true } content
            ? IsHorizontal
                ? content.W
                : content.H
            : 0;

    /// <summary>
    /// The highest value of <see cref="ScrollOffset"/>. If the content is too long by less than one unit, that is a
    /// rounding error, and the value is 0.
    /// </summary>
    internal float MaxOffset => ContentLength - VisibleLength is >= 1 and var hidden ? hidden : 0;

    protected override SKSize Measure(float available) =>
        Content?.GetDesiredSize(IsHorizontal ? float.MaxValue : available) is { } size
            ? new(Math.Min(available, size.Width), size.Height)
            : default;

    protected override void Arrange()
    {
        PlaceContent();
        float inside = Math.Clamp(offset, 0, MaxOffset);
        if (inside != offset)
            SetOffset(inside);
        else
            Scrolled?.Invoke();
    }

    void PlaceContent()
    {
        if (Content is not { } content)
            return;
        var size = content.GetDesiredSize(IsHorizontal ? float.MaxValue : W);
        // moves the content by whole device pixels, to keep it sharp
        float pixels = Screen?.PixelScale ?? 1;
        float shift = -MathF.Round(offset * pixels) / pixels;
        if (IsHorizontal)
            content.Place(shift, 0, size.Width, H);
        else
            content.Place(0, shift, W, Math.Max(H, size.Height));
    }

    void SetOffset(float to)
    {
        if (offset == to)
            return;
        offset = to;
        PlaceContent();
        Invalidate();
        bar.Show();
        Scrolled?.Invoke();
    }

    /// <summary>Scrolls a node into view, with a small margin.</summary>
    public override void ScrollIntoView(Node? part = null)
    {
        if (part != null && part != this && Content is { } content)
        {
            Screen?.Arrange();
            var area = part.AreaIn(content);
            float start = (IsHorizontal ? area.Left : area.Top) - RevealMargin;
            float end = (IsHorizontal ? area.Right : area.Bottom) + RevealMargin;
            float from = glide.Goal ?? offset;
            if (end - start > VisibleLength || start < from)
                GlideTo(start);
            else if (end > from + VisibleLength)
                GlideTo(end - VisibleLength);
        }
        base.ScrollIntoView(part);
    }

    void GlideTo(float to) => glide.To(offset, Math.Clamp(to, 0, MaxOffset), GlideRate);

    protected internal override void OnPress(SKPoint at)
    {
        glide.Stop();
        bar.Press(at);
    }

    protected internal override void OnHoverChanged(bool over) => bar.Hover(over);

    protected internal override bool CanDrag(SKPoint moved) =>
        MaxOffset > 0 && (IsHorizontal ? Math.Abs(moved.X) > Math.Abs(moved.Y) : Math.Abs(moved.Y) > Math.Abs(moved.X));

    protected internal override void OnDrag(SKPoint at, SKPoint by)
    {
        float distance = IsHorizontal ? by.X : by.Y;
        if (bar.IsDragged)
            SetOffset(Math.Clamp(this.offset + distance * bar.Speed, 0, MaxOffset));
        else
            SetOffset(this.offset - distance * (this.offset < 0 || this.offset > MaxOffset ? Resistance : 1));
    }

    protected internal override void OnDragEnd(SKPoint at, SKPoint speed)
    {
        if (!bar.IsDragged)
            glide.StartFromDrag(this.offset, -(IsHorizontal ? speed.X : speed.Y), 0, MaxOffset);
        bar.Release();
    }

    protected internal override bool OnWheel(float lines)
    {
        // a horizontal list leaves wheel events to the vertical list around it, if that one can scroll
        if (IsHorizontal)
            for (var node = Parent; node != null; node = node.Parent)
                if (node is ScrollView { IsHorizontal: false, MaxOffset: > 0 })
                    return false;
        return ScrollBy(-lines * LineStep);
    }

    protected internal override bool OnKey(KeyPress key) =>
        key.Key switch
        {
            _ when (IsHorizontal ? key.Horizontal : key.Vertical) is not 0 and var by => MoveFocus(key)
                || ScrollBy(by * LineStep),
            Key.PageUp => ScrollFar(-VisibleLength * .9f),
            Key.PageDown => ScrollFar(VisibleLength * .9f),
            Key.Home => ScrollFar(-ContentLength),
            Key.End => ScrollFar(ContentLength),
            _ => false,
        };

    protected internal override bool OnUnhandledKey(KeyPress key) => OnKey(key);

    /// <summary>While the manager uses the keyboard, arrow keys move the focus, which also scrolls.</summary>
    bool MoveFocus(KeyPress arrow) =>
        Screen!.Focus is { IsFromKeyboard: true } focus
        && (
            focus.Node == null
                ? focus.MoveToReplacement(arrow) || arrow.Vertical > 0 && focus.MoveInto(this)
                : focus.MoveToNeighbour(arrow, Contains(focus.Node) ? this : null)
        );

    /// <summary>
    /// Scrolls by a page or to an end. The focus moves to the node that is then at the same place on the screen. If the
    /// list reaches its end too early to scroll the whole distance, the focus moves by the remaining distance.
    /// </summary>
    bool ScrollFar(float by)
    {
        if (Screen!.Focus is not { IsFromKeyboard: true, Node: { } ringed } focus || !Contains(ringed))
            return ScrollBy(by);
        var place = ringed.ScreenArea;
        float from = offset;
        ScrollOffset = from + by;
        Screen.Arrange();
        float remaining = by - (offset - from);
        place.Offset(IsHorizontal ? remaining : 0, IsHorizontal ? 0 : remaining);
        focus.MoveTo(this, place);
        return true;
    }

    /// <summary>
    /// Scrolls on from the target of the previous step, even if the view is still moving there. Returns false at the
    /// end, so that other nodes may use the key or the wheel.
    /// </summary>
    bool ScrollBy(float by)
    {
        float from = glide.Goal ?? offset;
        float to = Math.Clamp(from + by, 0, MaxOffset);
        if (to == from)
            return false;
        GlideTo(to);
        return true;
    }

    /// <summary>Includes a margin for the focus ring, except at edges beyond which there is more content.</summary>
    private protected override SKRect ClipArea
    {
        get
        {
            const float Reach = Control.RingMargin;
            float before = offset > 0 ? 0 : Reach;
            float after = offset < MaxOffset ? 0 : Reach;
            return IsHorizontal
                ? new(-before, -Reach, W + after, H + Reach)
                : new(-Reach, -before, W + Reach, H + after);
        }
    }

    protected override void DrawChildren(SKCanvas canvas)
    {
        float before = Math.Clamp(offset, 0, FadeLength);
        float after = Math.Clamp(MaxOffset - offset, 0, FadeLength);
        var unfadedArea = ClipArea;
        if (IsHorizontal)
        {
            unfadedArea.Left = unfadedArea.Left + before;
            unfadedArea.Right = unfadedArea.Right - after;
        }
        else
        {
            unfadedArea.Top = unfadedArea.Top + before;
            unfadedArea.Bottom = unfadedArea.Bottom - after;
        }
        canvas.Save();
        canvas.ClipRect(unfadedArea);
        base.DrawChildren(canvas);
        canvas.Restore();
        if (before > 0)
            DrawFadedEdge(
                canvas,
                IsHorizontal
                    ? new(0, unfadedArea.Top, before, unfadedArea.Bottom)
                    : new(unfadedArea.Left, 0, unfadedArea.Right, before),
                atStart: true
            );
        if (after > 0)
            DrawFadedEdge(
                canvas,
                IsHorizontal
                    ? new(W - after, unfadedArea.Top, W, unfadedArea.Bottom)
                    : new(unfadedArea.Left, H - after, unfadedArea.Right, H),
                atStart: false
            );
    }

    /// <summary>
    /// Fades the content out in steps, because a smooth gradient would take as long to draw as the rest of the page.
    /// </summary>
    void DrawFadedEdge(SKCanvas canvas, SKRect edge, bool atStart)
    {
        if (canvas.QuickReject(edge))
            return;
        var matrix = canvas.TotalMatrix;
        var pixels = SKRectI.Ceiling(matrix.MapRect(edge), outwards: true);
        using var surface = Screen!.CreateSurface(new(pixels.Width, pixels.Height));
        surface.Canvas.SetMatrix(matrix.PostConcat(SKMatrix.CreateTranslation(-pixels.Left, -pixels.Top)));
        base.DrawChildren(surface.Canvas);
        using var content = surface.Snapshot();
        using var paint = new SKPaint();
        for (int i = 0; i < FadeSteps; i++)
        {
            float from = (float)i / FadeSteps;
            float to = (i + 1f) / FadeSteps;
            paint.Color = SKColors.White.Opacity(atStart ? to : 1 - from);
            canvas.Save();
            canvas.ClipRect(
                IsHorizontal
                    ? new(edge.Left + edge.Width * from, edge.Top, edge.Left + edge.Width * to, edge.Bottom)
                    : new(edge.Left, edge.Top + edge.Height * from, edge.Right, edge.Top + edge.Height * to)
            );
            canvas.SetMatrix(SKMatrix.Identity);
            canvas.DrawImage(content, pixels.Left, pixels.Top, new SKSamplingOptions(SKFilterMode.Nearest), paint);
            canvas.Restore();
        }
    }

    protected override void DrawAboveChildren(SKCanvas canvas) => bar.Draw(canvas);

    internal void InvalidateBar(SKRect place) => Invalidate(place);
}
