namespace Vantrel.Core;

/// <summary>The player for whom the manager has bid most, or whom another one lends him.</summary>
public sealed class AuctionWonModel
{
    public string PlayerName = "";
    public int JerseyType, JerseyNumber, TotalSkillIndex;
    public Player Player = new();

    /// <summary>Who has come, if he is still there. Of some players the server only tells the name and the shirt.</summary>
    public Player? Arrived => Player.Id > 0 ? Player : PlayerName == "" ? null
        : new() { Name = PlayerName, JerseyType = JerseyType, JerseyNumber = JerseyNumber };

    /// <summary>What has been paid for him; 0: nothing, or the server doesn't tell.</summary>
    public long Price;

    /// <summary>The manager who lends him; empty: he has been bought.</summary>
    public string LentBy = "";

    /// <summary>What he would do in the line-up that the club keeps; empty when he plays already, or wouldn't help it.</summary>
    public string Role = "";

    /// <summary>Something in the shop would help a club that has just spent its money.</summary>
    public bool OpenShopInDashboard;
}
