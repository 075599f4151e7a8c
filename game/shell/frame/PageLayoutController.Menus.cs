/*
 * Runs the two menus: the tabs at the foot go through Press, and the tiles of the side menu
 * through the handlers that Wire builds. A tile's way leads through Leave, which closes the side
 * menu before the page opens. What is locked or marked as new is worked out from the manager's
 * level, red_dots, seen and the preferences. renderLeftMenu writes this to the tiles, and
 * renderBottomMenu derives the chosen tab and the count from the same state, so it has to run
 * again whenever that state or the side menu changes.
 */
namespace Vantrel.Game;

/// <summary>The menu at the foot, and the side menu behind its last entry.</summary>
public sealed partial class PageLayoutController
{
    /// <summary>
    /// The numbers that the foot menu passes to Press, and that renderBottomMenu passes back to it.
    /// They have to match the order of its tabs.
    /// </summary>
    const int HomeTab = 0, SquadTab = 1, TournamentTab = 2, ShopTab = 3, MenuTab = 4;
    const int TournamentsOpenAt = 6;
    /// <summary>
    /// Keys in the preferences. The first holds 1 while player stats are marked as new, and the
    /// second turns from 0 to 1 at the first counted way home.
    /// </summary>
    const string NewPlayerStats = "show_new_label_for_Player_Stats", FirstWayHome = "first_time_home_clicked";

    /// <summary>What the dashboard's tasks point at, as the server calls it.</summary>
    IReadOnlyCollection<string> red_dots = [];

    /// <summary>
    /// Tiles that the manager has followed. Waits ignores the red dots for them, even if a later
    /// dashboard names them again.
    /// </summary>
    readonly HashSet<MenuTile> seen = [];

    /// <summary>
    /// Meant to run once: the foot menu's handler is added rather than assigned, so a second call
    /// would handle each press twice.
    /// </summary>
    void wireMenus()
    {
        view.BottomMenu.Pressed += Press;
        var menu = view.LeftMenu;
        menu.Left = closeLeftMenu;
        menu.Networth.Pressed = () => Leave("CLICKED_HUD_NETWORTH", game.openNetworthComponentsPopup);
        menu.Messages.Pressed = () => Leave(null, game.openMessagesPopup);
        menu.PlayNow.Pressed = () => Leave(null, playNow);

        Wire(menu.Alliance, "TEAM_ALLIANCE_CLICKED", () => game.gotoAlliance());
        Wire(menu.T20Challenge, "PLAYNOW_1v1_CLICKED", () => game.gotoPlayNowOpponentSelection("challenge_from_page_layout"));
        Wire(menu.U20, "COMPETITION_U20_CLICKED", game.gotoU20Page);
        Wire(menu.Fixtures, "PLAYNOW_FIXTURES_CLICKED", () => game.gotoTeamMatches());
        Wire(menu.Stadium, "TEAM_STADIUM_CLICKED", game.gotoTeamStadiumPage);
        Wire(menu.SquadUpdate, "SQUAD_UPDATE_CLICKED", game.gotoSquadUpdatePage);
        Wire(menu.TeamRecords, "MYTEAM_TEAMRECORDS_CLICKED", () => game.gotoTeamRecord(game.current_user_data!.team_id));
        Wire(menu.PlayerStats, null, () =>
        {
            // Waits looks only at this preference for player stats, so this is what takes the mark
            // off the tile.
            game.preferences.setInt(NewPlayerStats, 0);
            game.loadContentPanel("PlayerListPage", Bundle.createFromOneInt("redirect_to_tab_number", 1));
        });
        Wire(menu.Auction, "PLAYERS_AUCTION_CLICKED", game.gotoAuctionPage);
        Wire(menu.YouthScout, "PLAYERS_SCOUT_CLICKED", () => game.gotoTeamScoutPage());
        Wire(menu.PersonalCoach, "MYTEAM_PERSONALCOACH_CLICKED", () => game.gotoPersonalCoachPage(), sells: true);
        Wire(menu.Gym, "GYM_BUTTON_CLICKED", game.gotoGymPage);
        Wire(menu.EliteAcademy, "PLAYERS_EA_CLICKED", () => game.gotoEliteAcademyPage());
        Wire(menu.Training, "PLAYERS_TRAINING_CLICKED", game.gotoTeamTraining);
        Wire(menu.Corvalant, "CLICKED_LEFT_MENU_BUY_CORVALANT", () => game.gotoCorvalantPage("TOP_MENU"), sells: true);
    }

