using System.Numerics;

namespace Vantrel.Game;

/// <summary>Animates what happens after a ball has been hit or missed.</summary>
public sealed partial class BattingAnimation
{
    const float SwingSeconds = .52f;

    static readonly SKPoint middle = new(PitchProjection.PageArea.MidX, PitchProjection.PageArea.MidY);

    void FollowThrough(float seconds) =>
        Swing(side, ContactProgress + (1 - ContactProgress) * Ease.Out(Math.Clamp(seconds / SwingSeconds, 0, 1)));

    /// <summary>Animates a six: the ball flies high over the boundary, into the crowd.</summary>
    async Task PlaySix(Action<int> seen)
    {
        const float Seconds = 1.9f;
        Vector3 from = stage.Ball.Spot!.Value;
        Vector3 to = new((int)side * 8.2f, 74, 3.2f);
        stage.Crowd.FlashIntensity = 1;
        play(Sounds.Suspense);
        await Animate(Seconds, part =>
        {
            FollowThrough(part * Seconds);
            stage.Ball.Spot = Vector3.Lerp(from, to, part) + Arc(8.6f, part);
            var ball = PitchProjection.Project(stage.Ball.Spot.Value);
            if (part < .6f)
                stage.MoveViewTo(new(middle.X + (ball.X - middle.X) * .5f, ball.Y + 420), .93f, 5);
            else
                stage.MoveViewTo(new(ball.X, ball.Y + 90), 1.55f, 3.2f);
        });
        var landing = PitchProjection.Project(to);
        stage.Ball.Spot = null;
        play(Sounds.CheerForSix);
        stage.Crowd.Cheer(landing, 1, 3.4f);
        stage.Sparks.Burst(landing, 90, 620, 0, 200, 15, 1.5f);
        stage.Shake(9, .35f);
        seen(6);
        await Animate(1.25f, _ => { });
        await ReturnToBatter(6, 1.5f);
    }

    /// <summary>Animates a four: the ball rolls along the grass to the boundary.</summary>
    async Task PlayFour(Action<int> seen)
    {
        const float Seconds = 1.25f;
        Vector3 from = stage.Ball.Spot!.Value;
        Vector3 to = new((int)side * 7.4f, PitchProjection.RopeDistance - 4, .12f);
        ChaseBall(to, Seconds, caught: false);
        await Animate(Seconds, part =>
        {
            float progress = 1 - MathF.Pow(1 - part, 1.6f);
            FollowThrough(part * Seconds);
            stage.Ball.Spot = Vector3.Lerp(from, to, progress) with
            {
                Z =
                    Math.Max(.12f, from.Z * (1 - progress * 6))
                    + .5f * MathF.Abs(MathF.Sin(progress * 9)) * (1 - progress),
            };
            var ball = PitchProjection.Project(stage.Ball.Spot.Value);
            stage.MoveViewTo(
                new(middle.X + (ball.X - middle.X) * .6f, middle.Y - 190 * progress),
                1.08f + .3f * progress,
                5
            );
        });
        var rope = PitchProjection.Project(to);
        stage.Ball.Spot = null;
        play(Sounds.CheerForFour);
        stage.Crowd.Cheer(rope, .55f);
        stage.Sparks.Burst(rope, 34, 420, 0, 160, 12, 1);
        seen(4);
        await Animate(.75f, _ => { });
        await ReturnToBatter(4, 1.3f);
    }

    /// <summary>
    /// Moves the view back to the batsman while the umpire signals the runs. After a six, both batsmen raise their
    /// bats.
    /// </summary>
    async Task ReturnToBatter(int runs, float seconds)
    {
        const float Raised = .35f;
        stage.WatchBatter(1, 4);
        SignalRuns(runs, seconds);
        Posture swung = Striker.Posture;
        Posture waited = Partner.Posture;
        Posture after = runs == 6 ? Posture.Triumph : ForBattingHand(Posture.Guard);
        await Animate(seconds, part =>
        {
            float progress = Ease.InOut(Math.Min(1, part * seconds / Raised));
            Striker.Posture = swung.LerpTo(after, progress);
            if (runs == 6)
                Partner.Posture = waited.LerpTo(Posture.Triumph, progress);
        });
    }

