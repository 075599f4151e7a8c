using System.Numerics;

namespace Vantrel.Game;

/// <summary>
/// Animates a ball, seen from behind the batsman: the run-up, the flight, the shot, and what happens after it.
/// </summary>
/// <param name="playSound">Plays a sound, given by its name.</param>
public sealed partial class BattingAnimation(PitchView stage, PitchPerson bowler, Action<string> playSound)
{
    /// <summary>
    /// Slow motion starts this many seconds before the ball arrives, and is even slower for a decisive ball.
    /// </summary>
    const float SlowMotionSeconds = .5f;
    const float SlowMotionSpeed = .62f;
    const float DecisiveSlowMotionSpeed = .5f;

    const float RunUpSeconds = 2.2f;
    const float ShortRunUpSeconds = .85f;
    const float LeapSeconds = .46f;

    /// <summary>The fraction of the flight after which the ball bounces.</summary>
    const float BounceProgress = .6f;

    /// <summary>
    /// The time that the bat takes to reach the ball, and the fraction of the swing at which it does.
    /// </summary>
    const float ReachSeconds = .075f;
    const float ContactProgress = .4f;

    /// <summary>
    /// How far the bowler runs beside the stumps, and how dark the surroundings get, from 0 to 1. They are darker for a
    /// decisive ball.
    /// </summary>
    const float BowlerOffset = .92f;
    const float Darkness = .26f;
    const float DecisiveDarkness = .44f;

    /// <summary>The values of <see cref="PitchPerson.PlayDirection"/> for people on the pitch.</summary>
    const float TowardsBowler = 0;
    const float TowardsBatter = 180;

    /// <summary>
    /// When the sound of a heartbeat is played for a decisive ball, in seconds after the ball has left the bowler's
    /// hand.
    /// </summary>
    static readonly float[] heartbeats = [-2, -1.2f, -.5f, .1f, .6f, .9f];

    static readonly SKPoint pageCenter = new(PitchProjection.PageArea.MidX, PitchProjection.PageArea.MidY);
    static readonly Vector3 releasePoint = new(.79f, 14.1f, 2.25f);
    static readonly SKPoint strikerSpot = new(-.06f, 0);
    static readonly SKPoint partnerSpot = new(-1.15f, 14.7f);

    /// <summary>The side on which the current ball arrives.</summary>
    BattingSide side;

    /// <summary>The batsman's shot at the current ball; null until he plays one. A miss has no runs.</summary>
    (BattingSide Side, int? Runs)? shot;

    /// <summary>
    /// The seconds since the ball left the bowler's hand, negative until then, in this frame and in the previous one.
    /// </summary>
    float time,
        previousTime;
    bool isBallComing;

    /// <summary>The batsman who faces the ball. <see cref="Partner"/> waits at the bowler's end.</summary>
    public required PitchPerson Striker { get; set; }
    public required PitchPerson Partner { get; set; }

    /// <summary>How many seconds the ball takes from the bowler's hand to the bat.</summary>
    public float FlightSeconds { get; init; } = 1.15f;

    /// <summary>The speed of the animation; 0 to pause it.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>
    /// Whether this ball can win the match. If so, the animation adds heartbeats, flashing cameras, and a closer view.
    /// </summary>
    public bool IsDecisive { get; set; }

    /// <summary>A callback, and how many seconds before the ball's arrival to call it. Called only once.</summary>
    public (float Before, Action Call)? TimedCallback { get; set; }

    public Action? BallHit { get; set; }

    /// <summary>
    /// The seconds since the ball arrived at the bat, negative until then. Null if no ball is coming.
    /// </summary>
    public float? SecondsLate => isBallComing ? time - FlightSeconds : null;

    /// <summary>-1 if the current ball arrives on the left, 1 if it arrives on the right.</summary>
    int SideSign => (int)side;

    Vector3 MeetingPoint => PitchBall.GetMeetingPoint(SideSign);

    /// <summary>Puts everybody in position for the next ball.</summary>
    public void ResetPositions()
    {
        Striker.Spot = strikerSpot;
        Striker.PlayDirection = TowardsBowler;
        Partner.Spot = partnerSpot;
        Partner.PlayDirection = TowardsBatter;
        Striker.Posture = MirrorForBattingHand(Posture.Guard);
        Partner.Posture = Posture.Guard;
        bowler.Spot = new(BowlerOffset, 27);
        bowler.PlayDirection = TowardsBatter;
        bowler.Posture = Posture.Run(0);
        stage.Ball.Spot = null;
        stage.Ball.Glow = SKColors.White;
        ResetFielders();
    }

    /// <summary>Makes the batsman hit the current ball for this many runs.</summary>
    public void Hit(int runs) => shot ??= (side, runs);

    /// <summary>Makes the batsman swing to a side and miss.</summary>
    public void Miss(BattingSide side) => shot ??= (side, null);

