/*
 * Draws players from the side in a space 200 units high, with the ground at 0 and heights
 * negative. Skeleton turns a Pose into hips, shoulders, neck and head; Leg and Arm then find knee
 * and elbow from the two ends of a limb. Batsman and the private Fielder, which also serves
 * Keeper, paint these parts from far to near, so a part's place in the sequence decides what it
 * hides. Left-handed or left-facing players are the same drawing mirrored, so a pose is written
 * for one side only.
 */
namespace Vantrel.Look;

/// <summary>The colours of a player.</summary>
public sealed record PlayerLook(SKColor Shirt, SKColor Trim, SKColor Trousers, SKColor Skin)
{
    public static readonly PlayerLook Umpire = new(Hue.Of(0xF4F6FF), Hue.Of(0x8FA0CC), Hue.Of(0x23283C), Hue.Of(0xC98A5E));
}

/// <summary>Players seen from the side, drawn from a <see cref="Pose"/>.</summary>
public static class Cricketer
{
    /// <summary>
    /// Bone lengths in the drawing's units. A leg reaches 44 + 42 = 86 and an arm 66, so a pose
    /// must keep feet and hands within that of hip and shoulder for the limbs to meet them. Arm
    /// also divides by UpperArm to get a direction of length 1.
    /// </summary>
    const float Thigh = 44, Shin = 42, UpperArm = 33, Forearm = 33;

    /// <summary>
    /// Holds the bat with both hands, so pose.BackHand isn't used: the front hand places the bat,
    /// and the other hand follows from its angle.
    /// </summary>
    public static void Batsman(SKCanvas canvas, float x, float groundY, float height, PlayerLook look, Pose pose, bool leftHanded = false)
    {
        using var _ = canvas.At(x, groundY, height / 200);
        using var mirrored = canvas.Mirrored(leftHanded);
        var body = new Skeleton(pose);
        float angle = pose.Bat * MathF.PI / 180;
        // 12 units from the front hand towards the blade: at 0 degrees straight below it, at 90 to
        // its right, just as Equipment.Bat turns.
        var lowerHand = new SKPoint(pose.FrontHand.X + 12 * MathF.Sin(angle), pose.FrontHand.Y + 12 * MathF.Cos(angle));

        canvas.SoftOval(body.Ground, 5, 52, 6, Palette.Night.Faint(.45f), 3);
        Leg(canvas, look, body.BackHip, pose.BackFoot, pose.BackKnee, far: true, pads: true);
        Leg(canvas, look, body.FrontHip, pose.FrontFoot, 1, far: false, pads: true);
        Neck(canvas, look, body);
        Torso(canvas, look, body);
        // The back arm goes under the bat and its glove over the handle; the front arm and glove
        // follow on top. Opposite elbow sides bend the arms apart.
        Arm(canvas, look, body.BackShoulder, lowerHand, 1, far: false);
        Equipment.Bat(canvas, pose.FrontHand.X, pose.FrontHand.Y, 92, pose.Bat);
        Glove(canvas, look, lowerHand, pose.Bat);
        Arm(canvas, look, body.FrontShoulder, pose.FrontHand, -1, far: false);
        Glove(canvas, look, pose.FrontHand, pose.Bat);
        Helmet(canvas, look, body);
    }

    /// <summary>A bowler or a fielder, with the ball in the far hand or without it.</summary>
    public static void Fielder(SKCanvas canvas, float x, float groundY, float height, PlayerLook look, Pose pose, bool ball = false, bool toLeft = false) =>
        Fielder(canvas, x, groundY, height, look, pose, ball, toLeft, keeper: false);

    public static void Keeper(SKCanvas canvas, float x, float groundY, float height, PlayerLook look, Pose pose, bool ball = false, bool toLeft = false) =>
        Fielder(canvas, x, groundY, height, look, pose, ball, toLeft, keeper: true);

