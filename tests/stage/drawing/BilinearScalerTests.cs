namespace Vantrel.Stage.Tests;

public class BilinearScalerTests
{
    const int CanvasSize = 120;

    public static TheoryData<string, float, float, float, bool> Transforms =>
        new()
        {
            // what is tested, scale, rotation in degrees, offset, and whether the picture has no transparent pixels
            { "larger, and cut off on all sides", 2.3f, 0, -20, true },
            { "larger", 1.3f, 0, 9.4f, false },
            { "smaller", .4f, 0, 30, true },
            { "turned", 1.1f, 33, 14, false },
            { "upside down, and cut off", 2, 180, 10, true },
            { "outside", 1, 10, 500, false },
            { "just outside", 1, 0, CanvasSize, true },
            { "farther away than whole numbers reach", 1, 0, 3e9f, true },
        };

    /// <summary>
    /// The pixels needn't be equal: the drawing library blends colours more finely, and crops rotated pictures slightly
    /// differently. The advantage of <see cref="BilinearScaler"/> is its speed.
    /// </summary>
    [Theory, MemberData(nameof(Transforms))]
    public void Scaled_and_rotated_pictures_look_as_the_drawing_library_draws_them(
        string name,
        float scale,
        float rotation,
        float offset,
        bool isOpaque
    )
    {
        using var picture = CreatePicture(isOpaque);
        using var pixels = picture.PeekPixels();

        byte[] expected = Draw(canvas => canvas.DrawImage(picture, 0, 0, new SKSamplingOptions(SKFilterMode.Linear)));
        byte[] actual = Draw(canvas =>
            BilinearScaler.Draw(canvas, pixels, opaqueArea: isOpaque ? pixels.Rect : default, alpha: 1)
        );

        double difference = expected.Zip(actual, (one, other) => Math.Abs(one - other)).Average();
        Assert.True(difference < .6, $"{name}: {difference} on average");

        byte[] Draw(Action<SKCanvas> drawPicture)
        {
            using var surface = SKSurface.Create(new SKImageInfo(CanvasSize, CanvasSize));
            surface.Canvas.Clear(SKColors.Green);
            surface.Canvas.Translate(offset, offset);
            surface.Canvas.Scale(scale);
            surface.Canvas.RotateDegrees(rotation, PictureWidth / 2f, PictureHeight / 2f);
            drawPicture(surface.Canvas);
            using var result = surface.PeekPixels();
            return result.GetPixelSpan().ToArray();
        }
    }

    const int PictureWidth = 71;
    const int PictureHeight = 60;

    /// <summary>Draws a disc with a gradient, and a translucent one that overlaps it.</summary>
    static SKImage CreatePicture(bool isOpaque)
    {
        using var surface = SKSurface.Create(new SKImageInfo(PictureWidth, PictureHeight));
        surface.Canvas.Clear(isOpaque ? SKColors.Navy : SKColors.Transparent);
        surface.Canvas.DrawDisc(30, 25, 20, Fill.Vertical(SKColors.Gold, SKColors.Red));
        surface.Canvas.DrawDisc(50, 30, 9, SKColors.White.WithOpacity(.5f));
        return surface.Snapshot();
    }
}
