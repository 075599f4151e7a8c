namespace Vantrel.Stage;

/// <summary>Adds up all that plays. It knows no device: it fills whatever buffer it is handed.</summary>
sealed class Mixer
{
    const int MostVoices = 32, Stretch = Clip.Rate / 100;

    readonly List<Voice> voices = [];
    float master = 1;

    public bool Muted { get; set; }
    public bool Paused { get; set; }

    /// <summary>True while nothing is to be heard.</summary>
    public bool Idle
    {
        get { lock (voices) return Paused || Muted || voices.TrueForAll(voice => voice.Idle); }
    }

    public void Play(Lazy<Task<Clip>> sound, Func<float> volume)
    {
        lock (voices)
        {
            // asked for twice in one moment, it would only be too loud
            if (voices.Exists(voice => voice.Starts(sound))) return;
            if (voices.Count >= MostVoices) voices.Remove(voices.Find(voice => !voice.Loops)!);
            voices.Add(new(sound, volume, loops: false));
        }
    }

    public Voice Loop(Lazy<Task<Clip>> sound, Func<float> volume)
    {
        var voice = new Voice(sound, volume, loops: true);
        lock (voices) voices.Add(voice);
        return voice;
    }

    public void End(Voice loop)
    {
        lock (voices)
            if (loop.Silent) voices.Remove(loop);
            else loop.Leaving = true;
    }

    /// <summary>Forgets the sounds that couldn't be heard in time.</summary>
    public void DropEffects()
    {
        lock (voices) voices.RemoveAll(voice => !voice.Loops);
    }

    /// <summary>Fills the buffer with what is next; false when that is silence.</summary>
    public bool Mix(Span<float> output)
    {
        output.Clear();
        bool heard = false;
        lock (voices)
            for (var rest = output; rest.Length > 0 && !(Paused && master == 0); )
            {
                var stretch = rest[..Math.Min(rest.Length, Stretch * 2)];
                master = Paused || Muted ? 0 : 1;
                foreach (var voice in voices) heard |= voice.AddTo(stretch, master);
                voices.RemoveAll(voice => voice.Ended);
                rest = rest[stretch.Length..];
            }
        if (heard)
            foreach (ref float sample in output) sample = Limited(sample / short.MaxValue);
        return heard;
    }

    // loud moments are rounded off, not cut
    static float Limited(float sample)
    {
        const float Knee = 0.7f;
        float over = Math.Abs(sample) - Knee;
        return over <= 0 ? sample : MathF.CopySign(Knee + (1 - Knee) * MathF.Tanh(over / (1 - Knee)), sample);
    }
}
