/*
 * Draws a slot machine and plays a spin whose outcome is fixed in advance. Spin starts timed
 * animations that write the lever and reel positions through Pull and Roll, which ask for a
 * repaint, and Draw paints from these fields without changing them. The words and lamps follow
 * Spin's own waits, not the end of the animations, so the durations have to fit together.
 */
namespace Vantrel.Game;

/// <summary>The sponsor's slot machine, which a new manager may use once. It always stops at three coins.</summary>
sealed class JackpotMachine : Node
{
    const float Wide = 560, High = 430, Window = 138, Apart = 152, Top = 116;
    /// <summary>
    /// UntilJackpot counts from the start of the spin and has to exceed the longest rest: the last
    /// reel stops at 2.5 seconds, one second before the message.
    /// </summary>
    const double Pulling = .35, UntilJackpot = 3.5, Celebrating = 2, Blinking = .3;

    /// <summary>The seconds after which each reel comes to rest.</summary>
    static readonly float[] rests = [2, 2.2f, 2.5f];

    // the coin has to be the first symbol, because each reel makes whole turns
    static readonly Action<SKCanvas, float, float, float>[] symbols =
    [
        Coins.Money, (canvas, x, y, size) => Equipment.Ball(canvas, x, y, size * .8f), Coins.Reputation,
        (canvas, x, y, size) => Trophy.Cup(canvas, x, y, size, Metal.Silver), Coins.Glintcoin,
    ];

    /// <summary>
    /// The index of the symbol in the middle of each reel, which keeps growing over the turns. With
    /// 1, 3 and 2, no reel shows the coin there before the spin.
    /// </summary>
    readonly float[] at = [1, 3, 2];
    float lever;
    bool isLit;
    string words = "Press to spin!";

    public JackpotMachine() => (Width, Height, Bleed, Untouchable) = (Wide, High, 60, true);

    /// <param name="play">Plays a sound.</param>
    public async Task Spin(Action<string> play)
    {
        var time = Screen!.Time;
        play(Sounds.Click);
        words = "Good luck!";
        this.Change("Lever", 0, 1, (float)Pulling, Pull, Ease.Out).Then(() => this.Change("Lever", 1, 0, (float)Pulling, Pull, Ease.Back));
        foreach (var (reel, seconds) in rests.Index())
        {
            // The targets are 20, 25 and 30, multiples of the five symbols, so each reel ends at
            // index 0.
            float from = at[reel], to = symbols.Length * (4 + reel);
            this.Change($"Reel{reel}", from, to, seconds, value => Roll(reel, value), Ease.InOut).Then(() => play(Sounds.WheelTick));
        }
        await time.RealSeconds(UntilJackpot);
        words = "Jackpot!";
        play(Sounds.CardGreat);
        // Runs seven times, with about .2 seconds left at the last, so the odd number of switches
        // leaves isLit true.
        for (double left = Celebrating; left > 0; left -= Blinking)
        {
            isLit = !isLit;
            Invalidate();
            await time.RealSeconds(Blinking);
        }
    }

    void Pull(float value)
    {
        lever = value;
        Invalidate();
    }

    void Roll(int reel, float value)
    {
        at[reel] = value;
        Invalidate(PlaceOf(reel).Grown(6));
    }

    static SKRect PlaceOf(int reel) => SKRect.Create((Wide - 70) / 2 + (reel - 1) * Apart - Window / 2, Top, Window, 230);

    protected override void Draw(SKCanvas canvas)
    {
        var (gold, body) = (Metal.Gold, new SKRect(0, 0, Wide - 70, High));
        // The lever comes first so that the body covers the inner end of its joint.
        DrawLever(canvas, body.Right);
        canvas.Shadow(body, 46, Palette.Night, 40, 14);
        canvas.Box(body, 46, gold.Face);
        canvas.Box(body.Grown(-12), 36, Fill.Down(Palette.Red, Palette.RedDeep.Darker(.2f)));
        canvas.Text(words, body.MidX, 66, Letter.BigTitle.In(Palette.GoldLight), .5f);
        for (int reel = 0; reel < at.Length; reel++) DrawReel(canvas, PlaceOf(reel), at[reel]);
        for (int i = 0; i < 11; i++)
            canvas.Disc(body.Left + 42 + i * (body.Width - 84) / 10, body.Bottom - 44, 11, (i % 2 == 0) == isLit ? Palette.GoldLight : gold.Deep);
    }

    static void DrawReel(SKCanvas canvas, SKRect r, float at)
    {
        canvas.Box(r.Grown(6), 20, Metal.Gold.Deep);
        using var inside = canvas.Inside(r, 16);
        canvas.Box(r, 0, Fill.Down(Palette.Off, SKColors.White, SKColors.White, Palette.Off));
        float apart = r.Height * .62f;
        // Higher indexes are drawn further up, so symbols move down as the reel turns. At 3.25,
        // symbol 3 is 35.65 below the middle and symbol 5 wraps to the coin. The second remainder
        // turns an index of -1 into 4.
        for (int i = (int)MathF.Floor(at) - 1; i <= (int)at + 2; i++)
            symbols[(i % symbols.Length + symbols.Length) % symbols.Length](canvas, r.MidX, r.MidY + (at - i) * apart, Window * .76f);
    }

    void DrawLever(SKCanvas canvas, float x)
    {
        var knob = new SKPoint(x + 40, 90 + 190 * lever);
        canvas.Box(SKRect.Create(x - 6, 210, 34, 60), 10, Metal.Iron.Face);
        canvas.Line(x + 20, 240, knob.X, knob.Y, Metal.Iron.Body, 16);
        canvas.Disc(knob.X, knob.Y, 28, Fill.Down(Palette.Red.Lighter(.3f), Palette.RedDeep));
    }
}
