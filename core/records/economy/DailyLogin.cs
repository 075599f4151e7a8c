namespace Vantrel.Core;

public sealed class WeeklyDailyLoginData : _ResponseDataModel
{
    public List<DailyLoginRewardData> weekly_daily_login_calendar = [];
}

/// <summary>What one day of the week gives a manager who comes by. Levels are 1 common, 2 rare, 3 epic.</summary>
public sealed class DailyLoginRewardData : _ResponseDataModel
{
    /// <summary>1: the week that the device has stored still holds.</summary>
    public int update_rewards = 1;
    public int GLINTCOINS_REWARD;
    public int FINANCE_REWARD;
    public List<DailyLoginRewardScoutPoints> SCOUT_POINTS = [];
    public List<DailyLoginRewardScoutJersey> SCOUT_JERSEY = [];
    public List<DailyLoginRewardJerseyPoints> JERSEY_POINTS = [];

    /// <summary>From 1 to 7.</summary>
    public int current_day;

    /// <summary>The numbers of the days whose reward was collected.</summary>
    public string week_progress = "";
    public int bonus_percentage;
    public bool claimed;
    public bool already_claimed;
    public bool should_show_scout_info;
    public string bonus_percentage_text = "";
    public string limit_reached_status_text = "";
    public bool limit_reached_status_should_show_info;
    public List<LimitReachedStatus> limit_reached_status = [];
    public string limit_reached_status_heading = "";
    public ScoutPageData scout_page_data = new();
    public JerseyPointsRewardData jersey_points = new();
}

public sealed class DailyLoginRewardScoutPoints : _DataModel
{
    public int level = -1;
    public int points = -1;
    public string skill_type = "";
}

public sealed class DailyLoginRewardScoutJersey : _DataModel
{
    public int level = -1;
}

public sealed class DailyLoginRewardJerseyPoints : _DataModel
{
    public int jersey_level;
    public int jersey_points;
    public string skill_type = "";
}

public sealed class JerseyPointsRewardData : _ResponseDataModel
{
    public int level;
    public int points;
    public string jersey_name = "";
}

/// <summary>A reward that the manager can't hold more of.</summary>
public sealed class LimitReachedStatus : _ResponseDataModel
{
    public bool has_reached_limit;
    public int level = -1;
    public string level_text = "";
}
