using System.Text.RegularExpressions;

namespace Vantrel.Game.Tests;

/// <summary>A piece of text drawn on a screen, with its position.</summary>
sealed partial record ScreenText(string Text, SKRect Area)
{
    /// <summary>
    /// Text counts as readable if it changes a colour value (0 to 255) of at least one pixel by more than this.
    /// </summary>
    const int MinContrast = 24;

    [GeneratedRegex(@"\s+")]
    private static partial Regex Whitespace { get; }

    /// <summary>All text on the screen, the topmost last.</summary>
    public static IReadOnlyList<ScreenText> ReadAll(Screen screen)
    {
        var read = new List<ScreenText>();
        using var canvas = new SKNoDrawCanvas((int)screen.W, (int)screen.H);
        DrawAndRead(screen, canvas, (text, place) =>
        {
            if (!place.IsEmpty)
                read.Add(new(Normalize(text), place));
            return true;
        });
        return read;
    }

    /// <summary>All text in a part of the screen, including text that has to be scrolled to.</summary>
    public static IReadOnlyList<string> ReadAll(Screen screen, Node part)
    {
        var read = new List<string>();
        using var canvas = new SKNoDrawCanvas((int)screen.W, (int)screen.H);
        canvas.Translate(-part.X, -part.Y);
        DrawAndRead(
            screen,
            canvas,
            (text, _) =>
            {
                read.Add(text);
                return true;
            },
            part
        );
        return read;
    }

    public bool Is(string text) => Text.Equals(text, StringComparison.OrdinalIgnoreCase);

    public bool Contains(string text) => Text.Contains(text, StringComparison.OrdinalIgnoreCase);

    /// <summary>
    /// Whether the screen looks different without the text. It doesn't if something covers the text, or if the text has
    /// the colour of its background.
    /// </summary>
    public bool IsReadableOn(Screen screen)
    {
        byte[] pixelsWithText = DrawPixels(screen, _ => true);
        byte[] pixelsWithoutText = DrawPixels(screen, text => Normalize(text) != Text);
        for (int i = 0; i < pixelsWithText.Length; i++)
            if (Math.Abs(pixelsWithText[i] - pixelsWithoutText[i]) > MinContrast)
                return true;
        return false;
    }

    static string Normalize(string text) => Whitespace.Replace(text, " ").Trim();

    /// <summary>Draws the area of this text, and returns the colour values of its pixels.</summary>
    /// <param name="draws">Whether to draw a text.</param>
    byte[] DrawPixels(Screen screen, Func<string, bool> draws)
    {
        using var surface = SKSurface.Create(new SKImageInfo((int)Area.Width + 1, (int)Area.Height + 1));
        surface.Canvas.Translate(-Area.Left, -Area.Top);
        DrawAndRead(screen, surface.Canvas, (text, _) => draws(text));
        using var pixels = surface.PeekPixels();
        return pixels.GetPixelSpan().ToArray();
    }

    /// <summary>
    /// Draws everything without cached pictures, because <paramref name="read"/> isn't called for the text in them.
    /// </summary>
    /// <param name="read">Called with each text and its visible area. Returns whether to draw the text.</param>
    /// <param name="part">The node to draw, or null for the whole screen.</param>
    public static void DrawAndRead(Screen screen, SKCanvas canvas, Func<string, SKRect, bool> read, Node? part = null)
    {
        var before = Texts.Interceptor;
        Texts.Interceptor = (on, text, place) =>
        {
            place = on.TotalMatrix.MapRect(place);
            place.Intersect(on.DeviceClipBounds);
            return read(text, place);
        };
        screen.CachesNodes = false;
        try
        {
            (part ?? screen).Render(canvas);
        }
        finally
        {
            screen.CachesNodes = true;
            Texts.Interceptor = before;
        }
    }
}
