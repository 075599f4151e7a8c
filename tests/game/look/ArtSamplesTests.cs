/*
 * Renders art samples and crests into small off-screen Skia surfaces and judges the raw bytes.
 * GetPixels does the rendering for both tests: one wants a non-zero byte in each drawing, the
 * other measures how far two crests differ on average.
 */
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class ArtSamplesTests
{
    public static TheoryData<string> Names => [.. ArtSamples.All.Keys];

    [Theory, MemberData(nameof(Names))]
    public void Every_variant_of_an_art_sample_draws_something_at_each_size(string name)
    {
        var (variantCount, draw) = ArtSamples.All[name];
        Assert.NotEqual(0, variantCount);

        foreach (int size in new[] { 24, 200 })
            for (int variant = 0; variant < variantCount; variant++)
            {
                var pixels = GetPixels(size, canvas => draw(canvas, new(0, 0, size, size), variant));
                Assert.Contains(pixels, value => value != 0);
            }
    }

    /// <summary>Compares the colour values of small pictures, which range from 0 to 255.</summary>
    [Fact]
    public void No_two_crests_look_alike()
    {
        const int Size = 48;
        const int MinAverageDifference = 16;
        var crests = Enumerable
            .Range(0, Crest.Count)
            .Select(number => GetPixels(Size, canvas => Crest.Draw(canvas, Size / 2, Size / 2, Size, number)))
            .ToList();

        // The inner loop stops below the outer number, so a pair is compared once and no crest
        // with itself: for three crests (1, 0), (2, 0) and (2, 1).
        for (int number = 0; number < crests.Count; number++)
        for (int other = 0; other < number; other++)
        {
            double difference = crests[number].Zip(crests[other], (a, b) => (double)Math.Abs(a - b)).Average();
            Assert.True(difference > MinAverageDifference, $"Crests {other} and {number} look alike");
        }
    }

    /// <summary>Draws a square picture, and returns the colour values of all its pixels.</summary>
    static byte[] GetPixels(int size, Action<SKCanvas> draw)
    {
        using var surface = SKSurface.Create(new SKImageInfo(size, size));
        draw(surface.Canvas);
        using var pixels = surface.PeekPixels();
        // The span points into memory of the surface, which is disposed on return, so the bytes
        // must be copied first.
        return pixels.GetPixelSpan().ToArray();
    }
}
