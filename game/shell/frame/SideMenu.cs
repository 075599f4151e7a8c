/*
 * Holds the drawer with the club's places and slides it in and out over a darkened page. Open,
 * Active, the drawer's offset and the shade together describe its state: Open changes as soon as a
 * slide begins, while Active stays true until the drawer has slid out. SlideIn and SlideOut may
 * interrupt each other, and each continues from where the drawer and the shade are. Build fills
 * the drawer with sections of tiles, which Tiles collects from the tree for the code that marks or
 * counts them.
 */
namespace Vantrel.Game;

/// <summary>The drawer with all places of the club, by what a manager does there. It slides in over the page.</summary>
public sealed class SideMenu : View
{
    /// <summary>
    /// The drawer and the shade share the duration in Slide, so that they finish together.
    /// </summary>
    const float DrawerWidth = 604, Slide = .2f;

    public readonly CrestButton Crest = new(92);
    public readonly Label Club = new("", Letter.Title), Manager = new("", Letter.Note);
    public readonly WorthButton Networth = new();
    public readonly IconButton Messages = new(Icon.MessageText);
    public readonly Button PlayNow = new("Play now") { Icon = Icon.Play };

    public readonly MenuTile
        Fixtures = new("League fixtures", Icon.CalendarMonth, Palette.Blue),
        Stadium = new("Stadium", Icon.Stadium, Palette.Blue),
        SquadUpdate = new("Squad update", Icon.AccountMultiple, Palette.Blue),
        TeamRecords = new("Team records", Icon.Medal, Palette.Blue),
        PlayerStats = new("Player stats", Icon.ChartBar, Palette.Blue),
        YouthScout = new("Youth scout", Icon.Binoculars, Palette.Blue),
        Training = new("Training", Icon.Whistle, Palette.Orange),
        Gym = new("Gym", Icon.Dumbbell, Palette.Orange),
        PersonalCoach = new("Personal coach", Icon.AccountTie, Palette.Orange),
        EliteAcademy = new("Elite academy", Icon.School, Palette.Orange),
        T20Challenge = new("T20 challenge", Icon.SwordCross, Palette.Green),
        U20 = new("U20 Cup", Icon.Sprout, Palette.Green),
        Alliance = new("Alliance", Icon.ShieldAccount, Palette.Violet),
        Auction = new("Auction", Icon.Gavel, Palette.Violet),
        Corvalant = new("Corvalant", Icon.Crown, Palette.GoldDeep) { Tone = Tone.Gold };

    readonly Drawer drawer = new() { Width = DrawerWidth };
    MenuTile[]? tiles;
    float shade;

    public SideMenu() => Active = false;

    /// <summary>
    /// Collected on the first read and then kept, so a tile added to the tree later would be
    /// missing from Lit and from every count.
    /// </summary>
    public IReadOnlyList<MenuTile> Tiles => tiles ??= [.. All().OfType<MenuTile>()];

    /// <summary>A tap beside the drawer.</summary>
    public Action? Left { get; set; }

    /// <summary>
    /// False from the start of SlideOut, even though the drawer can still be seen for a moment.
    /// </summary>
    public bool Open { get; private set; }

    /// <summary>
    /// The offset runs from -604 to 0, so this is true at -200 on the way in, but false at rest and
    /// on the way out.
    /// </summary>
    public bool Arriving => Open && drawer.Offset.X < 0;

    /// <summary>
    /// Ends with Open rather than with Active, so the page is no longer blocked while the drawer
    /// slides out.
    /// </summary>
    public override bool Modal => Open;

    /// <summary>The place where the manager is.</summary>
    public MenuTile? Lit
    {
        set
        {
            // Visits every tile, so the one lit before goes dark. Null matches no tile and clears
            // them all.
            foreach (var tile in Tiles) tile.Lit = tile == value;
        }
    }

    public void SlideIn()
    {
        // Only a hidden menu starts from outside. One that is still sliding out turns round where
        // it is instead of jumping.
        if (!Active) drawer.Offset = new(-DrawerWidth, 0);
        (Open, Active, Untouchable) = (true, true, false);
        drawer.MoveTo(default, Slide);
        Shade(1);
    }

    public void SlideOut()
    {
        (Open, Untouchable) = (false, true);
        Shade(0);
        // Reads Open when the slide ends instead of setting false: if the menu was opened again in
        // the meantime, it must stay active.
        drawer.MoveTo(new(-DrawerWidth, 0), Slide).Then(() => Active = Open);
    }

