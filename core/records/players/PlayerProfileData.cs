namespace Vantrel.Core;

/// <summary>A player's page: who he is, what he has done, and what his club can do about him. Some answers fill only a part.</summary>
public sealed class PlayerProfileData : ResponseDataModel
{
    public Team Team = new();
    public Player Player = new();

    /// <summary>Its id is 0 while he isn't on sale.</summary>
    public Transfer ActiveTransfer = new();

    /// <summary>The squad that he belongs to, when it is the manager's.</summary>
    public List<Player> Players = [];
    public List<PlayerStatisticsOption> PlayerStatisticsOptions = [];
    public PlayerStatistics Statistics = new();
    public List<PlayerTransfer> Transfers = [];
    public List<PlayerLevelLog> Logs = [];
    public AutoBid PendingAutoBidForUser = new(), ActiveAutoBid = new();

    /// <summary>The assistant bids for him here, though he is no member.</summary>
    public bool CanUseTrialCorvyFeatureAutoBid;
    public bool CanBeRenamed;
    public string AgentFeeMsg72 = "", AgentFeeMsg48 = "", AgentFeeMsg24 = "";

    /// <summary>-1: he isn't bookmarked.</summary>
    public int BookmarkId;
    public string DefaultDurationHrs = "";
    public List<IntKeyValPair> DurationHrsOptions = [];
    public int CountOfPlayersSold;
    public bool ShowPlayersSoldCount;

    /// <summary>Why his club can't sell him, or send him away; empty: it can.</summary>
    public string CannotSellMsg = "", CannotFireMsg = "";

    /// <summary>What clubs pay for him while that is less than he is worth, and why; 0 and empty: they pay it all.</summary>
    public long LowerPrice;
    public string WhyLowerPrice = "";

    /// <summary>Which friends of his manager's can't bid for him, and why; empty: all of them can.</summary>
    public string WhoCantBuy = "";
    public int RenameCreditsCost;

    /// <summary>What the manager should know before he renames him.</summary>
    public string RenameCreditsCustomaryMessage = "";

    /// <summary>Seconds in which he can be renamed.</summary>
    public int TimeLeftForPlayerRename;
    public bool ShowReportCheatingButton, ShowRegionChangeButton;

    /// <summary>The time machine is open to him, for these skills, which are named in the same order.</summary>
    public bool CanUseTimeMachine;
    public List<string> SortedSkillToBeDisplayed = [], SortedSkillToBeDisplayedForDropDown = [];
}
