namespace Vantrel.Server;

/// <summary>Answers requests about the T20 pool, where managers show that they would like to play now.</summary>
sealed class PlayNowEndpoints : Endpoints
{
    const int MaxShown = 40;

    /// <summary>The number of managers shown in the ranking: at the top, and on each side of the manager.</summary>
    const int Best = 20, Close = 2;

    public PlayNowEndpoints(World world) : base(world)
    {
        Map(ApiHelper.GetPlayNowPoolWithFilters).To((manager, needsCredits, batMin, batMax, ballMin, ballMax, _) =>
            Show(manager, needsCredits == 1, (batMin, batMax), (ballMin, ballMax)));
        Map(ApiHelper.GetOpponentSearchResults).To((manager, term, city) => new PlayNowSearchResponse { Results = Find(manager, term.Trim(), city.Trim()) });
        Map(ApiHelper.ToggleUserPoolStatus).To(manager =>
        {
            World.PlayNowPool.Toggle(manager);
            return new() { Message = manager.Pool.IsIn ? "Others can now see you're ready." : "You aren't in the pool any more." };
        });
        Map(ApiHelper.UpdatePoolMessage)
            .To((manager, message) => RespondAfter(() => World.PlayNowPool.SetMessage(manager, message), "That's what the others see now."));
        Map(ApiHelper.GetPoolLeaderboard).To(ShowRanking);
    }

    PlayNowPage Show(Manager manager, bool needsCredits, (int Least, int Most) batting, (int Least, int Most) bowling)
    {
        return new()
        {
            IsActiveInPool = manager.Pool.IsIn,
            PoolMessage = manager.Pool.Message,
            PoolManagers = [.. SortOpponents(manager, World.PlayNowPool.Members).Where(card =>
                (card.HasCredits || !needsCredits) && IsBetween(card.BattingStars, batting) && IsBetween(card.BowlingStars, bowling)).Take(MaxShown)],
        };

        // a limit at the end of the scale, or none at all, means that no filter is set
        static bool IsBetween(int stars, (int Least, int Most) wanted) =>
            (stars >= wanted.Least || wanted.Least <= PlayNowPage.MinStars) && (stars <= wanted.Most || wanted.Most is 0 or >= PlayNowPage.MaxStars);
    }

    /// <summary>
    /// The managers who can be challenged. Human managers come first, so that two who are waiting for an opponent find each other, followed by those whose
    /// clubs are closest in strength.
    /// </summary>
    IEnumerable<PoolRoomManager> SortOpponents(Manager manager, IEnumerable<Manager> others)
    {
        var own = Strength.Of(ClubOf(manager), World);
        return others.Where(other => other != manager && !World.Blocks.AnyBetween(manager, other)).Select(other => (Manager: other, Card: CreateCard(other)))
            .OrderBy(one => one.Manager.IsComputer).ThenBy(one => Math.Abs(one.Card.BattingStars + one.Card.BowlingStars - own.Total)).Select(one => one.Card);
    }

    PoolRoomManager CreateCard(Manager manager)
    {
        var club = ClubOf(manager);
        var strength = Strength.Of(club, World);
        var user = TeamCards.Create(club, World).User;
        user.Location = club.Region;
        return new()
        {
            User = user, HasCredits = manager.IsComputer || manager.Glintcoins > 0, PoolMessage = PlayNowPool.MessageOf(manager),
            BattingStars = Rounding.WholeStars(strength.Batting), BowlingStars = Rounding.WholeStars(strength.Bowling),
        };
    }

    List<PoolRoomManager> Find(Manager manager, string term, string city) =>
    [
        .. SortOpponents(manager, World.Managers.Where(other => other.ClubId != 0 && World.Clubs[other.ClubId] is var club
            && club.Name.Contains(term, StringComparison.OrdinalIgnoreCase) && club.Region.Contains(city, StringComparison.OrdinalIgnoreCase))).Take(MaxShown),
    ];

    DashboardNetworthLeaderboardData ShowRanking(Manager manager, int weekly)
    {
        var ranking = World.PlayNowPool.Ranking(weekly == 1 ? PlayNowPool.DaysPerWeek : 1);
        int rank = 1 + ranking.FindIndex(entry => entry.Manager == manager);
        return new()
        {
            Leaderboard = [.. ranking.Take(Best).Select(Row)],
            MembersClose = rank <= Best ? [] : [.. ranking.Around(rank, Close).Select(Row)],
            CurrentUserRank = rank,
        };

        GreenLeaderboard Row((Manager Manager, int Wins) entry) =>
            new() { User = TeamCards.Create(World.Clubs[entry.Manager.ClubId], World).User, Rating = entry.Wins };
    }
}
