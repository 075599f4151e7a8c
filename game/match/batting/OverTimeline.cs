namespace Vantrel.Game;

/// <summary>Shows the overs of a chase as a line, with a mark at each over in which the manager bats.</summary>
public sealed class OverTimeline : Node
{
    const int Overs = 20;
    const float MarkSize = 52;
    const float LabelHeight = 26;

    readonly Dictionary<int, string> turns = [];

    public OverTimeline()
    {
        IsCached = true;
        Bleed = Space.Shadow;
        Height = 96;
    }

    /// <summary>The number of overs that have been bowled, including the fraction of the current one.</summary>
    public float OversBowled
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                Invalidate();
            }
        }
    }

    /// <summary>Marks an over in which the manager bats.</summary>
    /// <param name="over">Counted from 1.</param>
    /// <param name="result">The result of the over, such as "+12"; empty if it hasn't been bowled yet.</param>
    public void MarkOver(int over, string result = "")
    {
        turns[over] = result;
        Invalidate();
    }

    protected override void Draw(SKCanvas canvas)
    {
        float step = W / Overs;
        float y = (H - LabelHeight) / 2;
        canvas.Box(new SKRect(0, y - 8, W, y + 8), 8, Palette.Night.Opacity(.65f));
        canvas.Box(
            new SKRect(0, y - 8, Math.Max(16, OversBowled * step), y + 8),
            8,
            Fill.Horizontal(Palette.Blue, Palette.Cyan)
        );
        for (int i = 1; i < Overs; i++)
            canvas.Disc(i * step, y, 2.2f, SKColors.White.Opacity(.35f));
        int next = turns
            .Where(turn => turn.Value == "" && turn.Key > OversBowled)
            .Select(turn => turn.Key)
            .DefaultIfEmpty()
            .Min();
        foreach (var (over, result) in turns)
        {
            float x = Math.Clamp((over - .5f) * step, MarkSize / 2, W - MarkSize / 2);
            bool isNext = over == next;
            var ground =
                isNext ? Fill.Vertical(Palette.LimeLight, Palette.LimeDeep)
                : result == "" ? Fill.Vertical(Palette.RaisedTop, Palette.RaisedLow)
                : Fill.Vertical(Palette.GoldLight, Palette.GoldDeep);
            if (isNext)
                canvas.Shadow(Drawing.SquareAround(x, y, MarkSize / 2), MarkSize / 2, Palette.Lime.Opacity(.8f), 22);
            canvas.Disc(x, y, MarkSize / 2 + 3, Palette.PanelLow);
            canvas.Disc(x, y, MarkSize / 2, ground);
            if (result == "")
                canvas.Icon(Icon.Cricket, x, y, 32, isNext ? Palette.Ink : Palette.Muted);
            canvas.Text(
                $"Over {over}",
                x,
                H - LabelHeight / 2,
                TextStyles.Label.Sized(17).In(isNext ? Palette.Lime : Palette.Muted),
                x < W / 8 ? .36f : .5f
            );
            if (result != "")
                canvas.Text(
                    result,
                    x,
                    y,
                    TextStyles.SmallFigure.Sized(result.Length > 2 ? 24 : 28).In(Palette.Ink),
                    .5f
                );
        }
    }
}
