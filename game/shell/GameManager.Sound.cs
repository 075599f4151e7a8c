namespace Vantrel.Game;

/// <summary>What is heard under all pages, and how loud the manager wants it.</summary>
public sealed partial class GameManager
{
    const string MusicVolume = "bg_music_volumn", VolumeBeforeMute = "bg_music_volumn_before_mute", ClickSound = "click_sound_enabled";
    const float UsualMusicVolume = .15f;

    public float music_volume
    {
        get => preferences.getFloat(MusicVolume, UsualMusicVolume);
        set
        {
            preferences.setFloat(MusicVolume, value);
            sound.Music.Volume = value;
        }
    }

    public bool click_sound_enabled
    {
        get => preferences.getInt(ClickSound, 1) == 1;
        set
        {
            preferences.setInt(ClickSound, value ? 1 : 0);
            sound.Ambience.Volume = value ? 1 : 0;
        }
    }

    /// <summary>No music and no clicks. Afterwards the music is as loud as it was.</summary>
    public bool muted
    {
        get => music_volume == 0;
        set
        {
            if (value == muted) return;
            if (value) preferences.setFloat(VolumeBeforeMute, music_volume);
            music_volume = value ? 0 : preferences.getFloat(VolumeBeforeMute, UsualMusicVolume);
            click_sound_enabled = !value;
        }
    }

    public void runBGMusic(bool enable)
    {
        sound.Music.Volume = music_volume;
        if (enable) sound.Music.Play(Sounds.PagesMusic);
        else sound.Music.Stop();
    }

    /// <summary>A match has music of its own, and a crowd.</summary>
    public void runMatchSound()
    {
        sound.Prepare(
            Sounds.BatSoft, Sounds.BatHit, Sounds.BatHard, Sounds.BallTip, Sounds.Stumps, Sounds.BowlerWhoosh,
            Sounds.CheerForFour, Sounds.CheerForSix, Sounds.CheerForWicket, Sounds.Groan);
        (sound.Music.Volume, sound.Ambience.Volume) = (music_volume, click_sound_enabled ? 1 : 0);
        sound.Music.Play(Sounds.MatchMusic);
        sound.Ambience.Play(Sounds.Crowd);
    }

    public void playButtonClick() => playOneShot(Sounds.Click);

    /// <summary>Plays a sound of the pages, if the manager wants to hear any.</summary>
    public void playOneShot(string clip)
    {
        if (click_sound_enabled) sound.Play(clip);
    }
}
