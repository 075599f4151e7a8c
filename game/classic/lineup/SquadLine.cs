namespace Vantrel.Game;

/// <summary>
/// A player's row in the squad table: whether he is selected, his stars, form and fitness, and whether he is captain or
/// keeper.
/// </summary>
public sealed class SquadLine : PressableRow
{
    public const float RowHeight = 44;
    public const float TickWidth = 34;
    public const float FaceWidth = 40;
    public const float FigureWidth = 50;
    public const float RoleWidth = 42;
    public const float ColumnGap = 6;

    static readonly TextStyle noteStyle = TextStyles.SmallNote.Sized(15);

    readonly DrawnNode tick;
    readonly PlayerPicture picture = new() { Width = FaceWidth, Height = 42 };
    readonly Label name = new("", TextStyles.SmallName.Sized(20));
    readonly Label details = new("", noteStyle);
    readonly IconView trainedIcon = new(Icon.Dumbbell, Palette.Orange, 22);
    readonly Label[] stars =
    [
        .. Enumerable
            .Range(0, 3)
            .Select(_ => new Label("", TextStyles.SmallFigure) { Width = FigureWidth, Align = .5f }),
    ];
    readonly ConditionView condition = new();
    bool isSelected;

    /// <param name="hasRoles">Whether a captain and a keeper can be chosen.</param>
    public SquadLine(bool hasRoles)
    {
        Captain.Active = hasRoles;
        Keeper.Active = hasRoles;
        Corner = Space.Tiny;
        Height = RowHeight;
        Gap = ColumnGap;
        Padding = new Inset(6, 0);
        tick = new((canvas, r) => CheckBox.Paint(canvas, r.MidX, r.MidY, 13, isSelected)) { Width = 30, Height = 30 };
        PictureButton.Add(picture);
        Contents =
        [
            tick,
            PictureButton,
            new Column
            {
                Grow = 1,
                Gap = -3,
                Children = [name, details],
            },
            trainedIcon,
            .. stars,
            condition,
            Captain,
            Keeper,
        ];
    }

    /// <summary>The player's picture. Pressing it opens his details.</summary>
    public PressableArea PictureButton { get; } = new() { Name = nameof(PictureButton) };
    public RoleMark Captain { get; } = new("C", Palette.Gold) { Name = nameof(Captain) };
    public RoleMark Keeper { get; } = new("WK", Palette.Violet.Lighter(.3f)) { Name = nameof(Keeper) };

    public Player? Player { get; private set; }

    /// <param name="measure">The player's value by which the squad is sorted, as text. If empty, his styles and
    /// experience are shown instead.</param>
    public void Show(
        Player player,
        bool isSelected,
        bool isCaptain,
        bool isKeeper,
        bool hasTrained,
        string measure = ""
    )
    {
        Player = player;
        Name = player.Name;
        name.Text = player.GetDisplayName();
        trainedIcon.Active = hasTrained;
        picture.Show(player);
        string[] facts =
        [
            player.PlayingStyle(Discipline.Batting).Text,
            player.PlayingStyle(Discipline.Bowling).Text,
            player.Experience,
        ];
        if (measure == "")
        {
            details.Text = Format.Facts(facts);
            details.Style = noteStyle;
        }
        else
        {
            details.Text = measure;
            details.Style = noteStyle.In(Palette.Gold);
        }
        this.isSelected = isSelected;
        tick.Invalidate();
        IsEven = isSelected;
        Captain.IsOn = isCaptain;
        Keeper.IsOn = isKeeper;
        var best = player.MainDiscipline();
        foreach (var (discipline, label) in Enum.GetValues<Discipline>().Zip(stars))
        {
            label.Text = $"{player.StarsFor(discipline):0.#}";
            label.Style = TextStyles.SmallFigure.In(discipline == best ? Palette.Gold : Palette.Cream.Opacity(.75f));
        }
        name.Style = TextStyles.SmallName.Sized(20).In(isSelected ? Palette.Text : Palette.Cream.Opacity(.7f));
        condition.Show(player);
        picture.Alpha = condition.Alpha = isSelected ? 1 : .6f;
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
            if (field != value)
            {
                field = value;
                Invalidate();
            }
        }
    }

    protected override SKSize Measure(float available) => new(SquadLine.RoleWidth, SquadLine.RoleWidth);

    protected override FocusOutline? FocusOutline => new(Box, H / 2);

    protected override void Draw(SKCanvas canvas)
    {
        if (!Enabled)
            return;
        float x = W / 2;
        float y = H / 2;
        if (IsOn)
            canvas.Disc(x, y, 17, color);
        else
            canvas.Circle(x, y, 15, Palette.Cream.Opacity(IsHovered ? .8f : .3f), 2);
        if (IsOn || IsHovered)
            canvas.Text(
                text,
                x,
                y,
                TextStyles.SmallFigure.Sized(text.Length > 1 ? 17 : 21).In(IsOn ? Palette.Ink : Palette.Cream),
                .5f
            );
    }
}
