namespace Vantrel.Game;

/// <summary>The instruments of the game's music and rewards: a pitch and a length in, one note out.</summary>
static class Instruments
{
    public static Wave Marimba(double hz, double seconds) =>
        Wave.Struck(seconds, hz, new(1, 1, 0.16), new(3.93, 0.25, 0.04), new(9.2, 0.08, 0.015)).Fade(0.002, 0.05);

    public static Wave Bell(double hz, double seconds) =>
        Wave.Struck(seconds, hz, new(1, 1, 0.35), new(2, 0.4, 0.22), new(3.01, 0.2, 0.12), new(5.4, 0.12, 0.06)).Fade(0.004, 0.1);

    public static Wave SteelPan(double hz, double seconds) =>
        Wave.Struck(seconds, hz, new(1, 1, 0.2), new(1.003, 0.5, 0.25), new(2.002, 0.6, 0.14), new(3.01, 0.3, 0.09), new(4.03, 0.2, 0.06), new(6.1, 0.08, 0.04))
            .Fade(0.005, 0.08);

    /// <summary>Bright when struck, then soon round; the longer half of a note is almost a sine.</summary>
    public static Wave ElectricPiano(double hz, double seconds)
    {
        double phase = 0;
        return Wave.Make(seconds, time =>
        {
            phase += Math.Tau * hz / Clip.Rate;
            double brightness = 0.4 + 1.1 * Math.Pow(0.5, time / 0.15), hammer = 0.06 * Math.Pow(0.5, time / 0.05);
            return Math.Pow(0.5, time / 0.9) * (Math.Sin(phase + brightness * Math.Sin(phase)) + hammer * Math.Sin(7 * phase));
        }).Fade(0.004, 0.25);
    }

    public static Wave Bass(double hz, double seconds) =>
        Wave.Tone(seconds, _ => hz, 1, 0.35, 0.12, 0.04).Decay(0.5).Fade(0.01, 0.08);

    /// <summary>Many strings far away: three that are never quite in tune.</summary>
    public static Wave Pad(double hz, double seconds)
    {
        var strings = Wave.Buzz(seconds, _ => hz);
        foreach (var detune in new[] { 0.9965, 1.0035 }) strings.Add(Wave.Buzz(seconds, time => hz * detune * (1 + 0.001 * Math.Sin(4.4 * time))));
        return strings.LowPass(700).LowPass(1400).Fade(seconds * 0.3, seconds * 0.35);
    }
}
