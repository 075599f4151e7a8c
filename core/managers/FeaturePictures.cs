namespace Vantrel.Core;

/// <summary>The pictures of the features that manager levels unlock.</summary>
public static class FeaturePictures
{
    /// <param name="feature">The name that the server uses for the feature.</param>
    public static string Of(string feature) =>
        "Sprites/"
        + feature switch
        {
            "Players" or "Player stats" or "Squad updates" => "LevelUp/players",
            "Matches" or "Tournaments" or "Bounty Match" or "Double Lineups" or "Batting plans" => "LevelUp/matches",
            "Auction" or "Auctions" or "Better players" => "LevelUp/auction",
            "League" => "LeftMenu/LeftMenuIcons/left_menu_league",
            "PlayNow" or "F5 Arena Matches" => "LeftMenu/LeftMenuIcons/left_menu_matches",
            "Stadium" => "LeftMenu/LeftMenuIcons/left_menu_stadium",
            "Training" or "Individual Batting Training" => "LevelUp/training",
            "Scout" or "International Scout" or "Youth scout" => "LevelUp/scout",
            "Alliance" => "LevelUp/alliance",
            "Pitch Relay" or "Stadium Renovation" => "LevelUp/stadium",
            "WC-IC Elections" => "LevelUp/election",
            "Forum Powers" or "Chat" => "LevelUp/forum",
            "Aim For Target (AFT)" => "LevelUp/aft",
            "Achievements" => "LevelUp/achievements",
            "My Task" => "TopMenu/my_task",
            "Gym" => "LeftMenu/LeftMenuIcons/gym",
            "Elite Academy" or "Elite academy" => "LeftMenu/LeftMenuIcons/elite_academy_icon",
            "U20" or "Youth Cup" => "LeftMenu/LeftMenuIcons/left_menu_u20_cup",
            "T20" or "T20 pool" => "Dashboard/T20_icon",
            _ => "LevelUp/league",
        };
}
