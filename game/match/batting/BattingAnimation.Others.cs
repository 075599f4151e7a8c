using System.Numerics;

namespace Vantrel.Game;

/// <summary>Animates the fielders, the nearest of whom chases the ball, and the umpire, who signals the runs.</summary>
public sealed partial class BattingAnimation
{
    const float WalkBackSeconds = .8f;

    /// <summary>How far away from the ball a fielder is who doesn't reach it in time.</summary>
    const float MissDistance = 1.6f;

    readonly Dictionary<PitchPerson, SKPoint> homeSpots = [];

    public IReadOnlyList<PitchPerson> Fielders { get; init; } = [];
    public PitchPerson? Umpire { get; init; }

    /// <summary>Sends the fielders back to their positions, and ends the umpire's signal.</summary>
    void ResetFielders()
    {
        Umpire?.Animate("Signal", seconds: 0, _ => { });
        Umpire?.Posture = Posture.Ready;
        foreach (var fielder in Fielders)
        {
            homeSpots.TryAdd(fielder, fielder.Spot);
            if (fielder.Spot != homeSpots[fielder])
                SendFielder(fielder, homeSpots[fielder], WalkBackSeconds);
        }
    }

    /// <summary>Makes the nearest fielder run to where the ball is going.</summary>
    /// <param name="reachesBall">Whether the fielder reaches the ball. Otherwise, the ball crosses the boundary
    /// first.</param>
    void ChaseBall(Vector3 ball, float seconds, bool reachesBall)
    {
        if (Fielders.Count == 0)
            return;
        var target = new SKPoint(ball.X, ball.Y);
        var nearest = Fielders.MinBy(fielder => SKPoint.Distance(fielder.Spot, target))!;
        if (!reachesBall)
        {
            float distance = Math.Max(MissDistance, SKPoint.Distance(nearest.Spot, target));
            target = Geometry.Lerp(nearest.Spot, target, 1 - MissDistance / distance);
        }
        SendFielder(nearest, target, seconds);
    }

    void SendFielder(PitchPerson fielder, SKPoint spot, float seconds)
    {
        var way = spot - fielder.Spot;
        float heading = MathF.Atan2(way.X, way.Y) * 180 / MathF.PI;
        fielder
            .RunTo(spot, seconds / Math.Max(.2f, Speed), heading)
            .Then(() =>
            {
                fielder.PlayDirection = TowardsBatter;
                fielder.Posture = Posture.Ready;
            });
    }

    /// <summary>Makes the umpire signal a six with both arms raised, or a four by waving an arm.</summary>
    void SignalRuns(int runs, float seconds)
    {
        Umpire?.Animate(
            "Signal",
            seconds,
            progress => Umpire.Posture = runs == 6 ? Posture.HoldUp : WaveArm(progress * seconds),
            Ease.Linear
        );

        static Posture WaveArm(float time)
        {
            float wave = MathF.Cos(time * 11);
            return Posture.HoldUp with
            {
                LeftHand = new(-25, 4, 84),
                RightHand = new(14 + 34 * wave, 34, 126),
                ShoulderDirection = 8 * wave,
            };
        }
    }
}
