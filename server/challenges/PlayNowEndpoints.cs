namespace Vantrel.Server;

/// <summary>Answers requests about the T20 pool, where managers show that they would like to play now.</summary>
sealed class PlayNowEndpoints : Endpoints
{
    const int MaxShown = 40;

    /// <summary>
    /// The number of managers shown at the top of the ranking, and the number shown directly above and below the
    /// manager who has opened it.
    /// </summary>
    const int RankingLength = 20;
    const int NeighboursShown = 2;

    public PlayNowEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetPlayNowPoolWithFilters)
            .To(
                (manager, needsGlintcoins, batMin, batMax, ballMin, ballMax, _) =>
                    ShowPool(manager, needsGlintcoins == 1, (batMin, batMax), (ballMin, ballMax))
            );
        Map(ApiHelper.GetOpponentSearchResults).To(Search);
        Map(ApiHelper.TogglePlayNowStatus).To(Toggle);
        Map(ApiHelper.UpdatePlayNowMessage).To(SetMessage);
        Map(ApiHelper.GetPlayNowLeaderboard).To(ShowRanking);
    }

    ApiResponse Toggle(Manager manager)
    {
        World.PlayNowPool.Toggle(manager);
        return new()
        {
            Message = manager.PlayNow.IsIn ? "Others can now see that you're ready." : "You've left the pool.",
        };
    }

    ApiResponse SetMessage(Manager manager, string message)
    {
        World.PlayNowPool.SetMessage(manager, message);
        return new() { Message = "Changes saved!" };
    }

    PlayNowPage ShowPool(
        Manager manager,
        bool needsGlintcoins,
        (int Min, int Max) battingStars,
        (int Min, int Max) bowlingStars
    )
    {
        var opponents = SortOpponents(manager, World.PlayNowPool.Members)
            .Where(card => card.HasGlintcoins || !needsGlintcoins)
            .Where(card => IsBetween(card.BattingStars, battingStars) && IsBetween(card.BowlingStars, bowlingStars));
        return new()
        {
            IsActiveInPool = manager.PlayNow.IsIn,
            PoolMessage = manager.PlayNow.Message,
            Managers = [.. opponents.Take(MaxShown)],
        };
    }

    /// <summary>
    /// Whether a number of stars fits a filter. The lowest and highest settings of the filter also include everybody
    /// beyond them, and a maximum of 0 means no limit.
    /// </summary>
    static bool IsBetween(int stars, (int Min, int Max) filter)
    {
        bool hasMin = filter.Min > PlayNowPage.MinStars;
        bool hasMax = filter.Max is not 0 and < PlayNowPage.MaxStars;
        return (!hasMin || stars >= filter.Min) && (!hasMax || stars <= filter.Max);
    }

    /// <summary>
    /// Returns the managers who can be challenged. Human managers come first, so that two who are waiting for an
    /// opponent find each other. In both groups, those whose clubs are closest in strength come first.
    /// </summary>
    IEnumerable<PlayNowManager> SortOpponents(Manager manager, IEnumerable<Manager> others)
    {
        var own = Strength.Of(ClubOf(manager), World);
        return others
            .Where(other => other != manager && !World.Blocks.AnyBetween(manager, other))
            .Select(other => (Manager: other, Card: CreateCard(other)))
            .OrderBy(opponent => opponent.Manager.IsComputer)
            .ThenBy(opponent => Math.Abs(opponent.Card.BattingStars + opponent.Card.BowlingStars - own.Total))
            .Select(opponent => opponent.Card);
    }

    PlayNowManager CreateCard(Manager manager)
    {
        var club = ClubOf(manager);
        var strength = Strength.Of(club, World);
        var user = TeamCards.Create(club, World).User;
        user.Location = club.Region;
        return new()
        {
            User = user,
            HasGlintcoins = manager.IsComputer || manager.Glintcoins > 0,
            PoolMessage = PlayNowPool.MessageOf(manager),
            BattingStars = Rounding.ToWholeStars(strength.Batting),
            BowlingStars = Rounding.ToWholeStars(strength.Bowling),
        };
    }

    /// <summary>Finds opponents by the name of their club and its region.</summary>
    PlayNowSearchResponse Search(Manager manager, string term, string city)
    {
        var matching = World
            .Managers.Where(other => other.ClubId != 0)
            .Where(other => ClubOf(other).Name.Contains(term.Trim(), StringComparison.OrdinalIgnoreCase))
            .Where(other => ClubOf(other).Region.Contains(city.Trim(), StringComparison.OrdinalIgnoreCase));
        return new() { Results = [.. SortOpponents(manager, matching).Take(MaxShown)] };
    }

    LeaderboardData ShowRanking(Manager manager, int weekly)
    {
        var ranking = World.PlayNowPool.RankManagers(weekly == 1 ? PlayNowPool.DaysPerWeek : 1);
        int rank = 1 + ranking.FindIndex(entry => entry.Manager == manager);
        var neighbours = rank <= RankingLength ? [] : ranking.Around(rank, NeighboursShown);
        return new()
        {
            Leaders = [.. ranking.Take(RankingLength).Select(CreateRow)],
            Neighbours = [.. neighbours.Select(CreateRow)],
            UserRank = rank,
        };
    }

    LeaderboardEntry CreateRow((Manager Manager, int Wins) entry) =>
        new() { User = TeamCards.Create(ClubOf(entry.Manager), World).User, Wins = entry.Wins };
}
