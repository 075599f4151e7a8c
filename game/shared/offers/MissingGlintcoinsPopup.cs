namespace Vantrel.Game;

/// <summary>
/// Shown when something costs more Glintcoins than the manager has. Says how many more are needed, and leads to the
/// shop.
/// </summary>
public sealed class MissingGlintcoinsPopup(int price, int own) : PopupView
{
    const int CoinCount = 10;
    const float CoinSize = 76;
    const float CoinDistance = 52;

    public readonly Button ShopButton = new("Get Glintcoins") { Icon = Icon.Store, Grow = 1 };

    protected override Node Build()
    {
        var coins = new DrawnNode(DrawCoins)
        {
            Height = 150,
            IsCached = true,
            Bleed = Space.Large,
        };
        var amounts = new Row
        {
            Justify = .5f,
            Gap = Space.Large,
            Children =
            [
                new Label("You have", TextStyles.Body),
                new Amount(Currency.Glintcoins, Format.Number(own), TextStyles.Figure),
                new Label("It costs", TextStyles.Body),
                new Amount(Currency.Glintcoins, Format.Number(price), TextStyles.Figure),
            ],
        };
        var headline = new Headline(Quantity.Of(price - own, "more Glintcoin"), TextStyles.Title) { Align = .5f };
        return new Dialog(
            new Column { Gap = Space.Medium, Children = [coins, headline, amounts] },
            new Button("Later", ButtonKind.Secondary) { Width = 190, Pressed = ClosePopup },
            ShopButton
        );
    }

    /// <summary>Draws the price as a row of coins. Missing coins are drawn as empty circles.</summary>
    void DrawCoins(SKCanvas canvas, SKRect r)
    {
        DrawGlow(canvas, r);
        int ownedCount = CountOwnedCoins();
        for (int i = CoinCount - 1; i >= 0; i--)
        {
            // the coins form an arc, whose ends hang down
            float positionFromMiddle = i - (CoinCount - 1) / 2f;
            float x = r.MidX + positionFromMiddle * CoinDistance;
            float y = r.MidY - 16 + positionFromMiddle * positionFromMiddle * 1.9f;
            if (i < ownedCount)
                Coins.DrawGlintcoin(canvas, x, y, CoinSize);
            else
                DrawMissingCoin(canvas, x, y);
        }
    }

    static void DrawMissingCoin(SKCanvas canvas, float x, float y)
    {
        const float Radius = CoinSize * .42f;
        canvas.DrawDisc(x, y, Radius, Palette.Background.WithOpacity(.75f));
        canvas.DrawRing(x, y, Radius, Palette.Violet.Lighten(.4f).WithOpacity(.65f), 2.5f);
    }

    static void DrawGlow(SKCanvas canvas, SKRect r)
    {
        var glow = Fill.Radial(Palette.Violet.WithOpacity(.5f), Palette.Violet.WithOpacity(0));
        using (canvas.Transform(r.MidX, r.MidY))
        {
            canvas.Scale(2.6f, 1);
            canvas.DrawDisc(0, 0, r.Height / 2 + Space.Large, glow);
        }
    }

    /// <summary>
    /// Returns how many of the coins the manager has: at least one, unless the manager has none at all, and never all.
    /// </summary>
    int CountOwnedCoins()
    {
        if (own == 0)
            return 0;
        float ownedFraction = (float)own / price;
        return Math.Clamp((int)MathF.Round(ownedFraction * CoinCount), 1, CoinCount - 1);
    }
}
