using static Vantrel.Look.AssistantColors;

namespace Vantrel.Look;

/// <summary>The assistant's hands. The origin is the wrist, and the fingers point up.</summary>
static class AssistantHand
{
    public static void Open(SKCanvas canvas)
    {
        Finger(canvas, 8, -14, 28, -34, 12);
        canvas.Shape("M-11 8 C-19 -10 -20 -30 -14 -38 L14 -38 C20 -28 18 -8 11 8 Z", Skin);
        Finger(canvas, -13, -36, -21, -60, 10);
        Finger(canvas, -5, -38, -8, -70, 11);
        Finger(canvas, 4, -38, 5, -71, 11);
        Finger(canvas, 12, -36, 18, -63, 11);
        canvas.Shape("M-18 -32 C-10 -38 10 -38 18 -32 L14 -22 C6 -28 -8 -28 -15 -22 Z", Skin);
        canvas.Shape("M-8 -10 C-2 -20 6 -20 12 -28", SkinShade, 2);
    }

    public static void Relaxed(SKCanvas canvas)
    {
        Finger(canvas, 11, -12, 17, -32, 11);
        canvas.Shape("M-11 8 C-17 -6 -18 -20 -15 -32 L13 -32 C16 -18 15 -4 11 8 Z", Skin);
        Finger(canvas, -11, -30, -9, -50, 9);
        Finger(canvas, -4, -32, -3, -57, 10);
        Finger(canvas, 3, -32, 3, -58, 10);
        Finger(canvas, 10, -30, 9, -53, 10);
        canvas.Shape("M-16 -26 C-8 -32 8 -32 14 -26 L12 -14 L-14 -14 Z", Skin);
    }

    public static void Fist(SKCanvas canvas)
    {
        canvas.Shape("M-12 8 C-22 -8 -24 -26 -20 -38 L18 -40 C24 -24 18 -4 11 8 Z", Skin);
        for (int i = 0; i < 4; i++)
            Finger(canvas, -16 + i * 11, -36 - (i is 1 or 2 ? 2 : 0), -15 + i * 10, -20, 11.5f);
        Finger(canvas, 17, -12, -4, -10, 12);
    }

    public static void AtChin(SKCanvas canvas)
    {
        canvas.Shape("M-12 8 C-18 -8 -18 -24 -12 -34 L12 -36 C20 -24 16 -4 11 8 Z", Skin);
        Finger(canvas, 9, -32, 17, -62, 11);
        Finger(canvas, -10, -31, 7, -33, 12);
        Finger(canvas, -11, -21, 7, -23, 12);
        Finger(canvas, -10, -11, 6, -13, 11);
    }

    public static void Pointing(SKCanvas canvas)
    {
        canvas.Shape("M-12 8 C-20 -8 -20 -26 -16 -36 L16 -36 C21 -22 17 -4 11 8 Z", Skin);
        Finger(canvas, -10, -32, -12, -72, 11.5f);
        for (int i = 0; i < 3; i++)
            Finger(canvas, 0 + i * 8.5f, -35 + i * 1.5f, 0 + i * 8, -20, 10.5f);
        Finger(canvas, -14, -10, 2, -16, 11.5f);
    }

    static void Finger(SKCanvas canvas, float x0, float y0, float x1, float y1, float width)
    {
        canvas.Line(x0, y0, x1, y1, SkinDeep.Mix(SkinShade, .4f), width + 2.4f);
        canvas.Line(x0, y0, x1, y1, Skin, width);
    }
}