    /// <summary>
    /// The lock is read at each press, so a tile opens as soon as renderLeftMenu has cleared its
    /// OpensAt, without being wired again.
    /// </summary>
    void Wire(MenuTile tile, string? event_type, Action there, bool sells = false) => tile.Pressed = () =>
    {
        if (tile.OpensAt is { } level)
        {
            // A locked tile leaves the menu open, logs nothing and doesn't count as seen.
            lockedAction(level);
            return;
        }
        // Added before Leave, because closing the menu there counts the waiting tiles again, and
        // this one should no longer be among them.
        seen.Add(tile);
        Leave(event_type, there, sells);
        view.LeftMenu.Lit = tile;
    };

    /// <summary>
    /// Without an event type, nothing is logged for the page and sells has no effect.
    /// </summary>
    void Leave(string? event_type, Action there, bool sells = false)
    {
        closeLeftMenu();
        if (event_type == null) there();
        else Go(event_type, there, sells);
    }

    void lockedAction(int level) => game.showBubbleToast($"Unlocks at Manager level {level}");

    void Press(int tab)
    {
        if (tab == MenuTab)
        {
            // a double click opens it
            if (!view.LeftMenu.Arriving) triggerLeftMenu();
            // Returns before the menu is closed below. Otherwise an open menu would be closed
            // first, and triggerLeftMenu would open it again.
            return;
        }
        closeLeftMenu();
        switch (tab)
        {
            case HomeTab:
                // IsFirstWayHome also writes the preference, so it may be asked only once for each
                // press.
                Go(active_content_panel_instance!.Page.Name + (IsFirstWayHome() ? "_FIRST_TIME_BOTTOM_MENU_HOME" : "_BOTTOM_MENU_HOME"), () => game.gotoDashboard());
                break;
            case SquadTab:
                game.logEventOnServer("BOTTOM_MENU_SQUAD_CLICKED");
                game.gotoSquad(back_button_allowed: true);
                break;
            // Has to stand before the plain case. Level 5, or no loaded manager, ends here with a
            // message naming level 6; level 6 falls through to the next case.
            case TournamentTab when game.current_user_data is not { manager_level: >= TournamentsOpenAt }:
                lockedAction(TournamentsOpenAt);
                break;
            case TournamentTab:
                game.goToTournamentListPage(bottom_menu: true);
                break;
            case ShopTab:
                OpenShop("dashboard_shop_button");
                break;
        }
    }

    /// <summary>
    /// True once, for the first press of the home tab at exactly level 3. At level 2 or 4 it
    /// returns false and leaves the preference alone.
    /// </summary>
    bool IsFirstWayHome()
    {
        if (game.current_user_data is not { manager_level: 3 } || game.preferences.getInt(FirstWayHome) != 0) return false;
        game.preferences.setInt(FirstWayHome, 1);
        return true;
    }

    /// <summary>Opens the side menu, or closes it.</summary>
    public void triggerLeftMenu()
    {
        if (view.LeftMenu.Open)
        {
            closeLeftMenu();
            return;
        }
        game.logEventOnServer("OPENED_LEFT_MENU");
        game.dashboard_refreshed = true;
        // Brings locks and marks up to date before the menu slides into view.
        renderLeftMenu();
        view.LeftMenu.SlideIn();
        renderBottomMenu();
    }

