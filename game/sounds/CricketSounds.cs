/*
 * Builds each cricket sound from noise and struck tones, laid into a new Mixdown that Finish turns
 * into a Clip. Bat, Whoosh, Wood and Crack are the shared recipes, and the public methods choose
 * their numbers. Every seed is fixed, so a call makes the same sound each time.
 */
namespace Vantrel.Game;

/// <summary>Ball, bat and stumps, as they are heard from the stands.</summary>
static class CricketSounds
{
    // how willow rings: the lowest is the whole blade, the others die almost at once
    static readonly Overtone[] willow =
    [
        new(1, 1, 0.022), new(1.9, 0.8, 0.014), new(3.4, 0.6, 0.009), new(5.3, 0.4, 0.006), new(8.1, 0.25, 0.004),
    ];

    /// <summary>
    /// From soft to hard, pitch, brightness and peak rise together, so a harder hit differs in tone
    /// and not just in volume.
    /// </summary>
    public static Clip BatSoft() => Bat(330, brightness: 1400).Finish(0.25);
    public static Clip BatHit() => Bat(390, brightness: 3000).Finish(0.4);
    public static Clip BatHard() => Bat(430, brightness: 5500).Finish(0.57);

    public static Clip Stumps()
    {
        var random = new Random(5);
        var sound = new Mixdown(1.1).Add(Wood(620), gain: 1.2).Add(Crack(0.008, 4000), gain: 0.6);
        double at = 0.05;
        // Gain falls by a quarter each time, 0.5, 0.375, 0.281 and so on to 0.067, which makes
        // eight knocks. The last starts by 0.72 s at the latest, so its 0.25 s of wood ends within
        // the 1.1 s mix.
        for (double gain = 0.5; gain > 0.06; gain *= 0.75)
        {
            sound.Add(Wood(700 + 900 * random.NextDouble()), at, gain, side: random.NextDouble() - 0.5);
            at += 0.025 + 0.07 * random.NextDouble();
        }
        return sound.InRoom(0.8, 0.08).Finish(0.42);
    }

    /// <summary>
    /// The tone drops from 185 Hz through 140 Hz after 10 ms towards 95 Hz.
    /// </summary>
    public static Clip BallTip() => new Mixdown(0.25)
        .Add(Wave.Tone(0.2, time => 95 + 90 * Math.Pow(0.5, time / 0.01), 1, 0.2).Decay(0.022).Fade(0.002, 0.05))
        .Add(Crack(0.012, 900), gain: 0.5)
        .Finish(0.26);

    public static Clip BowlerWhoosh() => Whoosh(0.55, 500);
    public static Clip BatsmanWhoosh() => Whoosh(0.3, 900);

    /// <summary>A photographer at the boundary: the shutter opens and closes.</summary>
    public static Clip CameraFlash() => new Mixdown(0.2).Add(Crack(0.01, 3500)).Add(Crack(0.014, 2200), at: 0.07, gain: 0.7).Finish(0.12);

    /// <summary>
    /// The cubed sine is 0 at both ends and 1 halfway, but only 0.35 at a quarter.
    /// </summary>
    static Clip Whoosh(double seconds, double hz) => new Mixdown(seconds)
        .Add(Wave.Noise(seconds, seed: 9).Band(hz, 1.2).LowPass(hz * 2).Shape(time => Math.Pow(Math.Sin(Math.PI * time / seconds), 3)))
        .Finish(0.12);

    static Mixdown Bat(double hz, double brightness) => new Mixdown(0.7)
        .Add(Wave.Struck(0.25, hz, willow).LowPass(brightness))
        .Add(Crack(0.006, brightness), gain: 0.5)
        .InRoom(0.6, 0.06, 2500);

    static Wave Wood(double hz) =>
        Wave.Struck(0.25, hz, new(1, 1, 0.016), new(2.76, 0.7, 0.01), new(5.4, 0.35, 0.006)).Fade(0.001, 0.05);

    static Wave Crack(double seconds, double brightness) =>
        Wave.Noise(seconds, seed: 3).Fade(0.0008, seconds * 0.8).LowPass(brightness);
}
