using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>An auction of a player, with its price, its highest bid and its deadline.</summary>
public sealed class PlayerAuction
{
    public int Id;
    public string Status = "";
    public long AskingPrice;

    /// <summary>The end of the auction, in seconds since 1970.</summary>
    public long Deadline;

    [JsonPropertyName("time_left_string")]
    public string TimeLeftText = "";
    public Player Player = new();

    /// <summary>The highest bid. Its ID is 0 if there is none.</summary>
    public Bid CurrentBid = new();
    public Bid PreviousBid = new();
    public Team SellerTeam = new();
    public long MinAllowedBidAmount;

    [JsonPropertyName("can_user_bid")]
    public bool CanBid;

    [JsonPropertyName("cannot_bid_msg")]
    public string WhyNotBid = "";

    /// <summary>The highest bid that leaves the club enough money for the next salaries.</summary>
    [JsonPropertyName("most_beside_salaries")]
    public long MaxSafeBid = long.MaxValue;

    /// <summary>The number of seconds that were left in the auction when the server sent the response.</summary>
    public int TimeLeft;

    /// <summary>
    /// The time at which the auction ends, on the game's own clock. Set by pages when they have loaded the auction.
    /// While this is 0, pages count down from <see cref="TimeLeft"/> instead.
    /// </summary>
    [JsonIgnore]
    public double EndsAt;

    [JsonPropertyName("current_user_is_winning")]
    public bool IsManagerLeading;

    /// <summary>Whether another club has outbid the manager.</summary>
    public bool IsOutbid;

    /// <summary>Whether the manager is selling the player.</summary>
    public bool IsOwn;

    /// <summary>Whether the manager is selling the player or has bid for him.</summary>
    [JsonIgnore]
    public bool InvolvesManager => IsOwn || IsOutbid || IsManagerLeading;
    public int ViewCount;
    public int TotalBids;

    [JsonPropertyName("show_timer")]
    public bool HasDeadline = true;

    /// <summary>Whether the manager's level is too low for this player.</summary>
    [JsonPropertyName("lock_player")]
    public bool IsLocked;

    /// <summary>
    /// Why the manager can't bid for a locked player. If the server sends no reason, the manager's level is too low.
    /// </summary>
    public string WhyLocked
    {
        get
        {
            if (WhyNotBid != "")
                return WhyNotBid;
            float bestStars = new[] { Player.BattingStars, Player.BowlingStars, Player.WicketKeepingStars }.Max();
            return Refusals.LevelTooLow(Rounding.ToFullStars(bestStars));
        }
    }

    /// <summary>Whether the player is good enough for the manager's team.</summary>
    public bool WouldPlay;
}

public sealed class Bid
{
    public int Id;
    public long Amount;
    public Team Team = new();
}

/// <summary>An instruction to the assistant to bid for the manager, up to an amount.</summary>
public sealed class AutoBid
{
    public int Id;

    [JsonPropertyName("amount")]
    public long MaxAmount;

    /// <summary>Whether the assistant only bids in the last five minutes of the auction.</summary>
    [JsonPropertyName("delayed_start")]
    public bool HasDelayedStart;
}
