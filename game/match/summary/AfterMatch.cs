namespace Vantrel.Game;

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
        var (home, away) = (Shirts.Of(match, home: true), Shirts.Of(match, home: false));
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
