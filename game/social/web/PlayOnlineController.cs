/*
 * Shows a popup of websites, and opens the one that is pressed after trying to collect the reward
 * for a first visit. The kind of a row ties everything together: it is the preference key of the
 * link, the argument of the reward request, and the source of the key under which the reward is
 * remembered. Start sets up the rows from these preferences, and Visit updates them.
 */
namespace Vantrel.Game;

[Page("FacebookConnect", "Play online", Icon.Earth, Place = PagePlace.Above)]
public sealed record ToPlayOnline : Route
{
    /// <summary>Whether the operator of the server has named any website.</summary>
    public static bool IsOffered(GameManager game) => WebPlace.All.Any(place => game.Preferences.GetString(place) != "");
}

/// <summary>Leads to the websites where managers meet. The first visit to each is rewarded.</summary>
public sealed class PlayOnlineController : BaseController<PlayOnlineView, ToPlayOnline>
{
    protected override void Start()
    {
        foreach (var row in View.Rows)
        {
            // A website without a link in the preferences gets an inactive row.
            row.Active = Game.Preferences.GetString(row.Kind) != "";
            row.IsPaid = Game.Preferences.GetInt(WebPlace.PaidAs(row.Kind)) != 0;
            row.Pressed = () => Run(() => Visit(row));
        }
    }

    async Task Visit(WebPlaceRow row)
    {
        Game.Events.LogNewUser(row.Log);
        // A null answer leaves the preference as it was, so the reward can be requested again when
        // the popup is next opened. The website opens in either case. Setting row.IsPaid isn't
        // needed here, because the popup closes next and Start reads the preference anew.
        if (!row.IsPaid && await Request(ApiHelper.CollectMrpForFbButtonClick(row.Kind), "Collecting reputation") != null)
            Game.Preferences.SetInt(WebPlace.PaidAs(row.Kind), 1);
        Close();
        Game.Server.OpenLink(Game.Preferences.GetString(row.Kind));
    }
}

public sealed class PlayOnlineView : PopupView
{
    /// <summary>
    /// The controller changes these same instances that Build puts into the dialog, so its settings
    /// show up there.
    /// </summary>
    public readonly WebPlaceRow[] Rows =
    [
        new(WebPlace.Group, "Our group", Icon.AccountGroup, Palette.Blue, "WORLDFB_GROUP"),
        new(WebPlace.Page, "The game's page", Icon.Cricket, Palette.Green, "WORLDFB_VTGAME"),
        new(WebPlace.Website, "Our website", Icon.Earth, Palette.Violet, "WORLDFB_WEBSITE"),
    ];

    protected override Node Build() => new Dialog("Play online", "Meet other managers on the web.", new Column { Gap = Space.Small, Children = Rows });
}

public sealed class WebPlaceRow : TouchRow
{
    /// <summary>
    /// Also holds the state of IsPaid: the amount is active only while the reward is still to be
    /// had.
    /// </summary>
    readonly Amount pay = new(Currency.Reputation, $"{WebPlace.Reputation}");

    public WebPlaceRow(string kind, string name, Icon icon, SKColor color, string log)
    {
        (Kind, Log) = (kind, log);
        Parts = [new Medal(icon, color, 60), new Label(name, Letter.Name) { Grow = 1 }, pay, new Symbol(Icon.ChevronRight, Palette.Quiet, 32)];
    }

    /// <summary>One of the constants in <see cref="WebPlace"/>.</summary>
    public string Kind { get; }
    public string Log { get; }

    /// <summary>Whether the manager has had the reward for the first visit.</summary>
    public bool IsPaid { get => !pay.Active; set => pay.Active = !value; }
}
