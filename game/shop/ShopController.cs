/*
 * Runs the tabbed shop and sells Glintcoin packs and memberships for practice money. The inherited
 * Refresh loads the data and hands it to Show by way of ShowItems, which also runs without a
 * reload, such as after a power-up is opened. Show therefore sets the tiles' handlers anew each
 * time, then requests the Glintcoins page separately.
 */
namespace Vantrel.Game;

public sealed class ShopController() : ShopControllerBase<ShopView>(new())
{
    /// <summary>The name of each tab's section in <see cref="ToShop.ScrollToSection"/>.</summary>
    static readonly string[] sections = ["", ToShop.Glintcoins, ToShop.Membership];

    /// <summary>
    /// Compared by reference, so a new route to the same section opens it again, while resuming
    /// with the old route keeps the tab that the manager has chosen since.
    /// </summary>
    ToShop? enteredRoute;

    protected override void OnStart()
    {
        base.OnStart();
        View.PowerUps.More.Pressed = GetMorePowerUps;
        // Subscribed before OpenRequestedSection runs, so that a tab change raised by it is logged
        // too.
        View.Tabs.Changed += tab =>
        {
            if (sections[tab] == ToShop.Glintcoins)
                Game.Events.LogSalesEvent("CREDITS_PAGE_VISITED");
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
        OpenSection(Args.ScrollToSection);
    }

    /// <summary>
    /// The order of the names must match the tabs. An unknown section gives -1, which becomes 0,
    /// the first tab.
    /// </summary>
    void OpenSection(string section) => View.Tabs.Select(Math.Max(0, Array.IndexOf(sections, section)));

    protected override void OpenGlintcoinSection() => OpenSection(ToShop.Glintcoins);

    protected override void Show(ShopPage data)
    {
        View.Show(data, Game.Manager);
        // Tiles and kits share an index, so a tile without a kit would fail when pressed.
        foreach (var (i, tile) in View.CoachKits.Index())
            tile.Pressed = () => ShowKit(data.CoachKits[i], i);
        // The server's list only decides whether anything is sold; the packs themselves come from
        // PracticePackages.
        bool sellsPacks = data.GlintcoinProducts.Count > 0;
        ShowGlintcoinPacks(sellsPacks ? PracticePackages.Glintcoins : [], data.SecondsUntilGlintcoinPack);
        ShowMemberships(sellsPacks ? PracticePackages.Memberships : []);
        Run(LoadBalance);
    }

    void ShowGlintcoinPacks(IReadOnlyList<GlintcoinPack> packs, int secondsUntilNext)
    {
        View.Glintcoins.Show(packs, secondsUntilNext);
        // the tiles start with the largest pack
        var sortedPacks = packs.OrderByDescending(pack => pack.Glintcoins);
        // The view gets the packs unsorted, but the handlers need the tiles' order: packs of 50,
        // 200 and 100 are paired as 200, 100, 50.
        foreach (var (tile, pack) in View.Glintcoins.Packs.Zip(sortedPacks))
            tile.Pressed = () =>
            {
                Game.Events.LogSalesEvent("OVERVIEW_BUY_CREDITS_CLICKED");
                Run(() =>
                    BuyForPracticeMoney(
                        $"{pack.Glintcoins} Glintcoins",
                        pack.PriceText,
                        pack.ProductId,
                        rule: " You can have one pack a season."
                    )
                );
            };
    }

    void ShowMemberships(IReadOnlyList<MembershipPack> packs)
    {
        View.Membership.Show(Game.Manager, packs);
        // Paired in the list's own order, without sorting, so the tiles must keep that order.
        foreach (var (tile, pack) in View.Membership.Packs.Zip(packs))
            tile.Pressed = () =>
                Run(() => BuyForPracticeMoney($"{pack.Months} months of Corvalant", pack.PriceText, pack.ProductId));
    }

    async Task LoadBalance()
    {
        // If this fails, the section stays as ShowGlintcoinPacks left it.
        if (await Request(ApiHelper.GetGlintcoinsPage(), quiet: true) is { } page)
            View.Glintcoins.Show(page);
    }

    /// <param name="rule">A sentence to add to the question, after a space.</param>
    async Task BuyForPracticeMoney(string name, string price, string productId, string rule = "")
    {
        string question = $"You'll pay {price} in practice money, not real money.{rule}";
        if (!await Game.Dialogs.Confirm(name, question, "Buy", "Cancel"))
            return;
        // Needs no Refresh here, because SendOrder has already started one when there is no
        // answer.
        if (await SendOrder(ApiHelper.BuyForPracticeMoney(productId)) is not { } answer)
            return;
        Game.Dialogs.ShowToast(answer);
        Refresh();
    }
}
