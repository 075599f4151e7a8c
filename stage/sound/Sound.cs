namespace Vantrel.Stage;

/// <summary>
/// All that is heard. Sounds are made by code when they are first wanted, on other threads, and kept. Their names
/// are the same in any letter case. A missing sound device is no error: nothing is heard.
/// </summary>
public sealed class Sound : IDisposable
{
    // no more, so that the frames keep their processors
    readonly TaskFactory workshop = new(new ConcurrentExclusiveSchedulerPair(TaskScheduler.Default, maxConcurrencyLevel: 2).ConcurrentScheduler);

    readonly Dictionary<string, Lazy<Task<Clip>>> sounds;
    readonly Mixer mixer = new();
    readonly Speaker? speaker;

    /// <param name="makers">How each sound is made, by its name.</param>
    /// <param name="audible">False for tests: the device is left alone, and what was played can be read.</param>
    public Sound(IReadOnlyDictionary<string, Func<Clip>> makers, bool audible = true)
    {
        sounds = makers.ToDictionary(
            pair => pair.Key, pair => new Lazy<Task<Clip>>(() => workshop.StartNew(pair.Value)), StringComparer.OrdinalIgnoreCase);
        speaker = audible ? new(mixer) : null;
        (Music, Ambience) = (new(this), new(this));
    }

    public Track Music { get; }
    public Track Ambience { get; }

    /// <summary>The volume of all single sounds.</summary>
    public float Volume { get; set; } = 1;

    public bool Muted
    {
        get => mixer.Muted;
        set
        {
            mixer.Muted = value;
            Wake();
        }
    }

    /// <summary>While it is paused all that plays stands still, and goes on afterwards.</summary>
    public bool Paused
    {
        get => mixer.Paused;
        set
        {
            mixer.Paused = value;
            Wake();
        }
    }

    /// <summary>The names of the single sounds that were asked for, when there is no device to hear them on.</summary>
    public List<string> Played { get; } = [];

    /// <summary>Has sounds made before they are wanted.</summary>
    public void Prepare(params ReadOnlySpan<string> names)
    {
        if (speaker != null)
            foreach (var name in names) _ = Find(name).Value;
    }

    /// <summary>Plays a sound once, over whatever else plays.</summary>
    public void Play(string name, float volume = 1)
    {
        var sound = Find(name);
        if (speaker == null) Played.Add(name);
        else if (!Muted && !Paused && Volume * volume > 0)
        {
            mixer.Play(sound, () => Volume * volume);
            speaker.Wake();
        }
    }

    public void Dispose() => speaker?.Dispose();

    internal Voice Loop(string name, Func<float> volume)
    {
        var voice = mixer.Loop(Find(name), volume);
        Wake();
        return voice;
    }

    internal void End(Voice loop) => mixer.End(loop);

    internal void Wake()
    {
        if (!mixer.Idle) speaker?.Wake();
    }

    Lazy<Task<Clip>> Find(string name) =>
        sounds.TryGetValue(name, out var sound) ? sound : throw new KeyNotFoundException($"There is no sound called {name}");
}
