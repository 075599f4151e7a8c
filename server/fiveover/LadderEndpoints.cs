namespace Vantrel.Server;

/// <summary>Handles requests for the five-over ladder: opponents, rankings and the rewards of its tiers.</summary>
sealed class LadderEndpoints : Endpoints
{
    /// <summary>The maximum number of clubs that the page lists for a group of the ladder.</summary>
    const int MaxListed = 100;

    static readonly string rules = $"""
        Your first {Ladder.RewardedWins} wins of each day earn money, reputation and Glintcoins, up to a limit each season. The higher your tier, the more you get.

        The last of these wins earns {Format.Money(Goals.RewardForWins)} on top.

        New managers get {Format.Money(
            Ladder.QuestMoney
        )} for their first {Ladder.QuestWins} wins, and a coach card for each of the next {Ladder.CardWins}.

        You lead your side yourself, so an even opponent may have a few more stars than you, or fewer while your players are tired.

        A win raises your rating, and a loss lowers it. The stronger your opponent, the more you can gain, and the less you can lose.

        Your first two matches have 20 overs. The opponent has already batted, and you chase with eleven players.

        After that, matches have five overs, and alternate between tactics and the wheel.

        If you leave a match early, you lose it. If you close the game instead, you have at least half an hour to come back.
        """;

