/*
 * Plays a timed story over a grid of pictures that are all laid out from the start but invisible.
 * OnStart hides them and runs PlayStory, which fades them in one by one and ends with a spinning
 * newspaper. A tap only sets a signal; PlayStory notices it through WaitUnlessSkipped, stops
 * waiting and leaves the newspaper out. Arrange chooses the grid for the shape of the window, and
 * each picture scales its drawing to the cell it gets.
 */
namespace Vantrel.Game;

/// <summary>
/// A comic about how a club rises, in six pictures and a headline. It fills the window, and a tap shows all remaining
/// pictures at once.
/// </summary>
public sealed class ComicView : PopupView
{
    const float Gutter = 14;
    /// <summary>
    /// Arrange keeps this height free below the pictures. The row of buttons doesn't read it, so a
    /// change to the buttons' height or padding has to be matched here.
    /// </summary>
    const float FooterHeight = 118;
    const float MaxAspectRatio = 1.5f;
    const double FadeSeconds = .5;
    const double ReadSeconds = 1;

    static readonly Shirt kit = Shirts.All[4];

    /// <summary>
    /// The order is both the reading order in the grid and the order of appearance. Arrange divides
    /// the number of pictures by 2 or 3 without a remainder row, so the number has to be divisible
    /// by both. A seventh picture would land below the last row, in the footer.
    /// </summary>
    static readonly (string Caption, Action<SKCanvas, SKRect> Draw)[] story =
    [
        ("A village green, a bat, and eleven friends.", DrawGreen),
        ("But nobody to lead them.", (canvas, r) => DrawAssistant(canvas, r, Mood.Sad)),
        ("Until somebody walked in.", DrawDoor),
        ("They trained in the morning, and in the rain.", (canvas, r) =>
            TrainingPicture.Draw(canvas, r, Exercise.Fitness, kit.CreateAppearance())
        ),
        ("They spent their last coin on a star.", DrawAuction),
        ("And one evening, the lights went on.", DrawFinal),
    ];

    public readonly Button FoundClubButton = new("Found your own club")
    {
        Icon = Icon.Flag,
        Height = Space.MainButton,
        Grow = 1,
        IsDefault = true,
    };

    readonly Node[] panels = [.. story.Select(scene => new Picture(scene.Caption, scene.Draw))];
    readonly DrawnNode paper = new(DrawPaper)
    {
        Width = 600,
        Height = 330,
        Anchor = new(.5f, .44f),
        IsCached = true,
        Bleed = 40,
        IgnoresInput = true,
        Active = false,
    };
    /// <summary>
    /// Set by the first tap and not reset in this class, so further taps change nothing.
    /// </summary>
    readonly Signal skipped = new();

    /// <summary>Called with the name of each event that should be logged.</summary>
    public Action<string>? LogEvent { get; set; }

    /// <summary>Whether the manager has tapped to see all pictures at once.</summary>
    public bool IsSkipped => skipped.IsSet;

    protected override Node Build()
    {
        var background = new DrawnBackground(
            (canvas, r) => canvas.DrawBox(r, 0, Fill.Vertical(Palette.RaisedLow, Palette.Night))
        );
        var buttons = new Row
        {
            Anchor = new(0, 1),
            Width = Screen.PageWidth,
            Gap = Space.Medium,
            Padding = new Inset(Space.Edge, Space.Small),
            Children = [FoundClubButton, CloseButton],
        };
        // Later children lie in front: the newspaper covers the pictures, and the buttons stay
        // visible in front of the newspaper.
        return new() { Children = [background, new Node { Children = panels }, paper, buttons] };
    }

