namespace Vantrel.Look;

/// <summary>
/// A row of tiles that scrolls horizontally. One tile is selected, and the arrow keys change the selection.
/// </summary>
public sealed class TilePicker : ScrollView
{
    const float Gap = 12;

    readonly Row row;
    readonly SelectableTile[] tiles;

    /// <param name="draw">Draws the contents of the tile with the given index.</param>
    public TilePicker(int count, float size, Action<SKCanvas, int, SKRect> draw)
    {
        IsHorizontal = true;
        tiles = [.. Enumerable.Range(0, count).Select(CreateTile)];
        row = Add(
            new Row
            {
                Gap = Gap,
                Padding = SelectableTile.GlowWidth,
                Children = tiles,
            }
        );

        SelectableTile CreateTile(int index) =>
            new((canvas, area) => draw(canvas, index, area))
            {
                Name = $"{index + 1}",
                Width = size,
                Height = size,
                IsSelected = index == 0,
                Pressed = () => Press(index),
            };
    }

    /// <param name="options">The nodes to choose from, each shown in the middle of its tile.</param>
    public TilePicker(float size, params Node[] options)
        : this(options.Length, size, (_, _, _) => { })
    {
        foreach (var (i, option) in options.Index())
        {
            option.Anchor = new(.5f, .5f);
            option.IgnoresInput = true;
            tiles[i].Add(option);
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
            row.Padding = new Inset(Space.Edge, SelectableTile.GlowWidth);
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
            var selectedTile = tiles[SelectedIndex];
            ScrollOffset = selectedTile.X + (selectedTile.W - W) / 2;
        });

    protected override bool OnKey(KeyPress key)
    {
        int? index = key.Key switch
        {
            Key.Left => SelectedIndex - 1,
            Key.Right => SelectedIndex + 1,
            Key.Home => 0,
            Key.End => Count - 1,
            _ => null,
        };
        if (index is not { } newIndex || newIndex < 0 || newIndex >= Count)
            return false;
        Select(newIndex);
        Screen?.Focus.Set(tiles[newIndex], byKey: true);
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
    public const float GlowWidth = 10;

    readonly Action<SKCanvas, SKRect> draw;

    public SelectableTile(Action<SKCanvas, SKRect> draw)
    {
        this.draw = draw;
        IsCached = true;
        Bleed = GlowWidth;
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

    protected override FocusOutline? FocusOutline => new(Bounds, Space.Corner);

    /// <summary>Draws the tile and its contents. A selected tile glows, and has a tick in its corner.</summary>
    protected override void Draw(SKCanvas canvas)
    {
        if (IsSelected)
            canvas.DrawShadow(Bounds, Space.Corner, Palette.Lime.WithOpacity(.4f), blur: 18);
        bool isRaised = IsSelected || IsHovered;
        var fill = isRaised
            ? Fill.Vertical(Palette.RaisedTop, Palette.RaisedLow)
            : Fill.Vertical(Palette.PanelTop, Palette.PanelLow);
        canvas.DrawBox(Bounds, Space.Corner, fill);
        canvas.DrawOutline(
            Bounds,
            Space.Corner,
            IsSelected ? Palette.Lime : Palette.Edge,
            width: IsSelected ? 4 : 1.5f
        );
        draw(canvas, IsPressed ? Bounds.Grown(-4) : Bounds);
        if (IsSelected)
            DrawTick(canvas, W - 12, 12);
    }

    static void DrawTick(SKCanvas canvas, float x, float y)
    {
        canvas.DrawDisc(x, y, 17, Palette.Background);
        canvas.DrawDisc(x, y, 14, Palette.Lime);
        canvas.DrawIcon(Icon.CheckBold, x, y, size: 20, Palette.Ink);
    }
}