    public LadderEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetLadderPage).To(OpenPage);
        Map(ApiHelper.CreateLadderMatch)
            .To((manager, id) => new MatchCreationResponse { MatchId = world.Ladder.Challenge(manager, id).Id });
        Map(ApiHelper.JoinLadder).To(manager => RespondAfter(() => World.Ladder.RecordVisit(manager)));
        Map(ApiHelper.GetLadderRewards).To(ShowTiers);
        Map(ApiHelper.GetLadderLeaderboard).To(ShowLeaderboard);
        Map(ApiHelper.GetLadderMatches).To(ShowMatches);
    }

    /// <summary>
    /// Returns the ladder page. If the request names the three opponents that were offered last, they are offered
    /// again. Otherwise, the page offers others.
    /// </summary>
    LadderPage OpenPage(Manager manager, int team1Id, int team2Id, int team3Id)
    {
        if (World.Ladder.HasLeft(manager))
            throw new Refusal(
                "You haven't played on the ladder for a month. Join it again to play!",
                ResponseStatus.HasLeftLadder
            );
        World.FiveOverMatches.PayUncollected(manager);
        World.Ladder.RecordVisit(manager);
        bool wantsOthers = !manager.FiveOvers.OpponentIds.SequenceEqual([team1Id, team2Id, team3Id]);
        return CreatePage(manager, wantsOthers);
    }

    /// <summary>Shows the manager's next opponents, and what a win earns.</summary>
    LadderPage CreatePage(Manager manager, bool wantsOtherOpponents)
    {
        var club = ClubOf(manager);
        bool isChase = World.MatchKinds.Find<LadderMatches>().IsChase(manager);
        int size = isChase ? LineupRules.Eleven : FiveOverSides.Size;
        var (money, reputation) = World.Ladder.CalculateNextReward(manager);
        var goal = World.Ladder.GoalOf(manager);
        var opponents = World.Ladder.OpponentsOf(manager, wantsOtherOpponents, size);
        var page = new LadderPage
        {
            UserTeam = CreateTeam(club, club, size),
            Opponents = opponents.ConvertAll(opponent => CreateTeam(opponent, club, size)),
            Rules = rules,
            Money = money,
            Reputation = reputation,
            MaxRewardedWins = goal.Target,
            RewardedWinsLeft = goal.Left,
            SeasonMoneyLimit = Ladder.MaxSeasonMoney,
            SeasonReputationLimit = Ladder.MaxSeasonReputation,
            MoneyWonThisSeason = manager.FiveOvers.MoneyOfSeason,
            ReputationWonThisSeason = manager.FiveOvers.ReputationOfSeason,
            GlobalRank = World.Ladder.RankOf(club),
            // new managers should play before they are asked for anything
            ShowContactDetailPopup = !goal.IsQuest && World.Contacts.AreMissing(manager),
            // newcomers begin with chases. After them, every other match is played with the wheel
            IsChaseNext = isChase,
            IsWheelNext = !isChase && manager.FiveOvers.WheelIsNext,
            MatchGoal = CreateGoalProgress(manager),
        };
        AddQuest(page, manager, goal);
        return page;
    }

    /// <summary>Adds a new manager's quest, and what its wins earn: first money, and then coach cards.</summary>
    void AddQuest(LadderPage page, Manager manager, LadderGoal goal)
    {
        page.HasQuest = goal.IsQuest;
        page.QuestWinCount = goal.Won;
        page.QuestMoneyPerWin = page.Money;
        page.HasCoachCardRewards = goal.PaysCards;
        if (goal.PaysCards)
        {
            page.QuestCoachCards = ListCards(manager, goal);
            page.IsCoachCardLimitReached = World.CoachCards.IsFull(manager);
        }
        else
            page.QuestCompletionMoney = Ladder.QuestMoney;
    }

    /// <summary>Lists the coach cards that the wins of a quest earn.</summary>
    static List<CoachCardDetails> ListCards(Manager manager, LadderGoal quest) =>
        [
            .. Enumerable
                .Range(0, quest.Target)
                .Select(number => CoachCards.CreateForLadderWin(manager, number).CreateDetails()),
        ];

    MatchGoalProgress CreateGoalProgress(Manager manager)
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

    /// <summary>Converts a club to a record with its strength in the next match, and how hard it is to beat.</summary>
    /// <param name="own">The manager's own club.</param>
    /// <param name="size">The number of players on each side in the next match.</param>
    Team CreateTeam(Club club, Club own, int size)
    {
        var stars = World.FiveOverSides.StarsOf(club, size);
        var strength = World.FiveOverSides.StrengthOf(club, size);
        // the stars only depend on the players' skills. The strength also includes their form and fitness, and what the
        // manager adds by leading the side: half of that counts as batting, and half as bowling
        float bonus = club == own ? World.Ladder.WorthOfManager(own, size) / 2 : 0;
        var team = CreateStanding(club);
        team.BattingStars = stars.Batting;
        team.BowlingStars = stars.Bowling;
        team.BattingStrength = Rounding.ToWholeStars(strength.Batting + bonus);
        team.BowlingStrength = Rounding.ToWholeStars(strength.Bowling + bonus);
        team.Difficulty = World.Ladder.CalculateDifficulty(own, club, size);
        return team;
    }

    Team CreateStanding(Club club)
    {
        var tier = LadderTier.Of(club.Rating);
        var team = TeamCards.Create(club, World);
        team.RankingPoints = club.Rating;
        team.TierName = tier.Name;
        team.TierGroup = tier.GroupName;
        return team;
    }

    /// <summary>Lists the ladder's tiers, the highest first, with the reward for a win in each.</summary>
    LadderTiersData ShowTiers(Manager manager)
    {
        int[] minRatings = [.. LadderTier.All.GroupBy(tier => tier.Group).Select(group => group.First().MinRating)];
        return new()
        {
            Group1MinPoints = minRatings[0],
            Group2MinPoints = minRatings[1],
            Group3MinPoints = minRatings[2],
            Group4MinPoints = minRatings[3],
            Group5MinPoints = minRatings[4],
            Group6MinPoints = minRatings[5],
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

    /// <param name="matchId">The match that the manager has just played, or 0 if there is none.</param>
    LadderLeaderboardData ShowLeaderboard(Manager manager, int matchId)
    {
        var club = ClubOf(manager);
        var group = World.Ladder.GroupOf(club);
        int firstIndex = Math.Clamp(group.IndexOf(club) - MaxListed / 2, 0, Math.Max(0, group.Count - MaxListed));
        var match = World.FiveOverMatches.MatchesOf(manager).Find(match => match.Id == matchId);
        return new()
        {
            LeaderboardTeams = [.. group.Skip(firstIndex).Take(MaxListed).Select(CreateStanding)],
            FirstListedRank = firstIndex + 1,
            PlacesClimbed = match == null ? 0 : World.Ladder.RanksGainedBy(match),
        };
    }

    LadderMatchesData ShowMatches(Manager manager)
    {
        var endedMatches = World
            .FiveOverMatches.MatchesOf(manager)
            .FindAll(match => match is { Status: MatchStatus.Ended, Kind: LadderMatches.Kind });
        return new() { PreviousMatches = endedMatches.ConvertAll(match => FiveOverCards.Create(match, World)) };
    }
}
