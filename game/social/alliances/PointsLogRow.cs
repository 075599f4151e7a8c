namespace Vantrel.Game;

/// <summary>An event, and the points that the alliance gained or lost through it.</summary>
public sealed class PointsLogRow : ListRow
{
    public const float RowHeight = 78;

    readonly Label points = new("", TextStyles.Figure) { Width = 96, Align = 1 }, text = new("", TextStyles.SmallName), time = new("", TextStyles.SmallNote);

    public PointsLogRow() => (Height, Gap, Children) = (RowHeight, Space.Medium, [new Column { Grow = 1, Gap = 2, Children = [text, time] }, points]);

    public void Show(PointsLogEntry log, bool even)
    {
        IsEven = even;
        points.Text = log.Points == 0 ? "" : log.GetPointsString();
        points.Style = TextStyles.Figure.In(log.Points < 0 ? Palette.Red.Lighter(.2f) : Palette.Lime);
        (text.Text, time.Text) = (log.Description, log.DateText);
    }
}
