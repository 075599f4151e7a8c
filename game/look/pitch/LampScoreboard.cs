namespace Vantrel.Look;

/// <summary>
/// The ground's scoreboard, made up of lamps. It shows the score, the runs still needed, the balls of the over, and who
/// is batting and bowling.
/// </summary>
public sealed class LampScoreboard : Node
{
    public const float BoardWidth = 590;
    public const float BoardHeight = 244;
    const float Frame = 12;
    const float Lamp = 19;
    const float OverRowHeight = 52;
    const float PeopleRowHeight = 38;

    static readonly SKColor off = Rgb.Of(0x050A20);
    static readonly Fill grid = Grid();

    readonly List<(string Text, SKColor Color)> balls = [];
    (string Text, SKColor Color)? announcement;
    float pop = 1;
    float announcementTime;

    public LampScoreboard()
    {
        Width = BoardWidth;
        Height = BoardHeight;
        IsCached = true;
        Bleed = 70;
    }

    /// <summary>The index of the batting side's crest.</summary>
    public int Crest
    {
        get;
        set
        {
            field = value;
            Invalidate();
        }
    }

    /// <summary>The batting side's short name.</summary>
    public string TeamName
    {
        get;
        set
        {
            field = value;
            Invalidate();
        }
    } = "";
    public string Score
    {
        get;
        set
        {
            field = value;
            Invalidate();
        }
    } = "";

    public int RunsNeeded
    {
        get;
        set
        {
            field = value;
            Invalidate();
        }
    }
    public int BallsLeft
    {
        get;
        set
        {
            field = value;
            Invalidate();
        }
    }

    /// <summary>The number of lamps for the balls of the over.</summary>
    public int LampCount
    {
        get;
        set
        {
            field = value;
            Invalidate();
        }
    } = 6;

    /// <summary>The overs and balls bowled in the innings, such as "19.1".</summary>
    public string Overs
    {
        get;
        set
        {
            field = value;
            Invalidate();
        }
    } = "";

    /// <summary>The batter on strike, the other batter and the bowler, each with his name and statistics.</summary>
    public (string Striker, string Partner, string Bowler) People
    {
        get;
        set
        {
            field = value;
            Invalidate();
        }
    } = ("", "", "");

    /// <summary>Lights the lamp for the next ball of the over.</summary>
    public void AddBall(string text, SKColor color)
    {
        balls.Add((text, color));
        this.Animate(
            "Pop",
            0,
            1,
            .4f,
            value =>
            {
                pop = value;
                Invalidate();
            },
            Ease.Back
        );
    }

    /// <summary>Fills the board with one word for a while.</summary>
    public Tween Announce(string text, SKColor color, float seconds = 1.5f)
    {
        announcement = (text, color);
        return this.Animate(
                "Shout",
                seconds,
                t =>
                {
                    announcementTime = t * seconds;
                    Invalidate();
                },
                Ease.Linear
            )
            .Then(() =>
            {
                announcement = null;
                Invalidate();
            });
    }

    protected override void Draw(SKCanvas canvas)
    {
        foreach (int side in Shapes.Sides)
            canvas.Box(W / 2 + side * 190 - 13, H - 6, 26, 60, 3, Fill.Horizontal(Rgb.Of(0x40559C), Rgb.Of(0x1B2A64)));
        canvas.Shadow(Box, 20, Rgb.Of(0x5D8BFF).Opacity(.55f), 46);
        canvas.Box(Box, 20, Fill.Vertical(Rgb.Of(0x5A71B8), Rgb.Of(0x26377A)));
        canvas.Outline(Box, 20, Fill.Vertical(SKColors.White.Opacity(.6f), SKColors.White.Opacity(.1f)), 2);
        var face = Box.Grown(-Frame);
        canvas.Save();
        canvas.Clip(face, 10);
        canvas.Box(face, 0, off);
        if (announcement is { } shout)
            DrawAnnouncement(canvas, face, shout.Text, shout.Color);
        else
            DrawFigures(canvas, face);
        canvas.Box(face, 0, grid);
        canvas.Restore();
    }

    void DrawAnnouncement(SKCanvas canvas, SKRect r, string text, SKColor color)
    {
        canvas.Box(r, 0, Fill.Radial(color.Darker(.15f), color.Darker(.7f)));
        const float Step = 74;
        for (int i = -2; i < 11; i++)
        {
            float x = r.Left + i * Step + announcementTime * 150 % Step;
            canvas.Shape(
                $"M{x:0} {r.Top:0} L{x + 36:0} {r.MidY:0} L{x:0} {r.Bottom:0} L{x + 26:0} {r.Bottom:0} L{x + 62:0} {r.MidY:0} L{x + 26:0} {r.Top:0} Z",
                color.Opacity(.28f)
            );
        }
        float size = 168 * (1 + .05f * MathF.Sin(announcementTime * 18));
        canvas.Text(
            text,
            r.MidX,
            r.MidY,
            new TextStyle(FontFace.NumbersItalic, size, SKColors.White, 0, true, color.Darker(.75f)),
            .5f
        );
    }

