/*
 * Paints the assistant's head in two passes, because her body lies between them: AssistantPicture
 * calls DrawPonyTail, then draws the torso and the tablet arm, then calls Draw. Both passes need
 * the same canvas placement and tilt, or the tail comes away from the head. Draw stacks its layers
 * from back to front, so the order of its calls decides what covers what. The AssistantFace
 * supplies lids, gaze and brows, while its Mood picks the mouth. The class keeps no state but
 * constant colours, and y grows downwards.
 */
using static Vantrel.Look.AssistantColors;

namespace Vantrel.Look;

/// <summary>The assistant's head. The origin is between her eyes.</summary>
static class AssistantHead
{
    static readonly SKColor lips = Rgb.Of(0xC04A52);
    /// <summary>
    /// The thin line of a shut mouth, darker than the lips that edge an open one. DrawSmile uses
    /// neither, as it has its own colours.
    /// </summary>
    static readonly SKColor closedLips = Rgb.Of(0x9C3848);
    static readonly SKColor throat = Rgb.Of(0x7A1F38);
    static readonly SKColor tongue = Rgb.Of(0xFF7B7B);

    /// <summary>Draws the pony tail, which hangs down on the right behind the shoulder.</summary>
    public static void DrawPonyTail(SKCanvas canvas)
    {
        const string Tail =
            "M28 -100 C62 -128 112 -108 122 -56 C130 -14 112 24 122 64 C126 82 120 98 106 108 "
            + "C108 88 96 84 86 62 C74 34 84 -4 70 -38 C62 -58 44 -70 28 -76 Z";
        const string LightStrand =
            "M52 -106 C92 -104 112 -76 112 -40 C112 -8 100 20 110 58 C96 30 92 6 98 -28 C102 -64 86 -92 52 -106 Z";
        const string DarkLine = "M60 -84 C86 -66 88 -30 86 0 C84 28 92 54 102 78";
        // The tail's straight inner end at x 28 lies where Draw later paints the hair, which hides
        // that edge.
        canvas.DrawShape(Tail, Fill.Diagonal(Hair, Hair, HairShade));
        canvas.DrawShape(LightStrand, HairLight.WithOpacity(.75f));
        canvas.DrawShape(DarkLine, HairShade.WithOpacity(.6f), stroke: 3);
    }

    /// <summary>Draws everything but the pony tail, which is behind the body.</summary>
    public static void Draw(SKCanvas canvas, AssistantFace face)
    {
        // The skull comes first, because eyes, brows, nose and mouth lie on its face. The front
        // hair follows them so that it falls over the forehead, and the clip must come after the
        // hair it sits on.
        DrawSkull(canvas);
        DrawEyes(canvas, face);
        DrawBrows(canvas, face);
        DrawNose(canvas);
        // The mouth paths are written 3 units lower than they appear: the corners of the smile at
        // y 45.5 land at 42.5. The block ends the shift before the hair is drawn.
        using (canvas.Transform(0, -3))
            DrawMouth(canvas, face.Mood);
        DrawFrontHair(canvas);
        DrawLooseStrands(canvas);
        DrawHairClip(canvas);
    }

    /// <summary>Draws the hair behind the head, and the face with the shadow of the hair and red cheeks.</summary>
    static void DrawSkull(SKCanvas canvas)
    {
        const string BackHair = "M-72 14 C-84 -70 -50 -112 0 -112 C50 -112 84 -70 72 14 C66 34 -66 34 -72 14 Z";
        const string Face =
            "M-61 -30 C-64 6 -58 33 -42 52 C-30 66 -13 77 0 77 C13 77 30 66 42 52 C58 33 64 6 61 -30 "
            + "C58 -78 30 -94 0 -94 C-30 -94 -58 -78 -61 -30 Z";
        const string ShadedCheek = "M64 -30 C50 20 44 48 14 90 L80 90 L80 -30 Z";
        const string ShadowOfHair = "M-62 0 C-58 -40 -40 -58 -16 -72 C26 -58 50 -30 62 6 L80 -100 L-80 -100 Z";
        // The back hair reaches about 72 units to either side and the face about 61, so a dark rim
        // stays visible around the face.
        canvas.DrawShape(BackHair, HairShade);
        canvas.DrawShape(Face, Fill.Diagonal(SkinLight, Skin, Skin, SkinShade));
        // The outline of the hair's shadow runs far past the face, to 80 units sideways and 100
        // up, so only its lower edge shows. The clip keeps it, the shaded cheek and the blurred
        // red off the hair.
        using (canvas.ClipTo(Face))
        {
            canvas.DrawShape(ShadedCheek, SkinShade.WithOpacity(.45f));
            canvas.DrawBlurredShape(ShadowOfHair, SkinDeep.WithOpacity(.55f), blur: 4, down: 7);
            // red cheeks
            canvas.DrawBlurredOval(-38, 30, 14, 9, Rgb.Of(0xFF6A5A).WithOpacity(.34f), blur: 6);
            canvas.DrawBlurredOval(38, 30, 14, 9, Rgb.Of(0xF25A50).WithOpacity(.36f), blur: 6);
        }
    }

