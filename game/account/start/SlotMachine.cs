namespace Vantrel.Game;

/// <summary>The sponsor's slot machine, which a new manager may use once. It always stops at three coins.</summary>
sealed class SlotMachine : Node
{
    const float MachineWidth = 560;
    const float MachineHeight = 430;
    const float ReelWidth = 138;
    const float ReelDistance = 152;
    const float ReelTop = 116;
    const double PullSeconds = .35;
    const double SpinSeconds = 3.5;
    const double CelebrationSeconds = 2;
    const double BlinkInterval = .3;

    /// <summary>The number of seconds after which each reel stops.</summary>
    static readonly float[] reelSeconds = [2, 2.2f, 2.5f];

    // the coin must be the first symbol, because that is where all reels stop
    static readonly Action<SKCanvas, float, float, float>[] symbols =
    [
        Coins.DrawMoney,
        (canvas, x, y, size) => Equipment.DrawBall(canvas, x, y, size * .8f),
        Coins.DrawReputation,
        (canvas, x, y, size) => Trophy.DrawCup(canvas, x, y, size, Metal.Silver),
        Coins.DrawGlintcoin,
    ];

    readonly float[] reelPositions = [1, 3, 2];
    float leverPosition;
    bool isLit;
    string message = "Press to spin!";

    public SlotMachine()
    {
        Width = MachineWidth;
        Height = MachineHeight;
        Bleed = 60;
        IgnoresInput = true;
    }

    /// <param name="play">Plays a sound.</param>
    public async Task Spin(Action<string> play)
    {
        var time = Screen!.Time;
        play(Sounds.Click);
        message = "Good luck!";
        this.Animate("Lever", 0, 1, (float)PullSeconds, MoveLever, Ease.Out)
            .Then(() => this.Animate("Lever", 1, 0, (float)PullSeconds, MoveLever, Ease.Back));
        foreach (var (reel, seconds) in reelSeconds.Index())
        {
            float from = reelPositions[reel];
            float to = symbols.Length * (4 + reel);
            this.Animate($"Reel{reel}", from, to, seconds, value => TurnReel(reel, value), Ease.InOut)
                .Then(() => play(Sounds.WheelTick));
        }
        await time.RealSeconds(SpinSeconds);
        message = "Jackpot!";
        play(Sounds.CardGreat);
        for (double secondsLeft = CelebrationSeconds; secondsLeft > 0; secondsLeft -= BlinkInterval)
        {
            isLit = !isLit;
            Invalidate();
            await time.RealSeconds(BlinkInterval);
        }
    }

    void MoveLever(float value)
    {
        leverPosition = value;
        Invalidate();
    }

    void TurnReel(int reel, float value)
    {
        reelPositions[reel] = value;
        Invalidate(ReelArea(reel).Grown(6));
    }

    static SKRect ReelArea(int reel) =>
        SKRect.Create((MachineWidth - 70) / 2 + (reel - 1) * ReelDistance - ReelWidth / 2, ReelTop, ReelWidth, 230);

    protected override void Draw(SKCanvas canvas)
    {
        var gold = Metal.Gold;
        var body = new SKRect(0, 0, MachineWidth - 70, MachineHeight);
        DrawLever(canvas, body.Right);
        canvas.Shadow(body, 46, Palette.Night, 40, 14);
        canvas.Box(body, 46, gold.FlatFill);
        canvas.Box(body.Grown(-12), 36, Fill.Vertical(Palette.Red, Palette.RedDeep.Darker(.2f)));
        canvas.Text(message, body.MidX, 66, TextStyles.BigTitle.In(Palette.GoldLight), .5f);
        for (int reel = 0; reel < reelPositions.Length; reel++)
            DrawReel(canvas, ReelArea(reel), reelPositions[reel]);
        for (int i = 0; i < 11; i++)
            canvas.Disc(
                body.Left + 42 + i * (body.Width - 84) / 10,
                body.Bottom - 44,
                11,
                (i % 2 == 0) == isLit ? Palette.GoldLight : gold.Deep
            );
    }

    static void DrawReel(SKCanvas canvas, SKRect r, float position)
    {
        canvas.Box(r.Grown(6), 20, Metal.Gold.Deep);
        using var inside = canvas.ClipTo(r, 16);
        canvas.Box(r, 0, Fill.Vertical(Palette.Disabled, SKColors.White, SKColors.White, Palette.Disabled));
        float distance = r.Height * .62f;
        for (int i = (int)MathF.Floor(position) - 1; i <= (int)position + 2; i++)
            symbols[(i % symbols.Length + symbols.Length) % symbols.Length]
                (canvas, r.MidX, r.MidY + (position - i) * distance, ReelWidth * .76f);
    }

    void DrawLever(SKCanvas canvas, float x)
    {
        var knob = new SKPoint(x + 40, 90 + 190 * leverPosition);
        canvas.Box(SKRect.Create(x - 6, 210, 34, 60), 10, Metal.Iron.FlatFill);
        canvas.Line(x + 20, 240, knob.X, knob.Y, Metal.Iron.Body, 16);
        canvas.Disc(knob.X, knob.Y, 28, Fill.Vertical(Palette.Red.Lighter(.3f), Palette.RedDeep));
    }
}
