namespace Vantrel.Game;

static class SoundSwitch
{
    /// <summary>Makes the button show whether there is sound, and switch it.</summary>
    public static void SwitchesSound(this IconButton button, GameManager game)
    {
        Show();
        button.Pressed = () =>
        {
            game.firebaseTracker("SIGNUP_MUTE_CLICKED");
            game.muted = !game.muted;
            Show();
        };

        void Show() => button.Icon = game.muted ? Icon.VolumeOff : Icon.VolumeHigh;
    }
}
