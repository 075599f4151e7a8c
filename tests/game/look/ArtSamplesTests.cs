using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class ArtSamplesTests
{
    public static TheoryData<string> Names => [.. ArtSamples.All.Keys];

    [Theory, MemberData(nameof(Names))]
    public void Every_variant_of_an_art_sample_draws_something_at_each_size(string name)
    {
        var (variantCount, draw) = ArtSamples.All[name];
        foreach (int size in new[] { 24, 200 })
            for (int variant = 0; variant < variantCount; variant++)
                Assert.Contains(Picture(size, canvas => draw(canvas, new(0, 0, size, size), variant)), pixel =>
                    pixel != 0
                );
    }

    [Fact]
    public void No_two_crests_look_alike()
    {
        var pictures = Enumerable
            .Range(0, Crest.Count)
            .Select(number => Picture(48, canvas => Crest.Draw(canvas, 24, 24, 48, number)))
            .ToList();
        for (int a = 0; a < pictures.Count; a++)
        for (int b = 0; b < a; b++)
            Assert.True(Difference(pictures[a], pictures[b]) > 16, $"crests {b} and {a}");
    }

    static double Difference(byte[] a, byte[] b) => a.Zip(b, (x, y) => (double)Math.Abs(x - y)).Average();

    static byte[] Picture(int size, Action<SKCanvas> draw)
    {
        using var surface = SKSurface.Create(new SKImageInfo(size, size));
        draw(surface.Canvas);
        using var pixels = surface.PeekPixels();
        return pixels.GetPixelSpan().ToArray();
    }
}
