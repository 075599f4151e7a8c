using static Vantrel.Look.AssistantColors;

namespace Vantrel.Look;

/// <summary>Draws the assistant's body and arms, in the coordinates of <see cref="AssistantPicture"/>.</summary>
static class AssistantBody
{
    static readonly SKPoint leftShoulder = new(121, 306);
    static readonly SKPoint rightShoulder = new(279, 306);

    /// <summary>One gradient for the whole blazer, so that the sleeves match the body.</summary>
    static Fill CreateCloth() =>
        Fill.Linear(90, 270, 310, 520, BlazerLight.Mix(Blazer, .45f), Blazer, BlazerShade.Mix(Blazer, .25f));

    /// <summary>Draws the assistant's blazer over her blouse. Everything on the right side is shaded.</summary>
    public static void DrawTorso(SKCanvas canvas)
    {
        const string Blouse = "M170 270 L200 300 L230 270 L250 310 L226 420 L174 420 L150 310 Z";
        DrawNeck(canvas);
        canvas.DrawShape(Blouse, Fill.Vertical(SKColors.White, Rgb.Of(0xB9C9FA)));
        DrawJacket(canvas);
        foreach (int side in Shapes.Sides)
        {
            using var place = canvas.Transform(200, 0);
            using var mirrored = canvas.Mirror(side > 0);
            DrawLapel(canvas, isShaded: side > 0);
            DrawCollar(canvas, isShaded: side > 0);
        }
        DrawBadge(canvas);
        // the button of the jacket
        canvas.DrawDisc(208, 424, 5, Palette.Gold);
    }

    /// <summary>Draws the neck, in the shade of the head, and the collar bones.</summary>
    static void DrawNeck(SKCanvas canvas)
    {
        const string Neck =
            "M178 200 H222 C222 222 224 238 230 250 L250 266 L200 330 L150 266 L170 250 C176 238 178 222 178 200 Z";
        const string CollarBones = "M168 268 C178 270 186 274 192 280 M232 268 C222 270 214 274 208 280";
        canvas.DrawShape(Neck, Fill.Linear(0, 214, 0, 262, SkinDeep, SkinShade, Skin));
        canvas.DrawShape(CollarBones, SkinDeep.WithOpacity(.45f), stroke: 2);
    }

    /// <summary>Draws the closed blazer. One half is in the shade.</summary>
    static void DrawJacket(SKCanvas canvas)
    {
        const string Jacket =
            "M166 252 C150 266 118 266 103 290 C96 312 116 360 128 400 C132 440 128 500 120 562 L280 562 "
            + "C272 500 268 440 272 400 C284 360 304 312 297 290 C282 266 250 266 234 252 C238 300 222 360 200 404 C178 360 162 300 166 252 Z";
        const string ShadedHalf = "M200 404 L206 562 L290 562 L290 300 C270 340 240 400 200 404 Z";
        const string Opening = "M200 404 L201 562";
        canvas.DrawShape(Jacket, CreateCloth());
        using (canvas.ClipTo(Jacket))
        {
            canvas.DrawShape(ShadedHalf, BlazerShade.WithOpacity(.3f));
            canvas.DrawShape(Opening, BlazerShade.Darken(.3f), stroke: 2.5f);
        }
    }

    /// <summary>Draws the left lapel with its green edge. The right one mirrors it.</summary>
    static void DrawLapel(SKCanvas canvas, bool isShaded)
    {
        const string Lapel =
            "M-34 252 C-42 262 -45 270 -46 280 L-55 308 L-41 316 L-45 332 C-37 360 -20 388 0 404 C-20 360 -36 300 -34 252 Z";
        const string Edge = "M-46 280 L-55 308 L-41 316 L-45 332 C-37 360 -20 388 0 404";
        canvas.DrawBlurredShape(Lapel, Palette.Night.WithOpacity(.3f), blur: 4, down: 4);
        canvas.DrawShape(Lapel, isShaded ? BlazerShade.Mix(Blazer, .35f) : Blazer.Mix(BlazerShade, .3f));
        canvas.DrawShape(Edge, Palette.Lime, stroke: 3.2f);
    }

    /// <summary>Draws one side of the blouse's collar.</summary>
    static void DrawCollar(SKCanvas canvas, bool isShaded)
    {
        const string Collar = "M-24 240 C-34 248 -42 258 -44 270 L-28 308 L0 314 C-14 294 -24 268 -24 240 Z";
        const string Edge = "M-44 270 L-28 308 L0 314";
        canvas.DrawShape(Collar, isShaded ? Rgb.Of(0xDCE5FF) : SKColors.White);
        canvas.DrawShape(Edge, Rgb.Of(0x8FA4E6).WithOpacity(.6f), stroke: 2);
    }

    static void DrawBadge(SKCanvas canvas)
    {
        const string Shield = "M0 -12 C4 -9 8 -9 11 -9 V1 C11 8 5 12 0 14 C-5 12 -11 8 -11 1 V-9 C-8 -9 -4 -9 0 -12 Z";
        const string RightHalf = "M0 -8 C3 -6 5 -6 8 -6 V1 C8 6 4 9 0 10 Z";
        using var _ = canvas.Transform(250, 350);
        canvas.DrawShape(Shield, Palette.Gold);
        canvas.DrawShape(RightHalf, SKColors.White);
    }

