namespace Vantrel.Server;

/// <summary>Creates the contents of popups about the leagues.</summary>
static class LeagueNewsCards
{
    /// <summary>
    /// The popup after a promotion, a relegation or another season in the same division. Its icon is the cup of the
    /// club's new division, or none after a relegation.
    /// </summary>
    public static LeagueOutcomePopupData CreateMove(QueuedPopup popup) =>
        new()
        {
            HasContents = true,
            Heading = popup.Title,
            Description = popup.Text,
            Money = popup.Money,
            Reputation = popup.Reputation,
            ActionButtonText = popup.Money > 0 ? "Let's Go!" : "To the league",
            TrophyName = popup.Value switch
            {
                0 => "",
                > Pyramid.Divisions => $"div_{popup.Value}",
                _ => $"div_{popup.Value}_1",
            },
        };

    public static LeagueOutcomePopupData CreateCup(QueuedPopup popup) =>
        new()
        {
            HasContents = true,
            Money = popup.Money,
            Reputation = popup.Reputation,
            ActionButtonText = "Hooray!",
            TrophyName = $"div_{Math.Max(1, popup.Value)}_1",
        };

    public static LeagueMatchResultData CreateResult(ClubMatch match, Manager manager, World world)
    {
        var card = MatchCards.Create(match, world);
        if (match.HomeId == manager.ClubId)
            card.TicketsIncome = world.Stadiums.IncomeOf(match);
        if (match.WinnerId == manager.ClubId)
            card.PrizeMoney = match.Prize;
        var result = new LeagueMatchResultData
        {
            Match = card,
            AchievementGains = match.ScoreOf(manager.ClubId).Achievements,
            HasMatchPage = true,
        };

        // the table may be that of the next season by now
        if (world.Leagues.Find(match.LeagueId) is { } league && league.Season == match.Season)
        {
            result.LeaguePosition = league.PlaceOf(manager.ClubId);
            result.PositionChange = league.PlaceChangeOf(manager.ClubId);
        }
        return world.VictoryKits.AddTo(result, manager, match);
    }
}
