namespace Vantrel.Game;

/// <summary>Plays the music and sounds of all pages, at the volume that the manager has set.</summary>
public sealed class Audio(GameManager game)
{
    const string MusicVolumeKey = "bg_music_volumn";
    const string ClickSoundKey = "click_sound_enabled";
    const string BeforeMute = "_before_mute";
    const float DefaultMusicVolume = .15f;

    Routine? musicPause;

    public SoundPlayer Sound => game.Device.Sound;

    public float MusicVolume
    {
        get => game.Preferences.GetFloat(MusicVolumeKey, DefaultMusicVolume);
        set
        {
            game.Preferences.SetFloat(MusicVolumeKey, value);
            Sound.Music.Volume = value;
        }
    }

    public bool AreSoundsEnabled
    {
        get => game.Preferences.GetInt(ClickSoundKey, 1) == 1;
        set
        {
            game.Preferences.SetInt(ClickSoundKey, value ? 1 : 0);
            Sound.Ambience.Volume = value ? 1 : 0;
        }
    }

    /// <summary>
    /// Whether both music and sounds are off. Turning them on again restores their previous settings.
    /// </summary>
    public bool IsMuted
    {
        get => MusicVolume == 0 && !AreSoundsEnabled;
        set
        {
            if (value == IsMuted)
                return;
            if (value)
            {
                game.Preferences.SetFloat(MusicVolumeKey + BeforeMute, MusicVolume);
                game.Preferences.SetInt(ClickSoundKey + BeforeMute, AreSoundsEnabled ? 1 : 0);
                MusicVolume = 0;
                AreSoundsEnabled = false;
            }
            else
            {
                MusicVolume = game.Preferences.GetFloat(MusicVolumeKey + BeforeMute, DefaultMusicVolume);
                AreSoundsEnabled = game.Preferences.GetInt(ClickSoundKey + BeforeMute, 1) == 1;
            }
        }
    }

    /// <summary>Plays the music of the current page, or stops the music.</summary>
    public void EnableMusic(bool enable)
    {
        Sound.Music.Volume = MusicVolume;
        if (enable)
            Sound.Music.Play(game.Page is { HasOwnMusic: true } ? Sounds.MatchMusic : Sounds.PagesMusic);
        else
            Sound.Music.Stop();
    }

    /// <summary>Plays the music of matches, and the noise of the crowd.</summary>
    public void PlayMatchSounds()
    {
        Sound.Music.Volume = MusicVolume;
        Sound.Ambience.Volume = AreSoundsEnabled ? 1 : 0;
        Sound.Music.Play(Sounds.MatchMusic);
        Sound.Ambience.Play(Sounds.Crowd);
        Sound.Prepare(Sounds.MatchSounds);
    }

    public void PlayButtonClick() => PlayOneShot(Sounds.Click);

    /// <summary>Plays a sound, unless the manager has turned sounds off.</summary>
    public void PlayOneShot(string clip)
    {
        if (AreSoundsEnabled)
            Sound.Play(clip);
    }

    /// <summary>Like <see cref="PlayOneShot"/>, but also silences the music for a few seconds.</summary>
    public void PlayWithoutMusic(string clip)
    {
        const double SilentSeconds = 6;
        PlayOneShot(clip);
        if (!AreSoundsEnabled)
            return;
        Sound.Music.Volume = 0;
        musicPause?.Stop();
        musicPause = game.Run(async () =>
        {
            await game.Screen!.Time.RealSeconds(SilentSeconds);
            Sound.Music.Volume = MusicVolume;
        });
    }
}