    void DrawFigures(SKCanvas canvas, SKRect r)
    {
        float split = r.Left + 352;
        float feet = r.Bottom - PeopleRowHeight;
        float low = feet - OverRowHeight;
        Look.Crest.Draw(canvas, r.Left + 48, r.Top + 70, 70, Crest);
        var (side, name) = Texts.Fit(TeamName, TextStyles.Label.Sized(21).In(Palette.Muted), split - r.Left - 110);
        canvas.Text(side, r.Left + 94, r.Top + 23, name);
        var (score, style) = Texts.Fit(
            Score,
            new TextStyle(FontFace.Numbers, 98, SKColors.White),
            split - r.Left - 104
        );
        canvas.Text(score, r.Left + 92, r.Top + 84, style);

        canvas.Box(
            new SKRect(split, r.Top, r.Right, low),
            0,
            Fill.Vertical(Palette.LimeDeep.Opacity(.3f), Palette.LimeDeep.Opacity(.08f))
        );
        bool won = RunsNeeded <= 0;
        canvas.Text(won ? "Won" : "Need", split + 20, r.Top + 23, TextStyles.Label.Sized(21).In(Palette.LimeLight));
        string needed = won ? "✓" : RunsNeeded.ToString();
        if (won)
            canvas.Icon(Icon.Trophy, (split + r.Right) / 2, r.Top + 82, 84, Palette.Gold);
        else
        {
            var (_, big) = Texts.Fit(
                needed,
                new TextStyle(FontFace.Numbers, needed.Length > 2 ? 82 : 98, Palette.Lime),
                134
            );
            canvas.Text(needed, split + 18, r.Top + 84, big);
            float right = split + 30 + Texts.Width(needed, big);
            canvas.Text("from", right, r.Top + 62, TextStyles.Label.Sized(21).In(Palette.LimeLight));
            canvas.Text(BallsLeft.ToString(), right, r.Top + 97, new TextStyle(FontFace.Numbers, 46, SKColors.White));
        }

        canvas.Box(new SKRect(r.Left, low, r.Right, feet), 0, Rgb.Of(0x0F1C4C));
        for (int i = 0; i < Math.Max(LampCount, balls.Count); i++)
        {
            float x = r.Left + 30 + i * 45;
            float y = (low + feet) / 2;
            canvas.Disc(x, y, Lamp, Palette.Night.Opacity(.9f));
            if (i == balls.Count)
                canvas.Circle(x, y, Lamp, Palette.Lime, 3);
            if (i >= balls.Count)
                continue;
            float size = Lamp * (i == balls.Count - 1 ? pop : 1);
            canvas.Disc(x, y, size, balls[i].Color);
            canvas.Text(balls[i].Text, x, y, TextStyles.SmallFigure.Sized(size * 1.4f), .5f);
        }
        canvas.Text(
            $"Over {Overs}",
            r.Right - 18,
            (low + feet) / 2,
            TextStyles.SmallFigure.Sized(27).In(Palette.Muted),
            1
        );
        DrawPeople(canvas, new(r.Left + 18, feet, r.Right - 18, r.Bottom));
    }

    void DrawPeople(SKCanvas canvas, SKRect r)
    {
        const float Batsman = .37f;
        Write(People.Striker, 0, Batsman, Palette.GoldLight);
        Write(People.Partner, Batsman, Batsman, Palette.Text);
        Write(People.Bowler, 1, 1 - 2 * Batsman, Palette.Cyan, align: 1);

        void Write(string text, float at, float part, SKColor color, float align = 0)
        {
            var (shown, style) = Texts.Fit(text, TextStyles.SmallFigure.Sized(25).In(color), r.Width * part - 10);
            canvas.Text(shown, r.Left + r.Width * at, r.MidY - 2, style, align);
        }
    }

    /// <summary>The dark lines between the lamps.</summary>
    static Fill Grid()
    {
        const int Cell = 4;
        using var bitmap = new SKBitmap(Cell, Cell);
        for (int i = 0; i < Cell; i++)
        {
            bitmap.SetPixel(i, 0, SKColors.Black.Opacity(.34f));
            bitmap.SetPixel(0, i, SKColors.Black.Opacity(.34f));
        }
        var image = SKImage.FromBitmap(bitmap);
        return new(_ => image.ToShader(SKShaderTileMode.Repeat, SKShaderTileMode.Repeat), SKColors.White);
    }
}
