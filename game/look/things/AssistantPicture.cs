namespace Vantrel.Look;

public enum Mood
{
    Normal,
    Happy,
    Sad,
    Cheering,
    Thinking,
    Surprised,
    Pointing,
}

/// <summary>
/// Draws the manager's assistant. The whole picture is 400 by 560 units, with her eyes at (200, 162). Her mood changes
/// her face, the tilt of her head and one arm. The other arm always holds her tablet.
/// </summary>
public static class AssistantPicture
{
    const float PictureWidth = 400;

    /// <summary>Draws only the assistant's head, for areas smaller than 100 units.</summary>
    public static void DrawFace(SKCanvas canvas, float left, float top, float size, Mood mood) =>
        DrawPart(canvas, SKRect.Create(left, top, size, size), new(96, 36), units: 226, mood, hasHands: false);

    /// <summary>Draws the assistant's head and shoulders in a square.</summary>
    public static void DrawBust(SKCanvas canvas, float left, float top, float size, Mood mood) =>
        DrawPart(canvas, SKRect.Create(left, top, size, size), new(34, 30), units: 326, mood);

    /// <summary>Draws the assistant from the head to the hips. The height is 1.4 times the width.</summary>
    public static void DrawHalfBody(SKCanvas canvas, float left, float top, float width, Mood mood) =>
        DrawPart(canvas, SKRect.Create(left, top, width, width * 1.4f), default, PictureWidth, mood);

    /// <summary>
    /// Draws the part of the picture that starts at <paramref name="corner"/> and is <paramref name="units"/> wide.
    /// </summary>
    static void DrawPart(SKCanvas canvas, SKRect area, SKPoint corner, float units, Mood mood, bool hasHands = true)
    {
        canvas.Save();
        canvas.ClipRect(area);
        using (canvas.Transform(area.Left, area.Top, area.Width / units))
        using (canvas.Transform(-corner.X, -corner.Y))
            DrawWhole(canvas, mood, hasHands);
        canvas.Restore();
    }

    /// <summary>
    /// Draws the whole picture from back to front. A raised arm is in front of the head, a resting one behind the
    /// tablet.
    /// </summary>
    static void DrawWhole(SKCanvas canvas, Mood mood, bool hasHands)
    {
        var face = AssistantFace.GetFor(mood);
        using (TiltHead(canvas, face))
            AssistantHead.DrawPonyTail(canvas);
        AssistantBody.DrawTorso(canvas);
        bool raisesArm = hasHands && mood is not (Mood.Normal or Mood.Sad);
        if (!raisesArm)
            AssistantBody.DrawRestingArm(canvas);
        AssistantBody.DrawTabletArm(canvas);
        using (TiltHead(canvas, face))
            AssistantHead.Draw(canvas, face);
        if (raisesArm)
            AssistantBody.DrawRaisedArm(canvas, mood);
    }

    /// <summary>Rotates the canvas about the neck by the tilt of the head, until the result is disposed.</summary>
    static Shapes.CanvasState TiltHead(SKCanvas canvas, AssistantFace face)
    {
        const float NeckToEyes = 82;
        var state = canvas.Transform(200, 244, turn: face.Tilt);
        canvas.Translate(0, -NeckToEyes);
        return state;
    }
}
