namespace Vantrel.Game;

/// <summary>A payment that is still due. Pressing it leads to the page that it belongs to.</summary>
public sealed class DuePayment : PressableArea
{
    public DuePayment(ActiveFinancialStatement statement)
    {
        bool spent = statement.Amount < 0;
        string amount = (spent ? "−" : "+") + Format.Number(Math.Abs(statement.Amount));
        Add(new Row
        {
            Height = 58, Gap = Space.Medium,
            Children =
            [
                new IconBadge(Icon.AccountCash, spent ? Palette.Red : Palette.Green, 42),
                new Column
                {
                    Grow = 1, Gap = 0,
                    Children =
                    [
                        new Label(statement.Prefix + statement.PlayerName, TextStyles.SmallName),
                        new Label((spent ? "due " : "by ") + Format.TimeAndDate(statement.EndsAt), TextStyles.SmallNote),
                    ],
                },
                new Label(amount, TextStyles.SmallFigure.In(spent ? Palette.Red.Lighter(.3f) : Palette.Lime)),
                new IconView(Icon.ChevronRight, Palette.Muted, 30),
            ],
        });
    }
}
