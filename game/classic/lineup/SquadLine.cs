/*
 * Lays out one squad row as a fixed sequence of parts and refills them whenever Show is called.
 * The constructor builds all parts once, and SquadTable then reuses its rows for other players, so
 * Show has to overwrite everything that depends on the player. The selection is kept in a field
 * that the tick's paint callback reads, while each RoleMark keeps its own state and repaints
 * itself when that changes. The width constants are shared with SquadTable, which builds its
 * header from them.
 */
namespace Vantrel.Game;

/// <summary>
/// A player's row in the squad table: whether he is selected, his stars, form and fitness, and whether he is captain or
/// keeper.
/// </summary>
public sealed class SquadLine : PressableRow
{
    /// <summary>
    /// Leaves room for the tallest parts, the picture and the role marks, which are 42 high.
    /// </summary>
    public const float RowHeight = 44;
    public const float TickWidth = 34;
    public const float FaceWidth = 40;
    public const float FigureWidth = 50;
    public const float RoleWidth = 42;
    public const float ColumnGap = 6;

    static readonly TextStyle noteStyle = TextStyles.TinyNote;

    readonly DrawnNode tick;
    readonly PlayerPicture picture = new() { Width = FaceWidth, Height = 42 };
    readonly Label name = new("", TextStyles.SmallName.WithSize(20));
    readonly Label details = new("", noteStyle);
    readonly IconView trainedIcon = new(Icon.Dumbbell, Palette.Orange, 22);

    /// <summary>The player's stars in each discipline.</summary>
    readonly Label[] stars =
    [
        .. Enum.GetValues<Discipline>()
            .Select(_ => new Label("", TextStyles.SmallFigure) { Width = FigureWidth, Align = .5f }),
    ];
    readonly ConditionView condition = new();
    bool isSelected;

    /// <param name="hasRoles">Whether a captain and a keeper can be chosen.</param>
    public SquadLine(bool hasRoles)
    {
        // Without roles the marks stay in Contents but are inactive, and SquadTable leaves out
        // their two header columns on the same condition.
        Captain.Active = hasRoles;
        Keeper.Active = hasRoles;
        Corner = Space.Tiny;
        Height = RowHeight;
        Gap = ColumnGap;
        Padding = new Inset(6, 0);
        // The callback reads the field each time it paints, so a changed selection appears only
        // once the tick is invalidated.
        tick = new((canvas, area) => CheckBox.Paint(canvas, area.MidX, area.MidY, 13, isSelected))
        {
            Width = 30,
            Height = 30,
        };
        // The picture sits in a pressable area of its own, so that pressing it can do something
        // other than pressing the row.
        PictureButton.Add(picture);
        var texts = new Column
        {
            Grow = 1,
            Gap = -3,
            Children = [name, details],
        };
        // The order has to follow the header columns in SquadTable. The stars come in the order of
        // the Discipline values, whereas the headings there are written out as Bat, Bowl and Keep.
        Contents = [tick, PictureButton, texts, trainedIcon, .. stars, condition, Captain, Keeper];
    }

    /// <summary>The player's picture. Pressing it opens his details.</summary>
    public PressableArea PictureButton { get; } = new() { Name = nameof(PictureButton) };
    public RoleMark Captain { get; } = new("C", Palette.Gold) { Name = nameof(Captain) };
    public RoleMark Keeper { get; } = new("WK", Palette.Violet.Lighten(.3f)) { Name = nameof(Keeper) };

    /// <summary>
    /// Null until Show is called for the first time.
    /// </summary>
    public Player? Player { get; private set; }

