/*
 * Opens the Glintcoin log as a popup, and subscribes to the manager's room with a callback that
 * loads the payments into the view.
 */
namespace Vantrel.Game;

[Page("CreditsLogPopup", "Glintcoins", Icon.HandCoin, Placement = PagePlacement.Popup)]
public sealed record ToGlintcoinLog : Route;

public sealed class GlintcoinLogController : BaseController<GlintcoinLogView, ToGlintcoinLog>
{
    protected override void OnStart() =>
        Subscribe(Rooms.OfManager(Game.Manager.UserId), () =>
            Load(View, ApiHelper.GetGlintcoinsPage(), page => View.Show(page.Payments))
        );
}
