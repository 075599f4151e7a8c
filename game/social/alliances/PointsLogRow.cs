/*
 * Shows one entry of the points log in a row whose labels are created once. Show sets every text
 * and the colour of the points again, so a row can be reused without traces of its former entry.
 */
namespace Vantrel.Game;

/// <summary>An event, and the points that the alliance gained or lost through it.</summary>
public sealed class PointsLogRow : ListRow
{
    public const float RowHeight = 78;

    readonly Label points = new("", TextStyles.Figure) { Width = 96, Align = 1 };
    readonly Label text = new("", TextStyles.SmallName);
    readonly Label time = new("", TextStyles.SmallNote);

    public PointsLogRow()
    {
        Height = RowHeight;
        Gap = Space.Medium;
        Children =
        [
            new Column
            {
                Grow = 1,
                Gap = 2,
                Children = [text, time],
            },
            points,
        ];
    }

    public void Show(PointsLogEntry log, bool even)
    {
        IsEven = even;
        // An event without points leaves this label blank, but its fixed width remains, so the
        // texts of all rows keep the same width.
        points.Text = log.Points == 0 ? "" : Format.WithMinus(log.GetPointsString());
        points.Style = TextStyles.Figure.WithColor(log.Points < 0 ? Palette.Red.Lighten(.2f) : Palette.Lime);
        text.Text = log.Description;
        time.Text = log.DateText;
    }
}
