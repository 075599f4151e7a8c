using static Vantrel.Look.AssistantColors;

namespace Vantrel.Look;

/// <summary>The assistant's hands. The origin is the wrist, and the fingers point up.</summary>
static class AssistantHand
{
    public static void DrawOpen(SKCanvas canvas)
    {
        const string Palm = "M-11 8 C-19 -10 -20 -30 -14 -38 L14 -38 C20 -28 18 -8 11 8 Z";
        const string Knuckles = "M-18 -32 C-10 -38 10 -38 18 -32 L14 -22 C6 -28 -8 -28 -15 -22 Z";
        const string Crease = "M-8 -10 C-2 -20 6 -20 12 -28";
        // the thumb is behind the palm
        DrawFinger(canvas, 8, -14, 28, -34, width: 12);
        canvas.DrawShape(Palm, Skin);
        DrawFinger(canvas, -13, -36, -21, -60, width: 10);
        DrawFinger(canvas, -5, -38, -8, -70, width: 11);
        DrawFinger(canvas, 4, -38, 5, -71, width: 11);
        DrawFinger(canvas, 12, -36, 18, -63, width: 11);
        canvas.DrawShape(Knuckles, Skin);
        canvas.DrawShape(Crease, SkinShade, stroke: 2);
    }

    public static void DrawRelaxed(SKCanvas canvas)
    {
        const string Palm = "M-11 8 C-17 -6 -18 -20 -15 -32 L13 -32 C16 -18 15 -4 11 8 Z";
        const string Knuckles = "M-16 -26 C-8 -32 8 -32 14 -26 L12 -14 L-14 -14 Z";
        // the thumb is behind the palm
        DrawFinger(canvas, 11, -12, 17, -32, width: 11);
        canvas.DrawShape(Palm, Skin);
        DrawFinger(canvas, -11, -30, -9, -50, width: 9);
        DrawFinger(canvas, -4, -32, -3, -57, width: 10);
        DrawFinger(canvas, 3, -32, 3, -58, width: 10);
        DrawFinger(canvas, 10, -30, 9, -53, width: 10);
        canvas.DrawShape(Knuckles, Skin);
    }

    public static void DrawFist(SKCanvas canvas)
    {
        const string Palm = "M-12 8 C-22 -8 -24 -26 -20 -38 L18 -40 C24 -24 18 -4 11 8 Z";
        canvas.DrawShape(Palm, Skin);
        for (int finger = 0; finger < 4; finger++)
        {
            bool isLong = finger is 1 or 2;
            DrawFinger(canvas, -16 + finger * 11, isLong ? -38 : -36, -15 + finger * 10, -20, width: 11.5f);
        }
        // the thumb lies across the fingers
        DrawFinger(canvas, 17, -12, -4, -10, width: 12);
    }

    /// <summary>
    /// Draws the hand of somebody who thinks: the index finger points up, and the others touch the chin.
    /// </summary>
    public static void DrawAtChin(SKCanvas canvas)
    {
        const string Palm = "M-12 8 C-18 -8 -18 -24 -12 -34 L12 -36 C20 -24 16 -4 11 8 Z";
        canvas.DrawShape(Palm, Skin);
        DrawFinger(canvas, 9, -32, 17, -62, width: 11);
        DrawFinger(canvas, -10, -31, 7, -33, width: 12);
        DrawFinger(canvas, -11, -21, 7, -23, width: 12);
        DrawFinger(canvas, -10, -11, 6, -13, width: 11);
    }

    public static void DrawPointing(SKCanvas canvas)
    {
        const string Palm = "M-12 8 C-20 -8 -20 -26 -16 -36 L16 -36 C21 -22 17 -4 11 8 Z";
        canvas.DrawShape(Palm, Skin);
        // the index finger, the bent ones, and the thumb
        DrawFinger(canvas, -10, -32, -12, -72, width: 11.5f);
        for (int finger = 0; finger < 3; finger++)
            DrawFinger(canvas, finger * 8.5f, -35 + finger * 1.5f, finger * 8, -20, width: 10.5f);
        DrawFinger(canvas, -14, -10, 2, -16, width: 11.5f);
    }

    /// <summary>Draws a finger from its knuckle to its tip.</summary>
    static void DrawFinger(SKCanvas canvas, float knuckleX, float knuckleY, float tipX, float tipY, float width)
    {
        canvas.DrawLine(knuckleX, knuckleY, tipX, tipY, SkinDeep.Mix(SkinShade, .4f), width: width + 2.4f);
        canvas.DrawLine(knuckleX, knuckleY, tipX, tipY, Skin, width);
    }
}
