/*
 * Builds its whole row in the constructor from one FuturePayment, whose sign decides the wording,
 * badge and colours; what a press does is left to the code that creates it.
 */
namespace Vantrel.Game;

/// <summary>
/// A payment that is still due. Pressing it opens a related page, such as that of the player who was bought.
/// </summary>
public sealed class DuePayment : PressableArea
{
    public DuePayment(FuturePayment payment)
    {
        // An amount of 0 counts as income and gets a plus sign.
        bool isExpense = payment.Amount < 0;
        string sign = isExpense ? "−" : "+";
        // The sign is written separately, so the number is formatted without its own. An amount of
        // -1500 is a minus sign followed by the formatted 1500.
        string amount = sign + Format.Number(Math.Abs(payment.Amount));
        string deadline = (isExpense ? "due " : "by ") + Format.TimeAndDate(payment.DueAt);
        var amountColor = isExpense ? Palette.Red.Lighten(.3f) : Palette.Lime;

        var badge = new IconBadge(Icon.AccountCash, isExpense ? Palette.Red : Palette.Green, 42);
        var texts = new Column
        {
            Grow = 1,
            Gap = 0,
            Children =
            [
                new Label(payment.Prefix + payment.PlayerName, TextStyles.SmallName),
                new Label(deadline, TextStyles.SmallNote),
            ],
        };
        var amountLabel = new Label(amount, TextStyles.SmallFigure.WithColor(amountColor));
        var chevron = new IconView(Icon.ChevronRight, Palette.Muted, 30);
        Add(
            new Row
            {
                Height = 58,
                Gap = Space.Medium,
                Children = [badge, texts, amountLabel, chevron],
            }
        );
    }
}
