namespace Vantrel.Stage.Tests;

public class BilinearScalerTests
{
    const int CanvasSize = 120;

    /// <param name="IsOpaque">Whether the picture has no transparent pixels, which makes drawing it faster.</param>
    public sealed record Placement(float Scale, float Rotation, float Offset, bool IsOpaque);

    public static TheoryData<string, Placement> Placements =>
        new()
        {
            { "larger, and cut off on all sides", new(Scale: 2.3f, Rotation: 0, Offset: -20, IsOpaque: true) },
            { "larger", new(Scale: 1.3f, Rotation: 0, Offset: 9.4f, IsOpaque: false) },
            { "smaller", new(Scale: .4f, Rotation: 0, Offset: 30, IsOpaque: true) },
            { "turned", new(Scale: 1.1f, Rotation: 33, Offset: 14, IsOpaque: false) },
            { "upside down, and cut off", new(Scale: 2, Rotation: 180, Offset: 10, IsOpaque: true) },
            { "outside", new(Scale: 1, Rotation: 10, Offset: 500, IsOpaque: false) },
            { "just outside", new(Scale: 1, Rotation: 0, Offset: CanvasSize, IsOpaque: true) },
            { "farther away than whole numbers reach", new(Scale: 1, Rotation: 0, Offset: 3e9f, IsOpaque: true) },
        };

    /// <summary>
    /// The drawing library blends colours more finely, and crops rotated pictures slightly differently.
    /// <see cref="BilinearScaler"/> is faster, and nobody sees the difference.
    /// </summary>
    [Theory, MemberData(nameof(Placements))]
    public void Scaled_and_rotated_pictures_look_as_the_drawing_library_draws_them(string name, Placement placement)
    {
        const double LeastVisibleDifference = .6; // on average, of 255 shades of each colour
        using var picture = CreatePicture(placement.IsOpaque);

        byte[] expected = Draw(placement, canvas =>
            canvas.DrawImage(picture, 0, 0, new SKSamplingOptions(SKFilterMode.Linear))
        );
        byte[] actual = Draw(placement, canvas => DrawWithScaler(canvas, picture, placement.IsOpaque));

        double difference = expected.Zip(actual, (one, other) => Math.Abs(one - other)).Average();
        Assert.True(difference < LeastVisibleDifference, $"{name}: {difference}");
    }

    static void DrawWithScaler(SKCanvas canvas, SKImage picture, bool isOpaque)
    {
        using var pixels = picture.PeekPixels();
        // where the picture is opaque, the scaler needn't blend it with what is below
        var opaqueArea = isOpaque ? pixels.Rect : default;
        BilinearScaler.Draw(canvas, pixels, opaqueArea, alpha: 1);
    }

    const int PictureWidth = 71;
    const int PictureHeight = 60;

    /// <summary>Creates a picture of two discs, one of them translucent.</summary>
    static SKImage CreatePicture(bool isOpaque)
    {
        using var surface = SKSurface.Create(new SKImageInfo(PictureWidth, PictureHeight));
        surface.Canvas.Clear(isOpaque ? SKColors.Navy : SKColors.Transparent);
        surface.Canvas.DrawDisc(30, 25, 20, Fill.Vertical(SKColors.Gold, SKColors.Red));
        surface.Canvas.DrawDisc(50, 30, 9, SKColors.White.WithOpacity(.5f));
        return surface.Snapshot();
    }

    /// <summary>Draws a picture on a green canvas, and returns the colours of all its pixels.</summary>
    static byte[] Draw(Placement placement, Action<SKCanvas> drawPicture)
    {
        using var surface = SKSurface.Create(new SKImageInfo(CanvasSize, CanvasSize));
        surface.Canvas.Clear(SKColors.Green);
        surface.Canvas.Translate(placement.Offset, placement.Offset);
        surface.Canvas.Scale(placement.Scale);
        surface.Canvas.RotateDegrees(placement.Rotation, PictureWidth / 2f, PictureHeight / 2f);
        drawPicture(surface.Canvas);
        using var result = surface.PeekPixels();
        return result.GetPixelSpan().ToArray();
    }
}