    protected override void Arrange()
    {
        Content.Place(0, 0, W, H);
        var availableArea = TopLayer.GetAvailableArea(this);
        int columns = availableArea.Width > H ? 3 : 2;
        int rows = panels.Length / columns;
        // There is a gutter above each row and one between the last row and the footer. With H at
        // 760 and two rows, 760 - 118 - 3 * 14 leaves 600, so each picture is 300 high.
        float height = (H - FooterHeight - (rows + 1) * Gutter) / rows;
        float availableWidth = (availableArea.Width - (columns + 1) * Gutter) / columns;
        // Stops pictures from getting too wide in a wide window. In an area 1600 wide with three
        // columns, about 514 would be available, but a height of 300 allows only 450.
        float width = Math.Min(availableWidth, height * MaxAspectRatio);
        // Centres the grid. Three columns of 450 take 3 * 464 - 14 = 1378, because there is no
        // gutter after the last one, so the grid starts 689 to the left of the middle.
        float left = availableArea.MidX - (columns * (width + Gutter) - Gutter) / 2;
        foreach (var (i, panel) in panels.Index())
        {
            int column = i % columns;
            int row = i / columns;
            panel.Place(left + column * (width + Gutter), Gutter + row * (height + Gutter), width, height);
        }
    }

    protected override void OnStart()
    {
        base.OnStart();
        // This has to happen before the story starts, or the later pictures would be visible
        // before their turn.
        foreach (var panel in panels)
            panel.Alpha = 0;
        Run(PlayStory);
    }

    protected override bool OnTap(SKPoint at)
    {
        skipped.Set();
        return true;
    }

    /// <summary>
    /// Shows a new picture every 1.5 seconds, so the newspaper comes after about nine. After a tap
    /// the loop still runs to its end, but without waiting: the remaining pictures fade in
    /// together, and their events are logged all the same.
    /// </summary>
    async Task PlayStory()
    {
        LogEvent?.Invoke("SLIDER_INTRO_STARTED");
        foreach (var (i, panel) in panels.Index())
        {
            LogEvent?.Invoke($"SLIDER_INTRO_{i + 1}_SEEN");
            panel.FadeTo(1, (float)FadeSeconds);
            await WaitUnlessSkipped(FadeSeconds + ReadSeconds);
        }
        LogEvent?.Invoke("SLIDER_INTRO_ENDED");
        // a manager who has skipped the animation is still looking at the pictures, so the newspaper doesn't cover them
        if (IsSkipped)
            return;
        LogEvent?.Invoke("NEWS_PAPER_SEEN");
        ShowPaper();
    }

    /// <summary>
    /// Waits in short steps, so that a tap takes effect within about .1 seconds instead of after
    /// the full time. Returns at once if the tap came earlier.
    /// </summary>
    async Task WaitUnlessSkipped(double seconds)
    {
        const double Interval = .1;
        for (double secondsLeft = seconds; secondsLeft > 0 && !IsSkipped; secondsLeft -= Interval)
            await Screen!.Time.RealSeconds(Interval);
    }

    /// <summary>Shows the newspaper, which spins while it appears.</summary>
    void ShowPaper()
    {
        paper.Active = true;
        paper.Scale = .05f;
        // Turns by 715 degrees, almost two full turns, and comes to rest slightly tilted. Scale
        // and rotation share their duration and easing, so they end together.
        paper.Rotation = -720;
        paper.ScaleTo(1, .9f, Ease.Out);
        paper.RotateTo(-5, .9f, Ease.Out);
    }

    /// <summary>Draws players on a village green, with a small pavilion in the background.</summary>
    static void DrawGreen(SKCanvas canvas, SKRect r)
    {
        var sky = Fill.Vertical(Rgb.Of(0x63B4F4), Rgb.Of(0xDDF3FF));
        var grass = Fill.Vertical(Palette.Green.Lighten(.2f), Palette.Green.Darken(.25f));
        float horizonY = r.MidY - 30;
        canvas.DrawBox(r, 0, sky);
        canvas.DrawBox(new SKRect(r.Left, horizonY, r.Right, r.Bottom), 0, grass);
        // Painted from back to front: the sky, the grass over its lower part, the pavilion at the
        // horizon, then the players.
        SmallPavilion.Draw(canvas, r.MidX, r.MidY - 40, 130, 3, 1);
        Athlete.Draw(canvas, r.MidX - 74, r.Bottom - 80, 170, kit.CreateAppearance(1), Pose.Delivery);
        Athlete.Draw(canvas, r.MidX + 80, r.Bottom - 70, 190, kit.CreateAppearance(), Pose.Drive, toLeft: true);
    }

