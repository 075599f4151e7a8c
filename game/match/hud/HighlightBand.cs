namespace Vantrel.Game;

/// <summary>
/// Shows a <see cref="MatchHighlight"/> on a band across the ground, in the half that the ball isn't in.
/// </summary>
sealed class HighlightBand : TransientNotice
{
    const float EnterSeconds = .3f;
    const float ExitSeconds = .18f;
    const float BandHeight = 170;
    const float Rise = 14;
    const float Slant = 46;

    /// <summary>
    /// Where the band is shown, as a fraction of the ground's height: away from the ball, and never over the buttons in
    /// the corners.
    /// </summary>
    const float UpperPosition = .4f;
    const float LowerPosition = .77f;

    /// <summary>A headline with more characters than this gets a smaller font, so that it is never cut off.</summary>
    const int MaxLargeTextLength = 10;

    readonly MatchHighlight highlight;
    readonly Node picture,
        words;
    float open;

    public readonly IconButton Share = new(Icon.Camera, 56) { Name = "Share" };

    /// <summary>Shows a highlight over the ground, and waits until it disappears.</summary>
    /// <param name="layer">The container over the ground to which the band is added.</param>
    public static Wait Show(GameManager game, Ground ground, Node layer, MatchHighlight highlight)
    {
        if (highlight.Sound != "")
            game.Audio.PlayOneShot(highlight.Sound);
        var band = new HighlightBand(highlight)
        {
            Anchor = new(0, ground.Ball.Spot.Y > 0 ? UpperPosition : LowerPosition),
        };
        band.Share.Pressed = () =>
        {
            var (title, words, player) = highlight.Share!.Value;
            band.Share.Active = false;
            game.Events.Log($"F5_{title}_SHARE_CLICKED");
            game.Images.ShareScreenshot(
                title,
                player == null ? words : $"{words}\n{game.Server.WebsiteLink(player.GetShareUrl)}",
                layer
            );
        };
        return Show(layer, band).UntilClosed();
    }

    public HighlightBand(MatchHighlight highlight)
    {
        this.highlight = highlight;
        Height = BandHeight;
        IsCached = true;
        Bleed = 100;
        Share.Active = highlight.Share != null;
        // centred, since the ground can be wider than the page
        var middle = Add(
            new Node
            {
                Anchor = new(.5f, 0),
                Width = Screen.PageWidth,
                Height = BandHeight,
            }
        );
        picture = middle.Add(
            new DrawnNode((canvas, r) => highlight.Picture(canvas, r))
            {
                Width = 230,
                Height = BandHeight + 30,
                Anchor = new(0, 1),
                Shift = new(18, -6),
                IsCached = true,
                Bleed = 60,
            }
        );
        words = middle.Add(
            new Column
            {
                Width = 450,
                Anchor = new(1, .5f),
                // keep clear of the buttons at the ground's edge
                Shift = new(-MatchButtons.Size + Space.Tiny, 0),
                Children =
                [
                    new ShinyText(
                        highlight.Text,
                        TextStyles.Huge.Sized(highlight.Text.Length > MaxLargeTextLength ? 70 : 90),
                        Fill.Vertical(SKColors.White, highlight.Color.Lighter(.45f), highlight.Color.Lighter(.1f)),
                        highlight.Color.Darker(.75f)
                    ),
                    new Row
                    {
                        Gap = Space.Small,
                        Children =
                        [
                            new Label(highlight.Note, TextStyles.Name)
                            {
                                Grow = 1,
                                Align = .5f,
                                Shadow = true,
                            },
                            Share,
                        ],
                    },
                ],
            }
        );
    }

    protected override SKSize Measure(float available) => new(available, BandHeight);

    protected override float Seconds => EnterSeconds + highlight.Seconds;

    protected override void AnimateIn()
    {
        picture.Offset = new(-300, 0);
        words.Offset = new(260, 0);
        words.Alpha = 0;
        this.Animate("Open", 0, 1, EnterSeconds * .7f, value =>
        {
            open = value;
            Invalidate();
        });
        picture.MoveTo(new SKPoint(), EnterSeconds, Ease.Back);
        words.MoveTo(new SKPoint(), EnterSeconds, Ease.Back);
        words.FadeTo(1, EnterSeconds);
    }

    protected override Tween AnimateOut()
    {
        picture.MoveTo(new SKPoint(-260, 0), ExitSeconds, Ease.In);
        words.MoveTo(new SKPoint(200, 0), ExitSeconds, Ease.In);
        return this.FadeTo(0, ExitSeconds, Ease.In);
    }

    protected override void Draw(SKCanvas canvas)
    {
        int streaks = (int)((W - 130) / 84);
        var color = highlight.Color;
        float half = H / 2 * open;
        float middle = H / 2;
        Band(half + 9, color.Lighter(.35f), color.Lighter(.35f));
        Band(half, color.Darker(.62f).Opacity(.96f), color.Darker(.16f).Opacity(.96f));
        for (int i = 0; i < streaks; i++)
        {
            float x = 200 + i * 84;
            float end = x + 14 + i % 3 * 16;
            canvas.FillPolygon(
                SKColors.White.Opacity(.05f),
                new(x + Slant * open, middle - half),
                new(end + Slant * open, middle - half),
                new(end, middle + half),
                new(x, middle + half)
            );
        }

        void Band(float half, SKColor edge, SKColor inside) =>
            canvas.FillPolygon(
                Fill.Horizontal(edge, inside, edge),
                new(-10, middle - half + Rise),
                new(W + 10, middle - half - Rise),
                new(W + 10, middle + half - Rise),
                new(-10, middle + half + Rise)
            );
    }
}
