using System.Numerics;

namespace Vantrel.Look;

/// <summary>
/// The people on the match's ground, seen from high above. They face any way (in degrees: 0 is up, 90 to the right), and the
/// given point is where they stand. A stride makes them run: it counts double steps, so that it grows with the way they go.
/// </summary>
public static class Figure
{
    enum Gear { None, Pads, Gloves, Hat }

    /// <summary>Places of hands and feet: to the right, forward and up from where the figure stands.</summary>
    readonly record struct Stance(Vector3 LeftHand, Vector3 RightHand, Vector3 LeftFoot, Vector3 RightFoot, float Lean = 4, float Hip = 34);

    static readonly Stance Ready = new(new(-9, 15, 34), new(9, 15, 34), new(-10, 1, 0), new(10, 1, 0), Lean: 9, Hip: 30);
    static readonly Stance Crouch = new(new(-6, 17, 20), new(6, 17, 20), new(-12, 4, 0), new(12, 4, 0), Lean: 10, Hip: 19);
    static readonly Stance Upright = new(new(-15, 2, 33), new(15, 2, 33), new(-6, 0, 0), new(6, 0, 0), Lean: 0);

    public static void Fielder(SKCanvas canvas, float x, float y, float size, PlayerLook look, float facing, float? stride = null) =>
        Draw(canvas, x, y, size, look, facing, stride is { } way ? Run(way) : Ready, Gear.None);

    public static void Keeper(SKCanvas canvas, float x, float y, float size, PlayerLook look, float facing, float? stride = null) =>
        Draw(canvas, x, y, size, look, facing, stride is { } way ? Run(way) : Crouch, Gear.Gloves);

    public static void Umpire(SKCanvas canvas, float x, float y, float size, float facing, float? stride = null) =>
        Draw(canvas, x, y, size, umpire, facing, stride is { } way ? Run(way) : Upright, Gear.Hat);

    /// <param name="arm">The way of the bowling arm: 0 is behind, .5 above the head, 1 in front.</param>
    public static void Bowler(SKCanvas canvas, float x, float y, float size, PlayerLook look, float facing, float stride, float arm, bool ball)
    {
        var (rise, reach) = MathF.SinCos(arm * MathF.PI);
        var stance = Run(stride) with { RightHand = new(13 + 9 * rise, -27 * reach, 56 + 30 * rise), LeftHand = new(-13, 20 * reach, 46 + 12 * reach) };
        Draw(canvas, x, y, size, look, facing, stance, Gear.None, ball: ball);
    }

    /// <param name="swing">The way of the bat: 0 is lifted behind, .5 meets the ball, 1 has swung through. Without it the bat rests on the ground.</param>
    public static void Batsman(SKCanvas canvas, float x, float y, float size, PlayerLook look, float facing, float? stride = null, float? swing = null, bool leftHanded = false)
    {
        int hand = leftHanded ? -1 : 1;
        float turn = stride != null ? 1.2f : swing is { } way ? -2.5f + way * 5 : -.35f;
        var blade = new Vector3(hand * -.75f * MathF.Sin(turn), .65f * MathF.Sin(turn), -MathF.Cos(turn));
        var hands = new Vector3(hand * 11, stride != null ? 12 : 9, 40) + blade * new Vector3(7, 7, 4);
        var stance = stride is { } steps ? Run(steps) : Ready with { LeftFoot = new(-8, -9, 0), RightFoot = new(8, 10, 0), Lean = 6, Hip = 32 };
        stance = leftHanded ? stance with { LeftHand = hands, RightHand = hands } : stance with { RightHand = hands, LeftHand = hands };
        Draw(canvas, x, y, size, look, facing, stance, Gear.Pads, bat: blade);
    }

    static readonly PlayerLook umpire = new(Hue.Of(0xF4F6FF), Hue.Of(0x8FA0CC), Hue.Of(0x23283C), Hue.Of(0xC98A5E));
    static readonly SKColor white = Hue.Of(0xF8FAFF), wood = Hue.Of(0xF0CE8E), dark = Hue.Of(0x1C1430);

    static Stance Run(float stride)
    {
        var (swing, lift) = MathF.SinCos(stride * MathF.Tau);
        return new(new(-15, -17 * swing, 42), new(15, 17 * swing, 42), new(-6, 17 * swing, Math.Max(0, 10 * lift)), new(6, -17 * swing, Math.Max(0, -10 * lift)), Lean: 8);
    }

