using System.Numerics;

namespace Vantrel.Game;

/// <summary>Animates what happens after a ball has been hit or missed.</summary>
public sealed partial class BattingAnimation
{
    const float SwingSeconds = .52f;

    /// <summary>The height of a ball that rolls along the grass.</summary>
    const float RollingHeight = .12f;

    const float SecondsPerRun = .95f;

    /// <summary>Where the two batsmen arrive after a run.</summary>
    static readonly SKPoint strikerGoal = new(-.62f, 13.4f);
    static readonly SKPoint partnerGoal = new(.72f, .9f);

    /// <param name="seconds">The time since the bat has hit the ball.</param>
    void FollowThrough(float seconds)
    {
        float progress = Ease.Out(Math.Clamp(seconds / SwingSeconds, 0, 1));
        Swing(side, ContactProgress + (1 - ContactProgress) * progress);
    }

    /// <summary>Animates a six: the ball flies high over the boundary, into the crowd.</summary>
    async Task PlaySix(Action<int> onRunsVisible)
    {
        const float Seconds = 1.9f;
        const float ArcHeight = 8.6f;
        Vector3 from = stage.Ball.Spot!.Value;
        Vector3 to = new(SideSign * 8.2f, 74, 3.2f);
        stage.Crowd.FlashIntensity = 1;
        playSound(Sounds.Suspense);
        await Animate(Seconds, progress =>
        {
            FollowThrough(progress * Seconds);
            Vector3 spot = Vector3.Lerp(from, to, progress) + GetArc(ArcHeight, progress);
            stage.Ball.Spot = spot;
            WatchSix(PitchProjection.Project(spot), progress);
        });

        var landing = PitchProjection.Project(to);
        stage.Ball.Spot = null;
        playSound(Sounds.CheerForSix);
        stage.Crowd.Cheer(landing, share: 1, seconds: 3.4f);
        stage.Sparks.Burst(landing, count: 90, speed: 620, direction: 0, spread: 200, size: 15, life: 1.5f);
        stage.Shake(strength: 9, seconds: .35f);
        onRunsVisible(6);
        await Wait(1.25f);
        await ReturnToBatter(6, 1.5f);
    }

    /// <summary>
    /// Makes the view follow the ball from afar at first, and then close in on the crowd where it lands.
    /// </summary>
    /// <param name="ball">The ball's position in the picture.</param>
    void WatchSix(SKPoint ball, float progress)
    {
        bool isLanding = progress >= .6f;
        if (isLanding)
            stage.MoveViewTo(new(ball.X, ball.Y + 90), zoom: 1.55f, rate: 3.2f);
        else
            stage.MoveViewTo(new(pageCenter.X + (ball.X - pageCenter.X) * .5f, ball.Y + 420), zoom: .93f, rate: 5);
    }

    /// <summary>Animates a four: the ball rolls along the grass to the boundary.</summary>
    async Task PlayFour(Action<int> onRunsVisible)
    {
        const float Seconds = 1.25f;
        Vector3 from = stage.Ball.Spot!.Value;
        Vector3 to = new(SideSign * 7.4f, PitchProjection.RopeDistance - 4, RollingHeight);
        ChaseBall(to, Seconds, reachesBall: false);
        await Animate(Seconds, progress =>
        {
            FollowThrough(progress * Seconds);
            float rolled = 1 - MathF.Pow(1 - progress, 1.6f);
            Vector3 spot = GetRollingSpot(from, to, rolled);
            stage.Ball.Spot = spot;
            var ball = PitchProjection.Project(spot);
            var viewCenter = new SKPoint(pageCenter.X + (ball.X - pageCenter.X) * .6f, pageCenter.Y - 190 * rolled);
            stage.MoveViewTo(viewCenter, zoom: 1.08f + .3f * rolled, rate: 5);
        });

        var rope = PitchProjection.Project(to);
        stage.Ball.Spot = null;
        playSound(Sounds.CheerForFour);
        stage.Crowd.Cheer(rope, share: .55f);
        stage.Sparks.Burst(rope, count: 34, speed: 420, direction: 0, spread: 160, size: 12, life: 1);
        onRunsVisible(4);
        await Wait(.75f);
        await ReturnToBatter(4, 1.3f);
    }

    /// <summary>
    /// Returns the position of a ball that drops from the bat to the grass, and rolls on with lower and lower bounces.
    /// </summary>
    /// <param name="rolled">The part of its way that the ball has covered, from 0 to 1.</param>
    static Vector3 GetRollingSpot(Vector3 from, Vector3 to, float rolled)
    {
        float drop = Math.Max(RollingHeight, from.Z * (1 - rolled * 6));
        float bounce = .5f * MathF.Abs(MathF.Sin(rolled * 9)) * (1 - rolled);
        return Vector3.Lerp(from, to, rolled) with { Z = drop + bounce };
    }

    /// <summary>Lets the bowler and the others finish their movements.</summary>
    Task Wait(float seconds) => Animate(seconds, _ => { });

    /// <summary>
    /// Moves the view back to the batsman while the umpire signals the runs. After a six, both batsmen raise their
    /// bats.
    /// </summary>
    async Task ReturnToBatter(int runs, float seconds)
    {
        const float RaiseSeconds = .35f;
        bool celebrates = runs == 6;
        stage.WatchBatter(zoom: 1, rate: 4);
        SignalRuns(runs, seconds);
        Posture strikerStart = Striker.Posture;
        Posture partnerStart = Partner.Posture;
        Posture strikerEnd = celebrates ? Posture.Triumph : MirrorForBattingHand(Posture.Guard);
        await Animate(seconds, progress =>
        {
            float raised = Ease.InOut(Math.Min(1, progress * seconds / RaiseSeconds));
            Striker.Posture = strikerStart.LerpTo(strikerEnd, raised);
            if (celebrates)
                Partner.Posture = partnerStart.LerpTo(Posture.Triumph, raised);
        });
    }