    /// <summary>
    /// Starts from the current shade, so closing a menu that is only .4 dark fades from .4 and not
    /// from 1.
    /// </summary>
    void Shade(float to) => this.Change(nameof(shade), shade, to, Slide, value =>
    {
        shade = value;
        Invalidate();
    });

    /// <summary>
    /// Covers the page at up to .7 of the full colour; a shade of .5 gives .35.
    /// </summary>
    protected override void Draw(SKCanvas canvas) => canvas.Box(Box, 0, Palette.Night.Faint(.7f * shade));

    protected override Node Build()
    {
        drawer.Add(new Row
        {
            Gap = Space.Medium,
            Children = [Crest, new Column { Grow = 1, Gap = 2, Children = [Club, Manager, Networth] }, Messages],
        });
        drawer.Add(Section("TeamInfo", "Club", Fixtures, Stadium, SquadUpdate, TeamRecords, PlayerStats, YouthScout));
        drawer.Add(Section("Upgrade", "Get better", Training, Gym, PersonalCoach, EliteAcademy));
        drawer.Add(Section("Engage", "Compete", T20Challenge, U20));
        drawer.Add(new Row
        {
            Gap = Space.Small,
            Children = [Section("Alliance", "Friends", Alliance), Section("Recruit", "Market", Auction)],
        });
        drawer.Add(Corvalant);
        drawer.Add(new Spacer());
        drawer.Add(PlayNow);
        return drawer;
    }

    /// <summary>
    /// A section with a single tile grows, so that two of them share a row, as Alliance and Auction
    /// do. It also gets one column instead of two, which lets its tile fill the width.
    /// </summary>
    static Column Section(string name, string title, params MenuTile[] tiles) => new()
    {
        Name = name,
        Grow = tiles.Length == 1 ? 1 : 0,
        Gap = Space.Tiny,
        Children = [new Label(title, Letter.Label), new Grid { Columns = Math.Min(2, tiles.Length), Gap = Space.Small, Children = tiles }],
    };

    protected override bool OnTap(SKPoint at)
    {
        Left?.Invoke();
        return true;
    }

    sealed class Drawer : Column
    {
        public Drawer()
        {
            (Gap, Padding) = (Space.Medium, new Inset(Space.Edge, Space.Medium + 4, Space.Edge, Space.Large));
            (Kept, Bleed, Solid) = (true, 60, true);
        }

        protected override void Draw(SKCanvas canvas)
        {
            // Begins 40 to the left of the drawer, so that the rounded corners and the outline on
            // that side fall outside its edge.
            var r = new SKRect(-40, 0, W, H);
            canvas.Shadow(r, Space.LargeCorner, Palette.Night, 50);
            canvas.Box(r, Space.LargeCorner, Fill.Down(Palette.PanelTop, Palette.PanelLow, Palette.Ground));
            canvas.Outline(r, Space.LargeCorner, Fill.Down(SKColors.White.Faint(.35f), SKColors.White.Faint(.08f)));
        }
    }
}

/// <summary>What the whole club is worth.</summary>
public sealed class WorthButton : Pressable
{
    public WorthButton() => TouchReach = Space.Medium;

    /// <summary>
    /// Fits the button again only when the text differs, so the same amount can be assigned
    /// repeatedly without a new layout.
    /// </summary>
    public string Text { get; set { if (field != value) { field = value; Refit(); } } } = "";

    protected override SKSize Measure(float available) => new(available, 36);

    protected override void Draw(SKCanvas canvas)
    {
        // Everything after the word is placed from its measured width. If that is 60, the currency
        // is at 84, the amount starts at 104, and the arrow is at 116 plus the width of the
        // amount.
        float width = Texts.Width("Worth", Letter.Label);
        canvas.Text("Worth", 0, H / 2, Letter.Label);
        Amount.Paint(canvas, Currency.Money, width + 24, H / 2, 28);
        canvas.Text(Text, width + 44, H / 2, Letter.SmallFigure.In(Hovered ? Palette.Lime : Palette.Text));
        canvas.Icon(Icon.ChevronRight, width + 56 + Texts.Width(Text, Letter.SmallFigure), H / 2, 26, Palette.Quiet);
    }
}
