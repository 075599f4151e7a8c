namespace Vantrel.Core;

/// <summary>A player who has just joined the manager's club, either bought in an auction or lent by another manager.</summary>
public sealed class AuctionWonModel
{
    public string PlayerName = "";
    public int JerseyType, JerseyNumber, TotalSkillIndex;
    public Player Player = new();

    /// <summary>The player, or null if they have left again. For some players, the server only sends the name and the shirt.</summary>
    public Player? NewPlayer => Player.Id > 0 ? Player : PlayerName == "" ? null
        : new() { Name = PlayerName, JerseyType = JerseyType, JerseyNumber = JerseyNumber };

    /// <summary>The price that was paid for the player, or 0 if there was none or the server doesn't send it.</summary>
    public long Price;

    /// <summary>The manager who lends the player, or empty if the player was bought.</summary>
    public string LentBy = "";

    /// <summary>The role that the player could have in the club's line-up, or empty if they already play or wouldn't improve it.</summary>
    public string Role = "";

    /// <summary>Whether to open the shop afterwards, as it has something for a club that has just spent its money.</summary>
    public bool OpenShopInDashboard;
}
