namespace Vantrel.Game;

/// <summary>
/// Leads to the members' house, or to the page about the benefits of membership if the manager isn't a member.
/// </summary>
[Page("CorvalantPage", "Corvalant", Icon.Crown)]
[InMenu(MenuSection.Members, 1, "CLICKED_LEFT_MENU_BUY_CORVALANT", Sells = true)]
public sealed record ToMembership(string Referral = "TOP_MENU") : Route
{
    protected internal override Route Resolve(GameManager game) =>
        game.Manager.IsGuest || game.Manager.IsMember ? this : new ToMemberFeatures(0, "Hud-" + Referral);
}
