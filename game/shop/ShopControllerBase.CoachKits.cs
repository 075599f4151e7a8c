namespace Vantrel.Game;

/// <summary>Sells kits of coach cards.</summary>
public abstract partial class ShopControllerBase<TView>
{
    protected void ShowKit(CoachKit kit, int number)
    {
        Game.Events.LogPurchase($"STORE_PERSONALCOACH_{kit.KitName}_CLICKED");
        var popup = Show(KitPopup.Of(kit, number, Data.DivisionName));
        popup.BuyButton.SetEnabled(Data.WhyNoCards == "", Data.WhyNoCards);
        popup.BuyButton.Pressed = () =>
            Run(async () =>
            {
                popup.ClosePopup();
                Game.Events.LogPurchase(
                    $"STORE_PERSONALCOACH_{(number == 0 ? "PIONEER" : "ULTIMATE")}_BUY_"
                        + (
                            kit.ButtonText != "" || Game.Manager.Glintcoins >= kit.Cost
                                ? "SUCCESS"
                                : "FAILED_INSUFFICIENT_GLINTCOINS"
                        )
                );
                await BuyKits(kit, number);
                // the shop's data may date from before the purchase, and would then still offer the kit for free
                Refresh();
            });
    }

    /// <summary>
    /// Buys and opens a kit. The view of the opened kit offers another one and, after the second kit, five at once.
    /// </summary>
    async Task BuyKits(CoachKit kit, int number)
    {
        string kitType = number == 0 ? "pioneer_kit" : "store_kit";
        int opened = 0;
        int wanted = 1;
        while (wanted > 0)
        {
            bool isOne = wanted == 1;
            bool canPay = kit.ButtonText != "" || CheckGlintcoins(wanted * kit.Cost);
            if (opened > 0)
                LogMore(isOne, canPay);
            if (!canPay)
                return;
            if (
                await SendOrder(ApiHelper.BuyKits(kit.Id, wanted, -1), loading: KitOpening.OpeningMessage)
                is not { } rewards
            )
                break;
            // only the first kit can be free, so clear the button text, which marks a free kit
            wanted = 0;
            kit.ButtonText = "";
            await Game.OpenKit(
                new KitContents
                {
                    Kit = rewards,
                    Tier = (int)KitPictures.CoachTier(number),
                    AllAtOnce = !isOne,
                },
                coaches: false,
                prepare: view =>
                {
                    Offer(view, view.BuyOneButton, 1);
                    if (opened > 0)
                        Offer(view, view.BuyFiveButton, 5);
                    Run(() => CheckInventory(view));
                }
            );
            opened++;
        }
        if (opened == 0)
            return;
        if (Args.Referral == ToShop.CoachReferral)
            Game.Frame!.OnBack();
        else
            Game.ShowCoach();

        // disables the buttons if the manager has no room for more cards
        async Task CheckInventory(KitOpeningView view)
        {
            if (await Request(ApiHelper.GetShopOffers(), quiet: true) is not { } shop)
                return;
            view.BuyOneButton.SetEnabled(shop.WhyNoCards == "", shop.WhyNoCards);
            view.BuyFiveButton.SetEnabled(shop.WhyNoCards == "", shop.WhyNoCards);
        }

        void LogMore(bool isOne, bool canPay)
        {
            Game.Events.LogPurchase(
                $"STORE_PERSONALCOACH_{kitType}_{(canPay ? "SUCCESS" : "BUY_FAILED_INSUFFICIENT_GLINTCOINS")}"
            );
            string outcome =
                canPay ? "KIT_SUCCESS"
                : isOne ? "KIT_INSUFFICIENT_GLINTCOINS"
                : "FAILED_INSUFFICIENT_GLINTCOINS";
            Game.Events.LogForNewManager($"BUY_{(isOne ? "ONE" : "FIVE")}_{kitType}_{outcome}");
        }

        void Offer(KitOpeningView view, Button button, int number)
        {
            button.Active = true;
            button.Cost = (Currency.Glintcoins, Format.Number(number * kit.Cost));
            button.Pressed = () =>
            {
                wanted = number;
                view.ClosePopup();
            };
        }
    }
}
