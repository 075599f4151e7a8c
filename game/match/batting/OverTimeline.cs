namespace Vantrel.Game;

/// <summary>Shows the overs of a chase as a line, with a mark at each over in which the manager bats.</summary>
public sealed class OverTimeline : Node
{
    const int Overs = 20;
    const float MarkSize = 52;
    const float LabelHeight = 26;

    /// <summary>The result of each over in which the manager bats. Empty for an over that hasn't been bowled.</summary>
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
        DrawLine(canvas);
        int nextOver = FindNextOver();
        foreach (var (over, result) in turns)
            DrawMark(canvas, over, result, isNext: over == nextOver);
    }

    /// <summary>The width of one over.</summary>
    float OverWidth => W / Overs;

    /// <summary>The height at which the line and the marks lie.</summary>
    float LineY => (H - LabelHeight) / 2;

    void DrawLine(SKCanvas canvas)
    {
        const float Radius = 8;
        float y = LineY;
        float bowledWidth = Math.Max(2 * Radius, OversBowled * OverWidth);
        var bowled = Fill.Horizontal(Palette.Blue, Palette.Cyan);
        canvas.Box(new SKRect(0, y - Radius, W, y + Radius), Radius, Palette.Night.Opacity(.65f));
        canvas.Box(new SKRect(0, y - Radius, bowledWidth, y + Radius), Radius, bowled);
        for (int i = 1; i < Overs; i++)
            canvas.Disc(i * OverWidth, y, 2.2f, SKColors.White.Opacity(.35f));
    }

    /// <summary>The next over in which the manager bats, or 0 if there is none.</summary>
    int FindNextOver()
    {
        var nextOvers = turns.Where(turn => turn.Value == "" && turn.Key > OversBowled).Select(turn => turn.Key);
        return nextOvers.DefaultIfEmpty().Min();
    }

    void DrawMark(SKCanvas canvas, int over, string result, bool isNext)
    {
        const float Radius = MarkSize / 2;
        float x = Math.Clamp((over - .5f) * OverWidth, Radius, W - Radius);
        float y = LineY;
        if (isNext)
            canvas.Shadow(Drawing.SquareAround(x, y, Radius), Radius, Palette.Lime.Opacity(.8f), 22);
        canvas.Disc(x, y, Radius + 3, Palette.PanelLow);
        if (isNext)
            canvas.Disc(x, y, Radius, Fill.Vertical(Palette.LimeLight, Palette.LimeDeep));
        else if (result == "")
            canvas.Disc(x, y, Radius, Fill.Vertical(Palette.RaisedTop, Palette.RaisedLow));
        else
            canvas.Disc(x, y, Radius, Fill.Vertical(Palette.GoldLight, Palette.GoldDeep));

        var labelStyle = TextStyles.Label.Sized(17).In(isNext ? Palette.Lime : Palette.Muted);
        // move the label of the first over to the right, so that it isn't cut off
        canvas.Text($"Over {over}", x, H - LabelHeight / 2, labelStyle, x < W / 8 ? .36f : .5f);
        if (result == "")
            canvas.Icon(Icon.Cricket, x, y, 32, isNext ? Palette.Ink : Palette.Muted);
        else
        {
            var resultStyle = TextStyles.SmallFigure.Sized(result.Length > 2 ? 24 : 28).In(Palette.Ink);
            canvas.Text(result, x, y, resultStyle, .5f);
        }
    }
}
