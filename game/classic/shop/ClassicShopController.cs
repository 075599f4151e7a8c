namespace Vantrel.Game;

/// <summary>The classic shop, which sells kits and power-ups. For everything else it leads to the current shop.</summary>
[Classic]
public sealed class ClassicShopController() : ShopKeeper<ClassicShopView>(new())
{
    protected override void Start()
    {
        base.Start();
        View.Chosen = kit => ShowKit(Data.CardsData[kit], kit);
        View.PowerUps.More.Pressed = GetMorePowerUps;
        FollowOwn(Look);
    }

    protected override void Show(OneStopShopOfferData data) => View.Show(data, Game.Manager);

    protected override void ShowGlintcoins() => Game.Go(new ToShop("shop_popup", ToShop.Glintcoins));
}
