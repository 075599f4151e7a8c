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
    public List<AllStars.Candidate> Of(IEnumerable<ClubMatch> matches) =>
        [
            .. matches
                .Where(match => match.Status == MatchStatus.Ended)
                .ToList()
                .AsParallel()
                .AsOrdered()
                .SelectMany(Read)
                .AsEnumerable()
                .GroupBy(candidate => candidate.Played.PlayerId)
                .Select(Sum),
        ];

    static AllStars.Candidate Sum(IEnumerable<AllStars.Candidate> matches)
    {
        var candidate = matches.First();
        return candidate with
        {
            Played = candidate.Played with { Figures = Figures.Sum(matches.Select(match => match.Played.Figures)) },
        };
    }

    /// <summary>The best eleven of a round that is over.</summary>
    public List<AllStarPlayer> AllStarsOf(Cup cup, int round) =>
        allStars.TryGetValue((cup.Id, round), out var found)
            ? found
            : allStars[(cup.Id, round)] = AllStars.Choose(
                Of(world.TiesIn[(cup.Id, round)].SelectMany(tie => world.MatchesOfTie[tie.Id])),
                world
            );

    IEnumerable<AllStars.Candidate> Read(ClubMatch fixture)
    {
        if (world.ReplayOf(fixture) is not { } replay)
            return [];
        _ = replay.Replay(out var match, hasCommentary: false).Count();
        return
        [
            .. from innings in match.BothInnings
            let other = innings == match.FirstInnings ? match.SecondInnings : match.FirstInnings
            let players = innings.BattingTeamId == match.HomeTeamId ? match.HomeTeamPlayers : match.AwayTeamPlayers
            from batsman in innings.BattingScoreCard
            from player in players
            where player.Id == batsman.PlayerId
            let figures = FiguresOf(player, innings, other, fixture)
            let played = new Performance(player.Id, player.Name, innings.BattingTeamId, figures)
            let keeping = player.PlayerSkills.GetWicketKeepingValue()
            select new AllStars.Candidate(
                played,
                player.BattingStars,
                player.BowlingStars,
                keeping,
                Experience: 0,
                player.Age
            ),
        ];
    }

    static Figures FiguresOf(Player player, MatchInnings own, MatchInnings other, ClubMatch fixture)
    {
        var figures = new Figures();
        figures.Add(player.Id, own, other, isPlayerOfMatch: player.Id == fixture.PlayerOfTheMatchId);
        return figures;
    }
}

sealed partial class World
{
    public CupStatistics CupStatistics => field ??= Component<CupStatistics>();
}
