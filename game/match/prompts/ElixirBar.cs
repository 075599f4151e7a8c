/*
 * Keeps a meter in step with the client's elixir. OnStart subscribes Tell to ElixirChanged and
 * calls it once for the first state, and OnDestroy unsubscribes it; each call reads the current
 * innings and passes count and level to the meter. The meter takes on a new level at once but
 * moves its charges gradually, redrawing at each step.
 */
namespace Vantrel.Game;

/// <summary>How much elixir there is, and the button that uses it.</summary>
sealed class ElixirBar : Row
{
    readonly MatchClient client;
    readonly ElixirMeter meter = new() { Grow = 1 };

    /// <param name="striker">Who gets the stars, where the manager sees him.</param>
    public ElixirBar(MatchClient client, Func<Node> striker)
    {
        this.client = client;
        (Gap, Children) = (Space.Medium, [meter, new ElixirButton(client, striker)]);
    }

    protected override void OnStart()
    {
        client.ElixirChanged += Tell;
        Tell();
    }

    /// <summary>
    /// Without this, the client's event would keep a destroyed bar reachable and go on calling it.
    /// </summary>
    protected override void OnDestroy() => client.ElixirChanged -= Tell;

    void Tell()
    {
        Active = client.HasElixir;
        var innings = client.match.getCurrentInnings();
        meter.Show(innings.elixer_count, innings.elixer_level);
    }
}

/// <summary>The charges that have been gathered, and the marks at which they are worth a star more.</summary>
sealed class ElixirMeter : Touchable
{
    const float Filling = .5f, Left = 56, Mark = 19;

    static readonly SKColor[] colors = [Palette.Green, Palette.Gold, Palette.Orange, Palette.Red];

    float charges;
    int level;

    public ElixirMeter() => (Name, Tip) = ("Elixir", () => new Hint(
        "Every ball that you face fills it. With 4, 7 or 9 charges it gives the batsman on strike 1, 2 or 3 stars for the rest of his innings.", "Elixir"));

    public void Show(int count, int level)
    {
        this.level = level;
        // Starts from the charges shown now, which may still be short of the previous count.
        this.Change("Charges", charges, count, Filling, now =>
        {
            charges = now;
            Invalidate();
        });
    }

    protected override SKSize Measure(float available) => new(available, Space.Touch);

    protected override void Draw(SKCanvas canvas)
    {
        // Needs a level from 0 to 3, as any other would be outside the array.
        var color = colors[level];
        canvas.Icon(Icon.FlaskRoundBottom, 26, H / 2, 46, Fill.Down(color.Lighter(.4f), color));
        // Ends 19 before the right edge, since the last mark is centred on the end of the bar.
        var bar = new SKRect(Left, H / 2 - 12, W - Mark, H / 2 + 12);
        Bar.Paint(canvas, bar, charges / MatchInning.ElixirSteps[^1], color);
        canvas.Outline(bar, bar.Height / 2, SKColors.White.Faint(.2f), 2);
        int stars = 0;
        foreach (int step in MatchInning.ElixirSteps)
        {
            float x = bar.Left + bar.Width * step / MatchInning.ElixirSteps[^1];
            // Marks are numbered from 1, so level 2 lights the first two and leaves the third
            // dark.
            bool reached = ++stars <= level;
            canvas.Disc(x, bar.MidY, Mark, reached ? color.Darker(.25f) : Palette.PanelTop);
            canvas.Circle(x, bar.MidY, Mark, reached ? color.Lighter(.5f) : SKColors.White.Faint(.3f), 2);
            canvas.Text($"{stars}", x, bar.MidY, Letter.SmallFigure.In(reached ? SKColors.White : Palette.Quiet), .5f);
        }
    }
}
