namespace Vantrel.Game;

/// <summary>What the manager knows of the shop and its special offers: where he has seen them is logged, and only new ones are pointed out.</summary>
public sealed class OfferBook(GameManager game)
{
    const string InShop = "seen_in_shop_popup_", InPopup = "seen_in_offer_popup_", Offers = PracticeWares.StorePrefix + "offers.", Seen = "seen";
    const string ShopSeenOn = "date_for_daily_quest", LookedOn = "date_for_offers";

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

    string Today => DayOf(game.Clock.GetUtcNow());

    string DayOf(DateTimeOffset moment) => $"{TimeZoneInfo.ConvertTime(moment, game.Clock.LocalTimeZone):yyyy-MM-dd}";

    /// <summary>On the day on which he has founded his club he has better things to do: it counts as seen.</summary>
    public bool HasSeenShopToday =>
        game.Preferences.GetString(ShopSeenOn) == Today || DayOf(DateTimeOffset.FromUnixTimeSeconds(game.Preferences.ClubFoundedAt)) == Today;

    public void MarkShopSeen() => game.Preferences.SetString(ShopSeenOn, Today);

    /// <summary>The manager goes to the shop. When he does so of his own accord, a pack whose time hasn't begun begins now.</summary>
    /// <returns>What the shop is told of his way.</returns>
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

    /// <summary>He has looked at offers today: what comes later doesn't call him once more.</summary>
    public bool HasLookedToday => game.Preferences.GetString(LookedOn) == Today;

    public void MarkSeen(ApplicableOffer offer)
    {
        game.Preferences.SetString(Key(InPopup, offer), Seen);
        game.Preferences.SetString(LookedOn, Today);
    }
}
