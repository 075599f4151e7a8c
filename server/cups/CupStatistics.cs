namespace Vantrel.Server;

/// <summary>The statistics of players in cup matches. They aren't stored, but found by playing the stored matches again.</summary>
sealed class CupStatistics(World world)
{
    /// <summary>The best players of finished rounds. They are cached, because those of a large round take a while to find.</summary>
    readonly Dictionary<(int CupId, int Round), List<AllStarPlayer>> allStars = [];

    /// <summary>The players of all finished matches among the given ones, each with the total of their statistics.</summary>
    public List<AllStars.Candidate> Of(IEnumerable<LeagueMatch> matches) =>
    [
        .. matches.Where(match => match.Status == MatchStatus.Ended).ToList().AsParallel().AsOrdered().SelectMany(Read).AsEnumerable()
            .GroupBy(candidate => candidate.Played.PlayerId).Select(Sum),
    ];

    static AllStars.Candidate Sum(IEnumerable<AllStars.Candidate> matches)
    {
        var candidate = matches.First();
        return candidate with { Played = candidate.Played with { Figures = Figures.Sum(matches.Select(match => match.Played.Figures)) } };
    }

    /// <summary>The best eleven of a round that is over.</summary>
    public List<AllStarPlayer> AllStarsOf(Cup cup, int round) =>
        allStars.TryGetValue((cup.Id, round), out var found) ? found
            : allStars[(cup.Id, round)] = AllStars.Choose(Of(world.TiesIn[(cup.Id, round)].SelectMany(tie => world.MatchesOfTie[tie.Id])), world);

    IEnumerable<AllStars.Candidate> Read(LeagueMatch fixture)
    {
        if (world.ReplayOf(fixture) is not { } kept) return [];
        _ = kept.Replay(out var match, hasCommentary: false).Count();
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
               select new AllStars.Candidate(played, player.BattingStars, player.BowlingStars, keeping, Experience: 0, player.Age),
        ];
    }

    static Figures FiguresOf(Player player, MatchInning own, MatchInning other, LeagueMatch fixture)
    {
        var figures = new Figures();
        figures.Add(player.Id, own, other, isBest: player.Id == fixture.ManOfTheMatchId);
        return figures;
    }
}

sealed partial class World
{
    public CupStatistics CupStatistics => field ??= Component<CupStatistics>();
}
