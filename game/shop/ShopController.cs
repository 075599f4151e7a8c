namespace Vantrel.Game;

public sealed class ShopController() : ShopControllerBase<ShopView>(new())
{
    static readonly string[] sections = ["", ToShop.Glintcoins, ToShop.Membership];

    ToShop? enteredRoute;

    protected override void OnStart()
    {
        base.OnStart();
        View.PowerUps.More.Pressed = GetMorePowerUps;
        View.Tabs.Changed += counter =>
        {
            if (sections[counter] == ToShop.Glintcoins)
                Game.Events.LogPurchase("CREDITS_PAGE_VISITED");
        };
        View.Membership.BenefitsButton.Pressed = () => Game.Go(new ToMembership("shop"));
        Wire(View.Glintcoins.LogButton, new ToGlintcoinLog());
        View.Glintcoins.FreeLink.Pressed = () =>
            Run(async () =>
            {
                await Game.OpenPopup(new ToFreeGlintcoins()).UntilClosed();
                Refresh();
            });
        Wire(View.Glintcoins.HelpButton, new ToGameManualCategory(ManualTopic.Glintcoins));
        OpenRequestedSection();
        Subscribe(Rooms.OfManager(Game.Manager.UserId), Refresh);
    }

    protected override void OnResumed()
    {
        if (!ReferenceEquals(Args, enteredRoute))
            OpenRequestedSection();
        Refresh();
    }

    /// <summary>Opens the requested section, even if the shop is already open in a different one.</summary>
    void OpenRequestedSection()
    {
        enteredRoute = Args;
        View.Tabs.Select(Math.Max(0, Array.IndexOf(sections, Args.ScrollToSection)));
    }

    protected override void OpenGlintcoinSection() => View.Tabs.Select(1);

    protected override void Show(ShopPage data)
    {
        View.Show(data, Game.Manager);
        foreach (var (i, tile) in View.CoachKits.Index())
            tile.Pressed = () => ShowKit(data.CoachKits[i], i);
        bool sells = data.GlintcoinProducts.Count > 0;
        View.Glintcoins.Show(sells ? PracticePackages.Glintcoins : [], data.SecondsUntilGlintcoinPack);
        View.Membership.Show(Game.Manager, sells ? PracticePackages.Memberships : []);
        // the tiles start with the largest pack
        foreach (
            var (tile, pack) in View.Glintcoins.Packs.Zip(
                PracticePackages.Glintcoins.OrderByDescending(pack => pack.Glintcoins)
            )
        )
            tile.Pressed = () =>
            {
                Game.Events.LogPurchase("OVERVIEW_BUY_CREDITS_CLICKED");
                Run(() => BuyForPracticeMoney($"{pack.Glintcoins} Glintcoins", pack.PriceText, pack.ProductId));
            };
        foreach (var (tile, pack) in View.Membership.Packs.Zip(PracticePackages.Memberships))
            tile.Pressed = () =>
                Run(() => BuyForPracticeMoney($"{pack.Months} months of Corvalant", pack.PriceText, pack.ProductId));
        Run(async () =>
        {
            if (await Request(ApiHelper.GetGlintcoinsPage(), quiet: true) is { } page)
                View.Glintcoins.Show(page);
        });
    }

    async Task BuyForPracticeMoney(string name, string price, string ware)
    {
        if (
            !await Game.Dialogs.Confirm(name, $"You'll pay {price} in practice money, not real money.", "Buy", "Cancel")
        )
            return;
        if (await SendOrder(ApiHelper.BuyForPracticeMoney(ware)) is not { } answer)
            return;
        Game.Dialogs.ShowToast(answer);
        Refresh();
    }
}
