namespace Vantrel.Game;

public sealed class ShopController() : ShopKeeper<ShopView>(new())
{
    static readonly string[] counters = ["", ToShop.Glintcoins, ToShop.Membership];

    ToShop? entered;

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
    }

    protected override void ShowGlintcoins() => View.Departments.Choose(1);

    protected override void Show(OneStopShopOfferData data)
    {
        View.Show(data, Game.Manager);
        foreach (var (i, ware) in View.CoachKits.Index()) ware.Pressed = () => ShowKit(data.CardsData[i], i);
        foreach (var (i, ware) in View.PowerUpKits.Index()) ware.Pressed = () => ShowKit(data.PowerupKitData[i], i);
        bool sells = data.CreditsProductIdAndQuantityMapping.Count > 0;
        View.Glintcoins.Show(sells ? PracticeWares.Glintcoins : [], data.NextGlintcoinPackIn);
        View.Membership.Show(Game.Manager, sells ? PracticeWares.Memberships : []);
        // the largest pack stands first
        foreach (var (ware, pack) in View.Glintcoins.Packs.Zip(PracticeWares.Glintcoins.OrderByDescending(pack => pack.Quantity)))
            ware.Pressed = () => Run(() => Buy($"{pack.Quantity} Glintcoins", pack.PriceString, pack.Label));
        foreach (var (ware, pack) in View.Membership.Packs.Zip(PracticeWares.Memberships))
            ware.Pressed = () => Run(() => Buy($"{pack.Months} months of Corvalant", pack.PriceString, pack.Name));
        ShowWantedPacks();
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
        Data.CanCollectDailyReward = false;
        Show(Data);
    }

    async Task BuyYouth()
    {
        if (Data.PlayerData.Available > 0 && !CanPay(Data.PlayerData.Cost)) return;
        if (await Request(ApiHelper.BuyAPlayerFromStore()) is not { } bought) return;
        Game.Events.LogPurchase($"STORE_SCOUT_AVAILABLE_{Data.PlayerData.Available}_STARS_{Data.PlayerData.Stars}_SUCCESS");
        await Game.Show(new SignedPopup(bought.PlayerData)).Left();
        Game.Go(new ToPlayer(bought.PlayerData.Id));
    }

    async Task BuyOffer()
    {
        var offer = Data.InGameOfferData;
        Game.Events.LogNewUser("INGAME_OFFER_CLICKED");
        if (!await Game.Dialogs.Confirms(offer.ConfirmationText, $"Confirm your purchase for {offer.CreditsRequired} Glintcoins.")) return;
        if (!CanPay(offer.CreditsRequired) || await Request(ApiHelper.BuyInGameOffer(offer.Id)) is not { } answer) return;
        Game.Dialogs.ShowBubbleToast(answer.Message ?? "");
        Game.Go(answer.RedirectToPccPage ? new ToPersonalCoach() : new ToHome());
    }
}
