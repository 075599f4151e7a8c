namespace Vantrel.Game;

/// <summary>
/// The permanent menu beside the page in a wide window. It lists the same pages as the side menu, one per line.
/// </summary>
public sealed class PermanentMenu : Glass
{
    readonly NameLine club = new("", TextStyles.Heading.WithSize(26)) { Height = 40 };
    readonly Label manager = new("", TextStyles.SmallNote);
    float highlight;

    public PermanentMenu()
    {
        Gap = 4;
        var names = new Column
        {
            Grow = 1,
            Gap = 2,
            Children = [club, manager],
        };
        Add(
            new Row
            {
                Height = 88,
                Gap = Space.Medium,
                Children = [Crest, names],
            }
        );
        foreach (var section in Tiles.GroupBy(tile => GetHeading(tile.Entry.InMenu.Section)))
            AddSection(section.Key, section);
        Add(new Spacer());
        Add(new Row { Gap = Space.Small, Children = [Home, FindMatch, Messages] });
    }

    void AddSection(string heading, IEnumerable<Node> tiles)
    {
        Add(new Label(heading, TextStyles.Label) { Height = 28 });
        Add(
            new Grid
            {
                Columns = 1,
                Gap = 4,
                Children = [.. tiles],
            }
        );
    }

    public CrestButton Crest { get; } = new(72) { Name = nameof(Crest) };

    /// <summary>Opens the home page, even from pages whose own buttons replace the menu at the bottom.</summary>
    public IconButton Home { get; } = new(Icon.HomeVariant) { Name = nameof(Home) };
    public Button FindMatch { get; } =
        new("Find a match", ButtonKind.Secondary)
        {
            Name = nameof(FindMatch),
            Small = true,
            Grow = 1,
        };
    public IconButton Messages { get; } = new(Icon.Email) { Name = nameof(Messages) };
    public IReadOnlyList<PageTile> Tiles { get; } =
    [.. MenuEntry.All.Select(entry => new PageTile(entry) { IsSlim = true })];

    /// <summary>
    /// The tile of the current page, where the keyboard focus starts. The first tile if the page has none.
    /// </summary>
    public PageTile CurrentTile => Tiles.FirstOrDefault(tile => tile.IsCurrent) ?? Tiles[0];

    public void Show(CurrentUserData data)
    {
        Crest.Logo = data.ClubLogoUrl;
        Crest.Level = data.ManagerLevel;
        club.Text = data.TeamName;
        manager.Text = data.UserName;
    }

    protected override bool OnKey(KeyPress key) => PageTile.FocusFirstOrLast(Tiles, key) || base.OnKey(key);

    /// <summary>Makes the menu's border glow for a moment, to show the manager where the menu is.</summary>
    public void Highlight() => this.Animate("Shine", 1, 0, 1.2f, value =>
        {
            highlight = value;
            Invalidate();
        });

    protected override void Draw(SKCanvas canvas)
    {
        base.Draw(canvas);
        if (highlight > 0)
            canvas.DrawOutline(Bounds, Space.Corner, Palette.Lime.WithOpacity(highlight), 6);
    }

    static string GetHeading(MenuSection section) =>
        section switch
        {
            MenuSection.Club => "Club",
            MenuSection.Upgrade => "Improve",
            MenuSection.Compete => "Compete",
            _ => "More",
        };
}
