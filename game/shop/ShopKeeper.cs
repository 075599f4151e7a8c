namespace Vantrel.Game;

/// <summary>Sells coach kits and power-ups for Glintcoins, however the shop looks.</summary>
public abstract class ShopKeeper<TView>(TView view) : PageController<TView, ToShop>(view) where TView : View, ILoaded
{
    ToShop? served;

    protected OneStopShopOfferData Data { get; private set; } = new();

    protected void Look() => Load(View, ApiHelper.OneStopPageOfferUrl(), data => Show(Data = data));

    protected abstract void Show(OneStopShopOfferData data);

    /// <summary>Leads to where they are sold.</summary>
    protected abstract void ShowGlintcoins();

    protected void ShowKit(ChestData kit, int number)
    {
        Game.Events.LogPurchase($"STORE_PERSONALCOACH_{kit.KitName}_CLICKED");
        var popup = Show(KitPopup.Of(kit, number, Data.DivisionName));
        popup.Buy.Pressed = () => Run(async () =>
        {
            popup.Leave();
            await BuyKits(kit, number);
            Show(Data);
        });
    }

    /// <summary>Who can't is led to more Glintcoins.</summary>
    protected bool CanPay(int glintcoins)
    {
        if (Game.Manager.Credits >= glintcoins) return true;
        Game.Dialogs.ShowToast("You don't have enough glintcoins");
        ShowGlintcoins();
        return false;
    }

    /// <summary>Whoever has opened a kit can buy another one there and then, and after that five at once.</summary>
    async Task BuyKits(ChestData kit, int number)
    {
        string kitType = number == 0 ? "pioneer_kit" : "store_kit";
        int opened = 0, wanted = 1;
        while (wanted > 0)
        {
            if (!CanPay(wanted * kit.Cost))
            {
                Game.Events.LogPurchase($"STORE_PERSONALCOACH_{kitType}_BUY_FAILED_INSUFFICIENT_GLINTCOINS");
                break;
            }
            if (await Request(ApiHelper.BuyPcCardUsingCreditsUrl(kit.Id, wanted, -1)) is not { } rewards) break;
            Game.Events.LogPurchase($"STORE_PERSONALCOACH_{kitType}_SUCCESS");
            bool many = wanted > 1;
            wanted = 0;
            await Game.OpenKit(Prize.Of(rewards), KitWares.Coach(number), allAtOnce: many, prepare: view =>
            {
                Offer(view, view.BuyOneButton, 1);
                if (opened > 0) Offer(view, view.BuyFiveButton, 5);
            });
            if (wanted > 0) Game.Events.LogNewUser($"BUY_{(wanted == 1 ? "ONE" : "FIVE")}_{kitType}_KIT");
            opened++;
        }
        if (opened > 0) Game.ShowCoach();

        void Offer(KitOpeningView view, Button button, int number)
        {
            (button.Active, button.Cost) = (true, (Currency.Glintcoins, AppHelper.FormatNumber(number * kit.Cost)));
            button.Pressed = () =>
            {
                wanted = number;
                view.Leave();
            };
        }
    }

    /// <summary>Whoever has come for more power-ups sees their packs at once.</summary>
    protected void ShowWantedPacks()
    {
        if (Given.AutoOpenGetMorePanel && !ReferenceEquals(served, Given)) ShowPowerUpPacks();
        served = Given;
    }

    protected void ShowPowerUpPacks()
    {
        var packs = Show(new PowerUpPacks(Data.PowerupsData, Data.NextPowerupIn));
        foreach (var (ware, pack) in packs.Packs.Zip(Data.PowerupsData)) ware.Pressed = () =>
        {
            Game.Events.Log($"{Given.Referral}_{pack.PowerupQuantity}_SHOP_POWERUP_CLICKED");
            packs.Leave();
            if (CanPay(pack.EquivalentCreditsQuantity)) Run(() => BuyPowerUps(pack));
        };
    }

    async Task BuyPowerUps(PowerupsData pack)
    {
        if (!await Game.Dialogs.Confirms("Power-ups", $"This will cost {Quantity.Of(pack.EquivalentCreditsQuantity, "Glintcoin")}.")) return;
        if (await Request(ApiHelper.PurchasePowerups(pack.PowerupQuantity), loading: "Purchasing Powerups...") == null) return;
        Game.Dialogs.ShowToast("Purchase Successful, Claim now!");
        Show(Data);
    }
}
