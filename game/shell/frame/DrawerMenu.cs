namespace Vantrel.Game;

/// <summary>The drawer that lists all pages, grouped by purpose.</summary>
public sealed class DrawerMenu : DrawerView
{
    public readonly CrestButton Crest = new(92);
    public readonly Label Club = new("", TextStyles.Title);
    public readonly Label Manager = new("", TextStyles.Note);
    public readonly NetWorthButton NetWorth = new();
    public readonly IconButton Messages = new(Icon.Email);
    public readonly Button FindMatch = new("Find a match") { Icon = Icon.Play, Grow = 1 };

    /// <summary>A tile for every page that has an <see cref="InMenuAttribute"/>.</summary>
    public readonly IReadOnlyList<PageTile> Tiles = [.. MenuEntry.All.Select(entry => new PageTile(entry))];

    protected override void AddContents(Column drawer)
    {
        drawer.Add(
            new Row
            {
                Gap = Space.Medium,
                Children =
                [
                    Crest,
                    new Column
                    {
                        Grow = 1,
                        Gap = 2,
                        Children = [Club, Manager, NetWorth],
                    },
                    Messages,
                ],
            }
        );
        drawer.Add(
            new ScrollView
            {
                Grow = 1,
                Child = new Column
                {
                    Gap = Space.Medium,
                    Children =
                    [
                        CreateSection("Club", MenuSection.Club),
                        CreateSection("Improve", MenuSection.Upgrade),
                        CreateSection("Compete", MenuSection.Compete),
                        new Row
                        {
                            Gap = Space.Small,
                            Children =
                            [
                                CreateSharedSection("Friends", MenuSection.Friends),
                                CreateSharedSection("Market", MenuSection.Market),
                            ],
                        },
                    ],
                },
            }
        );
        foreach (var tile in TilesOf(MenuSection.Members))
            tile.Grow = 1;
        drawer.Add(new Row { Gap = Space.Small, Children = [.. TilesOf(MenuSection.Members), FindMatch] });
    }

    protected override bool OnKey(KeyPress key) => PageTile.FocusFirstOrLast(Tiles, key) || base.OnKey(key);

    PageTile[] TilesOf(MenuSection section) => [.. Tiles.Where(tile => tile.Entry.InMenu.Section == section)];

    Column CreateSection(string title, MenuSection section) =>
        new()
        {
            Gap = Space.Tiny,
            Children =
            [
                new Label(title, TextStyles.Label),
                new Grid
                {
                    Columns = 2,
                    Gap = Space.Small,
                    Children = TilesOf(section),
                },
            ],
        };

    /// <summary>Creates a section that shares its row with another one. Its tiles fill the width.</summary>
    Column CreateSharedSection(string title, MenuSection section)
    {
        var tiles = TilesOf(section);
        foreach (var tile in tiles)
            tile.Grow = 1;
        return new()
        {
            Grow = tiles.Length,
            Gap = Space.Tiny,
            Children = [new Label(title, TextStyles.Label), new Row { Gap = Space.Small, Children = tiles }],
        };
    }
}

/// <summary>The tile of a page in a menu.</summary>
public sealed class PageTile(MenuEntry entry)
    : MenuTile(entry.Page.Title, entry.Page.Icon, ColorOf(entry.InMenu.Section))
{
    public MenuEntry Entry => entry;

    /// <summary>
    /// Moves the focus to the first or the last tile when the manager presses Home, Page Up, End or Page Down. Returns
    /// false for other keys.
    /// </summary>
    internal static bool FocusFirstOrLast(IReadOnlyList<PageTile> menu, KeyPress key)
    {
        var tile = key.Key switch
        {
            Key.Home or Key.PageUp => menu[0],
            Key.End or Key.PageDown => menu[^1],
            _ => null,
        };
        tile?.Screen!.Focus.MoveTo(tile);
        return tile != null;
    }

    static SKColor ColorOf(MenuSection section) =>
        section switch
        {
            MenuSection.Club => Palette.Blue,
            MenuSection.Upgrade => Palette.Orange,
            MenuSection.Compete => Palette.Green,
            MenuSection.Members => Palette.GoldDeep,
            _ => Palette.Violet,
        };
}

public sealed class NetWorthButton : Pressable
{
    public NetWorthButton() => TouchMargin = Space.Medium;

    public string Text
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                InvalidateContent();
            }
        }
    } = "";

    protected override SKSize Measure(float available) => new(available, 36);

    protected override void Draw(SKCanvas canvas)
    {
        float width = Texts.MeasureWidth("Worth", TextStyles.Label);
        canvas.DrawText("Worth", 0, H / 2, TextStyles.Label);
        Amount.PaintCoin(canvas, Currency.Money, width + 24, H / 2, 28);
        canvas.DrawText(
            Text,
            width + 44,
            H / 2,
            TextStyles.SmallFigure.WithColor(IsHovered ? Palette.Lime : Palette.Text)
        );
        canvas.DrawIcon(
            Icon.ChevronRight,
            width + 56 + Texts.MeasureWidth(Text, TextStyles.SmallFigure),
            H / 2,
            26,
            Palette.Muted
        );
    }
}
