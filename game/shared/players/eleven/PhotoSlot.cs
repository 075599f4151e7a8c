namespace Vantrel.Game;

/// <summary>
/// A place in the team photo, free or taken by a player. Stars and badges show how strong he is, and whether he is
/// captain or keeper.
/// </summary>
public sealed class PhotoSlot : Pressable
{
    const float MinHeight = 162;
    const float PlateHeight = 44;
    const float RunDistance = 200;
    const float RunSeconds = .6f;
    const float Strides = 2.5f;

    /// <summary>
    /// The number of different postures in a stride. The player runs in so quickly that nobody notices how few there
    /// are.
    /// </summary>
    const int Postures = 6;

    Player? player;
    Shirt? shirt;
    float? stride;

    public PhotoSlot()
    {
        IsCached = true;
        Bleed = Space.Medium;
        Add(
            new PhotoDropArea
            {
                Accepts = thing => PlayerDropped != null && thing is BenchPlayer { Player: not null },
                Dropped = thing => PlayerDropped?.Invoke(((BenchPlayer)thing).Player!),
            }
        );
    }

    /// <summary>
    /// Called with a player who has been dragged here from the bench; null if players can't be dropped here.
    /// </summary>
    public Action<Player>? PlayerDropped { get; set; }

    public bool IsCaptain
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
    public bool IsKeeper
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

    public bool IsHighlighted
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

    /// <summary>The text to show below the player's name; null for the player's stars.</summary>
    public string? Caption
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

    /// <summary>Whether the stars include the effect of form and fitness.</summary>
    public bool IncludesForm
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

    public string FreeText { get; init; } = "Free";

    public Player? Player => player;

    float FeetY => H - PlateHeight - 8;

    float Size => FeetY - 4;

    public void Show(Player? player, Shirt shirt)
    {
        // animate only if another player takes the place, not if the current player's data has been updated
        bool isNewPlayer = player != null && player.Id != this.player?.Id && this.shirt != null;
        this.player = player;
        this.shirt = shirt;
        Name = player?.Name ?? "Free";
        Invalidate();
        if (isNewPlayer)
            RunIn();
    }

    /// <summary>Animates the player running in from the bench, below the photo.</summary>
    void RunIn()
    {
        Offset = new(0, RunDistance);
        this.MoveTo(default, RunSeconds, Ease.Linear);
        // each player starts at a different point of the stride, so that they don't run in step
        float ahead = player!.Id % Postures / (float)Postures;
        this.Animate(
            "Stride",
            0,
            Strides,
            RunSeconds,
            now =>
            {
                float? next = now < Strides ? MathF.Floor(now * Postures + ahead) / Postures : null;
                if (next == stride)
                    return;
                stride = next;
                Invalidate();
            },
            Ease.Linear
        );
    }

    protected override SKSize Measure(float available) => new(108, MinHeight);

    protected override void Draw(SKCanvas canvas)
    {
        float x = W / 2;
        if (IsHighlighted)
            canvas.Oval(x, FeetY - 2, 50, 15, Fill.Radial(Palette.Lime, Palette.Lime.Opacity(.15f)));
        else if (IsHovered)
            canvas.Oval(x, FeetY - 2, 48, 14, SKColors.White.Opacity(.35f));
        if (player == null || shirt == null)
        {
            canvas.Disc(x, FeetY - 46, 34, Palette.Night.Opacity(.55f));
            canvas.Circle(x, FeetY - 46, 34, Palette.Lime, 3);
            canvas.Icon(Icon.Plus, x, FeetY - 46, 40, Palette.Lime);
            DrawPlate(canvas, FreeText, "");
            return;
        }
        DrawFigure(canvas, x, player, shirt);
        if (stride != null)
            return;
        var discipline = player.MainDiscipline();
        DrawPlate(
            canvas,
            player.UniqueLastName,
            Caption ?? $"{player.StarsFor(discipline, IncludesForm):0.#}",
            IncludesForm ? FormArrow.TrendOf(player, discipline) : 0
        );
        // the badges are beside the feet, because higher up they would cover the bats
        float beside = Math.Min(Size * .3f, W / 2 - 8);
        if (IsCaptain)
            DrawBadge(canvas, x + beside, FeetY - 18, "C", Palette.Gold);
        if (IsKeeper)
            DrawBadge(canvas, IsCaptain ? x - beside : x + beside, FeetY - 18, "WK", Palette.Violet.Lighter(.25f));
    }

    void DrawFigure(SKCanvas canvas, float x, Player player, Shirt shirt)
    {
        var pose =
            stride is { } phase ? Pose.Stand with { Posture = Posture.Run(phase), Turn = 0 }
            : IsKeeper ? Pose.OfKeeper(player.Id, upright: true)
            : player.Pose(player.MainDiscipline(), upright: true);
        Athlete.Draw(canvas, x, FeetY - (IsPressed ? 3 : 0), Size, player.Appearance(shirt), pose);
    }

    /// <param name="trend">The effect of form and fitness: see <see cref="FormArrow.TrendOf"/>.</param>
    void DrawPlate(SKCanvas canvas, string name, string stars, int trend = 0)
    {
        const float Arrow = 16;
        var r = new SKRect(2, H - PlateHeight, W - 2, H);
        canvas.Box(r, 9, IsHighlighted ? Palette.Lime : Palette.Night.Opacity(.72f));
        var ink = IsHighlighted ? Palette.Ink : Palette.Text;
        var (shown, style) = Texts.Fit(
            name,
            TextStyles.Label.Sized(18).In(ink) with
            {
                Capitals = false,
                Spacing = 0,
            },
            r.Width - 8
        );
        canvas.Text(shown, r.MidX, stars == "" ? r.MidY : r.Top + 13, style, .5f);
        if (stars == "")
            return;
        var figures = TextStyles.SmallFigure.Sized(18).In(IsHighlighted ? Palette.Ink : Palette.Gold);
        float wide = Texts.Width(stars, figures);
        float left = r.MidX - (wide + (trend == 0 ? 0 : Arrow)) / 2;
        float y = r.Bottom - 12;
        canvas.Text(stars, left, y, figures);
        if (trend == 0)
            return;
        var (icon, color) = FormArrow.StyleOf(trend);
        canvas.Icon(icon, left + wide + Arrow / 2, y, Arrow, IsHighlighted ? Palette.Ink : color);
    }

    static void DrawBadge(SKCanvas canvas, float x, float y, string text, SKColor color)
    {
        canvas.Disc(x, y, 17, Palette.Night.Opacity(.7f));
        canvas.Disc(x, y, 15, color);
        canvas.Text(text, x, y, TextStyles.SmallFigure.Sized(text.Length > 1 ? 16 : 21).In(Palette.Ink), .5f);
    }
}
