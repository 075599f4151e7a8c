namespace Vantrel.Game;

/// <summary>What happens where a manager wants more than his Glintcoins pay for.</summary>
static class CoinsOffer
{
    /// <summary>Tells what the server won't do, and the way to the shop when coins are missing.</summary>
    /// <param name="log">The event that is logged then.</param>
    public static void OfferGlintcoins(this GameManager game, ResponseDataModel answer, string log, string referral)
    {
        if (answer.Status == AnswerStatus.TooFewGlintcoins) game.OfferGlintcoins(answer.GetErrorMessage(), log, referral);
        else game.Dialogs.ShowToast(answer.GetErrorMessage());
    }

    public static void OfferGlintcoins(this GameManager game, string message, string log, string referral)
    {
        game.Events.LogPurchase(log);
        game.Dialogs.ShowConfirmationDialog("Not enough Glintcoins", message, "To the shop", "Not now", () => game.Go(new ToShop(referral, ToShop.Glintcoins)), null);
    }
}
