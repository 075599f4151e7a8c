/*
 * Answers the game's calls about the pool by asking World.Pool and packing the result into data
 * objects. A search begins with Join, which hands out a request id; the game then asks with that
 * id until the request has a match id, and Opponent describes that match. The state of a search
 * lives in the PoolRequest, which another manager's search can change between two calls.
 * Leaderboard uses up the RankBefore that a won match has stored, so a climb is shown once.
 */
namespace Vantrel.Server;

/// <summary>The pool of managers who want to play five overs now: the search for an opponent, the ranking, and the matches.</summary>
sealed class PoolArea : Area
{
    const int Best = 10, Around = 3;

    /// <summary>The real seconds that managers have for their line-up, until the match begins automatically.</summary>
    const int TimeForLineup = 20;

    public PoolArea(World world) : base(world)
    {
        On((bool isAimed) => ApiHelper.F5PoolIndex(isAimed)).Answer(Page);
        On(ApiHelper.CreateF5PoolMatch).Answer(manager => Answer(World.Pool.Join(manager)));
        // Asking for the status is itself a search: it renews SeenAt and may start the matches. A
        // request that isn't renewed for more than 15 seconds is passed over by others.
        On(ApiHelper.F5PoolMatchStatus).Answer((manager, id) => Search(manager, id, isTired: false));
        // This skips the wait of four seconds, but a person who is searching is still preferred to
        // a computer's club.
        On(ApiHelper.F5PoolBotMatch).Answer((manager, id) => Search(manager, id, isTired: true));
        On(ApiHelper.CancelF5PoolMatch).Answer(Cancel);
        On((int id, bool isAimed) => ApiHelper.OpponentTeam(id, isAimed)).Answer(Opponent);
        // EndRest does nothing when nobody has to rest, so a repeated call uses up no second clip.
        On(ApiHelper.F5PoolPageRewardedVideo).Answer((Manager manager) => Do(() => World.Pool.EndRest(manager)));
        On(ApiHelper.F5PoolLeaderboard).Answer(Leaderboard);
        On(ApiHelper.F5PoolMatches).Answer((manager, _) => new MatchesPage
        {
            EndedMatches =
                [.. World.Pool.MatchesOf(manager).Where(match => match.Status == MatchStatus.Ended).Select(match => FiveOverCards.Create(match, World))],
        });
    }

    F5PoolPageData Page(Manager manager, bool isAimed)
    {
        // This comes first, so that whatever it changes is in place before wins, rank and rest are
        // read.
        World.FiveOverMatches.PayLeftBehind(manager);
        var club = ClubOf(manager);
        var stars = World.Sixes.StarsOf(club, World.Sixes.SizeOf(club, isAimed));
        var live = World.Pool.LiveMatchOf(manager);
        var round = World.Pool.RoundOf(manager);
        int wins = World.Pool.StandingOf(manager, round).Wins;
        // The first reward that is still ahead, which relies on ascending order. With rewards at
        // 5, 15 and 30 wins, 5 wins give level 1, and 30 give -1, for which the text below stays
        // empty.
        int level = Array.FindIndex(round.MegaRewards, reward => reward.Wins > wins);
        // A live match replaces the rest: the time is then -1. Without one, Match is an empty
        // object and not null.
        return new()
        {
            UserType = "HIGHER_DIV", IsAllowed = true, IsCurrentlyInThePool = true, ShowWorldTourButton = true,
            OwnTeamBattingStars = Rounding.WholeStars(stars.Batting), OwnTeamBowlingStars = Rounding.WholeStars(stars.Bowling),
            CurrentUserRank = World.Pool.RankOf(manager),
            HasWonPreviousF5Match = World.Pool.MatchesOf(manager).Find(match => match.Status == MatchStatus.Ended) is { IsWon: true },
            Match = live == null ? new() : FiveOverCards.Create(live, World),
            TimeLeftForNextMatch = live == null ? World.Pool.SecondsToRest(manager) : -1,
            CanWatchRewardedVideo = World.Pool.MayWatchClip(manager),
            RewardLevel = level,
            RewardText = level < 0 ? "" : $"{round.MegaRewards[level].Glintcoins} Glintcoins for {round.MegaRewards[level].Wins} wins: you have {wins}",
            RewardImageUrl = "Sprites/TeamNew/trophy_challenger_cup", TimeLeftToReset = World.Pool.SecondsLeftOf(round),
            F5PoolQuestData = MissionOf(manager),
            MrpToBeReceived = Pool.Reputation, FinanceToBeReceived = Pool.Money,
        };
    }

    F5QuestData MissionOf(Manager manager)
    {
        // A wait of 0 means that the goal is open. Otherwise the bar and the counter are hidden,
        // and the time left is shown instead. The fill is a fraction: 3 of 4 gives 0.75.
        var (goal, wait) = (World.Goals.NextMatchGoalOf(manager), World.Goals.SecondsToMatchGoal(manager));
        return new()
        {
            ShowQuestForUser = true, HasALiveQuest = wait == 0, TimeLeft = wait, Description = goal.Title, MiniDescription = goal.Name,
            QuestRewards = goal.Money, QuestGlintcoins = goal.Glintcoins, ShowBar = wait == 0, ShowCounter = wait == 0,
            FillPercent = (float)manager.Goals.Done / goal.Of, CurrentQuestCounterValue = manager.Goals.Done, TotalQuestValue = goal.Of,
            UpcomingMiniDescription = wait == 0 ? World.Goals.MatchGoalAfter(manager).Name : null,
        };
    }

