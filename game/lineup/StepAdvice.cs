namespace Vantrel.Game;

/// <summary>What the manager may have overlooked in a step of the line-up. It keeps its line: nothing moves under his finger when it comes or goes.</summary>
public sealed class StepAdvice : Label
{
    public StepAdvice() : base("", Letter.SmallNote.In(Palette.Gold)) => Align = .5f;
}