    /// <summary>Bowls a ball to one side. Completes when everything that follows has been shown.</summary>
    /// <param name="onRunsVisible">Called with the runs when the animation shows them.</param>
    /// <param name="quick">Whether the bowler takes a short run-up.</param>
    public async Task Bowl(BattingSide side, Action<int> onRunsVisible, bool quick = false)
    {
        this.side = side;
        shot = null;
        isBallComing = true;
        ResetPositions();
        time = quick ? -ShortRunUpSeconds : -RunUpSeconds;
        if (!quick)
            playSound(Sounds.ClapIn);
        // the view moves closer during the run-up, so that nothing but the ball moves once it has been bowled
        stage.WatchBatter(zoom: IsDecisive ? 1.15f : 1.08f, rate: 3);
        if (IsDecisive)
            stage.Crowd.FlashIntensity = .7f;

        while (shot == null && time < FlightSeconds + HitWindow.End)
            await MoveBall();
        stage.Ball.Target = null;
        if (shot is { Runs: { } runs })
            await PlayHit(runs, onRunsVisible);
        else
            await PlayMissedBall(onRunsVisible);
        isBallComing = false;
        stage.Crowd.FlashIntensity = 0;
        stage.WatchBatter();
    }

    async Task PlayHit(int runs, Action<int> onRunsVisible)
    {
        isBallComing = false;
        await PlayContact(runs);
        Task result = runs switch
        {
            6 => PlaySix(onRunsVisible),
            4 => PlayFour(onRunsVisible),
            0 => PlayDotBall(onRunsVisible),
            _ => PlayRuns(runs, onRunsVisible),
        };
        await result;
    }

    /// <summary>Waits for the next frame, and returns the seconds by which the animation has advanced.</summary>
    async Task<float> NextFrame(float pace = 1)
    {
        var clock = stage.Screen!.Time;
        double before = clock.Now;
        await clock.NextFrame();
        float seconds = (float)(clock.Now - before) * Speed * pace;
        previousTime = time;
        time += seconds;
        MoveBowler();
        return seconds;
    }

    /// <param name="update">Called in each frame with the progress of the animation, from 0 to 1.</param>
    async Task Animate(float seconds, Action<float> update)
    {
        for (float elapsed = 0; elapsed < seconds; )
        {
            elapsed += await NextFrame();
            update(Math.Min(1, elapsed / seconds));
        }
    }

    /// <summary>Moves the bowler in his run-up, his leap, and the steps after it.</summary>
    void MoveBowler()
    {
        const float RunSpeed = 6.2f;
        const float SpeedAfterLeap = 5;
        const float StepsPerMetre = .42f;
        const float LeapY = 16.6f;
        const float EndY = 12.6f;
        // the time is 0 when the ball leaves the bowler's hand
        float secondsSinceLeap = time + LeapSeconds;
        if (secondsSinceLeap < 0)
        {
            float distance = -secondsSinceLeap * RunSpeed;
            bowler.Spot = new(BowlerOffset, LeapY + distance);
            bowler.Posture = Posture.Run(-distance * StepsPerMetre);
        }
        else
        {
            bowler.Spot = new(BowlerOffset, Math.Max(EndY, LeapY - secondsSinceLeap * SpeedAfterLeap));
            bowler.Posture = Posture.Interpolate(Posture.Bowling, GetBowlingProgress());
        }
    }

    /// <summary>
    /// How much of <see cref="Posture.Bowling"/> the bowler has completed since his leap, from 0 to 1.
    /// </summary>
    float GetBowlingProgress()
    {
        const float FollowThroughSeconds = .5f;
        if (time < 0)
            return Posture.ReleaseFraction * (1 + time / LeapSeconds);
        float followThrough = Math.Min(1, time / FollowThroughSeconds);
        return Posture.ReleaseFraction + (1 - Posture.ReleaseFraction) * followThrough;
    }

    /// <summary>
    /// Advances the bowler's run-up and the flight of the ball by a frame, with everything that belongs to it.
    /// </summary>
    async Task MoveBall()
    {
        await NextFrame(GetPace());
        PlayBowlingSounds();
        LiftBat();
        if (Speed > 0)
            DarkenSurroundings();
        if (time >= 0)
        {
            float flightProgress = time / FlightSeconds;
            stage.Ball.Spot = GetFlightPosition(flightProgress);
            stage.Ball.Target = (SideSign, Math.Clamp(flightProgress, 0, 1));
        }
        if (TimedCallback is { } callback && HasJustPassed(FlightSeconds - callback.Before))
        {
            TimedCallback = null;
            callback.Call();
        }
    }

    /// <summary>Makes the batsman lift his bat as the bowler leaps.</summary>
    void LiftBat()
    {
        float lift = Ease.InOut(Math.Clamp((time + .5f) / .6f, 0, 1));
        Striker.Posture = MirrorForBattingHand(Posture.Guard.LerpTo(Posture.BatLifted, lift));
    }

