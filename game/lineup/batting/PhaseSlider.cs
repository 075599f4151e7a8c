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
    } = Shirts.Of(0).Appearance();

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

    /// <param name="delay">The number of seconds until the ball is hit. If negative, the ball is shown where it lands,
    /// without an animation.</param>
    public void Show(int level, float delay = -1)
    {
        Value = level;
        if (delay < 0)
            shownLevel = Value;
        else
            Hit(Value, delay);
    }

    /// <summary>Whether a press hits the batsman or the name of the level, rather than the ball's track.</summary>
    bool IsBatsman(SKPoint at) => at.X < PositionOf(Minimum) - BallSize / 2 || NameBox.Grown(Space.Tiny).Contains(at);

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
            now =>
            {
                shownLevel = now;
                Invalidate();
            },
            delay: delay
        );

    protected override FocusOutline? FocusOutline => null;

    protected override void Draw(SKCanvas canvas)
    {
        var color = IsAuto ? Palette.Muted : ColorOf(shownLevel);
        float ground = H * .66f;
        float from = BatsmanX + 20;
        float to = PositionOf(shownLevel);
        if (IsAuto)
            DrawAllPaths(canvas, from, ground);
        else
            DrawPath(canvas, color, new(from, ground - 14), new(to, ground), 14 + shownLevel * 13);
        GroundFigures.DrawBatsman(
            canvas,
            BatsmanX,
            ground + 12,
            BatsmanSize,
            Appearance,
            facing: 115,
            swing: IsAuto ? null : .28f + shownLevel * .16f
        );
        DrawName(canvas, color);
        if (IsAuto)
            return;
        canvas.BlurredOval(to + 3, ground + BallSize * .42f, BallSize * .5f, 7, Palette.Night.Opacity(.55f), 3);
        if (ShowsFocus || IsPressed || IsHovered)
            canvas.Disc(
                to,
                ground,
                BallSize / 2 + (IsPressed ? 12 : 8),
                SKColors.White.Opacity(ShowsFocus ? .8f : .35f)
            );
        Equipment.DrawBall(canvas, to, ground, IsPressed ? BallSize + 5 : BallSize);
    }

    static SKColor ColorOf(float level)
    {
        int below = Math.Clamp((int)level, 0, AggressionStyles.All.Count - 1);
        int above = Math.Min(below + 1, AggressionStyles.All.Count - 1);
        return AggressionStyles.All[below].Color.Mix(AggressionStyles.All[above].Color, level - below);
    }

    static void DrawPath(SKCanvas canvas, SKColor color, SKPoint from, SKPoint to, float height)
    {
        if (to.X - from.X < 6)
            return;
        canvas.Line(from.X, to.Y + 13, to.X, to.Y + 15, Palette.Night.Opacity(.25f), 6);
        float x = (from.X + to.X) / 2;
        float top = Math.Min(from.Y, to.Y) - height * 1.7f;
        using var builder = new SKPathBuilder();
        builder.MoveTo(from);
        builder.QuadTo(x, top, to.X, to.Y - BallSize * .4f);
        builder.LineTo(to.X, to.Y + BallSize * .3f);
        builder.QuadTo(x, top + BallSize * .7f, from.X, from.Y);
        using var path = builder.Detach();
        canvas.Shape(path, Fill.Horizontal(color.Lighter(.5f).Opacity(.25f), color.Lighter(.1f), color));
        using var edge = new SKPathBuilder();
        edge.MoveTo(from);
        edge.QuadTo(x, top, to.X, to.Y - BallSize * .4f);
        using var line = edge.Detach();
        canvas.Shape(line, SKColors.White.Opacity(.85f), 2.5f);
    }

    /// <summary>Draws faint paths to all levels, for a phase in which the batsmen decide for themselves.</summary>
    void DrawAllPaths(SKCanvas canvas, float from, float ground)
    {
        for (int level = 0; level < AggressionStyles.All.Count; level++)
        {
            var to = new SKPoint(PositionOf(level), ground);
            for (float part = .08f; part <= 1; part += .11f)
            {
                float y = ground - 14 * (1 - part) - 4 * part * (1 - part) * (12 + level * 11);
                canvas.Disc(
                    from + (to.X - from) * part,
                    y,
                    2 + 2.2f * part,
                    AggressionStyles.All[level].Color.Lighter(.35f).Opacity(.95f)
                );
            }
        }
    }

    (string Name, Icon Icon, SKColor) LevelStyle => AggressionStyles.Of(IsAuto ? -1 : (int)Value);

    (string Text, TextStyle Style) NameText => Texts.Fit(LevelStyle.Name, TextStyles.Label.In(SKColors.White), 150);

    SKRect NameBox => SKRect.Create(BatsmanX - 30, 6, Texts.Width(NameText.Text, NameText.Style) + 42, NameHeight);

    void DrawName(SKCanvas canvas, SKColor color)
    {
        var box = NameBox;
        canvas.Box(box, NameHeight / 2, Palette.Night.Opacity(.62f));
        canvas.Icon(LevelStyle.Icon, box.Left + 17, box.MidY, 20, color.Lighter(.25f));
        canvas.Text(NameText.Text, box.Left + 31, box.MidY, NameText.Style);
    }
}
