/*
 * Wires the settings popup, which has a switch for the sound and tiles that lead to other pages.
 * The controller's start method reads the current sound setting and gives each tile its
 * destination through Wire, which closes the popup before going there. The view only creates the
 * controls and lays them out.
 */
namespace Vantrel.Game;

/// <summary>What is behind the cogwheel: quiet, and the ways to what isn't part of the game itself.</summary>
[Template("SettingsPanel")]
public sealed class SettingsPanelController : BaseController<SettingsPanelView>
{
    protected override void start()
    {
        // The switch says whether sound is on and the game stores whether it is muted, so the
        // value is inverted both ways. It is set before the handler is attached, so opening the
        // popup logs no click.
        view.Sound.On = !game.muted;
        view.Sound.Changed = on =>
        {
            game.logEventOnServerNewUser("MUTE_SOUND_CLICKED");
            game.muted = !on;
        };
        Wire(view.UserProfile, null, game.gotoSettings);
        // Passes no event name because the action logs its own event, through a different method
        // than Wire uses.
        Wire(view.Search, null, () =>
        {
            game.logEventOnServer("DASHBOARD_SEARCH_CLICKED");
            game.gotoSearchPage();
        });
        Wire(view.GameManual, "TEAM_MANUAL_CLICKED", game.gotoGameManual);
        Wire(view.Forum, "COMPETITION_FORUM_CLICKED", () => game.gotoForum(-1, "", game.current_user_data!.user_id, ""));
        Wire(view.Support, null, game.gotoSupport);
    }

    /// <summary>
    /// A null event name logs nothing. The order matters: the popup is closed before the
    /// destination opens.
    /// </summary>
    void Wire(MenuTile tile, string? event_type, Action there) => tile.Pressed = () =>
    {
        if (event_type != null) game.logEventOnServerNewUser(event_type);
        close();
        there();
    };
}

public sealed class SettingsPanelView : PopupView
{
    public readonly Switch Sound = new("Music and sounds") { Grow = 1 };
    public readonly MenuTile
        UserProfile = new("Your account", Icon.AccountCog, Palette.Blue),
        Search = new("Search", Icon.Magnify, Palette.Blue),
        GameManual = new("Game manual", Icon.BookOpenPageVariant, Palette.Green),
        Forum = new("Forum", Icon.Forum, Palette.Violet),
        Support = new("Support", Icon.Lifebuoy, Palette.Orange);

    /// <summary>
    /// Four tiles fill a grid of two columns, and Support has a row of its own below it.
    /// </summary>
    protected override Node Build() => new Dialog("Settings", "", new Column
    {
        Gap = Space.Medium,
        Children =
        [
            new Panel
            {
                Tone = Tone.Well,
                Padding = new Inset(Space.Medium + 4, Space.Tiny),
                Children = [new Row { Gap = Space.Medium, Children = [new Symbol(Icon.VolumeHigh, Palette.Quiet, 36), Sound] }],
            },
            new Column { Gap = Space.Small, Children = [new Grid { Columns = 2, Gap = Space.Small, Children = [UserProfile, Search, GameManual, Forum] }, Support] },
        ],
    });
}
