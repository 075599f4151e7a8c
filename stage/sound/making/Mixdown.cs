namespace Vantrel.Stage;

/// <summary>
/// The place where waves are put together into a clip. In one that loops, whatever rings on past the end is heard
/// at the start.
/// </summary>
public sealed class Mixdown(double seconds, bool loops = false)
{
    readonly float[] left = new float[Wave.Frames(seconds)], right = new float[Wave.Frames(seconds)];

    /// <param name="side">From -1, left, to 1, right.</param>
    public Mixdown Add(Wave wave, double at = 0, double gain = 1, double side = 0)
    {
        double angle = (side + 1) * Math.PI / 4;
        float toLeft = (float)(gain * Math.Cos(angle)), toRight = (float)(gain * Math.Sin(angle));
        int start = Wave.Frames(at);
        for (int i = 0; i < wave.Samples.Length; i++)
        {
            int frame = start + i;
            if (frame >= left.Length)
                if (loops) frame %= left.Length;
                else break;
            left[frame] += wave.Samples[i] * toLeft;
            right[frame] += wave.Samples[i] * toRight;
        }
        return this;
    }

    /// <summary>Lets everything so far sound in a room.</summary>
    public Mixdown InRoom(double seconds, double echo, double hz = 4000)
    {
        var room = new Room(seconds, hz);
        // a loop's echo is that of the round before
        if (loops)
            for (int i = Math.Max(0, left.Length - Wave.Frames(seconds)); i < left.Length; i++) room.Next(left[i], right[i]);
        for (int i = 0; i < left.Length; i++)
        {
            var (l, r) = room.Next(left[i], right[i]);
            left[i] += l * (float)echo;
            right[i] += r * (float)echo;
        }
        return this;
    }

    /// <param name="peak">How far the loudest moment reaches; 1 is the end of the scale.</param>
    public Clip Finish(double peak)
    {
        float most = Math.Max(Largest(left), Largest(right)), scale = (float)(peak * short.MaxValue / most);
        int fade = loops ? 0 : Wave.Frames(0.03);
        var samples = new short[left.Length * 2];
        for (int i = 0; i < left.Length; i++)
        {
            float gain = scale * Math.Min(1, (left.Length - i) / (fade + 1f));
            samples[i * 2] = (short)MathF.Round(left[i] * gain);
            samples[i * 2 + 1] = (short)MathF.Round(right[i] * gain);
        }
        return new(samples);
    }

    static float Largest(float[] channel) => Math.Max(channel.Max(), -channel.Min());
}
