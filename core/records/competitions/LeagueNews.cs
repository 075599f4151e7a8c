using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>The contents of the popup for a club that has changed divisions or won a cup.</summary>
public sealed class LeagueOutcomePopupData : ResponsePart
{
    [JsonPropertyName("finance")] public int Money;
    [JsonPropertyName("mrp")] public int Reputation;
    [JsonPropertyName("header_to_be_displayed")] public string Heading = "";

    /// <summary>The name of the trophy that is shown, or empty if none.</summary>
    [JsonPropertyName("cup_icon_path")] public string TrophyName = "";

    /// <summary>If not empty, shown instead of the rewards.</summary>
    [JsonPropertyName("promotion_description")] public string Description = "";
    public string RewardsLabel = "";
    public string ActionButtonText = "Let's Go!";

    /// <summary>Whether there is anything to show.</summary>
    [JsonPropertyName("popup_set")] public bool HasContents;
}

/// <summary>The result of the club's latest league match.</summary>
public sealed class LeagueMatchResultData : PostMatchActions
{
    public Match Match = new();
    [JsonPropertyName("match_achievements_data")] public List<AchievementProgress> AchievementGains = [];
    [JsonPropertyName("league_rank")] public int LeaguePosition;

    /// <summary>The change of the club's position in the table: above 0 if it has moved down.</summary>
    [JsonPropertyName("change_in_rank")] public int PositionChange;
    [JsonPropertyName("redirect_to_match_page")] public bool HasMatchPage;
}
