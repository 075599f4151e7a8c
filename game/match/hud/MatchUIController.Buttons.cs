namespace Vantrel.Game;

public sealed partial class MatchUIController
{
    /// <summary>Speed, pause and sound answer from now on.</summary>
    public void addButtonListeners()
    {
        view.Buttons.TimeScale.Pressed = () => setSpeed(3 - speed.match_speed);
        view.Buttons.PauseButton.Pressed = () =>
        {
            speed.Paused = !speed.Paused;
            view.Buttons.PauseButton.Icon = speed.Paused ? Icon.Play : Icon.Pause;
        };
        view.Buttons.MuteButton.Pressed = () =>
        {
            game.muted = !game.muted;
            ShowMuted();
        };
        ShowMuted();
    }

    /// <param name="match_speed">1 or 2.</param>
    public void setSpeed(float match_speed)
    {
        speed.match_speed = match_speed;
        view.Buttons.TimeScale.Icon = match_speed == 1 ? Icon.Numeric1BoxOutline : Icon.Numeric2BoxOutline;
    }

    void ShowMuted() => view.Buttons.MuteButton.Icon = game.muted ? Icon.VolumeOff : Icon.VolumeHigh;
}
