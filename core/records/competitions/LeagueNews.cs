namespace Vantrel.Core;

/// <summary>The contents of the popup for a club that has changed divisions or won a cup.</summary>
public sealed class LeaguePromotionData : DataModel
{
    public int Finance, Mrp;
    public string HeaderToBeDisplayed = "";

    /// <summary>The name of the trophy that is shown, or empty if none.</summary>
    public string CupIconPath = "";

    /// <summary>If not empty, shown instead of the rewards.</summary>
    public string PromotionDescription = "";
    public string RewardsLabel = "";
    public string ActionButtonText = "Let's Go!";

    /// <summary>Whether there is anything to show.</summary>
    public bool PopupSet;
}

/// <summary>The result of the club's latest league match.</summary>
public sealed class LeagueMatchResultData : PostMatchActions
{
    public Match Match = new();
    public List<UserMatchStats> MatchAchievementsData = [];
    public int LeagueRank;

    /// <summary>The change of the club's position in the table: above 0 if it has moved down.</summary>
    public int ChangeInRank;
    public bool RedirectToMatchPage;
}
