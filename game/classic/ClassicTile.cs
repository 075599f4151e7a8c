namespace Vantrel.Game;

/// <summary>
/// A tile that opens a page, with a picture, a name, and a figure on a plate. A locked tile shows the manager level
/// that unlocks it.
/// </summary>
public sealed class ClassicTile : PressableArea
{
    const float TallHeight = 130;

    /// <summary>The distance of the plate and the name from the edges.</summary>
    const float Margin = 12;

    static readonly TextStyle noteStyle = TextStyles.SmallName.WithSize(19);

    readonly string text;
    readonly Action<SKCanvas, SKRect> draw;
    readonly FlipPlate plate = new("", TextStyles.Figure.WithSize(30))
    {
        Anchor = new(0, 0),
        Shift = new(Margin, Margin),
        Active = false,
    };

    /// <param name="draw">Draws the picture, aligned with the bottom of its area.</param>
    public ClassicTile(string text, Action<SKCanvas, SKRect> draw)
    {
        this.text = text;
        this.draw = draw;
        Name = text;
        Grow = 1;
        IsCached = true;
        Bleed = Space.Shadow;
        Corner = Space.Small;
        Add(plate);
    }

    /// <summary>Creates a tile for a menu, with the title of the page that it leads to.</summary>
    public ClassicTile(Route route, Action<SKCanvas, SKRect> draw)
        : this(Routes.PageOf(route).Title, draw) => Route = route;

    /// <summary>The page that the tile opens. Null if the tile isn't in a menu.</summary>
    public Route? Route { get; init; }

    /// <summary>The event to log when the tile is pressed in a menu.</summary>
    public string Log { get; init; } = "";

    /// <summary>Whether <see cref="Log"/> is logged for every manager, not only for new ones.</summary>
    public bool LogsAlways { get; init; }

    /// <summary>Whether the page that the tile opens sells something.</summary>
    public bool Sells { get; init; }

    /// <summary>The text on the plate. Without text, the plate is hidden.</summary>
    public string Figure
    {
        set
        {
            plate.Text = value;
            plate.Active = value != "";
        }
    }

