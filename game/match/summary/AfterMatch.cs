namespace Vantrel.Game;

/// <summary>The ground by night when a match is over, with the light that the result throws on it.</summary>
sealed class AfterMatchGround : Node
{
    const float Light = 330;
    const int Rays = 16;

    public AfterMatchGround() => (Kept, Solid) = (true, true);

    public MatchOutcome Outcome { get; set { field = value; Invalidate(); } }

    protected override void Draw(SKCanvas canvas)
    {
        Look.Stadium.Draw(canvas, Box.Moved(0, -150), floodlit: true);
        canvas.Box(new SKRect(0, 420, W, H), 0, Fill.Down(Palette.Ground.Faint(0), Palette.Ground, Palette.Night));
        if (Outcome == MatchOutcome.Lost)
        {
            canvas.Box(Box, 0, Palette.Night.Faint(.5f));
            return;
        }
        var (bright, deep) = Outcome == MatchOutcome.Won ? (Palette.GoldLight, Palette.Gold) : (Palette.Cyan, Palette.Blue);
        for (int i = 0; i < Rays; i++)
            using (canvas.At(W / 2, Light, turn: i * 360f / Rays)) canvas.Shape("M0,0 L-60,-700 L60,-700 Z", Fill.Down(deep.Faint(0), deep.Faint(.2f)));
        canvas.Disc(W / 2, Light, 300, Fill.Glow(bright.Faint(.6f), deep.Faint(.2f), deep.Faint(0)));
    }
}

/// <summary>Who is seen on the ground after the match. They stand behind what lies below them.</summary>
sealed class AfterMatchPlayers : Node
{
    const float Tallest = 300;

    // without a ball to play
    static readonly Pose
        cheer = new(new(0, -88), 2, new(-26, 0), new(26, 0), default, new(58, -126), 168),
        dejected = new(new(-4, -86), 15, new(-20, 0), new(16, 0), default, new(40, -88), 8),
        handshake = new(new(0, -88), 6, new(-22, 0), new(20, 0), new(-16, -84), new(60, -104));

    public AfterMatchPlayers() => (Kept, Bleed, Untouchable) = (true, 90, true);

    public MatchOutcome Outcome { get; set { field = value; Invalidate(); } }
    public Kit Own { get; set { field = value; Invalidate(); } } = Jersey.Kits[0];
    public Kit Opponents { get; set { field = value; Invalidate(); } } = Jersey.Kits[0];

    protected override void Draw(SKCanvas canvas)
    {
        // where there is little room, only the legs are hidden
        float height = Math.Min(Tallest, H * 1.35f), feet = Math.Max(H + 34, height * .96f), x = W / 2;
        switch (Outcome)
        {
            case MatchOutcome.Won: Cricketer.Batsman(canvas, x - 10, feet, height, Own.Figure(), cheer); break;
            case MatchOutcome.Lost: Cricketer.Batsman(canvas, x - 10, feet, height, Own.Figure(), dejected); break;
            default:
                float apart = height * .29f;
                Cricketer.Fielder(canvas, x + apart, feet, height, Opponents.Figure(1), handshake, toLeft: true);
                Cricketer.Fielder(canvas, x - apart, feet, height, Own.Figure(), handshake);
                break;
        }
    }
}