    static void DrawEyes(SKCanvas canvas, AssistantFace face)
    {
        foreach (int side in Shapes.Sides)
        {
            // The canvas is moved to the eye before it is mirrored, so the eye shapes are written
            // only once, for the right side. Both states end with each pass of the loop, in
            // reverse order.
            using var place = canvas.Transform(side * 27.5f, 3);
            using var mirrored = canvas.Mirror(side < 0);
            // A Lid of 0 needs its own drawing, because the open shapes don't close by themselves:
            // the upper lid would be at y 0, but the lower one still at 15.
            if (face.Lid > 0)
                DrawOpenEye(canvas, face, side);
            else
                DrawClosedEye(canvas);
        }
    }

    static void DrawOpenEye(SKCanvas canvas, AssistantFace face, int side)
    {
        canvas.DrawShape(face.White, Fill.Vertical(Rgb.Of(0xD9D3E6), SKColors.White, SKColors.White));
        // Cuts the iris off at the lids. When she is thinking, its middle is at y -5 and its dark
        // edge reaches up to -17, while the upper lid peaks near -13. The lashes are drawn after
        // the clip has ended, over the edge of the white.
        using (canvas.ClipTo(face.White))
            DrawIris(canvas, face.Gaze, side);
        canvas.DrawShape(face.Lash, Lash);
        canvas.DrawShape(face.Fold, SkinDeep.WithOpacity(.65f), stroke: 1.7f);
    }

    /// <summary>
    /// Draws the iris with its pupil and two gleams. The left eye is mirrored, but looks in the same direction as the
    /// right one, and reflects the same light.
    /// </summary>
    static void DrawIris(SKCanvas canvas, SKPoint gaze, int side)
    {
        // Multiplying by side cancels the mirroring. With a gaze of 5, the right iris is at 6 and
        // the left one at -4, which is mirrored to 4, so both move 5 units to the right on the
        // picture. The 1 isn't multiplied, so at rest both irises sit slightly outwards.
        float x = 1 + gaze.X * side;
        float y = -.5f + gaze.Y;
        var brown = Fill.Vertical(Rgb.Of(0x3A1A26), Rgb.Of(0x7E3F22), Rgb.Of(0xD98A3A));
        // the dark edge, the iris, and the pupil
        canvas.DrawOval(x, y, 11.4f, 12, Lash);
        // The brown oval is .8 lower than the dark one, which leaves a rim of 2.2 units at the
        // top, as if shaded by the lid, but only .6 at the bottom.
        canvas.DrawOval(x, y + .8f, 10, 10.6f, brown);
        canvas.DrawOval(x, y, 5.2f, 5.8f, Lash);
        // a large gleam at the upper left, and a small one opposite it
        canvas.DrawOval(x - 4 * side, y - 5, 3.7f, 3.9f, SKColors.White);
        canvas.DrawDisc(x + 4.4f * side, y + 5, 1.9f, SKColors.White.WithOpacity(.82f));
    }

    static void DrawClosedEye(SKCanvas canvas)
    {
        const string Lashes =
            "M-17 6 C-11 -12 10 -14 18 0 L25 -4 C24 2 21 6 17 6 C9 -6 -8 -6 -13 8 C-15 10 -18 9 -17 6 Z";
        const string Fold = "M-10 -11 C-4 -16 8 -16 15 -9";
        // These shapes are fixed, so Cheek and Gaze have no effect on a closed eye.
        canvas.DrawShape(Lashes, Lash);
        canvas.DrawShape(Fold, SkinDeep.WithOpacity(.5f), stroke: 1.8f);
    }

