/*
 * Turns levels, type codes, feature names and image addresses into the paths of built-in sprites.
 * The first four methods end in a fallback, so an unknown value still gets a picture.
 * tryToGetImageFromLocal tests the address form by form and returns null when none fits.
 */
namespace Vantrel.Core;

/// <summary>Names of the sprites that stand for levels, kinds, features and well-known remote images.</summary>
public static partial class AppHelper
{
    /// <summary>
    /// Values count from 1: value 1 reads entry 0 of the scale. Where the scale has no entry, the
    /// path ends in "superb_fitness".
    /// </summary>
    public static string getNewFitnessDrawable(int value) =>
        $"Sprites/PlayerFitness/{(FormScale.At(value - 1)?.Name ?? "Superb").ToLowerInvariant()}_fitness";

    /// <summary>
    /// Level 5 and above, but also 0 and negative levels, get the world-class card.
    /// </summary>
    public static string getCardTypeImage(int level) => "Sprites/PersonalCoach/" + level switch
    {
        1 or 2 => "bronze_pc_card",
        3 => "silver_pc_card",
        4 => "gold_pc_card",
        _ => "world_class_pcc_card",
    };

    /// <summary>
    /// Codes match exactly, capitals included; "seam" or an empty type gets the wicketkeeper's
    /// picture.
    /// </summary>
    public static string getTrainingTypeImage(string type) => "Sprites/PersonalCoach/" + type switch
    {
        "LHB" => "pc_lhb",
        "RHB" => "pc_rhb",
        "SEAM" => "pc_seam",
        "SPIN" => "pc_spin",
        "FIELD" => "pc_fielding",
        _ => "pc_wicketkeeper",
    };

    /// <summary>The picture of a feature that a manager level unlocks.</summary>
    public static string imageFilePathForLevelUpPopup(string element) => "Sprites/" + element switch
    {
        "Players" => "LevelUp/players",
        "Matches" or "Bounty Match" or "Double Lineups" => "LevelUp/matches",
        "Auction" => "LevelUp/auction",
        "League" => "LeftMenu/LeftMenuIcons/left_menu_league",
        "PlayNow" => "LeftMenu/LeftMenuIcons/left_menu_matches",
        "Stadium" => "LeftMenu/LeftMenuIcons/left_menu_stadium",
        "Training" or "Individual Batting Training" => "LevelUp/training",
        "Scout" or "International Scout" => "LevelUp/scout",
        "Alliance" => "LevelUp/alliance",
        "Pitch Relay" or "Stadium Renovation" => "LevelUp/stadium",
        "WC-IC Elections" => "LevelUp/election",
        "Forum Powers" => "LevelUp/forum",
        "Aim For Target (AFT)" => "LevelUp/aft",
        "Achievements" => "LevelUp/achievements",
        "My Task" => "TopMenu/my_task",
        "Gym" => "LeftMenu/LeftMenuIcons/gym",
        "Elite Academy" => "LeftMenu/LeftMenuIcons/elite_academy_icon",
        "U20" => "LeftMenu/LeftMenuIcons/left_menu_u20_cup",
        "T20" => "Dashboard/T20_icon",
        _ => "LevelUp/league",
    };

    /// <summary>The built-in sprite that spares the download of a remote image; null when there is none.</summary>
    public static string? tryToGetImageFromLocal(string image_url, string content_host)
    {
        // The host must come without a slash at its end, because both folders begin with one.
        string logos = content_host + "/images/logos/main/", notifications = content_host + "/images/web/notifications/";
        // "logo_12" becomes "Sprites/TeamLogos/12"; an extension would stay.
        if (image_url.StartsWith("logo_", StringComparison.Ordinal))
            return "Sprites/TeamLogos/" + image_url.Replace("logo_", "");
        // Here the extension goes: "7.png" in the logo folder becomes "Sprites/TeamLogos/7".
        if (image_url.StartsWith(logos, StringComparison.Ordinal))
            return "Sprites/TeamLogos/" + image_url[logos.Length..].Replace(".png", "");
        // Found anywhere in the address, on whatever host, so this has to precede the check that
        // gives up on other folders.
        if (image_url.Contains("new_default_manager_pic.png")) return "Sprites/new_default_manager_pic";
        if (!image_url.StartsWith(notifications, StringComparison.Ordinal)) return null;
        // The whole rest of the address must match, so a subfolder or a query after the name gives
        // null.
        return image_url[notifications.Length..] switch
        {
            "auction_icon.png" or "training_icon.png" => "Sprites/LeftMenu/LeftMenuIcons/left_menu_auction",
            "scout_icon.png" => "Sprites/LeftMenu/LeftMenuIcons/left_menu_scout",
            "stadium_icon.png" => "Sprites/LeftMenu/LeftMenuIcons/left_menu_stadium",
            "matches.png" => "Sprites/LeftMenu/LeftMenuIcons/left_menu_matches",
            "alliance_icon.png" => "Sprites/LeftMenu/alliance_icon",
            _ => null,
        };
    }
}
