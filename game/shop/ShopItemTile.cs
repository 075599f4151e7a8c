namespace Vantrel.Game;

/// <summary>An item in the shop, with its picture, name and price. The whole tile is one button.</summary>
public sealed class ShopItemTile : Pressable
{
    const float TileMargin = 12;
    const float ButtonHeight = 62;

    readonly Action<SKCanvas, SKRect> draw;

    /// <param name="draw">Draws the item in the given area, whose lower edge is the shelf.</param>
    public ShopItemTile(Action<SKCanvas, SKRect> draw)
    {
        this.draw = draw;
        IsCached = true;
        Bleed = Space.Shadow;
    }

    public string Text
    {
        get;
        set
        {
            Name = field = value;
            Invalidate();
        }
    } = "";

    /// <summary>The text on the tile's ribbon, which says how much the item saves; empty for no ribbon.</summary>
    public string Ribbon
    {
        get;
        set
        {
            field = value;
            Invalidate();
        }
    } = "";

    public Price Price
    {
        get;
        set
        {
            field = value;
            Invalidate();
        }
    } = new("");

    /// <summary>Whether this is the best offer, which is highlighted and has the page's main button.</summary>
    public bool IsHighlighted { get; init; }

    protected override SKSize Measure(float available) => new(available, 250);

    protected override FocusOutline? FocusOutline => new(Bounds, Space.Corner);

    protected override void Draw(SKCanvas canvas)
    {
        var tone = IsHighlighted ? Tone.Lit : ClassicPanel.ToneOf(this, Tone.Normal);
        Panel.Paint(canvas, Bounds, tone, Space.Corner, (_, r) => DrawAlcove(canvas, r));
        draw(canvas, new SKRect(TileMargin, TileMargin, W - TileMargin, ShelfY));
        var priceArea = new SKRect(TileMargin, H - ButtonHeight - TileMargin, W - TileMargin, H - TileMargin);
        var (name, style) = Texts.Fit(Text, TextStyles.SmallName, W - 2 * TileMargin);
        canvas.DrawText(name, W / 2, priceArea.Top - 19, style, .5f);
        Price.Paint(canvas, priceArea, IsHighlighted, IsHovered, IsPressed);
        if (Ribbon != "")
            DrawRibbon(canvas);
    }

    float ShelfY => H - ButtonHeight - TileMargin - 44;

    /// <summary>Draws the light that falls on the item from above, and the shelf below it.</summary>
    void DrawAlcove(SKCanvas canvas, SKRect r)
    {
        const float LampWidth = 52;
        const float LampY = -6;
        const float ShelfThickness = 5;
        float centerX = r.MidX;
        float beamWidth = r.Width * .92f;
        canvas.FillPolygon(
            Fill.Vertical(SKColors.White.WithOpacity(.22f), SKColors.White.WithOpacity(.02f)),
            new(centerX - LampWidth / 2, LampY),
            new(centerX + LampWidth / 2, LampY),
            new(centerX + beamWidth / 2, ShelfY),
            new(centerX - beamWidth / 2, ShelfY)
        );
        canvas.DrawBlurredOval(centerX, ShelfY - 2, r.Width * .4f, 13, SKColors.White.WithOpacity(.2f), 8);

        float shelfBottom = ShelfY + ShelfThickness;
        canvas.DrawBox(new SKRect(0, ShelfY, r.Right, shelfBottom), 0, SKColors.White.WithOpacity(.2f));
        var shadow = Fill.Vertical(Palette.Night.WithOpacity(.35f), Palette.Night.WithOpacity(0));
        canvas.DrawBox(new SKRect(0, shelfBottom, r.Right, shelfBottom + 13), 0, shadow);
    }

    void DrawRibbon(SKCanvas canvas)
    {
        float width = Texts.MeasureWidth(Ribbon, TextStyles.Label) + 24;
        var r = new SKRect(W - width - 8, 10, W - 8, 42);
        canvas.DrawBox(r, 10, Fill.Vertical(Palette.GoldLight, Palette.Gold));
        canvas.DrawText(Ribbon, r.MidX, r.MidY, TextStyles.Label.WithColor(Palette.Ink), .5f);
    }
}
