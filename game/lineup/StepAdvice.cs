namespace Vantrel.Game;

/// <summary>What the manager may have overlooked in a step of the line-up.</summary>
public sealed class StepAdvice : Paragraph
{
    public StepAdvice() : base("", Letter.SmallNote.In(Palette.Gold)) => (Align, Active) = (.5f, false);

    /// <param name="advice">Empty: nothing.</param>
    public void Tell(string advice) => (Text, Active) = (advice, advice != "");
}
