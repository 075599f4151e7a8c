using System.Numerics;

namespace Vantrel.Look;

/// <summary>
/// The people on the match's ground, seen from high above. They face any way (in degrees: 0 is up, 90 to the right), and the
/// given point is where they stand. A stride makes them run: it counts double steps, so that it grows with the way they go.
/// </summary>
public static class Figure
{
    static readonly Stance Ready = new(new(-9, 15, 34), new(9, 15, 34), new(-10, 1, 0), new(10, 1, 0), Lean: 9, Hip: 30);
    static readonly Stance Crouch = new(new(-6, 17, 20), new(6, 17, 20), new(-12, 4, 0), new(12, 4, 0), Lean: 10, Hip: 19);
    static readonly Stance Upright = new(new(-15, 2, 33), new(15, 2, 33), new(-6, 0, 0), new(6, 0, 0), Lean: 0);

    /// <param name="arms">How high the arms are raised, from 0 to 1.</param>
    public static void Fielder(SKCanvas canvas, float x, float y, float size, PlayerLook look, float facing, float? stride = null, float arms = 0) =>
        Draw(canvas, x, y, size, look, facing, Raise(stride is { } way ? Run(way) : Ready, arms), Gear.None);

    public static void Keeper(SKCanvas canvas, float x, float y, float size, PlayerLook look, float facing, float? stride = null, float arms = 0) =>
        Draw(canvas, x, y, size, look, facing, Raise(stride is { } way ? Run(way) : Crouch, arms), Gear.Gloves);

    /// <param name="finger">He raises one arm alone.</param>
    public static void Umpire(SKCanvas canvas, float x, float y, float size, float facing, float? stride = null, float arms = 0, bool finger = false)
    {
        var stance = stride is { } way ? Run(way) : Upright;
        var raised = Raise(stance, arms);
        Draw(canvas, x, y, size, PlayerLook.Umpire, facing, finger ? raised with { LeftHand = stance.LeftHand } : raised, Gear.Hat);
    }

    /// <param name="arm">The way of the bowling arm: 0 is behind, .5 above the head, 1 in front.</param>
    public static void Bowler(SKCanvas canvas, float x, float y, float size, PlayerLook look, float facing, float stride, float arm, bool ball)
    {
        var (rise, reach) = MathF.SinCos(arm * MathF.PI);
        var stance = Run(stride) with { RightHand = new(13 + 9 * rise, -27 * reach, 56 + 30 * rise), LeftHand = new(-13, 20 * reach, 46 + 12 * reach) };
        Draw(canvas, x, y, size, look, facing, stance, Gear.None, ball: ball);
    }

    /// <param name="swing">The way of the bat: 0 is lifted behind, .5 meets the ball, 1 has swung through. Without it the bat rests on the ground.</param>
    public static void Batsman(
        SKCanvas canvas, float x, float y, float size, PlayerLook look, float facing, float? stride = null, float? swing = null, bool leftHanded = false)
    {
        int hand = leftHanded ? -1 : 1;
        float turn = stride != null ? 1.2f : swing is { } way ? -2.5f + way * 5 : -.35f;
        var blade = new Vector3(hand * -.75f * MathF.Sin(turn), .65f * MathF.Sin(turn), -MathF.Cos(turn));
        var hands = new Vector3(hand * 11, stride != null ? 12 : 9, 40) + blade * new Vector3(7, 7, 4);
        var stance = stride is { } steps ? Run(steps) : Ready with { LeftFoot = new(-8, -9, 0), RightFoot = new(8, 10, 0), Lean = 6, Hip = 32 };
        Draw(canvas, x, y, size, look, facing, stance with { LeftHand = hands, RightHand = hands }, Gear.Pads, bat: blade);
    }

    static Stance Raise(Stance stance, float arms) => arms == 0 ? stance : stance with
    {
        LeftHand = Vector3.Lerp(stance.LeftHand, new(-17, 8, 92), arms),
        RightHand = Vector3.Lerp(stance.RightHand, new(17, 8, 92), arms),
        Hip = stance.Hip + (34 - stance.Hip) * arms,
    };

    static Stance Run(float stride)
    {
        var (swing, lift) = MathF.SinCos(stride * MathF.Tau);
        return new(new(-15, -17 * swing, 42), new(15, 17 * swing, 42), new(-6, 17 * swing, Math.Max(0, 10 * lift)), new(6, -17 * swing, Math.Max(0, -10 * lift)), Lean: 8);
    }

    static void Draw(SKCanvas canvas, float x, float y, float size, PlayerLook look, float facing, Stance stance, Gear gear, bool ball = false, Vector3 bat = default)
    {
        using var _ = canvas.At(x, y, size / 100);
        new FigureBody(canvas, look, facing, stance, gear, ball, bat).Draw();
    }
}
