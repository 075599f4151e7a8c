namespace Vantrel.Server;

/// <summary>
/// Matches of the ladder. They change the ratings of both clubs. The first few wins of a day are rewarded, depending on
/// the manager's tier. New managers bat second in their first two matches, and can't lose the first.
/// </summary>
sealed class LadderMatches(World world) : FiveOverKind(world)
{
    public const string Kind = "LADDER";

    public override string Name => Kind;

    /// <summary>The number of chases that a new manager plays first.</summary>
    const int ChaseCount = 2;
    const int BowlerCount = 5;

    /// <summary>
    /// The target of a chase, in runs: for a batting side that is as good as the manager's bowlers, the increase per
    /// star by which it is better, and the limits.
    /// </summary>
    const int EvenTarget = 120;
    const int RunsPerStar = 2;
    const int MinTarget = 90;
    const int MaxTarget = 150;

    /// <summary>The number of matches in which the wheel turns more slowly for a new manager.</summary>
    const int SlowWheels = 8;

    /// <summary>
    /// The parameters for a slower wheel in a manager's first matches. It turns at two thirds of the usual speed if
    /// batsman and bowler are equally good.
    /// </summary>
    static readonly (float A, float B) slowWheel = (3, 18);

    public override bool IsChase(Manager manager)
    {
        var club = World.Clubs[manager.ClubId];
        return manager.FiveOvers.Chases < ChaseCount
            && World.Qualifiers.IsNewcomer(club)
            && World.FiveOverSides.SideOf(club, LineupRules.Eleven).Count == LineupRules.Eleven;
    }

    /// <summary>
    /// Chooses the kind of match. Elixir is available from the second match, but not with the wheel, where more stars
    /// would make no difference.
    /// </summary>
    public override void Prepare(MatchViewPage page, Manager manager)
    {
        var record = World.Managers.Edit(manager).FiveOvers;
        record.OpponentIds = [];
        if (IsChase(manager))
        {
            PrepareChase(page.Match, record);
            return;
        }
        if (record.WheelIsNext)
        {
            page.Match.Type = Match.Roulette;
            if (record.Matches < SlowWheels)
                (page.RouletteSpeedTypeA, page.RouletteSpeedTypeB) = slowWheel;
        }
        else
            page.Match.HasElixir = record.Matches > 0;
        record.WheelIsNext = !record.WheelIsNext;
    }

    void PrepareChase(Match match, FiveOverBook record)
    {
        bool isFirst = record.Chases == 0;
        match.Type = Match.Chase;
        match.HasOnlyOffSideBalls = false;
        match.HelpsManager = IsOpponentEasy(match);
        match.IsFirstChase = isFirst;
        match.ManagerBatsWholeOvers = !isFirst;
        match.FirstInningsExpectedScore = ChooseTarget(match);
        match.AwayTeamMatchOrder.PlannedOvers = PlanOvers(match.AwayTeamPlayers);
        record.Chases++;
    }

    /// <summary>
    /// Whether the engine helps the manager in a chase. To beat a stronger opponent, they have to play their own balls
    /// well.
    /// </summary>
    bool IsOpponentEasy(Match match)
    {
        var own = World.Clubs[match.HomeTeamId];
        var opponent = World.Clubs[match.AwayTeamId];
        return World.Ladder.CalculateDifficulty(own, opponent, LineupRules.Eleven) < Ladder.EvenDifficulty;
    }

    static int ChooseTarget(Match match)
    {
        float lead = match.AwayTeamBattingStrength - match.HomeTeamBowlingStrength;
        int target = EvenTarget + (int)(RunsPerStar * lead);
        return Math.Clamp(target, MinTarget, MaxTarget);
    }

    /// <summary>Shares the overs of an innings among the best bowlers, who take turns.</summary>
    static List<PlannedOver> PlanOvers(List<Player> players)
    {
        var bowlers = players.OrderByDescending(player => player.BowlingStars).Take(BowlerCount).ToList();
        return
        [
            .. Enumerable
                .Range(0, LineupRules.Overs)
                .Select(over => PlannedOver.Create(over + 1, bowlers[over % bowlers.Count].Id)),
        ];
    }

    public override void SetReward(FiveOverMatch match, Manager manager)
    {
        var goal = World.Ladder.GoalOf(manager);
        (match.Money, match.Reputation) = World.Ladder.CalculateNextReward(manager);
        match.Bonus = World.Ladder.CalculateNextBonus(manager);
        // no other win has this bonus
        bool hasCompletedFirstQuest = match.Bonus == Ladder.QuestMoney;
        if (hasCompletedFirstQuest)
            SuggestAuctions(manager);
        if (goal.PaysCards && !World.CoachCards.IsFull(manager))
        {
            var card = CoachCards.CreateForLadderWin(manager, goal.Won);
            match.CoachCardId = World.CoachCardTable.Add(card).Id;
        }
        if (match.HasReward)
            match.Glintcoins = GlintcoinsFor(match);
        var record = World.Ladder.RecordVisit(World.Managers.Edit(manager));
        record.Wins++;
        record.MoneyOfSeason += match.Money;
        record.ReputationOfSeason += match.Reputation;
        World.Actions.Record(manager, Actions.LadderWin);
    }

    /// <summary>The Glintcoins for a win: the harder the opponent, the more.</summary>
    int GlintcoinsFor(FiveOverMatch match) =>
        World.Ladder.CalculateDifficulty(World.Clubs[match.HomeId], World.Clubs[match.AwayId]) switch
        {
            < Ladder.EvenDifficulty => 1,
            <= Ladder.HardDifficulty => 2,
            _ => 3,
        };

    /// <summary>
    /// Suggests that the manager spend the bonus for the first wins at the auctions, if these are already unlocked.
    /// </summary>
    void SuggestAuctions(Manager manager)
    {
        if (!Reputations.HasUnlocked(manager, Feature.Auction))
            return;
        // remove the popup that announces the auctions, because the one about the bonus leads there, too
        World.Popups.Discard(manager, PopupKind.AuctionsUnlocked);
        string bonus = Format.Money(Ladder.QuestMoney);
        World.Popups.AddOnce(
            manager,
            PopupKind.FirstBonus,
            $"We just earned a {bonus} bonus for winning {Ladder.QuestWins} five-over matches!\n\nLet's visit the Auctions and use it!"
        );
    }

    public override void ApplyResult(FiveOverMatch match)
    {
        var home = World.Clubs[match.HomeId];
        var away = World.Clubs[match.AwayId];
        double score = 0;
        if (match.WinnerId == home.Id)
            score = 1;
        else if (match.WinnerId == Match.NoTeam)
            score = .5;
        match.RatingBefore = home.Rating;
        match.RatingChange = Ladder.RatingChangeOfManager(home.Rating, away.Rating, score);
        World.Ladder.TransferRating(home, away, match.RatingChange);
    }

    public override void RevertResult(FiveOverMatch match) =>
        World.Ladder.TransferRating(World.Clubs[match.HomeId], World.Clubs[match.AwayId], -match.RatingChange);

    public override void Describe(Match card, FiveOverMatch match)
    {
        card.IsLadderMatch = true;
        card.LadderRatingChange = match.RatingChange;
    }

    public override void Describe(MatchSummaryData summary, FiveOverMatch match)
    {
        var before = LadderTier.Of(match.RatingBefore);
        var after = LadderTier.Of(match.RatingBefore + match.RatingChange);
        summary.OldTierId = before.Number;
        summary.NewTierId = after.Number;
        summary.NewTierGroup = after.GroupName;
        summary.NewTierName = after.Name;
        summary.NewTierMessage = "You've reached a new tier!";
    }
}
