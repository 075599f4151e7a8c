namespace Vantrel.Look;

/// <summary>
/// The ground's scoreboard, made up of lamps. It shows the score, the runs still needed, the balls of the over, and who
/// is batting and bowling.
/// </summary>
public sealed class LampScoreboard : Node
{
    public const float BoardWidth = 590;
    public const float BoardHeight = 244;
    const float FrameWidth = 12;
    const float ScoreWidth = 352;
    const float LampRadius = 19;
    const float OverRowHeight = 52;
    const float PeopleRowHeight = 38;

    /// <summary>The vertical centres of the labels and of the large figures below them, in the upper part.</summary>
    const float LabelY = 23;
    const float FigureY = 84;
    const float LargeFigureSize = 98;

    static readonly SKColor unlitColor = Rgb.Of(0x050A20);
    static readonly Fill grid = CreateGrid();
    static readonly TextStyle labelStyle = TextStyles.Label.WithSize(21);

    /// <summary>What the lamps for the balls of the over show.</summary>
    readonly List<(string Text, SKColor Color)> balls = [];

    /// <summary>The size of the newest ball's lamp, relative to its usual size.</summary>
    float newLampSize = 1;

    (string Text, SKColor Color)? announcement;

    /// <summary>For how many seconds the announcement has been shown.</summary>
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
            size =>
            {
                newLampSize = size;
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
                progress =>
                {
                    announcementTime = progress * seconds;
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

    /// <summary>
    /// Draws the figures, or a word that fills the board, behind a grid that makes them look like lamps.
    /// </summary>
    protected override void Draw(SKCanvas canvas)
    {
        DrawFrame(canvas);
        var face = Bounds.Grown(-FrameWidth);
        canvas.Save();
        canvas.Clip(face, radius: 10);
        canvas.DrawBox(face, unlitColor);
        if (announcement is { } shown)
            DrawAnnouncement(canvas, face, shown.Text, shown.Color);
        else
            DrawFigures(canvas, face);
        canvas.DrawBox(face, grid);
        canvas.Restore();
    }

    /// <summary>Draws the frame, and the tops of the two posts on which the board stands.</summary>
    void DrawFrame(SKCanvas canvas)
    {
        const float Corner = 20;
        var postFill = Fill.Horizontal(Rgb.Of(0x40559C), Rgb.Of(0x1B2A64));
        var gloss = Fill.Vertical(SKColors.White.WithOpacity(.6f), SKColors.White.WithOpacity(.1f));
        foreach (int side in Shapes.Sides)
            canvas.DrawBox(W / 2 + side * 190 - 13, H - 6, 26, 60, radius: 3, postFill);
        canvas.DrawShadow(Bounds, Corner, Rgb.Of(0x5D8BFF).WithOpacity(.55f), blur: 46);
        canvas.DrawBox(Bounds, Corner, Fill.Vertical(Rgb.Of(0x5A71B8), Rgb.Of(0x26377A)));
        canvas.DrawOutline(Bounds, Corner, gloss, width: 2);
    }

    /// <summary>Draws a word that pulsates in front of arrows, which move to the right.</summary>
    void DrawAnnouncement(SKCanvas canvas, SKRect area, string text, SKColor color)
    {
        const float ArrowDistance = 74;
        const float ArrowSpeed = 150;
        const float TextSize = 168;
        canvas.DrawBox(area, Fill.Radial(color.Darken(.15f), color.Darken(.7f)));
        for (int i = -2; i < 11; i++)
        {
            float x = area.Left + i * ArrowDistance + announcementTime * ArrowSpeed % ArrowDistance;
            DrawArrow(canvas, x, area, color.WithOpacity(.28f));
        }
        float pulse = 1 + .05f * MathF.Sin(announcementTime * 18);
        var style = new TextStyle(
            FontFace.NumbersItalic,
            TextSize * pulse,
            SKColors.White,
            0,
            true,
            color.Darken(.75f)
        );
        canvas.DrawText(text, area.MidX, area.MidY, style, align: .5f);
    }

    /// <summary>Draws an arrow as high as the board, which points to the right.</summary>
    static void DrawArrow(SKCanvas canvas, float x, SKRect area, SKColor color)
    {
        string arrow =
            $"M{x:0} {area.Top:0} L{x + 36:0} {area.MidY:0} L{x:0} {area.Bottom:0} "
            + $"L{x + 26:0} {area.Bottom:0} L{x + 62:0} {area.MidY:0} L{x + 26:0} {area.Top:0} Z";
        canvas.DrawShape(arrow, color);
    }

    /// <summary>
    /// Divides the board: the score and the runs needed above, the balls of the over and the people below.
    /// </summary>
    void DrawFigures(SKCanvas canvas, SKRect area)
    {
        float scoreRight = area.Left + ScoreWidth;
        float peopleTop = area.Bottom - PeopleRowHeight;
        float overTop = peopleTop - OverRowHeight;
        DrawScore(canvas, new(area.Left, area.Top, scoreRight, overTop));
        DrawRunsNeeded(canvas, new(scoreRight, area.Top, area.Right, overTop));
        DrawOver(canvas, new(area.Left, overTop, area.Right, peopleTop));
        DrawPeople(canvas, new(area.Left + 18, peopleTop, area.Right - 18, area.Bottom));
    }

    /// <summary>Draws the crest, the name and the score of the batting side.</summary>
    void DrawScore(SKCanvas canvas, SKRect area)
    {
        const float TextLeft = 94;
        Look.Crest.Draw(canvas, area.Left + 48, area.Top + 70, size: 70, Crest);
        var (name, nameStyle) = Texts.Fit(TeamName, labelStyle.WithColor(Palette.Muted), area.Width - TextLeft - 16);
        canvas.DrawText(name, area.Left + TextLeft, area.Top + LabelY, nameStyle);
        var largeStyle = new TextStyle(FontFace.Numbers, LargeFigureSize, SKColors.White);
        var (score, scoreStyle) = Texts.Fit(Score, largeStyle, area.Width - TextLeft - 10);
        canvas.DrawText(score, area.Left + TextLeft - 2, area.Top + FigureY, scoreStyle);
    }

    /// <summary>Draws how many runs are needed from how many balls, or a trophy if the side has won.</summary>
    void DrawRunsNeeded(SKCanvas canvas, SKRect area)
    {
        canvas.DrawBox(area, Fill.Vertical(Palette.LimeDeep.WithOpacity(.3f), Palette.LimeDeep.WithOpacity(.08f)));
        var greenLabel = labelStyle.WithColor(Palette.LimeLight);
        bool hasWon = RunsNeeded <= 0;
        canvas.DrawText(hasWon ? "Won" : "Need", area.Left + 20, area.Top + LabelY, greenLabel);
        if (hasWon)
        {
            canvas.DrawIcon(Icon.Trophy, area.MidX, area.Top + 82, size: 84, Palette.Gold);
            return;
        }
        string runs = RunsNeeded.ToString();
        var largeStyle = new TextStyle(FontFace.Numbers, runs.Length > 2 ? 82 : LargeFigureSize, Palette.Lime);
        var (_, runsStyle) = Texts.Fit(runs, largeStyle, 134);
        canvas.DrawText(runs, area.Left + 18, area.Top + FigureY, runsStyle);

        // the number of balls is to the right of the runs
        float ballsX = area.Left + 30 + Texts.MeasureWidth(runs, runsStyle);
        var ballsStyle = new TextStyle(FontFace.Numbers, 46, SKColors.White);
        canvas.DrawText("from", ballsX, area.Top + 62, greenLabel);
        canvas.DrawText(BallsLeft.ToString(), ballsX, area.Top + 97, ballsStyle);
    }

    /// <summary>Draws a lamp for each ball of the over, and the number of overs.</summary>
    void DrawOver(SKCanvas canvas, SKRect area)
    {
        canvas.DrawBox(area, Rgb.Of(0x0F1C4C));
        int lampCount = Math.Max(LampCount, balls.Count);
        for (int i = 0; i < lampCount; i++)
        {
            float x = area.Left + 30 + i * 45;
            canvas.DrawDisc(x, area.MidY, LampRadius, Palette.Night.WithOpacity(.9f));
            bool isNextBall = i == balls.Count;
            if (isNextBall)
                canvas.DrawRing(x, area.MidY, LampRadius, Palette.Lime, width: 3);
            if (i < balls.Count)
                DrawLitLamp(canvas, x, area.MidY, i);
        }
        canvas.DrawText(
            $"Over {Overs}",
            area.Right - 18,
            area.MidY,
            TextStyles.SmallFigure.WithSize(27).WithColor(Palette.Muted),
            align: 1
        );
    }

    void DrawLitLamp(SKCanvas canvas, float x, float y, int ballIndex)
    {
        var (text, color) = balls[ballIndex];
        bool isNewest = ballIndex == balls.Count - 1;
        float radius = LampRadius * (isNewest ? newLampSize : 1);
        canvas.DrawDisc(x, y, radius, color);
        canvas.DrawText(text, x, y, TextStyles.SmallFigure.WithSize(radius * 1.4f), align: .5f);
    }

    /// <summary>
    /// Draws the two batters on the left, and the bowler on the right, who gets all the space that they leave.
    /// </summary>
    void DrawPeople(SKCanvas canvas, SKRect area)
    {
        const float BatsmanShare = .37f;
        const float Gap = 10;
        float batsmanWidth = area.Width * BatsmanShare;
        float partnerLeft = area.Left + batsmanWidth;
        DrawPerson(People.Striker, area.Left, batsmanWidth - Gap, Palette.GoldLight);
        float partnerWidth = DrawPerson(People.Partner, partnerLeft, batsmanWidth - Gap, Palette.Text);
        float bowlerWidth = area.Right - partnerLeft - partnerWidth - Gap;
        DrawPerson(People.Bowler, area.Right, bowlerWidth, Palette.Cyan, align: 1);

        // returns the width of the drawn text
        float DrawPerson(string text, float x, float maxWidth, SKColor color, float align = 0)
        {
            var (shown, style) = Texts.Fit(text, TextStyles.SmallFigure.WithSize(25).WithColor(color), maxWidth);
            canvas.DrawText(shown, x, area.MidY - 2, style, align);
            return Texts.MeasureWidth(shown, style);
        }
    }

    /// <summary>Creates the pattern of dark lines between the lamps.</summary>
    static Fill CreateGrid()
    {
        const int CellSize = 4;
        var lineColor = SKColors.Black.WithOpacity(.34f);
        using var bitmap = new SKBitmap(CellSize, CellSize);
        for (int i = 0; i < CellSize; i++)
        {
            bitmap.SetPixel(i, 0, lineColor);
            bitmap.SetPixel(0, i, lineColor);
        }
        var image = SKImage.FromBitmap(bitmap);
        return new(_ => image.ToShader(SKShaderTileMode.Repeat, SKShaderTileMode.Repeat), SKColors.White);
    }
}
