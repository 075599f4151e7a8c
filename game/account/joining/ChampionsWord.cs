namespace Vantrel.Game;

/// <summary>
/// A message from the champion to a new manager, on a sheet of paper that rises into place. A tap closes it after there was time to read it.
/// </summary>
sealed class ChampionsWord : Pressable
{
    const float Figure = 190, From = 200, Rising = .5f, Reading = .8f;

    /// <summary>A shirt that no other club can choose.</summary>
    static readonly PlayerLook champion = new Kit(JerseyPattern.Sash, Palette.Gold, Palette.Ink).Figure();

    static readonly SKColor paper = Hue.Of(0xFFF6E0), ink = Hue.Of(0x3B2A14);

    readonly Pill hint = new("Press to continue", Palette.Gold) { Filled = true, Alpha = 0 };
    readonly Signal seen = new();

    public ChampionsWord(string text)
    {
        (Bleed, Kept) = (Space.Shadow, true);
        Add(new Column
        {
            Gap = Space.Small,
            Padding = new Inset(Figure, Space.Medium, Space.Large, Space.Medium),
            Children =
            [
                new Label("The champions", Letter.Heading.In(Hue.Of(0xA65608))),
                new Paragraph(text, Letter.Body.In(ink).Sized(23)) { Lines = 6 },
                new Row { Along = 1, Children = [hint] },
            ],
        });
    }

    public Wait Seen() => seen.Wait();

    protected override void OnStart()
    {
        (Offset, Scale, Alpha) = (new(0, From), .01f, 0);
        this.FadeTo(1, .2f);
        this.ScaleTo(1, Rising, Ease.Out);
        this.MoveTo(default(SKPoint), Rising, Ease.Out);
        this.Animate("Read", Rising + Reading, _ => { }).Then(() =>
        {
            Pressed = seen.Set;
            hint.FadeTo(1, .2f);
        });
    }

    protected override void Draw(SKCanvas canvas)
    {
        canvas.Shadow(Box, Space.Corner, Palette.Night.Faint(.6f), 26, 8);
        canvas.Box(Box, Space.Corner, Fill.Down(paper.Lighter(.4f), paper, paper.Darker(.08f)));
        using var inside = canvas.Inside(Box, Space.Corner);
        canvas.Disc(Figure / 2, H * .6f, Figure * .6f, Fill.Glow(Palette.Gold.Faint(.7f), Palette.Gold.Faint(0)));
        Athlete.Draw(canvas, Figure / 2 + 4, H + 70, 300, champion, Pose.ArmsCrossed);
    }
}
