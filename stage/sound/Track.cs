namespace Vantrel.Stage;

/// <summary>What plays on and on under everything else, such as music. A change fades over.</summary>
public sealed class Track
{
    readonly Sound sound;
    Voice? voice;

    internal Track(Sound sound) => this.sound = sound;

    /// <summary>The name of what plays; null when nothing does.</summary>
    public string? Playing { get; private set; }

    public float Volume
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, 1);
            sound.Wake();
        }
    } = 1;

    /// <summary>Goes over to the sound of that name; one that plays already goes on.</summary>
    public void Play(string name)
    {
        if (name.Equals(Playing, StringComparison.OrdinalIgnoreCase)) return;
        var next = sound.Loop(name, () => Volume);
        Stop();
        (voice, Playing) = (next, name);
    }

    public void Stop()
    {
        if (voice != null) sound.End(voice);
        (voice, Playing) = (null, null);
    }
}
