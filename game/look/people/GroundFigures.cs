using System.Numerics;

namespace Vantrel.Look;

/// <summary>
/// Draws the people on the ground of a match, seen from high above, with their feet at the given point. <c>facing</c>
/// is in degrees: 0 is up, 90 to the right. <c>stride</c> is the distance that a running person has covered, in pairs
/// of steps.
/// </summary>
public static class GroundFigures
{
    /// <summary>Draws a fielder, who waits for the ball unless he runs.</summary>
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
    )
    {
        var posture = stride is { } steps ? Posture.Run(steps) : Posture.Ready;
        Athlete.DrawSmall(canvas, x, y, size, look, RaiseArms(posture, arms), new Outfit(), facing);
    }

    /// <summary>Draws a wicketkeeper, who crouches unless he runs.</summary>
    public static void DrawKeeper(
        SKCanvas canvas,
        float x,
        float y,
        float size,
        PlayerAppearance look,
        float facing,
        float? stride = null,
        float arms = 0
    )
    {
        var posture = stride is { } steps ? Posture.Run(steps) : Pose.Crouch.Posture;
        Athlete.DrawSmall(canvas, x, y, size, look, RaiseArms(posture, arms), Outfit.Keeping, facing);
    }

    /// <summary>Draws an umpire, who stands upright unless he walks, and signals with his arms.</summary>
    /// <param name="raisesOneArm">Whether only one arm is raised, for example to give a batter out.</param>
    public static void DrawUmpire(
        SKCanvas canvas,
        float x,
        float y,
        float size,
        float facing,
        float? stride = null,
        float arms = 0,
        bool raisesOneArm = false
    )
    {
        var relaxed = stride is { } steps ? Posture.Run(steps) : Pose.Stand.Posture;
        var posture = RaiseArms(relaxed, arms);
        if (raisesOneArm)
            posture = posture with { LeftHand = relaxed.LeftHand };
        Athlete.DrawSmall(canvas, x, y, size, PlayerAppearance.Umpire, posture, new Outfit(Headgear.Hat), facing);
    }

    /// <summary>Draws a bowler in his run-up or while he bowls.</summary>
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
        if (look.BowlsLeftArm)
            posture = posture.Mirrored;
        Athlete.DrawSmall(canvas, x, y, size, look, posture, new Outfit(), facing, ball);
    }

    /// <summary>Draws a batsman who runs, plays a stroke, or waits for the ball.</summary>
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
        var posture = GetBatsmanPosture(stride, swing);
        if (leftHanded)
            posture = posture.Mirrored;
        Athlete.DrawSmall(canvas, x, y, size, look, posture, Outfit.Batting, facing);
    }

    static Posture GetBatsmanPosture(float? stride, float? swing)
    {
        if (stride is { } steps)
            return Posture.Run(steps, bat: true);
        if (swing is { } progress)
            return Posture.Interpolate(Posture.DriveToRight, progress);
        return Posture.Guard;
    }

    /// <summary>Returns the posture with both arms raised above the head.</summary>
    /// <param name="height">How high the arms are raised, from 0 to 1. The body straightens up with them.</param>
    static Posture RaiseArms(Posture posture, float height)
    {
        if (height == 0)
            return posture;
        return posture with
        {
            LeftHand = Vector3.Lerp(posture.LeftHand, new(-36, 10, 204), height),
            RightHand = Vector3.Lerp(posture.RightHand, new(36, 10, 204), height),
            Hip = Vector3.Lerp(posture.Hip, new(0, 0, 88), height),
            Neck = Vector3.Lerp(posture.Neck, new(0, 0, 148), height),
        };
    }
}