    static void Fielder(SKCanvas canvas, float x, float groundY, float height, PlayerLook look, Pose pose, bool ball, bool toLeft, bool keeper)
    {
        using var _ = canvas.At(x, groundY, height / 200);
        using var mirrored = canvas.Mirrored(toLeft);
        var body = new Skeleton(pose);
        canvas.SoftOval(body.Ground, 5, 46, 6, Palette.Night.Faint(.45f), 3);
        // Hand and ball of the far arm come before legs and body, which hide them where they
        // overlap; the ball comes after the hand so that it stays visible.
        Arm(canvas, look, body.BackShoulder, pose.BackHand, 1, far: true);
        Hand(canvas, look, body.BackShoulder, pose.BackHand, look.Skin.Darker(.12f), keeper);
        if (ball) Equipment.Ball(canvas, pose.BackHand.X + 2, pose.BackHand.Y - 6, 11);
        Leg(canvas, look, body.BackHip, pose.BackFoot, pose.BackKnee, far: true, pads: keeper);
        Leg(canvas, look, body.FrontHip, pose.FrontFoot, 1, far: false, pads: keeper);
        Neck(canvas, look, body);
        Torso(canvas, look, body);
        Arm(canvas, look, body.FrontShoulder, pose.FrontHand, 1, far: false);
        Hand(canvas, look, body.FrontShoulder, pose.FrontHand, look.Skin, keeper);
        Cap(canvas, look, body);
    }

    /// <summary>The joints that follow from a pose.</summary>
    readonly struct Skeleton
    {
        public readonly SKPoint Hip, BackHip, FrontHip, Neck, BackShoulder, FrontShoulder, Head;
        public readonly float Lean, Ground;

        /// <summary>
        /// up points from hip to neck and across to the front, both of length 1; page y grows
        /// downwards, hence the minus. With no lean and the hip at (0, -90), the neck is at (0,
        /// -150), the front shoulder at (15, -140) and the head at (7, -170).
        /// </summary>
        public Skeleton(Pose pose)
        {
            float lean = pose.Lean * MathF.PI / 180;
            var up = new SKPoint(MathF.Sin(lean), -MathF.Cos(lean));
            var across = new SKPoint(-up.Y, up.X);
            SKPoint From(SKPoint start, float rise, float side) =>
                new(start.X + up.X * rise + across.X * side, start.Y + up.Y * rise + across.Y * side);

            Lean = pose.Lean;
            // Halfway between the hip and the middle of the feet: feet at -20 and 40 with the hip
            // at 0 give 5, where the shadow lies.
            Ground = (pose.BackFoot.X + pose.FrontFoot.X + 2 * pose.Hip.X) / 4;
            Hip = pose.Hip;
            BackHip = From(Hip, 0, -7);
            FrontHip = From(Hip, 0, 7);
            Neck = From(Hip, 60, 0);
            BackShoulder = From(Hip, 50, -15);
            FrontShoulder = From(Hip, 50, 15);
            // The 7 and -8 don't turn with the lean, so the head keeps its place forward of the
            // neck's line however far the player bends.
            Head = new(Neck.X + up.X * 12 + 7, Neck.Y + up.Y * 12 - 8);
        }
    }

    static void Leg(SKCanvas canvas, PlayerLook look, SKPoint hip, SKPoint foot, float kneeSide, bool far, bool pads)
    {
        var ankle = new SKPoint(foot.X - 2, foot.Y - 8);
        var knee = Limb.Joint(hip, ankle, Thigh, Shin, kneeSide);
        var cloth = far ? look.Trousers.Darker(.25f) : look.Trousers;
        using var leg = Limb.Bent(hip, knee, ankle, 13, 9.5f, 6.5f);
        canvas.Shape(leg, cloth);
        canvas.Line(hip.X, hip.Y, knee.X, knee.Y, look.Trim.Faint(far ? .35f : .8f), 2);
        canvas.Line(knee.X, knee.Y, ankle.X, ankle.Y - 4, look.Trim.Faint(far ? .35f : .8f), 2);

        // A foot more than 10 units above the ground tips its shoe by 35 degrees; lower ones stay
        // flat.
        using (canvas.At(foot.X, foot.Y, turn: foot.Y < -10 ? 35 : 0))
        {
            canvas.Shape("M-8 -12 L3 -12 C6 -7 15 -7 17 -1 L17 0 L-9 0 C-11 -4 -10 -10 -8 -12 Z", far ? Hue.Of(0xC3CCE6) : SKColors.White);
            canvas.Box(-9.5f, -2, 27, 3, 1.5f, look.Trim);
        }
        if (pads)
        {
            var white = far ? Hue.Of(0xC9D2EA) : Hue.Of(0xFBFCFF);
            // The pad begins about 15 units above the knee, a third of the thigh, and ends just
            // before the ankle.
            var top = Limb.Along(knee, hip, .34f);
            using var pad = Limb.Bent(top, knee, Limb.Along(knee, ankle, .92f), 11, 11.5f, 9);
            canvas.Shape(pad, white);
            using (canvas.Inside(pad))
            {
                // Lies beyond the ankle, so the two seams run right through the pad and the clip
                // ends them.
                var low = Limb.Along(knee, ankle, 1.1f);
                canvas.Line(knee.X - 4, knee.Y + 4, low.X - 4, low.Y, Hue.Of(0x9FADD2).Faint(.8f), 1.6f);
                canvas.Line(knee.X + 3, knee.Y + 4, low.X + 3, low.Y, Hue.Of(0x9FADD2).Faint(.8f), 1.6f);
                canvas.Line(knee.X - 14, knee.Y - 2, knee.X + 14, knee.Y - 2, look.Trim, 3.5f);
            }
        }
    }

