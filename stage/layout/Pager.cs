namespace Vantrel.Stage;

/// <summary>Pages side by side, of which one is chosen and the others are a swipe away.</summary>
public class Pager : Node
{
    const float Firm = 11, Flick = .18f, Resistance = .3f;

    readonly Glide glide;
    Node? current, told;
    int chosen;
    float at;
    bool dragged, telling, started;

    public Pager()
    {
        (Clips, Solid) = (true, true);
        glide = new(this, Move);
    }

    /// <summary>
    /// Gets the chosen page's number, first for the page that the pager starts on. Whoever begins to listen later is
    /// told the present page too.
    /// </summary>
    public Action<int>? Changed
    {
        get;
        set
        {
            (field, told) = (value, null);
            TellSoon();
        }
    }

    /// <summary>Called once, after the first page has been told.</summary>
    public Action? Started { get; set; }

    public bool Swipes { get; set; } = true;

    /// <summary>A page's width, where its neighbours are to be seen beside it.</summary>
    public float? PageWidth { get; init; }

    public float Gap { get; init; }

    public int Chosen => current?.Parent == this ? current.Order : Math.Clamp(chosen, 0, Math.Max(0, Children.Count - 1));

    float Wide => PageWidth ?? W;
    float Pitch => Wide + Gap;
    float Left(int page, float at) => (W - Wide) / 2 + page * Pitch - at;
    bool Sees(int page, float at) => Left(page, at) < W - 1 && Left(page, at) + Wide > 1;

    /// <summary>Goes to a page, and tells it even if it is the present one.</summary>
    public void GoTo(int page)
    {
        if (Children.Count == 0) return;
        int before = Chosen;
        current = Children[Math.Clamp(page, 0, Children.Count - 1)];
        float to = Chosen * Pitch;
        if (PageWidth != null || Math.Abs(Chosen - before) <= 1) glide.To(at, to, Firm);
        else
        {
            // the pages between needn't be built, nor fly by
            glide.To(to, to, Firm);
            current.Alpha = 0;
            current.FadeTo(1, .16f);
        }
        if (started) Tell();
    }

    protected override void OnStart() => TellSoon();

    void TellSoon()
    {
        if (telling || Screen is not { } screen) return;
        telling = true;
        screen.Soon(() =>
        {
            telling = false;
            KeepChosen();
            if (!Destroyed && current != null && current != told) Tell();
        });
    }

    void Tell()
    {
        told = current;
        Changed?.Invoke(Chosen);
        if (started) return;
        started = true;
        Started?.Invoke();
    }

    /// <summary>When the chosen page has been removed, the one that takes its place is chosen.</summary>
    void KeepChosen()
    {
        current = Children.ElementAtOrDefault(Chosen);
        chosen = Chosen;
    }

    protected override SKSize Measure(float available) => base.Measure(PageWidth ?? available) with { Width = available };

    protected override void Arrange()
    {
        KeepChosen();
        if (current != told) TellSoon();
        if (glide.Goal is { } goal && goal != Chosen * Pitch) glide.Stop();
        if (glide.Goal == null && !dragged) at = Chosen * Pitch;
        PlacePages();
    }

    /// <summary>Pages that haven't been seen yet get no place, so that they needn't be built.</summary>
    void PlacePages()
    {
        for (int i = 0; i < Children.Count; i++)
            if (Children[i] is { Active: true } page && (page.W > 0 || Sees(i, at))) page.Place(Left(i, at), 0, Wide, H);
    }

    void Move(float to)
    {
        at = to;
        PlacePages();
    }

    protected override void DrawChildren(SKCanvas canvas)
    {
        for (int i = 0; i < Children.Count; i++)
            if (Sees(i, at)) Children[i].Render(canvas);
    }

    protected internal override IEnumerable<Node> WithinKeys => Children.Where((_, page) => Sees(page, Chosen * Pitch));

    public override void Reveal(Node? part = null)
    {
        int page = Children.ToList().FindIndex(page => page.Holds(part));
        if (page >= 0 && page != Chosen) GoTo(page);
        base.Reveal(part);
    }

    protected internal override bool TakesDrag(SKPoint moved) => Swipes && Children.Count > 1 && Math.Abs(moved.X) > Math.Abs(moved.Y);

    protected internal override void OnDragStart(SKPoint at)
    {
        glide.Stop();
        dragged = true;
    }

    protected internal override void OnDrag(SKPoint at, SKPoint by) =>
        Move(this.at - by.X * (this.at < 0 || this.at > (Children.Count - 1) * Pitch ? Resistance : 1));

    protected internal override void OnDragEnd(SKPoint at, SKPoint speed)
    {
        dragged = false;
        int page = (int)MathF.Round((this.at - speed.X * Flick) / Pitch);
        if (PageWidth == null) page = Math.Clamp(page, Chosen - 1, Chosen + 1);
        page = Math.Clamp(page, 0, Children.Count - 1);
        if (page != Chosen) GoTo(page);
        else glide.To(this.at, page * Pitch, Firm);
    }

    protected internal override bool OnKey(KeyPress key)
    {
        int to = Chosen + key.Key switch { Key.Left => -1, Key.Right => 1, _ => 0 };
        if (!Swipes || to == Chosen || to < 0 || to >= Children.Count) return false;
        GoTo(to);
        return true;
    }

    protected internal override bool OnLooseKey(KeyPress key) => OnKey(key);
}