    /// <summary>
    /// Draws a sleeve with its cuff. The hand must be drawn first, so that the cuff covers the wrist.
    /// </summary>
    static void DrawSleeve(SKCanvas canvas, SKPoint shoulder, SKPoint elbow, SKPoint wrist, bool isInFront)
    {
        using var arm = Geometry.CreateBentLimb(shoulder, elbow, wrist, startWidth: 23, bendWidth: 20, endWidth: 15);
        if (isInFront)
        {
            using var forearm = Geometry.CreateStraightLimb(elbow, wrist, widthA: 18, widthB: 13);
            canvas.DrawBlurredShape(forearm, Palette.Night.WithOpacity(.45f), blur: 6, down: 6);
        }
        canvas.DrawShape(arm, BlazerShade.WithOpacity(.55f), stroke: 3);
        canvas.DrawShape(arm, CreateCloth());

        float turn = MathF.Atan2(wrist.Y - elbow.Y, wrist.X - elbow.X) * 180 / MathF.PI + 90;
        using (canvas.Transform(wrist.X, wrist.Y, turn: turn))
            DrawCuff(canvas);
    }

    /// <summary>Draws the end of a sleeve: the blouse, the blazer, and its green line.</summary>
    static void DrawCuff(SKCanvas canvas)
    {
        var blouse = new SKRect(-15, -17, 15, -7);
        var blazer = new SKRect(-17, -10, 17, 2);
        var line = new SKRect(-17, -8, 17, -4);
        canvas.DrawBox(blouse, radius: 4, Rgb.Of(0xE6EDFF));
        canvas.DrawBox(blazer, radius: 4, BlazerShade);
        canvas.DrawBox(line, radius: 2, Palette.Lime);
    }

    public static void DrawRestingArm(SKCanvas canvas)
    {
        using (canvas.Transform(110, 514, scale: 1.1f, turn: 178))
            AssistantHand.DrawRelaxed(canvas);
        DrawSleeve(canvas, leftShoulder, new(106, 410), new(110, 508), isInFront: false);
    }

    /// <summary>Draws the arm that holds the tablet.</summary>
    public static void DrawTabletArm(SKCanvas canvas)
    {
        using (canvas.Transform(206, 452, turn: -12))
            DrawTablet(canvas);
        using (canvas.Transform(222, 474, scale: 1.1f, turn: -74))
            AssistantHand.DrawRelaxed(canvas);
        DrawSleeve(canvas, rightShoulder, new(302, 412), new(230, 472), isInFront: true);
    }

    /// <summary>Draws a tablet that shows a rising graph.</summary>
    static void DrawTablet(SKCanvas canvas)
    {
        const string Graph = "M-36 -22 L-16 -40 L4 -30 L32 -54";
        const string LineOfText = "M-36 -4 L20 -4";
        var frame = new SKRect(-54, -70, 50, 66);
        var screen = frame.Grown(-5);
        canvas.DrawBox(frame.Moved(2, 4), radius: 11, Palette.Night.WithOpacity(.35f));
        canvas.DrawBox(frame, radius: 11, Rgb.Of(0xD9E2FF));
        canvas.DrawBox(screen, radius: 7, Fill.Diagonal(Rgb.Of(0x2A3F92), Rgb.Of(0x121C4C)));
        canvas.DrawShape(Graph, Palette.Lime, stroke: 5);
        canvas.DrawShape(LineOfText, Rgb.Of(0x6C86D8), stroke: 4);
    }

    /// <summary>The positions of the raised arm's joints, and the turn of the hand in degrees.</summary>
    readonly record struct Gesture(SKPoint Elbow, SKPoint Wrist, SKPoint Hand, float Turn);

    static Gesture GetGesture(Mood mood) =>
        mood switch
        {
            Mood.Happy => new(Elbow: new(66, 392), Wrist: new(77, 288), Hand: new(75, 270), Turn: -5),
            Mood.Cheering => new(Elbow: new(64, 390), Wrist: new(73, 283), Hand: new(74, 266), Turn: 4),
            Mood.Surprised => new(Elbow: new(78, 394), Wrist: new(107, 279), Hand: new(112, 262), Turn: 14),
            Mood.Pointing => new(Elbow: new(68, 394), Wrist: new(86, 290), Hand: new(84, 274), Turn: -14),
            _ => new(Elbow: new(98, 396), Wrist: new(146, 304), Hand: new(152, 290), Turn: 24),
        };

    /// <summary>Draws the arm whose gesture shows the mood.</summary>
    public static void DrawRaisedArm(SKCanvas canvas, Mood mood)
    {
        var (elbow, wrist, hand, turn) = GetGesture(mood);
        using (canvas.Transform(hand.X, hand.Y, scale: 1.12f, turn))
            DrawHand(canvas, mood);
        DrawSleeve(canvas, leftShoulder, elbow, wrist, isInFront: true);
    }

    static void DrawHand(SKCanvas canvas, Mood mood)
    {
        switch (mood)
        {
            case Mood.Cheering:
                AssistantHand.DrawFist(canvas);
                break;
            case Mood.Thinking:
                AssistantHand.DrawAtChin(canvas);
                break;
            case Mood.Pointing:
                AssistantHand.DrawPointing(canvas);
                break;
            default:
                AssistantHand.DrawOpen(canvas);
                break;
        }
    }
}