    static void Torso(SKCanvas canvas, PlayerLook look, Skeleton body)
    {
        // The path has the hip at its origin and its collar 60 above, matching Skeleton; change
        // both together, or neck and arms come loose.
        using var _ = canvas.At(body.Hip.X, body.Hip.Y, turn: body.Lean);
        const string Shirt = "M-9 -61 C-20 -60 -25 -55 -25 -46 C-23 -28 -18 -14 -18 8 C-10 12 10 12 18 8 C18 -14 23 -28 25 -46 C25 -55 20 -60 9 -61 Z";
        canvas.Shape(Shirt, Fill.Slant(look.Shirt.Lighter(.16f), look.Shirt, look.Shirt.Darker(.22f)));
        using (canvas.Inside(Shirt))
        {
            canvas.Shape("M-26 -22 C-8 -14 10 -14 26 -24", look.Trim, 4);
            canvas.Shape("M-26 -15 C-8 -7 10 -7 26 -17", look.Trim.Faint(.7f), 1.8f);
            canvas.Shape("M-18 6 C-8 10 8 10 18 6", look.Shirt.Darker(.4f).Faint(.5f), 3);
        }
        canvas.Shape("M-8 -60 C-4 -55 4 -55 8 -60", look.Trim, 4);
    }

    static void Arm(SKCanvas canvas, PlayerLook look, SKPoint shoulder, SKPoint hand, float elbowSide, bool far)
    {
        var elbow = Limb.Joint(shoulder, hand, UpperArm, Forearm, elbowSide);
        var skin = far ? look.Skin.Darker(.14f) : look.Skin;
        var cloth = far ? look.Shirt.Darker(.25f) : look.Shirt.Lighter(.1f);
        using var arm = Limb.Bent(shoulder, elbow, hand, 7.5f, 6, 4.5f);
        canvas.Shape(arm, skin);
        var cuff = Limb.Along(shoulder, elbow, .72f);
        using var sleeve = Limb.Straight(shoulder, cuff, 10.5f, 8.5f);
        canvas.Shape(sleeve, look.Shirt.Darker(.35f).Faint(.45f), 1.6f);
        canvas.Shape(sleeve, cloth);
        var end = Limb.Along(shoulder, elbow, .82f);
        // Direction across the upper arm, of length 1 as the elbow is UpperArm away: an arm
        // hanging straight down gives (1, 0), and the trim runs from -7 to 7.
        float nx = (elbow.Y - shoulder.Y) / UpperArm, ny = -(elbow.X - shoulder.X) / UpperArm;
        canvas.Line(end.X - nx * 7, end.Y - ny * 7, end.X + nx * 7, end.Y + ny * 7, look.Trim, 3.4f);
    }

    /// <summary>A closed hand, or a keeper's wide glove; the fingers point away from the shoulder.</summary>
    static void Hand(SKCanvas canvas, PlayerLook look, SKPoint shoulder, SKPoint hand, SKColor skin, bool keeper)
    {
        // The hand is drawn with its fingers up, hence the extra 90. Straight below the shoulder
        // the angle is 90, so the drawing turns by 180 and the fingers point down.
        float turn = MathF.Atan2(hand.Y - shoulder.Y, hand.X - shoulder.X) * 180 / MathF.PI + 90;
        using var _ = canvas.At(hand.X, hand.Y, turn: turn);
        if (keeper)
        {
            const string Web = "M-7 8 L-10 -6 C-11 -14 -5 -18 0 -17 C7 -18 12 -12 11 -4 L7 8 Z";
            canvas.Shape(Web, look.Trim.Darker(.35f), 2);
            canvas.Shape(Web, look.Trim);
            canvas.Shape("M-7 5 H7 M-3 -14 L-2 -4 M3 -15 L2 -4", SKColors.White, 1.8f);
            return;
        }
        canvas.Shape("M-5 5 C-7 -1 -7 -8 -2 -10 C3 -11 7 -8 6.5 -2 C6.5 2 6 4 5 5 Z", skin);
        canvas.Shape("M-1 -8 L0 -2 M3 -8 L3 -3", skin.Darker(.3f).Faint(.7f), 1.2f);
        canvas.Shape("M-5 0 L-8 -5", skin, 4);
    }

