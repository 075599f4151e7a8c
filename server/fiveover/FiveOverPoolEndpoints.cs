namespace Vantrel.Server;

/// <summary>The pool of managers who want to play five overs now: the search for an opponent, the ranking, and the matches.</summary>
sealed class FiveOverPoolEndpoints : Endpoints
{
    const int Best = 10, Around = 3;

    /// <summary>The real seconds that managers have for their line-up before the match begins automatically.</summary>
    const int TimeForLineup = 20;

    public FiveOverPoolEndpoints(World world) : base(world)
    {
        Map((bool isAimed) => ApiHelper.GetF5PoolPage(isAimed)).To(Page);
        Map(ApiHelper.CreateF5PoolMatch).To(manager => DescribeRequest(World.FiveOverPool.Join(manager)));
        Map(ApiHelper.F5PoolMatchStatus).To((manager, id) => Search(manager, id, acceptsComputer: false));
        Map(ApiHelper.F5PoolBotMatch).To((manager, id) => Search(manager, id, acceptsComputer: true));
        Map(ApiHelper.CancelF5PoolMatch).To(Cancel);
        Map((int id, bool isAimed) => ApiHelper.OpponentTeam(id, isAimed)).To(Opponent);
        Map(ApiHelper.F5PoolPageRewardedVideo).To((Manager manager) => RespondAfter(() => World.FiveOverPool.EndRest(manager)));
        Map(ApiHelper.F5PoolLeaderboard).To(Leaderboard);
        Map(ApiHelper.F5PoolMatches).To((manager, _) => new MatchesPage
        {
            EndedMatches =
                [.. World.FiveOverPool.MatchesOf(manager).Where(match => match.Status == MatchStatus.Ended)
                    .Select(match => FiveOverCards.Create(match, World))],
        });
    }

