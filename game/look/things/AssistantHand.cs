using static Vantrel.Look.AssistantColors;

namespace Vantrel.Look;

/// <summary>The assistant's hands. The origin is the wrist, and the fingers point up.</summary>
static class AssistantHand
{
    /// <summary>Draws a hand with spread fingers, as for a greeting.</summary>
    public static void DrawOpen(SKCanvas canvas)
    {
        const string Thumb = "M8 -14 L28 -34";
        const string Palm = "M-11 8 C-19 -10 -20 -30 -14 -38 L14 -38 C20 -28 18 -8 11 8 Z";
        const string LittleFinger = "M-13 -36 L-21 -60";
        const string RingFinger = "M-5 -38 L-8 -70";
        const string MiddleFinger = "M4 -38 L5 -71";
        const string IndexFinger = "M12 -36 L18 -63";
        const string Knuckles = "M-18 -32 C-10 -38 10 -38 18 -32 L14 -22 C6 -28 -8 -28 -15 -22 Z";
        const string Crease = "M-8 -10 C-2 -20 6 -20 12 -28";
        DrawFinger(canvas, Thumb, width: 12);
        canvas.DrawShape(Palm, Skin);
        DrawFinger(canvas, LittleFinger, width: 10);
        DrawFinger(canvas, RingFinger, width: 11);
        DrawFinger(canvas, MiddleFinger, width: 11);
        DrawFinger(canvas, IndexFinger, width: 11);
        canvas.DrawShape(Knuckles, Skin);
        canvas.DrawShape(Crease, SkinShade, stroke: 2);
    }

    /// <summary>Draws a hand that hangs down or holds something.</summary>
    public static void DrawRelaxed(SKCanvas canvas)
    {
        const string Thumb = "M11 -12 L17 -32";
        const string Palm = "M-11 8 C-17 -6 -18 -20 -15 -32 L13 -32 C16 -18 15 -4 11 8 Z";
        const string LittleFinger = "M-11 -30 L-9 -50";
        const string RingFinger = "M-4 -32 L-3 -57";
        const string MiddleFinger = "M3 -32 L3 -58";
        const string IndexFinger = "M10 -30 L9 -53";
        const string Knuckles = "M-16 -26 C-8 -32 8 -32 14 -26 L12 -14 L-14 -14 Z";
        DrawFinger(canvas, Thumb, width: 11);
        canvas.DrawShape(Palm, Skin);
        DrawFinger(canvas, LittleFinger, width: 9);
        DrawFinger(canvas, RingFinger, width: 10);
        DrawFinger(canvas, MiddleFinger, width: 10);
        DrawFinger(canvas, IndexFinger, width: 10);
        canvas.DrawShape(Knuckles, Skin);
    }

    /// <summary>Draws a fist that is raised in joy.</summary>
    public static void DrawFist(SKCanvas canvas)
    {
        const string Palm = "M-12 8 C-22 -8 -24 -26 -20 -38 L18 -40 C24 -24 18 -4 11 8 Z";
        const string ThumbAcrossFingers = "M17 -12 L-4 -10";
        string[] bentFingers = ["M-16 -36 L-15 -20", "M-5 -38 L-5 -20", "M6 -38 L5 -20", "M17 -36 L15 -20"];
        canvas.DrawShape(Palm, Skin);
        foreach (string finger in bentFingers)
            DrawFinger(canvas, finger, width: 11.5f);
        DrawFinger(canvas, ThumbAcrossFingers, width: 12);
    }

    /// <summary>
    /// Draws the hand of somebody who thinks: the index finger points up, and the others touch the chin.
    /// </summary>
    public static void DrawAtChin(SKCanvas canvas)
    {
        const string Palm = "M-12 8 C-18 -8 -18 -24 -12 -34 L12 -36 C20 -24 16 -4 11 8 Z";
        const string IndexFinger = "M9 -32 L17 -62";
        string[] fingersAtChin = ["M-10 -31 L7 -33", "M-11 -21 L7 -23"];
        const string LittleFinger = "M-10 -11 L6 -13";
        canvas.DrawShape(Palm, Skin);
        DrawFinger(canvas, IndexFinger, width: 11);
        foreach (string finger in fingersAtChin)
            DrawFinger(canvas, finger, width: 12);
        DrawFinger(canvas, LittleFinger, width: 11);
    }

    /// <summary>Draws a hand that points up with its index finger.</summary>
    public static void DrawPointing(SKCanvas canvas)
    {
        const string Palm = "M-12 8 C-20 -8 -20 -26 -16 -36 L16 -36 C21 -22 17 -4 11 8 Z";
        const string IndexFinger = "M-10 -32 L-12 -72";
        const string Thumb = "M-14 -10 L2 -16";
        string[] bentFingers = ["M0 -35 L0 -20", "M8.5 -33.5 L8 -20", "M17 -32 L16 -20"];
        canvas.DrawShape(Palm, Skin);
        DrawFinger(canvas, IndexFinger, width: 11.5f);
        foreach (string finger in bentFingers)
            DrawFinger(canvas, finger, width: 10.5f);
        DrawFinger(canvas, Thumb, width: 11.5f);
    }

    /// <summary>Draws a finger or thumb with a darker edge.</summary>
    /// <param name="finger">The line from the knuckle to the tip.</param>
    static void DrawFinger(SKCanvas canvas, string finger, float width)
    {
        canvas.DrawShape(finger, SkinDeep.Mix(SkinShade, .4f), stroke: width + 2.4f);
        canvas.DrawShape(finger, Skin, stroke: width);
    }
}
