using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>The contents of the popup for a club that has changed divisions or won the playoffs.</summary>
public sealed class LeagueOutcomePopupData : ResponsePart
{
    [JsonPropertyName("finance")]
    public int Money;

    [JsonPropertyName("mrp")]
    public int Reputation;

    [JsonPropertyName("header_to_be_displayed")]
    public string Heading = "";

    /// <summary>Empty if no trophy is shown.</summary>
    [JsonPropertyName("cup_icon_path")]
    public string TrophyName = "";

    /// <summary>If not empty, shown instead of the rewards.</summary>
    [JsonPropertyName("promotion_description")]
    public string Description = "";
    public string RewardsLabel = "";
    public string ActionButtonText = "Let's Go!";

    [JsonPropertyName("popup_set")]
    public bool HasContents;
}

/// <summary>The result of the club's latest league match.</summary>
public sealed class LeagueMatchResultData : PostMatchActions
{
    public Match Match = new();

    [JsonPropertyName("match_achievements_data")]
    public List<AchievementProgress> AchievementGains = [];

    [JsonPropertyName("league_rank")]
    public int LeaguePosition;

    /// <summary>Above 0 if the club has moved down.</summary>
    [JsonPropertyName("change_in_rank")]
    public int PositionChange;

    [JsonPropertyName("redirect_to_match_page")]
    public bool HasMatchPage;
}