    static void DrawAssistant(SKCanvas canvas, SKRect r, Mood mood)
    {
        canvas.DrawBox(r, 0, Fill.Vertical(Palette.Violet.Darken(.3f), Palette.Night));
        AssistantPicture.DrawBust(canvas, r.MidX - 130, r.Top + 60, 260, mood);
    }

    /// <summary>Draws a stranger with a bat who stands in the light of the door.</summary>
    static void DrawDoor(SKCanvas canvas, SKRect r)
    {
        canvas.DrawBox(r, 0, Fill.Vertical(Palette.RaisedLow, Palette.Night));
        Look.Rays.PaintGlow(canvas, r.MidX, r.MidY, 230, Palette.GoldLight, Palette.Gold);
        // Wears a different shirt from the kit in the other pictures, which marks the figure as a
        // stranger to the team.
        Athlete.Draw(canvas, r.MidX, r.Bottom - 50, 270, Shirts.All[0].CreateAppearance(), Pose.BatOnShoulder);
    }

    static void DrawAuction(SKCanvas canvas, SKRect r)
    {
        canvas.DrawBox(r, 0, Fill.Vertical(Palette.Violet.Darken(.2f), Palette.Night));
        Gavel.Draw(canvas, r.MidX + 20, r.MidY - 30, 220, .5f);
        Coins.DrawMoney(canvas, r.Left + 70, r.Bottom - 110, 80);
    }

    /// <summary>Draws a batsman who celebrates in the floodlight, with the trophy.</summary>
    static void DrawFinal(SKCanvas canvas, SKRect r)
    {
        canvas.DrawBox(r, 0, Fill.Vertical(Rgb.Of(0x163A8A), Palette.Night));
        Look.Rays.PaintGlow(canvas, r.MidX, r.MidY - 20, 240, SKColors.White, Palette.Gold);
        // The cup is drawn before the batsman, so he stands in front of it where they overlap.
        Trophy.DrawCup(canvas, r.MidX + 66, r.MidY - 30, 170, Metal.Gold);
        Athlete.Draw(canvas, r.MidX - 60, r.Bottom - 60, 230, kit.CreateAppearance(), Pose.RaiseBat);
    }

    static void DrawPaper(SKCanvas canvas, SKRect r) =>
        Newspaper.DrawFrontPage(canvas, r, "The Evening Over", "Late edition", "Village club wins it all! Who's next?");

    /// <summary>A picture of the comic, with a caption at the bottom.</summary>
    sealed class Picture : Node
    {
        /// <summary>The height for which the pictures are drawn. They are scaled to the actual height.</summary>
        const float DesignHeight = 369;
        const float CaptionHeight = 62;

        readonly string caption;
        readonly Action<SKCanvas, SKRect> draw;

        public Picture(string caption, Action<SKCanvas, SKRect> draw)
        {
            this.caption = caption;
            this.draw = draw;
            IsCached = true;
            Clips = true;
        }

        protected override void Draw(SKCanvas canvas)
        {
            // Lets the drawing functions use fixed offsets and sizes, since the area they get is
            // always 369 high and only its width varies. A picture of 450 by 300 is drawn in an
            // area of 553.5 by 369.
            float scale = H / DesignHeight;
            var area = new SKRect(0, 0, W / scale, DesignHeight);
            canvas.Scale(scale);
            draw(canvas, area);
            // The caption covers the lowest 62 of the picture, from 307 down, so whatever a
            // drawing puts there is hidden. The outline comes last, to frame both.
            DrawCaption(canvas, area with { Top = area.Bottom - CaptionHeight });
            canvas.DrawOutline(area, 0, SKColors.White, 6);
        }

        void DrawCaption(SKCanvas canvas, SKRect area)
        {
            const float Margin = 10;
            var style = TextStyles.SmallName.WithSize(19).WithColor(Palette.Ink);
            var text = Texts.LayOut(caption, style, area.Width - 2 * Margin, 2, .5f);
            canvas.DrawBox(area, 0, Rgb.Of(0xFFF3C4));
            // Centres the text vertically by its measured height, so that captions of one and two
            // lines both sit in the middle of the band.
            canvas.DrawTextBlock(text, Margin, area.MidY - text.MeasuredHeight / 2);
        }
    }
}
