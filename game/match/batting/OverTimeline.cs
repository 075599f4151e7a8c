namespace Vantrel.Game;

/// <summary>Shows the overs of a chase as a line, with a mark at each over in which the manager bats.</summary>
public sealed class OverTimeline : Node
{
    const int Overs = 20;
    const float MarkSize = 52, LabelHeight = 26;

    readonly Dictionary<int, string> turns = [];

    public OverTimeline() => (IsCached, Bleed, Height) = (true, Space.Shadow, 96);

    /// <summary>The number of overs that have been bowled, including the fraction of the current one.</summary>
    public float OversBowled { get; set { if (field != value) { field = value; Invalidate(); } } }

    /// <summary>Marks an over in which the manager bats.</summary>
    /// <param name="over">Counted from 1.</param>
    /// <param name="made">What the over brought, such as "+12". Empty while it is still to come.</param>
    public void MarkOver(int over, string made = "")
    {
        turns[over] = made;
        Invalidate();
    }

    protected override void Draw(SKCanvas canvas)
    {
        float step = W / Overs, y = (H - LabelHeight) / 2;
        canvas.Box(new SKRect(0, y - 8, W, y + 8), 8, Palette.Night.Opacity(.65f));
        canvas.Box(new SKRect(0, y - 8, Math.Max(16, OversBowled * step), y + 8), 8, Fill.Horizontal(Palette.Blue, Palette.Cyan));
        for (int i = 1; i < Overs; i++) canvas.Disc(i * step, y, 2.2f, SKColors.White.Opacity(.35f));
        int next = turns.Where(turn => turn.Value == "" && turn.Key > OversBowled).Select(turn => turn.Key).DefaultIfEmpty().Min();
        foreach (var (over, made) in turns)
        {
            float x = Math.Clamp((over - .5f) * step, MarkSize / 2, W - MarkSize / 2);
            bool now = over == next;
            var ground = now ? Fill.Vertical(Palette.LimeLight, Palette.LimeDeep)
                : made == "" ? Fill.Vertical(Palette.RaisedTop, Palette.RaisedLow)
                : Fill.Vertical(Palette.GoldLight, Palette.GoldDeep);
            if (now) canvas.Shadow(Drawing.SquareAround(x, y, MarkSize / 2), MarkSize / 2, Palette.Lime.Opacity(.8f), 22);
            canvas.Disc(x, y, MarkSize / 2 + 3, Palette.PanelLow);
            canvas.Disc(x, y, MarkSize / 2, ground);
            if (made == "") canvas.Icon(Icon.Cricket, x, y, 32, now ? Palette.Ink : Palette.Muted);
            canvas.Text($"Over {over}", x, H - LabelHeight / 2, TextStyles.Label.Sized(17).In(now ? Palette.Lime : Palette.Muted), x < W / 8 ? .36f : .5f);
            if (made != "") canvas.Text(made, x, y, TextStyles.SmallFigure.Sized(made.Length > 2 ? 24 : 28).In(Palette.Ink), .5f);
        }
    }
}
