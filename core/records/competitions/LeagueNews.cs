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
public sealed class LeagueMatchResultData : KitAndRevenge
{
    public Match Match = new();
    public List<UserMatchStats> MatchAchievementsData = [];
    public int LeagueRank;

    /// <summary>Above 0 the club has moved down in the table.</summary>
    public int ChangeInRank;
    public bool RedirectToMatchPage;
}
