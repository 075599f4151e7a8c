using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>
/// A manager and a club that aren't registered on a server yet. The club has either just been founded on this machine,
/// or was played on another server.
/// </summary>
public sealed class OfflineClubData : ResponsePart
{
    [JsonPropertyName("user_details")]
    public FoundingDetails FoundingDetails = new();
    public List<Player> PlayersList = [];

    /// <summary>
    /// Until a server has registered the manager, the game uses this very object as the signed-in manager's data.
    /// </summary>
    public CurrentUserData CurrentUserData = new();
    public bool ShouldUseTutorialN;

    /// <summary>When an existing club was founded, in seconds since 1970; 0 for a new club.</summary>
    public long FoundedAt;

    /// <summary>
    /// The complete data of an existing club, in the format in which servers exchange clubs; empty for a new club.
    /// </summary>
    [JsonPropertyName("papers")]
    public string ExportedClubJson = "";

    public void SetBattingAndBowlingStrength()
    {
        FoundingDetails.BattingStrength = PlayersList.Sum(player => player.BattingStars);
        FoundingDetails.BowlingStrength = PlayersList.Sum(player => player.BowlingStars);
    }
}

/// <summary>The manager's choices when founding the club.</summary>
public sealed class FoundingDetails : ResponsePart
{
    public string TeamName = "";
    public string UserName = "";
    public int ManagerLevel;

    [JsonPropertyName("region")]
    public int RegionId = -1;
    public string RegionName = "";
    public int CountryId = -1;

    // numbers, stored as text
    public string LogoNumber = "";

    [JsonPropertyName("selected_jersey_number")]
    public string ShirtType = "";
    public float BattingStrength;
    public float BowlingStrength;
    public int HasNewDesignMatchPage;
}
