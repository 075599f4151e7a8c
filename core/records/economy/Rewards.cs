namespace Vantrel.Core;

/// <summary>What the opened kits hold.</summary>
public sealed class ChestRewardsData : _ResponseDataModel
{
    /// <summary>Glintcoins.</summary>
    public int credits;
    public int finance;
    public List<ChestPCCardData> pcc_rewards = [];
    public List<SkillPointPair> jersey_reward = [];
    public List<SkillPointPair> scout_point_reward = [];
}

/// <summary>A personal-coach card out of a kit.</summary>
public sealed class ChestPCCardData : _ResponseDataModel
{
    public int id;
    public string title = "";
    public string skill_type = "";
    public int coach_points;

    /// <summary>1 and 2 bronze, 3 silver, 4 and 5 gold.</summary>
    public int level;
    public string type = "";
    public string level_name = "";
}

/// <summary>Points for a skill, or for a jersey by its name.</summary>
public sealed class SkillPointPair : _ResponseDataModel
{
    public string skill_type = "";
    public int points;
    public int level;
}

/// <summary>The kit of a won match that waits for the manager.</summary>
public sealed class VictoryKitData : _ResponseDataModel
{
    public bool can_redeem_chest;
    public int match_id = -1;
}

/// <summary>What a new manager level brings.</summary>
public sealed class LevelUpPopupData : _ResponseDataModel
{
    public int mrp_points = -1;
    public int manager_level = -1;

    /// <summary>The features by their names, with descriptions.</summary>
    public List<StringKeyValPair> items_unlocked = [];
    public bool show_rate_us_popup;
    public FbShareData fb_share_data = new();
}
