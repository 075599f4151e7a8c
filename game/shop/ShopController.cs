namespace Vantrel.Game;

public sealed class ShopController() : ShopKeeper<ShopView>(new())
{
    static readonly string[] counters = ["", ToShop.Glintcoins, ToShop.Membership];

    ToShop? entered;

    protected override void Start()
    {
        base.Start();
        View.PowerUps.More.Pressed = GetMorePowerUps;
        View.Departments.Changed += counter =>
        {
            if (counters[counter] == ToShop.Glintcoins) Game.Events.LogPurchase("CREDITS_PAGE_VISITED");
        };
        View.Membership.Features.Pressed = () => Game.Go(new ToMembership("shop"));
        Wire(View.Glintcoins.Log, new ToGlintcoinLog());
        View.Glintcoins.Free.Pressed = () => Run(async () =>
        {
            await Game.Open(new ToFreeGlintcoins()).Left();
            Look();
        });
        Wire(View.Glintcoins.HelpButton, new ToGameManualCategory(ManualPart.Glintcoins));
        Enter();
        Follow(Rooms.OfManager(Game.Manager.UserId), Look);
    }

    protected override void ShownAgain()
    {
        if (!ReferenceEquals(Args, entered)) Enter();
        Look();
    }

    /// <summary>Opens the section that was asked for, also when the shop is already open at another one.</summary>
    void Enter()
    {
        entered = Args;
        View.Departments.Choose(Math.Max(0, Array.IndexOf(counters, Args.ScrollToSection)));
    }

    protected override void ShowGlintcoins() => View.Departments.Choose(1);

    protected override void Show(OneStopShopOfferData data)
    {
        View.Show(data, Game.Manager);
        foreach (var (i, ware) in View.CoachKits.Index()) ware.Pressed = () => ShowKit(data.CardsData[i], i);
        bool sells = data.CreditsProductIdAndQuantityMapping.Count > 0;
        View.Glintcoins.Show(sells ? PracticeWares.Glintcoins : [], data.NextGlintcoinPackIn);
        View.Membership.Show(Game.Manager, sells ? PracticeWares.Memberships : []);
        // the largest pack comes first
        foreach (var (ware, pack) in View.Glintcoins.Packs.Zip(PracticeWares.Glintcoins.OrderByDescending(pack => pack.Quantity)))
            ware.Pressed = () =>
            {
                Game.Events.LogPurchase("OVERVIEW_BUY_CREDITS_CLICKED");
                Run(() => Buy($"{pack.Quantity} Glintcoins", pack.PriceString, pack.Label));
            };
        foreach (var (ware, pack) in View.Membership.Packs.Zip(PracticeWares.Memberships))
            ware.Pressed = () => Run(() => Buy($"{pack.Months} months of Corvalant", pack.PriceString, pack.Name));
        Run(async () =>
        {
            if (await Request(ApiHelper.CreditsPageUrl(), quiet: true) is { } page) View.Glintcoins.Show(page);
        });
    }

    async Task Buy(string name, string price, string ware)
    {
        if (!await Game.Dialogs.Confirms(name, $"They cost {price} of practice money. No real money is taken.", "Buy", "Cancel")) return;
        if (await Order(ApiHelper.BuyForPracticeMoney(ware)) is not { } answer) return;
        Game.Dialogs.ShowToast(answer);
        Look();
    }
}
