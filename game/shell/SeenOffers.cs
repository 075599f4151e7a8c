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
    const int NotListed = 0;
    const int Listed = 1;
    const int Logged = 2;

    static List<TimedOffer> OffersOf(DashboardData? data) => data?.EligibleOffers ?? [];

    static string KeyOf(string keyPrefix, TimedOffer offer) => offer.ProductId.Replace(ProductPrefix, keyPrefix);

    /// <summary>The ID of the offered product, without the prefix that all products share.</summary>
    static string ShortIdOf(TimedOffer offer) => offer.ProductId.Replace(PracticePackages.StorePrefix, "");

    /// <summary>Records that the home page has shown the offers in the given data.</summary>
    public void MarkListed(DashboardData data)
    {
        foreach (var offer in OffersOf(data))
        {
            string stateKey = KeyOf(ShopKeyPrefix, offer);
            int state = game.Preferences.GetInt(stateKey);
            if (state == NotListed)
                game.Preferences.SetInt(stateKey, Listed);
            else if (state == Listed)
                LogAndMarkLogged(offer, "AUTO");
        }
    }

    string Today => DayOf(game.Clock.GetUtcNow());

    string DayOf(DateTimeOffset moment) => $"{TimeZoneInfo.ConvertTime(moment, game.Clock.LocalTimeZone):yyyy-MM-dd}";

    /// <summary>
    /// Whether the manager has seen the shop today. Always true on the day when they founded their club, since they
    /// have more important things to do.
    /// </summary>
    public bool HasSeenShopToday
    {
        get
        {
            string lastShopDay = game.Preferences.GetString(ShopDayKey);
            string foundingDay = DayOf(DateTimeOffset.FromUnixTimeSeconds(game.Preferences.ClubFoundedAt));
            return lastShopDay == Today || foundingDay == Today;
        }
    }

    public void MarkShopSeen() => game.Preferences.SetString(ShopDayKey, Today);

    /// <summary>
    /// Records that the manager is entering the shop. If they open it themselves, this also starts the countdown of any
    /// new pack with a time limit.
    /// </summary>
    /// <param name="isAutomatic">Whether the shop opens automatically.</param>
    /// <returns>The referral that the shop's page sends to the server.</returns>
    public string RecordShopVisit(bool isAutomatic = false)
    {
        var offers = OffersOf(game.Home.Data);
        if (!isAutomatic)
            RecordShopPress(offers);
        string offerPrefix = isAutomatic ? "&auto_open_for_" : "&shop_button_for_";
        return "dashboard_shop_button" + string.Concat(offers.Select(offer => offerPrefix + ShortIdOf(offer)));
    }

    void RecordShopPress(List<TimedOffer> offers)
    {
        game.Events.LogSalesEvent(offers.Exists(IsNew) ? "SHOP_OFFER_CLICKED" : "DASHBOARD_SHOP_CLICKED");
        game.Events.LogForNewManager("DASHBOARD_SHOP_CLICKED");
        foreach (var offer in offers)
        {
            LogAndMarkLogged(offer, "CLICKED");
            if (offer.TimeLeft == TimedOffer.NotBegun)
                game.Server.SendAndForget(ApiHelper.StartAllOffers());
        }
    }

    void LogAndMarkLogged(TimedOffer offer, string action)
    {
        game.Preferences.SetInt(KeyOf(ShopKeyPrefix, offer), Logged);
        Log(offer, action);
    }

    /// <param name="action">The end of the event's name, such as "CLICKED".</param>
    public void Log(TimedOffer offer, string action)
    {
        bool isNewcomer = game.Manager.IsNewcomer;
        string name = ShortIdOf(offer) switch
        {
            "offers.booster_pack" => isNewcomer ? "TENTH_WIN_BOOSTER" : "PROMOTION_BOOSTER",
            "offers.mini_booster_pack" => "MINI_BOOSTER",
            "offers.1" => "VICTORY_PACK",
            "tournament.tg" => "CHALLENGER_CUP",
            _ => offer.ProductId,
        };
        game.Events.LogSalesEvent($"{name}_SHOP_{action}", offer.ProductId);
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
