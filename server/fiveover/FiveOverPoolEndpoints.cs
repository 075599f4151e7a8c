namespace Vantrel.Server;

/// <summary>
/// Endpoints for the pool of managers who want to play five overs now: the search for an opponent, the ranking, and the
/// matches.
/// </summary>
sealed class FiveOverPoolEndpoints : Endpoints
{
    const int Best = 10;
    const int Around = 3;

    /// <summary>The real seconds that managers have for their line-up before the match begins automatically.</summary>
    const int TimeForLineup = 20;

    public FiveOverPoolEndpoints(World world)
        : base(world)
    {
        Map((bool isAimed) => ApiHelper.GetFiveOverPoolPage(isAimed)).To(Page);
        Map(ApiHelper.StartPoolSearch).To(manager => DescribeRequest(World.FiveOverPool.Join(manager)));
        Map(ApiHelper.ContinuePoolSearch).To((manager, id) => Search(manager, id, acceptsComputer: false));
        Map(ApiHelper.EndPoolSearch).To((manager, id) => Search(manager, id, acceptsComputer: true));
        Map(ApiHelper.CancelPoolSearch).To(Cancel);
        Map((int id, bool isAimed) => ApiHelper.GetFiveOverOpponent(id, isAimed)).To(Opponent);
        Map(ApiHelper.EndPoolRest).To((Manager manager) => RespondAfter(() => World.FiveOverPool.EndRest(manager)));
        Map(ApiHelper.GetFiveOverPoolLeaderboard).To(Leaderboard);
        Map(ApiHelper.GetFiveOverPoolMatches)
            .To(
                (manager, _) =>
                    new MatchesPage
                    {
                        EndedMatches =
                        [
                            .. World
                                .FiveOverPool.MatchesOf(manager)
                                .Where(match => match.Status == MatchStatus.Ended)
                                .Select(match => FiveOverCards.Create(match, World)),
                        ],
                    }
            );
    }

    FiveOverPoolPage Page(Manager manager, bool isAimed)
    {
        World.FiveOverMatches.PayUncollected(manager);
        var club = ClubOf(manager);
        var stars = World.FiveOverSides.StarsOf(club, World.FiveOverSides.SizeOf(club, isAimed));
        var live = World.FiveOverPool.LiveMatchOf(manager);
        var period = World.FiveOverPool.PeriodOf(manager);
        int wins = World.FiveOverPool.StandingOf(manager, period).Wins;
        int level = Array.FindIndex(period.MegaRewards, reward => reward.Wins > wins);
        return new()
        {
            UserType = "HIGHER_DIV",
            IsAllowed = true,
            IsCurrentlyInThePool = true,
            ShowWorldTourButton = true,
            OwnTeamBattingStars = Rounding.WholeStars(stars.Batting),
            OwnTeamBowlingStars = Rounding.WholeStars(stars.Bowling),
            UserRank = World.FiveOverPool.RankOf(manager),
            HasWonPreviousMatch =
                World.FiveOverPool.MatchesOf(manager).Find(match => match.Status == MatchStatus.Ended)
                    is { IsWon: true },
            Match = live == null ? new() : FiveOverCards.Create(live, World),
            SecondsUntilNextMatch = live == null ? World.FiveOverPool.SecondsToRest(manager) : -1,
            CanWatchRewardedVideo = World.FiveOverPool.CanWatchClip(manager),
            NextMegaRewardIndex = level,
            MegaRewardText =
                level < 0
                    ? ""
                    : $"{period.MegaRewards[level].Glintcoins} Glintcoins for {period.MegaRewards[level].Wins} wins: you have {wins}",
            MegaRewardImageUrl = "Sprites/TeamNew/trophy_challenger_cup",
            SecondsUntilReset = World.FiveOverPool.SecondsLeftOf(period),
            MatchGoal = MatchGoalOf(manager),
            PrizeReputation = FiveOverPool.Reputation,
            PrizeMoney = FiveOverPool.Money,
        };
    }

    PoolGoalProgress MatchGoalOf(Manager manager)
    {
        var goal = World.Goals.NextMatchGoalOf(manager);
        int wait = World.Goals.SecondsToMatchGoal(manager);
        return new()
        {
            ShowGoal = true,
            HasGoal = wait == 0,
            SecondsUntilNextGoal = wait,
            Description = goal.Title,
            Name = goal.Name,
            MoneyReward = goal.Money,
            GlintcoinsReward = goal.Glintcoins,
            ShowBar = wait == 0,
            ShowCounter = wait == 0,
            FillFraction = (float)manager.Goals.Done / goal.Target,
            CurrentProgress = manager.Goals.Done,
            RequiredProgress = goal.Target,
            NextGoalName = wait == 0 ? World.Goals.MatchGoalAfter(manager).Name : null,
        };
    }

