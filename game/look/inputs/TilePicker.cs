namespace Vantrel.Look;

/// <summary>
/// A row of tiles that scrolls horizontally. One tile is selected, and the arrow keys change the selection.
/// </summary>
public sealed class TilePicker : ScrollView
{
    const float Gap = 12;

    readonly Row line;
    readonly SelectableTile[] tiles;

    /// <param name="draw">Draws the contents of the tile with the given index.</param>
    public TilePicker(int count, float size, Action<SKCanvas, int, SKRect> draw)
    {
        IsHorizontal = true;
        tiles =
        [
            .. Enumerable
                .Range(0, count)
                .Select(i => new SelectableTile((canvas, r) => draw(canvas, i, r))
                {
                    Name = $"{i + 1}",
                    Width = size,
                    Height = size,
                    IsSelected = i == 0,
                    Pressed = () => Press(i),
                }),
        ];
        Add(
            line = new Row
            {
                Gap = Gap,
                Padding = SelectableTile.Glow,
                Children = tiles,
            }
        );
    }

    /// <param name="things">The nodes to choose from, each shown in the middle of its tile.</param>
    public TilePicker(float size, params Node[] things)
        : this(things.Length, size, (_, _, _) => { })
    {
        foreach (var (i, thing) in things.Index())
        {
            thing.Anchor = new(.5f, .5f);
            thing.IgnoresInput = true;
            this.tiles[i].Add(thing);
        }
    }

    /// <summary>
    /// Whether the row extends to both edges of the page, so that the tiles seem to continue beyond them.
    /// </summary>
    public bool ExtendsToEdges
    {
        init
        {
            if (!value)
                return;
            Width = Screen.PageWidth;
            Shift = new(-Space.Edge, 0);
            line.Padding = new Inset(Space.Edge, SelectableTile.Glow);
        }
    }

    public int Count => tiles.Length;

    /// <summary>
    /// The index of the selected tile. Setting it doesn't raise <see cref="Changed"/>, which only reports the manager's
    /// own choices.
    /// </summary>
    public int SelectedIndex
    {
        get;
        set
        {
            tiles[field].IsSelected = false;
            field = value;
            tiles[value].IsSelected = true;
            tiles[value].ScrollIntoView();
        }
    }

    public event Action<int>? Changed;

    /// <summary>Selects a tile as if the manager had pressed it.</summary>
    public void Select(int number)
    {
        SelectedIndex = number;
        Changed?.Invoke(number);
    }

    void Press(int number)
    {
        if (number != SelectedIndex)
            Select(number);
    }

    /// <summary>Scrolls the selected tile to the middle, once the layout is known.</summary>
    protected override void OnStart() =>
        Screen!.Defer(() =>
        {
            Screen?.Arrange();
            ScrollOffset = tiles[SelectedIndex].X + (tiles[SelectedIndex].W - W) / 2;
        });

    protected override bool OnKey(KeyPress key)
    {
        int to = key.Key switch
        {
            Key.Left => SelectedIndex - 1,
            Key.Right => SelectedIndex + 1,
            Key.Home => 0,
            Key.End => Count - 1,
            _ => -1,
        };
        if (to < 0 || to >= Count)
            return false;
        Select(to);
        Screen?.Focus.Set(tiles[to], byKey: true);
        return true;
    }

    /// <summary>Unlike other scroll views, the row only handles keys while it has the focus.</summary>
    protected override bool OnUnhandledKey(KeyPress key) => false;

    /// <summary>The Tab key only reaches the selected tile. The next press leaves the row.</summary>
    protected override IEnumerable<Node> ReachableChildren => [tiles[SelectedIndex]];
}

/// <summary>A tile that stands for one of several options. The selected tile is highlighted.</summary>
public sealed class SelectableTile : Pressable
{
    /// <summary>How far the glow of a selected tile extends beyond its edges.</summary>
    public const float Glow = 10;

    readonly Action<SKCanvas, SKRect> draw;

    public SelectableTile(Action<SKCanvas, SKRect> draw)
    {
        this.draw = draw;
        IsCached = true;
        Bleed = Glow;
    }

    public bool IsSelected
    {
        get;
        set
        {
            field = value;
            Invalidate();
        }
    }

    protected override FocusOutline? FocusOutline => new(Box, Space.Corner);

    protected override void Draw(SKCanvas canvas)
    {
        if (IsSelected)
            canvas.Shadow(Box, Space.Corner, Palette.Lime.Opacity(.4f), 18);
        canvas.Box(
            Box,
            Space.Corner,
            IsSelected || IsHovered
                ? Fill.Vertical(Palette.RaisedTop, Palette.RaisedLow)
                : Fill.Vertical(Palette.PanelTop, Palette.PanelLow)
        );
        canvas.Outline(Box, Space.Corner, IsSelected ? Palette.Lime : Palette.Edge, IsSelected ? 4 : 1.5f);
        draw(canvas, IsPressed ? Box.Grown(-4) : Box);
        if (!IsSelected)
            return;
        float x = W - 12;
        float y = 12;
        canvas.Disc(x, y, 17, Palette.Background);
        canvas.Disc(x, y, 14, Palette.Lime);
        canvas.Icon(Icon.CheckBold, x, y, 20, Palette.Ink);
    }
}
