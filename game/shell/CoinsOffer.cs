namespace Vantrel.Game;

/// <summary>What happens where a manager wants more than his Glintcoins pay for.</summary>
static class CoinsOffer
{
    /// <summary>Tells what the server won't do, and the way to the shop when coins are missing.</summary>
    /// <param name="log">The event that is logged then.</param>
    public static void OfferGlintcoins(this GameManager game, ResponseDataModel answer, string log, string referral)
    {
        if (answer.Status == AnswerStatus.TooFewGlintcoins) game.OfferGlintcoins(answer.GetErrorMessage(), log, referral);
        else game.Dialogs.ShowToast(answer);
    }

    /// <summary>The same for whoever wants to enter something: it is logged whatever the reason.</summary>
    public static void RefuseEntry(this GameManager game, ResponseDataModel answer, string log, string referral)
    {
        if (answer.Status != AnswerStatus.TooFewGlintcoins) game.Events.Log(log);
        game.OfferGlintcoins(answer, log, referral);
    }

    /// <summary>Whether the manager has so many Glintcoins. If not, he reads it, and the way to the shop, before he is asked for a yes.</summary>
    public static bool HasGlintcoins(this GameManager game, int price, string log, string referral)
    {
        int held = (int)game.Manager.Credits;
        if (held < price) game.OfferGlintcoins(Refusals.TooFewGlintcoins(price, held), log, referral);
        return held >= price;
    }

    /// <summary>Five-over matches bring money to whoever lacks it.</summary>
    public static async Task OfferMatches(this GameManager game)
    {
        const string Poor = "You do not have enough money!\nPlay five-over matches to earn more money.\nDo you want to play one now?";
        game.Events.Log("FINANCE_POPUP_SEEN");
        if (!await game.Dialogs.Confirms("Insufficient balance", Poor, "Play five overs", "Not now")) return;
        game.Events.Log("FINANCE_POPUP_DISMISSED");
        game.Go(new ToF5Ladder());
    }

    /// <param name="accepted">The event that is logged when he goes to the shop.</param>
    public static void OfferGlintcoins(this GameManager game, string message, string log, string referral, string accepted = "")
    {
        game.Events.LogPurchase(log);
        game.Run(async () =>
        {
            if (!await game.Dialogs.Confirms("Not enough Glintcoins", message, "To the shop", "Not now")) return;
            if (accepted != "") game.Events.LogPurchase(accepted);
            game.GoForGlintcoins(referral);
        });
    }

    /// <summary>To where Glintcoins are sold.</summary>
    public static void GoForGlintcoins(this GameManager game, string referral) => game.Go(new ToShop(referral, ToShop.Glintcoins));
}