    /// <summary>Draws the eyebrows, whose height and slope show the mood.</summary>
    static void DrawBrows(SKCanvas canvas, AssistantFace face)
    {
        const string Brow = "M-17 0 C-8 -6 8 -9 21 2 C8 -3 -5 -1 -15 5 C-19 6 -20 2 -17 0 Z";
        foreach (int side in Shapes.Sides)
        {
            // Only the right brow gets the doubt. When she is thinking, it rises by 3 + 6 = 9
            // units and the left one by 3.
            float lift = face.BrowLift + (side > 0 ? face.BrowDoubt : 0);
            // The turn happens outside the mirroring, so it needs the sign of the side to raise
            // the inner ends of both brows. Worry adds 2 degrees per unit: a normal brow slopes by
            // 2 degrees, and a sad one by 2 + 7 * 2 = 16.
            using var place = canvas.Transform(side * 28, -27 - lift, turn: side * (2 + face.BrowWorry * 2));
            using var mirrored = canvas.Mirror(side < 0);
            canvas.DrawShape(Brow, HairShade);
        }
    }

    static void DrawNose(SKCanvas canvas)
    {
        const string Shade = "M2 8 C4 18 9 26 8 31 C4 35 -1 35 -5 33 C2 32 4 26 2 8 Z";
        const string LowerEdge = "M-6 32 C-3 35.5 4 35.5 7 31.5";
        // The shade lies mostly right of the middle, on the same side as the shaded cheek.
        canvas.DrawShape(Shade, SkinShade.WithOpacity(.55f));
        canvas.DrawShape(LowerEdge, SkinDeep, stroke: 2.2f);
        canvas.DrawOval(-1, 25, 2.6f, 3.2f, SKColors.White.WithOpacity(.4f));
    }

    /// <summary>Draws the mouth that fits the mood.</summary>
    static void DrawMouth(SKCanvas canvas, Mood mood)
    {
        const string Laugh = "M-21 46 C-10 50 10 50 21 46 C19 62 10 68 0 68 C-10 68 -19 62 -21 46 Z";
        const string WideLaugh = "M-21 44 C-10 47 10 47 21 44 C23 64 12 74 0 74 C-12 74 -23 64 -21 44 Z";
        const string SadMouth = "M-13 59 C-7 52 7 52 13 59";
        const string ThinkingMouth = "M-4 55 C2 52 8 53 13 50";
        switch (mood)
        {
            case Mood.Happy or Mood.Pointing:
                DrawLaugh(canvas, Laugh);
                break;
            case Mood.Cheering:
                DrawLaugh(canvas, WideLaugh);
                break;
            case Mood.Sad:
                DrawClosedMouth(canvas, SadMouth, shadeBelow: "M-6 64 C-2 66 2 66 6 64");
                break;
            case Mood.Thinking:
                DrawClosedMouth(canvas, ThinkingMouth, shadeBelow: "M1 61 C4 62 7 61 9 60");
                break;
            case Mood.Surprised:
                // The lips are a full oval, of which the throat leaves a ring 2 units wide. The
                // tongue isn't clipped, but its lower end at 67.4 stays within the lips, which end
                // at 69.
                canvas.DrawOval(0, 58, 8.5f, 11, lips);
                canvas.DrawOval(0, 58, 6.5f, 9, throat);
                canvas.DrawOval(0, 64, 5, 3.4f, tongue);
                break;
            default:
                // Normal ends up here, and so would a new mood without a case. A new mood also
                // needs an entry in AssistantFace at the index of its enum value, because GetFor
                // looks faces up by position.
                DrawSmile(canvas);
                break;
        }
    }

    /// <summary>Draws an open mouth with teeth and a tongue.</summary>
    static void DrawLaugh(SKCanvas canvas, string mouth)
    {
        const string Teeth = "M-22 40 L22 40 L18 54 C8 57 -8 57 -18 54 Z";
        canvas.DrawShape(mouth, throat);
        // The tongue reaches down to 79 and the teeth start above the mouth, so the clip gives
        // both the outline of whichever mouth was passed in.
        using (canvas.ClipTo(mouth))
        {
            canvas.DrawOval(0, 70, 12, 9, tongue);
            canvas.DrawShape(Teeth, SKColors.White);
        }
        // The stroke lies half outside the path, so it is drawn after the clip has ended. It also
        // covers the cut edges of teeth and tongue.
        canvas.DrawShape(mouth, lips, stroke: 2.6f);
    }

    static void DrawClosedMouth(SKCanvas canvas, string mouth, string shadeBelow)
    {
        canvas.DrawShape(mouth, closedLips, stroke: 3.4f);
        canvas.DrawShape(shadeBelow, SkinDeep.WithOpacity(.6f), stroke: 2.2f);
    }

