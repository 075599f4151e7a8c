/*
 * Makes single drum strokes for Band.Beat, which places the same Wave at every stroke of a
 * pattern.
 */
namespace Vantrel.Game;

static class Drums
{
    /// <summary>
    /// The pitch drops from 112 Hz towards 52 Hz, halving the distance every 15 ms.
    /// </summary>
    public static Wave Kick() =>
        Wave.Tone(0.3, time => 52 + 60 * Math.Pow(0.5, time / 0.015), 1, 0.1).Decay(0.06).Fade(0.003, 0.1);

    /// <summary>A hand on a small drum's skin.</summary>
    public static Wave Hand() =>
        Wave.Struck(0.25, 290, new(1, 1, 0.035), new(1.59, 0.6, 0.022), new(2.14, 0.4, 0.015), new(2.9, 0.25, 0.01)).LowPass(3000).Fade(0.002, 0.05);

    public static Wave Shaker() => Wave.Noise(0.07, seed: 2).HighPass(3500).LowPass(7000).Fade(0.015, 0.05);
}
