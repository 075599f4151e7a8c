namespace Vantrel.Core;

/// <summary>An achievement or quest, how far it has come and what it pays.</summary>
public sealed class UserMatchStats : _ResponseDataModel
{
    public string title = "";
    public string description = "";
    public int current_value;
    public int max_value;
    public int id;
    public int points_award;

    /// <summary>Glintcoins.</summary>
    public int credits_award;
    public int money_award;
    public PccRewards pcc_reward = new();
    public int level;
    public bool can_swap;
    public int time_left;
    public int created_at;
    public bool is_collection_pending;
    public string type_image_url = "";
    public string level_image_url = "";
    public int increased;
}

/// <summary>The personal-coach cards that an achievement pays.</summary>
public sealed class PccRewards
{
    public bool show_reward;
    public string type = "";
    public string tooltip_data = "";
    public string info_data = "";
}