    public void closeLeftMenu()
    {
        // Lets callers close the menu without checking, and keeps a closed one from logging
        // another closing event.
        if (!view.LeftMenu.Open) return;
        game.logEventOnServer("CLOSED_LEFT_MENU");
        view.LeftMenu.SlideOut();
        renderBottomMenu();
    }

    /// <summary>Takes over what waits for the manager, from the tasks of a new dashboard document.</summary>
    /// <param name="red_dot_element_labels">The features, as the document calls them.</param>
    public void renderLeftMenuFromDashboard(IReadOnlyCollection<string> red_dot_element_labels)
    {
        red_dots = red_dot_element_labels;
        renderLeftMenu();
        renderBottomMenu();
    }

    /// <summary>Locks what the manager's level doesn't open yet, and marks where something waits.</summary>
    void renderLeftMenu()
    {
        var locked = lockedLeftMenuOptions();
        foreach (var tile in view.LeftMenu.Tiles)
        {
            // Locks are looked up by the text on the tile, so a changed text needs the same change
            // in the keys of lockedLeftMenuOptions. A tile without an entry is unlocked.
            tile.OpensAt = locked.TryGetValue(tile.Text, out int level) ? level : null;
            tile.HasNews = Waits(tile);
        }
    }

    /// <summary>
    /// Player stats depend on their preference alone, at any level. Other tiles need level 4, must
    /// not have been followed yet, and must be named in red_dots by their Name, except for the
    /// youth scout, which is listed as "Scout".
    /// </summary>
    bool Waits(MenuTile tile) =>
        tile == view.LeftMenu.PlayerStats ? game.preferences.getInt(NewPlayerStats) == 1
        : game.current_user_data is { manager_level: >= FirstLevelWithNews } && !seen.Contains(tile)
            && red_dots.Contains(tile == view.LeftMenu.YouthScout ? "Scout" : tile.Name);

    void renderBottomMenu()
    {
        var menu = view.BottomMenu;
        // An open side menu takes precedence over the page beneath it. A page that belongs to no
        // tab gives -1, which matches none of them.
        menu.Chosen = view.LeftMenu.Open ? MenuTab : active_content_panel_instance?.Template switch
        {
            Dashboard => HomeTab,
            Squad or OldSquad or "PlayerListPage" => SquadTab,
            "TournamentListPage" or "LeaguePage" => TournamentTab,
            Shop or "AuctionPage" => ShopTab,
            _ => -1,
        };
        // Without a loaded manager the level counts as 0, which closes the tournament tab and
        // shows no news.
        int level = game.current_user_data?.manager_level ?? 0;
        menu.Close(TournamentTab, level < TournamentsOpenAt);
        menu.ShowNews(MenuTab, level > FirstLevelWithNews ? view.LeftMenu.Tiles.Count(Waits) : 0);
    }

    /// <summary>The shortest way to a match. There is nothing to choose from until the menu has other ones than those over five overs.</summary>
    public void playNow()
    {
        // While the T20 tile is locked, five overs start without a question. The key is the tile's
        // text, as in renderLeftMenu.
        if (lockedLeftMenuOptions().ContainsKey(view.LeftMenu.T20Challenge.Text)) PlayF5();
        else
            game.showDropDownPopover("Select Match Type:", ["Play F5", "Play T20"], dismiss_allowed: true, chosen =>
            {
                // The choice arrives as an index into the list above, so reordering the entries
                // would swap the matches.
                if (chosen == 0) PlayF5();
                else game.gotoPlayNowOpponentSelection("challenge_from_page_layout");
            });

        // Shared by the direct way and the popover, so both log the same two events before the
        // pool opens.
        void PlayF5()
        {
            game.logEventOnServerNewUser("PLAY_NOW_F5");
            game.firebaseTracker("PLAY_NOW_F5");
            game.gotoF5PoolNewPage();
        }
    }
}
