using System.Numerics;

namespace Vantrel.Game;

/// <summary>Animates the fielders, the nearest of whom chases the ball, and the umpire, who signals the runs.</summary>
public sealed partial class BattingAnimation
{
    const float WalkBackSeconds = .8f;
    const float Short = 1.6f;

    readonly Dictionary<PitchPerson, SKPoint> homeSpots = [];

    public IReadOnlyList<PitchPerson> Fielders { get; init; } = [];
    public PitchPerson? Umpire { get; init; }

    /// <summary>Sends the fielders back to their positions, and ends the umpire's signal.</summary>
    void ResetFielders()
    {
        Umpire?.Animate("Signal", 0, _ => { });
        Umpire?.Posture = Posture.Ready;
        foreach (var fielder in Fielders)
        {
            if (homeSpots.TryAdd(fielder, fielder.Spot) || fielder.Spot == homeSpots[fielder])
                continue;
            SendFielder(fielder, homeSpots[fielder], WalkBackSeconds);
        }
    }

    /// <summary>Makes the nearest fielder run to where the ball is going.</summary>
    /// <param name="caught">Whether the fielder reaches the ball. Otherwise, the ball crosses the boundary
    /// first.</param>
    void ChaseBall(Vector3 ball, float seconds, bool caught)
    {
        if (Fielders.Count == 0)
            return;
        var target = new SKPoint(ball.X, ball.Y);
        var fielder = Fielders.MinBy(one => SKPoint.Distance(one.Spot, target))!;
        float distance = SKPoint.Distance(fielder.Spot, target);
        SendFielder(
            fielder,
            caught ? target : Geometry.Lerp(fielder.Spot, target, Math.Max(0, 1 - Short / Math.Max(Short, distance))),
            seconds
        );
    }

    void SendFielder(PitchPerson fielder, SKPoint spot, float seconds)
    {
        var direction = spot - fielder.Spot;
        fielder
            .RunTo(spot, seconds / Math.Max(.2f, Speed), MathF.Atan2(direction.X, direction.Y) * 180 / MathF.PI)
            .Then(() =>
            {
                fielder.PlayDirection = 180;
                fielder.Posture = Posture.Ready;
            });
    }

    /// <summary>Makes the umpire signal a six with both arms raised, or a four by waving an arm.</summary>
    void SignalRuns(int runs, float seconds) =>
        Umpire?.Animate(
            "Signal",
            seconds,
            part =>
            {
                float wave = MathF.Cos(part * seconds * 11);
                Umpire.Posture =
                    runs == 6
                        ? Posture.HoldUp
                        : Posture.HoldUp with
                        {
                            LeftHand = new(-25, 4, 84),
                            RightHand = new(14 + 34 * wave, 34, 126),
                            Shoulders = 8 * wave,
                        };
            },
            Ease.Linear
        );
}