    /// <param name="sortValue">The player's value by which the squad is sorted, as text. If empty, his styles and
    /// experience are shown instead.</param>
    public void Show(
        Player player,
        bool isSelected,
        bool isCaptain,
        bool isKeeper,
        bool hasTrained,
        string sortValue = ""
    )
    {
        Player = player;
        // Name is the inherited name of the row itself, while the lower-case name is the visible
        // label.
        Name = player.Name;
        name.Text = player.GetDisplayName();
        trainedIcon.Active = hasTrained;
        picture.Show(player);
        condition.Show(player);
        Captain.IsOn = isCaptain;
        Keeper.IsOn = isKeeper;
        ShowDetails(player, sortValue);
        ShowStars(player);
        ShowSelected(isSelected);
    }

    void ShowDetails(Player player, string sortValue)
    {
        // Both branches set the style as well as the text, because a reused row could otherwise
        // keep the gold of an earlier sort value.
        if (sortValue != "")
        {
            details.Text = sortValue;
            details.Style = noteStyle.WithColor(Palette.Gold);
            return;
        }
        var (battingStyle, _) = player.GetPlayingStyle(Discipline.Batting);
        var (bowlingStyle, _) = player.GetPlayingStyle(Discipline.Bowling);
        details.Text = Format.Facts(battingStyle, bowlingStyle, player.Experience);
        details.Style = noteStyle;
    }

    void ShowStars(Player player)
    {
        var mainDiscipline = player.GetMainDiscipline();
        // Pairs each discipline with its label by position, which works because the labels were
        // created from the same enumeration.
        foreach (var (discipline, label) in Enum.GetValues<Discipline>().Zip(stars))
        {
            var color = discipline == mainDiscipline ? Palette.Gold : Palette.Cream.WithOpacity(.75f);
            // Shows at most one decimal and drops a trailing zero, so 3.46 becomes 3.5 and 4.0
            // becomes 4.
            label.Text = $"{player.StarsFor(discipline):0.#}";
            label.Style = TextStyles.SmallFigure.WithColor(color);
        }
    }

    void ShowSelected(bool isSelected)
    {
        // The parameter hides the field of the same name. The field must be set before the tick is
        // repainted, since the tick reads only the field.
        this.isSelected = isSelected;
        tick.Invalidate();
        // The flag follows the selection here, not the position of the row in the table.
        IsEven = isSelected;
        name.Style = TextStyles
            .SmallName.WithSize(20)
            .WithColor(isSelected ? Palette.Text : Palette.Cream.WithOpacity(.7f));
        float alpha = isSelected ? 1 : .6f;
        picture.Alpha = alpha;
        condition.Alpha = alpha;
    }
}

/// <summary>
/// Marks a player as captain or keeper. Pressing the mark gives him the role. Disabled and invisible if he can't have
/// the role.
/// </summary>
public sealed class RoleMark(string text, SKColor color) : Pressable
{
    public bool IsOn
    {
        get;
        set
        {
            // Repaints only on a real change, so SquadLine.Show can assign the same value on each
            // refresh without causing a redraw.
            if (field != value)
            {
                field = value;
                Invalidate();
            }
        }
    }

    protected override SKSize Measure(float available) => new(SquadLine.RoleWidth, SquadLine.RoleWidth);

    protected override FocusOutline? FocusOutline => new(Bounds, H / 2);

    protected override void Draw(SKCanvas canvas)
    {
        // Being disabled outranks IsOn: nothing is drawn even if the role is set.
        if (!Enabled)
            return;
        float x = W / 2;
        float y = H / 2;
        if (IsOn)
            canvas.DrawDisc(x, y, 17, color);
        else
            canvas.DrawRing(x, y, 15, Palette.Cream.WithOpacity(IsHovered ? .8f : .3f), 2);
        // A mark that is neither on nor hovered is just a faint ring without its letters.
        if (IsOn || IsHovered)
        {
            // Two letters get a smaller size to fit the same circle: "WK" is drawn at 17 and "C"
            // at 21.
            float textSize = text.Length > 1 ? 17 : 21;
            var style = TextStyles.SmallFigure.WithSize(textSize).WithColor(IsOn ? Palette.Ink : Palette.Cream);
            canvas.DrawText(text, x, y, style, .5f);
        }
    }
}
