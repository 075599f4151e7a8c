/*
 * Lets the manager open one of several websites from a popup, with a reputation reward for the
 * first visit to each. OnStart reads from the preferences which websites have a link and which
 * rewards have been collected. OpenWebsite then logs the press, requests an outstanding reward,
 * closes the popup and opens the link. The kind of a row serves as the key for its link, and
 * RewardedKey derives the key for its reward from it.
 */
namespace Vantrel.Game;

[Page("FacebookConnect", "Play online", Icon.Earth, Placement = PagePlacement.Popup)]
public sealed record ToWebsites : Route
{
    /// <summary>Whether the server's operator has set up any websites.</summary>
    public static bool IsOffered(GameManager game) => WebPage.All.Any(kind => game.Preferences.GetString(kind) != "");
}

/// <summary>Opens the websites where managers meet. Rewards the first visit to each of them.</summary>
public sealed class WebsitesController : BaseController<WebsitesView, ToWebsites>
{
    protected override void OnStart()
    {
        foreach (var row in View.Rows)
        {
            row.Active = Game.Preferences.GetString(row.Kind) != "";
            // Any number but 0 counts as collected; CollectVisitReward stores 1.
            row.HasHadReward = Game.Preferences.GetInt(WebPage.RewardedKey(row.Kind)) != 0;
            row.Pressed = () => Run(() => OpenWebsite(row));
        }
    }

    async Task OpenWebsite(WebsiteRow row)
    {
        Game.Events.LogForNewManager(row.EventName);
        // The request is awaited before the popup closes, but its result doesn't matter here: the
        // link opens even if no reward was given.
        if (!row.HasHadReward)
            await CollectVisitReward(row.Kind);
        Close();
        Game.Server.OpenLink(Game.Preferences.GetString(row.Kind));
    }

    /// <summary>
    /// Remembers the reward only if the server has answered. After a null answer the row offers it
    /// again the next time the popup is opened.
    /// </summary>
    async Task CollectVisitReward(string kind)
    {
        var answer = await Request(ApiHelper.CollectVisitReward(kind), loading: "Collecting reputation");
        if (answer != null)
            Game.Preferences.SetInt(WebPage.RewardedKey(kind), 1);
    }
}

public sealed class WebsitesView : PopupView
{
    /// <summary>
    /// Build places these rows in the dialog in this order, and the controller sets their state and
    /// their action.
    /// </summary>
    public readonly WebsiteRow[] Rows =
    [
        new(WebPage.Group, "Our group", Icon.AccountGroup, Palette.Blue, "WORLDFB_GROUP"),
        new(WebPage.Page, "The game's page", Icon.Cricket, Palette.Green, "WORLDFB_VTGAME"),
        new(WebPage.Website, "Our website", Icon.Earth, Palette.Violet, "WORLDFB_WEBSITE"),
    ];

    protected override Node Build() =>
        new Dialog("Play online", "Meet other managers on the web.", new Column { Gap = Space.Small, Children = Rows });
}

public sealed class WebsiteRow : PressableRow
{
    /// <summary>
    /// Created before the constructor's body runs, which adds it to the contents. Its Active flag
    /// is the only place where the row keeps HasHadReward.
    /// </summary>
    readonly Amount reward = new(Currency.Reputation, $"{WebPage.Reputation}");

    public WebsiteRow(string kind, string name, Icon icon, SKColor color, string eventName)
    {
        Kind = kind;
        EventName = eventName;
        Contents =
        [
            new IconBadge(icon, color, 60),
            new Label(name, TextStyles.Name) { Grow = 1 },
            reward,
            new IconView(Icon.ChevronRight, Palette.Muted, 32),
        ];
    }

    /// <summary>One of the constants in <see cref="WebPage"/>.</summary>
    public string Kind { get; }
    public string EventName { get; }

    /// <summary>Whether the manager has already been rewarded for visiting the website.</summary>
    public bool HasHadReward
    {
        // The two are opposites: a row with HasHadReward set to true has an inactive amount.
        get => !reward.Active;
        set => reward.Active = !value;
    }
}
