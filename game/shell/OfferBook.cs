namespace Vantrel.Game;

/// <summary>Which special offers the manager knows: where he has seen them is logged, and only new ones are pointed out.</summary>
public sealed class OfferBook(GameManager game)
{
    const string InShop = "seen_in_shop_popup_", InPopup = "seen_in_offer_popup_", Offers = PracticeWares.StorePrefix + "offers.", Seen = "seen";

    /// <summary>An offer is listed at home, counted the second time, and never again.</summary>
    const int Listed = 1, Counted = 2;

    static List<ApplicableOffer> In(DashboardData? data) => data?.EligibleOffers ?? [];

    static string Key(string place, ApplicableOffer offer) => offer.ProductId.Replace(Offers, place);

    /// <summary>Home lists them.</summary>
    public void List(DashboardData data)
    {
        foreach (var offer in In(data))
            switch (game.Preferences.GetInt(Key(InShop, offer)))
            {
                case 0: game.Preferences.SetInt(Key(InShop, offer), Listed); break;
                case Listed: Count(offer, "AUTO"); break;
            }
    }

    /// <summary>The manager goes to the shop of his own accord. A pack whose time hasn't begun begins now.</summary>
    /// <returns>What the shop is told of his way.</returns>
    public string EnterShop()
    {
        string referral = "dashboard_shop_button";
        foreach (var offer in In(game.Home.Data))
        {
            Count(offer, "CLICKED");
            referral += "&shop_button_for_" + offer.ProductId.Replace(PracticeWares.StorePrefix, "");
            if (offer.TimeLeftToBuyOffer == ApplicableOffer.NotBegun) game.Server.Tell(ApiHelper.ResetVictoryPackExpiry());
        }
        return referral;
    }

    void Count(ApplicableOffer offer, string how)
    {
        game.Preferences.SetInt(Key(InShop, offer), Counted);
        Log(offer, how);
    }

    /// <param name="how">What the manager does with it.</param>
    public void Log(ApplicableOffer offer, string how)
    {
        bool isNewcomer = game.Manager.IsNewcomer;
        string name = offer.ProductId.Replace(PracticeWares.StorePrefix, "") switch
        {
            "offers.booster_pack" => isNewcomer ? "TENTH_WIN_BOOSTER" : "PROMOTION_BOOSTER",
            "offers.mini_booster_pack" => "MINI_BOOSTER",
            "offers.1" => "VICTORY_PACK",
            "tournament.tg" => "CHALLENGER_CUP",
            _ => offer.ProductId,
        };
        game.Events.LogPurchase($"{name}_SHOP_{how}", offer.ProductId);
    }

    /// <summary>He hasn't looked at it yet.</summary>
    public bool IsNew(ApplicableOffer offer) => game.Preferences.GetString(Key(InPopup, offer)) == "";

    public void MarkSeen(ApplicableOffer offer) => game.Preferences.SetString(Key(InPopup, offer), Seen);
}