    static void Glove(SKCanvas canvas, PlayerLook look, SKPoint hand, float turn)
    {
        // turn counts as in Equipment.Bat, against the canvas's clockwise sense, so the glove
        // stays square to the handle.
        using var _ = canvas.At(hand.X, hand.Y, turn: -turn);
        canvas.Box(-8, -7, 16, 13, 5, Hue.Of(0xA7B4D8));
        canvas.Box(-8, -7.5f, 16, 12, 5, SKColors.White);
        canvas.Line(-6, -3.5f, 6, -3.5f, look.Trim, 2);
        canvas.Line(-6, .5f, 6, .5f, look.Trim, 2);
    }

    /// <summary>
    /// Must come before torso and head, which cover its two ends.
    /// </summary>
    static void Neck(SKCanvas canvas, PlayerLook look, Skeleton body) =>
        canvas.Line(body.Neck.X, body.Neck.Y + 3, body.Head.X - 3, body.Head.Y + 6, look.Skin.Darker(.2f), 12);

    static void Helmet(SKCanvas canvas, PlayerLook look, Skeleton body)
    {
        // The head takes only a quarter of the lean, so at 20 degrees it tilts by 5 and keeps
        // looking ahead.
        using var _ = canvas.At(body.Head.X, body.Head.Y, 1.1f, body.Lean * .25f);
        canvas.Shape("M-9 -8 L14 -8 L15 0 L18 4 L15 7 C15 14 10 17 4 17 C-3 17 -9 10 -9 2 Z", look.Skin);
        canvas.Oval(10.5f, -1, 1.7f, 2.2f, Hue.Of(0x1C1430));
        const string Shell = "M-18 6 C-22 -16 -8 -24 2 -23 C14 -22 18 -13 18 -6 L27 -3 C27 0 24 1 18 -1 L4 -3 C2 4 1 9 -2 13 C-9 14 -16 12 -18 6 Z";
        canvas.Shape(Shell, Fill.Slant(look.Shirt.Lighter(.25f), look.Shirt, look.Shirt.Darker(.35f)));
        canvas.Shape("M-11 -12 C-7 -18 -1 -20 5 -19", SKColors.White.Faint(.6f), 2.4f);
        canvas.Disc(-5, 2, 3, look.Trim);
        foreach (var bar in new[] { "M0 6 C8 8 16 8 22 5", "M-1 11 C6 14 14 14 20 11", "M22 -1 C24 4 22 9 19 13" })
            canvas.Shape(bar, Hue.Of(0xD5DDF2), 1.9f);
    }

    static void Cap(SKCanvas canvas, PlayerLook look, Skeleton body)
    {
        using var _ = canvas.At(body.Head.X, body.Head.Y, 1.1f, body.Lean * .25f);
        // Hair first: the face covers its front and the cap its top, leaving it visible at the
        // back.
        canvas.Disc(-3, -2, 15, Hue.Of(0x2A1A2C));
        canvas.Shape("M-7 -8 L13 -8 L14 0 L17.5 4 L14 7 C14 14 10 17 4 17 C-3 17 -8 10 -8 2 Z", look.Skin);
        canvas.Oval(9.5f, -1, 1.7f, 2.3f, Hue.Of(0x1C1430));
        canvas.Shape("M6.5 -5.5 L12 -5", Hue.Of(0x2A1A2C), 1.7f);
        canvas.SoftOval(6, 6, 4, 2.6f, Hue.Of(0xF2604A).Faint(.35f), 1.4f);
        canvas.Shape("M8 9 C10 10 12 10 13 9", look.Skin.Darker(.45f), 1.6f);
        canvas.Oval(-6, 2, 3.4f, 4.4f, look.Skin.Darker(.12f));
        canvas.Shape("M-18 -4 C-20 -20 -6 -24 2 -22 C12 -21 15 -13 15 -8 L28 -6 C28 -3 24 -3 15 -4 Z", Fill.Slant(look.Shirt.Lighter(.25f), look.Shirt));
        canvas.Shape("M-17 -6 L14 -7", look.Trim, 2.4f);
    }
}
