namespace Vantrel.Game;

/// <summary>
/// Charts the prices of similar players, sold or unsold, by their skill index. Marks the player with whom they are
/// compared.
/// </summary>
public sealed class PriceChart : Node
{
    const float LeftMargin = 76;
    const float BottomMargin = 44;
    const float TopMargin = 26;
    const float RightMargin = 20;

    PlayerMarketPrice[] prices = [];
    bool areSold;
    int skill;
    long worth;
    float growth = 1;

    public PriceChart() => IsCached = true;

    public Tween Show(IEnumerable<PlayerMarketPrice> prices, bool sold, int skill, long worth)
    {
        this.prices = [.. prices];
        this.areSold = sold;
        this.skill = skill;
        this.worth = worth;
        return this.Animate(
            "Grown",
            0,
            1,
            .5f,
            now =>
            {
                growth = now;
                Invalidate();
            },
            Ease.Back
        );
    }

    protected override SKSize Measure(float available) => new(available, 236);

    protected override void Draw(SKCanvas canvas)
    {
        var plot = new SKRect(LeftMargin, TopMargin, W - RightMargin, H - BottomMargin);
        float least = prices.Select(price => price.SkillIndex).Append(skill).Min() * .92f;
        float most = prices.Select(price => price.SkillIndex).Append(skill).Max() * 1.06f;
        float top = RoundUp(prices.Select(price => price.Amount).Append(worth).Max() * 1.08f);
        SKPoint At(int tsi, long amount) =>
            new(
                plot.Left + (tsi - least) / Math.Max(1, most - least) * plot.Width,
                plot.Bottom - amount / Math.Max(1, top) * plot.Height
            );

        for (int i = 0; i <= 4; i++)
        {
            float y = plot.Bottom - plot.Height * i / 4;
            canvas.Line(plot.Left, y, plot.Right, y, SKColors.White.Opacity(i == 0 ? .3f : .08f), 1.5f);
            canvas.Text(
                Format.Money((long)(top * i / 4)),
                plot.Left - 12,
                y,
                TextStyles.Label.Sized(17) with
                {
                    Capitals = false,
                    Spacing = 0,
                },
                1
            );
        }
        canvas.Text("Skill index", plot.Left, H - 14, TextStyles.SmallNote);

        var own = At(skill, worth);
        canvas.Box(
            new SKRect(own.X - 17, plot.Top, own.X + 17, plot.Bottom),
            8,
            Fill.Vertical(Palette.Lime.Opacity(.05f), Palette.Lime.Opacity(.28f))
        );
        canvas.Text(Format.Number(skill), own.X, H - 14, TextStyles.SmallFigure.Sized(21).In(Palette.Lime), .5f);
        foreach (var price in prices)
        {
            var at = At(price.SkillIndex, price.Amount);
            if (areSold)
                Coins.DrawMoney(canvas, at.X, at.Y, 30 * growth);
            else
            {
                canvas.Disc(at.X, at.Y, 13 * growth, Palette.RaisedLow);
                canvas.Circle(at.X, at.Y, 13 * growth, Palette.Muted, 3);
            }
        }
        canvas.Disc(own.X, own.Y, 21, Palette.Background);
        canvas.Disc(own.X, own.Y, 18, Fill.Vertical(Palette.LimeLight, Palette.LimeDeep));
        canvas.Icon(Icon.Account, own.X, own.Y, 27, Palette.Ink);
    }

    /// <summary>Rounds up to a value that can be divided into four round steps.</summary>
    static float RoundUp(float value)
    {
        float ten = MathF.Pow(10, MathF.Floor(MathF.Log10(Math.Max(1, value / 4))));
        return 4 * ten * new[] { 1, 2, 2.5f, 5, 10 }.First(step => 4 * ten * step >= value);
    }
}
