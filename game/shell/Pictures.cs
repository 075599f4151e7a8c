namespace Vantrel.Game;

/// <summary>Pictures of what a screen shows, as files.</summary>
public static class Pictures
{
    public static SKImage Take(Screen screen, float scale = 1)
    {
        screen.PixelScale = scale;
        // What rests is drawn at first, and copied from its kept picture from then on: this is what people see.
        screen.Capture().Dispose();
        return screen.Capture();
    }

    public static void Save(SKImage picture, string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using var png = picture.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(path, png.ToArray());
    }
}