    static void Draw(SKCanvas canvas, float x, float y, float size, PlayerLook look, float facing, Stance stance, Gear gear, bool ball = false, Vector3 bat = default)
    {
        var (sin, cos) = MathF.SinCos(facing * MathF.PI / 180);
        // the ground is seen from straight above, but people a little from the front, or they would be all caps
        SKPoint At(Vector3 p) => new(cos * p.X + sin * p.Y, (sin * p.X - cos * p.Y) * .62f - p.Z);
        float Depth(Vector3 p) => sin * p.X - cos * p.Y;

        using var _ = canvas.At(x, y, size / 100);
        canvas.Oval(7, 2, 23, 9, Hue.Of(0x04200E).Faint(.4f));

        bool leftFirst = Depth(stance.LeftFoot) < Depth(stance.RightFoot);
        Leg(leftFirst ? -1 : 1);
        Leg(leftFirst ? 1 : -1);
        var chest = At(new(0, stance.Lean, stance.Hip + 26));
        bool leftBehind = Depth(stance.LeftHand) < 0, rightBehind = Depth(stance.RightHand) < 0;
        if (leftBehind) Arm(-1);
        if (rightBehind) Arm(1);
        Torso();
        if (!leftBehind) Arm(-1);
        if (!rightBehind) Arm(1);
        Head(canvas, look, chest.X + sin * 3, chest.Y - 16, sin, -cos, gear);

        void Leg(int side)
        {
            var foot = side < 0 ? stance.LeftFoot : stance.RightFoot;
            var hip = At(new(side * 6, 0, stance.Hip));
            var knee = At(new(side * 7 + foot.X * .2f, foot.Y * .5f + 6, (stance.Hip + foot.Z) * .52f));
            var ankle = At(foot + new Vector3(0, 0, 4));
            bool pads = gear is Gear.Pads or Gear.Gloves;
            canvas.Line(hip.X, hip.Y, knee.X, knee.Y, look.Trousers, 11);
            canvas.Line(knee.X, knee.Y, ankle.X, ankle.Y, pads ? white : look.Trousers, pads ? 11 : 9);
            if (pads) canvas.Line(knee.X - 4, knee.Y, knee.X + 4, knee.Y, look.Trim, 2.6f);
            canvas.Line(ankle.X, ankle.Y + 2, ankle.X + sin * 5, ankle.Y + 2 - cos * 3, white, 7);
        }

        void Arm(int side)
        {
            var hand = side < 0 ? stance.LeftHand : stance.RightHand;
            var shoulder = At(new(side * 13, stance.Lean, stance.Hip + 23));
            var end = At(hand);
            var elbow = new SKPoint((shoulder.X + end.X) / 2 + side * cos * 3, (shoulder.Y + end.Y) / 2 + 2);
            if (bat != default && hand == stance.RightHand && side > 0) Bat(end, At(hand + bat * 40));
            canvas.Line(elbow.X, elbow.Y, end.X, end.Y, look.Skin, 6);
            canvas.Line(shoulder.X, shoulder.Y, elbow.X, elbow.Y, look.Shirt.Darker(.14f), 9);
            canvas.Disc(end.X, end.Y, gear == Gear.Gloves ? 7 : gear == Gear.Pads ? 5.5f : 4.4f, gear == Gear.Gloves ? look.Trim : gear == Gear.Pads ? white : look.Skin);
            if (ball && side > 0) canvas.Disc(end.X, end.Y - 4, 4, Hue.Of(0xD92B3A));
        }

        void Bat(SKPoint grip, SKPoint tip)
        {
            SKPoint neck = Limb.Along(grip, tip, .32f), low = Limb.Along(grip, tip, .98f);
            canvas.Line(grip.X, grip.Y, neck.X, neck.Y, Hue.Navy, 3.6f);
            canvas.Line(neck.X, neck.Y, low.X, low.Y, wood.Darker(.35f), 9);
            canvas.Line(neck.X, neck.Y, low.X, low.Y, wood, 6.6f);
        }

        void Torso()
        {
            var waist = At(new(0, 0, stance.Hip));
            const string Shirt = "M-15 -28 C-8 -32 8 -32 15 -28 C20 -26 19 -18 16 -12 L13 4 C6 8 -6 8 -13 4 L-16 -12 C-19 -18 -20 -26 -15 -28 Z";
            canvas.Save();
            canvas.Concat(new SKMatrix(.74f + .26f * MathF.Abs(cos), (waist.X - chest.X) / 26, waist.X, 0, (waist.Y - chest.Y) / 26, waist.Y, 0, 0, 1));
            canvas.Shape(Shirt, look.Shirt.Darker(.6f), 2.4f);
            canvas.Shape(Shirt, look.Shirt);
            canvas.Shape("M-15 -9 C-6 -6 6 -6 15 -9", look.Trim, 3.6f);
            canvas.Shape("M8 -29 C14 -22 12 -6 10 5 C16 2 20 -20 16 -27 Z", Hue.Night.Faint(.16f));
            canvas.Restore();
        }
    }

    /// <summary>Whoever faces down the page shows the face, whoever faces up it the back of the cap.</summary>
    static void Head(SKCanvas canvas, PlayerLook look, float x, float y, float right, float down, Gear gear)
    {
        using var _ = canvas.At(x, y);
        var cloth = gear == Gear.Hat ? white : look.Shirt.Lighter(.1f);
        var brim = gear == Gear.Hat ? Hue.Of(0xCBD4EA) : look.Trim;
        bool face = down > -.3f;
        if (!face && gear != Gear.Hat) canvas.Oval(right * 13, -5, 9, 4, brim);
        canvas.Disc(0, 0, 16, look.Shirt.Darker(.6f));
        canvas.Disc(0, 0, 14.6f, face ? look.Skin : cloth);
        if (face)
        {
            foreach (int side in Pen.Sides) canvas.Oval(right * 8 + side * 5.4f * down, 3.5f, 2, 2.8f, dark);
            canvas.Shape(gear == Gear.Pads ? "M-9 8 C-4 12 4 12 9 8" : "M-3.500 9 C-1.500 10.500 1.500 10.500 3.500 9", gear == Gear.Pads ? Hue.Of(0xE3E9F8) : look.Skin.Darker(.45f), 2);
        }
        else canvas.Shape("M-14 4 C-8 8 8 8 14 4 C12 18 -12 18 -14 4 Z", Hue.Of(0x2A1A2C));

        float edge = face ? -3 - down * 3 : 0;
        if (gear == Gear.Hat) canvas.Oval(0, edge, 23, 7, brim);
        if (face || gear == Gear.Hat) using (canvas.At(0, edge)) canvas.Shape("M-15.500 2 C-17 -17 17 -17 15.500 2 C9 5 -9 5 -15.500 2 Z", cloth);
        if (face && gear != Gear.Hat) canvas.Oval(right * 11, edge + 1 + down, 11.5f, 3.6f, brim);
        using (canvas.At(-6, edge - 8)) canvas.Shape("M-3 2 C-2 -1 1 -3 4 -3", Hue.White.Faint(.55f), 2.4f);
    }
}