    /// <summary>Positive if the value on the plate has improved, negative if it has got worse.</summary>
    public int Trend
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            plate.TextColor = value switch
            {
                > 0 => Palette.Lime,
                < 0 => Palette.Red.Lighten(.25f),
                _ => Palette.Cream,
            };
            Invalidate();
        }
    }

    /// <summary>Whether the picture fills the tile.</summary>
    public bool HasFullPicture { get; init; }

    /// <summary>A short text next to the plate.</summary>
    public string Note
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                Invalidate();
            }
        }
    } = "";

    /// <summary>Whether the manager hasn't opened the page yet.</summary>
    public bool IsNew
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                Invalidate();
            }
        }
    }

    /// <summary>The manager level that unlocks the page. Null if it is unlocked.</summary>
    public int? LockedUntilLevel
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                Invalidate();
            }
        }
    }

    bool IsTall => H >= TallHeight;

    /// <summary>Whether the manager can open the page.</summary>
    bool IsOpen => LockedUntilLevel == null && Enabled;

    protected override void Draw(SKCanvas canvas)
    {
        Panel.Paint(canvas, Bounds, Tone.Classic, Space.Small, DrawBackground);
        var textColor = IsOpen ? Palette.Cream : Palette.Cream.WithOpacity(.6f);
        var nameStyle = TextStyles.Heading.WithSize(24).WithColor(textColor);
        var (fittedText, style) = Texts.Fit(text, nameStyle, W - 2 * Margin - 2);
        canvas.DrawText(fittedText, Margin, H - 19, style, shadow: true);
        DrawNote(canvas, textColor);
        if (IsNew && IsOpen)
            DrawNewBadge(canvas);
        if (LockedUntilLevel != null)
            DrawLock(canvas);
    }

    /// <summary>
    /// Draws the picture in front of a light. The picture gets darker towards the bottom, so that the name can be read.
    /// </summary>
    void DrawBackground(SKCanvas canvas, SKRect area)
    {
        var light = Fill.Radial(Palette.GoldLight.WithOpacity(IsOpen ? .3f : .08f), Palette.GoldLight.WithOpacity(0));
        canvas.DrawDisc(area.Right - area.Height * .5f, area.MidY, area.Height * .75f, light);
        draw(canvas, HasFullPicture ? area : GetPictureArea(area));
        var lowerPart = area with { Top = area.Bottom - 74 };
        var shade = Fill.Vertical(Palette.ClassicNight.WithOpacity(0), Palette.ClassicNight.WithOpacity(.85f));
        canvas.DrawBox(lowerPart, 0, shade);
        if (!IsOpen)
            canvas.DrawBox(area, 0, Palette.ClassicNight.WithOpacity(.62f));
    }

    /// <summary>
    /// Draws the note next to the plate, after an arrow that shows the trend. In a tall tile, where the picture takes up
    /// that space, the note is below the plate.
    /// </summary>
    void DrawNote(SKCanvas canvas, SKColor color)
    {
        const float ArrowWidth = 26;
        float x = Margin + plate.W + Space.Small;
        float y = Margin + plate.H / 2;
        if (Trend != 0)
        {
            canvas.DrawIcon(Trend > 0 ? Icon.ArrowUpBold : Icon.ArrowDownBold, x + 8, y, 28, plate.TextColor);
            x += ArrowWidth;
        }
        if (IsTall)
        {
            DrawText(left: 14, plate.H + 28, right: W);
            return;
        }
        var picture = GetPictureArea(Bounds);
        DrawText(x, y, right: picture.MidX - picture.Height * .35f - Space.Small);

        void DrawText(float left, float y, float right)
        {
            var (fittedNote, style) = Texts.Fit(Note, noteStyle.WithColor(color), right - left);
            canvas.DrawText(fittedNote, left, y, style, shadow: true);
        }
    }

    /// <summary>
    /// Returns the area of the picture: on the right, above the name and next to the plate. In a tall tile, it is as
    /// large as the width allows.
    /// </summary>
    SKRect GetPictureArea(SKRect tile)
    {
        const float RightMargin = 6;
        const float NameHeight = 38;
        const float MaxWidthToTileHeight = 1.1f;
        const float MaxHeightToWidth = .86f;

        // pictures have little at their edges, so that they may overlap the plate and the note a bit
        float noteWidth = IsTall ? Texts.MeasureWidth(Note, noteStyle) : 0;
        float textWidth = plate.Active ? Math.Max(plate.W, noteWidth) * .8f : 0;

        float availableHeight = tile.Height - NameHeight;
        float width = Math.Min(tile.Width - textWidth, tile.Height * MaxWidthToTileHeight) - RightMargin;
        float height = Math.Min(availableHeight, width * MaxHeightToWidth);
        float top = tile.Top + (IsTall ? 8 : 3) + (availableHeight - height) / 2;
        return SKRect.Create(tile.Right - width - RightMargin, top, width, height);
    }

    void DrawNewBadge(SKCanvas canvas)
    {
        var badge = SKRect.Create(W - 62, 8, 54, 26);
        canvas.DrawBox(badge, 6, Palette.Red);
        canvas.DrawText("New", badge.MidX, badge.MidY, TextStyles.TinyLabel.WithColor(Palette.Text), .5f);
    }

    void DrawLock(SKCanvas canvas)
    {
        float x = IsTall ? W / 2 - 36 : 26;
        float y = H * .38f;
        canvas.DrawIcon(Icon.Lock, x, y, 32, Palette.Cream);
        canvas.DrawText($"Level {LockedUntilLevel}", x + 20, y + 2, TextStyles.Label.WithColor(Palette.Cream));
    }
}