    /// <summary>
    /// Null stands for a search that no longer exists or belongs to somebody else, as Pool.Find
    /// doesn't tell them apart. A match id of 0 means still searching.
    /// </summary>
    static F5CreateMatchData Answer(PoolRequest? request) => request == null ? new() { Status = F5CreateMatchData.Cancelled } : new()
    {
        Status = request.MatchId == 0 ? F5CreateMatchData.Pending : F5CreateMatchData.Created, F5PoolRequestId = request.Id, MatchId = request.MatchId,
    };

    F5CreateMatchData Search(Manager manager, int id, bool isTired)
    {
        var request = World.Pool.Find(manager, id);
        // The search writes the match id into this same request, so the answer has to be made
        // afterwards.
        if (request != null) World.Pool.Search(request, isTired);
        return Answer(request);
    }

    /// <summary>Cancels a search, unless an opponent has been found already.</summary>
    F5CreateMatchData Cancel(Manager manager, int id)
    {
        var request = World.Pool.Find(manager, id);
        // Somebody else's search may have paired this request in the meantime. The match exists
        // then, so the game gets its id instead of a cancellation.
        if (request is { MatchId: not 0 }) return Answer(request);
        if (request != null) World.PoolRequests.Remove(request);
        return Answer(null);
    }

    OpponentTeamData Opponent(Manager manager, int matchId, bool isAimed)
    {
        var match = World.FiveOverMatches.Find(manager, matchId);
        var (home, club) = (World.Clubs[match.HomeId], World.Clubs[match.AwayId]);
        // The size comes from the manager's club and is used for both, so that the stars of
        // equally many players are compared.
        int size = World.Sixes.SizeOf(home, isAimed);
        var (runner, own, other) = (World.Managers[club.ManagerId], World.Sixes.StarsOf(home, size), World.Sixes.StarsOf(club, size));
        // Both are 0 once the paid wins of the day are used up.
        var (money, reputation) = World.Pool.NextPrizeOf(manager);
        return new()
        {
            OpponentTeamName = club.Name, OpponentClubLogoUrl = club.Logo, OpponentCountryName = Places.Country(club.CountryId).Name,
            OpponentUserName = runner.IsComputer ? $"{runner.Name} (computer)" : runner.Name, OpponentProfilePictureUrl = TeamCards.FaceOf(runner),
            OwnTeamBattingStars = Rounding.WholeStars(own.Batting), OwnTeamBowlingStars = Rounding.WholeStars(own.Bowling),
            OpponentTeamBattingStars = Rounding.WholeStars(other.Batting), OpponentTeamBowlingStars = Rounding.WholeStars(other.Bowling),
            MrpToBeReceived = reputation, FinanceToBeReceived = money, TimeLeftToSetOrder = TimeForLineup, IsPerson = !runner.IsComputer,
        };
    }

    /// <param name="showsClimb">Whether the manager comes from a match, and is shown how far it has moved them up.</param>
    DashboardNetworthLeaderboardData Leaderboard(Manager manager, bool showsClimb)
    {
        var round = World.Pool.RoundOf(manager);
        var ranking = World.Pool.Ranking(round);
        int rank = ranking.FindIndex(one => one.Manager == manager) + 1;
        // early in a round, few have won anything
        var best = ranking.Take(Best).Where(one => one.Wins > 0).Select(Card).ToList();
        // Neighbours are added only for a manager below the rows shown. If just four have won,
        // rank 5 already gets them.
        var data = new DashboardNetworthLeaderboardData
        {
            LeaderboardTitle = round.Title, CurrentUserRank = rank, Leaderboard = best, MembersClose = rank <= best.Count ? [] : Near(ranking, rank),
        };
        // Only a climb goes on: from 12 to 9 does, from 9 to 9 doesn't. The -1 for no stored rank
        // is below any place and ends here, too.
        if (!showsClimb || manager.FiveOverPool.RankBefore is var before && before <= rank) return data;
        // Cleared so that the same climb isn't shown again; the old rank lives on in the local
        // variable.
        World.Managers.Change(manager).FiveOverPool.RankBefore = -1;
        // This has to be read before the rows are moved below, and it is filled even for a manager
        // among the best.
        data.MembersClose = Near(ranking, rank);
        var own = ranking[rank - 1];
        // Puts the manager's row back at the old place to show the ranking as it was around it.
        // From 12 to 9, those now at 10 to 12 move up by one. The row keeps its new wins and
        // points.
        ranking.Remove(own);
        ranking.Insert(before - 1, own);
        (data.OldUserRank, data.OldMemberClose) = (before, Near(ranking, before));
        return data;
    }

    /// <summary>
    /// The rows are copied at once, so moving entries in the ranking later doesn't change a list
    /// made earlier.
    /// </summary>
    List<GreenLeaderboard> Near(List<PoolStanding> ranking, int rank) =>
        [.. ranking.Around(rank, Around).Select(Card)];

    GreenLeaderboard Card(PoolStanding one) =>
        new() { User = TeamCards.Create(World.Clubs[one.Manager.ClubId], World).User, Rating = one.Wins, Points = one.Points };
}
