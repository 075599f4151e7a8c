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
    internal float ContentLength
    {
        get
        {
            if (Content is not { Active: true } content)
                return 0;
            return IsHorizontal ? content.W : content.H;
        }
    }

    /// <summary>
    /// The highest value of <see cref="ScrollOffset"/>. If the content is too long by less than one unit, that is a
    /// rounding error, and the value is 0.
    /// </summary>
    internal float MaxOffset
    {
        get
        {
            float hiddenLength = ContentLength - VisibleLength;
            return hiddenLength >= 1 ? hiddenLength : 0;
        }
    }

    protected override SKSize Measure(float available)
    {
        if (Content is not { } content)
            return default;
        var size = GetContentSize(content, available);
        return new(Math.Min(available, size.Width), size.Height);
    }

    SKSize GetContentSize(Node content, float availableWidth) =>
        content.GetDesiredSize(IsHorizontal ? float.MaxValue : availableWidth);

    protected override void Arrange()
    {
        PlaceContent();
        float validOffset = Math.Clamp(offset, 0, MaxOffset);
        if (validOffset != offset)
            SetOffset(validOffset);
        else
            Scrolled?.Invoke();
    }

    void PlaceContent()
    {
        if (Content is not { } content)
            return;
        var size = GetContentSize(content, W);
        // moves the content by whole device pixels, to keep it sharp
        float pixelScale = Screen?.PixelScale ?? 1;
        float start = -MathF.Round(offset * pixelScale) / pixelScale;
        if (IsHorizontal)
            content.Place(start, 0, Math.Max(W, size.Width), H);
        else
            content.Place(0, start, W, Math.Max(H, size.Height));
    }

    void SetOffset(float newOffset)
    {
        if (offset == newOffset)
            return;
        offset = newOffset;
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
            var area = part.GetAreaIn(content);
            float start = (IsHorizontal ? area.Left : area.Top) - RevealMargin;
            float end = (IsHorizontal ? area.Right : area.Bottom) + RevealMargin;

            float visibleStart = glide.Goal ?? offset;
            float visibleEnd = visibleStart + VisibleLength;
            bool isTooLong = end - start > VisibleLength;
            if (isTooLong || start < visibleStart)
                GlideTo(start);
            else if (end > visibleEnd)
                GlideTo(end - VisibleLength);
        }
        base.ScrollIntoView(part);
    }

    void GlideTo(float newOffset) => glide.To(offset, Math.Clamp(newOffset, 0, MaxOffset), GlideRate);

    protected internal override void OnPress(SKPoint position)
    {
        glide.Stop();
        bar.Press(position);
    }

    /// <summary>Scrolls by a page if the tap is on the scroll bar's track.</summary>
    protected internal override bool OnTap(SKPoint position)
    {
        int side = bar.GetSideOfThumb(position);
        return side != 0 && ScrollBy(side * PageLength);
    }

    protected internal override void OnHoverChanged(bool isHovered) => bar.SetHovered(isHovered);

    protected internal override bool CanDrag(SKPoint movement)
    {
        if (MaxOffset <= 0)
            return false;
        float horizontal = Math.Abs(movement.X);
        float vertical = Math.Abs(movement.Y);
        return IsHorizontal ? horizontal > vertical : vertical > horizontal;
    }

    protected internal override void OnDrag(SKPoint position, SKPoint movement)
    {
        float distance = IsHorizontal ? movement.X : movement.Y;
        if (bar.IsDragged)
        {
            SetOffset(Math.Clamp(offset + distance * bar.Speed, 0, MaxOffset));
            return;
        }
        bool isBeyondEnd = offset < 0 || offset > MaxOffset;
        SetOffset(offset - distance * (isBeyondEnd ? Resistance : 1));
    }

    protected internal override void OnDragEnd(SKPoint position, SKPoint speed)
    {
        if (!bar.IsDragged)
        {
            float scrollSpeed = -(IsHorizontal ? speed.X : speed.Y);
            glide.StartFromDrag(offset, scrollSpeed, 0, MaxOffset);
        }
        bar.Release();
    }

    protected internal override bool OnWheel(float lines)
    {
        // a horizontal list leaves wheel events to the vertical list around it, if that one can scroll
        if (IsHorizontal && IsInScrollableColumn())
            return false;
        return ScrollByLines(-lines);
    }

    internal bool ScrollByLines(float lines) => ScrollBy(lines * LineStep);

    bool IsInScrollableColumn() => Ancestors().Any(node => node is ScrollView { IsHorizontal: false, MaxOffset: > 0 });

    /// <summary>
    /// How far to scroll by a page. A tenth of the previous one stays visible, so that the manager doesn't lose the
    /// place.
    /// </summary>
    float PageLength => VisibleLength * .9f;

    protected internal override bool OnKey(KeyPress key)
    {
        int arrowDirection = IsHorizontal ? key.Horizontal : key.Vertical;
        if (arrowDirection != 0)
            return MoveFocus(key) || ScrollByLines(arrowDirection);

        return key.Key switch
        {
            Key.PageUp => ScrollFar(-PageLength),
            Key.PageDown => ScrollFar(PageLength),
            Key.Home => ScrollFar(-ContentLength),
            Key.End => ScrollFar(ContentLength),
            _ => false,
        };
    }

    protected internal override bool OnUnhandledKey(KeyPress key) => OnKey(key);

    /// <summary>While the manager uses the keyboard, arrow keys move the focus, which also scrolls.</summary>
    bool MoveFocus(KeyPress arrow)
    {
        if (Screen!.Focus is not { IsFromKeyboard: true } focus)
            return false;
        if (focus.Node != null)
            return focus.MoveToNeighbour(arrow, Contains(focus.Node) ? this : null);
        if (focus.MoveToReplacement(arrow))
            return true;
        return arrow.Vertical > 0 && focus.MoveInto(this);
    }

    /// <summary>
    /// Scrolls by a page or to an end. The focus moves to the node that is then at the same place on the screen. If the
    /// list reaches its end too early to scroll the whole distance, the focus moves by the remaining distance.
    /// </summary>
    bool ScrollFar(float distance)
    {
        if (Screen!.Focus is not { IsFromKeyboard: true, Node: { } focused } focus || !Contains(focused))
            return ScrollBy(distance);

        var focusArea = focused.ScreenArea;
        float previousOffset = ScrollOffset;
        ScrollOffset = previousOffset + distance;
        Screen.Arrange();

        float scrolledDistance = ScrollOffset - previousOffset;
        float remaining = distance - scrolledDistance;
        if (IsHorizontal)
            focusArea.Offset(remaining, 0);
        else
            focusArea.Offset(0, remaining);
        focus.MoveTo(this, focusArea);
        return true;
    }

    /// <summary>
    /// Scrolls on from the target of the previous step, even if the view is still moving there. Returns false at the
    /// end, so that other nodes may use the key or the wheel.
    /// </summary>
    bool ScrollBy(float distance)
    {
        float previousTarget = glide.Goal ?? offset;
        float target = Math.Clamp(previousTarget + distance, 0, MaxOffset);
        if (target == previousTarget)
            return false;
        GlideTo(target);
        return true;
    }

    /// <summary>Includes a margin for the focus ring, except at edges beyond which there is more content.</summary>
    private protected override SKRect ClipArea
    {
        get
        {
            const float Margin = Control.RingMargin;
            float startMargin = offset > 0 ? 0 : Margin;
            float endMargin = offset < MaxOffset ? 0 : Margin;
            return GetSlice(Bounds.Grown(Margin), -startMargin, VisibleLength + endMargin);
        }
    }

    /// <summary>The part of an area between two positions in the direction of scrolling.</summary>
    SKRect GetSlice(SKRect area, float start, float end) =>
        IsHorizontal ? new(start, area.Top, end, area.Bottom) : new(area.Left, start, area.Right, end);

    protected override void DrawChildren(SKCanvas canvas)
    {
        float startFade = Math.Clamp(offset, 0, FadeLength);
        float endFade = Math.Clamp(MaxOffset - offset, 0, FadeLength);
        var clipArea = ClipArea;
        float clipStart = IsHorizontal ? clipArea.Left : clipArea.Top;
        float clipEnd = IsHorizontal ? clipArea.Right : clipArea.Bottom;

        canvas.Save();
        canvas.ClipRect(GetSlice(clipArea, clipStart + startFade, clipEnd - endFade));
        base.DrawChildren(canvas);
        canvas.Restore();

        if (startFade > 0)
            DrawFadedEdge(canvas, GetSlice(clipArea, 0, startFade), isStart: true);
        if (endFade > 0)
            DrawFadedEdge(canvas, GetSlice(clipArea, VisibleLength - endFade, VisibleLength), isStart: false);
    }

    /// <summary>
    /// Fades the content out in steps, because a smooth gradient would take as long to draw as the rest of the page.
    /// </summary>
    void DrawFadedEdge(SKCanvas canvas, SKRect edge, bool isStart)
    {
        if (canvas.QuickReject(edge))
            return;

        var pixelArea = SKRectI.Ceiling(canvas.TotalMatrix.MapRect(edge), outwards: true);
        using var content = RenderContent(canvas.TotalMatrix, pixelArea);
        using var paint = new SKPaint();
        float edgeStart = IsHorizontal ? edge.Left : edge.Top;
        float edgeLength = IsHorizontal ? edge.Width : edge.Height;
        for (int i = 0; i < FadeSteps; i++)
        {
            float from = (float)i / FadeSteps;
            float to = (i + 1f) / FadeSteps;
            paint.Color = SKColors.White.WithOpacity(isStart ? to : 1 - from);
            canvas.Save();
            canvas.ClipRect(GetSlice(edge, edgeStart + edgeLength * from, edgeStart + edgeLength * to));
            canvas.SetMatrix(SKMatrix.Identity);
            canvas.DrawImage(
                content,
                pixelArea.Left,
                pixelArea.Top,
                new SKSamplingOptions(SKFilterMode.Nearest),
                paint
            );
            canvas.Restore();
        }
    }

    /// <summary>Renders the part of the content that covers an area of the canvas, which is given in pixels.</summary>
    SKImage RenderContent(SKMatrix matrix, SKRectI pixelArea)
    {
        using var surface = Screen!.CreateSurface(new(pixelArea.Width, pixelArea.Height));
        surface.Canvas.SetMatrix(matrix.PostConcat(SKMatrix.CreateTranslation(-pixelArea.Left, -pixelArea.Top)));
        base.DrawChildren(surface.Canvas);
        return surface.Snapshot();
    }

    protected override void DrawAboveChildren(SKCanvas canvas) => bar.Draw(canvas);

    internal void InvalidateBar(SKRect area) => Invalidate(area);
}
