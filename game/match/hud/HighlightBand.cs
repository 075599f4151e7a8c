namespace Vantrel.Game;

/// <summary>
/// Shows a <see cref="MatchHighlight"/> on a band across the ground, in the half that the ball isn't in.
/// </summary>
sealed class HighlightBand : TransientNotice
{
    const float EnterSeconds = .3f;
    const float ExitSeconds = .18f;
    const float BandHeight = 170;

    /// <summary>
    /// How much lower the left edge of the band is than its middle, and how much higher its right edge.
    /// </summary>
    const float Rise = 14;

    /// <summary>How far the streaks on the band lean to the right.</summary>
    const float Slant = 46;
    const float StreakDistance = 84;

    /// <summary>
    /// Where the band is shown, as a fraction of the ground's height: away from the ball, and never over the buttons in
    /// the corners.
    /// </summary>
    const float UpperPosition = .4f;
    const float LowerPosition = .77f;

    /// <summary>A headline with more characters than this gets a smaller font, so that it is never cut off.</summary>
    const int MaxLargeTextLength = 10;

    readonly MatchHighlight highlight;
    readonly DrawnNode picture;
    readonly Column texts;

    /// <summary>How far the band has opened, from 0 to 1.</summary>
    float openFraction;

    public readonly IconButton Share = new(Icon.Camera, 56) { Name = "Share" };

    /// <summary>Shows a highlight over the ground, and waits until it disappears.</summary>
    /// <param name="layer">The container over the ground to which the band is added.</param>
    public static Wait Show(GameManager game, Ground ground, Node layer, MatchHighlight highlight)
    {
        if (highlight.Sound != "")
            game.Audio.PlayOneShot(highlight.Sound);
        bool isBallInLowerHalf = ground.Ball.Spot.Y > 0;
        var band = new HighlightBand(highlight) { Anchor = new(0, isBallInLowerHalf ? UpperPosition : LowerPosition) };
        band.Share.Pressed = () =>
        {
            band.Share.Active = false;
            ShareScreenshot(game, layer, highlight);
        };
        return Show(layer, band).UntilClosed();
    }

    static void ShareScreenshot(GameManager game, Node layer, MatchHighlight highlight)
    {
        var (title, message, player) = highlight.Share!.Value;
        game.Events.Log($"F5_{title}_SHARE_CLICKED");
        if (player != null)
            message += $"\n{game.Server.GetWebsiteLink(player.GetShareUrl)}";
        game.Images.ShareScreenshot(title, message, layer);
    }

    public HighlightBand(MatchHighlight highlight)
    {
        this.highlight = highlight;
        Height = BandHeight;
        IsCached = true;
        Bleed = 100;
        Share.Active = highlight.Share != null;
        picture = new((canvas, area) => highlight.Picture(canvas, area))
        {
            Width = 230,
            Height = BandHeight + 30,
            Anchor = new(0, 1),
            Shift = new(18, -6),
            IsCached = true,
            Bleed = 60,
        };
        texts = CreateTexts();
        // centred, since the ground can be wider than the page
        Add(
            new Node
            {
                Anchor = new(.5f, 0),
                Width = Screen.PageWidth,
                Height = BandHeight,
                Children = [picture, texts],
            }
        );
    }

    /// <summary>Creates the headline, and below it the note and the button for sharing.</summary>
    Column CreateTexts()
    {
        var color = highlight.Color;
        var headline = new ShinyText(
            highlight.Text,
            TextStyles.Huge.WithSize(highlight.Text.Length > MaxLargeTextLength ? 70 : 90),
            Fill.Vertical(SKColors.White, color.Lighten(.45f), color.Lighten(.1f)),
            color.Darken(.75f)
        );
        var note = new Label(highlight.Note, TextStyles.Name)
        {
            Grow = 1,
            Align = .5f,
            Shadow = true,
        };
        return new()
        {
            Width = 450,
            Anchor = new(1, .5f),
            // keep clear of the buttons at the ground's edge
            Shift = new(-MatchButtons.Size + Space.Tiny, 0),
            Children = [headline, new Row { Gap = Space.Small, Children = [note, Share] }],
        };
    }

    protected override SKSize Measure(float available) => new(available, BandHeight);

    protected override float Seconds => EnterSeconds + highlight.Seconds;

    protected override void AnimateIn()
    {
        picture.Offset = new(-300, 0);
        texts.Offset = new(260, 0);
        texts.Alpha = 0;
        this.Animate("Open", from: 0, to: 1, EnterSeconds * .7f, value =>
        {
            openFraction = value;
            Invalidate();
        });
        picture.MoveTo(new SKPoint(), EnterSeconds, Ease.Back);
        texts.MoveTo(new SKPoint(), EnterSeconds, Ease.Back);
        texts.FadeTo(1, EnterSeconds);
    }

    protected override Tween AnimateOut()
    {
        picture.MoveTo(new SKPoint(-260, 0), ExitSeconds, Ease.In);
        texts.MoveTo(new SKPoint(200, 0), ExitSeconds, Ease.In);
        return this.FadeTo(0, ExitSeconds, Ease.In);
    }

    /// <summary>Draws the band with a bright edge and faint streaks.</summary>
    protected override void Draw(SKCanvas canvas)
    {
        const float EdgeWidth = 9;
        var color = highlight.Color;
        var edgeColor = color.Lighten(.35f);
        float halfHeight = H / 2 * openFraction;
        DrawBand(canvas, halfHeight + EdgeWidth, edgeColor, edgeColor);
        DrawBand(canvas, halfHeight, color.Darken(.62f).WithOpacity(.96f), color.Darken(.16f).WithOpacity(.96f));
        DrawStreaks(canvas, halfHeight);
    }

    /// <summary>Draws a slightly rising band that reaches beyond both sides of the ground.</summary>
    void DrawBand(SKCanvas canvas, float halfHeight, SKColor edgeColor, SKColor middleColor)
    {
        const float Overhang = 10;
        float middle = H / 2;
        canvas.FillPolygon(
            Fill.Horizontal(edgeColor, middleColor, edgeColor),
            new(-Overhang, middle - halfHeight + Rise),
            new(W + Overhang, middle - halfHeight - Rise),
            new(W + Overhang, middle + halfHeight - Rise),
            new(-Overhang, middle + halfHeight + Rise)
        );
    }

    /// <summary>Draws slanted streaks of three widths in turn, to the right of the picture.</summary>
    void DrawStreaks(SKCanvas canvas, float halfHeight)
    {
        const float FirstLeft = 200;
        float middle = H / 2;
        float slant = Slant * openFraction;
        int count = (int)((W - 130) / StreakDistance);
        for (int i = 0; i < count; i++)
        {
            float left = FirstLeft + i * StreakDistance;
            float right = left + 14 + i % 3 * 16;
            canvas.FillPolygon(
                SKColors.White.WithOpacity(.05f),
                new(left + slant, middle - halfHeight),
                new(right + slant, middle - halfHeight),
                new(right, middle + halfHeight),
                new(left, middle + halfHeight)
            );
        }
    }
}
