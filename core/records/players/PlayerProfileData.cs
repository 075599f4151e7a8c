namespace Vantrel.Core;

/// <summary>The contents of a player's page: his career, and what the club can do with him. Some responses contain only a part.</summary>
public sealed class PlayerProfileData : ResponseDataModel
{
    public Team Team = new();
    public Player Player = new();

    /// <summary>The auction in which the player is on sale; its ID is 0 if there is none.</summary>
    public Transfer ActiveTransfer = new();

    /// <summary>The manager's squad if the player belongs to it; otherwise empty.</summary>
    public List<Player> Players = [];
    public List<PlayerStatisticsOption> PlayerStatisticsOptions = [];
    public PlayerStatistics Statistics = new();
    public List<PlayerTransfer> Transfers = [];
    public List<PlayerLevelLog> Logs = [];
    public AutoBid PendingAutoBidForUser = new(), ActiveAutoBid = new();

    /// <summary>Whether the manager may try automatic bidding for this player without being a member.</summary>
    public bool CanUseTrialCorvyFeatureAutoBid;
    public bool CanBeRenamed;
    public string AgentFeeMsg72 = "", AgentFeeMsg48 = "", AgentFeeMsg24 = "";

    /// <summary>-1 if the player isn't bookmarked.</summary>
    public int BookmarkId;
    public string DefaultDurationHrs = "";
    public List<IntKeyValPair> DurationHrsOptions = [];
    public int CountOfPlayersSold;
    public bool ShowPlayersSoldCount;

    /// <summary>Why the club can't sell or release the player; empty if it can.</summary>
    public string CannotSellMsg = "", CannotFireMsg = "";

    /// <summary>The price that clubs currently pay if it is below the player's full value, and the reason; otherwise 0 and empty.</summary>
    public long LowerPrice;
    public string WhyLowerPrice = "";

    /// <summary>Which of the manager's friends can't bid for the player, and why; empty if all of them can.</summary>
    public string WhoCantBuy = "";
    public int RenameCreditsCost;

    /// <summary>A note to show the manager before the player is renamed.</summary>
    public string RenameCreditsCustomaryMessage = "";

    /// <summary>Seconds left in which the game offers to rename the player; 0 after the first renaming, even if the manager could do it again.</summary>
    public int TimeLeftForPlayerRename;
    public bool ShowReportCheatingButton, ShowRegionChangeButton;

    /// <summary>
    /// Whether the time machine accepts the player. The two lists contain the skills that it improves: their keys, and their names in the same order.
    /// </summary>
    public bool CanUseTimeMachine;
    public List<string> SortedSkillToBeDisplayed = [], SortedSkillToBeDisplayedForDropDown = [];
}
