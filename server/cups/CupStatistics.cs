namespace Vantrel.Server;

/// <summary>Player statistics for cup matches, calculated by replaying the stored matches.</summary>
sealed class CupStatistics(World world)
{
    /// <summary>
    /// The best elevens found so far. They are cached, because finding the best players of a large round takes a while.
    /// </summary>
    readonly Dictionary<(int CupId, int Round), List<AllStarPlayer>> allStars = [];

    /// <summary>
    /// Each player's total statistics for the given matches. Matches that haven't ended are left out.
    /// </summary>
    public List<AllStars.Candidate> TotalsOf(IEnumerable<ClubMatch> matches)
    {
        var finished = matches.Where(match => match.Status == MatchStatus.Ended).ToList();
        var candidates = finished.AsParallel().AsOrdered().SelectMany(ReadCandidates).AsEnumerable();
        return [.. candidates.GroupBy(candidate => candidate.Performance.PlayerId).Select(Sum)];
    }

    static AllStars.Candidate Sum(IEnumerable<AllStars.Candidate> matches)
    {
        var candidate = matches.First();
        return candidate with
        {
            Performance = candidate.Performance with
            {
                Figures = Figures.Sum(matches.Select(match => match.Performance.Figures)),
            },
        };
    }

    /// <summary>The best eleven of a round that is over.</summary>
    public List<AllStarPlayer> AllStarsOf(Cup cup, int round)
    {
        if (allStars.TryGetValue((cup.Id, round), out var known))
            return known;
        var matches = world.TiesIn[(cup.Id, round)].SelectMany(tie => world.MatchesOfTie[tie.Id]);
        var best = AllStars.Choose(TotalsOf(matches), world);
        allStars[(cup.Id, round)] = best;
        return best;
    }

    /// <summary>The players of both sides, with their statistics for a match.</summary>
    List<AllStars.Candidate> ReadCandidates(ClubMatch fixture)
    {
        if (world.ReplayOf(fixture) is not { } replay)
            return [];
        // the scorecards are complete once all events have been simulated
        _ = replay.Replay(out var match, hasCommentary: false).Count();
        return
        [
            .. ReadSide(match.FirstInnings, match.SecondInnings, match, fixture),
            .. ReadSide(match.SecondInnings, match.FirstInnings, match, fixture),
        ];
    }

    static IEnumerable<AllStars.Candidate> ReadSide(
        MatchInnings own,
        MatchInnings other,
        Match match,
        ClubMatch fixture
    )
    {
        var players = own.BattingTeamId == match.HomeTeamId ? match.HomeTeamPlayers : match.AwayTeamPlayers;
        foreach (var batsman in own.BattingScoreCard)
        {
            if (players.Find(player => player.Id == batsman.PlayerId) is not { } player)
                continue;
            var figures = new Figures();
            figures.Add(player.Id, own, other, isPlayerOfMatch: player.Id == fixture.PlayerOfTheMatchId);
            yield return new(
                new Performance(player.Id, player.Name, own.BattingTeamId, figures),
                player.BattingStars,
                player.BowlingStars,
                player.PlayerSkills.GetWicketKeepingValue(),
                Experience: 0,
                player.Age
            );
        }
    }
}

sealed partial class World
{
    public CupStatistics CupStatistics => field ??= Component<CupStatistics>();
}
