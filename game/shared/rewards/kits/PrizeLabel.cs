/*
 * Writes a prize's amount in large shiny text with two smaller lines below; each call of ShowPrize
 * replaces the previous prize.
 */
namespace Vantrel.Game;

/// <summary>The amount, the name and the use of a prize, written below its card.</summary>
sealed class PrizeLabel : Column
{
    public PrizeLabel()
    {
        Gap = 2;
        IgnoresInput = true;
    }

    public void ShowPrize(Prize prize)
    {
        DestroyChildren();
        // Makes the label visible again if it has been faded out since the last prize.
        Alpha = 1;
        var shine = Fill.Vertical(SKColors.White, prize.Frame.Shine, prize.Frame.Light);
        var amount = Add(
            new ShinyText(prize.Amount, TextStyles.Huge.WithSize(92), shine, prize.Frame.Deep.Darken(.45f))
            {
                Height = 92,
            }
        );
        // The amount starts at 1.7 times its size and shrinks into place.
        amount.Scale = 1.7f;
        amount.ScaleTo(1, .35f, Ease.Back);
        AddLine(prize.Name, TextStyles.Title);
        AddLine(prize.Note, TextStyles.Body);
    }

    void AddLine(string text, TextStyle style)
    {
        var line = Add(
            new Label(text, style)
            {
                Align = .5f,
                Shadow = true,
                Alpha = 0,
            }
        );
        // The line was added transparent, and the delay lets the amount appear first.
        line.FadeTo(1, .25f, delay: .15f);
    }
}
