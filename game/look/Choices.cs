namespace Vantrel.Look;

/// <summary>A line of things to choose one from. It scrolls, and the arrow keys choose.</summary>
public sealed class Choices : Scroll
{
    const float Glow = 10, Gap = 12;

    readonly Row things;

    /// <param name="draw">Draws a thing, by its number, into its tile.</param>
    public Choices(int count, float size, Action<SKCanvas, int, SKRect> draw)
    {
        Across = true;
        Add(things = new Row { Gap = Gap, Padding = Glow, Children = [.. Enumerable.Range(0, count).Select(i => new Tile(this, i, size, draw))] });
    }

    /// <summary>In the body of a page: goes on to both edges of the page, as if it went on behind them.</summary>
    public bool ToEdges
    {
        init
        {
            if (!value) return;
            (Width, Shift) = (Screen.PageWidth, new(-Space.Edge, 0));
            things.Padding = new Inset(Space.Edge, Glow);
        }
    }

    public int Count => things.Children.Count;

    public int Chosen { get; private set; }

    /// <summary>Tells the newly chosen thing's number.</summary>
    public event Action<int>? Changed;

    public void Choose(int number, bool tell = true)
    {
        if (Chosen == number) return;
        var before = things.Children[Chosen];
        Chosen = number;
        before.Invalidate();
        things.Children[number].Invalidate();
        things.Children[number].Reveal();
        if (tell) Changed?.Invoke(number);
    }

    /// <summary>The things look different now: a colour that they share has changed.</summary>
    public void Redraw()
    {
        foreach (var tile in things.Children) tile.Invalidate();
    }

    protected override void OnShown() => things.Children[Chosen].Reveal();

    protected override bool OnKey(KeyPress key)
    {
        int to = key.Key switch { Key.Left => Chosen - 1, Key.Right => Chosen + 1, Key.Home => 0, Key.End => Count - 1, _ => -1 };
        if (to < 0 || to >= Count) return false;
        Choose(to);
        Screen?.Focus.Set(things.Children[to], byKey: true);
        return true;
    }

    /// <summary>The line takes keys only while it has the focus.</summary>
    protected override bool OnLooseKey(KeyPress key) => false;

    /// <summary>One step of the Tab key leads to the chosen thing, the next one on.</summary>
    protected override IEnumerable<Node> WithinKeys => [things.Children[Chosen]];

    sealed class Tile : Pressable
    {
        readonly Choices choices;
        readonly int number;
        readonly float size;
        readonly Action<SKCanvas, int, SKRect> draw;

        public Tile(Choices choices, int number, float size, Action<SKCanvas, int, SKRect> draw)
        {
            (this.choices, this.number, this.size, this.draw) = (choices, number, size, draw);
            (Kept, Bleed, Pressed) = (true, Glow, () => choices.Choose(number));
        }

        protected override SKSize Measure(float available) => new(size, size);

        protected override void Draw(SKCanvas canvas)
        {
            bool on = choices.Chosen == number;
            if (on) canvas.Shadow(Box, Space.Corner, Palette.Lime.Faint(.4f), 18);
            canvas.Box(Box, Space.Corner, on || Hovered ? Fill.Down(Palette.RaisedTop, Palette.RaisedLow) : Fill.Down(Palette.PanelTop, Palette.PanelLow));
            canvas.Outline(Box, Space.Corner, Marked ? SKColors.White : on ? Palette.Lime : Palette.Edge, on ? 4 : 1.5f);
            draw(canvas, number, Held ? Box.Grown(-4) : Box);
            if (!on) return;
            float x = W - 12, y = 12;
            canvas.Disc(x, y, 17, Palette.Ground);
            canvas.Disc(x, y, 14, Palette.Lime);
            canvas.Icon(Icon.CheckBold, x, y, 20, Palette.Ink);
        }
    }
}
