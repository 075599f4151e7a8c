namespace Vantrel.Server;

/// <summary>Answers requests about the T20 pool, where managers show that they would like to play now.</summary>
sealed class PlayNowEndpoints : Endpoints
{
    const int MaxShown = 40;

    /// <summary>
    /// The number of managers shown at the top of the ranking, and the number shown directly above and below the
    /// manager who has opened it.
    /// </summary>
    const int Best = 20;
    const int Close = 2;

    public PlayNowEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetPlayNowPoolWithFilters)
            .To(
                (manager, needsGlintcoins, batMin, batMax, ballMin, ballMax, _) =>
                    Show(manager, needsGlintcoins == 1, (batMin, batMax), (ballMin, ballMax))
            );
        Map(ApiHelper.GetOpponentSearchResults)
            .To(
                (manager, term, city) => new PlayNowSearchResponse { Results = Find(manager, term.Trim(), city.Trim()) }
            );
        Map(ApiHelper.TogglePlayNowStatus)
            .To(manager =>
            {
                World.PlayNowPool.Toggle(manager);
                return new()
                {
                    Message = manager.PlayNow.IsIn ? "Others can now see that you're ready." : "You've left the pool.",
                };
            });
        Map(ApiHelper.UpdatePlayNowMessage)
            .To(
                (manager, message) =>
                    RespondAfter(
                        () => World.PlayNowPool.SetMessage(manager, message),
                        "The others can now see your message."
                    )
            );
        Map(ApiHelper.GetPlayNowLeaderboard).To(ShowRanking);
    }

    PlayNowPage Show(
        Manager manager,
        bool needsGlintcoins,
        (int Least, int Most) batting,
        (int Least, int Most) bowling
    )
    {
        return new()
        {
            IsActiveInPool = manager.PlayNow.IsIn,
            PoolMessage = manager.PlayNow.Message,
            Managers =
            [
                .. SortOpponents(manager, World.PlayNowPool.Members)
                    .Where(card =>
                        (card.HasGlintcoins || !needsGlintcoins)
                        && IsBetween(card.BattingStars, batting)
                        && IsBetween(card.BowlingStars, bowling)
                    )
                    .Take(MaxShown),
            ],
        };

        // the filter's lowest and highest settings also include everybody beyond them, and a maximum of 0 means no
        // limit
        static bool IsBetween(int stars, (int Least, int Most) wanted) =>
            (stars >= wanted.Least || wanted.Least <= PlayNowPage.MinStars)
            && (stars <= wanted.Most || wanted.Most is 0 or >= PlayNowPage.MaxStars);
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
            .OrderBy(one => one.Manager.IsComputer)
            .ThenBy(one => Math.Abs(one.Card.BattingStars + one.Card.BowlingStars - own.Total))
            .Select(one => one.Card);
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
            BattingStars = Rounding.WholeStars(strength.Batting),
            BowlingStars = Rounding.WholeStars(strength.Bowling),
        };
    }

    List<PlayNowManager> Find(Manager manager, string term, string city) =>
        [
            .. SortOpponents(
                    manager,
                    World.Managers.Where(other =>
                        other.ClubId != 0
                        && World.Clubs[other.ClubId] is var club
                        && club.Name.Contains(term, StringComparison.OrdinalIgnoreCase)
                        && club.Region.Contains(city, StringComparison.OrdinalIgnoreCase)
                    )
                )
                .Take(MaxShown),
        ];

    LeaderboardData ShowRanking(Manager manager, int weekly)
    {
        var ranking = World.PlayNowPool.Ranking(weekly == 1 ? PlayNowPool.DaysPerWeek : 1);
        int rank = 1 + ranking.FindIndex(entry => entry.Manager == manager);
        return new()
        {
            Leaders = [.. ranking.Take(Best).Select(Row)],
            Neighbours = rank <= Best ? [] : [.. ranking.Around(rank, Close).Select(Row)],
            UserRank = rank,
        };

        LeaderboardEntry Row((Manager Manager, int Wins) entry) =>
            new() { User = TeamCards.Create(World.Clubs[entry.Manager.ClubId], World).User, Wins = entry.Wins };
    }
}
