namespace Vantrel.Stage;

/// <summary>
/// One of the tones in which a struck thing rings: its pitch as a multiple of the lowest, its loudness, and how soon
/// half of it is gone.
/// </summary>
public readonly record struct Overtone(double Ratio, double Gain, double HalfLife);

/// <summary>A line of samples from which sounds are made. Every operation changes the line and hands it on.</summary>
public sealed class Wave(int length)
{
    public readonly float[] Samples = new float[length];

    public static int Frames(double seconds) => (int)(seconds * Clip.Rate);

    public static Wave Noise(double seconds, int seed)
    {
        var random = new Random(seed);
        return Make(seconds, _ => random.NextDouble() * 2 - 1);
    }

    /// <summary>A tone whose pitch may move. The harmonics' loudnesses are given in turn, the pitch itself first.</summary>
    public static Wave Tone(double seconds, Func<double, double> hz, params double[] harmonics)
    {
        double phase = 0;
        return Make(seconds, time =>
        {
            phase += Math.Tau * hz(time) / Clip.Rate;
            double sum = 0;
            for (int i = 0; i < harmonics.Length; i++) sum += harmonics[i] * Math.Sin(phase * (i + 1));
            return sum;
        });
    }

    /// <summary>A tone with all harmonics, as strings and voices start from.</summary>
    public static Wave Buzz(double seconds, Func<double, double> hz)
    {
        double phase = 0;
        return Make(seconds, time =>
        {
            double step = hz(time) / Clip.Rate;
            phase = (phase + step) % 1;
            // the jump is rounded off, or it would fold down into tones that don't belong
            double edge = phase < step ? phase / step - 1 : phase > 1 - step ? (phase - 1) / step + 1 : 0;
            return 2 * phase - 1 - edge * Math.Abs(edge);
        });
    }

    /// <summary>The ringing of something that was struck: wood, metal, a skin.</summary>
    public static Wave Struck(double seconds, double hz, params ReadOnlySpan<Overtone> tones)
    {
        var wave = new Wave(Frames(seconds));
        foreach (var tone in tones)
        {
            // a pointer that turns and shrinks draws a decaying sine without computing one
            double turn = Math.Tau * hz * tone.Ratio / Clip.Rate, shrink = Math.Pow(0.5, 1 / (tone.HalfLife * Clip.Rate));
            double cos = Math.Cos(turn) * shrink, sin = Math.Sin(turn) * shrink, x = tone.Gain, y = 0;
            if (turn >= Math.PI) continue;
            foreach (ref float sample in wave.Samples.AsSpan())
            {
                (x, y) = (x * cos - y * sin, x * sin + y * cos);
                sample += (float)y;
            }
        }
        return wave;
    }

    public static Wave Make(double seconds, Func<double, double> value)
    {
        var wave = new Wave(Frames(seconds));
        for (int i = 0; i < wave.Samples.Length; i++) wave.Samples[i] = (float)value((double)i / Clip.Rate);
        return wave;
    }

    /// <summary>Fades in at the start and out at the end; no sound is to begin or end with a crack.</summary>
    public Wave Fade(double attack, double release)
    {
        double length = (double)Samples.Length / Clip.Rate;
        return Shape(time => Smooth(time / attack) * Smooth((length - time) / release));
    }

    public Wave Copy()
    {
        var copy = new Wave(Samples.Length);
        Samples.CopyTo(copy.Samples, 0);
        return copy;
    }

    public Wave Decay(double halfLife) => Shape(time => Math.Pow(0.5, time / halfLife));

    public Wave Shape(Func<double, double> gain)
    {
        for (int i = 0; i < Samples.Length; i++) Samples[i] *= (float)gain((double)i / Clip.Rate);
        return this;
    }

    public Wave Add(Wave other, double at = 0, double gain = 1)
    {
        int start = Frames(at), count = Math.Min(other.Samples.Length, Samples.Length - start);
        for (int i = 0; i < count; i++) Samples[start + i] += other.Samples[i] * (float)gain;
        return this;
    }

    public Wave LowPass(double hz, double sharpness = 0.7) => Filter(hz, sharpness, (low, _, _) => low);
    public Wave HighPass(double hz, double sharpness = 0.7) => Filter(hz, sharpness, (_, _, high) => high);
    public Wave Band(double hz, double sharpness) => Filter(hz, sharpness, (_, band, _) => band);

    // a state-variable filter: steady at any pitch, and all three outputs at once
    Wave Filter(double hz, double sharpness, Func<double, double, double, double> output)
    {
        double turn = Math.Tan(Math.PI * Math.Min(hz, Clip.Rate * 0.45) / Clip.Rate), loss = 1 / sharpness;
        double a = 1 / (1 + turn * (turn + loss)), first = 0, second = 0;
        foreach (ref float sample in Samples.AsSpan())
        {
            double rest = sample - second, band = a * (first + turn * rest), low = second + turn * band;
            (first, second) = (2 * band - first, 2 * low - second);
            sample = (float)output(low, band * loss, sample - loss * band - low);
        }
        return this;
    }

    /// <summary>0 up to 0, 1 from 1 on, and a soft curve between.</summary>
    public static double Smooth(double part)
    {
        part = Math.Clamp(part, 0, 1);
        return part * part * (3 - 2 * part);
    }
}
