namespace Vantrel.Game;

/// <summary>What the ways to a match have in common.</summary>
static class Challenging
{
    public const string NoBounty = "They won't play for a bounty: they are afraid to lose.";

    /// <summary>Whether the club has a bounty. None costs nothing, also while it is in debt.</summary>
    public static bool HasBounty(this GameManager game, int bounty) => bounty <= Math.Max(0, game.Manager.CurrentBalance);

    /// <summary>Whether the manager can pay for so many matches; if not, he is told what is missing.</summary>
    /// <param name="log">What is logged, followed by how it has turned out.</param>
    public static bool CanPlayBlitz(this GameManager game, int matches, int fee, string log)
    {
        float held = game.Manager.Credits;
        if (held >= matches * fee)
        {
            game.Events.LogPurchase($"{log}_SUCCESS");
            return true;
        }
        game.OfferGlintcoins(
            $"You need {Quantity.Of((int)(matches * fee - held), held > 0 ? "more Glintcoin" : "Glintcoin")} to play {(matches == 1 ? "this match" : "these matches")}",
            $"{log}_FAILED_INSUFFICIENT_GLINTCOINS", "Blitz_popup_buy_button", "BLITZ_BUY_CREDITS_CLICKED");
        return false;
    }
}
