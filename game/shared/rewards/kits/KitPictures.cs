namespace Vantrel.Game;

/// <summary>Draws the shop's kits, and the cards in them.</summary>
static class KitPictures
{
    static readonly KitTier[] coachTiers = [KitTier.Silver, KitTier.Gold, KitTier.Ruby, KitTier.Gold, KitTier.Sapphire];
    static readonly KitTier[] powerUpTiers = [KitTier.Sapphire, KitTier.Ruby, KitTier.Gold];

    /// <param name="number">The kit's position on its shelf in the shop, from 0. The first one is for
    /// beginners.</param>
    public static KitTier GetCoachTier(int number) => coachTiers[number % coachTiers.Length];

    public static KitTier GetPowerUpTier(int number) => powerUpTiers[number % powerUpTiers.Length];

    /// <summary>Draws a coach card. Its level and the skill that it trains are taken from its name.</summary>
    public static void DrawCard(SKCanvas canvas, float x, float y, float height, string cardName) =>
        CoachCard.Draw(canvas, x, y, height, GetLevel(cardName), GetTag(cardName));

    static int GetLevel(string cardName)
    {
        if (ContainsAny(cardName, "world"))
            return 5;
        if (ContainsAny(cardName, "gold", "expert"))
            return 4;
        if (ContainsAny(cardName, "silver", "proficient"))
            return 3;
        return ContainsAny(cardName, "newbie") ? 1 : 2;
    }

    /// <summary>Returns the short text that decides which player is drawn on the card.</summary>
    static string GetTag(string cardName)
    {
        if (ContainsAny(cardName, "field"))
            return "FIELD";
        if (ContainsAny(cardName, "keep"))
            return "WKT";
        if (ContainsAny(cardName, "spin"))
            return "SPIN";
        return ContainsAny(cardName, "seam", "bowl") ? "SEAM" : "RHB";
    }

    static bool ContainsAny(string cardName, params ReadOnlySpan<string> words)
    {
        foreach (string word in words)
            if (cardName.Contains(word, StringComparison.OrdinalIgnoreCase))
                return true;
        return false;
    }

    /// <summary>Draws a card of a scout kit, face down.</summary>
    public static void DrawBack(SKCanvas canvas, float x, float y, float height) =>
        PrizeCard.DrawBack(canvas, x, y, height, Metal.Sapphire);

    /// <summary>Draws a scout kit's card, face up.</summary>
    public static void DrawCard(SKCanvas canvas, float x, float y, float height, PowerUpCard known)
    {
        var prize = Prize.Of(known);
        var amountStyle = TextStyles.Score.WithSize(height * .24f);
        prize.Draw(canvas, x, y, height);
        canvas.DrawText($"{prize.WonAmount}", x, y + height * .31f, amountStyle, .5f, shadow: true);
    }

    public static void Draw(SKCanvas canvas, SKRect r, int number, CoachKit kit)
    {
        DrawKit(canvas, r, GetCoachTier(number), DrawKitCard);

        void DrawKitCard(bool isLeft, float height)
        {
            if (kit.SureCards.ElementAtOrDefault(isLeft ? 0 : 1) is { } card)
                DrawCard(canvas, 0, 0, height, card.CardName);
        }
    }

    public static void Draw(SKCanvas canvas, SKRect r, int number, PowerUpKit kit)
    {
        DrawKit(canvas, r, GetPowerUpTier(number), DrawKitCard);

        void DrawKitCard(bool isLeft, float height)
        {
            if (isLeft && kit.IsFirstKitToday)
                DrawCard(canvas, 0, 0, height, kit.KnownCard);
            else
                DrawBack(canvas, 0, 0, height);
        }
    }

    /// <summary>Draws a kit on its shelf, with two cards sticking out of it.</summary>
    /// <param name="drawCard">Draws one of the two cards around the canvas's origin. The arguments are whether it is
    /// the left one, and its height.</param>
    static void DrawKit(SKCanvas canvas, SKRect r, KitTier tier, Action<bool, float> drawCard)
    {
        float size = Math.Min(r.Width, r.Height * 1.15f);
        foreach (int side in Shapes.Sides)
            using (canvas.Transform(r.MidX + side * size * .24f, r.Bottom - size * .5f, turn: side * 13))
                drawCard(side < 0, size * .62f);
        RewardKit.Draw(canvas, r.MidX, r.Bottom - size * .32f, size * .84f, tier);
    }
}
