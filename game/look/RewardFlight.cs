namespace Vantrel.Look;

/// <summary>Coins that leave the place where they were won, and fly to the purse, which counts them.</summary>
public static class RewardFlight
{
    const float Size = 46, Burst = .35f, Flight = .55f, Between = .05f, Spread = 90;
    const int Most = 12;

    /// <param name="from">Where they were won.</param>
    /// <param name="won">How much the purse grows by.</param>
    /// <returns>Ends when the last one has arrived.</returns>
    public static Tween Fly(Node from, Purse purse, Currency currency, double won)
    {
        var (start, above) = (from.OnScreen, from.Screen!.Above);
        int coins = (int)Math.Clamp(Math.Ceiling(won), 1, Most);
        for (int i = 0; i < coins; i++)
        {
            var coin = above.Add(new Coin(currency) { Offset = new(start.MidX - Size / 2, start.MidY - Size / 2) });
            // they burst apart like a fountain before they find their way
            var aside = Pen.Round(i * 2.4f, Spread * (.5f + i % 3 * .25f));
            float delay = i * Between;
            coin.Scale = .3f;
            coin.ScaleTo(1, Burst, delay: delay);
            coin.MoveTo(coin.Offset + aside, Burst, delay: delay).Then(() =>
                coin.MoveTo(purse.CoinOnScreen - new SKPoint(Size / 2, Size / 2), Flight, Ease.In).Then(() => Arrive(coin, purse)));
        }
        float first = Burst + Flight, all = first + (coins - 1) * Between;
        return purse.CountTo(purse.Value + won, Math.Max(.3f, all - first), coins, first);
    }

    static void Arrive(Node coin, Purse purse)
    {
        coin.Destroy();
        purse.Scale = 1.12f;
        purse.ScaleTo(1, .25f);
    }

    sealed class Coin : Node
    {
        readonly Currency currency;

        public Coin(Currency currency) => (this.currency, Width, Height, Kept, Untouchable) = (currency, Size, Size, true, true);

        protected override void Draw(SKCanvas canvas) => Amount.Paint(canvas, currency, W / 2, H / 2, Size - 4);
    }
}
