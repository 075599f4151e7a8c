namespace Vantrel.Server;

/// <summary>Handles requests for the five-over ladder: opponents, rankings and the rewards of its tiers.</summary>
sealed class LadderEndpoints : Endpoints
{
    /// <summary>The maximum number of clubs that the page lists for a group of the ladder.</summary>
    const int MaxListed = 100;

    static readonly string rules = $"""
        Your first {Ladder.RewardedWins} wins of each day earn money, reputation and Glintcoins. The higher your tier, the more you get.

        The last of these wins earns {Format.Money(Goals.RewardForWins)} on top.

        New managers get {Format.Money(
            Ladder.QuestMoney
        )} for their first {Ladder.QuestWins} wins, and a coach card for each of the next {Ladder.CardWins}.

        You lead your side yourself, so an even opponent may have a few more stars than you, or fewer while your players are tired.

        A win raises your rating, and a loss lowers it. The stronger your opponent, the more you can gain, and the less you can lose.

        Your first two matches have 20 overs. The opponent has already batted, and you chase with eleven players.

        After that, matches have five overs, and alternate between tactics and the wheel.

        If you leave a match early, you lose it. If you close the game instead, you have half an hour to come back.
        """;

    public LadderEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetLadderPage).To(Page);
        Map(ApiHelper.CreateLadderMatch)
            .To((manager, id) => new MatchCreationResponse { MatchId = world.Ladder.Challenge(manager, id).Id });
        Map(ApiHelper.JoinLadder).To(manager => RespondAfter(() => World.Ladder.Join(manager)));
        Map(ApiHelper.GetLadderRewards).To(Tiers);
        Map(ApiHelper.GetLadderLeaderboard).To(Leaderboard);
        Map(ApiHelper.GetLadderMatches).To(Matches);
    }

    /// <summary>
    /// Returns the ladder page. If the request names the three opponents that were offered last, they are offered
    /// again. Otherwise, the page offers others.
    /// </summary>
    LadderPage Page(Manager manager, int team1Id, int team2Id, int team3Id)
    {
        if (World.Ladder.HasLeft(manager))
            throw new Refusal(
                "You haven't played on the ladder for a month. Join it again to play!",
                ResponseStatus.HasLeftLadder
            );
        World.FiveOverMatches.PayUncollected(manager);

        var club = ClubOf(manager);
        var record = World.Ladder.Join(manager);
        var (money, reputation) = World.Ladder.NextReward(manager);
        var goal = World.Ladder.GoalOf(manager);
        List<CoachCardDetails> cards = goal.PaysCards
            ?
            [
                .. Enumerable
                    .Range(0, goal.Target)
                    .Select(number => CoachCards.CreateForLadderWin(manager, number).Describe()),
            ]
            : [];
        bool isChase = World.MatchKinds.Find<FiveOverKind>(LadderMatches.Kind).IsChase(manager);
        int size = isChase ? LineupRules.Eleven : FiveOverSides.Size;
        var opponents = World.Ladder.OpponentsOf(
            manager,
            wantsOthers: !record.OpponentIds.SequenceEqual([team1Id, team2Id, team3Id]),
            size
        );
        return new()
        {
            UserTeam = Card(club, club, size),
            Opponents = opponents.ConvertAll(opponent => Card(opponent, club, size)),
            Rules = rules,
            Money = money,
            Reputation = reputation,
            MaxRewardedWins = goal.Target,
            RewardedWinsLeft = goal.Left,
            SeasonMoneyLimit = Ladder.MaxSeasonMoney,
            SeasonReputationLimit = Ladder.MaxSeasonReputation,
            MoneyWonThisSeason = record.MoneyOfSeason,
            ReputationWonThisSeason = record.ReputationOfSeason,
            GlobalRank = World.Ladder.RankOf(club),
            HasQuest = goal.IsQuest,
            QuestWinCount = goal.Won,
            QuestMoneyPerWin = money,
            QuestCompletionMoney = goal.PaysCards ? 0 : Ladder.QuestMoney,
            HasCoachCardRewards = goal.PaysCards,
            QuestCoachCards = cards,
            IsCoachCardLimitReached = goal.PaysCards && World.CoachCards.IsFull(manager),
            // new managers should play before they are asked for anything
            ShowContactDetailPopup = !goal.IsQuest && World.Contacts.AreMissing(manager),
            IsChaseNext = isChase,
            IsWheelNext = !isChase && manager.FiveOvers.WheelIsNext,
            MatchGoal = TaskOf(manager),
        };
    }

    MatchGoalProgress TaskOf(Manager manager)
    {
        if (World.Goals.MatchGoalOf(manager) is not { } goal)
            return new() { SecondsUntilNextGoal = World.Goals.SecondsToMatchGoal(manager) };
        return new()
        {
            Name = goal.Name,
            Description = goal.Title,
            CurrentProgress = manager.Goals.Done,
            RequiredProgress = goal.Target,
            CanCollect = manager.Goals.Done == goal.Target,
        };
    }

    /// <param name="size">The number of players on each side in the next match.</param>
    Team Card(Club club, Club own, int size)
    {
        var stars = World.FiveOverSides.StarsOf(club, size);
        var today = World.FiveOverSides.StrengthOf(club, size);
        var card = Standing(club);
        card.BattingStars = stars.Batting;
        card.BowlingStars = stars.Bowling;
        // half of the stars that the manager adds count as batting, and half as bowling
        float bonus = club == own ? World.Ladder.WorthOfManager(own, size) / 2 : 0;
        card.BattingStrength = Rounding.WholeStars(today.Batting + bonus);
        card.BowlingStrength = Rounding.WholeStars(today.Bowling + bonus);
        card.Difficulty = World.Ladder.Difficulty(own, club, size);
        return card;
    }

    Team Standing(Club club)
    {
        var tier = LadderTier.Of(club.Rating);
        var card = TeamCards.Create(club, World);
        card.RankingPoints = club.Rating;
        card.TierName = tier.Name;
        card.TierGroup = tier.GroupName;
        return card;
    }

    LadderTiersData Tiers(Manager manager)
    {
        int[] from = [.. LadderTier.All.GroupBy(tier => tier.Group).Select(group => group.First().MinRating)];
        return new()
        {
            Group1MinPoints = from[0],
            Group2MinPoints = from[1],
            Group3MinPoints = from[2],
            Group4MinPoints = from[3],
            Group5MinPoints = from[4],
            Group6MinPoints = from[5],
            UserTierGroup = LadderTier.Of(ClubOf(manager).Rating).GroupName,
            Tiers =
            [
                .. LadderTier
                    .All.Reverse()
                    .Select(tier => new LadderTierRewards
                    {
                        Name = tier.Name,
                        TierGroup = tier.GroupName,
                        MinimumRankingPoints = tier.MinRating,
                        MaximumRankingPoints = tier.MaxRating,
                        Money = tier.Money,
                        Reputation = tier.Reputation,
                    }),
            ],
        };
    }

    LadderLeaderboardData Leaderboard(Manager manager, int matchId)
    {
        var club = ClubOf(manager);
        var group = World.Ladder.GroupOf(club);
        int first = Math.Clamp(group.IndexOf(club) - MaxListed / 2, 0, Math.Max(0, group.Count - MaxListed));
        return new()
        {
            LeaderboardTeams = [.. group.Skip(first).Take(MaxListed).Select(Standing)],
            FirstListedRank = first + 1,
            PlacesClimbed = World.FiveOverMatches.Of(manager).Find(match => match.Id == matchId) is { } match
                ? World.Ladder.RanksGainedBy(match)
                : 0,
        };
    }

    LadderMatchesData Matches(Manager manager) =>
        new()
        {
            PreviousMatches =
            [
                .. World
                    .FiveOverMatches.Of(manager)
                    .Where(match => match is { Status: MatchStatus.Ended, Kind: LadderMatches.Kind })
                    .Select(match => FiveOverCards.Create(match, World)),
            ],
        };
}
