namespace Vantrel.Game;

/// <summary>Helpers for the popups that set up a match.</summary>
static class ChallengeExtensions
{
    public const string NoBountyMessage = "They won't play for a bounty. They're afraid of losing!";

    /// <summary>Whether the club can pay a bounty. A bounty of 0 is always possible, even for a club in debt.</summary>
    public static bool CanPayBounty(this GameManager game, int bounty) => bounty <= Math.Max(0, game.Manager.Money);

    /// <summary>
    /// Whether the manager can pay for <paramref name="matches"/> blitz matches. If not, offers to buy the missing
    /// Glintcoins.
    /// </summary>
    /// <param name="log">The first part of the name of the event to log. The outcome is appended.</param>
    public static bool CheckGlintcoinsForBlitz(this GameManager game, int matches, int fee, string log)
    {
        int price = matches * fee;
        float held = game.Manager.Glintcoins;
        if (held >= price)
        {
            game.Events.LogSalesEvent($"{log}_SUCCESS");
            return true;
        }
        string missing = Quantity.Of((int)(price - held), held > 0 ? "more Glintcoin" : "Glintcoin");
        string purpose = matches == 1 ? "this match" : "these matches";
        game.OfferGlintcoins(
            $"You need {missing} to play {purpose}",
            $"{log}_FAILED_INSUFFICIENT_GLINTCOINS",
            "Blitz_popup_buy_button",
            "BLITZ_BUY_CREDITS_CLICKED"
        );
        return false;
    }
}
