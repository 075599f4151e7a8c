namespace Vantrel.Game;

/// <summary>
/// Shows a partnership: its total in the middle, and a bar to each side for the runs of each batsman.
/// </summary>
/// <param name="isLive">Whether the bar replaces that of the previous ball, in which case it appears without
/// animation.</param>
sealed class PartnershipBar(Partnership pair, float longest, SKColor color, bool isLive) : Node
{
    const float MiddleWidth = 106;

    float grown = isLive ? 1 : 0;

    /// <summary>Creates the bars for the partnerships of an innings, all to the same scale.</summary>
    public static IEnumerable<PartnershipBar> Of(
        IReadOnlyCollection<Partnership> pairs,
        SKColor color,
        bool isLive = false
    )
    {
        float longest = pairs.Max(pair => Math.Max(pair.Player1.Runs, pair.Player2.Runs));
        return pairs.Select(pair => new PartnershipBar(pair, longest, color, isLive));
    }

    protected override SKSize Measure(float available) => new(available, 62);

    protected override void OnShown() => this.Animate("Grown", grown, 1, .7f * (1 - grown), value =>
        {
            grown = value;
            Invalidate();
        });

    protected override void Draw(SKCanvas canvas)
    {
        canvas.Box(
            SKRect.Create(W / 2 - MiddleWidth / 2, 4, MiddleWidth, H - 8),
            16,
            Fill.Vertical(Palette.RaisedTop, Palette.RaisedLow)
        );
        canvas.Text($"{pair.TotalRuns}", W / 2, H / 2 - 8, TextStyles.Figure, .5f);
        canvas.Text(Quantity.Of(pair.TotalBalls, "ball"), W / 2, H / 2 + 17, TextStyles.SmallNote.Sized(15), .5f);
        Side(-1, pair.Player1);
        Side(1, pair.Player2);

        void Side(int direction, PartnershipPlayer player)
        {
            float room = (W - MiddleWidth) / 2 - 8;
            float length = Math.Max(5, room * player.Runs / Math.Max(1, longest) * grown);
            float from = W / 2 + direction * (MiddleWidth / 2 + 8);
            float y = H - 18;
            canvas.Box(
                new SKRect(
                    Math.Min(from, from + direction * room),
                    y - 7,
                    Math.Max(from, from + direction * room),
                    y + 7
                ),
                7,
                Palette.Night.Opacity(.5f)
            );
            if (player.Runs > 0)
                canvas.Box(
                    new SKRect(
                        Math.Min(from, from + direction * length),
                        y - 7,
                        Math.Max(from, from + direction * length),
                        y + 7
                    ),
                    7,
                    Fill.Vertical(color.Lighter(.25f), color.Darker(.1f))
                );
            var (name, style) = Texts.Fit(
                Player.GetLastName(player.PlayerName),
                TextStyles.Note.In(Palette.Text),
                room - 92
            );
            canvas.Text(name, W / 2 + direction * (W / 2), 20, style, direction < 0 ? 0 : 1);
            canvas.Text($"{player.Runs} ({player.Balls})", from, 20, TextStyles.SmallFigure, direction < 0 ? 1 : 0);
        }
    }
}
