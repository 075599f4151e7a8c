/*
 * Checks widgets whose look changes over time: a countdown, a counter, a partly filled area, a
 * chart and a shower of particles. Each test starts a change, steps the screen by chosen frame
 * lengths, and compares texts, bar sizes, pixels or counts halfway and at the end.
 */
namespace Vantrel.Stage.Tests;

/// <summary>What counts, fills, grows and flies.</summary>
public class FiguresTests
{
    static readonly TextStyle style = new(Face.Figures, 30, SKColors.White);

    sealed class Bars : Chart
    {
        /// <summary>
        /// At 120 by 120 this leaves an area from 10 to 110, in which a value of 20 is 100 high.
        /// </summary>
        public Bars() => (Padding, Highest) = (10, 20);

        public SKRect this[int number] => Bar(number, 1);
    }

    readonly Screen screen = new();
    readonly List<string> log = [];

    [Fact]
    public void A_countdown_keeps_its_deadline_however_uneven_the_frames_are()
    {
        var left = screen.Add(new Countdown(style, seconds => $"{seconds} s") { Ticked = seconds => log.Add($"{seconds}"), Over = () => log.Add("over") });
        // The countdown must go on although scaled time stands still.
        screen.Time.Scale = 0;
        left.Start(4);
        Assert.Equal("4 s", left.Text);
        // The seconds left are rounded up: after 1.1 seconds 2.9 are left, shown as 3. Frames that
        // stay within the same second log nothing, and the long last one adds nothing after the
        // end.
        foreach (float frame in new[] { .4f, .5f, .2f, .95f, .9f, .02f, .95f, .2f, 5 }) screen.Step(frame);
        Assert.Equal(["4", "3", "2", "1", "0", "over"], log);

        left.Start(100);
        left.Start(10);
        // The second Start replaces the first. 1.5 seconds are left, shown as 2, and the text next
        // changes in .5.
        screen.Step(8.5f);
        Assert.Equal("2 s", left.Text);
        Assert.Equal(.5, screen.Time.UntilDue!.Value, 3);
    }

    [Fact]
    public void A_counter_arrives_at_the_very_figure()
    {
        var money = screen.Add(new Counter(style, value => $"{value}", 1000));
        // This is 2^53 + 1, which a double can't hold, so the last figure must not come from
        // floating-point interpolation.
        money.CountTo(9_007_199_254_740_993, 1);
        screen.Step(.5f);
        Assert.InRange(long.Parse(money.Text), 1001, 9_007_199_254_740_992);
        screen.Step(.6f);
        Assert.Equal("9007199254740993", money.Text);
        money.CountTo(5, 0);
        screen.Step(0);
        Assert.Equal("5", money.Text);
    }

    /// <summary>
    /// The flags follow the order of the four points below. Half of Right is the left side, half of
    /// Up the bottom, and half of Round the right side, clockwise from the top.
    /// </summary>
    [Theory]
    [InlineData(FillWay.Right, true, true, false, false)]
    [InlineData(FillWay.Up, false, true, true, false)]
    [InlineData(FillWay.Round, false, false, true, true)]
    public void A_part_of_it_is_seen(FillWay way, bool topLeft, bool bottomLeft, bool bottomRight, bool topRight)
    {
        screen.Add(new Filled { Way = way, Amount = .5f, Width = 200, Height = 200, Anchor = default(SKPoint), Child = new Block(SKColors.Red) });
        using var picture = screen.Picture();
        Assert.Equal((topLeft, bottomLeft, bottomRight, topRight),
            (Seen(40, 30), Seen(40, 170), Seen(160, 170), Seen(160, 30)));
        bool Seen(int x, int y) => picture.GetPixel(x, y).Alpha > 0;
    }

    [Fact]
    public void New_figures_grow_out_of_the_old_ones()
    {
        var bars = screen.Add(new Bars { Width = 120, Height = 120, Anchor = default(SKPoint) });
        screen.Step(0);
        bars.Show([10, 20], 1);
        screen.Step(.3f);
        Assert.InRange(bars[1].Height, 1, 99);
        screen.Rest();
        Assert.Equal(new SKRect(60, 10, 110, 110), bars[1]);
        // Bar 1 must start from its old height of 100. It ends at 5 / 20 of that, while 30 is cut
        // off at the highest value.
        bars.Show([10, 5, 30], 1);
        Assert.Equal(100, bars[1].Height);
        screen.Rest();
        Assert.Equal((50, 25, 100), (bars[0].Height, bars[1].Height, bars[2].Height));
        bars.Show([]);
        screen.Rest();
    }

    [Fact]
    public void A_shower_takes_no_memory_touches_only_its_place_and_ends()
    {
        int drawn = 0;
        var sparks = screen.Add(new Particles(100, (SKCanvas _, in Particle _) => drawn++));
        screen.Rest();
        // Of 150 particles, the 50 beyond the capacity are dropped.
        sparks.Burst(new(200, 300), 150, speed: 400);
        Assert.Equal(100, sparks.Count);
        for (int i = 0; i < 20; i++) screen.Step(1 / 60f);
        Assert.All(screen.TakeTouched(), area => Assert.True(area.Bottom < 700 && area.Right < 500));

        // The frames before this have already done any one-time allocation. Now 20 frames may take
        // 1000 bytes each on average.
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 20; i++) screen.Step(1 / 60f);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 20 * 1000);
        screen.Picture().Dispose();
        Assert.Equal(100, drawn);
        screen.Rest();
        Assert.Equal(0, sparks.Count);
    }
}
