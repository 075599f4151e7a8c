/*
 * Lays out the drawer: a head with crest, names and net worth, a scrolling list of tiles by
 * section, and a fixed row at the foot. Tiles is filled from MenuEntry.All at construction, and
 * the sections only pick from it, so callers that look up a tile there change the very one on
 * screen. The frame's controller sets the texts and what a press does. PageTile gives a menu tile
 * its entry and a color by section, and NetWorthButton draws itself from its Text.
 */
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
        var club = new Column
        {
            Grow = 1,
            Gap = 2,
            Children = [Club, Manager, NetWorth],
        };
        drawer.Add(new Row { Gap = Space.Medium, Children = [Crest, club, Messages] });
        drawer.Add(new ScrollView { Grow = 1, Child = CreateSections() });

        // These tiles stand outside the scroll view, so they and the match button stay in sight
        // while the sections scroll.
        var memberTiles = TilesOf(MenuSection.Members);
        foreach (var tile in memberTiles)
            tile.Grow = 1;
        drawer.Add(new Row { Gap = Space.Small, Children = [.. memberTiles, FindMatch] });
    }

    Column CreateSections()
    {
        var friends = CreateSharedSection("Friends", MenuSection.Friends);
        var market = CreateSharedSection("Market", MenuSection.Market);
        return new()
        {
            Gap = Space.Medium,
            Children =
            [
                CreateSection("Club", MenuSection.Club),
                CreateSection("Improve", MenuSection.Upgrade),
                CreateSection("Compete", MenuSection.Compete),
                new Row { Gap = Space.Small, Children = [friends, market] },
            ],
        };
    }

    /// <summary>
    /// Tiles keeps the order of MenuEntry.All, so that order decides which tiles Home and End
    /// reach.
    /// </summary>
    protected override bool OnKey(KeyPress key) => PageTile.FocusFirstOrLast(Tiles, key) || base.OnKey(key);

    /// <summary>
    /// Filters by section and keeps the order of Tiles. A new section also needs a place in the
    /// layout above, or its tiles would be in Tiles without being shown.
    /// </summary>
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
        // Growing by the number of tiles keeps tiles in both sections of the row about equally
        // wide: one tile beside three splits the free width 1 to 3.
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
        // The list must not be empty for these four keys, because both index expressions would
        // throw; other keys don't read it.
        var tile = key.Key switch
        {
            Key.Home or Key.PageUp => menu[0],
            Key.End or Key.PageDown => menu[^1],
            _ => null,
        };
        tile?.Screen!.Focus.MoveTo(tile);
        return tile != null;
    }

    /// <summary>
    /// Friends and Market share the last color, and so does any section without a case of its own.
    /// </summary>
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

/// <summary>
/// Draws caption, coin, amount and chevron in one line, each placed by the measured widths of the
/// texts before it.
/// </summary>
public sealed class NetWorthButton : Pressable
{
    public NetWorthButton() => TouchMargin = Space.Medium;

    public string Text
    {
        get;
        set
        {
            // Setting the same text again does nothing, so refreshed figures with an unchanged net
            // worth don't cause a new layout.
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
        const string Caption = "Worth";
        float y = H / 2;
        float captionWidth = Texts.MeasureWidth(Caption, TextStyles.Label);
        float coinX = captionWidth + 24;
        float amountX = captionWidth + 44;
        // An amount 80 wide starts at 44 after the caption and ends at 124, which puts the chevron
        // at 136, 12 beyond it.
        float chevronX = captionWidth + 56 + Texts.MeasureWidth(Text, TextStyles.SmallFigure);
        var amountStyle = TextStyles.SmallFigure.WithColor(IsHovered ? Palette.Lime : Palette.Text);
        canvas.DrawText(Caption, 0, y, TextStyles.Label);
        Amount.PaintCoin(canvas, Currency.Money, coinX, y, 28);
        canvas.DrawText(Text, amountX, y, amountStyle);
        canvas.DrawIcon(Icon.ChevronRight, chevronX, y, 26, Palette.Muted);
    }
}
