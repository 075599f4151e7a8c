/*
 * Fills a scrolling popup with the manager's payments. The list goes to the rows, which pass each
 * entry and its number to a LogRow, and an empty list leaves a notice instead.
 */
namespace Vantrel.Game;

/// <summary>Lists the Glintcoins that the manager has earned and spent.</summary>
public sealed class GlintcoinLogView() : LoadedPopup("Your Glintcoins")
{
    readonly Rows<LogRow> rows = new()
    {
        WhenEmpty = new EmptyList("You haven't earned or spent any Glintcoins recently.", sign: Icon.DiamondStone),
    };

    public void Show(List<GlintcoinPayment> log) => rows.Show(log, (row, entry, number) => row.Show(entry, number));

    protected override Node BuildContents() => new ScrollView { Child = rows };

    sealed class LogRow : ListRow
    {
        readonly Label activity = new("", TextStyles.SmallName);
        readonly Label date = new("", TextStyles.Note);
        readonly Amount amount = new(Currency.Glintcoins, "", TextStyles.Figure);
        readonly IconView directionIcon = new(Icon.ArrowDownBold, Palette.Lime, 30);

        public LogRow()
        {
            Height = 88;
            Gap = Space.Medium;
            var description = new Column
            {
                Grow = 1,
                Gap = 2,
                Children = [activity, date],
            };
            Children = [directionIcon, description, amount];
        }

        public void Show(GlintcoinPayment entry, int number)
        {
            activity.Text = entry.Description;
            date.Text = entry.DateText;
            amount.Text = entry.AmountText;
            IsEven = number % 2 == 0;
            // The direction is read from the display text, which may start with a hyphen or a
            // typographic minus. Text such as "50" or "+50" counts as income.
            bool isExpense = entry.AmountText.StartsWith('-') || entry.AmountText.StartsWith('−');
            if (isExpense)
            {
                // Both branches set the icon as well as the colour, so a row that is shown again
                // with another entry keeps nothing of the earlier one.
                directionIcon.Icon = Icon.ArrowTopRight;
                directionIcon.Color = Palette.Muted;
            }
            else
            {
                directionIcon.Icon = Icon.ArrowBottomLeft;
                directionIcon.Color = Palette.Lime;
            }
        }
    }
}
