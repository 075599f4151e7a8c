namespace Vantrel.Game;

/// <summary>In the corners of the ground: out of the match, its sound, its speed, and a pause.</summary>
public sealed class MatchButtons : Node
{
    public readonly IconButton ExitButton = Corner(Icon.ExitToApp, 0, 0), MuteButton = Corner(Icon.VolumeHigh, 1, 0),
        TimeScale = Corner(Icon.Numeric1BoxOutline, 0, 1), PauseButton = Corner(Icon.Pause, 1, 1);

    public MatchButtons()
    {
        (ExitButton.Name, MuteButton.Name, TimeScale.Name, PauseButton.Name) = (nameof(ExitButton), nameof(MuteButton), nameof(TimeScale), nameof(PauseButton));
        Children = [ExitButton, MuteButton, TimeScale, PauseButton];
    }

    static IconButton Corner(Icon icon, float x, float y) =>
        new(icon, 64) { Anchor = new(x, y), Shift = new(Space.Small * (1 - 2 * x), Space.Small * (1 - 2 * y)) };
}
