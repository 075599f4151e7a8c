/*
 * Draws the runs of a match in two ways on a common grid. RunGraph keeps the scale, turns runs
 * into heights and draws the lines and over numbers; WormGraph and ManhattanGraph hand it a top
 * and the overs, and call base.Draw first so that their shapes lie over the grid. At the start
 * grown goes from 0 to 1, so what is placed through HeightOf rises while the grid stands still.
 */
namespace Vantrel.Game;

/// <summary>Runs upwards, with a line at every sixth of the top.</summary>
abstract class RunGraph : Node
{
    const int Lines = 6;
    const float Names = 34;

    float grown;

    /// <summary>
    /// Both are used as divisors, so they must be above 0. The top must be a multiple of Lines for
    /// exact labels: TopOver makes 156 of 150 and of 155, in steps of 26.
    /// </summary>
    protected RunGraph(int top, int overs) => (Top, Overs) = (top, overs);

    protected int Top { get; }
    protected int Overs { get; }

    /// <summary>The least top over so many runs: a multiple of six.</summary>
    protected static int TopOver(int runs) => runs - runs % Lines + Lines;

    protected SKRect Plot => new(44, 12, W - 8, H - Names);

    /// <summary>
    /// Gives a y coordinate, which falls as runs rise: 0 runs lie on Plot.Bottom, and Top reaches
    /// Plot.Top once grown is 1.
    /// </summary>
    protected float HeightOf(float runs) => Plot.Bottom - Plot.Height * runs * grown / Top;

    protected override SKSize Measure(float available) => new(available, 290);

    protected override void OnStart() => this.Change("Grown", 0, 1, .6f, value =>
    {
        grown = value;
        Invalidate();
    });

    protected override void Draw(SKCanvas canvas)
    {
        for (int line = 0; line <= Lines; line++)
        {
            float y = Plot.Bottom - Plot.Height * line / Lines;
            canvas.Line(Plot.Left, y, Plot.Right, y, SKColors.White.Faint(line == 0 ? .3f : .08f), 1.5f);
            if (line > 0) canvas.Text($"{Top / Lines * line}", Plot.Left - 8, y, Letter.Label.Sized(16), 1);
        }
        float over = Plot.Width / Overs;
        for (int i = 0; i < Overs; i++) canvas.Text($"{i + 1}", Plot.Left + (i + .5f) * over, H - Names / 2, Letter.Label.Sized(17), .5f);
    }
}

/// <summary>Both sides' totals, ball by ball.</summary>
sealed class WormGraph : RunGraph
{
    readonly (int Ball, int Total, bool IsOut)[][] worms;

    public WormGraph(Match match) : base(TopOver(Math.Max(match.first_innings.total_runs, match.second_innings.total_runs)), match.total_overs) =>
        worms = [.. new[] { 1, 2 }.Select(innings => match.events
            .Where(step => step.inning == innings && step.IsDelivery())
            .Select(step => (step.over * 6 + step.ball, step.total, step.event_type == "out")).ToArray())];

    protected override void Draw(SKCanvas canvas)
    {
        base.Draw(canvas);
        foreach (var (worm, color) in worms.Zip([MatchGraphs.First, MatchGraphs.Second]))
        {
            if (worm.Length == 0) continue;
            using var builder = new SKPathBuilder();
            builder.MoveTo(At(0, 0));
            foreach (var (ball, total, _) in worm) builder.LineTo(At(ball, total));
            using var line = builder.Detach();
            canvas.Shape(line, color, 5);
            // A second pass, so that the line doesn't cover the wickets.
            foreach (var (ball, total, isOut) in worm)
                if (isOut)
                {
                    var at = At(ball, total);
                    canvas.Disc(at.X, at.Y, 10, SKColors.White);
                    canvas.Disc(at.X, at.Y, 7.5f, Palette.Red);
                }
        }
    }

    /// <summary>
    /// The ball is counted from the start of the innings: over 3, ball 2 is 3 * 6 + 2 = 20, which
    /// in 20 overs lies at 20 / 120 of the width.
    /// </summary>
    SKPoint At(int ball, int total) => new(Plot.Left + Plot.Width * ball / (Overs * 6), HeightOf(total));
}

/// <summary>The runs of each over as bars, with a mark on top for every wicket.</summary>
sealed class ManhattanGraph : RunGraph
{
    readonly MatchInning[] innings;

    /// <summary>
    /// The top starts at 6 and rises only for an over that exceeds it: 14 runs make it 18, and a
    /// later over of 18 leaves it there, its bar just reaching the highest line.
    /// </summary>
    public ManhattanGraph(Match match) : base(
        match.first_innings.over_data.Concat(match.second_innings.over_data).Aggregate(6, (top, over) => over.runs > top ? TopOver(over.runs) : top), match.total_overs) =>
        innings = [match.first_innings, match.second_innings];

    protected override void Draw(SKCanvas canvas)
    {
        base.Draw(canvas);
        float room = Plot.Width / Overs, width = Math.Min(44, room * .36f);
        for (int side = 0; side < innings.Length; side++)
        {
            var color = side == 0 ? MatchGraphs.First : MatchGraphs.Second;
            for (int i = 0; i < innings[side].over_data.Count; i++)
            {
                var over = innings[side].over_data[i];
                float left = Plot.Left + (i + .5f) * room + (side == 0 ? -width - 2 : 2), top = HeightOf(over.runs);
                if (over.runs > 0) canvas.Box(new SKRect(left, top, left + width, Plot.Bottom), Math.Min(8, width / 4), Fill.Down(color.Lighter(.25f), color.Darker(.2f)));
                // Marks stack upwards from the bar's top, 18 apart. An over without runs has no
                // bar but still shows its wickets, just above the base line.
                for (int wicket = 0; wicket < over.wickets; wicket++) canvas.Disc(left + width / 2, top - 11 - wicket * 18, 7.5f, Palette.Red);
            }
        }
    }
}