    /// <summary>Draws closed, smiling lips.</summary>
    static void DrawSmile(SKCanvas canvas)
    {
        const string Lips = "M-14 49 C-8 46 -4 45.5 0 47 C4 45.5 8 46 14 49 C9 62 -9 62 -14 49 Z";
        const string Mouth = "M-20 45.5 C-10 54.5 10 54.5 20 45.5";
        const string Gleam = "M-4 56 C-1 57 1 57 4 56";
        canvas.DrawShape(Lips, Rgb.Of(0xD8645F));
        // The line between the lips reaches 20 units to either side and the lips only 14, which
        // draws the corners of the smile out into the cheeks.
        canvas.DrawShape(Mouth, Rgb.Of(0x8E2F42), stroke: 2.4f);
        canvas.DrawShape(Gleam, SKColors.White.WithOpacity(.35f), stroke: 1.8f);
    }

    /// <summary>Draws the hair over the forehead, with a parting, waves and gleams.</summary>
    static void DrawFrontHair(SKCanvas canvas)
    {
        const string TopHair =
            "M-66 30 C-88 -60 -60 -118 0 -118 C60 -118 88 -62 66 30 C66 4 56 -34 -18 -76 C-44 -60 -62 -30 -66 30 Z";
        const string RightWave = "M-20 -84 C20 -92 58 -60 70 -10 C58 -52 20 -78 -20 -80 Z";
        const string LeftWave = "M-24 -84 C-46 -78 -66 -52 -70 -14 C-60 -48 -44 -70 -24 -80 Z";
        const string Parting = "M-18 -76 C-14 -92 -4 -104 10 -116";
        const string DarkLine = "M-10 -98 C30 -100 64 -74 74 -26";
        const string LongGleam = "M-66 -52 C-58 -80 -44 -96 -26 -104";
        const string ShortGleam = "M-18 -107 C-14 -108.5 -12 -109 -8 -109.5";
        canvas.DrawShape(TopHair, Fill.Diagonal(HairLight.Mix(Hair, .5f), Hair, HairShade));
        // This clip lasts until the end of the method, so anything added below is cut at the
        // outline of the hair too.
        using var inside = canvas.ClipTo(TopHair);
        canvas.DrawShape(RightWave, HairLight.WithOpacity(.8f));
        canvas.DrawShape(LeftWave, HairLight.WithOpacity(.7f));
        // The parting starts at the notch in the lower edge of the hair, near (-18, -76), where
        // the two waves also begin. These paths have to be moved together.
        canvas.DrawShape(Parting, HairShade, stroke: 3);
        canvas.DrawShape(DarkLine, HairShade.WithOpacity(.4f), stroke: 2.4f);
        canvas.DrawShape(LongGleam, Rgb.Of(0xE08A5E).WithOpacity(.55f), stroke: 4);
        canvas.DrawShape(ShortGleam, Rgb.Of(0xE08A5E).WithOpacity(.55f), stroke: 4);
    }

    /// <summary>Draws the two loose strands that frame the face.</summary>
    static void DrawLooseStrands(SKCanvas canvas)
    {
        const string Left =
            "M-60 -46 C-78 0 -76 34 -64 54 C-60 62 -60 70 -64 78 C-52 72 -48 58 -54 42 C-60 24 -60 0 -53 -34 Z";
        const string LeftGleam = "M-66 -6 C-69 18 -66 36 -59 50";
        const string Right = "M58 -40 C78 2 76 40 66 56 C62 64 64 74 70 82 C56 78 50 62 55 44 C60 24 58 0 50 -28 Z";
        const string RightGleam = "M66 0 C69 20 67 36 61 50";
        // The strands have separate paths instead of a mirrored one, and the right one is darker,
        // in line with the shaded side of the face.
        canvas.DrawShape(Left, Fill.Vertical(Hair, Hair, HairShade));
        canvas.DrawShape(LeftGleam, HairLight.WithOpacity(.7f), stroke: 2.6f);
        canvas.DrawShape(Right, Fill.Vertical(HairShade.Mix(Hair, .3f), HairShade.Mix(Hair, .6f), HairShade));
        canvas.DrawShape(RightGleam, HairLight.WithOpacity(.45f), stroke: 2.4f);
    }

    /// <summary>Draws a green clip that holds the pony tail.</summary>
    static void DrawHairClip(SKCanvas canvas)
    {
        var clip = new SKRect(-7, -16, 7, 16);
        // Narrower than the clip by 3 units on the right and 1 at the bottom, where the darker
        // green stays visible as an edge.
        var lightSide = new SKRect(-7, -16, 4, 15);
        // The boxes are laid out around the clip's own middle, and this puts them where the tail
        // leaves the head.
        using var _ = canvas.Transform(47, -97, turn: -38);
        canvas.DrawBox(clip, radius: 7, Rgb.Of(0x5E9A12));
        canvas.DrawBox(lightSide, radius: 5.5f, Palette.Lime);
    }
}
