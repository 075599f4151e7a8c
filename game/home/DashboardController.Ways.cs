/*
 * Connects the tiles and panels of home with the pages they open, and decides which of them carry
 * a news mark. The start of the page calls wireWays before a document is rendered, so the handlers
 * read dashboard_data and victory_kit_data when pressed and get the newest ones. Each rendering
 * then calls showNews and showLiveOps. What the manager has already seen is kept in the
 * preferences, which both of these read and Visit and showLiveOps write.
 */
namespace Vantrel.Game;

/// <summary>Where the parts of home lead.</summary>
public sealed partial class DashboardController
{
    const string GoalIsNews = "dashboard_f5_daily_goal_red_dot", LineupIsNews = "dashboard_league_set_lineup_red_dot";

    void wireWays()
    {
        Wire(view.MatchInfo, "DASHBOARD_LEAGUE_CLICKED", () => Visit(view.MatchInfo, LineupIsNews, () => game.gotoLeguue()));
        Wire(view.LeaguePlace, "DASHBOARD_LEAGUE_CLICKED", () => game.gotoLeguue());
        Wire(view.LeaguePlace.MatchVictoryKit, "DASHBOARD_VICTORY_KIT_CLICKED", () => game.gotoMatch(victory_kit_data.match_id, show_summary_page: true));
        view.MatchInfo.SetLineup.Pressed = () => game.gotoSetOrderPage(dashboard_data!.currently_playing_match.id, back_button_allowed: true);
        Wire(view.DailyGoals, "DASHBOARD_F5_CLICKED", () => Visit(view.DailyGoals, GoalIsNews, () => game.gotoF5PoolNewPage()));
        // Copies the handler that the line above has just set, so the button logs and clears the
        // mark as the panel does. The order matters, and a handler given to the panel later
        // wouldn't reach the button.
        view.DailyGoals.PlayNow.Pressed = view.DailyGoals.Pressed;
        Wire(view.TeamHq.Networth, "DASHBOARD_NETWORTH_CLICKED", game.openNetworthComponentsPopup);

        WireUpgrade("GYM", game.gotoGymPage);
        WireUpgrade("TRAINING", game.gotoTeamTraining);
        WireUpgrade("PCC", () => game.gotoPersonalCoachPage());
        WireUpgrade("EA", () => game.gotoEliteAcademyPage());
        // The tile with the empty key stands in for upgrades that have no tile of their own, so
        // its target comes from the document.
        view.Upgrades[""].Pressed = () => game.loadContentPanel(dashboard_data!.player_upgrade_button_data.prefab_path);

        view.Auction.Pressed = openAuctions;
        view.Social.Pressed = () =>
        {
            game.logEventOnServer("DASHBOARD_FRIENDS_CLICKED");
            // The pattern is also false while there is no document.
            game.gotoInvitationPage("Dashboard", dashboard_data is { is_facebook_connected: true } or { is_google_plus_connected: true });
        };
        Wire(view.Leaderboard, "DASHBOARD_LEADERBOARDS_CLICKED", game.goToCentralisedLeaderboard);
        view.AllianceCup.Pressed = game.gotoNewAllianceWorldCup;
        view.WorldCup.Pressed = () => game.openLink(dashboard_data!.world_cup_url);
        Wire(view.IndependanceCup, "DASHBOARD_INDEPENDENCE_CUP_CLICKED", game.gotoIndependanceCupPage);
    }

    void Wire(Pressable button, string event_type, Action there) => button.Pressed = () =>
    {
        game.logEventOnServerNewUser(event_type);
        there();
    };

    /// <summary>
    /// The type must be a key of view.Upgrades, or the lookup throws. It also ends the event's
    /// name: "GYM" logs "DASHBOARD_UPGRADE_GYM".
    /// </summary>
    void WireUpgrade(string type, Action there) => view.Upgrades[type].Pressed = () =>
    {
        game.logEventOnServer("DASHBOARD_UPGRADE_" + type);
        there();
    };

    /// <summary>What the manager has been reminded of once isn't marked again until the next start.</summary>
    void Visit(Touchable part, string is_news, Action there)
    {
        // The stored 0 keeps showNews from setting the mark again with the next document; the line
        // below removes the one on the screen now.
        game.preferences.setInt(is_news, 0);
        part.HasNews = false;
        there();
    }

    void showNews(DashboardData data)
    {
        // A preference that was never written reads as 1, so the mark shows until the first visit.
        view.MatchInfo.HasNews = data.currently_playing_match is { status: MatchStatus.Future, has_set_lineup: false } && game.preferences.getInt(LineupIsNews, 1) == 1;
        // Needs a known user of level 5 or higher. With a limit of 3, the mark shows at 0 to 2
        // wins and is gone at 3.
        view.DailyGoals.HasNews = game.current_user_data is { manager_level: > 4 } && data.total_f5_matches_won_today < data.f5_daily_win_limit
            && game.preferences.getInt(GoalIsNews, 1) == 1;
        view.MyTasks.HasNews = data.show_quest_indicator;
    }

    void openAuctions()
    {
        // OpensAt holds the level that opens the auctions, and null once they are open; it is set
        // at each rendering.
        if (view.Auction.OpensAt is { } level)
        {
            game.showBubbleToast($"Unlocks at Manager level {level}!");
            return;
        }
        game.logEventOnServerNewUser("DASHBOARD_AUCTION_CLICKED");
        game.firebaseTracker("auction", "dashboard_auction_clicked");
        game.gotoAuctionPage();
    }

    /// <summary>A new cup opens by itself, once.</summary>
    void showLiveOps(QuestLiveOpsData cup)
    {
        const string seen = "live_ops_challenger_cup_popup_seen";
        if (!cup.show_icon) return;
        // Set before the check for a cup already seen, so that the tile works for that cup too.
        view.ChallengerCupLiveOps.Pressed = () =>
        {
            game.logEventOnServer("CHAMPIONS_CUP_CLICKED");
            if (cup.redirection == "browser") game.openLink(cup.path);
            else game.gotoChallengerCupPopup(cup);
        };
        if (game.preferences.getString(seen) == cup.icon_identifier) return;
        // Stored before the popup opens, since this method runs at each rendering and would open
        // it again. A cup with another identifier opens anew.
        game.preferences.setString(seen, cup.icon_identifier);
        game.gotoChallengerCupPopup(cup);
    }

    /// <summary>Shows new managers that there is more behind the menu, when there is nothing else to look at.</summary>
    async Task openAndCloseLeftMenu()
    {
        const string shown = "left_menu_trigger_counter";
        int times = game.preferences.getInt(shown);
        // The counter lets the menu open at 0 to 4, so five times in all.
        if (is_from_ftue || game.dashboard_refreshed || game.is_occupied || times > 4) return;
        if (game.current_user_data is not { manager_level: <= 2, universal_popups_counter: <= 0 }) return;
        game.preferences.setInt(shown, times + 1);
        var frame = game.getCurrentPageLayoutController()!;
        frame.triggerLeftMenu();
        await seconds(.5);
        frame.closeLeftMenu();
    }
}
