namespace Vantrel.Game;

/// <summary>Points that an alliance has won or lost.</summary>
public sealed class PointsLogRow : ListRow
{
    public const float High = 78;

    readonly Label points = new("", Letter.Figure) { Width = 96, Align = 1 }, text = new("", Letter.SmallName), time = new("", Letter.SmallNote);

    public PointsLogRow() => (Height, Gap, Children) = (High, Space.Medium, [new Column { Grow = 1, Gap = 2, Children = [text, time] }, points]);

    public void Show(PointsLog log, bool even)
    {
        Even = even;
        points.Text = log.Points == 0 ? "" : log.GetPointsString();
        points.Style = Letter.Figure.In(log.Points < 0 ? Palette.Red.Lighter(.2f) : Palette.Lime);
        (text.Text, time.Text) = (log.Description, log.ActivityTimeString);
    }
}
