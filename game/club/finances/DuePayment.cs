namespace Vantrel.Game;

/// <summary>
/// A payment that is still due. Pressing it opens a related page, such as that of the player who was bought.
/// </summary>
public sealed class DuePayment : PressableArea
{
    public DuePayment(FuturePayment statement)
    {
        bool isExpense = statement.Amount < 0;
        string amount = (isExpense ? "−" : "+") + Format.Number(Math.Abs(statement.Amount));
        Add(
            new Row
            {
                Height = 58,
                Gap = Space.Medium,
                Children =
                [
                    new IconBadge(Icon.AccountCash, isExpense ? Palette.Red : Palette.Green, 42),
                    new Column
                    {
                        Grow = 1,
                        Gap = 0,
                        Children =
                        [
                            new Label(statement.Prefix + statement.PlayerName, TextStyles.SmallName),
                            new Label(
                                (isExpense ? "due " : "by ") + Format.TimeAndDate(statement.DueAt),
                                TextStyles.SmallNote
                            ),
                        ],
                    },
                    new Label(
                        amount,
                        TextStyles.SmallFigure.WithColor(isExpense ? Palette.Red.Lighten(.3f) : Palette.Lime)
                    ),
                    new IconView(Icon.ChevronRight, Palette.Muted, 30),
                ],
            }
        );
    }
}
