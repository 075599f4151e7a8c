namespace Vantrel.Server;

/// <summary>
/// Matches of the ladder, which change the rating of both clubs. The first wins of a day are paid, by the manager's tier. A new manager begins with
/// two chases, the first of which can't be lost.
/// </summary>
sealed class LadderMatches(World world) : FiveOverKind(world)
{
    public const string Kind = "LADDER";

    public override string Name => Kind;

    const int Chases = 2, Bowlers = 5;

    // the runs that an opponent makes against bowlers as good as their batsmen, and those that each further star adds
    const int EvenTarget = 120, RunsOfAStar = 2, LeastTarget = 90, MostTarget = 150;

    /// <summary>The number of a manager's first matches in which the wheel turns more slowly.</summary>
    const int SlowWheels = 8;

    /// <summary>The speed of the wheel in these matches. Between equals, it is two thirds of the usual speed.</summary>
    static readonly (float A, float B) firstWheel = (3, 18);

    public override bool IsChase(Manager manager) =>
        manager.FiveOvers.Chases < Chases && World.Clubs[manager.ClubId] is var club && World.Qualifiers.IsNewcomer(club)
        && World.Sixes.Of(club, LineupRules.Eleven).Count == LineupRules.Eleven;

    /// <summary>
    /// Chooses the kind of match. There is elixir from the second match on, but not with the wheel, to which additional stars make no difference.
    /// </summary>
    public override void Prepare(MatchViewPage page, Manager manager)
    {
        var record = World.Managers.Change(manager).FiveOvers;
        record.OpponentIds = [];
        if (IsChase(manager))
        {
            PrepareChase(page.Match, record);
            return;
        }
        if (record.WheelIsNext)
        {
            page.Match.Type = Match.Roulette;
            if (record.Matches < SlowWheels) (page.RouletteSpeedTypeA, page.RouletteSpeedTypeB) = firstWheel;
        }
        else page.Match.ShowElixirInF5 = record.Matches > 0;
        record.WheelIsNext = !record.WheelIsNext;
    }

    void PrepareChase(Match match, FiveOverRecord record)
    {
        bool isFirst = record.Chases == 0;
        (match.Type, match.ShowOnlyOffSideBall) = (Match.Chase, false);
        // the engine only helps the manager against an easy opponent; against others, they have to hit their own balls to win
        var (own, opponent) = (World.Clubs[match.HomeTeamId], World.Clubs[match.AwayTeamId]);
        match.MakeUserWin = World.Ladder.Difficulty(own, opponent, LineupRules.Eleven) < Ladder.Even;
        (match.UseScriptedRunsForFirstF5, match.ShowLongOverMatch) = (isFirst, !isFirst);
        match.FirstInningsExpectedScore =
            Math.Clamp(EvenTarget + (int)(RunsOfAStar * (match.AwayTeamBattingStrength - match.HomeTeamBowlingStrength)), LeastTarget, MostTarget);
        var bowlers = match.AwayTeamPlayers.OrderByDescending(player => player.BowlingStars).Take(Bowlers).ToList();
        match.AwayTeamMatchOrder.BowlingPositions =
            [.. Enumerable.Range(0, LineupRules.Overs).Select(over => BowlingPosition.Create(over + 1, bowlers[over % bowlers.Count].Id))];
        record.Chases++;
    }

    public override void Reward(FiveOverMatch match, Manager manager)
    {
        var goal = World.Ladder.GoalOf(manager);
        (match.Money, match.Reputation) = World.Ladder.NextReward(manager);
        match.Bonus = World.Ladder.NextBonus(manager);
        if (match.Bonus == Ladder.QuestMoney) LeadToAuctions(manager);
        if (goal.PaysCards && !World.CoachCards.IsFull(manager))
            match.CoachCardId = World.CoachCardTable.Add(CoachCards.Promised(manager, goal.Won)).Id;
        if (match.HasReward)
            match.Glintcoins = World.Ladder.Difficulty(World.Clubs[match.HomeId], World.Clubs[match.AwayId]) switch
            {
                < Ladder.Even => 1,
                <= Ladder.Harder => 2,
                _ => 3,
            };
        var record = World.Ladder.Join(World.Managers.Change(manager));
        record.Wins++;
        record.MoneyOfSeason += match.Money;
        record.ReputationOfSeason += match.Reputation;
        World.Deeds.Note(manager, Deeds.LadderWin);
    }

    /// <summary>Suggests spending the bonus for the first wins at the auctions, if the manager can buy players already.</summary>
    void LeadToAuctions(Manager manager)
    {
        if (!Reputations.Opens(manager, Feature.Auction)) return;
        // the popup about the bonus leads to the auctions too
        World.Popups.Skip(manager, NewsKind.AuctionsOpen);
        string bonus = Format.Money(Ladder.QuestMoney);
        World.Popups.Introduce(manager, NewsKind.FirstBonus,
            $"We just earned a {bonus} bonus for winning {Ladder.QuestWins} five-over matches!\n\nLet's visit the Auctions and use it!");
    }

    public override void Book(FiveOverMatch match)
    {
        var (home, away) = (World.Clubs[match.HomeId], World.Clubs[match.AwayId]);
        match.RatingBefore = home.Rating;
        match.RatingChange = Ladder.ChangeOfManager(home.Rating, away.Rating, match.WinnerId == home.Id ? 1 : match.WinnerId == Match.NoTeam ? .5 : 0);
        World.Ladder.Move(home, away, match.RatingChange);
    }

    public override void TakeBack(FiveOverMatch match) => World.Ladder.Move(World.Clubs[match.HomeId], World.Clubs[match.AwayId], -match.RatingChange);

    public override void Describe(Match card, FiveOverMatch match) =>
        (card.IsF5LadderSystemMatch, card.LadderRankingPointsChange) = (true, match.RatingChange);

    public override void Describe(MatchSummaryData summary, FiveOverMatch match)
    {
        var (before, after) = (LadderTier.Of(match.RatingBefore), LadderTier.Of(match.RatingBefore + match.RatingChange));
        (summary.ChallengerTeamOldTierId, summary.ChallengerTeamNewTierId) = (before.Number, after.Number);
        (summary.AnimationImagePath, summary.GroupName, summary.GroupLevel) = (after.GroupName, after.Name, "You have reached a new tier!");
    }
}
