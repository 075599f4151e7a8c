/*
 * Plots amounts upwards against skill indexes to the right. Show stores the data and starts an
 * animation that feeds ShowGrowth, which keeps the value and invalidates the cached drawing, so
 * that Draw runs again. Draw works out both scales from the data each time and paints from back to
 * front: axes, own column, prices, own mark.
 */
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

    const int LineCount = 4;

    PlayerMarketPrice[] prices = [];
    bool areSold;
    int ownSkillIndex;
    long ownWorth;
    /// <summary>
    /// Scales just the marks in DrawPrice; the axes, the column and the own mark have their full
    /// size from the first frame.
    /// </summary>
    float growth = 1;

    public PriceChart() => IsCached = true;

    /// <param name="ownSkillIndex">The skill index of the player with whom the others are compared.</param>
    /// <param name="ownWorth">What that player is worth.</param>
    public void Show(IEnumerable<PlayerMarketPrice> prices, bool areSold, int ownSkillIndex, long ownWorth)
    {
        // Copied, so that redrawing doesn't enumerate the caller's sequence again.
        this.prices = [.. prices];
        this.areSold = areSold;
        this.ownSkillIndex = ownSkillIndex;
        this.ownWorth = ownWorth;
        this.Animate("Grown", 0, 1, .5f, ShowGrowth, Ease.Back);
    }

    void ShowGrowth(float value)
    {
        growth = value;
        Invalidate();
    }

    protected override SKSize Measure(float available) => new(available, 236);

    protected override void Draw(SKCanvas canvas)
    {
        var plot = new SKRect(LeftMargin, TopMargin, W - RightMargin, H - BottomMargin);
        // The compared player is put into both arrays, so that Min and Max have a value even
        // without prices, and the scales take his point into account.
        int[] skillIndexes = [ownSkillIndex, .. prices.Select(price => price.SkillIndex)];
        long[] amounts = [ownWorth, .. prices.Select(price => price.Amount)];
        float minSkillIndex = skillIndexes.Min() * .92f;
        float maxSkillIndex = skillIndexes.Max() * 1.06f;
        float maxAmount = RoundUp(amounts.Max() * 1.08f);

        DrawAxes(canvas, plot, maxAmount);
        var ownPoint = GetPoint(ownSkillIndex, ownWorth);
        DrawOwnColumn(canvas, plot, ownPoint.X);
        foreach (var price in prices)
            DrawPrice(canvas, GetPoint(price.SkillIndex, price.Amount));
        DrawOwnMark(canvas, ownPoint);

        // Both divisors are floats of at least 1, which rules out integer division and division by
        // zero. With skill indexes from 1000 to 2000 the axis runs from 920 to 2120, so 1000 lies
        // 80 / 1200, or about 7%, from the left.
        SKPoint GetPoint(int skillIndex, long amount) =>
            new(
                plot.Left + (skillIndex - minSkillIndex) / Math.Max(1, maxSkillIndex - minSkillIndex) * plot.Width,
                plot.Bottom - amount / Math.Max(1, maxAmount) * plot.Height
            );
    }

    void DrawAxes(SKCanvas canvas, SKRect plot, float maxAmount)
    {
        var amountStyle = TextStyles.TinyLabel with { Capitals = false, Spacing = 0 };
        for (int line = 0; line <= LineCount; line++)
        {
            float y = plot.Bottom - plot.Height * line / LineCount;
            string amount = Format.Money((long)(maxAmount * line / LineCount));
            canvas.DrawLine(plot.Left, y, plot.Right, y, SKColors.White.WithOpacity(line == 0 ? .3f : .08f), 1.5f);
            canvas.DrawText(amount, plot.Left - 12, y, amountStyle, 1);
        }
        canvas.DrawText("Skill index", plot.Left, H - 14, TextStyles.SmallNote);
    }

    /// <summary>Highlights the skill index of the player with whom the others are compared.</summary>
    void DrawOwnColumn(SKCanvas canvas, SKRect plot, float x)
    {
        var column = new SKRect(x - 17, plot.Top, x + 17, plot.Bottom);
        var style = TextStyles.SmallFigure.WithSize(21).WithColor(Palette.Lime);
        canvas.DrawBox(column, 8, Fill.Vertical(Palette.Lime.WithOpacity(.05f), Palette.Lime.WithOpacity(.28f)));
        canvas.DrawText(Format.Number(ownSkillIndex), x, H - 14, style, .5f);
    }

    void DrawPrice(SKCanvas canvas, SKPoint point)
    {
        if (areSold)
            Coins.DrawMoney(canvas, point.X, point.Y, 30 * growth);
        else
        {
            canvas.DrawDisc(point.X, point.Y, 13 * growth, Palette.RaisedLow);
            canvas.DrawRing(point.X, point.Y, 13 * growth, Palette.Muted, 3);
        }
    }

    static void DrawOwnMark(SKCanvas canvas, SKPoint point)
    {
        // The larger disc leaves a rim of 3 units, which sets the mark off from prices beneath it.
        canvas.DrawDisc(point.X, point.Y, 21, Palette.Background);
        canvas.DrawDisc(point.X, point.Y, 18, Fill.Vertical(Palette.LimeLight, Palette.LimeDeep));
        canvas.DrawIcon(Icon.Account, point.X, point.Y, 27, Palette.Ink);
    }

    /// <summary>Rounds up to a value that can be divided into round steps, one for each line.</summary>
    static float RoundUp(float value)
    {
        float[] roundNumbers = [1, 2, 2.5f, 5, 10];
        // At least 1, so that the logarithm isn't taken of zero or less.
        float lowestStep = Math.Max(1, value / LineCount);
        float powerOfTen = MathF.Pow(10, MathF.Floor(MathF.Log10(lowestStep)));
        // For 9000 the lowest step is 2250 and the power 1000: 4000 and 8000 are too low, 2.5
        // gives 10000, and the lines stand 2500 apart. The 10 is there so that First finds a
        // match.
        float roundNumber = roundNumbers.First(number => LineCount * powerOfTen * number >= value);
        return LineCount * powerOfTen * roundNumber;
    }
}
