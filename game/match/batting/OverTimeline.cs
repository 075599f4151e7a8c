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

    /// <summary>Draws the line of all overs, with the bowled part in blue and a dot after each over.</summary>
    void DrawLine(SKCanvas canvas)
    {
        const float Radius = 8;
        float bowledWidth = Math.Max(2 * Radius, OversBowled * OverWidth);
        var line = new SKRect(0, LineY - Radius, W, LineY + Radius);
        canvas.DrawBox(line, Radius, Palette.Night.WithOpacity(.65f));
        canvas.DrawBox(line with { Right = bowledWidth }, Radius, Fill.Horizontal(Palette.Blue, Palette.Cyan));
        for (int over = 1; over < Overs; over++)
            canvas.DrawDisc(over * OverWidth, LineY, 2.2f, SKColors.White.WithOpacity(.35f));
    }

    /// <summary>The next over in which the manager bats, or 0 if there is none.</summary>
    int FindNextOver()
    {
        var nextOvers = turns.Where(turn => turn.Value == "" && turn.Key > OversBowled).Select(turn => turn.Key);
        return nextOvers.DefaultIfEmpty().Min();
    }

    /// <summary>
    /// Draws an over's mark: green if the manager bats in it next, golden with the result if it has been bowled, and
    /// grey otherwise.
    /// </summary>
    void DrawMark(SKCanvas canvas, int over, string result, bool isNext)
    {
        const float Radius = MarkSize / 2;
        float x = Math.Clamp((over - .5f) * OverWidth, Radius, W - Radius);
        bool isBowled = result != "";
        if (isNext)
            canvas.DrawShadow(Drawing.SquareAround(x, LineY, Radius), Radius, Palette.Lime.WithOpacity(.8f), blur: 22);
        canvas.DrawDisc(x, LineY, Radius + 3, Palette.PanelLow);
        canvas.DrawDisc(x, LineY, Radius, GetMarkFill(isBowled, isNext));
        if (isBowled)
        {
            var resultStyle = TextStyles.SmallFigure.WithSize(result.Length > 2 ? 24 : 28).WithColor(Palette.Ink);
            canvas.DrawText(result, x, LineY, resultStyle, .5f);
        }
        else
            canvas.DrawIcon(Icon.Cricket, x, LineY, 32, isNext ? Palette.Ink : Palette.Muted);

        var labelStyle = TextStyles.TinyLabel.WithColor(isNext ? Palette.Lime : Palette.Muted);
        // move the label of the first over to the right, so that it isn't cut off
        float align = x < W / 8 ? .36f : .5f;
        canvas.DrawText($"Over {over}", x, H - LabelHeight / 2, labelStyle, align);
    }

    static Fill GetMarkFill(bool isBowled, bool isNext)
    {
        if (isBowled)
            return Fill.Vertical(Palette.GoldLight, Palette.GoldDeep);
        return isNext
            ? Fill.Vertical(Palette.LimeLight, Palette.LimeDeep)
            : Fill.Vertical(Palette.RaisedTop, Palette.RaisedLow);
    }
}
