namespace Vantrel.Game;

[Page("NetworthPopup", "Worth", Icon.CashMultiple, Placement = PagePlacement.Popup)]
public sealed record ToNetWorth : Route;

/// <summary>
/// Shows the club's net worth and its components. Cached values are shown until the server has sent new ones.
/// </summary>
public sealed class NetWorthController : BaseController<NetWorthView, ToNetWorth>
{
    protected override void OnStart()
    {
        View.Close.Pressed = Close;
        View.Share.Pressed = () =>
        {
            Game.Events.Log("NET_WORTH_SHARE_CLICKED");
            Game.Images.ShareScreenshot("Net worth", "");
        };
        View.RefreshButton.Pressed = Refresh;
        Subscribe(Rooms.OfManager(Game.Manager.UserId), Refresh);
    }

    void Refresh()
    {
        var cache = CachedResponse<NetWorthData>.In(Game.Preferences, "networth_components_data");
        Load(View, ApiHelper.GetNetWorthComponents(), ShowNetWorth, cache);
    }

    void ShowNetWorth(NetWorthData data) => View.Show(data.Breakdown, Game.Manager.ClubLogoUrl, Game.Manager.TeamName);
}
