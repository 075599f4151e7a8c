namespace Vantrel.Game;

/// <summary>
/// Sets how aggressively the side bats in one phase of its innings. The slider looks like a shot: the manager drags the
/// ball to where it should land, or presses the batsman to select the next level.
/// </summary>
public sealed class PhaseSlider : Slider
{
    /// <summary>The distance between the edges and the ball's first and last positions.</summary>
    public const float TrackInset = 30;

    const float BallSize = 36;
    const float BatsmanSize = 76;
    const float BatsmanX = 38;
    const float PathStart = BatsmanX + 20;
    const float FlightSeconds = .3f;
    const float NameHeight = 28;

    float shownLevel;

    public PhaseSlider()
    {
        Step = 1;
        HandleInset = TrackInset;
        Bleed = 110;
        IsCached = true;
        Changed += level =>
        {
            Hit(level);
            LevelChosen?.Invoke((int)level);
        };
    }

    public PlayerAppearance Appearance
    {
        get;
        set
        {
            field = value;
            Invalidate();
        }
    } = Shirts.Of(0).CreateAppearance();

    /// <summary>
    /// The x-coordinate at which the ball's track starts. The batsman stands to the left of this point.
    /// </summary>
    public float BallStart
    {
        set => TrackLeft = value;
    }

    public Action<int>? LevelChosen { get; set; }

