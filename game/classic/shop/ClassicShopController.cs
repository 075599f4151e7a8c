namespace Vantrel.Game;

/// <summary>
/// The classic shop, which sells kits and power-ups. For everything else it leads to the modern shop.
/// </summary>
[Classic]
public sealed class ClassicShopController() : ShopControllerBase<ClassicShopView>(new())
{
    protected override void OnStart()
    {
        base.OnStart();
        View.KitPressed = index => ShowKit(Data.CoachKits[index], index);
        View.PowerUps.More.Pressed = GetMorePowerUps;
        AutoRefresh(Refresh);
    }

    protected override void Show(ShopPage data) => View.Show(data, Game.Manager);

    protected override void OpenGlintcoinSection() => Game.Go(new ToShop("shop_popup", ToShop.Glintcoins));
}
