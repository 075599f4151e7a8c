namespace Vantrel.Stage.Tests;

/// <summary>
/// Extension methods that operate a screen as a manager would, advance its time, and read its pixels.
/// </summary>
static class ScreenDriver
{
    /// <summary>Advances the screen frame by frame until nothing moves any more.</summary>
    public static void RunUntilIdle(this Screen screen)
    {
        for (int i = 0; i < 600; i++)
        {
            screen.Step(1 / 60f);
            screen.TakeDirtyAreas();
            if (!screen.NeedsFrame)
                return;
        }
        Assert.Fail("The screen never comes to rest");
    }

    /// <summary>
    /// Simulates a late frame on a busy machine: real time advances by the full amount, but animations only by as much
    /// as a single frame allows.
    /// </summary>
    public static void SimulateLateFrame(this Screen screen, double realSeconds)
    {
        const float MaxStep = .05f;
        screen.Step(MaxStep);
        screen.Time.Lag += realSeconds - MaxStep;
    }

    public static void Tap(this Screen screen, Node node) =>
        screen.Tap(new SKPoint(node.ScreenArea.MidX, node.ScreenArea.MidY));

    public static void Tap(this Screen screen, SKPoint at)
    {
        screen.Pointer.Down(at);
        screen.Pointer.Up(at);
    }

    /// <summary>Drags the pointer within a sixth of a second, and releases it after a pause.</summary>
    public static void Drag(this Screen screen, SKPoint from, SKPoint to)
    {
        screen.MovePressedPointer(from, to);
        screen.Step(.2f);
        screen.Pointer.Up(to);
    }

    /// <summary>Drags the pointer, and releases it while it is still moving.</summary>
    public static void Flick(this Screen screen, SKPoint from, SKPoint to)
    {
        screen.MovePressedPointer(from, to);
        screen.Pointer.Up(to);
    }

    static void MovePressedPointer(this Screen screen, SKPoint from, SKPoint to)
    {
        screen.Pointer.Down(from);
        for (int i = 1; i <= 10; i++)
        {
            screen.Step(1 / 60f);
            screen.Pointer.Move(from + new SKPoint((to.X - from.X) * i / 10, (to.Y - from.Y) * i / 10));
        }
    }

    public static void Press(this Screen screen, params Key[] keys)
    {
        foreach (var key in keys)
            screen.Focus.Press(new(key));
    }

    public static SKBitmap TakeScreenshot(this Screen screen)
    {
        screen.Step(0);
        var picture = new SKBitmap((int)Screen.PageWidth, (int)Screen.PageHeight);
        using var canvas = new SKCanvas(picture);
        screen.Render(canvas);
        return picture;
    }

    public static SKColor ColorAt(this Screen screen, int x, int y)
    {
        using var picture = screen.TakeScreenshot();
        return picture.GetPixel(x, y);
    }
}

/// <summary>A button that is drawn as a single colour.</summary>
public sealed class TestButton(SKColor color = default) : Pressable
{
    protected override void Draw(SKCanvas canvas) => canvas.DrawBox(Bounds, 0, color);
}
