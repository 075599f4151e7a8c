namespace Vantrel.Game;

/// <summary>Animates one ball on the ground, from the run-up until the bowler has walked back.</summary>
/// <param name="sector">The sector into which the ball is hit, counted from 1. With any other number, the direction is
/// unknown, and the ball disappears once it has been hit.</param>
/// <param name="playSound">Plays a sound, given by its name.</param>
/// <param name="onOutcomeVisible">Called when the outcome of the ball becomes visible, with the player who has the
/// ball, or null if nobody has.</param>
sealed class BallAnimation(
    PeopleOnGround people,
    BowlingAction bowling,
    MatchEvent ball,
    int sector,
    Dice dice,
    Action<string> playSound,
    Action<GroundPerson?> onOutcomeVisible
)
{
    const float WalkBackSeconds = .7f;
    const float CelebrationSeconds = 1.2f;

    static readonly SKPoint batSpot = new(0, -.19f);
    static readonly SKPoint behindStumps = new(0, -.42f);

    readonly Ground ground = people.Ground;
    readonly FieldersOnGround fielding = people.Fielding;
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

    /// <summary>
    /// Where the ball reaches the batsman. If he doesn't hit it, it passes the stumps on his off side, and a wide ball
    /// passes too far away to be hit.
    /// </summary>
    SKPoint PassingSpot
    {
        get
        {
            float distance = ball switch
            {
                { EventType: EventKind.Wide } => .13f,
                { IsMissed: true } => .035f,
                _ => 0,
            };
            bool isOffSideOnRight = striker is { LeftHanded: true };
            return batSpot + new SKPoint(isOffSideOnRight ? distance : -distance, 0);
        }
    }

    /// <summary>Whether the striker is run out before he has completed a run.</summary>
    bool IsRunOutAtOnce => ball.IsRunOut() && ball.Runs <= 0;

    /// <summary>Whether the batsman is out. A run-out after a completed run is animated like a run.</summary>
    bool IsOut => ball.IsDismissal() || IsRunOutAtOnce;
    bool IsBoundary => !IsOut && ball.Runs is 4 or 6;

    /// <summary>
    /// Whether a fielder catches the ball. If the keeper does, it doesn't count as hit into the field.
    /// </summary>
    bool IsCaughtInField =>
        ball.IsDismissal()
        && ball.ModeOfDismissal
            is not (Dismissal.Bowled or Dismissal.LegBefore or Dismissal.CaughtBehind or Dismissal.Stumped);

    bool IsDropped => ball.DroppedCatch > 0;

    /// <summary>Whether the bat touches the ball.</summary>
    bool IsHit =>
        !IsWide
        && !ball.IsMissed
        && ball.Byes <= 0
        && ball.ModeOfDismissal is not (Dismissal.Bowled or Dismissal.LegBefore or Dismissal.Stumped);

    public async Task Play()
    {
        await people.Batsmen.TakeGuard();
        await Bowl();
        bool isHitIntoField = !IsOut || IsCaughtInField || IsRunOutAtOnce;
        if (IsWide || ball.IsMissed)
            await PlayMiss();
        else if (isHitIntoField && !Sector.Exists(sector))
            await PlayUnseen();
        else if (IsOut)
            await PlayWicket();
        else if (IsBoundary)
            await PlayBoundary();
        else if (IsDropped)
            await PlayDroppedCatch();
        else if (ball.Runs > 0)
            await PlayRuns();
        else
            await PlayDotBall();
        await ReturnToPositions();
    }

    /// <summary>Bowls the ball. It bounces once on its way to the bat, while the batsman swings.</summary>
    async Task Bowl()
    {
        // how far the batsman has swung when he lifts the bat, and when the bat meets the ball
        const float Lifted = .2f;
        const float Contact = .5f;
        await RunUp();
        ReleaseBall();
        // a ball at a random spot bounces farther to the side if it turns, so that it still reaches the bat
        var bounce = Bounce ?? dice.Pick(BowlingAction.Bounces) + new SKPoint(PassingSpot.X * .7f - bowling.Turn, 0);
        float secondsToBounce = bowling.FlightSeconds * .68f;
        float secondsToBat = bowling.FlightSeconds * .32f;
        await ground.Ball.Fly(bowling.ReleasePoint, bounce, bowling.Height, secondsToBounce).UntilEnded();
        // the batsman lets a wide ball go
        var hitter = IsWide ? null : striker;
        hitter?.Swing(Lifted, Contact, secondsToBat);
        await ground.Ball.Fly(bounce, PassingSpot, height: bowling.Height * .4f, secondsToBat).UntilEnded();
        hitter?.Swing(Contact, to: 1, seconds: .18f);

        // the ball shows the colour of its outcome, but only if it goes high or far
        if (IsBoundary || IsCaughtInField || IsDropped)
            ground.Ball.TrailColor = BallMark.Create(ball).Color.Lighten(.2f);
        if (IsHit)
            PlayBatSound();
    }

    /// <summary>Lets the ball leave the bowler's hand, while he runs on for a few steps.</summary>
    void ReleaseBall()
    {
        const float StepSeconds = .3f;
        playSound(Sounds.BowlerWhoosh);
        bowler.HasBall = false;
        ground.Ball.TrailColor = SKColors.White;
        var end = bowling.ReleasePoint + new SKPoint(bowling.ReleasePoint.X, -.06f);
        bowler.RunTo(end, StepSeconds).Then(() => bowler.Stroke = null);
    }

    async Task RunUp()
    {
        bowler.HasBall = true;
        fielding.WalkIn(bowling.RunUpSeconds + .2f);
        bowler.Swing(from: 0, to: 1, seconds: .34f, delay: bowling.RunUpSeconds - .24f);
        striker?.Swing(from: 0, to: .2f, seconds: .35f, delay: bowling.RunUpSeconds - .1f);
        await bowler.RunTo(bowling.ReleasePoint, bowling.RunUpSeconds).UntilEnded();
    }

    void PlayBatSound()
    {
        string sound = ball.Runs switch
        {
            4 or 6 => Sounds.BatHard,
            0 => Sounds.BatSoft,
            _ => Sounds.BatHit,
        };
        playSound(sound);
    }

    /// <summary>Plays a four or a six: the nearest fielder runs after the ball, but too late.</summary>
    async Task PlayBoundary()
    {
        bool isSix = ball.Runs == 6;
        var rope = ChooseGap();
        var beyondRope = Geometry.Lerp(batSpot, rope, 1.07f);
        var chaser = fielding.FindNearest(rope);
        chaser.RunTo(Geometry.Lerp(chaser.Spot, rope, .75f), seconds: 1.1f);
        if (isSix)
            await Loft(beyondRope, 140 + 40 * ball.ShotPower, 1.5f);
        else if (IsLofted)
            await BounceOverRope(rope, beyondRope);
        else
            await ground
                .Ball.Hit(batSpot, beyondRope, height: 5, seconds: 1.1f, t => 1 - MathF.Pow(1 - t, 1.5f))
                .UntilEnded();

        onOutcomeVisible(null);
        ground.Ball.Hide();
        people.Signal(ball);
        people.Cheer(rope, people.IsFavouriteBatting, isSix ? 1 : .5f);
        if (people.IsFavouriteBatting)
            playSound(isSix ? Sounds.CheerForSix : Sounds.CheerForFour);
    }

    /// <summary>Hits the ball high into the air. It bounces at least once before it crosses the boundary.</summary>
    async Task BounceOverRope(SKPoint rope, SKPoint beyondRope)
    {
        int bounces = Math.Max(1, ball.BounceCount);
        var spot = Geometry.Lerp(batSpot, rope, .9f - .1f * bounces);
        await Loft(spot, 90, .95f);
        for (int bouncesLeft = bounces; bouncesLeft > 0; bouncesLeft--)
        {
            var nextSpot = Geometry.Lerp(spot, beyondRope, 1f / bouncesLeft);
            float height = 6 + 10 * bouncesLeft / bounces;
            await ground.Ball.Hit(spot, nextSpot, height, seconds: .14f + .21f / bounces).UntilEnded();
            spot = nextSpot;
        }
    }

    /// <summary>
    /// Hits the ball high into the air. The sound is the same for boundaries and catches, so that it doesn't give away
    /// the outcome.
    /// </summary>
    async Task Loft(SKPoint to, float height, float seconds)
    {
        playSound(Sounds.Suspense);
        await ground.Ball.Hit(batSpot, to, height, seconds).UntilEnded();
    }

    /// <summary>
    /// Chooses a gap between the fielders that no ball of the over has gone through yet, if there is one.
    /// </summary>
    SKPoint ChooseGap()
    {
        var gaps = Sector.GapsIn(sector, [fielding.Keeper, .. fielding.Fielders]);
        var unusedGaps = gaps.Except(UsedGaps).DefaultIfEmpty(gaps[0]).ToArray();
        var gap = dice.Pick(unusedGaps);
        UsedGaps.Add(gap);
        return gap;
    }

    /// <summary>Plays runs between the wickets, while a fielder fetches the ball.</summary>
    async Task PlayRuns()
    {
        // how far the ball rolls, as a part of the way to the rope, and for how long. If it were thrown back before the
        // batsmen have arrived, one of them would be run out
        var (distance, rollSeconds) = ball.Runs switch
        {
            1 => (.62f, .8f),
            2 => (.8f, 1.05f),
            _ => (.93f, 1.8f),
        };
        var spot = Geometry.Lerp(batSpot, ChooseRopeSpot(), distance);
        ground.Ball.Hit(batSpot, spot, height: 8, rollSeconds, Ease.Out);

        var fielder = FieldersOnGround.FindNearest([fielding.Keeper, .. fielding.Fielders], spot);
        var fetching = FetchBall(fielder, spot, rollSeconds + .05f);
        await people.Batsmen.Run(ball.Runs);
        onOutcomeVisible(fielder);
        await fetching;
    }

    /// <summary>Chooses the spot on the rope towards which a ball rolls while the batsmen run.</summary>
    SKPoint ChooseRopeSpot()
    {
        const float DegreesPastKeeper = 10;
        if (ball.Byes > 0)
            return Sector.GetRopeSpot(DegreesPastKeeper);
        // a single goes straight to a fielder. For more runs, he has to run after the ball
        return ball.Runs > 1 ? ChooseGap() : Sector.GetRopeSpotTowards(sector, fielding.Fielders);
    }

    /// <summary>Makes a fielder run to the ball, and throw it to the stumps.</summary>
    async Task FetchBall(GroundPerson fielder, SKPoint spot, float seconds)
    {
        await fielder.RunTo(spot, seconds).UntilEnded();
        fielder.FaceTowards(FieldersOnGround.Wicket);
        await ground.Ball.Fly(fielder.Spot, behindStumps, height: 36, seconds: .5f).UntilEnded();
        playSound(Sounds.BallTip);
        ground.Ball.Hide();
    }

    /// <summary>Plays a ball that goes past the bat to the keeper.</summary>
    async Task PlayMiss()
    {
        const float Seconds = .28f;
        var keeperSpot = new SKPoint(PassingSpot.X, fielding.Keeper.Spot.Y);
        if (IsWide)
            fielding.Keeper.RunTo(keeperSpot, Seconds);
        await ground.Ball.Fly(PassingSpot, keeperSpot, height: 10, Seconds).UntilEnded();
        onOutcomeVisible(fielding.Keeper);
        ground.Ball.Hide();
    }

    /// <summary>
    /// Plays a ball without a run. The ball goes straight to a close fielder in the sector. If there is none, the
    /// batsman hits it softly, and the nearest player picks it up: the bowler, if it comes back to him.
    /// </summary>
    async Task PlayDotBall()
    {
        var rope = Sector.GetRopeSpotTowards(sector, fielding.Close);
        var fielder = FieldersOnGround.FindNearest(fielding.Close, Geometry.Lerp(batSpot, rope, .6f));
        bool isFielderInSector = Sector.FindAt(fielder.Home) == sector;
        // the ball stops just before the fielder, or else not far from the bat
        var spot = isFielderInSector ? Geometry.Lerp(batSpot, fielder.Spot, .92f) : Geometry.Lerp(batSpot, rope, .3f);
        if (!isFielderInSector)
            fielder = FieldersOnGround.FindNearest([fielding.Keeper, bowler, .. fielding.Close], spot);
        fielder.RunTo(spot, seconds: .5f);
        float rollSeconds = .2f + SKPoint.Distance(batSpot, spot) * .8f;
        await ground.Ball.Hit(batSpot, spot, height: 4, rollSeconds, Ease.Out).UntilEnded();
        onOutcomeVisible(fielder);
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
        onOutcomeVisible(null);
        if (IsOut)
            people.Batsmen.Dismiss(ball.BatsmanId);
    }

    async Task PlayWicket()
    {
        var hero = ball.ModeOfDismissal switch
        {
            _ when IsRunOutAtOnce => await PlayRunOut(),
            _ when ball.IsCaughtByBowler() => await PlayCaughtByBowler(),
            Dismissal.Bowled => await PlayBowled(),
            Dismissal.LegBefore => await PlayLegBefore(),
            Dismissal.CaughtBehind => await PlayCaughtBehind(),
            Dismissal.Stumped => await PlayStumped(),
            _ => await PlayCaught(),
        };
        onOutcomeVisible(hero);
        ground.Ball.Hide();
        people.Signal(ball);
        people.Cheer(hero.Spot, !people.IsFavouriteBatting, .8f);
        playSound(people.IsFavouriteBatting ? Sounds.Groan : Sounds.CheerForWicket);
        people.Batsmen.Dismiss(ball.RunOutBatsmanId != 0 ? ball.RunOutBatsmanId : ball.BatsmanId);
        fielding.Celebrate(hero);
    }

    async Task<GroundPerson> PlayBowled()
    {
        await ground.Ball.Fly(batSpot, GroundStumps.Spot, height: 2, seconds: .1f).UntilEnded();
        playSound(Sounds.Stumps);
        ground.Stumps.Break();
        return bowler;
    }

    /// <summary>
    /// Plays a leg before wicket: the bowler and the keeper appeal, and the umpire takes a moment to decide.
    /// </summary>
    async Task<GroundPerson> PlayLegBefore()
    {
        playSound(Sounds.BallTip);
        bowler.FaceTowards(people.Umpire.Spot);
        bowler.RaiseArms(1);
        fielding.Keeper.RaiseArms(1);
        await ground.Screen!.Time.Seconds(.8);
        return bowler;
    }

    async Task<GroundPerson> PlayCaughtBehind()
    {
        await ground.Ball.Fly(batSpot, fielding.Keeper.Spot, height: 10, seconds: .28f).UntilEnded();
        return fielding.Keeper;
    }

    /// <summary>
    /// Plays a stumping: the ball passes the bat, and the keeper breaks the stumps before the batsman is back in his
    /// crease.
    /// </summary>
    async Task<GroundPerson> PlayStumped()
    {
        await PlayCaughtBehind();
        ground.Ball.Hide();
        await fielding.Keeper.RunTo(Geometry.Lerp(GroundStumps.Spot, behindStumps, .4f), .2f).UntilEnded();
        playSound(Sounds.Stumps);
        ground.Stumps.Break();
        return fielding.Keeper;
    }

    async Task<GroundPerson> PlayCaught()
    {
        var rope = Sector.GetRopeSpotTowards(sector, fielding.Fielders);
        var fielder = fielding.FindNearest(Geometry.Lerp(batSpot, rope, .65f));
        var catchSpot = Geometry.Lerp(fielder.Spot, Geometry.Lerp(batSpot, rope, .7f), .5f);
        fielder.RunTo(catchSpot, seconds: .8f).Then(() => fielder.RaiseArms(1));
        await Loft(catchSpot, 130, 1.25f);
        return fielder;
    }

    /// <summary>Plays a catch that a fielder drops. The batsmen may run while the ball is in the air.</summary>
    async Task PlayDroppedCatch()
    {
        var running = people.Batsmen.Run(ball.Runs);
        var fielder = await PlayCaught();
        fielder.RaiseArms(0);
        await running;
        onOutcomeVisible(fielder);
        ground.Ball.Hide();
    }

    async Task<GroundPerson> PlayCaughtByBowler()
    {
        await ground.Ball.Hit(batSpot, bowler.Spot, height: 24, seconds: .5f).UntilEnded();
        return bowler;
    }

    /// <summary>
    /// Plays a run-out: the striker sets off, and turns back. A fielder hits the stumps before he is in his crease again.
    /// </summary>
    async Task<GroundPerson> PlayRunOut()
    {
        const float SecondsToBall = .7f;
        var rope = Sector.GetRopeSpotTowards(sector, fielding.Close);
        var spot = Geometry.Lerp(batSpot, rope, .4f);
        var fielder = FieldersOnGround.FindNearest(fielding.Close, spot);
        ground.Ball.Hit(batSpot, spot, height: 4, SecondsToBall, Ease.Out);
        striker?.Stroke = null;
        striker
            ?.RunTo(Geometry.Lerp(striker.Home, BowlingAction.Crease, .4f), SecondsToBall)
            .Then(() => striker.RunTo(striker.Home, SecondsToBall));
        await fielder.RunTo(spot, SecondsToBall).UntilEnded();
        fielder.FaceTowards(GroundStumps.Spot);
        await ground.Ball.Fly(spot, GroundStumps.Spot, height: 12, seconds: .35f).UntilEnded();
        playSound(Sounds.Stumps);
        ground.Stumps.Break();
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
        fielding.ReturnToPositions();
        await fielding.ReturnToPosition(bowler, WalkBackSeconds).UntilEnded();
    }
}
