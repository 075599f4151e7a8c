/*
 * Fills in for any template by showing a notice with a title worked out from the template's name.
 * The controller sets the view's title, text and Back action in start, before the page is first
 * seen. The view decides from its parent whether it sits inside the page layout or stands alone,
 * and dims, blocks and takes Escape only when alone.
 */
using System.Text.RegularExpressions;

namespace Vantrel.Game;

/// <summary>Stands in for a page that isn't built yet: it says so, and leads back.</summary>
public sealed partial class ComingController(string template) : BaseController<ComingView>
{
    /// <summary>What managers call the pages whose templates are named otherwise.</summary>
    static readonly Dictionary<string, string> names = new(StringComparer.OrdinalIgnoreCase)
    {
        ["CentralisedLeaderboardPopup"] = "Rankings",
        ["CreditsPage"] = "Glintcoins",
        ["MRPPage"] = "Reputation",
        ["OneStopShopPopup"] = "Shop",
        ["PlayNowOpponentSelectionPage"] = "T20 challenge",
        ["SetOrderNewPage"] = "Line-up",
        ["SocialPage"] = "Friends",
        ["TeamMatchesPage"] = "League fixtures",
        ["VessiPopup"] = "Messages",
    };

    /// <summary>
    /// One class serves many templates, so the name comes from the constructor and not from an
    /// attribute or the type, as in the base.
    /// </summary>
    public override string Template => template;

    protected override void start()
    {
        view.Title = Title(template);
        // Reads the title back from the view, so the title has to be set first.
        view.Words.Text = $"\"{view.Title}\" is still being built, manager. I'll tell you as soon as you can come in!";
        view.Back.Pressed = back;
    }

    void back()
    {
        // A popup only closes. Otherwise the layout goes back, and the dashboard opens if there is
        // no layout controller or it reports that it didn't go back.
        if (Page.Parent == game.popup_canvas) close();
        else if (game.getCurrentPageLayoutController()?.goBack() != true) game.gotoDashboard();
    }

    /// <summary>"AlliancePageNew": "Alliance".</summary>
    static string Title(string template) => names.GetValueOrDefault(template) ?? Humps().Replace(Kinds().Replace(template, ""), " ").Trim();

    [GeneratedRegex("Page|Popup|New")]
    private static partial Regex Kinds();

    /// <summary>
    /// Matches the empty spot between a small letter or digit and a capital, so "F5Ladder" gives
    /// "F5 Ladder" while a run of capitals stays whole.
    /// </summary>
    [GeneratedRegex("(?<=[a-z0-9])(?=[A-Z])|_")]
    private static partial Regex Humps();
}

public sealed class ComingView : PageView
{
    public readonly Message Words = new("", Mood.Thinking);
    public readonly Button Back = new("Back") { Grow = 1 };

    public ComingView() => (Note, Solid) = ("Coming soon", true);

    bool Framed => Parent?.Name == nameof(PageLayoutView.MainContainer);

    public override bool Modal => !Framed;

    protected override bool OnLooseKey(KeyPress key)
    {
        // Inside the layout the key is left unhandled; alone, Escape does the same as the button.
        if (Framed || key.Key != Key.Escape) return false;
        Back.Press();
        return true;
    }

    protected override void Draw(SKCanvas canvas)
    {
        if (!Framed) canvas.Box(Box, 0, Palette.Night.Faint(.8f));
    }

    protected override Node Build() => new Column
    {
        Anchor = new(.5f, .5f),
        Width = Screen.PageWidth - 2 * Space.Edge,
        Children = [Words, new Dialog("", "", null, Back)],
    };
}
