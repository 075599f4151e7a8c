namespace Vantrel.Game;

/// <summary>Offers membership to managers who try to use a feature that only members have.</summary>
static class MembershipOffer
{
    /// <summary>The key of the feature that lets the manager tell the scout who to look for, and where.</summary>
    public const string ScoutAbroad = "Scout_map_message_popup";

    static readonly Dictionary<string, (string Title, string Message)> offers = new()
    {
        ["Auction_Tracker"] = ("Auction tracker", "Losing track of your bids? See them all in one place."),
        ["auto-bid"] = ("Auto-bid", "Busy when the auction ends? Use the automated system to bid on your behalf."),
        ["market-price"] = ("Market price", "Worried about overpaying for a player? Check his market price."),
        ["form-refresh"] = ("Form refresh", "Your best player is in poor form? Not to worry, just refresh the form."),
        [ScoutAbroad] = (
            "Youth scout",
            "Does your scout keep finding the wrong players? Tell him exactly who you need."
        ),
        ["Achivements"] = (
            "Achievement swap",
            "Unable to complete a difficult achievement? Swap it for an easier one."
        ),
    };

    /// <summary>Returns whether the manager is a paying member. If not, offers them membership.</summary>
    /// <inheritdoc cref="OfferMembership"/>
    public static bool CheckMembership(this GameManager game, string eventType, int groupId, string feature)
    {
        if (game.Manager.IsMember)
            return true;
        game.Events.LogSalesEvent(eventType);
        game.OfferMembership(groupId, feature);
        return false;
    }

    /// <param name="groupId">The <see cref="MemberFeatureGroup.Id"/> of the group to which the feature belongs.</param>
    /// <param name="feature">One of the feature's <see cref="MemberFeature.Keys"/>.</param>
    public static void OfferMembership(this GameManager game, int groupId, string feature)
    {
        var featuresPage = new ToMemberFeatures(groupId, feature);
        if (!offers.TryGetValue(feature, out var offer))
        {
            game.Go(featuresPage);
            return;
        }
        var popup = game.Show(new MemberOnlyPopup(offer.Title, offer.Message, groupId, feature));
        popup.MembershipButton.Pressed = () =>
        {
            popup.ClosePopup();
            game.Go(featuresPage);
        };
    }
}
