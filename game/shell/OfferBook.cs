namespace Vantrel.Game;

/// <summary>
/// Remembers which special offers the manager has seen, and when they last saw the shop. Where an offer is seen is logged, and only new offers are
/// pointed out.
/// </summary>
public sealed class OfferBook(GameManager game)
{
    const string InShop = "seen_in_shop_popup_", InPopup = "seen_in_offer_popup_", Offers = PracticeWares.StorePrefix + "offers.", Seen = "seen";
    const string ShopSeenOn = "date_for_daily_quest", LookedOn = "date_for_offers";

    /// <summary>The states of an offer: home has listed it once; it has been logged, which happens the second time and never again.</summary>
    const int Listed = 1, Counted = 2;

    static List<ApplicableOffer> In(DashboardData? data) => data?.EligibleOffers ?? [];

    static string Key(string place, ApplicableOffer offer) => offer.ProductId.Replace(Offers, place);

    /// <summary>Records that home has listed the document's offers.</summary>
    public void List(DashboardData data)
    {
        foreach (var offer in In(data))
            switch (game.Preferences.GetInt(Key(InShop, offer)))
            {
                case 0: game.Preferences.SetInt(Key(InShop, offer), Listed); break;
                case Listed: Count(offer, "AUTO"); break;
            }
    }

    string Today => DayOf(game.Clock.GetUtcNow());

    string DayOf(DateTimeOffset moment) => $"{TimeZoneInfo.ConvertTime(moment, game.Clock.LocalTimeZone):yyyy-MM-dd}";

    /// <summary>
    /// Whether the manager has seen the shop today. Always true on the day on which they founded their club: they have better things to do then.
    /// </summary>
    public bool HasSeenShopToday =>
        game.Preferences.GetString(ShopSeenOn) == Today || DayOf(DateTimeOffset.FromUnixTimeSeconds(game.Preferences.ClubFoundedAt)) == Today;

    public void MarkShopSeen() => game.Preferences.SetString(ShopSeenOn, Today);

    /// <summary>Records that the manager enters the shop. If they do so of their own accord, a pack whose time hasn't begun begins now.</summary>
    /// <param name="byItself">Whether the shop opens automatically.</param>
    /// <returns>The referral that the shop's page sends to the server.</returns>
    public string EnterShop(bool byItself = false)
    {
        string referral = "dashboard_shop_button";
        if (!byItself)
        {
            game.Events.LogPurchase(In(game.Home.Data).Exists(IsNew) ? "SHOP_OFFER_CLICKED" : "DASHBOARD_SHOP_CLICKED");
            game.Events.LogNewUser("DASHBOARD_SHOP_CLICKED");
        }
        foreach (var offer in In(game.Home.Data))
        {
            referral += (byItself ? "&auto_open_for_" : "&shop_button_for_") + offer.ProductId.Replace(PracticeWares.StorePrefix, "");
            if (byItself) continue;
            Count(offer, "CLICKED");
            if (offer.TimeLeftToBuyOffer == ApplicableOffer.NotBegun) game.Server.Tell(ApiHelper.ResetVictoryPackExpiry());
        }
        return referral;
    }

    void Count(ApplicableOffer offer, string how)
    {
        game.Preferences.SetInt(Key(InShop, offer), Counted);
        Log(offer, how);
    }

    /// <param name="how">The end of the event's name, such as "CLICKED".</param>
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

    /// <summary>Whether the manager hasn't looked at the offer yet.</summary>
    public bool IsNew(ApplicableOffer offer) => game.Preferences.GetString(Key(InPopup, offer)) == "";

    /// <summary>Whether the manager has looked at offers today. Offers that arrive later on the same day don't open automatically.</summary>
    public bool HasLookedToday => game.Preferences.GetString(LookedOn) == Today;

    public void MarkSeen(ApplicableOffer offer)
    {
        game.Preferences.SetString(Key(InPopup, offer), Seen);
        game.Preferences.SetString(LookedOn, Today);
    }
}
