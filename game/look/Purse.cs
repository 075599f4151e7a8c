namespace Vantrel.Look;

/// <summary>What the manager owns, in the page's top bar; what can be bought has a plus. It counts to a new amount.</summary>
public sealed class Purse : Pressable
{
    const float Coin = 50, Sign = 44, Counting = .7f;

    readonly Currency currency;
    Tween? counting;

    public Purse(Currency currency, string text = "0", bool plus = true)
    {
        (this.currency, Text, TouchReach, Kept) = (currency, text, 12, true);
        if (plus) More = Add(new Plus { Name = nameof(More), Width = Sign, Anchor = new(1, .5f) });
    }

    public string Text { get; set { if (field != value) { field = value; Refit(); } } }

    /// <summary>The way to get more of it.</summary>
    public Pressable? More { get; }

    public double Value { get; private set; }

    /// <summary>How much of the way to the next level is done, from 0 to 1; none: it isn't shown.</summary>
    public float? Part { get; set { if (field != value) { field = value; Invalidate(); } } }

    /// <summary>Where rewards fly to.</summary>
    public SKPoint CoinOnScreen => World.MapPoint(new SKPoint(Coin / 2, H / 2));

    /// <summary>Shows an amount at once, whatever it was counting to.</summary>
    public void Show(double value)
    {
        counting?.Stop();
        Tell(value);
    }

    void Tell(double value)
    {
        Value = value;
        Text = currency switch
        {
            Currency.Money => AppHelper.formatMoney((long)value),
            Currency.Reputation => AppHelper.formatNumber((long)value),
            _ => value.ToString("0.##", System.Globalization.CultureInfo.InvariantCulture),
        };
    }

    /// <summary>Counts from the shown amount to another.</summary>
    /// <param name="step">How much each new figure is apart from the last; 0: it goes smoothly.</param>
    public Tween CountTo(double value, float seconds = Counting, double step = 0, float delay = 0)
    {
        double from = Value, way = value - from, steps = step == 0 ? 0 : Math.Ceiling(way / step);
        return counting = this.Animate(nameof(Value), seconds, t => Tell(
            t >= 1 ? value
            : steps > 0 ? Math.Round(from + step * Math.Floor(t * steps + .001))
            : Math.Round(from + way * t)), steps > 0 ? Ease.Linear : Ease.Out, delay);
    }

    protected override SKSize Measure(float available) => new(Texts.Width(Text, Letter.SmallFigure) + Coin + (More == null ? 16 : Sign), 48);

    protected override void Draw(SKCanvas canvas)
    {
        canvas.Box(Box, H / 2, Palette.Night.Faint(Hovered ? .35f : .55f));
        canvas.Outline(Box, H / 2, Marked ? SKColors.White : Palette.Edge, Marked ? 3 : 1.5f);
        if (Part is { } part) Bar.Paint(canvas, new SKRect(Coin, H - 13, W - 16, H - 7), part, Palette.Gold);
        Amount.Paint(canvas, currency, 25, H / 2, 38);
        var (shown, style) = Texts.Fit(Text, Letter.SmallFigure, W - Coin - (More == null ? 12 : Sign - 4));
        canvas.Text(shown, Coin, H / 2 - (Part == null ? 0 : 5), style);
    }

    sealed class Plus : Pressable
    {
        protected override SKSize Measure(float available) => new(Sign, 48);

        protected override void Draw(SKCanvas canvas)
        {
            float x = W - 23, light = Hovered ? .3f : 0;
            canvas.Disc(x, H / 2, Held ? 13 : 14, Fill.Down(Palette.LimeLight.Lighter(light), Palette.LimeDeep.Lighter(light)));
            if (Marked) canvas.Circle(x, H / 2, 17, SKColors.White, 3);
            canvas.Icon(Icon.PlusThick, x, H / 2, 19, Palette.Ink);
        }
    }
}