    /// <summary>Animates runs between the wickets, while the ball rolls into the field.</summary>
    async Task PlayRuns(int runs, Action<int> seen)
    {
        const float SecondsPerRun = .95f;
        const float Steps = 5.2f;
        const float Settled = .3f;
        Vector3 from = stage.Ball.Spot!.Value;
        Vector3 to = new((int)side * (2.6f + runs), 20 + runs * 7, .1f);
        SKPoint strikerFrom = Striker.Spot;
        SKPoint strikerTo = new(-.62f, 13.4f);
        SKPoint partnerFrom = Partner.Spot;
        SKPoint partnerTo = new(.72f, .9f);
        stage.WatchBatter(1, 4);
        ChaseBall(to, Settled + runs * SecondsPerRun, caught: true);
        await Animate(Settled, part => Roll(part * Settled));
        for (int run = 0; run < runs; run++)
        {
            bool away = run % 2 == 0;
            if (away)
            {
                Striker.PlayDirection = 0;
                Partner.PlayDirection = 180;
            }
            else
            {
                Striker.PlayDirection = 180;
                Partner.PlayDirection = 0;
            }
            await Animate(SecondsPerRun, part =>
            {
                Roll(Settled + (run + part) * SecondsPerRun);
                float progress = away ? part : 1 - part;
                Striker.Spot = Geometry.Lerp(strikerFrom, strikerTo, progress);
                Partner.Spot = Geometry.Lerp(partnerFrom, partnerTo, progress);
                Striker.Posture = Posture.Run(part * Steps, bat: true);
                Partner.Posture = Posture.Run(part * Steps + .5f, bat: true);
            });
            if (run == 0 || runs > 1)
                play(Sounds.BatSoft);
        }
        if (runs % 2 == 1)
            (Striker, Partner) = (Partner, Striker);
        stage.Ball.Spot = null;
        seen(runs);
        await Animate(.35f, _ => { });

        void Roll(float seconds)
        {
            if (seconds < Settled)
                FollowThrough(seconds);
            float progress = Ease.Out(Math.Clamp(seconds / (.5f + runs * .5f), 0, 1));
            stage.Ball.Spot = Vector3.Lerp(from, to, progress) with { Z = Math.Max(.1f, from.Z * (1 - progress * 3)) };
        }
    }

    /// <summary>Animates a shot straight to a fielder, for which the batsmen don't run.</summary>
    async Task PlayDotBall(Action<int> seen)
    {
        const float Seconds = .8f;
        const float Hands = .5f;
        Vector3 from = stage.Ball.Spot!.Value;
        var fielder = Fielders.Where(one => one.Spot.X * (int)side > 0).MinBy(one => one.Spot.Y);
        Vector3 to = fielder == null ? new((int)side * 3.6f, 24, Hands) : new(fielder.Spot.X, fielder.Spot.Y, Hands);
        stage.WatchBatter(1.05f, 4);
        await Animate(Seconds, part =>
        {
            FollowThrough(part * Seconds);
            stage.Ball.Spot = Vector3.Lerp(from, to, Ease.Out(part));
        });
        play(Sounds.BallTip);
        stage.Ball.Spot = null;
        seen(0);
        await Animate(.45f, _ => { });
    }

    /// <summary>
    /// Animates a ball that passes the bat and the viewer. The batter may still swing at it, but too late.
    /// </summary>
    async Task PlayMissedBall(Action<int> seen)
    {
        const float Gone = .5f;
        const float End = Gone + .7f;
        var past = MeetingPoint + new Vector3((int)side * .1f, -8, -.3f);
        float swung = 0;
        bool isReported = false;
        stage.Darkness = 0;
        while (time < FlightSeconds + End)
        {
            float passed = await NextFrame();
            if (shot is { } swing)
            {
                if (swung == 0)
                    play(Sounds.BatsmanWhoosh);
                Swing(swing.Side, Math.Min(1, (swung += passed) / SwingSeconds));
            }
            float gone = (time - FlightSeconds) / Gone;
            stage.Ball.Spot =
                gone < 0 ? FlightPosition(time / FlightSeconds)
                : gone < 1 ? Vector3.Lerp(MeetingPoint, past, gone)
                : null;
            if (isReported || time < FlightSeconds + HitWindow.End)
                continue;
            isReported = true;
            isBallComing = false;
            play(Sounds.Groan);
            seen(0);
        }
    }
}
