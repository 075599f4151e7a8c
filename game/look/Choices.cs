namespace Vantrel.Look;

/// <summary>A line of things to choose one from. It scrolls, and the arrow keys choose.</summary>
public sealed class Choices : Scroll
{
    const float Gap = 12;

    readonly Row line;
    readonly ChoiceTile[] things;

    /// <param name="draw">Draws a thing, by its number, into its tile.</param>
    public Choices(int count, float size, Action<SKCanvas, int, SKRect> draw)
    {
        Across = true;
        things =
        [
            .. Enumerable.Range(0, count).Select(i =>
                new ChoiceTile((canvas, r) => draw(canvas, i, r)) { Width = size, Height = size, Lit = i == 0, Pressed = () => Choose(i) }),
        ];
        Add(line = new Row { Gap = Gap, Padding = ChoiceTile.Glow, Children = things });
    }

    /// <summary>In the body of a page: goes on to both edges of the page, as if it went on behind them.</summary>
    public bool ToEdges
    {
        init
        {
            if (!value) return;
            (Width, Shift) = (Screen.PageWidth, new(-Space.Edge, 0));
            line.Padding = new Inset(Space.Edge, ChoiceTile.Glow);
        }
    }

    public int Count => things.Length;

    public int Chosen { get; private set; }

    /// <summary>Tells the newly chosen thing's number.</summary>
    public event Action<int>? Changed;

    public void Choose(int number, bool tell = true)
    {
        if (Chosen == number) return;
        things[Chosen].Lit = false;
        Chosen = number;
        things[number].Lit = true;
        things[number].Reveal();
        if (tell) Changed?.Invoke(number);
    }

    /// <summary>The chosen thing stands in the middle at first.</summary>
    protected override void OnStart() => Screen!.Soon(() =>
    {
        Screen?.Arrange();
        At = things[Chosen].X + (things[Chosen].W - W) / 2;
    });

    protected override bool OnKey(KeyPress key)
    {
        int to = key.Key switch { Key.Left => Chosen - 1, Key.Right => Chosen + 1, Key.Home => 0, Key.End => Count - 1, _ => -1 };
        if (to < 0 || to >= Count) return false;
        Choose(to);
        Screen?.Focus.Set(things[to], byKey: true);
        return true;
    }

    /// <summary>The line takes keys only while it has the focus.</summary>
    protected override bool OnLooseKey(KeyPress key) => false;

    /// <summary>One step of the Tab key leads to the chosen thing, the next one on.</summary>
    protected override IEnumerable<Node> WithinKeys => [things[Chosen]];
}

/// <summary>One of several things to choose from; the chosen one is lit.</summary>
public sealed class ChoiceTile : Pressable
{
    /// <summary>How far the light of the chosen one reaches.</summary>
    public const float Glow = 10;

    readonly Action<SKCanvas, SKRect> draw;

    public ChoiceTile(Action<SKCanvas, SKRect> draw) => (this.draw, Kept, Bleed) = (draw, true, Glow);

    public bool Lit { get; set { field = value; Invalidate(); } }

    protected override void Draw(SKCanvas canvas)
    {
        if (Lit) canvas.Shadow(Box, Space.Corner, Palette.Lime.Faint(.4f), 18);
        canvas.Box(Box, Space.Corner, Lit || Hovered ? Fill.Down(Palette.RaisedTop, Palette.RaisedLow) : Fill.Down(Palette.PanelTop, Palette.PanelLow));
        canvas.Outline(Box, Space.Corner, Marked ? SKColors.White : Lit ? Palette.Lime : Palette.Edge, Lit ? 4 : 1.5f);
        draw(canvas, Held ? Box.Grown(-4) : Box);
        if (!Lit) return;
        float x = W - 12, y = 12;
        canvas.Disc(x, y, 17, Palette.Ground);
        canvas.Disc(x, y, 14, Palette.Lime);
        canvas.Icon(Icon.CheckBold, x, y, 20, Palette.Ink);
    }
}
