namespace Vantrel.Game;

/// <summary>Counts down to the start of a match. Pressing it shows the start time.</summary>
public sealed class MatchCountdown : PressableArea
{
    public MatchCountdown(SKColor text, SKColor icon)
    {
        Timer = new(TextStyles.SmallFigure.WithColor(text).FixedDigits);
        Name = nameof(MatchCountdown);
        TouchMargin = Space.Small;
        Add(new Row { Gap = Space.Tiny, Children = [new IconView(Icon.ClockOutline, icon, 24), Timer] });
        Tip = () =>
            new Hint($"Starts at {Format.TimeAndDate(GameManager.FindFor(this)!.Clock.UnixSeconds + Timer.TimeLeft)}.");
    }

    public CountdownTimer Timer { get; }
}
