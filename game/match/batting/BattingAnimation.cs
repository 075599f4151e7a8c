using System.Numerics;

namespace Vantrel.Game;

/// <summary>
/// Animates a ball, seen from behind the batsman: the run-up, the flight, the shot, and what happens after it.
/// </summary>
/// <param name="play">Plays a sound, given by its name.</param>
public sealed partial class BattingAnimation(PitchView stage, PitchPerson bowler, Action<string> play)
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
    const float Bounce = .6f;
    const float Reach = .075f;
    const float ContactProgress = .4f;

    /// <summary>
    /// How far the bowler runs beside the stumps, and how dark the surroundings get, from 0 to 1. They are darker for a
    /// decisive ball.
    /// </summary>
    const float BowlerOffset = .92f;
    const float Darkness = .26f;
    const float DecisiveDarkness = .44f;

    /// <summary>
    /// When the sound of a heartbeat is played for a decisive ball, in seconds after the ball has left the bowler's
    /// hand.
    /// </summary>
    static readonly float[] heartbeats = [-2, -1.2f, -.5f, .1f, .6f, .9f];

    static readonly Vector3 releasePoint = new(.79f, 14.1f, 2.25f);
    static readonly SKPoint strikerSpot = new(-.06f, 0);
    static readonly SKPoint partnerSpot = new(-1.15f, 14.7f);

    BattingSide side;
    (BattingSide Side, int? Runs)? shot;
    float time;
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

    Vector3 MeetingPoint => PitchBall.MeetingPoint((int)side);

    /// <summary>Puts everybody in position for the next ball.</summary>
    public void ResetPositions()
    {
        Striker.Spot = strikerSpot;
        Striker.PlayDirection = 0;
        Partner.Spot = partnerSpot;
        Partner.PlayDirection = 180;
        Striker.Posture = ForBattingHand(Posture.Guard);
        Partner.Posture = Posture.Guard;
        bowler.Spot = new(BowlerOffset, 27);
        bowler.PlayDirection = 180;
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
    /// <param name="seen">Called with the runs when the animation shows them.</param>
    public async Task Bowl(BattingSide side, Action<int> seen, bool quick = false)
    {
        this.side = side;
        shot = null;
        isBallComing = true;
        ResetPositions();
        time = quick ? -ShortRunUpSeconds : -RunUpSeconds;
        if (!quick)
            play(Sounds.ClapIn);
        // the view moves closer during the run-up, so that nothing but the ball moves once it has been bowled
        stage.WatchBatter(IsDecisive ? 1.15f : 1.08f, 3);
        if (IsDecisive)
            stage.Crowd.FlashIntensity = .7f;
        while (shot == null && time < FlightSeconds + HitWindow.End)
            await MoveBall();
        stage.Ball.Target = null;
        if (shot is { Runs: { } runs })
        {
            isBallComing = false;
            await PlayContact(runs);
            await (
                runs switch
                {
                    6 => PlaySix(seen),
                    4 => PlayFour(seen),
                    0 => PlayDotBall(seen),
                    _ => PlayRuns(runs, seen),
                }
            );
        }
        else
            await PlayMissedBall(seen);
        isBallComing = false;
        stage.Crowd.FlashIntensity = 0;
        stage.WatchBatter();
    }

    /// <summary>Waits for the next frame, and returns the seconds by which the animation has advanced.</summary>
    async Task<float> NextFrame(float pace = 1)
    {
        var clock = stage.Screen!.Time;
        double before = clock.Now;
        await clock.NextFrame();
        float passed = (float)(clock.Now - before) * Speed * pace;
        time += passed;
        MoveBowler();
        return passed;
    }

    async Task Animate(float seconds, Action<float> pose)
    {
        for (float passed = 0; passed < seconds; )
        {
            passed += await NextFrame();
            pose(Math.Min(1, passed / seconds));
        }
    }

    void MoveBowler()
    {
        const float Fast = 6.2f;
        const float Steps = .42f;
        if (time < -LeapSeconds)
        {
            float left = -LeapSeconds - time;
            bowler.Spot = new(BowlerOffset, 16.6f + left * Fast);
            bowler.Posture = Posture.Run(-left * Fast * Steps);
            return;
        }
        float part =
            time < 0
                ? Posture.ReleaseFraction * (1 + time / LeapSeconds)
                : Posture.ReleaseFraction + (1 - Posture.ReleaseFraction) * Math.Min(1, time / .5f);
        bowler.Spot = new(BowlerOffset, Math.Max(12.6f, 16.6f - (time + LeapSeconds) * 5));
        bowler.Posture = Posture.Interpolate(Posture.Bowling, part);
    }

    async Task MoveBall()
    {
        float before = time;
        await NextFrame(
            time < FlightSeconds - SlowMotionSeconds ? 1
            : IsDecisive ? DecisiveSlowMotionSpeed
            : SlowMotionSpeed
        );
        if (Passed(-LeapSeconds))
            play(Sounds.BowlerWhoosh);
        if (Passed(FlightSeconds * Bounce))
            play(Sounds.BallTip);
        if (IsDecisive && heartbeats.Any(Passed))
            play(Sounds.Heartbeat);
        // the bat is lifted as the bowler leaps
        Striker.Posture = ForBattingHand(
            Posture.Guard.LerpTo(Posture.BatLifted, Ease.InOut(Math.Clamp((time + .5f) / .6f, 0, 1)))
        );
        // the surroundings get darker, to draw attention to the ball
        if (Speed > 0)
            stage.Darkness =
                (IsDecisive ? DecisiveDarkness : Darkness)
                * Math.Clamp((time + LeapSeconds) / (FlightSeconds + LeapSeconds), 0, 1);
        if (time >= 0)
        {
            stage.Ball.Spot = FlightPosition(time / FlightSeconds);
            stage.Ball.Target = ((int)side, Math.Clamp(time / FlightSeconds, 0, 1));
        }
        if (TimedCallback is not { } moment || !Passed(FlightSeconds - moment.Before))
            return;
        TimedCallback = null;
        moment.Call();

        bool Passed(float at) => before < at && time >= at;
    }

    /// <summary>Returns the ball's position on its way from the hand down to the pitch, and up to the bat.</summary>
    Vector3 FlightPosition(float part)
    {
        var down = new Vector3((int)side * .5f, 5.4f, .1f);
        if (part < Bounce)
            return Vector3.Lerp(releasePoint, down, part / Bounce)
                + Arc(.2f * FlightSeconds * FlightSeconds, part / Bounce);
        float rest = (part - Bounce) / (1 - Bounce);
        return Vector3.Lerp(down, MeetingPoint, rest) + Arc(rest < 1 ? .22f : 0, Math.Min(1, rest));
    }

    static Vector3 Arc(float high, float part) => new(0, 0, 4 * high * part * (1 - part));

    Posture ForBattingHand(Posture posture) => Striker.LeftHanded ? posture.Mirrored : posture;

    Posture[] Stroke(BattingSide side) =>
        (side == BattingSide.Right) != Striker.LeftHanded ? Posture.DriveToRight : Posture.PullToLeft;

    void Swing(BattingSide side, float part) =>
        Striker.Posture = ForBattingHand(Posture.Interpolate(Stroke(side), part));

    /// <summary>Animates the bat meeting the ball, and then freezes the picture briefly.</summary>
    async Task PlayContact(int runs)
    {
        play(Sounds.BatsmanWhoosh);
        var start = stage.Ball.Spot ?? MeetingPoint;
        var to = Vector3.Lerp(MeetingPoint, start with { X = MeetingPoint.X, Z = MeetingPoint.Z }, .3f);
        await Animate(Reach, part =>
        {
            Swing(side, ContactProgress * (.25f + .75f * part));
            stage.Ball.Spot = Vector3.Lerp(start, to, part);
        });
        BallHit?.Invoke();
        play(
            runs switch
            {
                6 => Sounds.BatHard,
                4 => Sounds.BatHit,
                _ => Sounds.BatSoft,
            }
        );
        var at = PitchProjection.Project(to);
        stage.Darkness = 0;
        stage.Ball.Glow = runs switch
        {
            6 => Palette.Gold,
            4 => Palette.Cyan,
            _ => SKColors.White,
        };
        stage.ShowImpact(at, runs / 6f, stage.Ball.Glow);
        stage.MoveViewTo(
            new(
                PitchProjection.PageArea.MidX + (at.X - PitchProjection.PageArea.MidX) * .3f,
                PitchProjection.PageArea.MidY + 60
            ),
            1.08f + runs * .022f,
            30
        );
        await stage.Screen!.Time.Seconds(
            runs switch
            {
                6 when IsDecisive => .3,
                6 => .16,
                4 => .1,
                _ => .04,
            }
        );
    }
}
