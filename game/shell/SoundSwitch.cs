namespace Vantrel.Game;

static class SoundSwitch
{
    /// <summary>Makes the button show whether there is sound, and switch it.</summary>
    /// <param name="track">Notes that it was pressed.</param>
    public static void SwitchesSound(this IconButton button, GameManager game, Action track)
    {
        Show();
        button.Pressed = () =>
        {
            track();
            game.muted = !game.muted;
            Show();
        };

        void Show() => button.Icon = game.muted ? Icon.VolumeOff : Icon.VolumeHigh;
    }
}
