namespace Vantrel.Server;

/// <summary>
/// Endpoints for the pool of managers who want to play five overs now: the search for an opponent, the ranking, and the
/// matches.
/// </summary>
sealed class FiveOverPoolEndpoints : Endpoints
{
    /// <summary>
    /// The number of managers at the top of the ranking that are shown, and the number on each side of the manager's
    /// own place.
    /// </summary>
    const int LeadersShown = 10;
    const int NeighboursShown = 3;

    /// <summary>The real seconds that managers have for their line-up before the match begins automatically.</summary>
    const int TimeForLineup = 20;

    /// <summary>Sent instead of the time until the next match while the manager is playing one.</summary>
    const int PlayingNow = -1;

    public FiveOverPoolEndpoints(World world)
        : base(world)
    {
        Map((bool isAimed) => ApiHelper.GetFiveOverPoolPage(isAimed)).To(OpenPage);
        Map(ApiHelper.StartPoolSearch).To(manager => DescribeRequest(World.FiveOverPool.Join(manager)));
        Map(ApiHelper.ContinuePoolSearch).To((manager, id) => Search(manager, id, acceptsComputer: false));
        Map(ApiHelper.EndPoolSearch).To((manager, id) => Search(manager, id, acceptsComputer: true));
        Map(ApiHelper.CancelPoolSearch).To(CancelSearch);
        Map((int id, bool isAimed) => ApiHelper.GetFiveOverOpponent(id, isAimed)).To(ShowOpponent);
        Map(ApiHelper.EndPoolRest).To((Manager manager) => RespondAfter(() => World.FiveOverPool.EndRest(manager)));
        Map(ApiHelper.GetFiveOverPoolLeaderboard).To(ShowLeaderboard);
        Map(ApiHelper.GetFiveOverPoolMatches).To((manager, _) => ShowMatches(manager));
    }

    FiveOverPoolPage OpenPage(Manager manager, bool isAimed)
    {
        World.FiveOverMatches.PayUncollected(manager);
        return CreatePage(manager, isAimed);
    }

    /// <summary>Shows the manager's rank in the pool and the next rewards, and whether they can play now.</summary>
    /// <param name="isAimed">Whether the manager wants to decide every ball, with eleven players.</param>
    FiveOverPoolPage CreatePage(Manager manager, bool isAimed)
    {
        var pool = World.FiveOverPool;
        var club = ClubOf(manager);
        var stars = World.FiveOverSides.StarsOf(club, World.FiveOverSides.SizeOf(club, isAimed));
        var liveMatch = pool.LiveMatchOf(manager);
        var lastMatch = pool.MatchesOf(manager).Find(match => match.Status == MatchStatus.Ended);
        // a win from before the ranking began afresh hasn't improved the manager's rank
        bool hasWonInPeriod = pool.StandingOf(manager, pool.PeriodOf(manager)).Wins > 0;
        var page = new FiveOverPoolPage
        {
            UserType = "HIGHER_DIV",
            IsAllowed = true,
            IsCurrentlyInThePool = true,
            ShowWorldTourButton = true,
            OwnTeamBattingStars = Rounding.ToWholeStars(stars.Batting),
            OwnTeamBowlingStars = Rounding.ToWholeStars(stars.Bowling),
            UserRank = pool.RankOf(manager),
            HasWonPreviousMatch = hasWonInPeriod && lastMatch?.IsWon == true,
            Match = liveMatch == null ? new() : FiveOverCards.Create(liveMatch, World),
            SecondsUntilNextMatch = liveMatch == null ? pool.SecondsToRest(manager) : PlayingNow,
            CanWatchRewardedVideo = pool.CanWatchClip(manager),
            MatchGoal = CreateGoalProgress(manager),
            PrizeReputation = FiveOverPool.Reputation,
            PrizeMoney = FiveOverPool.Money,
        };
        AddMegaReward(page, manager);
        return page;
    }

    /// <summary>Adds the next special reward for a number of wins in the current period.</summary>
    void AddMegaReward(FiveOverPoolPage page, Manager manager)
    {
        var period = World.FiveOverPool.PeriodOf(manager);
        int wins = World.FiveOverPool.StandingOf(manager, period).Wins;
        int nextReward = Array.FindIndex(period.MegaRewards, reward => reward.Wins > wins);
        page.NextMegaRewardIndex = nextReward;
        page.MegaRewardText = nextReward < 0 ? "" : DescribeReward(period.MegaRewards[nextReward], wins);
        page.MegaRewardImageUrl = "Sprites/TeamNew/trophy_challenger_cup";
        page.SecondsUntilReset = World.FiveOverPool.SecondsLeftOf(period);
    }

    static string DescribeReward((int Wins, int Glintcoins) reward, int winsSoFar) =>
        $"{reward.Glintcoins} Glintcoins for {reward.Wins} wins: you have {winsSoFar}";

    /// <summary>Describes the manager's goal, or the next one while they have to wait for it.</summary>
    PoolGoalProgress CreateGoalProgress(Manager manager)
    {
        var goal = World.Goals.NextMatchGoalOf(manager);
        int secondsToGoal = World.Goals.SecondsToMatchGoal(manager);
        bool hasGoal = secondsToGoal == 0;
        return new()
        {
            ShowGoal = true,
            HasGoal = hasGoal,
            SecondsUntilNextGoal = secondsToGoal,
            Description = goal.Title,
            Name = goal.Name,
            MoneyReward = goal.Money,
            GlintcoinsReward = goal.Glintcoins,
            ShowBar = hasGoal,
            ShowCounter = hasGoal,
            FillFraction = (float)manager.Goals.Done / goal.Target,
            CurrentProgress = manager.Goals.Done,
            RequiredProgress = goal.Target,
            NextGoalName = hasGoal ? World.Goals.MatchGoalAfter(manager).Name : null,
        };
    }

