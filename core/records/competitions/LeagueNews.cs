namespace Vantrel.Core;

/// <summary>The club changes divisions.</summary>
public sealed class LeaguePromotionData : DataModel
{
    public int Finance, Mrp;
    public string HeaderToBeDisplayed = "";

    /// <summary>The trophy's name; none is shown without one.</summary>
    public string CupIconPath = "";

    /// <summary>Stands in the place of the rewards.</summary>
    public string PromotionDescription = "";
    public string RewardsLabel = "";
    public string ActionButtonText = "Let's Go!";

    /// <summary>False: there is nothing to be shown.</summary>
    public bool PopupSet;
}

/// <summary>The club's latest league match is over.</summary>
public sealed class LeagueMatchResultData : DataModel
{
    public Match Match = new();
    public List<UserMatchStats> MatchAchievementsData = [];
    public int LeagueRank;

    /// <summary>Above 0 the club has moved down in the table.</summary>
    public int ChangeInRank;
    public bool RedirectToMatchPage;
    public bool CanRedeemChest;
    public int ChestId;
    public string RevengeMessage = "";

    /// <summary>-1: no revenge is offered.</summary>
    public int GlintcoinsForRevenge = -1;
    public int TimeLeftToRedeemChest;

    /// <summary>Seconds in which revenge for a lost match can still bring its kit.</summary>
    public int TimeLeftToMakeAnotherRevengeMatchChallenge;

    /// <summary>Percent; -1 without a discount.</summary>
    public int OffOnGlintcoin = -1;
    public bool HasRedeemedChestAlready;
    public bool ShowWarningForInventoryLimitReached;
}
