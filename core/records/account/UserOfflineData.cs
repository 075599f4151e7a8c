namespace Vantrel.Core;

/// <summary>A new manager with his club, for as long as only this machine knows them.</summary>
public sealed class UserOfflineData : _DataModel
{
    public OffLineUserDetails user_details = new();
    public List<Player> players_list = [];

    /// <summary>The game's own summary of the manager is this very object.</summary>
    public CurrentUserData current_user_data = new();
    public OffLineOnboardingProgress offline_onboarding_progress = new();
    public DashboardData? offline_dashboard_data;
    public bool should_use_tutorial_n;

    public void setBattingAndBowlingStrength()
    {
        user_details.batting_strength = players_list.Sum(player => player.batting_stars);
        user_details.bowling_strength = players_list.Sum(player => player.bowling_stars);
    }
}

/// <summary>What the manager chose when he founded his club.</summary>
public sealed class OffLineUserDetails : _DataModel
{
    public string team_name = "";
    public string user_name = "";
    public int manager_level;
    public int region = -1;
    public string region_name = "";
    public int country_id = -1;

    /// <summary>The numbers of crest and jersey, in digits.</summary>
    public string logo_number = "", selected_jersey_number = "";
    public float batting_strength;
    public float bowling_strength;
    public bool show_manager_level_up;
    public int has_new_design_match_page;
}

/// <summary>Which first steps the manager has taken.</summary>
public sealed class OffLineOnboardingProgress : _DataModel
{
    public bool has_completed_squad_page, has_completed_training, has_completed_auction, has_completed_gym, has_completed_f5_match,
        has_completed_tutorial, has_completed_league_join, has_reached_league_page;
}
