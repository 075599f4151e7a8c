namespace Vantrel.Game;

/// <summary>
/// A message in which a champion welcomes a new manager, on a sheet of paper that rises into place. A tap closes it,
/// but only after a moment, so that the manager can read it.
/// </summary>
sealed class ChampionMessage : Pressable
{
    const float FigureWidth = 190;
    const float StartOffset = 200;
    const float RiseSeconds = .5f;
    const float ReadSeconds = .8f;

    /// <summary>The champion's shirt, with a design that managers can't choose for their clubs.</summary>
    static readonly PlayerAppearance champion = new Shirt(
        ShirtPattern.Sash,
        Palette.Gold,
        Palette.Ink
    ).CreateAppearance();

    static readonly SKColor paperColor = Rgb.Of(0xFFF6E0);
    static readonly SKColor inkColor = Rgb.Of(0x3B2A14);

    readonly Pill hint = new("Press to continue", Palette.Gold) { Filled = true, Alpha = 0 };
    readonly Signal dismissed = new();

    public ChampionMessage(string text)
    {
        Bleed = Space.Shadow;
        IsCached = true;
        Add(
            new Column
            {
                Gap = Space.Small,
                Padding = new Inset(FigureWidth, Space.Medium, Space.Large, Space.Medium),
                Children =
                [
                    new Label("The champions", TextStyles.Heading.WithColor(Rgb.Of(0xA65608))),
                    new Paragraph(text, TextStyles.Body.WithColor(inkColor).WithSize(23)) { MaxLines = 6 },
                    new Row { Justify = 1, Children = [hint] },
                ],
            }
        );
    }

    public Wait UntilDismissed() => dismissed.Wait();

    protected override void OnStart()
    {
        Offset = new(0, StartOffset);
        Scale = .01f;
        Alpha = 0;
        this.FadeTo(1, .2f);
        this.ScaleTo(1, RiseSeconds, Ease.Out);
        this.MoveTo(default(SKPoint), RiseSeconds, Ease.Out);
        this.Animate("Read", RiseSeconds + ReadSeconds, _ => { })
            .Then(() =>
            {
                Pressed = dismissed.Set;
                hint.FadeTo(1, .2f);
            });
    }

    protected override void Draw(SKCanvas canvas)
    {
        const float FigureX = FigureWidth / 2;
        var paper = Fill.Vertical(paperColor.Lighten(.4f), paperColor, paperColor.Darken(.08f));
        canvas.DrawShadow(Bounds, Space.Corner, Palette.Night.WithOpacity(.6f), 26, 8);
        canvas.DrawBox(Bounds, Space.Corner, paper);

        using var inside = canvas.ClipTo(Bounds, Space.Corner);
        var light = Fill.Radial(Palette.Gold.WithOpacity(.7f), Palette.Gold.WithOpacity(0));
        canvas.DrawDisc(FigureX, H * .6f, FigureWidth * .6f, light);
        // the champion is cut off at the lower edge of the paper
        Athlete.Draw(canvas, FigureX + 4, H + 70, 300, champion, Pose.ArmsCrossed);
    }
}
