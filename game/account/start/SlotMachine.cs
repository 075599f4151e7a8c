namespace Vantrel.Game;

/// <summary>The sponsor's slot machine, which a new manager may use once. It always stops at three coins.</summary>
sealed class SlotMachine : Node
{
    const float MachineWidth = 560;
    const float MachineHeight = 430;

    /// <summary>The width of the machine without its lever.</summary>
    const float BodyWidth = MachineWidth - 70;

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

    /// <summary>Pulls the lever, and returns after the reels have stopped and the lamps have celebrated.</summary>
    /// <param name="play">Plays a sound.</param>
    public async Task Spin(Action<string> play)
    {
        var time = Screen!.Time;
        play(Sounds.Click);
        message = "Good luck!";
        PullLever();
        TurnReels(play);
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

    /// <summary>Moves the lever down and back up.</summary>
    void PullLever() =>
        this.Animate("Lever", 0, 1, (float)PullSeconds, MoveLever, Ease.Out)
            .Then(() => this.Animate("Lever", 1, 0, (float)PullSeconds, MoveLever, Ease.Back));

    /// <summary>Turns each reel a few times, until it stops at the coin.</summary>
    void TurnReels(Action<string> play)
    {
        foreach (var (reel, seconds) in reelSeconds.Index())
        {
            int turns = 4 + reel;
            this.Animate(
                    $"Reel{reel}",
                    reelPositions[reel],
                    turns * symbols.Length,
                    seconds,
                    position => TurnReel(reel, position),
                    Ease.InOut
                )
                .Then(() => play(Sounds.WheelTick));
        }
    }

    void MoveLever(float value)
    {
        leverPosition = value;
        Invalidate();
    }

    void TurnReel(int reel, float position)
    {
        reelPositions[reel] = position;
        Invalidate(GetReelArea(reel).Grown(6));
    }

    static SKRect GetReelArea(int reel)
    {
        const int MiddleReel = 1;
        float centerX = BodyWidth / 2 + (reel - MiddleReel) * ReelDistance;
        return SKRect.Create(centerX - ReelWidth / 2, ReelTop, ReelWidth, 230);
    }

    protected override void Draw(SKCanvas canvas)
    {
        var body = new SKRect(0, 0, BodyWidth, MachineHeight);
        DrawLever(canvas, body.Right);
        canvas.DrawShadow(body, 46, Palette.Night, 40, 14);
        canvas.DrawBox(body, 46, Metal.Gold.FlatFill);
        canvas.DrawBox(body.Grown(-12), 36, Fill.Vertical(Palette.Red, Palette.RedDeep.Darken(.2f)));
        canvas.DrawText(message, body.MidX, 66, TextStyles.BigTitle.WithColor(Palette.GoldLight), .5f);
        for (int reel = 0; reel < reelPositions.Length; reel++)
            DrawReel(canvas, GetReelArea(reel), reelPositions[reel]);
        DrawLamps(canvas, body);
    }

    /// <summary>Draws a row of lamps. Every other one is on, and they switch when <see cref="isLit"/> changes.</summary>
    void DrawLamps(SKCanvas canvas, SKRect body)
    {
        const int LampCount = 11;
        for (int i = 0; i < LampCount; i++)
        {
            bool isEven = i % 2 == 0;
            float x = body.Left + 42 + i * (body.Width - 84) / (LampCount - 1);
            canvas.DrawDisc(x, body.Bottom - 44, 11, isEven == isLit ? Palette.GoldLight : Metal.Gold.Deep);
        }
    }

    /// <param name="position">The symbol in the middle of the reel. The fractional part says how far the reel has turned
    /// towards the next one.</param>
    static void DrawReel(SKCanvas canvas, SKRect area, float position)
    {
        canvas.DrawBox(area.Grown(6), 20, Metal.Gold.Deep);
        using var inside = canvas.ClipTo(area, 16);
        canvas.DrawBox(area, 0, Fill.Vertical(Palette.Disabled, SKColors.White, SKColors.White, Palette.Disabled));
        float distance = area.Height * .62f;
        int current = (int)MathF.Floor(position);
        for (int i = current - 1; i <= current + 2; i++)
        {
            var drawSymbol = symbols[(i + symbols.Length) % symbols.Length];
            drawSymbol(canvas, area.MidX, area.MidY + (position - i) * distance, ReelWidth * .76f);
        }
    }

    /// <param name="x">The right side of the machine, where the lever is.</param>
    void DrawLever(SKCanvas canvas, float x)
    {
        var joint = SKRect.Create(x - 6, 210, 34, 60);
        var knob = new SKPoint(x + 40, 90 + 190 * leverPosition);
        canvas.DrawBox(joint, 10, Metal.Iron.FlatFill);
        canvas.DrawLine(x + 20, joint.MidY, knob.X, knob.Y, Metal.Iron.Body, 16);
        canvas.DrawDisc(knob.X, knob.Y, 28, Fill.Vertical(Palette.Red.Lighten(.3f), Palette.RedDeep));
    }
}