    F5PoolPageData Page(Manager manager, bool isAimed)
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
            UserType = "HIGHER_DIV", IsAllowed = true, IsCurrentlyInThePool = true, ShowWorldTourButton = true,
            OwnTeamBattingStars = Rounding.WholeStars(stars.Batting), OwnTeamBowlingStars = Rounding.WholeStars(stars.Bowling),
            CurrentUserRank = World.FiveOverPool.RankOf(manager),
            HasWonPreviousF5Match = World.FiveOverPool.MatchesOf(manager).Find(match => match.Status == MatchStatus.Ended) is { IsWon: true },
            Match = live == null ? new() : FiveOverCards.Create(live, World),
            TimeLeftForNextMatch = live == null ? World.FiveOverPool.SecondsToRest(manager) : -1,
            CanWatchRewardedVideo = World.FiveOverPool.CanWatchClip(manager),
            RewardLevel = level,
            RewardText = level < 0 ? "" : $"{period.MegaRewards[level].Glintcoins} Glintcoins for {period.MegaRewards[level].Wins} wins: you have {wins}",
            RewardImageUrl = "Sprites/TeamNew/trophy_challenger_cup", TimeLeftToReset = World.FiveOverPool.SecondsLeftOf(period),
            F5PoolQuestData = MatchGoalOf(manager),
            MrpToBeReceived = FiveOverPool.Reputation, FinanceToBeReceived = FiveOverPool.Money,
        };
    }

    F5QuestData MatchGoalOf(Manager manager)
    {
        var (goal, wait) = (World.Goals.NextMatchGoalOf(manager), World.Goals.SecondsToMatchGoal(manager));
        return new()
        {
            ShowQuestForUser = true, HasALiveQuest = wait == 0, TimeLeft = wait, Description = goal.Title, MiniDescription = goal.Name,
            QuestRewards = goal.Money, QuestGlintcoins = goal.Glintcoins, ShowBar = wait == 0, ShowCounter = wait == 0,
            FillPercent = (float)manager.Goals.Done / goal.Target, CurrentQuestCounterValue = manager.Goals.Done, TotalQuestValue = goal.Target,
            UpcomingMiniDescription = wait == 0 ? World.Goals.MatchGoalAfter(manager).Name : null,
        };
    }

    static F5CreateMatchData DescribeRequest(PoolRequest? request) => request == null ? new() { Status = F5CreateMatchData.Cancelled } : new()
    {
        Status = request.MatchId == 0 ? F5CreateMatchData.Pending : F5CreateMatchData.Created, F5PoolRequestId = request.Id, MatchId = request.MatchId,
    };

    F5CreateMatchData Search(Manager manager, int id, bool acceptsComputer)
    {
        var request = World.FiveOverPool.Find(manager, id);
        if (request != null) World.FiveOverPool.Search(request, acceptsComputer);
        return DescribeRequest(request);
    }

    /// <summary>Cancels a search, unless an opponent has been found already.</summary>
    F5CreateMatchData Cancel(Manager manager, int id)
    {
        var request = World.FiveOverPool.Find(manager, id);
        if (request is { MatchId: not 0 }) return DescribeRequest(request);
        if (request != null) World.PoolRequests.Remove(request);
        return DescribeRequest(null);
    }

    OpponentTeamData Opponent(Manager manager, int matchId, bool isAimed)
    {
        var match = World.FiveOverMatches.Find(manager, matchId);
        var (home, club) = (World.Clubs[match.HomeId], World.Clubs[match.AwayId]);
        int size = World.FiveOverSides.SizeOf(home, isAimed);
        var (opponent, own, other) = (World.Managers[club.ManagerId], World.FiveOverSides.StarsOf(home, size), World.FiveOverSides.StarsOf(club, size));
        var (money, reputation) = World.FiveOverPool.NextPrizeOf(manager);
        return new()
        {
            OpponentTeamName = club.Name, OpponentClubLogoUrl = club.Logo, OpponentCountryName = Places.Country(club.CountryId).Name,
            OpponentUserName = opponent.IsComputer ? $"{opponent.Name} (computer)" : opponent.Name, OpponentProfilePictureUrl = TeamCards.FaceOf(opponent),
            OwnTeamBattingStars = Rounding.WholeStars(own.Batting), OwnTeamBowlingStars = Rounding.WholeStars(own.Bowling),
            OpponentTeamBattingStars = Rounding.WholeStars(other.Batting), OpponentTeamBowlingStars = Rounding.WholeStars(other.Bowling),
            MrpToBeReceived = reputation, FinanceToBeReceived = money, TimeLeftToSetOrder = TimeForLineup, IsPerson = !opponent.IsComputer,
        };
    }

    /// <param name="showsClimb">Whether the manager comes from a match, and is shown how far it has moved them up.</param>
    DashboardNetworthLeaderboardData Leaderboard(Manager manager, bool showsClimb)
    {
        var period = World.FiveOverPool.PeriodOf(manager);
        var ranking = World.FiveOverPool.Ranking(period);
        int rank = ranking.FindIndex(one => one.Manager == manager) + 1;
        // early in a round, few have won anything
        var best = ranking.Take(Best).Where(one => one.Wins > 0).Select(Card).ToList();
        var data = new DashboardNetworthLeaderboardData
        {
            LeaderboardTitle = period.Title, CurrentUserRank = rank, Leaderboard = best, MembersClose = rank <= best.Count ? [] : Near(ranking, rank),
        };
        if (!showsClimb || manager.FiveOverPool.RankBefore is var before && before <= rank) return data;
        World.Managers.Edit(manager).FiveOverPool.RankBefore = -1;
        data.MembersClose = Near(ranking, rank);
        var own = ranking[rank - 1];
        ranking.Remove(own);
        ranking.Insert(before - 1, own);
        (data.OldUserRank, data.OldMemberClose) = (before, Near(ranking, before));
        return data;
    }

    List<GreenLeaderboard> Near(List<PoolStanding> ranking, int rank) =>
        [.. ranking.Around(rank, Around).Select(Card)];

    GreenLeaderboard Card(PoolStanding one) =>
        new() { User = TeamCards.Create(World.Clubs[one.Manager.ClubId], World).User, Rating = one.Wins, Points = one.Points };
}
