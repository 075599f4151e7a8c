namespace Vantrel.Game;

/// <summary>
/// Reads a picture that the manager wants to send, scales it down, and removes metadata such as when and where it was
/// taken.
/// </summary>
static class PictureFile
{
    const float MaxSide = 1600;
    const int Quality = 80;

    /// <summary>Returns null if the file contains no picture or can't be read.</summary>
    public static FormFile? Read(string path)
    {
        try
        {
            using var data = SKData.CreateCopy(File.ReadAllBytes(path));
            using var picture = SKImage.FromEncodedData(data);
            return picture == null ? null : new("file_name", Path.GetFileName(path), ScaleDown(picture));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    static byte[] ScaleDown(SKImage picture)
    {
        float scale = Math.Min(1, MaxSide / Math.Max(picture.Width, picture.Height));
        int width = (int)MathF.Ceiling(picture.Width * scale);
        int height = (int)MathF.Ceiling(picture.Height * scale);
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        surface.Canvas.Clear(SKColors.White);
        surface.Canvas.DrawImage(
            picture,
            SKRect.Create(width, height),
            new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear)
        );
        using var copy = surface.Snapshot();
        using var file = copy.Encode(SKEncodedImageFormat.Jpeg, Quality);
        return file.ToArray();
    }
}
