namespace Vantrel.Game;

/// <summary>Animates one ball on the ground, from the run-up until the bowler has walked back.</summary>
/// <param name="sector">The sector into which the ball is hit, counted from 1. With any other number, the direction is
/// unknown, and the ball disappears once it has been hit.</param>
/// <param name="play">Plays a sound, given by its name.</param>
/// <param name="seen">Called when the outcome of the ball becomes visible, with the player who has the ball, or null if
/// nobody has.</param>
sealed class BallAnimation(
    PeopleOnGround people,
    BowlingAction bowling,
    MatchEvent ball,
    int sector,
    Dice dice,
    Action<string> play,
    Action<GroundPerson?> seen
)
{
    const float WalkBackSeconds = .7f;
    const float CelebrationSeconds = 1.2f;

    static readonly SKPoint batSpot = new(0, -.19f);
    static readonly SKPoint behindStumps = new(0, -.42f);

    readonly Ground ground = people.Ground;
    readonly FieldersOnGround side = people.Fielding;
    readonly GroundPerson bowler = people.Fielding.Bowler;
    readonly GroundPerson? striker = people.Batsmen.Striker;

    public bool IsLofted { get; init; }

    /// <summary>The spot at which the bowler aims. If null, the ball bounces at a random spot.</summary>
    public SKPoint? Bounce { get; init; }

    /// <summary>
    /// The spots on the boundary towards which earlier balls of the over were hit, so that each ball finds a different
    /// gap. The animation adds the spot for its own ball.
    /// </summary>
    public ICollection<SKPoint> UsedGaps { get; init; } = [];

    bool IsWide => ball.EventType == EventKind.Wide;

    /// <summary>Whether the batsman is out, but not run out: a run-out is animated like a run.</summary>
    bool IsOut => ball.IsDismissal();
    bool IsBoundary => !IsOut && ball.Runs is 4 or 6;
    bool IsCaught =>
        ball.ModeOfDismissal
            is not (Dismissal.Bowled or Dismissal.LegBefore or Dismissal.CaughtBehind or Dismissal.Stumped);
    bool IsHit => !IsWide && ball.ModeOfDismissal is not (Dismissal.Bowled or Dismissal.LegBefore or Dismissal.Stumped);

    public async Task Play()
    {
        await people.Batsmen.TakeGuard();
        await Bowl();
        if (IsWide)
            await PlayWide();
        else if (sector is < 1 or > Sector.Count && (!IsOut || IsCaught))
            await PlayUnseen();
        else if (IsOut)
            await PlayWicket();
        else if (IsBoundary)
            await PlayBoundary();
        else if (ball.Runs > 0)
            await PlayRuns();
        else
            await PlayDotBall();
        await ReturnToPositions();
    }

    async Task Bowl()
    {
        bowler.HasBall = true;
        side.WalkIn(bowling.RunUpSeconds + .2f);
        bowler.Swing(0, 1, .34f, delay: bowling.RunUpSeconds - .24f);
        striker?.Swing(0, .2f, .35f, delay: bowling.RunUpSeconds - .1f);
        await bowler.RunTo(bowling.ReleasePoint, bowling.RunUpSeconds).UntilEnded();
        play(Sounds.BowlerWhoosh);
        bowler.HasBall = false;
        ground.Ball.TrailColor = SKColors.White;
        bowler
            .RunTo(bowling.ReleasePoint + new SKPoint(bowling.ReleasePoint.X, -.06f), .3f)
            .Then(() => bowler.Stroke = null);

        var bounce = Bounce ?? dice.Pick(BowlingAction.Bounces) - new SKPoint(bowling.Turn, 0);
        await ground.Ball.Fly(bowling.ReleasePoint, bounce, bowling.Height, bowling.FlightSeconds * .68f).UntilEnded();
        striker?.Swing(.2f, .5f, bowling.FlightSeconds * .32f);
        await ground.Ball.Fly(bounce, batSpot, bowling.Height * .4f, bowling.FlightSeconds * .32f).UntilEnded();
        striker?.Swing(.5f, 1, .18f);
        if (IsBoundary || IsOut && IsCaught)
            ground.Ball.TrailColor = BallMark.Of(ball).Color.Lighter(.2f);
        if (IsHit)
            play(
                ball.Runs switch
                {
                    4 or 6 => Sounds.BatHard,
                    0 => Sounds.BatSoft,
                    _ => Sounds.BatHit,
                }
            );
    }

    /// <summary>Plays a four or a six: the nearest fielder runs after the ball, but too late.</summary>
    async Task PlayBoundary()
    {
        var rope = FindGap();
        var beyondRope = Geometry.Lerp(batSpot, rope, 1.07f);
        var chaser = side.Nearest(rope);
        chaser.RunTo(Geometry.Lerp(chaser.Spot, rope, .75f), 1.1f);
        if (ball.Runs == 6)
            await Loft(beyondRope, 140 + 40 * ball.ShotPower, 1.5f);
        else if (IsLofted)
        {
            int bounces = Math.Max(1, ball.BounceCount);
            var down = Geometry.Lerp(batSpot, rope, .9f - .1f * bounces);
            await Loft(down, 90, .95f);
            for (int left = bounces; left > 0; left--)
            {
                var next = Geometry.Lerp(down, beyondRope, 1f / left);
                await ground.Ball.Hit(down, next, 6 + 10 * left / bounces, .14f + .21f / bounces).UntilEnded();
                down = next;
            }
        }
        else
            await ground.Ball.Hit(batSpot, beyondRope, 5, 1.1f, t => 1 - MathF.Pow(1 - t, 1.5f)).UntilEnded();
        seen(null);
        ground.Ball.Hide();
        people.Signal(ball);
        people.Cheer(rope, people.IsFavouriteBatting, ball.Runs == 6 ? 1 : .5f);
        if (people.IsFavouriteBatting)
            play(ball.Runs == 6 ? Sounds.CheerForSix : Sounds.CheerForFour);
    }

    /// <summary>
    /// Hits the ball high into the air. The sound is the same for boundaries and catches, so that it doesn't give away
    /// the outcome.
    /// </summary>
    async Task Loft(SKPoint to, float height, float seconds)
    {
        play(Sounds.Suspense);
        await ground.Ball.Hit(batSpot, to, height, seconds).UntilEnded();
    }

    SKPoint FindGap()
    {
        var gaps = Sector.GapsIn(sector, side.Fielders);
        var gap = dice.Pick(gaps.Except(UsedGaps).DefaultIfEmpty(gaps[0]).ToArray());
        UsedGaps.Add(gap);
        return gap;
    }

    /// <summary>Plays runs between the wickets, while a fielder fetches the ball.</summary>
    async Task PlayRuns()
    {
        var rope = ball.Runs > 1 ? FindGap() : Sector.RopeSpotTowards(sector, side.Fielders);
        var spot = Geometry.Lerp(
            batSpot,
            rope,
            ball.Runs switch
            {
                1 => .62f,
                2 => .8f,
                _ => .93f,
            }
        );
        float rollSeconds = .55f + .25f * ball.Runs;
        ground.Ball.Hit(batSpot, spot, 8, rollSeconds, Ease.Out);
        var fielder = FieldersOnGround.Nearest([side.Keeper, .. side.Fielders], spot);
        var back = ThrowIn(fielder, fielder.RunTo(spot, rollSeconds + .05f));
        await people.Batsmen.Run(ball.Runs);
        seen(fielder);
        await back;
    }

    async Task ThrowIn(GroundPerson fielder, Tween arrives)
    {
        await arrives.UntilEnded();
        fielder.FaceTowards(FieldersOnGround.Wicket);
        await ground.Ball.Fly(fielder.Spot, behindStumps, 36, .5f).UntilEnded();
        play(Sounds.BallTip);
        ground.Ball.Hide();
    }

    /// <summary>Plays a wide, which goes past the bat to the keeper.</summary>
    async Task PlayWide()
    {
        await ground.Ball.Fly(batSpot, side.Keeper.Spot, 10, .28f).UntilEnded();
        seen(side.Keeper);
        ground.Ball.Hide();
    }

    /// <summary>
    /// Plays a ball without a run. The ball goes straight to a close fielder in the sector. If there is none, the
    /// batsman hits it softly, and the nearest fielder picks it up.
    /// </summary>
    async Task PlayDotBall()
    {
        var rope = Sector.RopeSpotTowards(sector, side.Close);
        var fielder = FieldersOnGround.Nearest(side.Close, Geometry.Lerp(batSpot, rope, .6f));
        bool isInSector = Sector.At(fielder.Home) == sector;
        var spot = isInSector ? Geometry.Lerp(batSpot, fielder.Spot, .92f) : Geometry.Lerp(batSpot, rope, .3f);
        if (!isInSector)
            fielder = FieldersOnGround.Nearest([side.Keeper, .. side.Close], spot);
        fielder.RunTo(spot, .5f);
        await ground.Ball.Hit(batSpot, spot, 4, .2f + SKPoint.Distance(batSpot, spot) * .8f, Ease.Out).UntilEnded();
        seen(fielder);
        ground.Ball.Hide();
    }

    /// <summary>
    /// Plays a ball whose direction is unknown: it disappears when it has been hit, but the batsmen still run.
    /// </summary>
    async Task PlayUnseen()
    {
        ground.Ball.Hide();
        if (!IsOut && !IsBoundary)
            await people.Batsmen.Run(Math.Max(0, ball.Runs));
        seen(null);
        if (IsOut)
            people.Batsmen.Dismiss(ball.BatsmanId);
    }

    async Task PlayWicket()
    {
        var hero = ball.ModeOfDismissal switch
        {
            Dismissal.Bowled => await PlayBowled(),
            Dismissal.LegBefore => await PlayLegBefore(),
            Dismissal.CaughtBehind => await PlayCaughtBehind(),
            Dismissal.Stumped => await PlayStumped(),
            _ => await PlayCaught(),
        };
        seen(hero);
        ground.Ball.Hide();
        people.Signal(ball);
        people.Cheer(hero.Spot, !people.IsFavouriteBatting, .8f);
        play(people.IsFavouriteBatting ? Sounds.Groan : Sounds.CheerForWicket);
        people.Batsmen.Dismiss(ball.RunOutBatsmanId != 0 ? ball.RunOutBatsmanId : ball.BatsmanId);
        side.Celebrate(hero);
    }

    async Task<GroundPerson> PlayBowled()
    {
        await ground.Ball.Fly(batSpot, GroundStumps.Spot, 2, .1f).UntilEnded();
        play(Sounds.Stumps);
        ground.Stumps.Break();
        return bowler;
    }

    /// <summary>
    /// Plays a leg before wicket: the bowler and the keeper appeal, and the umpire takes a moment to decide.
    /// </summary>
    async Task<GroundPerson> PlayLegBefore()
    {
        play(Sounds.BallTip);
        bowler.FaceTowards(people.Umpire.Spot);
        bowler.RaiseArms(1);
        side.Keeper.RaiseArms(1);
        await ground.Screen!.Time.Seconds(.8);
        return bowler;
    }

    async Task<GroundPerson> PlayCaughtBehind()
    {
        await ground.Ball.Fly(batSpot, side.Keeper.Spot, 10, .28f).UntilEnded();
        return side.Keeper;
    }

    /// <summary>
    /// Plays a stumping: the ball passes the bat, and the keeper breaks the stumps before the batsman is back in his
    /// crease.
    /// </summary>
    async Task<GroundPerson> PlayStumped()
    {
        await PlayCaughtBehind();
        ground.Ball.Hide();
        await side.Keeper.RunTo(Geometry.Lerp(GroundStumps.Spot, behindStumps, .4f), .35f).UntilEnded();
        play(Sounds.Stumps);
        ground.Stumps.Break();
        return side.Keeper;
    }

    async Task<GroundPerson> PlayCaught()
    {
        var rope = Sector.RopeSpotTowards(sector, side.Fielders);
        var fielder = side.Nearest(Geometry.Lerp(batSpot, rope, .65f));
        var catchSpot = Geometry.Lerp(fielder.Spot, Geometry.Lerp(batSpot, rope, .7f), .5f);
        fielder.RunTo(catchSpot, .8f).Then(() => fielder.RaiseArms(1));
        await Loft(catchSpot, 130, 1.25f);
        return fielder;
    }

    async Task ReturnToPositions()
    {
        if (IsOut || IsBoundary)
            await ground.Screen!.Time.Seconds(CelebrationSeconds);
        ground.Ball.Hide();
        ground.Stumps.Mend();
        striker?.Stroke = null;
        bowler.Stroke = null;
        side.ReturnToPositions();
        await side.ReturnToPosition(bowler, WalkBackSeconds).UntilEnded();
    }
}
