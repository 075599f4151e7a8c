namespace Vantrel.Game;

/// <summary>Draws the shop's kits, and the cards in them.</summary>
static class KitPictures
{
    static readonly KitTier[] coach = [KitTier.Silver, KitTier.Gold, KitTier.Ruby, KitTier.Gold, KitTier.Sapphire];
    static readonly KitTier[] powerUps = [KitTier.Sapphire, KitTier.Ruby, KitTier.Gold];

    /// <param name="number">The kit's position on its shelf in the shop, from 0. The first one is for
    /// beginners.</param>
    public static KitTier CoachTier(int number) => coach[number % coach.Length];

    public static KitTier PowerUpTier(int number) => powerUps[number % powerUps.Length];

    /// <summary>Draws a coach card. Its level and the skill that it trains are taken from its name.</summary>
    public static void DrawCard(SKCanvas canvas, float x, float y, float height, string cardName)
    {
        int level =
            NameContains("world") ? 5
            : NameContains("gold") || NameContains("expert") ? 4
            : NameContains("silver") || NameContains("proficient") ? 3
            : NameContains("newbie") ? 1
            : 2;
        CoachCard.Draw(
            canvas,
            x,
            y,
            height,
            level,
            NameContains("field") ? "FIELD"
                : NameContains("keep") ? "WKT"
                : NameContains("spin") ? "SPIN"
                : NameContains("seam") || NameContains("bowl") ? "SEAM"
                : "RHB"
        );

        bool NameContains(string word) => cardName.Contains(word, StringComparison.OrdinalIgnoreCase);
    }

    /// <summary>Draws a card of a scout kit, face down.</summary>
    public static void DrawBack(SKCanvas canvas, float x, float y, float height) =>
        PrizeCard.DrawBack(canvas, x, y, height, Metal.Sapphire);

    /// <summary>Draws a scout kit's card, face up.</summary>
    public static void DrawCard(SKCanvas canvas, float x, float y, float height, PowerUpCard known)
    {
        var prize = Prize.Of(known);
        prize.Draw(canvas, x, y, height);
        canvas.Text(
            $"{prize.WonAmount}",
            x,
            y + height * .31f,
            TextStyles.Score.Sized(height * .24f),
            .5f,
            shadow: true
        );
    }

    public static void Draw(SKCanvas canvas, SKRect r, int number, CoachKit kit) =>
        Draw(canvas, r, CoachTier(number), (side, height) =>
        {
            if (kit.SureCards.ElementAtOrDefault(side < 0 ? 0 : 1) is { } card)
                DrawCard(canvas, 0, 0, height, card.CardName);
        });

    public static void Draw(SKCanvas canvas, SKRect r, int number, PowerUpKit kit) =>
        Draw(canvas, r, PowerUpTier(number), (side, height) =>
        {
            if (side < 0 && kit.IsFirstKitToday)
                DrawCard(canvas, 0, 0, height, kit.KnownCard);
            else
                DrawBack(canvas, 0, 0, height);
        });

    /// <summary>Draws a kit on its shelf, with two cards sticking out of it.</summary>
    /// <param name="draw">Draws one of the two cards, given its side (negative for the left one) and its
    /// height.</param>
    static void Draw(SKCanvas canvas, SKRect r, KitTier tier, Action<int, float> draw)
    {
        float size = Math.Min(r.Width, r.Height * 1.15f);
        foreach (int side in Shapes.Sides)
            using (canvas.Transform(r.MidX + side * size * .24f, r.Bottom - size * .5f, turn: side * 13))
                draw(side, size * .62f);
        RewardKit.Draw(canvas, r.MidX, r.Bottom - size * .32f, size * .84f, tier);
    }
}
