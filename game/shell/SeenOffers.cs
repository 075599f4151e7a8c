namespace Vantrel.Game;

/// <summary>
/// Remembers which special offers the manager has seen, and when they last saw the shop. Only new offers are pointed
/// out. Also logs where an offer was seen.
/// </summary>
public sealed class SeenOffers(GameManager game)
{
    const string ShopKeyPrefix = "seen_in_shop_popup_";
    const string PopupKeyPrefix = "seen_in_offer_popup_";
    const string ProductPrefix = PracticePackages.StorePrefix + "offers.";
    const string Seen = "seen";
    const string ShopDayKey = "date_for_daily_quest";
    const string OfferDayKey = "date_for_offers";

    /// <summary>
    /// The stored states of an offer: listed once the home page has shown it, and logged once the home page has shown
    /// it again. Each offer is only logged once.
    /// </summary>
    const int Listed = 1;
    const int Logged = 2;

    static List<TimedOffer> OffersOf(DashboardData? data) => data?.EligibleOffers ?? [];

    static string KeyOf(string place, TimedOffer offer) => offer.ProductId.Replace(ProductPrefix, place);

    /// <summary>Records that the home page has shown the offers in the given data.</summary>
    public void MarkListed(DashboardData data)
    {
        foreach (var offer in OffersOf(data))
            switch (game.Preferences.GetInt(KeyOf(ShopKeyPrefix, offer)))
            {
                case 0:
                    game.Preferences.SetInt(KeyOf(ShopKeyPrefix, offer), Listed);
                    break;
                case Listed:
                    LogAndMark(offer, "AUTO");
                    break;
            }
    }

    string Today => DayOf(game.Clock.GetUtcNow());

    string DayOf(DateTimeOffset moment) => $"{TimeZoneInfo.ConvertTime(moment, game.Clock.LocalTimeZone):yyyy-MM-dd}";

    /// <summary>
    /// Whether the manager has seen the shop today. Always true on the day when they founded their club, since they
    /// have more important things to do.
    /// </summary>
    public bool HasSeenShopToday =>
        game.Preferences.GetString(ShopDayKey) == Today
        || DayOf(DateTimeOffset.FromUnixTimeSeconds(game.Preferences.ClubFoundedAt)) == Today;

    public void MarkShopSeen() => game.Preferences.SetString(ShopDayKey, Today);

    /// <summary>
    /// Records that the manager is entering the shop. If they open it themselves, this also starts the countdown of any
    /// new pack with a time limit.
    /// </summary>
    /// <param name="isAutomatic">Whether the shop opens automatically.</param>
    /// <returns>The referral that the shop's page sends to the server.</returns>
    public string RecordShopVisit(bool isAutomatic = false)
    {
        string referral = "dashboard_shop_button";
        if (!isAutomatic)
        {
            game.Events.LogPurchase(
                OffersOf(game.Home.Data).Exists(IsNew) ? "SHOP_OFFER_CLICKED" : "DASHBOARD_SHOP_CLICKED"
            );
            game.Events.LogForNewManager("DASHBOARD_SHOP_CLICKED");
        }
        foreach (var offer in OffersOf(game.Home.Data))
        {
            referral +=
                (isAutomatic ? "&auto_open_for_" : "&shop_button_for_")
                + offer.ProductId.Replace(PracticePackages.StorePrefix, "");
            if (isAutomatic)
                continue;
            LogAndMark(offer, "CLICKED");
            if (offer.TimeLeft == TimedOffer.NotBegun)
                game.Server.SendAndForget(ApiHelper.StartAllOffers());
        }
        return referral;
    }

    void LogAndMark(TimedOffer offer, string how)
    {
        game.Preferences.SetInt(KeyOf(ShopKeyPrefix, offer), Logged);
        Log(offer, how);
    }

    /// <param name="how">The end of the event's name, such as "CLICKED".</param>
    public void Log(TimedOffer offer, string how)
    {
        bool isNewcomer = game.Manager.IsNewcomer;
        string name = offer.ProductId.Replace(PracticePackages.StorePrefix, "") switch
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
    public bool IsNew(TimedOffer offer) => game.Preferences.GetString(KeyOf(PopupKeyPrefix, offer)) == "";

    /// <summary>
    /// Whether the manager has looked at offers today. Offers that arrive later on the same day don't open
    /// automatically.
    /// </summary>
    public bool HasSeenOfferToday => game.Preferences.GetString(OfferDayKey) == Today;

    public void MarkSeen(TimedOffer offer)
    {
        game.Preferences.SetString(KeyOf(PopupKeyPrefix, offer), Seen);
        game.Preferences.SetString(OfferDayKey, Today);
    }
}
