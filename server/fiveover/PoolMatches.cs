namespace Vantrel.Server;

/// <summary>Matches of the pool lift a manager in the ranking. The first wins of a day are paid.</summary>
sealed class PoolMatches(World world) : FiveOverKind(world)
{
    public const string Kind = "POOL";

    /// <summary>For a win, beside the runs of the own side.</summary>
    const int Points = 100;

    public override string Name => Kind;

    public override bool CanBeAimed => true;

    /// <summary>The other manager is there, and takes his time.</summary>
    public override void Prepare(MatchViewPage page, Manager manager) => page.Match.ShowElixirInF5 = page.Match.IsF5WithFakeMultiplayer = true;

    public override void Reward(FiveOverMatch match, Manager manager)
    {
        (match.Money, match.Reputation) = World.Pool.NextPrizeOf(manager);
        World.Managers.Change(manager).FiveOverPool.RankBefore = World.Pool.RankOf(manager);
        World.Pool.NoteWin(manager, Points + RunsOf(match));
        var round = World.Pool.RoundOf(manager);
        int wins = World.Pool.StandingOf(manager, round).Wins;
        match.Glintcoins = Array.Find(round.MegaRewards, reward => reward.Wins == wins).Glintcoins;
        World.Deeds.Note(manager, Deeds.PoolWin);
    }

    /// <summary>Two who have found each other hear who has done better as soon as both have played.</summary>
    public override void Book(FiveOverMatch match)
    {
        var twin = World.FiveOversOf[match.AwayId].Find(other => other.Kind == Kind && (other.AwayId, other.StartedAt) == (match.HomeId, match.StartedAt));
        if (twin is not { Innings.Count: > 0 } || match.Innings.Count == 0) return;
        Tell(match, twin);
        Tell(twin, match);
    }

    void Tell(FiveOverMatch own, FiveOverMatch other)
    {
        string name = World.ManagerOf(other.HomeId).Name;
        string better = ResultOf(own).CompareTo(ResultOf(other)) switch { > 0 => "You did better!", < 0 => $"{name} did better.", _ => "Nobody did better!" };
        World.Notices.Tell(
            World.Clubs[own.HomeId], $"You have both played now: you {Words(own)}, and {name} {Words(other)}. {better}", PageNames.MatchSummary, own.Id,
            urgentUntil: World.Now + WorldClock.Day);

        // as the ranking counts
        static (bool, int) ResultOf(FiveOverMatch match) => (match.IsWon, RunsOf(match));

        static string Words(FiveOverMatch match) =>
            $"{(match.IsWon ? "won" : match.WinnerId == Match.NoTeam ? "tied" : "lost")} with {Quantity.Of(RunsOf(match), "run")}";
    }

    static int RunsOf(FiveOverMatch match) => match.Innings.First(innings => innings.TeamId == match.HomeId).Total;

    public override void Describe(Match card, FiveOverMatch match)
    {
        card.IsF5PoolMatch = true;
        // managers who meet may have chosen the same shirt
        if (card.AwayTeamJerseyType == card.HomeTeamJerseyType) card.AwayTeamJerseyType = $"{(int.Parse(card.HomeTeamJerseyType) + 1) % ComputerClubs.Jerseys}";
    }
}
