namespace Vantrel.Stage;

/// <summary>
/// The reverb of a room, made of eight delay lines that feed one another. High frequencies fade with each pass, so that
/// no single echo stands out.
/// </summary>
sealed class Reverb
{
    // the delay lines' lengths in samples, without common factors, so that no tone rings
    static readonly int[] lengths = [1433, 1601, 1867, 2053, 2251, 2399, 2617, 2797];

    readonly float[][] lines = [.. lengths.Select(length => new float[length])];
    readonly float[] gains;
    readonly float[] dull = new float[lengths.Length];
    readonly float damping;
    int at;

    /// <param name="seconds">The time that the echo takes to fade to a thousandth of its initial level.</param>
    /// <param name="hz">The frequency above which the echo fades faster.</param>
    public Reverb(double seconds, double hz)
    {
        gains = [.. lengths.Select(length => (float)Math.Pow(0.001, length / (seconds * Clip.SampleRate)))];
        damping = (float)Math.Exp(-Math.Tau * hz / Clip.SampleRate);
    }

    public (float Left, float Right) Process(float left, float right)
    {
        Span<float> outs = stackalloc float[8];
        float sum = 0;
        for (int i = 0; i < 8; i++)
        {
            float echo = lines[i][at % lengths[i]];
            dull[i] = echo + (dull[i] - echo) * damping;
            sum += outs[i] = dull[i] * gains[i];
        }
        // each line gets a mix of all lines, which doesn't change their total energy
        for (int i = 0; i < 8; i++)
            lines[i][at % lengths[i]] = (i % 2 == 0 ? left : right) + outs[i] - sum / 4;
        at++;
        return (outs[0] - outs[2] + outs[4] - outs[6], outs[1] - outs[3] + outs[5] - outs[7]);
    }
}
