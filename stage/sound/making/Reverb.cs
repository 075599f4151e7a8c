namespace Vantrel.Stage;

/// <summary>
/// The reverb of a room, made of eight delay lines that feed one another. High frequencies fade with each pass, so that
/// no single echo stands out.
/// </summary>
sealed class Reverb
{
    const int LineCount = 8;

    // the delay lines' lengths in samples, without common factors, so that no tone rings
    static readonly int[] lengths = [1433, 1601, 1867, 2053, 2251, 2399, 2617, 2797];

    readonly float[][] lines = [.. lengths.Select(length => new float[length])];
    readonly float[] gains;

    /// <summary>The last output of each line, without its high frequencies.</summary>
    readonly float[] filteredEchoes = new float[LineCount];
    readonly float damping;
    int frame;

    /// <param name="seconds">The time that the echo takes to fade to a thousandth of its initial level.</param>
    /// <param name="hz">The frequency above which the echo fades faster.</param>
    public Reverb(double seconds, double hz)
    {
        gains = [.. lengths.Select(length => (float)Math.Pow(0.001, length / (seconds * Clip.SampleRate)))];
        damping = (float)Math.Exp(-Math.Tau * hz / Clip.SampleRate);
    }

    /// <summary>Adds a frame of sound to the reverb, and returns the echoes of earlier frames.</summary>
    public (float Left, float Right) Process(float left, float right)
    {
        Span<float> echoes = stackalloc float[LineCount];
        float sum = 0;
        for (int i = 0; i < LineCount; i++)
        {
            float echo = lines[i][frame % lengths[i]];
            filteredEchoes[i] = echo + (filteredEchoes[i] - echo) * damping;
            echoes[i] = filteredEchoes[i] * gains[i];
            sum += echoes[i];
        }

        // each line gets a mix of all lines. With eight lines, subtracting a quarter of their sum from each keeps the
        // total energy the same
        for (int i = 0; i < LineCount; i++)
        {
            float input = i % 2 == 0 ? left : right;
            lines[i][frame % lengths[i]] = input + echoes[i] - sum / 4;
        }
        frame++;

        float leftEcho = echoes[0] - echoes[2] + echoes[4] - echoes[6];
        float rightEcho = echoes[1] - echoes[3] + echoes[5] - echoes[7];
        return (leftEcho, rightEcho);
    }
}
