namespace Vantrel.Game;

public sealed class ShopController : BaseController<ShopView, ToShop>
{
    static readonly string[] counters = ["", ToShop.Glintcoins, ToShop.Membership];

    OneStopShopOfferData data = new();
    ToShop? entered;
    bool packsWanted;

    CurrentUserData Manager => Game.Manager;

    protected override void Start()
    {
        Game.Events.LogPurchase("SHOP_POPUP_SEEN");
        Wire(View.PowerUps.Open, new ToPowerUps());
        View.DailyKit.Pressed = View.DailyKit.Open.Pressed = () => Run(OpenDailyKit);
        View.Youth.Pressed = View.Youth.Buy.Pressed = () => Run(BuyYouth);
        View.PowerUps.More.Pressed = ShowPowerUpPacks;
        View.Membership.Features.Pressed = () => Game.Go(new ToMemberFeatures(0, "shop"));
        Wire(View.Glintcoins.Log, new ToGlintcoinLog());
        View.Offer.Pressed = View.Offer.Buy.Pressed = () => Run(BuyOffer);
        Enter();
        Look();
    }

    protected override void ShownAgain()
    {
        if (!ReferenceEquals(Given, entered)) Enter();
        Look();
    }

    /// <summary>Goes to the counter that is wanted, also from another one.</summary>
    void Enter()
    {
        entered = Given;
        View.Departments.Choose(Math.Max(0, Array.IndexOf(counters, Given.ScrollToSection)));
        packsWanted = Given.AutoOpenGetMorePanel;
    }

    void Look() => Load(View, ApiHelper.OneStopPageOfferUrl(), Show);

    void Show(OneStopShopOfferData data)
    {
        this.data = data;
        View.Show(data, Manager);
        foreach (var (i, ware) in View.CoachKits.Index()) ware.Pressed = () => ShowKit(data.CardsData[i], i);
        foreach (var (i, ware) in View.PowerUpKits.Index()) ware.Pressed = () => ShowKit(data.PowerupKitData[i], i);
        bool sells = data.CreditsProductIdAndQuantityMapping.Count > 0;
        View.Glintcoins.Show(sells ? PracticeWares.Glintcoins : [], data.NextGlintcoinPackIn);
        View.Membership.Show(Manager, sells ? PracticeWares.Memberships : []);
        // the largest pack stands first
        foreach (var (ware, pack) in View.Glintcoins.Packs.Zip(PracticeWares.Glintcoins.OrderByDescending(pack => pack.Quantity)))
            ware.Pressed = () => Run(() => Buy($"{pack.Quantity} Glintcoins", pack.PriceString, pack.Label));
        foreach (var (ware, pack) in View.Membership.Packs.Zip(PracticeWares.Memberships))
            ware.Pressed = () => Run(() => Buy($"{pack.Months} months of Corvalant", pack.PriceString, pack.Name));
        if (packsWanted) ShowPowerUpPacks();
        packsWanted = false;
        Run(async () =>
        {
            if (await Request(ApiHelper.CreditsPageUrl(), quiet: true) is { } page) View.Glintcoins.Show(page);
        });
    }

    async Task Buy(string name, string price, string ware)
    {
        if (!await Game.Dialogs.Confirms(name, $"They cost {price} of practice money. No real money is taken.", "Buy", "Cancel")) return;
        if (await Request(ApiHelper.BuyForPracticeMoney(ware)) is not { } answer) return;
        Game.Dialogs.ShowToast(answer.Message ?? "");
        Look();
    }

    void ShowKit(ChestData kit, int number)
    {
        Game.Events.LogPurchase($"STORE_PERSONALCOACH_{kit.KitName}_CLICKED");
        var popup = Show(KitPopup.Of(kit, number, data.DivisionName));
        popup.Buy.Pressed = () => Run(async () =>
        {
            popup.Leave();
            await BuyKits(kit, number);
            Show(data);
        });
    }

    void ShowKit(PowerupKit kit, int number)
    {
        Game.Events.LogPurchase($"STORE_PERSONALCOACH_{kit.KitName}_CLICKED");
        var popup = Show(KitPopup.Of(kit, number));
        popup.Buy.Pressed = () => Run(async () =>
        {
            Game.Events.LogNewUser(kit.KitName + "_BUY_CLICKED");
            popup.Leave();
            if (!CanPay(kit.Cost) || await Request(ApiHelper.BuyPcCardUsingCreditsUrl(kit.Id, 1, kit.NextCycleId)) is not { } rewards) return;
            await Game.OpenKit(Prize.Of(rewards), KitWares.PowerUps(number));
            Look();
        });
    }

    /// <summary>Who can't is led to more Glintcoins.</summary>
    bool CanPay(int glintcoins)
    {
        if (Manager.Credits >= glintcoins) return true;
        Game.Dialogs.ShowToast("You don't have enough glintcoins");
        View.Departments.Choose(1);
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

    /// <summary>The free kit. Members can have their reward of the day once more there.</summary>
    async Task OpenDailyKit()
    {
        Game.Events.LogNewUser("NEW_DAILY_KIT_CLICKED");
        if (await Request(ApiHelper.CollectDailyKit()) is not { } kit) return;
        bool doubles = false;
        await Game.OpenKit(Prize.Of(kit), KitTiers.Of("daily_kit"), prepare: view =>
        {
            (view.BonusButton.Active, view.BonusButton.Text) = (kit.BonusPercentageText != "", kit.BonusPercentageText);
            view.BonusButton.Pressed = () =>
            {
                Game.Events.LogNewUser("DAILY_LOGIN_BONUS_CLICKED");
                doubles = true;
                view.Leave();
            };
        });
        if (doubles && await Request(ApiHelper.CollectBonusRewardsForVideoWatch("UNITY-App"), loading: "Collecting Bonus Rewards!") is { } bonus)
            Game.Dialogs.ShowToast(bonus.Message ?? "You have successfully claimed the bonus reward!");
        data.CanCollectDailyReward = false;
        Show(data);
    }

    async Task BuyYouth()
    {
        if (data.PlayerData.Available > 0 && !CanPay(data.PlayerData.Cost)) return;
        if (await Request(ApiHelper.BuyAPlayerFromStore()) is not { } bought) return;
        Game.Events.LogPurchase($"STORE_SCOUT_AVAILABLE_{data.PlayerData.Available}_STARS_{data.PlayerData.Stars}_SUCCESS");
        await Game.Show(new SignedPopup(bought.PlayerData)).Left();
        Game.Go(new ToPlayer(bought.PlayerData.Id));
    }

    async Task BuyOffer()
    {
        var offer = data.InGameOfferData;
        Game.Events.LogNewUser("INGAME_OFFER_CLICKED");
        if (!await Game.Dialogs.Confirms(offer.ConfirmationText, $"Confirm your purchase for {offer.CreditsRequired} Glintcoins.")) return;
        if (!CanPay(offer.CreditsRequired) || await Request(ApiHelper.BuyInGameOffer(offer.Id)) is not { } answer) return;
        Game.Dialogs.ShowBubbleToast(answer.Message ?? "");
        Game.Go(answer.RedirectToPccPage ? new ToPersonalCoach() : new ToHome());
    }

    void ShowPowerUpPacks()
    {
        var packs = Show(new PowerUpPacks(data.PowerupsData, data.NextPowerupIn));
        foreach (var (ware, pack) in packs.Packs.Zip(data.PowerupsData)) ware.Pressed = () =>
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
        Show(data);
    }
}
