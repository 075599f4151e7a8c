namespace Vantrel.Core;

/// <summary>A manager level and what it unlocks.</summary>
public sealed class ManagerLevels
{
    public int number;
    public string name = "";
    public List<ManagerLevelFeature> features = [];
}

public sealed class ManagerLevelFeature
{
    public string title = "";
    public string description = "";
}

public sealed class ManagerNextLevelData
{
    public List<ManagerLevelFeature> features = [];
}

/// <summary>Points won or lost by a manager or an alliance.</summary>
public sealed class PointsLog
{
    public int id;
    public int points;
    public string description = "";
    public string activity_time_string = "";

    public string getPointsString() => points > 0 ? $"+{points}" : $"{points}";

    public string getPointsColor() => points < 0 ? "#D0531AFF" : "#119200FF";
}

public sealed class PointsLogList
{
    public List<PointsLog> logs = [];
}

/// <summary>A friend who asks for points towards his next level.</summary>
public sealed class PointsDonationRequest : _ResponseDataModel
{
    public int id;
    public User user = new();
    public int donation_points;
    public string next_level_name = "";
}
