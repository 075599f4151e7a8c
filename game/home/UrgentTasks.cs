/*
 * Turns the type of a task into a sprite and into the page that opens on a press. The two switches
 * are independent, so a type can be in one and not in the other: "PC_CARD" has a sprite here but
 * no page, and "AUCTION" the reverse. Whatever a switch doesn't list falls back on what the task
 * itself carries, which is an icon path, a link or a panel.
 */
namespace Vantrel.Game;

/// <summary>The kinds of tasks that the server knows: how each looks, and where it leads.</summary>
public static class UrgentTasks
{
    const string MenuIcons = "Sprites/LeftMenu/LeftMenuIcons/";

    /// <summary>The sprite of a task.</summary>
    /// <param name="icon_path">Stands for a kind that has none of its own.</param>
    public static string getUrgentTaskIcon(string type, string icon_path) => type switch
    {
        "TYPE_MATCH_WIN_KIT" or "PC_CARD" => "Sprites/PersonalCoach/gold_card",
        "ALLIANCE" => "Sprites/LeftMenu/alliance_icon",
        "TRAINING" => MenuIcons + "left_menu_training",
        "SET_LINE_UP" => MenuIcons + "left_menu_matches",
        "SCOUT" => MenuIcons + "left_menu_scout",
        "FORM" => "Sprites/Dashboard/form_refresh_icon",
        "F5" => MenuIcons + "F5_icon",
        _ => icon_path == "" ? MenuIcons + "left_menu_auction" : icon_path,
    };

    public static void getUrgentTaskOnClickAction(this GameManager game, DashboardUrgentTask task)
    {
        // The upper case is only for the names in the logs, and is the same in every device
        // language. The switch below compares the type as it came, so "alliance" would be logged
        // like "ALLIANCE" but end in the default case.
        string name = task.type.ToUpperInvariant();
        game.firebaseTracker(name + "_URGENT_TASK_CLICKED");
        game.logEventOnServerNewUser($"TASK_{name}_CLICKED");
        switch (task.type)
        {
            case "ALLIANCE": game.gotoAlliance(); break;
            case "TRAINING": game.gotoTeamTraining(); break;
            case "SET_LINE_UP": game.gotoTeamMatches(); break;
            case "SCOUT": game.gotoTeamScoutPage(); break;
            case "FORM": game.gotoTeamPlayers(); break;
            case "F5": game.gotoF5PoolNewPage(); break;
            case "AUCTION": game.gotoAuctionPage(); break;
            case "PLAY_A_CHALLENGE_MATCH": game.gotoPlayNowOpponentSelection("dashboard_my_task_play_a_challenge_match"); break;
            default: Follow(game, task); break;
        }
    }

    static void Follow(GameManager game, DashboardUrgentTask task)
    {
        // The order decides when a task carries several targets: a link wins over a panel. With
        // neither, the press is logged but opens nothing.
        if (task.browser_link != "") game.openLink(task.browser_link);
        else if (task.prefab_path == "") return;
        else if (task.load_in_parent_panel) game.loadPanelInParentPanel(task.prefab_path, BundleData.createBundleFromBundleData(task.bundle_data));
        else game.loadPanelFromAssetBundle(task.prefab_path, task.bundle_data);
    }
}
