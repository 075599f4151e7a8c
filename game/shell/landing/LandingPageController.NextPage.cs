namespace Vantrel.Game;

/// <summary>What the server has said at the start, and where it leads.</summary>
public sealed partial class LandingPageController
{
    /// <summary>What a server may set among the manager's preferences. The others, his token among them, are none of its business.</summary>
    static readonly HashSet<string> settable =
    [
        "first_played_ladder_f5", "ftue_completed", "ftue_dashboard_vessi_step", "ftue_step_number", "is_old_user", "quest_step", "show_challenger_cup",
        "show_time_machine", "unlock_bottom_menu_tournament", "vpl_cta_button_text", "vpl_popup_image_identifier",
    ];

    void gotoNextPage(LandingPageData page_data)
    {
        // their popups need a page to close on
        if (page_data.status is "MANAGER_LEVEL_UP" or "RECLAIM_LEAGUE") game.gotoDashboard();
        if (!processServerResponse(page_data, refused: askForWay)) return;
        manageSettings(page_data);
        keepDashboard(page_data);
        fetchImages(page_data);

        var preferences = game.preferences;
        if (preferences.getInt("ftue_completed") != 1 && preferences.getInt("is_old_user") != 0) game.gotoDashboard(is_from_ftue: true);
        else if (page_data.prefab_path == "") game.gotoDashboard(Bundle.createFromOneBool("from_landing_page", true));
        else if (page_data.load_in_page_layout) game.loadPanelFromAssetBundle(page_data.prefab_path, page_data.bundle_data);
        else game.loadPanelInParentPanel(page_data.prefab_path, BundleData.createBundleFromBundleData(page_data.bundle_data));
    }

    /// <summary>The server may only have stumbled: a manager without a password wouldn't come back from the login page.</summary>
    void askForWay(_ResponseDataModel answer) => game.showConfirmationDialog(
        "The way is blocked", answer.getErrorMessage(), "Try again", "Log in", () => run(checkActveSessionAndProceed), () => game.gotoLoginPage(),
        clicking_outside_callback: "positive");

    void manageSettings(LandingPageData page_data)
    {
        var preferences = game.preferences;
        foreach (var pair in page_data.settings)
            if (settable.Contains(pair.key)) preferences.setString(pair.key, pair.value);
        foreach (var pair in page_data.override_player_prefs.int_vals)
            if (settable.Contains(pair.key)) preferences.setInt(pair.key, pair.value);
        foreach (var pair in page_data.override_player_prefs.string_vals)
            if (settable.Contains(pair.key)) preferences.setString(pair.key, pair.value);

        preferences.setInt("show_challenger_cup", page_data.show_challenger_cup ? 1 : 0);
        preferences.setInt("dashboard_league_set_lineup_red_dot", 1);
        preferences.setInt("dashboard_f5_daily_goal_red_dot", 1);
        if (page_data.unlock_bottom_menu_tournament) preferences.setInt("unlock_bottom_menu_tournament", 1);
        if (preferences.getInt("team_creation_time") == 0 && page_data.user_createtime > 0) preferences.setInt("team_creation_time", page_data.user_createtime);
    }

    /// <summary>The dashboard opens with this document, before it has asked for a newer one.</summary>
    void keepDashboard(LandingPageData page_data)
    {
        var preferences = game.preferences;
        preferences.setString("networth_components_data", page_data.networth_components_data_json_format);
        if (game.keepDashboard(page_data.dashboard_data_json_format) is not { } dashboard) return;
        preferences.setString("vpl_cta_button_text", dashboard.vpl_cta_button_text);
        preferences.setInt("vpl_popup_image_identifier", dashboard.vpl_popup_image_identifier);
        preferences.setInt("first_played_ladder_f5", dashboard.first_played_ladder_f5);
    }

    /// <summary>Popups that come by themselves wait for their pictures.</summary>
    void fetchImages(LandingPageData page_data)
    {
        if (page_data.generic_universal_popup_image_path != "")
            _ = game.downloadTextureAndSave(page_data.generic_universal_popup_image_path, page_data.generic_universal_popup_image_name, set_image_loading_progress_flag: true);
    }
}
