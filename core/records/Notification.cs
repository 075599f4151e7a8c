/*
 * Holds one notification as a flat set of fields for many kinds of event, such as challenges,
 * training, donations and bounties, and has no logic of its own. PageName and PageArguments belong
 * together: they tell which page to open and with what. The JsonPropertyName attributes keep the
 * name in the data where the C# name differs, so such a field can be renamed without touching the
 * format.
 */
using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>A notification from the server, with the page that it opens.</summary>
[StoredAs("VantrelNotification")]
public sealed class Notification : ResponsePart
{
    public string ItemType = "Notification";
    public string FanIdId = "";
    public int Id;
    public string Type = "";

    [JsonPropertyName("actionable_button_label")]
    public string PageButtonLabel = "";

    [JsonPropertyName("prefab_path")]
    public string PageName = "";

    /// <summary>
    /// Starts as an empty object, so PageArguments.CreateNamedValues can also be called when no
    /// arguments were sent and then gives a NamedValues without entries.
    /// </summary>
    [JsonPropertyName("bundle_data")]
    public PageArguments PageArguments = new();
    public string AssetBundleName = "";
    public string UcmTitle = "";
    public string Message = "";
    public int ActionId;
    /// <summary>
    /// A 64-bit number, so values above 2147483647 fit.
    /// </summary>
    public long CreatedAt;
    public long UpdatedAt;

    [JsonPropertyName("creation_time_string")]
    public string CreationTimeText = "";
    public string ImageLink = "";
    public int IntentId;

    [JsonPropertyName("read")]
    public bool IsRead;
    public string IntentType = "";
    public string PlayerName = "";
    public int Amount;
    public string AskingUserName = "";
    public string AskingTeamName = "";
    public string LeagueName = "";
    public string ManagerLevelName = "";
    public int DonationPoints;
    public string TrainingType = "";
    public int TrainingCount;
    public string Relation = "";
    public string ChallengerTeamName = "";
    public string MatchType = "";
    public string PitchType = "";
    public string BountyType = "";
    public int Bounty;
    public string SuggestedTime = "";
    public string Heading = "";
    public string PhotoUrl = "";
    public string TeamName = "";

    [JsonPropertyName("expired")]
    public bool IsExpired;
    public bool HasWon;
    public int BattingLevel;
    public int BowlingLevel;
    public string UserAchievementImageLink = "";
    public string UserAchievementTitle = "";
    public string MainButtonLabel = "";

    /// <summary>
    /// The data calls this amount "credits", and it must keep that name to be read.
    /// </summary>
    [JsonPropertyName("credits")]
    public int Glintcoins;
    public string NewMainButtonLabel = "";
    public int MaxTrainablePlayersCount;
    public string BrowserLink = "";
}
