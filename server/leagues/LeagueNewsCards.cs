namespace Vantrel.Server;

/// <summary>Creates the contents of popups about the leagues.</summary>
static class LeagueNewsCards
{
    /// <summary>
    /// The popup after a promotion, a relegation or another season in the same division. Its icon is the cup of the club's new division, or none after a
    /// relegation.
    /// </summary>
    public static LeaguePromotionData CreateMove(QueuedPopup popup) => new()
    {
        PopupSet = true, HeaderToBeDisplayed = popup.Title, PromotionDescription = popup.Text, Finance = popup.Money, Mrp = popup.Reputation,
        ActionButtonText = popup.Money > 0 ? "Let's Go!" : "To the league",
        CupIconPath = popup.Value switch { 0 => "", > Pyramid.Divisions => $"div_{popup.Value}", _ => $"div_{popup.Value}_1" },
    };

    public static LeaguePromotionData CreateCup(QueuedPopup popup) =>
        new()
        {
            PopupSet = true, Finance = popup.Money, Mrp = popup.Reputation, ActionButtonText = "Hooray!", CupIconPath = $"div_{Math.Max(1, popup.Value)}_1",
        };

    public static LeagueMatchResultData CreateResult(LeagueMatch match, Manager manager, World world)
    {
        // the table may be that of the next season by now
        var table = world.Leagues.Find(match.LeagueId) is { } league && league.Season == match.Season ? league.Table : [];
        int place = table.FindIndex(standing => standing.ClubId == manager.ClubId) + 1;
        var card = MatchCards.Create(match, world);
        if (match.HomeId == manager.ClubId) card.TicketsIncome = world.Stadiums.IncomeOf(match);
        if (match.WinnerId == manager.ClubId) card.MatchWinAmount = match.Prize;
        return world.VictoryKits.AddTo(new LeagueMatchResultData
        {
            Match = card,
            MatchAchievementsData = match.ScoreOf(manager.ClubId).Achievements,
            LeagueRank = place,
            ChangeInRank = place > 0 && table[place - 1] is { Played: > 1 } standing ? place - standing.LastPlace : 0,
            RedirectToMatchPage = true,
        }, manager, match);
    }
}
