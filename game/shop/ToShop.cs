using System.Text.Json.Serialization;

namespace Vantrel.Game;

/// <param name="Referral">The page from which the manager came to the shop.</param>
/// <param name="ScrollToSection">The section to open, such as <see cref="Glintcoins"/>; empty for the first
/// one.</param>
/// <param name="OpensPowerUpPacks">Whether to show the packs of power-ups immediately.</param>
[Page(PageNames.Shop, "Shop", Icon.Store, Placement = PagePlacement.OverPage, Tab = Tab.Shop, Feature = Feature.Shop)]
public sealed record ToShop(
    string Referral = "shop_popup",
    string ScrollToSection = "",
    [property: JsonPropertyName("auto_open_get_more_panel")] bool OpensPowerUpPacks = false
) : Route
{
    public const string Glintcoins = "Credits";
    public const string Membership = "Corvalant";

    /// <summary>The <see cref="Referral"/> of managers who come from the coach to get more cards.</summary>
    public const string CoachReferral = "personal_coach";

    /// <summary>The classic shop only has the first section.</summary>
    protected internal override bool SupportsClassic => ScrollToSection == "";
}
