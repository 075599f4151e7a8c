namespace Vantrel.Stage;

/// <summary>
/// One playing of a sound, silent until the sound is made. One that loops fades in, goes on without a gap, and fades
/// out when it is to leave.
/// </summary>
sealed class Voice(Lazy<Task<Clip>> sound, Func<float> volume, bool loops)
{
    const float FadeFrames = 1.5f * Clip.Rate;

    int at;
    float fade = loops ? 0 : 1;
    float? gain = loops ? 0 : null;
    bool played;

    public bool Loops => loops;
    public bool Leaving { get; set; }
    public bool Ended => played || Leaving && Silent;

    /// <summary>True for a loop that isn't heard at the moment.</summary>
    public bool Silent => loops && gain == 0;

    /// <summary>True for a loop that won't be heard either, as long as its volume stays.</summary>
    public bool Idle => loops && volume() == 0;

    public bool Starts(Lazy<Task<Clip>> other) => sound == other && at == 0;

    /// <summary>Adds the next stretch, its volume moving in a straight line; false when it is silent.</summary>
    public bool AddTo(Span<float> output, float master)
    {
        if (Silent && (Idle || master == 0) || !sound.Value.IsCompletedSuccessfully) return false;
        var clip = sound.Value.Result;
        int frames = output.Length / 2;
        if (loops) fade = Math.Clamp(fade + (Leaving ? -frames : frames) / FadeFrames, 0, 1);
        // the curve keeps two tracks that change over as loud as one
        float to = master * volume() * fade * (2 - fade), from = gain ?? to, step = (to - from) / frames;
        bool heard = from != 0 || to != 0;
        gain = to;

        while (output.Length > 0 && !played)
        {
            var part = clip.Samples.AsSpan(at * 2, Math.Min(output.Length, (clip.Frames - at) * 2));
            for (int i = 0; i < part.Length; i += 2, from += step)
            {
                output[i] += part[i] * from;
                output[i + 1] += part[i + 1] * from;
            }
            output = output[part.Length..];
            at = (at + part.Length / 2) % clip.Frames;
            played = at == 0 && !loops;
        }
        return heard;
    }
}
