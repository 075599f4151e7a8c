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
        canvas.ClipRect(Box);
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
    const float Tallest = 300, Least = 112;

    // without a ball to play
    static readonly Pose
        cheer = new(new(0, -88), 2, new(-26, 0), new(26, 0), default, new(58, -126), 168),
        dejected = new(new(-4, -86), 15, new(-20, 0), new(16, 0), default, new(40, -88), 8),
        handshake = new(new(0, -88), 6, new(-22, 0), new(20, 0), new(-16, -84), new(60, -104));

    readonly MatchOutcome outcome;
    readonly PlayerLook own, opponent;

    public AfterMatchPlayers(Match match, MatchOutcome outcome, bool is_away)
    {
        (Kept, Bleed, Untouchable, this.outcome) = (true, 90, true, outcome);
        var (home, away) = (Jersey.Of(match.home_team_jersey_type), Jersey.Of(match.away_team_jersey_type));
        (own, opponent) = is_away ? (away.Figure(), home.Figure(1)) : (home.Figure(), away.Figure(1));
    }

    protected override SKSize Measure(float available) => new(available, Least);

    protected override void Draw(SKCanvas canvas)
    {
        // where there is little room, the legs are hidden; a raised bat needs more of it
        var (large, reach) = outcome == MatchOutcome.Won ? (1.15f, 1.08f) : (1.35f, .96f);
        float height = Math.Min(Tallest, H * large), feet = Math.Max(H + 34, height * reach), x = W / 2;
        switch (outcome)
        {
            case MatchOutcome.Won: Cricketer.Batsman(canvas, x - 10, feet, height, own, cheer); break;
            case MatchOutcome.Lost: Cricketer.Batsman(canvas, x - 10, feet, height, own, dejected); break;
            default:
                float apart = height * .29f;
                Cricketer.Fielder(canvas, x + apart, feet, height, opponent, handshake, toLeft: true);
                Cricketer.Fielder(canvas, x - apart, feet, height, own, handshake);
                break;
        }
    }
}
