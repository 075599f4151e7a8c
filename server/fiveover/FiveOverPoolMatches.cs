namespace Vantrel.Server;

/// <summary>
/// Matches in the pool. Wins count towards the manager's rank, and the first few wins of a day are rewarded.
/// </summary>
sealed class FiveOverPoolMatches(World world) : FiveOverKind(world)
{
    public const string Kind = "POOL";

    /// <summary>The points for a win, in addition to the runs of the manager's side.</summary>
    const int PointsPerWin = 100;

    public override string Name => Kind;

    public override bool CanBeAimed => true;

    /// <summary>
    /// Makes the opponent look like another manager, who is playing at the same time and needs time to decide.
    /// </summary>
    public override void Prepare(MatchViewPage page, Manager manager)
    {
        page.Match.HasElixir = true;
        page.Match.SimulatesLiveOpponent = true;
    }

    public override void SetReward(FiveOverMatch match, Manager manager)
    {
        (match.Money, match.Reputation) = World.FiveOverPool.NextPrizeOf(manager);
        World.Managers.Edit(manager).FiveOverPool.RankBefore = World.FiveOverPool.RankOf(manager);
        World.FiveOverPool.RecordWin(manager, PointsPerWin + RunsOf(match));
        var period = World.FiveOverPool.PeriodOf(manager);
        int wins = World.FiveOverPool.StandingOf(manager, period).Wins;
        match.Glintcoins = Array.Find(period.MegaRewards, reward => reward.Wins == wins).Glintcoins;
        World.Actions.Record(manager, Actions.PoolWin);
    }

    /// <summary>If two managers were paired and both have finished their matches, tells them who did better.</summary>
    public override void ApplyResult(FiveOverMatch match)
    {
        // the two matches of a pair start at the same moment
        var opponentsMatch = World
            .FiveOversOf[match.AwayId]
            .Find(other => other.Kind == Kind && other.AwayId == match.HomeId && other.StartedAt == match.StartedAt);
        if (opponentsMatch is not { Innings.Count: > 0 } || match.Innings.Count == 0)
            return;
        NotifyComparison(match, opponentsMatch);
        NotifyComparison(opponentsMatch, match);
    }

    /// <summary>
    /// Tells a manager how they did compared with the opponent, who played a match of their own at the same time.
    /// </summary>
    void NotifyComparison(FiveOverMatch own, FiveOverMatch other)
    {
        string name = World.ManagerOf(other.HomeId).Name;
        string ownResult = DescribeResult(own);
        string otherResult = DescribeResult(other);
        // a win counts most, then the runs, as in the ranking
        int lead = (own.IsWon, RunsOf(own)).CompareTo((other.IsWon, RunsOf(other)));
        string news = lead switch
        {
            > 0 => $"You did better than {name} in the pool: {ownResult} runs against {otherResult}.",
            < 0 => $"{name} did better than you in the pool: {otherResult} runs against {ownResult}.",
            _ => $"You and {name} did equally well in the pool: {ownResult} runs each.",
        };
        World.Notices.Add(
            World.ManagerOf(own.HomeId),
            news,
            PageNames.MatchSummary,
            own.Id,
            urgentUntil: World.Now + WorldClock.Day
        );
    }

    static string DescribeResult(FiveOverMatch match)
    {
        string outcome = match.WinnerId == Match.NoTeam ? "tie" : "loss";
        if (match.IsWon)
            outcome = "win";
        return $"a {outcome} with {RunsOf(match)}";
    }

    static int RunsOf(FiveOverMatch match) => match.Innings.First(innings => innings.TeamId == match.HomeId).Total;

    public override void Describe(Match card, FiveOverMatch match)
    {
        card.IsPoolMatch = true;
        // both managers may have chosen the same shirt
        if (card.AwayTeamShirtType == card.HomeTeamShirtType)
            card.AwayTeamShirtType = $"{(int.Parse(card.HomeTeamShirtType) + 1) % ComputerClubs.ShirtCount}";
    }
}