    static PoolSearchState DescribeRequest(PoolRequest? request) =>
        request == null
            ? new() { Status = PoolSearchState.Cancelled }
            : new()
            {
                Status = request.MatchId == 0 ? PoolSearchState.Pending : PoolSearchState.Created,
                RequestId = request.Id,
                MatchId = request.MatchId,
            };

    PoolSearchState Search(Manager manager, int id, bool acceptsComputer)
    {
        var request = World.FiveOverPool.Find(manager, id);
        if (request != null)
            World.FiveOverPool.Search(request, acceptsComputer);
        return DescribeRequest(request);
    }

    /// <summary>Cancels a search, unless an opponent has been found already.</summary>
    PoolSearchState Cancel(Manager manager, int id)
    {
        var request = World.FiveOverPool.Find(manager, id);
        if (request is { MatchId: not 0 })
            return DescribeRequest(request);
        if (request != null)
            World.PoolRequests.Remove(request);
        return DescribeRequest(null);
    }

    PoolOpponentData Opponent(Manager manager, int matchId, bool isAimed)
    {
        var match = World.FiveOverMatches.Find(manager, matchId);
        var home = World.Clubs[match.HomeId];
        var club = World.Clubs[match.AwayId];
        int size = World.FiveOverSides.SizeOf(home, isAimed);
        var opponent = World.Managers[club.ManagerId];
        var own = World.FiveOverSides.StarsOf(home, size);
        var other = World.FiveOverSides.StarsOf(club, size);
        var (money, reputation) = World.FiveOverPool.NextPrizeOf(manager);
        return new()
        {
            OpponentTeamName = club.Name,
            OpponentClubLogoUrl = club.Logo,
            OpponentCountryName = Places.Country(club.CountryId).Name,
            OpponentUserName = opponent.IsComputer ? $"{opponent.Name} (computer)" : opponent.Name,
            OpponentProfilePictureUrl = TeamCards.FaceOf(opponent),
            OwnTeamBattingStars = Rounding.WholeStars(own.Batting),
            OwnTeamBowlingStars = Rounding.WholeStars(own.Bowling),
            OpponentTeamBattingStars = Rounding.WholeStars(other.Batting),
            OpponentTeamBowlingStars = Rounding.WholeStars(other.Bowling),
            PrizeReputation = reputation,
            PrizeMoney = money,
            TimeLeftToSetLineup = TimeForLineup,
            IsPerson = !opponent.IsComputer,
        };
    }

    /// <param name="showsClimb">Whether the manager has just played a match, and is shown how many places they have
    /// climbed.</param>
    LeaderboardData Leaderboard(Manager manager, bool showsClimb)
    {
        var period = World.FiveOverPool.PeriodOf(manager);
        var ranking = World.FiveOverPool.Ranking(period);
        int rank = ranking.FindIndex(one => one.Manager == manager) + 1;
        // leave out managers without a win, who are the majority early in a period
        var best = ranking.Take(Best).Where(one => one.Wins > 0).Select(Card).ToList();
        var data = new LeaderboardData
        {
            LeaderboardTitle = period.Title,
            UserRank = rank,
            Leaders = best,
            Neighbours = rank <= best.Count ? [] : Near(ranking, rank),
        };
        if (!showsClimb || manager.FiveOverPool.RankBefore is var before && before <= rank)
            return data;
        World.Managers.Edit(manager).FiveOverPool.RankBefore = -1;
        data.Neighbours = Near(ranking, rank);
        var own = ranking[rank - 1];
        ranking.Remove(own);
        ranking.Insert(before - 1, own);
        data.PreviousUserRank = before;
        data.PreviousNeighbours = Near(ranking, before);
        return data;
    }

    List<LeaderboardEntry> Near(List<PoolStanding> ranking, int rank) => [.. ranking.Around(rank, Around).Select(Card)];

    LeaderboardEntry Card(PoolStanding one) =>
        new()
        {
            User = TeamCards.Create(World.Clubs[one.Manager.ClubId], World).User,
            Wins = one.Wins,
            Points = one.Points,
        };
}
