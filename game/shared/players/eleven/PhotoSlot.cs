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

    /// <summary>The number of strides that the player has taken while running in; null when he has arrived.</summary>
    float? stride;

    public PhotoSlot()
    {
        IsCached = true;
        Bleed = Space.Medium;
        Add(
            new PhotoDropArea
            {
                Accepts = item => PlayerDropped != null && item is BenchPlayer { Player: not null },
                Dropped = item => PlayerDropped?.Invoke(((BenchPlayer)item).Player!),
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

    float PlayerHeight => FeetY - 4;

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
        // a fraction of a posture, so that the players don't all change their postures at the same moment
        float start = player!.Id % Postures / (float)Postures;
        this.Animate("Stride", 0, Strides, RunSeconds, ShowStride, Ease.Linear);

        void ShowStride(float value)
        {
            bool hasArrived = value >= Strides;
            float? newStride = hasArrived ? null : MathF.Floor(value * Postures + start) / Postures;
            if (newStride == stride)
                return;
            stride = newStride;
            Invalidate();
        }
    }

    protected override SKSize Measure(float available) => new(108, MinHeight);

    protected override void Draw(SKCanvas canvas)
    {
        if (IsHighlighted)
            canvas.DrawOval(W / 2, FeetY - 2, 50, 15, Fill.Radial(Palette.Lime, Palette.Lime.WithOpacity(.15f)));
        else if (IsHovered)
            canvas.DrawOval(W / 2, FeetY - 2, 48, 14, SKColors.White.WithOpacity(.35f));

        if (player == null || shirt == null)
        {
            DrawFreePlace(canvas);
            return;
        }
        float feetY = FeetY - (IsPressed ? 3 : 0);
        Athlete.Draw(canvas, W / 2, feetY, PlayerHeight, player.GetAppearance(shirt), GetPose(player));
        bool hasArrived = stride == null;
        if (hasArrived)
        {
            DrawPlayerPlate(canvas, player);
            DrawBadges(canvas);
        }
    }

    /// <summary>Draws a plus sign where a player can be added.</summary>
    void DrawFreePlace(SKCanvas canvas)
    {
        const float Radius = 34;
        float x = W / 2;
        float y = FeetY - 46;
        canvas.DrawDisc(x, y, Radius, Palette.Night.WithOpacity(.55f));
        canvas.DrawRing(x, y, Radius, Palette.Lime, 3);
        canvas.DrawIcon(Icon.Plus, x, y, 40, Palette.Lime);
        DrawPlate(canvas, FreeText, "");
    }

    Pose GetPose(Player player)
    {
        if (stride != null)
            return Pose.Stand with { Posture = Posture.Run(stride.Value), Turn = 0 };
        return IsKeeper
            ? Pose.OfKeeper(player.Id, upright: true)
            : player.Pose(player.GetMainDiscipline(), upright: true);
    }

    void DrawPlayerPlate(SKCanvas canvas, Player player)
    {
        var discipline = player.GetMainDiscipline();
        string caption = Caption ?? $"{player.StarsFor(discipline, IncludesForm):0.#}";
        int trend = IncludesForm ? FormArrow.TrendOf(player, discipline) : 0;
        DrawPlate(canvas, player.UniqueLastName, caption, trend);
    }

    /// <summary>Draws the plate below the player's feet, with his name and a caption.</summary>
    /// <param name="trend">The effect of form and fitness: see <see cref="FormArrow.TrendOf"/>.</param>
    void DrawPlate(SKCanvas canvas, string name, string caption, int trend = 0)
    {
        var r = new SKRect(2, H - PlateHeight, W - 2, H);
        canvas.DrawBox(r, 9, IsHighlighted ? Palette.Lime : Palette.Night.WithOpacity(.72f));

        var nameStyle = TextStyles.TinyLabel.WithColor(IsHighlighted ? Palette.Ink : Palette.Text) with
        {
            Capitals = false,
            Spacing = 0,
        };
        var (fittingName, style) = Texts.Fit(name, nameStyle, r.Width - 8);
        canvas.DrawText(fittingName, r.MidX, caption == "" ? r.MidY : r.Top + 13, style, .5f);
        if (caption != "")
            DrawCaption(canvas, r.MidX, r.Bottom - 12, caption, trend);
    }

    void DrawCaption(SKCanvas canvas, float x, float y, string caption, int trend)
    {
        const float ArrowSize = 16;
        var style = TextStyles.SmallFigure.WithSize(18).WithColor(IsHighlighted ? Palette.Ink : Palette.Gold);
        float textWidth = Texts.MeasureWidth(caption, style);
        float totalWidth = trend == 0 ? textWidth : textWidth + ArrowSize;
        float left = x - totalWidth / 2;
        canvas.DrawText(caption, left, y, style);
        if (trend == 0)
            return;
        var (icon, color) = FormArrow.StyleOf(trend);
        canvas.DrawIcon(icon, left + textWidth + ArrowSize / 2, y, ArrowSize, IsHighlighted ? Palette.Ink : color);
    }

    void DrawBadges(SKCanvas canvas)
    {
        // the badges are beside the feet, because higher up they would cover the bats
        float y = FeetY - 18;
        float distance = Math.Min(PlayerHeight * .3f, W / 2 - 8);
        float left = W / 2 - distance;
        float right = W / 2 + distance;
        if (IsCaptain)
            DrawBadge(canvas, right, y, "C", Palette.Gold);
        if (IsKeeper)
            DrawBadge(canvas, IsCaptain ? left : right, y, "WK", Palette.Violet.Lighten(.25f));
    }

    static void DrawBadge(SKCanvas canvas, float x, float y, string text, SKColor color)
    {
        var style = TextStyles.SmallFigure.WithSize(text.Length > 1 ? 16 : 21).WithColor(Palette.Ink);
        canvas.DrawDisc(x, y, 17, Palette.Night.WithOpacity(.7f));
        canvas.DrawDisc(x, y, 15, color);
        canvas.DrawText(text, x, y, style, .5f);
    }
}
