namespace Vantrel.Look;

public enum Mood { Normal, Happy, Sad, Cheering, Thinking, Surprised, Pointing }

/// <summary>
/// Vessi, the manager's assistant. She is drawn on a sheet of 400 by 560 units with her eyes at (200, 162);
/// a mood changes her face, the tilt of her head and one arm, while the other arm always holds her tablet.
/// </summary>
public static class Vessi
{
    /// <summary>Only her head, for places smaller than 100 units.</summary>
    public static void Face(SKCanvas canvas, float left, float top, float size, Mood mood) => Draw(canvas, SKRect.Create(left, top, size, size), new(96, 36), 226, mood, hands: false);

    /// <summary>Head and shoulders in a square.</summary>
    public static void Bust(SKCanvas canvas, float left, float top, float size, Mood mood) => Draw(canvas, SKRect.Create(left, top, size, size), new(34, 30), 326, mood);

    /// <summary>Down to the hips; the height is 1.4 times the width.</summary>
    public static void HalfBody(SKCanvas canvas, float left, float top, float width, Mood mood) => Draw(canvas, SKRect.Create(left, top, width, width * 1.4f), default, 400, mood);

    /// <summary>Shows the part of her sheet that starts at a corner and is some units wide.</summary>
    static void Draw(SKCanvas canvas, SKRect window, SKPoint corner, float units, Mood mood, bool hands = true)
    {
        canvas.Save();
        canvas.ClipRect(window);
        using (canvas.At(window.Left, window.Top, window.Width / units))
        using (canvas.At(-corner.X, -corner.Y))
            Draw(canvas, mood, hands);
        canvas.Restore();
    }

    static void Draw(SKCanvas canvas, Mood mood, bool hands)
    {
        var look = VessiFace.Of(mood);
        using (Head(canvas, look)) VessiHead.PonyTail(canvas);
        VessiBody.Body(canvas);
        bool raised = hands && mood is not (Mood.Normal or Mood.Sad);
        if (!raised) VessiBody.RestingArm(canvas);
        VessiBody.TabletArm(canvas);
        using (Head(canvas, look)) VessiHead.Draw(canvas, look);
        if (raised) VessiBody.RaisedArm(canvas, mood);
    }

    /// <summary>The head turns about the neck.</summary>
    static Pen.Held Head(SKCanvas canvas, VessiFace look)
    {
        var held = canvas.At(200, 244, turn: look.Tilt);
        canvas.Translate(0, -82);
        return held;
    }
}
