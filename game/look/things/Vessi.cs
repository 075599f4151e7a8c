namespace Vantrel.Look;

public enum Mood { Neutral, Happy, Sad, Excited, Thinking }

/// <summary>
/// Vessi, the manager's assistant. She is drawn on a sheet of 400 by 560 units with her eyes at (200, 162);
/// a mood changes her face, the tilt of her head and one arm, while the other arm always holds her tablet.
/// </summary>
public static class Vessi
{
    /// <summary>How a mood shows in the face.</summary>
    /// <param name="Tilt">Turn of the head in degrees.</param>
    /// <param name="Lid">How far the eyes are open; 1 is normal, 0 is a smile with closed eyes.</param>
    /// <param name="Cheek">How far a smile pushes the lower lids up.</param>
    /// <param name="LookX">Where the eyes look, to the side.</param>
    /// <param name="LookY">Where the eyes look, up or down.</param>
    /// <param name="BrowLift">How high the brows are.</param>
    /// <param name="BrowWorry">Positive lifts their inner ends (sad), negative their outer ends.</param>
    /// <param name="BrowDoubt">How much higher one of the brows is.</param>
    internal record Look(float Tilt, float Lid, float Cheek, float LookX, float LookY, float BrowLift, float BrowWorry, float BrowDoubt = 0);

    static Look LookOf(Mood mood) => mood switch
    {
        Mood.Happy => new(4, 0, 0, 0, 0, 5, 1),
        Mood.Sad => new(-6, .74f, 0, -1, 3, 0, 7),
        Mood.Excited => new(-3, 1.14f, 2, 0, -1, 8, 0),
        Mood.Thinking => new(6, .92f, 0, 5, -4.5f, 3, 0, 6),
        _ => new(2, 1, 1, 0, 0, 0, 0),
    };

    /// <summary>Only her head, for places smaller than 100 pixels.</summary>
    public static void Face(SKCanvas canvas, float left, float top, float size, Mood mood) =>
        Window(canvas, left, top, size, size, new SKPoint(96, 36), 226, mood, hands: false);

    /// <summary>Head and shoulders in a square.</summary>
    public static void Bust(SKCanvas canvas, float left, float top, float size, Mood mood) =>
        Window(canvas, left, top, size, size, new SKPoint(34, 30), 326, mood);

    /// <summary>Down to the hips; the height is 1.4 times the width.</summary>
    public static void HalfBody(SKCanvas canvas, float left, float top, float width, Mood mood) =>
        Window(canvas, left, top, width, width * 1.4f, default, 400, mood);

    /// <summary>Shows the part of her sheet that starts at a corner and is some units wide.</summary>
    static void Window(SKCanvas canvas, float left, float top, float width, float height, SKPoint corner, float units, Mood mood, bool hands = true)
    {
        canvas.Save();
        canvas.ClipRect(new SKRect(left, top, left + width, top + height));
        canvas.Translate(left, top);
        canvas.Scale(width / units);
        canvas.Translate(-corner.X, -corner.Y);
        Draw(canvas, mood, hands);
        canvas.Restore();
    }

    static void Draw(SKCanvas canvas, Mood mood, bool hands)
    {
        var face = LookOf(mood);
        void Head(Action<SKCanvas> part)
        {
            using var _ = canvas.At(200, 244, turn: face.Tilt);
            using (canvas.At(0, -82)) part(canvas);
        }

        Head(VessiHead.PonyTail);
        VessiBody.Body(canvas);
        if (!hands || mood is Mood.Neutral or Mood.Sad) VessiBody.RestingArm(canvas);
        VessiBody.TabletArm(canvas);
        Head(c =>
            {
                VessiHead.Skull(c);
                VessiHead.Eyes(c, face);
                VessiHead.Brows(c, face);
                VessiHead.Nose(c);
                VessiHead.Mouth(c, mood);
                VessiHead.FrontHair(c);
            });
        switch (mood)
        {
            case Mood.Happy when hands: VessiBody.WavingArm(canvas); break;
            case Mood.Excited when hands: VessiBody.CheeringArm(canvas); break;
            case Mood.Thinking when hands: VessiBody.ThinkingArm(canvas); break;
        }
    }
}
