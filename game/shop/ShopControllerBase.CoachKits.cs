namespace Vantrel.Game;

/// <summary>Sells kits of coach cards.</summary>
public abstract partial class ShopControllerBase<TView>
{
    /// <summary>The cycle ID in requests for coach kits. Only power-up kits are sold in cycles.</summary>
    const int NoCycle = -1;

    /// <param name="kitIndex">The kit's index in the shop. The first one is for beginners.</param>
    protected void ShowKit(CoachKit kit, int kitIndex)
    {
        Game.Events.LogSalesEvent($"STORE_PERSONALCOACH_{kit.KitName}_CLICKED");
        var popup = Show(KitPopup.Of(kit, kitIndex, Data.DivisionName));
        popup.BuyButton.SetEnabled(Data.WhyNoCards == "", Data.WhyNoCards);
        popup.BuyButton.Pressed = () =>
            Run(async () =>
            {
                popup.ClosePopup();
                LogBuyPressed(kit, kitIndex);
                await BuyKits(kit, kitIndex);
                // the shop's data may date from before the purchase, and would then still offer the kit for free
                Refresh();
            });
    }

    /// <summary>
    /// Logs that the manager has pressed the button to buy a kit. "Success" only means that they can pay for it: the
    /// server may still refuse.
    /// </summary>
    void LogBuyPressed(CoachKit kit, int kitIndex)
    {
        bool canPay = IsFree(kit) || Game.Manager.Glintcoins >= kit.Cost;
        string kitType = kitIndex == 0 ? "PIONEER" : "ULTIMATE";
        string outcome = canPay ? "SUCCESS" : "FAILED_INSUFFICIENT_GLINTCOINS";
        Game.Events.LogSalesEvent($"STORE_PERSONALCOACH_{kitType}_BUY_{outcome}");
    }

    /// <summary>Only the buttons of free kits have a text. Those of other kits show the price.</summary>
    static bool IsFree(CoachKit kit) => kit.ButtonText != "";

    /// <summary>
    /// Buys and opens a kit. The view of the opened kit offers another one and, after the second kit, five at once.
    /// </summary>
    /// <param name="kitIndex">The kit's index in the shop, which decides what it looks like.</param>
    async Task BuyKits(CoachKit kit, int kitIndex)
    {
        bool hasOpenedKit = false;
        int count = 1;
        while (count > 0)
        {
            bool canPay = IsFree(kit) || CheckGlintcoins(count * kit.Cost);
            if (hasOpenedKit)
                LogNextPurchase(kitIndex, count, canPay);
            // the shop now shows where to get Glintcoins, so the manager stays here
            if (!canPay)
                return;
            var request = ApiHelper.BuyKits(kit.Id, count, NoCycle);
            if (await SendOrder(request, loading: KitOpening.OpeningMessage) is not { } rewards)
                break;
            // only the first kit can be free
            kit.ButtonText = "";
            var contents = new KitContents
            {
                Kit = rewards,
                Tier = (int)KitPictures.GetCoachTier(kitIndex),
                AllAtOnce = count > 1,
            };
            count = await OpenKits(contents, kit.Cost, offersFive: hasOpenedKit);
            hasOpenedKit = true;
        }
        if (!hasOpenedKit)
            return;
        if (Args.Referral == ToShop.CoachReferral)
            Game.Frame!.OnBack();
        else
            Game.ExplainCoachCards();
    }

    /// <param name="price">The price of another kit.</param>
    /// <returns>The number of kits that the manager wants to buy next.</returns>
    async Task<int> OpenKits(KitContents contents, int price, bool offersFive)
    {
        int nextCount = 0;
        await Game.OpenKit(contents, coaches: false, prepare: view =>
        {
            OfferKits(view, view.BuyOneButton, 1);
            if (offersFive)
                OfferKits(view, view.BuyFiveButton, 5);
            Run(() => CheckInventory(view));
        });
        return nextCount;

        void OfferKits(KitOpeningView view, Button button, int count)
        {
            button.Active = true;
            button.Cost = (Currency.Glintcoins, Format.Number(count * price));
            button.Pressed = () =>
            {
                nextCount = count;
                view.ClosePopup();
            };
        }
    }

    /// <summary>Disables the buttons that buy more kits if the manager has no room for more cards.</summary>
    async Task CheckInventory(KitOpeningView view)
    {
        if (await Request(ApiHelper.GetShopOffers(), quiet: true) is not { } shop)
            return;
        view.BuyOneButton.SetEnabled(shop.WhyNoCards == "", shop.WhyNoCards);
        view.BuyFiveButton.SetEnabled(shop.WhyNoCards == "", shop.WhyNoCards);
    }

    /// <summary>
    /// Logs that the manager has pressed a button to buy more kits after opening one, and whether they can pay for them.
    /// </summary>
    void LogNextPurchase(int kitIndex, int count, bool canPay)
    {
        bool isForBeginners = kitIndex == 0;
        string kitType = isForBeginners ? "pioneer_kit" : "store_kit";
        string result = canPay ? "SUCCESS" : "BUY_FAILED_INSUFFICIENT_GLINTCOINS";
        Game.Events.LogSalesEvent($"STORE_PERSONALCOACH_{kitType}_{result}");
        string refusal = count == 1 ? "KIT_INSUFFICIENT_GLINTCOINS" : "FAILED_INSUFFICIENT_GLINTCOINS";
        string outcome = canPay ? "KIT_SUCCESS" : refusal;
        string amount = count == 1 ? "ONE" : "FIVE";
        Game.Events.LogForNewManager($"BUY_{amount}_{kitType}_{outcome}");
    }
}