    /// <summary>
    /// Draws attention to the ball: from the bowler's leap until it arrives, everything else gets darker.
    /// </summary>
    void DarkenSurroundings()
    {
        float maxDarkness = IsDecisive ? DecisiveDarkness : Darkness;
        float progress = (time + LeapSeconds) / (FlightSeconds + LeapSeconds);
        stage.Darkness = maxDarkness * Math.Clamp(progress, 0, 1);
    }

    float GetPace()
    {
        if (time < FlightSeconds - SlowMotionSeconds)
            return 1;
        return IsDecisive ? DecisiveSlowMotionSpeed : SlowMotionSpeed;
    }

    void PlayBowlingSounds()
    {
        if (HasJustPassed(-LeapSeconds))
            playSound(Sounds.BowlerWhoosh);
        if (HasJustPassed(FlightSeconds * BounceProgress))
            playSound(Sounds.BallTip);
        if (IsDecisive && heartbeats.Any(HasJustPassed))
            playSound(Sounds.Heartbeat);
    }

    /// <summary>Whether the animation has passed a moment since the previous frame.</summary>
    bool HasJustPassed(float moment) => previousTime < moment && time >= moment;

    /// <summary>Returns the ball's position on its way from the hand down to the pitch, and up to the bat.</summary>
    /// <param name="progress">0 when the ball leaves the hand, 1 when it arrives at the bat.</param>
    Vector3 GetFlightPosition(float progress)
    {
        var bounceSpot = new Vector3(SideSign * .5f, 5.4f, .1f);
        if (progress < BounceProgress)
        {
            float fall = progress / BounceProgress;
            return Vector3.Lerp(releasePoint, bounceSpot, fall) + GetArc(.2f * FlightSeconds * FlightSeconds, fall);
        }
        float rise = (progress - BounceProgress) / (1 - BounceProgress);
        return Vector3.Lerp(bounceSpot, MeetingPoint, rise) + GetArc(.22f, Math.Min(1, rise));
    }

    /// <summary>Returns how far a ball that flies in an arc is above the straight line.</summary>
    /// <param name="height">The distance in the middle of the arc.</param>
    /// <param name="progress">From 0 at the start of the arc to 1 at its end.</param>
    static Vector3 GetArc(float height, float progress) => new(0, 0, 4 * height * progress * (1 - progress));

    Posture MirrorForBattingHand(Posture posture) => Striker.LeftHanded ? posture.Mirrored : posture;

    /// <param name="swingSide">The side to which the batsman swings.</param>
    void Swing(BattingSide swingSide, float progress)
    {
        bool isDrive = (swingSide == BattingSide.Right) != Striker.LeftHanded;
        var stroke = isDrive ? Posture.DriveToRight : Posture.PullToLeft;
        Striker.Posture = MirrorForBattingHand(Posture.Interpolate(stroke, progress));
    }

    /// <summary>Animates the bat meeting the ball, and then freezes the picture briefly.</summary>
    async Task PlayContact(int runs)
    {
        playSound(Sounds.BatsmanWhoosh);
        var start = stage.Ball.Spot ?? MeetingPoint;
        // the bat meets the ball a little before the meeting point if the shot is early
        var asFarAsBall = start with { X = MeetingPoint.X, Z = MeetingPoint.Z };
        var contact = Vector3.Lerp(MeetingPoint, asFarAsBall, .3f);
        await Animate(ReachSeconds, progress =>
        {
            Swing(side, ContactProgress * (.25f + .75f * progress));
            stage.Ball.Spot = Vector3.Lerp(start, contact, progress);
        });
        BallHit?.Invoke();
        ShowContact(PitchProjection.Project(contact), runs);
        double freezeSeconds = runs switch
        {
            6 when IsDecisive => .3,
            6 => .16,
            4 => .1,
            _ => .04,
        };
        await stage.Screen!.Time.Seconds(freezeSeconds);
    }

    /// <param name="at">Where the bat meets the ball, in the picture.</param>
    void ShowContact(SKPoint at, int runs)
    {
        var (sound, color) = runs switch
        {
            6 => (Sounds.BatHard, Palette.Gold),
            4 => (Sounds.BatHit, Palette.Cyan),
            _ => (Sounds.BatSoft, SKColors.White),
        };
        playSound(sound);
        stage.Darkness = 0;
        stage.Ball.Glow = color;
        stage.ShowImpact(at, runs / 6f, color);
        var viewCenter = new SKPoint(pageCenter.X + (at.X - pageCenter.X) * .3f, pageCenter.Y + 60);
        stage.MoveViewTo(viewCenter, zoom: 1.08f + runs * .022f, rate: 30);
    }
}
