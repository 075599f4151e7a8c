using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>The data for setting a line-up, either for one match or as the default.</summary>
public sealed class LineupPage : ApiResponse
{
    public List<Player> Players = [];

    /// <summary>
    /// The player who is missing from the list because he is at the academy, or empty if there is none.
    /// </summary>
    [JsonPropertyName("student")]
    public string StudentName = "";

    /// <summary>Advice on the players in <see cref="MissingPlayerIds"/>.</summary>
    public string Advice = "";

    /// <summary>The players who would improve the saved line-up, but aren't in it, best first.</summary>
    [JsonPropertyName("missed")]
    public List<int> MissingPlayerIds = [];
    public string StadiumName = "";
    public string PitchType = "";

    /// <summary>
    /// The percentages that the pitch adds to batting, seam and spin bowling; negative if it reduces them.
    /// </summary>
    public int BattingBoostPercentage,
        SeamBoostPercentage,
        SpinBoostPercentage;

    /// <summary>The types of default line-ups that can be saved.</summary>
    [JsonPropertyName("default_match_order_types")]
    public List<DefaultLineupType> DefaultLineupTypes = [];

    [JsonPropertyName("opponent_bowling_order_data")]
    public List<Player> OpponentBowlingOrder = [];

    [JsonPropertyName("opponent_batting_order_data")]
    public List<Player> OpponentBattingOrder = [];

    [JsonPropertyName("opponent_match_powerplay_string")]
    public string OpponentPowerplayText = "";

    [JsonPropertyName("match_order")]
    public MatchOrder BatFirstOrder = new();

    [JsonPropertyName("second_batting_match_order")]
    public MatchOrder BowlFirstOrder = new();

    /// <summary>The type of the default line-up that the order was copied from; empty if there was none.</summary>
    [JsonPropertyName("default_order_type")]
    public string LineupType = "";

    /// <summary>Whether the page suggests saving the order only for this match, and not as a default.</summary>
    public bool IsForThisMatchAlone;

    [JsonPropertyName("can_current_user_set_bat_second_lineup")]
    public bool CanSetBowlFirstLineup;
    public string MatchType = "";

    [JsonPropertyName("show_load_from_default_options")]
    public bool CanLoadDefaultLineups;

    /// <summary>Whether the manager can refresh the squad's form once without being a member.</summary>
    public bool CanTryFormRefresh;

    /// <inheritdoc cref="PlayerListPage.HasRefreshedForm"/>
    public bool HasRefreshedForm;
    public bool CanSetAggressionOrder;

    [JsonPropertyName("can_choose_secondary_aggression_value")]
    public bool CanChooseExtremeAggression;

    [JsonPropertyName("available_load_from_default_options")]
    public List<DefaultLineupType> LoadableLineupTypes = [];

    [JsonPropertyName("info_text")]
    public string PitchDescription = "";
    public string OpponentTeamName = "";
    public string OpponentLogoUrl = "";

    [JsonPropertyName("opponent_jersey_type")]
    public string OpponentShirtType = "";

    [JsonPropertyName("time_left_to_set_match_order")]
    public int TimeLeftToSetLineup;

    [JsonPropertyName("can_set_aggression_for_second_batting_lineup")]
    public bool CanSetBowlFirstAggression;
}

/// <summary>A type of default line-up, such as the one for cups or for crumbling pitches.</summary>
public sealed class DefaultLineupType : ResponsePart
{
    public string Type = "";
    public string Label = "";

    public override string ToString() => Label;
}

/// <summary>One of the manager's default line-ups.</summary>
public sealed class DefaultLineupData : ApiResponse
{
    [JsonPropertyName("match_order")]
    public MatchOrder BatFirstOrder = new();

    [JsonPropertyName("second_batting_match_order")]
    public MatchOrder BowlFirstOrder = new();

    [JsonPropertyName("default_order_type")]
    public string LineupType = "";
}

public sealed class SaveLineupResponse : PreparationResponse
{
    [JsonPropertyName("goto_match_page")]
    public bool IsMatchAboutToBegin;

    [JsonPropertyName("is_first_qualifier_match")]
    public bool IsBeforeFirstMatch;
}

/// <summary>The weekly refresh of the squad's form.</summary>
public sealed class FormRefreshData : ApiResponse
{
    [JsonPropertyName("show_buy_corvalant")]
    public bool ShowMembershipOffer;

    [JsonPropertyName("show_reset_button")]
    public bool CanRefresh;

    [JsonPropertyName("refresh_limit_string")]
    public string RefreshesLeftText = "";
    public long WeekStartTimestamp,
        WeekEndTimestamp;

    [JsonPropertyName("display_string")]
    public string Description = "";

    [JsonIgnore]
    public string WeekStartText => FormatDate(WeekStartTimestamp);

    [JsonIgnore]
    public string WeekEndText => FormatDate(WeekEndTimestamp);

    static string FormatDate(long seconds) =>
        DateTimeOffset
            .FromUnixTimeSeconds(seconds)
            .ToLocalTime()
            .ToString("ddd dd MMM", System.Globalization.CultureInfo.CurrentCulture);
}
