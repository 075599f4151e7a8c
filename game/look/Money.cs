/*
 * Draws a currency as its coin followed by a figure, either plainly as an Amount or on a rounded,
 * pressable Purse. Both get their coin from Amount.Paint, so a currency's picture is chosen in one
 * place. A changed text calls Refit; Draw then fits the text into the width it has, so the spacing
 * in Measure and Draw must change together.
 */
namespace Vantrel.Look;

public enum Currency { Money, Glintcoins, Reputation }

/// <summary>An amount with its coin.</summary>
public sealed class Amount(Currency currency, string text, TextStyle? style = null) : Node
{
    public string Text { get; set { if (field != value) { field = value; Refit(); } } } = text;

    TextStyle Style => style ?? Letter.SmallFigure;
    float Coin => Style.Size * 1.18f;

    protected override SKSize Measure(float available) => new(Math.Min(available, Coin + 8 + MathF.Ceiling(Texts.Width(Text, Style))), Coin + 2);

    protected override void Draw(SKCanvas canvas)
    {
        Paint(canvas, currency, Coin / 2, H / 2, Coin);
        var (shown, fitted) = Texts.Fit(Text, Style, W - Coin - 8);
        canvas.Text(shown, Coin + 8, H / 2, fitted);
    }

    /// <summary>
    /// Whatever isn't Money or Glintcoins gets the reputation picture, so a new currency needs its
    /// own branch here.
    /// </summary>
    public static void Paint(SKCanvas canvas, Currency currency, float x, float y, float size)
    {
        if (currency == Currency.Money) Coins.Money(canvas, x, y, size * 1.04f);
        else if (currency == Currency.Glintcoins) Coins.Glintcoin(canvas, x, y, size * 1.04f);
        else Coins.Reputation(canvas, x, y, size * 1.1f);
    }
}

/// <summary>What the manager owns, in the page's top bar; what can be bought has a plus. It counts to a new amount.</summary>
public sealed class Purse : Pressable
{
    readonly Currency currency;
    readonly bool plus;

    public Purse(Currency currency, string text = "0", bool plus = true) => (this.currency, Text, this.plus) = (currency, text, plus);

    public string Text { get; set { if (field != value) { field = value; Refit(); } } }

    /// <summary>
    /// Gives the text 4 units to spare: Draw takes off 90 of the 94 with a plus, and 62 of the 66
    /// without.
    /// </summary>
    protected override SKSize Measure(float available) => new(Texts.Width(Text, Letter.SmallFigure) + (plus ? 94 : 66), 48);

    protected override void Draw(SKCanvas canvas)
    {
        canvas.Box(Box, H / 2, Palette.Night.Faint(Hovered ? .35f : .55f));
        canvas.Outline(Box, H / 2, Focused && Screen!.Focus.ByKey ? SKColors.White : Palette.Edge, Focused ? 3 : 1.5f);
        Amount.Paint(canvas, currency, 25, H / 2, 38);
        // With a plus, the text runs from 50 to W - 40 at most, just short of the disc, which
        // begins at W - 37.
        var (shown, style) = Texts.Fit(Text, Letter.SmallFigure, W - (plus ? 90 : 62));
        canvas.Text(shown, 50, H / 2, style);
        if (!plus) return;
        canvas.Disc(W - 23, H / 2, 14, Fill.Down(Palette.LimeLight, Palette.LimeDeep));
        canvas.Icon(Icon.PlusThick, W - 23, H / 2, 19, Palette.Ink);
    }
}
