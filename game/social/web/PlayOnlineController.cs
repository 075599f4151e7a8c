namespace Vantrel.Game;

[Page("FacebookConnect", "Play online", Icon.Earth, Place = PagePlace.Above)]
public sealed record ToPlayOnline : Way
{
    /// <summary>Whoever runs the server has named a place.</summary>
    public static bool IsOffered(GameManager game) => WebPlace.All.Any(place => game.Preferences.GetString(place) != "");
}

/// <summary>Leads to the places on the web where managers meet. The first visit to each is paid.</summary>
public sealed class PlayOnlineController : BaseController<PlayOnlineView, ToPlayOnline>
{
    protected override void Start()
    {
        foreach (var row in View.Rows)
        {
            row.Active = Game.Preferences.GetString(row.Kind) != "";
            row.IsPaid = Game.Preferences.GetInt(WebPlace.PaidAs(row.Kind)) != 0;
            row.Pressed = () => Run(() => Visit(row));
        }
    }

    async Task Visit(WebPlaceRow row)
    {
        Game.Events.LogNewUser(row.Log);
        if (!row.IsPaid && await Request(ApiHelper.CollectMrpForFbButtonClick(row.Kind), "Collecting reputation") != null)
            Game.Preferences.SetInt(WebPlace.PaidAs(row.Kind), 1);
        Close();
        Game.Server.OpenLink(Game.Preferences.GetString(row.Kind));
    }
}

public sealed class PlayOnlineView : PopupView
{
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
    readonly Amount pay = new(Currency.Reputation, $"{WebPlace.Reputation}");

    public WebPlaceRow(string kind, string name, Icon icon, SKColor color, string log)
    {
        (Kind, Log) = (kind, log);
        Parts = [new Medal(icon, color, 60), new Label(name, Letter.Name) { Grow = 1 }, pay, new Symbol(Icon.ChevronRight, Palette.Quiet, 32)];
    }

    /// <summary>A <see cref="WebPlace"/>.</summary>
    public string Kind { get; }
    public string Log { get; }

    /// <summary>He has been there, and earned what it pays.</summary>
    public bool IsPaid { get => !pay.Active; set => pay.Active = !value; }
}
