namespace Vantrel.Game;

/// <summary>A player's row in the squad table: whether he is selected, his stars, form and fitness, and whether he is captain or keeper.</summary>
public sealed class SquadLine : TouchRow
{
    public const float High = 44, Tick = 34, Face = 40, Figure = 50, Role = 42, Apart = 6;

    static readonly TextStyle note = Letter.SmallNote.Sized(15);

    readonly Drawn tick;
    readonly PlayerPicture picture = new() { Width = Face, Height = 42 };
    readonly Label name = new("", Letter.SmallName.Sized(20)), ways = new("", note);
    readonly Symbol trained = new(Icon.Dumbbell, Palette.Orange, 22);
    readonly Label[] stars = [.. Enumerable.Range(0, 3).Select(_ => new Label("", Letter.SmallFigure) { Width = Figure, Align = .5f })];
    readonly ConditionView condition = new();
    bool plays;

    /// <param name="hasRoles">Whether a captain and a keeper can be chosen.</param>
    public SquadLine(bool hasRoles)
    {
        (Captain.Active, Keeper.Active) = (hasRoles, hasRoles);
        (Corner, Height, Gap, Padding) = (Space.Tiny, High, Apart, new Inset(6, 0));
        tick = new((canvas, r) => TickBox.Paint(canvas, r.MidX, r.MidY, 13, plays)) { Width = 30, Height = 30 };
        About.Add(picture);
        Parts = [tick, About, new Column { Grow = 1, Gap = -3, Children = [name, ways] }, trained, .. stars, condition, Captain, Keeper];
    }

    /// <summary>The player's picture, which opens his details.</summary>
    public Touchable About { get; } = new() { Name = nameof(About) };
    public RoleMark Captain { get; } = new("C", Palette.Gold) { Name = nameof(Captain) };
    public RoleMark Keeper { get; } = new("WK", Palette.Violet.Lighter(.3f)) { Name = nameof(Keeper) };

    public Player? Player { get; private set; }

    /// <param name="measure">The figure by which the squad is sorted, shown in place of the player's styles and experience. Empty to show those.</param>
    public void Show(Player player, bool plays, bool leads, bool keeps, bool hasTrained, string measure = "")
    {
        (Player, Name, name.Text, trained.Active) = (player, player.Name, player.GetDisplayName(), hasTrained);
        picture.Show(player);
        string[] facts = [player.StyleLook(Craft.Batting).Text, player.StyleLook(Craft.Bowling).Text, player.Experience];
        (ways.Text, ways.Style) = measure == "" ? (Format.Facts(facts), note) : (measure, note.In(Palette.Gold));
        this.plays = plays;
        tick.Invalidate();
        (Even, Captain.On, Keeper.On) = (plays, leads, keeps);
        var best = player.MainCraft();
        foreach (var (craft, label) in Enum.GetValues<Craft>().Zip(stars))
        {
            label.Text = $"{player.StarsFor(craft):0.#}";
            label.Style = Letter.SmallFigure.In(craft == best ? Palette.Gold : Palette.Cream.Faint(.75f));
        }
        name.Style = Letter.SmallName.Sized(20).In(plays ? Palette.Text : Palette.Cream.Faint(.7f));
        condition.Show(player);
        picture.Alpha = condition.Alpha = plays ? 1 : .6f;
    }
}

/// <summary>Marks a player as captain or keeper, or makes him so when pressed. Invisible while disabled, as for players who can't have the role.</summary>
public sealed class RoleMark(string text, SKColor color) : Pressable
{
    public bool On { get; set { if (field != value) { field = value; Invalidate(); } } }

    protected override SKSize Measure(float available) => new(SquadLine.Role, SquadLine.Role);

    protected override Rim? Rim => new(Box, H / 2);

    protected override void Draw(SKCanvas canvas)
    {
        if (!Enabled) return;
        float x = W / 2, y = H / 2;
        if (On) canvas.Disc(x, y, 17, color);
        else canvas.Circle(x, y, 15, Palette.Cream.Faint(Hovered ? .8f : .3f), 2);
        if (On || Hovered) canvas.Text(text, x, y, Letter.SmallFigure.Sized(text.Length > 1 ? 17 : 21).In(On ? Palette.Ink : Palette.Cream), .5f);
    }
}
