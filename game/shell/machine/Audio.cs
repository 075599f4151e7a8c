namespace Vantrel.Game;

/// <summary>What is heard under all pages, and how loud the manager wants it.</summary>
public sealed class Audio(GameManager game)
{
    Routine? excitement;

    public Sound Sound => game.Device.Sound;

    const string MusicVolumeKey = "bg_music_volumn", ClickSoundKey = "click_sound_enabled", BeforeMute = "_before_mute";
    const float UsualMusicVolume = .15f;

    public float MusicVolume
    {
        get => game.Preferences.GetFloat(MusicVolumeKey, UsualMusicVolume);
        set
        {
            game.Preferences.SetFloat(MusicVolumeKey, value);
            Sound.Music.Volume = value;
        }
    }

    public bool ClickSoundEnabled
    {
        get => game.Preferences.GetInt(ClickSoundKey, 1) == 1;
        set
        {
            game.Preferences.SetInt(ClickSoundKey, value ? 1 : 0);
            Sound.Ambience.Volume = value ? 1 : 0;
        }
    }

    /// <summary>No music and no clicks. Afterwards both are as they were.</summary>
    public bool Muted
    {
        get => MusicVolume == 0 && !ClickSoundEnabled;
        set
        {
            if (value == Muted) return;
            if (value)
            {
                game.Preferences.SetFloat(MusicVolumeKey + BeforeMute, MusicVolume);
                game.Preferences.SetInt(ClickSoundKey + BeforeMute, ClickSoundEnabled ? 1 : 0);
            }
            MusicVolume = value ? 0 : game.Preferences.GetFloat(MusicVolumeKey + BeforeMute, UsualMusicVolume);
            ClickSoundEnabled = !value && game.Preferences.GetInt(ClickSoundKey + BeforeMute, 1) == 1;
        }
    }

    /// <summary>Plays the music of the page that the manager is on, or none.</summary>
    public void RunBgMusic(bool enable)
    {
        Sound.Music.Volume = MusicVolume;
        if (enable) Sound.Music.Play(game.Page is { HasOwnMusic: true } ? Sounds.MatchMusic : Sounds.PagesMusic);
        else Sound.Music.Stop();
    }

    /// <summary>A match has music of its own, and a crowd.</summary>
    public void RunMatchSound()
    {
        (Sound.Music.Volume, Sound.Ambience.Volume) = (MusicVolume, ClickSoundEnabled ? 1 : 0);
        Sound.Music.Play(Sounds.MatchMusic);
        Sound.Ambience.Play(Sounds.Crowd);
        Sound.Prepare(Sounds.OfMatches);
    }

    public void PlayButtonClick() => PlayOneShot(Sounds.Click);

    /// <summary>Plays a sound of the pages, if the manager wants to hear any.</summary>
    public void PlayOneShot(string clip)
    {
        if (ClickSoundEnabled) Sound.Play(clip);
    }

    /// <summary>The same, and until the excitement is over there is no music.</summary>
    public void PlayAlone(string clip)
    {
        const double Excitement = 6;
        PlayOneShot(clip);
        if (!ClickSoundEnabled) return;
        Sound.Music.Volume = 0;
        excitement?.Stop();
        excitement = game.Run(async () =>
        {
            await game.Screen!.Time.RealSeconds(Excitement);
            Sound.Music.Volume = MusicVolume;
        });
    }
}
