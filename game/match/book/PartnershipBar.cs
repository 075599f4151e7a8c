namespace Vantrel.Game;

/// <summary>
/// Shows a partnership: its total in the middle, and a bar to each side for the runs of each batsman.
/// </summary>
/// <param name="maxRuns">The runs of the batsman whose bar has the full length.</param>
/// <param name="isLive">Whether the bar replaces that of the previous ball, in which case it appears without
/// animation.</param>
sealed class PartnershipBar(Partnership pair, float maxRuns, SKColor color, bool isLive) : Node
{
    const float MiddleWidth = 106;
    const float Gap = 8;
    const float BarHeight = 14;
    const float TextY = 20;

    /// <summary>How far the bars have grown, from 0 to 1.</summary>
    float growth = isLive ? 1 : 0;

    /// <summary>Creates the bars for the partnerships of an innings, all to the same scale.</summary>
    public static IEnumerable<PartnershipBar> CreateBars(
        IReadOnlyCollection<Partnership> pairs,
        SKColor color,
        bool isLive = false
    )
    {
        float maxRuns = pairs.Max(pair => Math.Max(pair.Player1.Runs, pair.Player2.Runs));
        return pairs.Select(pair => new PartnershipBar(pair, maxRuns, color, isLive));
    }

    protected override SKSize Measure(float available) => new(available, 62);

    protected override void OnShown() => this.Animate("Grown", growth, 1, .7f * (1 - growth), value =>
        {
            growth = value;
            Invalidate();
        });

    protected override void Draw(SKCanvas canvas)
    {
        DrawTotal(canvas);
        DrawPlayer(canvas, pair.Player1, isLeft: true);
        DrawPlayer(canvas, pair.Player2, isLeft: false);
    }

    /// <summary>Draws the runs and balls of the partnership on a panel in the middle.</summary>
    void DrawTotal(SKCanvas canvas)
    {
        var panel = SKRect.Create(W / 2 - MiddleWidth / 2, 4, MiddleWidth, H - 8);
        canvas.DrawBox(panel, 16, Fill.Vertical(Palette.RaisedTop, Palette.RaisedLow));
        canvas.DrawText($"{pair.TotalRuns}", W / 2, H / 2 - 10, TextStyles.Figure, .5f);
        string balls = Quantity.Of(pair.TotalBalls, "ball");
        canvas.DrawText(balls, W / 2, H / 2 + 15, TextStyles.TinyNote, .5f);
    }

    /// <summary>
    /// Draws a batsman's name and runs, and below them a bar that grows from the middle outwards.
    /// </summary>
    void DrawPlayer(SKCanvas canvas, PartnershipPlayer player, bool isLeft)
    {
        const float FiguresWidth = 92;
        float innerX = isLeft ? W / 2 - MiddleWidth / 2 - Gap : W / 2 + MiddleWidth / 2 + Gap;
        float maxLength = (W - MiddleWidth) / 2 - Gap;
        string lastName = Player.GetLastName(player.PlayerName);
        var (name, style) = Texts.Fit(lastName, TextStyles.Note.WithColor(Palette.Text), maxLength - FiguresWidth);
        canvas.DrawText(name, isLeft ? 0 : W, TextY, style, isLeft ? 0 : 1);
        string figures = $"{player.Runs} ({player.Balls})";
        canvas.DrawText(figures, innerX, TextY, TextStyles.SmallFigure, isLeft ? 1 : 0);

        DrawBar(maxLength, Palette.Night.WithOpacity(.5f));
        if (player.Runs > 0)
        {
            float length = maxLength * player.Runs / Math.Max(1, maxRuns) * growth;
            DrawBar(Math.Max(5, length), Fill.Vertical(color.Lighten(.25f), color.Darken(.1f)));
        }

        void DrawBar(float length, Fill fill)
        {
            float left = isLeft ? innerX - length : innerX;
            canvas.DrawBox(SKRect.Create(left, H - 25, length, BarHeight), BarHeight / 2, fill);
        }
    }
}
