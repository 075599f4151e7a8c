using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>
/// A player who has just joined the manager's club, either bought in an auction or lent by another manager.
/// </summary>
public sealed class PlayerArrival
{
    public string PlayerName = "";

    [JsonPropertyName("jersey_type")]
    public int ShirtType;

    [JsonPropertyName("jersey_number")]
    public int ShirtNumber;
    public int TotalSkillIndex;
    public Player Player = new();

    /// <summary>
    /// Null if the player has already left again. For some players, the server sends only the name and the shirt.
    /// </summary>
    public Player? NewPlayer
    {
        get
        {
            if (Player.Id > 0)
                return Player;
            if (PlayerName == "")
                return null;
            return new()
            {
                Name = PlayerName,
                ShirtType = ShirtType,
                AssignedShirtNumber = ShirtNumber,
            };
        }
    }

    /// <summary>0 if the player cost nothing, or if the server doesn't send the price.</summary>
    public long Price;

    /// <summary>The manager who has lent the player; empty if he was bought.</summary>
    public string LentBy = "";

    /// <summary>
    /// The role in which the player would improve the line-up; empty if he already plays or wouldn't improve it.
    /// </summary>
    public string Role = "";

    /// <summary>
    /// Whether to open the shop after the player has been announced, because it has a special offer for the manager.
    /// </summary>
    public bool OpenShopInDashboard;
}
