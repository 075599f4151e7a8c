using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>An achievement or quest, with its progress and its rewards.</summary>
[StoredAs("UserMatchStats")]
public sealed class AchievementProgress : ApiResponse
{
    /// <summary>
    /// The title of the achievement that counts wins in a row. Its count restarts at 0 when the achievement is swapped.
    /// </summary>
    public const string Juggernaut = "Juggernaut";

    public string Title = "";
    public string Description = "";
    public int CurrentValue;
    public int MaxValue;
    public int Id;

    [JsonPropertyName("points_award")]
    public int ReputationAward;

    [JsonPropertyName("credits_award")]
    public int GlintcoinsAward;
    public int MoneyAward;

    [JsonPropertyName("pcc_reward")]
    public CoachCardAward CoachCardAward = new();
    public int Level;
    public bool CanSwap;
    public int TimeLeft;
    public long CreatedAt;
    public bool IsCollectionPending;
    public string TypeImageUrl = "";
    public string LevelImageUrl = "";

    [JsonPropertyName("increased")]
    public int Increase;

    /// <summary>Whether the rewards for all levels have been collected.</summary>
    public bool IsDone;

    public string GetPlainDescription() => SimpleHtml.ToPlainText(Description);
}

/// <summary>The coach cards awarded for an achievement.</summary>
[StoredAs("PccRewards")]
public sealed class CoachCardAward
{
    [JsonPropertyName("show_reward")]
    public bool HasCards;

    [JsonPropertyName("type")]
    public string CountText = "";

    [JsonPropertyName("tooltip_data")]
    public string Description = "";

    [JsonPropertyName("info_data")]
    public string Details = "";
}
