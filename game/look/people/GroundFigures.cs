using System.Numerics;

namespace Vantrel.Look;

/// <summary>
/// Draws the people on the ground of a match, seen from high above, with their feet at the given point. <c>facing</c>
/// is in degrees: 0 is up, 90 to the right. <c>stride</c> is the distance that a running person has covered, in pairs
/// of steps.
/// </summary>
public static class GroundFigures
{
    /// <param name="arms">How high the arms are raised, from 0 to 1.</param>
    public static void DrawFielder(
        SKCanvas canvas,
        float x,
        float y,
        float size,
        PlayerAppearance look,
        float facing,
        float? stride = null,
        float arms = 0
    ) =>
        Athlete.DrawSmall(
            canvas,
            x,
            y,
            size,
            look,
            RaiseArms(stride is { } steps ? Posture.Run(steps) : Posture.Ready, arms),
            new(),
            facing
        );

    public static void DrawKeeper(
        SKCanvas canvas,
        float x,
        float y,
        float size,
        PlayerAppearance look,
        float facing,
        float? stride = null,
        float arms = 0
    ) =>
        Athlete.DrawSmall(
            canvas,
            x,
            y,
            size,
            look,
            RaiseArms(stride is { } steps ? Posture.Run(steps) : Pose.Crouch.Posture, arms),
            Outfit.Keeping,
            facing
        );

    /// <param name="finger">Whether only one arm is raised, for example to give a batter out.</param>
    public static void DrawUmpire(
        SKCanvas canvas,
        float x,
        float y,
        float size,
        float facing,
        float? stride = null,
        float arms = 0,
        bool finger = false
    )
    {
        var posture = stride is { } steps ? Posture.Run(steps) : Pose.Stand.Posture;
        var raised = RaiseArms(posture, arms);
        Athlete.DrawSmall(
            canvas,
            x,
            y,
            size,
            PlayerAppearance.Umpire,
            finger ? raised with { LeftHand = posture.LeftHand } : raised,
            new(Headgear.Hat),
            facing
        );
    }

    /// <param name="arm">The position of the bowling arm: 0 is behind the body, .5 above the head, 1 in front.</param>
    public static void DrawBowler(
        SKCanvas canvas,
        float x,
        float y,
        float size,
        PlayerAppearance look,
        float facing,
        float stride,
        float arm,
        bool ball
    )
    {
        var (rise, reach) = MathF.SinCos(arm * MathF.PI);
        var posture = Posture.Run(stride) with
        {
            RightHand = new(24, -54 * reach, 138 + 66 * rise),
            LeftHand = new(-26, 40 * reach, 110 + 24 * reach),
        };
        Athlete.DrawSmall(canvas, x, y, size, look, posture, new(), facing, ball);
    }

    /// <param name="swing">The progress of the stroke: at 0 the bat is lifted, at .5 it meets the ball, at 1 the stroke
    /// is complete. If it is null, the bat rests on the ground.</param>
    public static void DrawBatsman(
        SKCanvas canvas,
        float x,
        float y,
        float size,
        PlayerAppearance look,
        float facing,
        float? stride = null,
        float? swing = null,
        bool leftHanded = false
    )
    {
        var posture =
            stride is { } steps ? Posture.Run(steps, bat: true)
            : swing is { } progress ? Posture.Interpolate(Posture.DriveToRight, progress)
            : Posture.Guard;
        Athlete.DrawSmall(canvas, x, y, size, look, leftHanded ? posture.Mirrored : posture, Outfit.Batting, facing);
    }

    static Posture RaiseArms(Posture posture, float arms) =>
        arms == 0
            ? posture
            : posture with
            {
                LeftHand = Vector3.Lerp(posture.LeftHand, new(-36, 10, 204), arms),
                RightHand = Vector3.Lerp(posture.RightHand, new(36, 10, 204), arms),
                Hip = Vector3.Lerp(posture.Hip, new(0, 0, 88), arms),
                Neck = Vector3.Lerp(posture.Neck, new(0, 0, 148), arms),
            };
}
