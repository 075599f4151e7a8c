namespace Vantrel.Game;

/// <summary>Handles purchases that the manager can't afford.</summary>
static class GlintcoinsOffer
{
    /// <summary>
    /// Shows why the server has refused a request. If the manager has too few Glintcoins, offers to go to the shop.
    /// </summary>
    /// <param name="log">The event to log if the manager has too few Glintcoins.</param>
    public static void OfferGlintcoins(this GameManager game, ApiResponse answer, string log, string referral)
    {
        if (answer.Status == ResponseStatus.TooFewGlintcoins)
            game.OfferGlintcoins(answer.GetErrorMessage(), log, referral);
        else
            game.Dialogs.ShowToast(answer);
    }

    /// <summary>
    /// Like <c>OfferGlintcoins</c>, for a refused entry to a competition. The event is always logged, whatever the
    /// reason for the refusal.
    /// </summary>
    public static void ShowEntryRefusal(this GameManager game, ApiResponse answer, string log, string referral)
    {
        if (answer.Status != ResponseStatus.TooFewGlintcoins)
            game.Events.Log(log);
        game.OfferGlintcoins(answer, log, referral);
    }

    /// <summary>
    /// Whether the manager has enough Glintcoins. If not, offers to go to the shop. Should be called before the manager
    /// is asked to confirm the purchase.
    /// </summary>
    public static bool CheckGlintcoins(this GameManager game, int price, string log, string referral)
    {
        int held = (int)game.Manager.Glintcoins;
        bool hasEnough = held >= price;
        if (!hasEnough)
            game.OfferGlintcoins(Refusals.TooFewGlintcoins(price, held), log, referral);
        return hasEnough;
    }

    /// <summary>
    /// Tells the manager that they don't have enough money, and offers a five-over match to earn some.
    /// </summary>
    public static async Task OfferFiveOverMatch(this GameManager game)
    {
        const string Question =
            "You don't have enough money!\nPlay five-over matches to earn more.\nDo you want to play one now?";
        game.Events.Log("FINANCE_POPUP_SEEN");
        if (!await game.Dialogs.Confirm("Insufficient balance", Question, "Play five overs", "Not now"))
            return;
        game.Events.Log("FINANCE_POPUP_DISMISSED");
        // the ladder only pays for the first wins of a day, and for a while, it pays new managers in coach cards
        var home = game.Home.Data;
        bool hasLadderPaid = home is { LadderGoalTarget: > 0 } && home.LadderGoalWins >= home.LadderGoalTarget;
        bool isPaidInCards = home is { HasCoachCardGoal: true };
        game.Go(hasLadderPaid || isPaidInCards ? new ToWorldTour() : new ToFiveOverLadder());
    }

    /// <param name="accepted">The event to log if the manager goes to the shop. Empty for none.</param>
    public static void OfferGlintcoins(
        this GameManager game,
        string message,
        string log,
        string referral,
        string accepted = ""
    )
    {
        game.Events.LogSalesEvent(log);
        game.Run(async () =>
        {
            if (!await game.Dialogs.Confirm("Not enough Glintcoins", message, "To the shop", "Not now"))
                return;
            if (accepted != "")
                game.Events.LogSalesEvent(accepted);
            game.OpenGlintcoinsShop(referral);
        });
    }

    /// <summary>Opens the part of the shop that sells Glintcoins.</summary>
    public static void OpenGlintcoinsShop(this GameManager game, string referral) =>
        game.Go(new ToShop(referral, ToShop.Glintcoins));
}
