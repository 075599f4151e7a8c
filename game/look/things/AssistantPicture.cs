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
    /// <summary>Draws only the assistant's head, for areas smaller than 100 units.</summary>
    public static void DrawFace(SKCanvas canvas, float left, float top, float size, Mood mood) =>
        Draw(canvas, SKRect.Create(left, top, size, size), new(96, 36), 226, mood, hands: false);

    /// <summary>Draws the assistant's head and shoulders in a square.</summary>
    public static void DrawBust(SKCanvas canvas, float left, float top, float size, Mood mood) =>
        Draw(canvas, SKRect.Create(left, top, size, size), new(34, 30), 326, mood);

    /// <summary>Draws the assistant from the head to the hips. The height is 1.4 times the width.</summary>
    public static void DrawHalfBody(SKCanvas canvas, float left, float top, float width, Mood mood) =>
        Draw(canvas, SKRect.Create(left, top, width, width * 1.4f), default, 400, mood);

    /// <summary>
    /// Draws the part of the picture that starts at <paramref name="corner"/> and is <paramref name="units"/> wide.
    /// </summary>
    static void Draw(SKCanvas canvas, SKRect window, SKPoint corner, float units, Mood mood, bool hands = true)
    {
        canvas.Save();
        canvas.ClipRect(window);
        using (canvas.Transform(window.Left, window.Top, window.Width / units))
        using (canvas.Transform(-corner.X, -corner.Y))
            Draw(canvas, mood, hands);
        canvas.Restore();
    }

    static void Draw(SKCanvas canvas, Mood mood, bool hands)
    {
        var look = AssistantFace.Of(mood);
        using (Head(canvas, look))
            AssistantHead.PonyTail(canvas);
        AssistantBody.Body(canvas);
        bool raised = hands && mood is not (Mood.Normal or Mood.Sad);
        if (!raised)
            AssistantBody.RestingArm(canvas);
        AssistantBody.TabletArm(canvas);
        using (Head(canvas, look))
            AssistantHead.Draw(canvas, look);
        if (raised)
            AssistantBody.RaisedArm(canvas, mood);
    }

    /// <summary>Rotates the canvas about the neck by the tilt of the head, until the result is disposed.</summary>
    static Shapes.CanvasState Head(SKCanvas canvas, AssistantFace look)
    {
        var held = canvas.Transform(200, 244, turn: look.Tilt);
        canvas.Translate(0, -82);
        return held;
    }
}
