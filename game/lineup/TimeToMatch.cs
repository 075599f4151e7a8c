namespace Vantrel.Game;

/// <summary>The time left until a match begins. Pressing it shows the time of day at which that is.</summary>
public sealed class TimeToMatch : Touchable
{
    public TimeToMatch(SKColor text, SKColor icon)
    {
        Left = new(Letter.SmallFigure.In(text).Counting);
        (Name, TouchReach) = (nameof(TimeToMatch), Space.Small);
        Add(new Row { Gap = Space.Tiny, Children = [new Symbol(Icon.ClockOutline, icon, 24), Left] });
        Tip = () => new Hint($"It begins at {Format.Moment(GameManager.Of(this)!.Clock.UnixSeconds + Left.TimeLeft)}.");
    }

    public CountdownTimer Left { get; }
}