    /// <summary>Whether the batsmen decide for themselves, depending on the runs that they still need.</summary>
    public bool IsAuto
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                Enabled = !value;
                Invalidate();
            }
        }
    }

    /// <param name="delay">The number of seconds until the ball is hit.</param>
    public void Show(int level, float delay)
    {
        Value = level;
        Hit(Value, delay);
    }

    /// <summary>Whether a press hits the batsman or the name of the level, rather than the ball's track.</summary>
    bool IsBatsman(SKPoint at) => at.X < GetPosition(Minimum) - BallSize / 2 || NameBox.Grown(Space.Tiny).Contains(at);

    protected override bool OnTap(SKPoint at)
    {
        if (!Enabled || !IsBatsman(at))
            return base.OnTap(at);
        MovingValue = Value < Maximum ? Value + Step : Minimum;
        ChangeCompleted?.Invoke();
        return true;
    }

    void Hit(float level, float delay = 0) =>
        this.Animate(
            "Ball",
            shownLevel,
            level,
            FlightSeconds,
            currentLevel =>
            {
                shownLevel = currentLevel;
                Invalidate();
            },
            delay: delay
        );

    protected override FocusOutline? FocusOutline => null;

    float GroundY => H * .66f;

    protected override void Draw(SKCanvas canvas)
    {
        if (IsAuto)
        {
            DrawAllPaths(canvas);
            DrawBatsman(canvas, swing: null);
            DrawName(canvas, Palette.Muted);
            return;
        }
        var color = GetColor(shownLevel);
        float ballX = GetPosition(shownLevel);
        DrawPath(canvas, color, new(PathStart, GroundY - 14), new(ballX, GroundY), height: 14 + shownLevel * 13);
        DrawBatsman(canvas, swing: .28f + shownLevel * .16f);
        DrawName(canvas, color);
        DrawBall(canvas, ballX);
    }

    void DrawBatsman(SKCanvas canvas, float? swing) =>
        GroundFigures.DrawBatsman(canvas, BatsmanX, GroundY + 12, BatsmanSize, Appearance, facing: 115, swing: swing);

    void DrawBall(SKCanvas canvas, float x)
    {
        float y = GroundY;
        canvas.DrawBlurredOval(x + 3, y + BallSize * .42f, BallSize * .5f, 7, Palette.Night.WithOpacity(.55f), blur: 3);
        if (ShowsFocus || IsPressed || IsHovered)
        {
            float radius = BallSize / 2 + (IsPressed ? 12 : 8);
            canvas.DrawDisc(x, y, radius, SKColors.White.WithOpacity(ShowsFocus ? .8f : .35f));
        }
        Equipment.DrawBall(canvas, x, y, IsPressed ? BallSize + 5 : BallSize);
    }

    static SKColor GetColor(float level)
    {
        int lowerLevel = Math.Clamp((int)level, 0, AggressionStyles.All.Count - 1);
        int upperLevel = Math.Min(lowerLevel + 1, AggressionStyles.All.Count - 1);
        var lowerColor = AggressionStyles.All[lowerLevel].Color;
        return lowerColor.Mix(AggressionStyles.All[upperLevel].Color, level - lowerLevel);
    }

    /// <summary>
    /// Draws the path of the ball through the air: its shadow on the ground, and an arc with a white edge that becomes
    /// wider towards the ball.
    /// </summary>
    static void DrawPath(SKCanvas canvas, SKColor color, SKPoint start, SKPoint end, float height)
    {
        const float MinLength = 6;
        if (end.X - start.X < MinLength)
            return;
        canvas.DrawLine(start.X, end.Y + 13, end.X, end.Y + 15, Palette.Night.WithOpacity(.25f), 6);

        // the two curves of the arc bend towards these points
        var upperBend = new SKPoint((start.X + end.X) / 2, Math.Min(start.Y, end.Y) - height * 1.7f);
        var lowerBend = new SKPoint(upperBend.X, upperBend.Y + BallSize * .7f);
        var upperEnd = new SKPoint(end.X, end.Y - BallSize * .4f);
        var lowerEnd = new SKPoint(end.X, end.Y + BallSize * .3f);
        using var arcBuilder = new SKPathBuilder();
        arcBuilder.MoveTo(start);
        arcBuilder.QuadTo(upperBend, upperEnd);
        arcBuilder.LineTo(lowerEnd);
        arcBuilder.QuadTo(lowerBend, start);
        using var arc = arcBuilder.Detach();
        canvas.DrawShape(arc, Fill.Horizontal(color.Lighten(.5f).WithOpacity(.25f), color.Lighten(.1f), color));

        using var edgeBuilder = new SKPathBuilder();
        edgeBuilder.MoveTo(start);
        edgeBuilder.QuadTo(upperBend, upperEnd);
        using var edge = edgeBuilder.Detach();
        canvas.DrawShape(edge, SKColors.White.WithOpacity(.85f), stroke: 2.5f);
    }

    /// <summary>Draws dotted paths to all levels, for a phase in which the batsmen decide for themselves.</summary>
    void DrawAllPaths(SKCanvas canvas)
    {
        // how far along the path the first dot is, and the distance between dots
        const float FirstDot = .08f;
        const float DotDistance = .11f;
        for (int level = 0; level < AggressionStyles.All.Count; level++)
        {
            var color = AggressionStyles.All[level].Color.Lighten(.35f).WithOpacity(.95f);
            float length = GetPosition(level) - PathStart;
            float height = 12 + level * 11;
            for (float part = FirstDot; part <= 1; part += DotDistance)
            {
                float x = PathStart + length * part;
                float y = GroundY - 14 * (1 - part) - 4 * part * (1 - part) * height;
                canvas.DrawDisc(x, y, 2 + 2.2f * part, color);
            }
        }
    }

    (string Name, Icon Icon, SKColor) LevelStyle => AggressionStyles.GetStyle(IsAuto ? Aggression.NotSet : (int)Value);

    (string Text, TextStyle Style) NameText =>
        Texts.Fit(LevelStyle.Name, TextStyles.Label.WithColor(SKColors.White), 150);

    SKRect NameBox =>
        SKRect.Create(BatsmanX - 30, 6, Texts.MeasureWidth(NameText.Text, NameText.Style) + 42, NameHeight);

    void DrawName(SKCanvas canvas, SKColor color)
    {
        var box = NameBox;
        canvas.DrawBox(box, NameHeight / 2, Palette.Night.WithOpacity(.62f));
        canvas.DrawIcon(LevelStyle.Icon, box.Left + 17, box.MidY, 20, color.Lighten(.25f));
        canvas.DrawText(NameText.Text, box.Left + 31, box.MidY, NameText.Style);
    }
}
