namespace Vantrel.Game;

/// <summary>
/// A note on what the manager may have overlooked in a step of the line-up. It takes up space even if it is empty, so
/// that nothing moves under the manager's finger.
/// </summary>
public sealed class StepAdvice : Label
{
    public StepAdvice()
        : base("", TextStyles.SmallNote.WithColor(Palette.Gold)) => Align = .5f;
}
