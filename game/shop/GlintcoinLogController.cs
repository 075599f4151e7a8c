namespace Vantrel.Game;

[Page("CreditsLogPopup", "Glintcoins", Icon.HandCoin, Place = PagePlace.Above)]
public sealed record ToGlintcoinLog : Route;

public sealed class GlintcoinLogController : BaseController<GlintcoinLog, ToGlintcoinLog>
{
    protected override void Start() => Follow(
        Rooms.OfManager(Game.Manager.UserId), () => Load(View, ApiHelper.CreditsPageUrl(), page => View.Show(page.CreditsLogData)));
}
