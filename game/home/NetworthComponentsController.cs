namespace Vantrel.Game;

/// <summary>What the club is worth, and why. The figures that are known are shown at once, and those of the server as soon as they are there.</summary>
[Template("NetworthPopup")]
public sealed class NetworthComponentsController : BaseController<NetworthPopupView>
{
    const string Known = "networth_components_data";

    protected override void start()
    {
        view.Close.Pressed = close;
        view.Share.Pressed = () =>
        {
            game.logEventOnServer("NET_WORTH_SHARE_CLICKED");
            game.shareScreenshot("Net worth", "");
        };
        var known = Json.tryFromJSON<NetworthComponentsData>(game.preferences.getString(Known));
        if (known != null) renderNetworthComponentsData(known);
        run(() => getNetworthComponentsData(is_first: known == null));
    }

    async Task getNetworthComponentsData(bool is_first)
    {
        var data = await request<NetworthComponentsData>(ApiHelper.getNetworthComponentsData(), loader: is_first ? view.Loader : null, quiet: !is_first);
        if (data != null)
        {
            game.preferences.setString(Known, data.encodeToJSON());
            renderNetworthComponentsData(data);
        }
        else if (is_first) close();
    }

    void renderNetworthComponentsData(NetworthComponentsData data) =>
        view.Show(data.components_values, game.current_user_data?.club_logo_url ?? "", game.current_user_data?.team_name ?? "");
}
