/*
 * Paints one figure of the ground view from a Stance. At flattens places in the figure's own space
 * (right, forward, up) onto the page, and Depth tells how near they are to the viewer. Draw uses
 * Depth to order legs and arms around the torso, so a figure can face any way without drawings of
 * its own for each. Head goes last, on top of the rest.
 */
using System.Numerics;

namespace Vantrel.Look;

enum Gear { None, Pads, Gloves, Hat }

/// <summary>Places of hands and feet: to the right, forward and up from where a figure stands.</summary>
readonly record struct Stance(Vector3 LeftHand, Vector3 RightHand, Vector3 LeftFoot, Vector3 RightFoot, float Lean = 4, float Hip = 34);

/// <summary>Draws a <see cref="Figure"/> about 100 units high from its stance, the farther parts first.</summary>
readonly ref struct FigureBody(SKCanvas canvas, PlayerLook look, float facing, Stance stance, Gear gear, bool ball, Vector3 bat)
{
    static readonly SKColor white = Hue.Of(0xF8FAFF), wood = Hue.Of(0xF0CE8E), dark = Hue.Of(0x1C1430), hair = Hue.Of(0x2A1A2C);

    /// <summary>Where the figure looks on the page.</summary>
    readonly float right = MathF.Sin(facing * MathF.PI / 180), down = -MathF.Cos(facing * MathF.PI / 180);

    /// <summary>The ground is seen from straight above, but people a little from the front, or they would be all caps.</summary>
    SKPoint At(Vector3 p) => new(right * p.Y - down * p.X, Depth(p) * .62f - p.Z);

    /// <summary>
    /// How far down the page a place lies from the figure's middle; more is nearer. Facing 180, a
    /// hand 20 forward gives 20; facing 0 it gives -20.
    /// </summary>
    float Depth(Vector3 p) => right * p.X + down * p.Y;

    public void Draw()
    {
        canvas.Oval(7, 2, 23, 9, Hue.Of(0x04200E).Faint(.4f));
        int far = Depth(stance.LeftFoot) < Depth(stance.RightFoot) ? -1 : 1;
        Leg(far);
        Leg(-far);
        // Arms behind the body go before the torso, the others after it. The two tests exclude
        // each other, so no arm is drawn twice or left out.
        foreach (int side in Pen.Sides) if (Depth(Hand(side)) < 0) Arm(side);
        Torso();
        foreach (int side in Pen.Sides) if (Depth(Hand(side)) >= 0) Arm(side);
        Head();
    }

    Vector3 Hand(int side) => side < 0 ? stance.LeftHand : stance.RightHand;

    SKPoint Chest => At(new(0, stance.Lean, stance.Hip + 26));

    void Leg(int side)
    {
        var foot = side < 0 ? stance.LeftFoot : stance.RightFoot;
        SKPoint hip = At(new(side * 6, 0, stance.Hip)), ankle = At(foot + new Vector3(0, 0, 4));
        // The knee is estimated, not solved from bone lengths: half the foot's way plus 6 forward,
        // so it bends ahead. With the hip at 34 and the foot on the ground it is 17.7 high.
        var knee = At(new(side * 7 + foot.X * .2f, foot.Y * .5f + 6, (stance.Hip + foot.Z) * .52f));
        bool pads = gear is Gear.Pads or Gear.Gloves;
        canvas.Line(hip.X, hip.Y, knee.X, knee.Y, look.Trousers, 11);
        canvas.Line(knee.X, knee.Y, ankle.X, ankle.Y, pads ? white : look.Trousers, pads ? 11 : 9);
        if (pads) canvas.Line(knee.X - 4, knee.Y, knee.X + 4, knee.Y, look.Trim, 2.6f);
        canvas.Line(ankle.X, ankle.Y + 2, ankle.X + right * 5, ankle.Y + 2 + down * 3, white, 7);
    }

    void Arm(int side)
    {
        SKPoint shoulder = At(new(side * 13, stance.Lean, stance.Hip + 23)), hand = At(Hand(side));
        // Moves the elbow outwards by up to 3: facing down the page, the figure's right side is on
        // the left, and the sign of down accounts for that.
        var elbow = new SKPoint((shoulder.X + hand.X) / 2 - side * down * 3, (shoulder.Y + hand.Y) / 2 + 2);
        // A zero vector means no bat. It goes under the forearm and hand, so that the hand closes
        // over the grip.
        if (bat != default && side > 0) Bat(hand, At(Hand(side) + bat * 40));
        canvas.Line(elbow.X, elbow.Y, hand.X, hand.Y, look.Skin, 6);
        canvas.Line(shoulder.X, shoulder.Y, elbow.X, elbow.Y, look.Shirt.Darker(.14f), 9);
        var (size, color) = gear switch { Gear.Gloves => (7, look.Trim), Gear.Pads => (5.5f, white), _ => (4.4f, look.Skin) };
        canvas.Disc(hand.X, hand.Y, size, color);
        if (ball && side > 0) canvas.Disc(hand.X, hand.Y - 4, 4, Hue.Of(0xD92B3A));
    }

    void Bat(SKPoint grip, SKPoint tip)
    {
        var neck = Limb.Along(grip, tip, .32f);
        canvas.Line(grip.X, grip.Y, neck.X, neck.Y, Hue.Navy, 3.6f);
        canvas.Line(neck.X, neck.Y, tip.X, tip.Y, wood.Darker(.35f), 9);
        canvas.Line(neck.X, neck.Y, tip.X, tip.Y, wood, 6.6f);
    }

    void Torso()
    {
        const string Shirt = "M-15 -28 C-8 -32 8 -32 15 -28 C20 -26 19 -18 16 -12 L13 4 C6 8 -6 8 -13 4 L-16 -12 C-19 -18 -20 -26 -15 -28 Z";
        SKPoint waist = At(new(0, 0, stance.Hip)), chest = Chest;
        // The matrix puts the shirt's height 0 at the waist and -26 at the chest, the same 26 that
        // Chest adds to the hip; change both together. Facing 180 with Lean 9 and Hip 30, the two
        // points are 20.4 apart on the page, so the shirt is squeezed to .79.
        canvas.Save();
        // narrower from the side, and leaning from waist to chest
        canvas.Concat(new SKMatrix(.74f + .26f * MathF.Abs(down), (waist.X - chest.X) / 26, waist.X, 0, (waist.Y - chest.Y) / 26, waist.Y, 0, 0, 1));
        canvas.Shape(Shirt, look.Shirt.Darker(.6f), 2.4f);
        canvas.Shape(Shirt, look.Shirt);
        canvas.Shape("M-15 -9 C-6 -6 6 -6 15 -9", look.Trim, 3.6f);
        canvas.Shape("M8 -29 C14 -22 12 -6 10 5 C16 2 20 -20 16 -27 Z", Palette.Night.Faint(.16f));
        canvas.Restore();
    }

    /// <summary>Whoever looks down the page shows the face, whoever looks up it the back of the cap.</summary>
    void Head()
    {
        using var _ = canvas.At(Chest.X + right * 3, Chest.Y - 16);
        // Covers directions from about 73 to 287 degrees, so figures seen from the side show the
        // face.
        bool face = down > -.3f, hat = gear == Gear.Hat;
        var cloth = hat ? white : look.Shirt.Lighter(.1f);
        var brim = hat ? Hue.Of(0xCBD4EA) : look.Trim;
        if (!face && !hat) canvas.Oval(right * 13, -5, 9, 4, brim);
        canvas.Disc(0, 0, 16, look.Shirt.Darker(.6f));
        canvas.Disc(0, 0, 14.6f, face ? look.Skin : cloth);
        if (face) Face();
        else canvas.Shape("M-14 4 C-8 8 8 8 14 4 C12 18 -12 18 -14 4 Z", hair);

        float edge = face ? -3 - down * 3 : 0;
        if (hat) canvas.Oval(0, edge, 23, 7, brim);
        using (canvas.At(0, edge))
        {
            if (face || hat) canvas.Shape("M-15.5 2 C-17 -17 17 -17 15.5 2 C9 5 -9 5 -15.5 2 Z", cloth);
            if (face && !hat) canvas.Oval(right * 11, 1 + down, 11.5f, 3.6f, brim);
            canvas.Shape("M-9 -6 C-8 -9 -5 -11 -2 -11", SKColors.White.Faint(.55f), 2.4f);
        }
    }

    void Face()
    {
        // From the side down is 0 and both eyes fall on one spot, as in a profile.
        foreach (int side in Pen.Sides) canvas.Oval(right * 8 + side * 5.4f * down, 3.5f, 2, 2.8f, dark);
        if (gear == Gear.Pads) canvas.Shape("M-9 8 C-4 12 4 12 9 8", Hue.Of(0xE3E9F8), 2);
        else canvas.Shape("M-3.5 9 C-1.5 10.5 1.5 10.5 3.5 9", look.Skin.Darker(.45f), 2);
    }
}