    /// <param name="request">Null if the search was cancelled.</param>
    static PoolSearchState DescribeRequest(PoolRequest? request)
    {
        if (request == null)
            return new() { Status = PoolSearchState.Cancelled };
        return new()
        {
            Status = request.MatchId == 0 ? PoolSearchState.Pending : PoolSearchState.Created,
            RequestId = request.Id,
            MatchId = request.MatchId,
        };
    }

    PoolSearchState Search(Manager manager, int id, bool acceptsComputer)
    {
        var request = World.FiveOverPool.Find(manager, id);
        if (request != null)
            World.FiveOverPool.Search(request, acceptsComputer);
        return DescribeRequest(request);
    }

    /// <summary>Cancels a search, unless an opponent has been found already.</summary>
    PoolSearchState CancelSearch(Manager manager, int id)
    {
        var request = World.FiveOverPool.Find(manager, id);
        if (request is { MatchId: not 0 })
            return DescribeRequest(request);
        if (request != null)
            World.PoolRequests.Remove(request);
        return DescribeRequest(null);
    }

    /// <summary>Shows the opponent whom the pool has found, before the match begins.</summary>
    /// <param name="isAimed">Whether the manager wants to decide every ball, with eleven players.</param>
    PoolOpponentData ShowOpponent(Manager manager, int matchId, bool isAimed)
    {
        var match = World.FiveOverMatches.Find(manager, matchId);
        var home = World.Clubs[match.HomeId];
        var away = World.Clubs[match.AwayId];
        var opponent = World.Managers[away.ManagerId];
        int size = World.FiveOverSides.SizeOf(home, isAimed);
        var ownStars = World.FiveOverSides.StarsOf(home, size);
        var opponentStars = World.FiveOverSides.StarsOf(away, size);
        var (money, reputation) = World.FiveOverPool.NextPrizeOf(manager);
        return new()
        {
            OpponentTeamName = away.Name,
            OpponentClubLogoUrl = away.Logo,
            OpponentCountryName = Places.FindCountry(away.CountryId).Name,
            OpponentUserName = opponent.IsComputer ? $"{opponent.Name} (computer)" : opponent.Name,
            OpponentProfilePictureUrl = TeamCards.FaceOf(opponent, World),
            OwnTeamBattingStars = Rounding.ToWholeStars(ownStars.Batting),
            OwnTeamBowlingStars = Rounding.ToWholeStars(ownStars.Bowling),
            OpponentTeamBattingStars = Rounding.ToWholeStars(opponentStars.Batting),
            OpponentTeamBowlingStars = Rounding.ToWholeStars(opponentStars.Bowling),
            PrizeReputation = reputation,
            PrizeMoney = money,
            TimeLeftToSetLineup = TimeForLineup,
            IsPerson = !opponent.IsComputer,
        };
    }

    /// <param name="showsClimb">Whether the manager has just played a match, and is shown how many places they have
    /// climbed.</param>
    LeaderboardData ShowLeaderboard(Manager manager, bool showsClimb)
    {
        var period = World.FiveOverPool.PeriodOf(manager);
        var ranking = World.FiveOverPool.RankClubs(period);
        int rank = ranking.FindIndex(standing => standing.Manager == manager) + 1;
        // leave out managers without a win, who are the majority early in a period
        var leaders = ranking.Take(LeadersShown).Where(standing => standing.Wins > 0).Select(CreateEntry).ToList();
        var data = new LeaderboardData
        {
            LeaderboardTitle = period.Title,
            UserRank = rank,
            Leaders = leaders,
            Neighbours = rank <= leaders.Count ? [] : ListNeighbours(ranking, rank),
        };
        int rankBefore = manager.FiveOverPool.RankBefore;
        bool hasClimbed = rankBefore > rank;
        if (showsClimb && hasClimbed)
        {
            AddClimb(data, ranking, rank, rankBefore);
            // each climb is only shown once
            World.Managers.Edit(manager).FiveOverPool.RankBefore = FiveOverPoolBook.NoRank;
        }
        return data;
    }

    /// <summary>Adds the manager's neighbours in the ranking, now and before their last win.</summary>
    void AddClimb(LeaderboardData data, List<PoolStanding> ranking, int rank, int rankBefore)
    {
        data.Neighbours = ListNeighbours(ranking, rank);
        var own = ranking[rank - 1];
        ranking.Remove(own);
        ranking.Insert(rankBefore - 1, own);
        data.PreviousUserRank = rankBefore;
        data.PreviousNeighbours = ListNeighbours(ranking, rankBefore);
    }

    List<LeaderboardEntry> ListNeighbours(List<PoolStanding> ranking, int rank) =>
        [.. ranking.Around(rank, NeighboursShown).Select(CreateEntry)];

    LeaderboardEntry CreateEntry(PoolStanding standing) =>
        new()
        {
            User = TeamCards.Create(World.Clubs[standing.Manager.ClubId], World).User,
            Wins = standing.Wins,
            Points = standing.Points,
        };

    MatchesPage ShowMatches(Manager manager)
    {
        var endedMatches = World.FiveOverPool.MatchesOf(manager).FindAll(match => match.Status == MatchStatus.Ended);
        return new() { EndedMatches = endedMatches.ConvertAll(match => FiveOverCards.Create(match, World)) };
    }
}