    /// <summary>Animates runs between the wickets, while the ball rolls into the field.</summary>
    async Task PlayRuns(int runs, Action<int> onRunsVisible)
    {
        // the batsmen watch the ball for a moment before they run
        const float WatchSeconds = .3f;
        Vector3 ballFrom = stage.Ball.Spot!.Value;
        Vector3 ballTo = new(SideSign * (2.6f + runs), 20 + runs * 7, .1f);
        float rollSeconds = .5f + runs * .5f;
        stage.WatchBatter(zoom: 1, rate: 4);
        ChaseBall(ballTo, WatchSeconds + runs * SecondsPerRun, reachesBall: true);
        await Animate(WatchSeconds, progress => RollBall(progress * WatchSeconds));
        for (int run = 0; run < runs; run++)
        {
            float runStart = WatchSeconds + run * SecondsPerRun;
            // with every second run, the batsmen return to where they started
            bool isReturning = run % 2 == 1;
            await RunBetweenWickets(isReturning, secondsOfRun => RollBall(runStart + secondsOfRun));
            playSound(Sounds.BatSoft);
        }

        bool haveChangedEnds = runs % 2 == 1;
        if (haveChangedEnds)
            (Striker, Partner) = (Partner, Striker);
        stage.Ball.Spot = null;
        onRunsVisible(runs);
        await Wait(.35f);

        void RollBall(float seconds)
        {
            if (seconds < WatchSeconds)
                FollowThrough(seconds);
            float rolled = Ease.Out(Math.Clamp(seconds / rollSeconds, 0, 1));
            float height = Math.Max(.1f, ballFrom.Z * (1 - rolled * 3));
            stage.Ball.Spot = Vector3.Lerp(ballFrom, ballTo, rolled) with { Z = height };
        }
    }

    /// <summary>Makes both batsmen run to the other end, or back again.</summary>
    /// <param name="update">Called in each frame with the seconds since they set off.</param>
    Task RunBetweenWickets(bool isReturning, Action<float> update)
    {
        const float StepsPerRun = 5.2f;
        Striker.PlayDirection = isReturning ? TowardsBatter : TowardsBowler;
        Partner.PlayDirection = isReturning ? TowardsBowler : TowardsBatter;
        return Animate(SecondsPerRun, progress =>
        {
            update(progress * SecondsPerRun);
            float distance = isReturning ? 1 - progress : progress;
            Striker.Spot = Geometry.Lerp(strikerSpot, strikerGoal, distance);
            Partner.Spot = Geometry.Lerp(partnerSpot, partnerGoal, distance);
            Striker.Posture = Posture.Run(progress * StepsPerRun, bat: true);
            Partner.Posture = Posture.Run(progress * StepsPerRun + .5f, bat: true);
        });
    }

    /// <summary>Animates a shot straight to a fielder, for which the batsmen don't run.</summary>
    async Task PlayDotBall(Action<int> onRunsVisible)
    {
        const float Seconds = .8f;
        const float HandHeight = .5f;
        Vector3 from = stage.Ball.Spot!.Value;
        var fielder = Fielders.Where(fielder => fielder.Spot.X * SideSign > 0).MinBy(fielder => fielder.Spot.Y);
        SKPoint fielderSpot = fielder?.Spot ?? new(SideSign * 3.6f, 24);
        Vector3 to = new(fielderSpot.X, fielderSpot.Y, HandHeight);
        stage.WatchBatter(zoom: 1.05f, rate: 4);
        await Animate(Seconds, progress =>
        {
            FollowThrough(progress * Seconds);
            stage.Ball.Spot = Vector3.Lerp(from, to, Ease.Out(progress));
        });
        playSound(Sounds.BallTip);
        stage.Ball.Spot = null;
        onRunsVisible(0);
        await Wait(.45f);
    }

    /// <summary>
    /// Animates a ball that passes the bat and the viewer. The batter may still swing at it, but too late.
    /// </summary>
    async Task PlayMissedBall(Action<int> onRunsVisible)
    {
        const float TotalSeconds = 1.2f;
        float swingSeconds = 0;
        stage.Darkness = 0;
        while (time < FlightSeconds + TotalSeconds)
        {
            float frameSeconds = await NextFrame();
            if (shot is { } lateShot)
            {
                if (swingSeconds == 0)
                    playSound(Sounds.BatsmanWhoosh);
                swingSeconds += frameSeconds;
                Swing(lateShot.Side, Math.Min(1, swingSeconds / SwingSeconds));
            }
            stage.Ball.Spot = GetPassingPosition(time - FlightSeconds);
            bool canStillHit = time < FlightSeconds + HitWindow.End;
            if (isBallComing && !canStillHit)
            {
                isBallComing = false;
                playSound(Sounds.Groan);
                onRunsVisible(0);
            }
        }
    }

    /// <summary>Returns the position of a ball that flies past the bat. Null when it can't be seen any more.</summary>
    Vector3? GetPassingPosition(float secondsLate)
    {
        const float PassingSeconds = .5f;
        if (secondsLate < 0)
            return GetFlightPosition(time / FlightSeconds);
        if (secondsLate >= PassingSeconds)
            return null;
        var behindViewer = MeetingPoint + new Vector3(SideSign * .1f, -8, -.3f);
        return Vector3.Lerp(MeetingPoint, behindViewer, secondsLate / PassingSeconds);
    }
}
