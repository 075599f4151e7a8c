namespace Vantrel.Game;

/// <summary>
/// Shown over the celebrating winners of the final: the word "Victory!", the hero's figures, and a button to continue.
/// </summary>
public sealed class FinalVictoryView : View
{
    public readonly Button ContinueButton = new("Found your own club")
    {
        Icon = Icon.FlagVariant,
        Grow = 1,
        Height = Space.MainButton,
    };

    readonly ShinyText title = new(
        "Victory!",
        TextStyles.Huge.WithSize(132),
        Fill.Vertical(Palette.GoldLight, Palette.Gold, Palette.Gold.Darken(.15f)),
        new(0xFF5A2A08)
    )
    {
        Height = 170,
    };
    readonly ConfettiShower confetti = new();
    readonly Panel resultPanel;

    /// <param name="balls">The outcomes of the last balls, each with its colour.</param>
    public FinalVictoryView(string result, string hero, string figures, params (string Text, SKColor Color)[] balls)
    {
        var description = new Column
        {
            Grow = 1,
            Gap = 2,
            Children = [new Label(hero, TextStyles.BigTitle) { Shadow = true }, new Label(result, TextStyles.Body)],
        };
        var heroRow = new Row
        {
            Gap = Space.Medium,
            Children = [description, new Label(figures, TextStyles.Score) { Shadow = true }],
        };
        var ballRow = new DrawnNode((canvas, area) => DrawBalls(canvas, area, balls)) { Height = 62 };
        resultPanel = new() { Tone = Tone.Gold, Children = [heroRow, ballRow] };
    }

    /// <summary>Draws the balls side by side. The last one is larger.</summary>
    static void DrawBalls(SKCanvas canvas, SKRect area, (string Text, SKColor Color)[] balls)
    {
        const float FirstX = 24;
        const float Distance = 60;
        for (int i = 0; i < balls.Length; i++)
        {
            var (text, color) = balls[i];
            bool isLast = i == balls.Length - 1;
            float radius = isLast ? 29 : 23;
            float x = FirstX + i * Distance;
            canvas.DrawDisc(x, area.MidY, radius + 3, Palette.Night.WithOpacity(.35f));
            canvas.DrawDisc(x, area.MidY, radius, color);
            canvas.DrawText(text, x, area.MidY, TextStyles.Figure.WithSize(radius * 1.4f), .5f);
        }
    }

    /// <summary>
    /// Puts the title at the top, and the result with the button at the bottom, to leave the winners visible.
    /// </summary>
    protected override Node Build()
    {
        var top = new Column { Padding = new Inset(Space.Edge, 0), Children = [title] };
        var result = new Column
        {
            Padding = new Inset(Space.Edge, 0, Space.Edge, Space.Medium),
            Children = [resultPanel],
        };
        var bottom = new Column { Justify = 1, Children = [result, Page.Footer(ContinueButton)] };
        return new() { Children = [confetti, top, bottom] };
    }

    protected override void OnStart()
    {
        base.OnStart();
        title.Alpha = 0;
        title.Scale = 2.2f;
        title.FadeTo(1, .2f, delay: .5f);
        title.ScaleTo(1, .45f, Ease.Back, delay: .5f);
        SlideIn(resultPanel, delay: 1.1f);
        SlideIn(ContinueButton, delay: 1.35f);
        confetti.Rain(7);
    }

    static void SlideIn(Node part, float delay)
    {
        part.Alpha = 0;
        part.Offset = new(0, 120);
        part.FadeTo(1, .25f, delay: delay);
        part.MoveTo(new SKPoint(), .45f, Ease.Back, delay);
    }
}
