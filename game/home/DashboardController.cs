namespace Vantrel.Game;

/// <summary>
/// The manager's home. It shows the stored document at once and a newer one as soon as the server has sent it, and
/// asks again whenever something that it counts down to has come: what the world does is seen without being asked for.
/// </summary>
[Template("NewDashboardPage")]
public sealed partial class DashboardController : BaseController<DashboardView>
{
    /// <summary>Seconds after which the server is asked in any case: its world stops when nobody asks.</summary>
    const int LongestWait = 300;

    /// <summary>Seconds without a press after which the manager isn't there any more. The world shall stop then, so that he misses nothing.</summary>
    const int LongestRest = 1800;

    /// <summary>Seconds that the server has to do what it was waited for.</summary>
    const int Grace = 1;

    /// <summary>Seconds after which a server that couldn't be reached is asked again.</summary>
    const int Retry = 20;

    DashboardData? dashboard_data;
    VictoryKitData victory_kit_data = new();
    Routine? looking;
    bool league_introduced;

    bool from_landing_page => bundle.getBool("from_landing_page", false);
    bool is_from_ftue => bundle.getBool("is_from_ftue", false);

    protected override void start()
    {
        wireWays();
        wireTasks();
        dashboard_data = game.dashboard_data;
        if (dashboard_data != null) renderMainDashboard(dashboard_data);
        // the landing page has just fetched the document
        look(at_once: dashboard_data == null || !from_landing_page);
        followBundle();
        if (from_landing_page && Templates.Has("OneStopShopPopup") && checkForTime()) game.openShopPopup("dashboard_shop_button");
        run(openAndCloseLeftMenu);
    }

    protected override void shownAgain()
    {
        followBundle();
        look(at_once: true);
    }

    /// <summary>What whoever led here wants to be seen first.</summary>
    void followBundle()
    {
        if (bundle.getInt("show_pending_requests", -1) == 1) game.openNotificationsPopup("pending_requests");
        if (bundle.getBool("show_quest", false) && Templates.Has("DailyQuestPage")) openQuests();
        if (bundle.getBool("show_hand_pointer_via_daily_quest", false)) game.addHandPointer(view.DailyGoals.PlayNow, Direction.DownLeft);
        if (bundle.getBool("open_alliance_page", false)) game.gotoNewAllianceWorldCup();
    }

    void look(bool at_once)
    {
        looking?.Stop();
        looking = run(async () =>
        {
            bool is_up_to_date = true;
            if (at_once) is_up_to_date = await handleDashboardTeamTabData();
            else await getKitData();
            while (true)
            {
                await realSeconds(is_up_to_date ? UntilNews() : Retry);
                while (Page.Screen!.Time.Real - Page.Screen.PressedAt > LongestRest) await realSeconds(Grace);
                is_up_to_date = await handleDashboardTeamTabData();
            }
        });
    }

    int UntilNews() => Grace + new[]
    {
        LongestWait, dashboard_data!.currently_playing_match.time_left, dashboard_data.promotion_pending_time_left, dashboard_data.f5_daily_win_timer_reset_in,
    }.Where(seconds => seconds > 0).Min();

    /// <summary>Fetches a new document. Only a page that shows none yet tells when there is none to be had.</summary>
    async Task<bool> handleDashboardTeamTabData()
    {
        bool is_first = dashboard_data == null;
        var answer = await request<RefreshedDashboardData>(ApiHelper.refreshDashboard(), loader: is_first ? view.Loader : null, quiet: true);
        if (answer != null && game.keepDashboard(answer.dashboard_data_json_format) is { } data)
        {
            if (is_first) game.preferences.setInt("first_played_ladder_f5", data.first_played_ladder_f5);
            tellResult(dashboard_data, data);
            dashboard_data = data;
            renderMainDashboard(data);
            await getKitData();
            return true;
        }
        if (is_first)
            view.ShowInstead("Your club can't be reached right now, manager.", () => look(at_once: true));
        return false;
    }

    /// <summary>A league match has ended since the manager last looked.</summary>
    void tellResult(DashboardData? before, DashboardData now)
    {
        var last = now.previous_match_result;
        if (before != null && last.previous_match_id != 0 && last.previous_match_id != before.previous_match_result.previous_match_id)
            game.showToast(last.previous_match_result_message);
    }

    void renderMainDashboard(DashboardData data)
    {
        view.Show(data, game.current_user_data?.manager_level ?? 1, fills: game.current_session <= 1);
        game.current_session = 2;
        view.Auction.OpensAt = lockedLeftMenuOptions().TryGetValue("Auction", out int level) ? level : null;
        showNews(data);
        if (data.show_review_request) game.logEventOnServer("REVIEW_REQUEST_FOR_ANDROID");
        game.getCurrentPageLayoutController()?.renderLeftMenuFromDashboard([.. data.dashboard_counters.Select(task => task.red_dot_element_label)]);
        introduceLeague(data);
        showLiveOps(data.challenger_cup_live_ops);
    }

    /// <summary>After a win a kit waits to be opened.</summary>
    async Task getKitData()
    {
        if (await request<VictoryKitData>(ApiHelper.getDashboardChestData(), quiet: true) is not { } kit) return;
        victory_kit_data = kit;
        view.LeaguePlace.MatchVictoryKit.Active = kit.can_redeem_chest;
    }

    /// <summary>Once, to a manager whose club has taken over the place of another one.</summary>
    void introduceLeague(DashboardData data)
    {
        const string seen = "joined_league_in_middle_popup_seen";
        if (league_introduced || !data.can_show_joined_league_in_middle_popup || game.preferences.getInt(seen) != 0) return;
        league_introduced = true;
        game.showTutorialVessi(
            "Congratulations on reaching Division 7!\n\nThe Div 7 season has already started. We have replaced an inactive Team in the League "
            + "and resume from their League position. Let's use the rest of the season to Train our players and aim for the title after that.",
            onButtonClick: () =>
            {
                game.preferences.setInt(seen, 1);
                game.logEventOnServer("DIV_VII_JOINED_LEAGUE_IN_MIDDLE_POPUP_DISMISSED");
            });
    }

    /// <summary>Whether this is the first time today.</summary>
    bool checkForTime()
    {
        const string day = "date_for_daily_quest";
        string today = game.clock.GetLocalNow().ToString("d");
        if (game.preferences.getString(day) == today) return false;
        game.preferences.setString(day, today);
        return true;
    }
}
