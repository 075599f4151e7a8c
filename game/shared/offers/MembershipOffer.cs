namespace Vantrel.Game;

/// <summary>What a manager is told who reaches for something that only members have.</summary>
static class MembershipOffer
{
    /// <summary>Whom the scout looks for in the world.</summary>
    public const string ScoutAbroad = "Scout_map_message_popup";

    static readonly Dictionary<string, (string Title, string Words)> offers = new()
    {
        ["Auction_Tracker"] = ("Auction tracker", "Is it overwhelming to keep track of your bids? Track them all here."),
        ["auto-bid"] = ("Auto-bid", "Busy during the Player's deadline? Use the automated system to bid on your behalf."),
        ["market-price"] = ("Market price", "Worried about overpaying for the player? Check his market price."),
        ["form-refresh"] = ("Form refresh", "Your best player is in poor form? Not to worry, just refresh the form."),
        [ScoutAbroad] = ("Youth scout", "Is your Scout getting you the wrong type of players? Just tell him exactly whom you need."),
        ["Achivements"] = ("Achievement swap", "Unable to complete a difficult achievement? Swap it for an easier one."),
    };

    /// <summary>Whether something is open to the manager that only members have. Others are led to what they could have.</summary>
    /// <inheritdoc cref="OfferMembership"/>
    public static bool AdmitsMember(this GameManager game, string logged, int chapter, string feature)
    {
        if (game.Manager.IsMember) return true;
        game.Events.LogPurchase(logged);
        game.OfferMembership(chapter, feature);
        return false;
    }

    /// <param name="chapter">Where it stands among the features of the membership.</param>
    /// <param name="feature">Its key there.</param>
    public static void OfferMembership(this GameManager game, int chapter, string feature)
    {
        var all = new ToMemberFeatures(chapter, feature);
        if (!offers.TryGetValue(feature, out var offer))
        {
            game.Go(all);
            return;
        }
        var popup = game.Show(new MemberOnlyPopup(offer.Title, offer.Words, chapter, feature));
        popup.Membership.Pressed = () =>
        {
            popup.Leave();
            game.Go(all);
        };
    }
}
