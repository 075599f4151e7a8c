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
        World.Pool.NoteWin(manager, Points + match.Innings.First(innings => innings.TeamId == match.HomeId).Total);
        var round = World.Pool.RoundOf(manager);
        int wins = World.Pool.StandingOf(manager, round).Wins;
        match.Glintcoins = Array.Find(round.MegaRewards, reward => reward.Wins == wins).Glintcoins;
        World.Deeds.Note(manager, Deeds.PoolWin);
    }

    public override void Describe(Match card, FiveOverMatch match)
    {
        card.IsF5PoolMatch = true;
        // managers who meet may have chosen the same shirt
        if (card.AwayTeamJerseyType == card.HomeTeamJerseyType) card.AwayTeamJerseyType = $"{(int.Parse(card.HomeTeamJerseyType) + 1) % ComputerClubs.Jerseys}";
    }
}
