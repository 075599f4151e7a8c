namespace Vantrel.Game;

/// <summary>Pictures of what a screen shows, made without a window.</summary>
public static class Pictures
{
    public static SKImage Take(Screen screen, float scale = 1)
    {
        screen.PixelScale = scale;
        using var surface = SKSurface.Create(new SKImageInfo((int)(screen.W * scale), (int)(screen.H * scale)));
        surface.Canvas.Scale(scale);
        // What rests is drawn at first, and copied from its kept picture from then on: this is what people see.
        for (int time = 0; time < 2; time++) screen.Render(surface.Canvas);
        return surface.Snapshot();
    }

    public static void Save(SKImage picture, string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using var png = picture.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(path, png.ToArray());
    }
}
