namespace Vantrel.Game;

/// <param name="Referral">Where the manager comes from.</param>
/// <param name="ScrollToSection">The counter that he wants, if it isn't the first one.</param>
/// <param name="AutoOpenGetMorePanel">He wants more power-ups, and sees their packs at once.</param>
[Page(PageNames.Shop, "Shop", Icon.Store, Place = PagePlace.OverPage, Tab = Tab.Shop, Feature = Feature.Shop)]
public sealed record ToShop(string Referral = "shop_popup", string ScrollToSection = "", bool AutoOpenGetMorePanel = false) : Way
{
    public const string Glintcoins = "Credits", Membership = "Corvalant";

    /// <summary>Where whoever lacks coach cards comes from.</summary>
    public const string FromCoach = "personal_coach";

    /// <summary>There is one counter only.</summary>
    protected internal override bool HasClassic => ScrollToSection == "";
}
