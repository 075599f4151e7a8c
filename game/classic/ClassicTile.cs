namespace Vantrel.Game;

/// <summary>
/// A tile that opens a page, with a picture, a name, and a figure on a plate. A locked tile shows the manager level
/// that unlocks it.
/// </summary>
public sealed class ClassicTile : PressableArea
{
    const float TallHeight = 130;

    readonly string text;
    readonly Action<SKCanvas, SKRect> draw;
    readonly FlipPlate plate = new("", TextStyles.Figure.Sized(30))
    {
        Anchor = new(0, 0),
        Shift = new(12, 12),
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
                < 0 => Palette.Red.Lighter(.25f),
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

    protected override void Draw(SKCanvas canvas)
    {
        bool open = LockedUntilLevel == null && Enabled;
        Panel.Paint(canvas, Box, Tone.Classic, Space.Small, (_, r) =>
        {
            canvas.Disc(
                r.Right - r.Height * .5f,
                r.MidY,
                r.Height * .75f,
                Fill.Radial(Palette.GoldLight.Opacity(open ? .3f : .08f), Palette.GoldLight.Opacity(0))
            );
            draw(canvas, HasFullPicture ? r : PictureArea(r));
            canvas.Box(
                r with
                {
                    Top = r.Bottom - 74,
                },
                0,
                Fill.Vertical(Palette.ClassicNight.Opacity(0), Palette.ClassicNight.Opacity(.85f))
            );
            if (!open)
                canvas.Box(r, 0, Palette.ClassicNight.Opacity(.62f));
        });
        var ink = open ? Palette.Cream : Palette.Cream.Opacity(.6f);
        var (shown, style) = Texts.Fit(text, TextStyles.Heading.Sized(24).In(ink), W - 26);
        canvas.Text(shown, 12, H - 19, style, shadow: true);
        DrawNote(canvas, ink);
        if (IsNew && open)
            DrawNewBadge(canvas);
        if (LockedUntilLevel == null)
            return;
        float x = H < TallHeight ? 26 : W / 2 - 36;
        canvas.Icon(Icon.Lock, x, H * .38f, 32, Palette.Cream);
        canvas.Text($"Level {LockedUntilLevel}", x + 20, H * .38f + 2, TextStyles.Label.In(Palette.Cream));
    }

    /// <summary>
    /// Draws the note next to the plate. In a tall tile, where the picture takes up that space, the note is below the
    /// plate.
    /// </summary>
    void DrawNote(SKCanvas canvas, SKColor ink)
    {
        float x = plate.W + 22;
        float y = 12 + plate.H / 2;
        if (Trend != 0)
        {
            canvas.Icon(Trend > 0 ? Icon.ArrowUpBold : Icon.ArrowDownBold, x + 8, y, 28, plate.TextColor);
            x += 26;
        }
        var picture = PictureArea(Box);
        float end = picture.MidX - picture.Height * .35f - Space.Small;
        if (H >= TallHeight)
        {
            x = 14;
            y = plate.H + 28;
            end = W;
        }
        var (shown, style) = Texts.Fit(Note, TextStyles.SmallName.Sized(19).In(ink), end - x);
        canvas.Text(shown, x, y, style, shadow: true);
    }

    /// <summary>
    /// Returns the area of the picture: on the right, above the name and next to the plate. In a tall tile, it is as
    /// large as the width allows.
    /// </summary>
    SKRect PictureArea(SKRect r)
    {
        float words = H < TallHeight ? 0 : Texts.Width(Note, TextStyles.SmallName.Sized(19));
        float left = plate.Active ? Math.Max(plate.W, words) * .8f : 0;
        float room = r.Height - 38;
        float width = Math.Min(r.Width - left, r.Height * 1.1f) - 6;
        float height = Math.Min(room, width * .86f);
        return SKRect.Create(
            r.Right - width - 6,
            r.Top + (H < TallHeight ? 3 : 8) + (room - height) / 2,
            width,
            height
        );
    }

    void DrawNewBadge(SKCanvas canvas)
    {
        var r = SKRect.Create(W - 62, 8, 54, 26);
        canvas.Box(r, 6, Palette.Red);
        canvas.Text("New", r.MidX, r.MidY, TextStyles.Label.Sized(17).In(Palette.Text), .5f);
    }
}
