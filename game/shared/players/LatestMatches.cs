namespace Vantrel.Game;

/// <summary>A player's runs and wickets in the latest league matches, oldest first, for a chart.</summary>
sealed class LatestMatches(MatchPerformanceData matches, Player player)
{
    public IEnumerable<LabelledNumber> Runs => CreateValues(match => match.BallsFaced > 0, match => match.RunsScored);
    public IEnumerable<LabelledNumber> Wickets =>
        CreateValues(match => match.OversBowled != "", match => match.Wickets);

    IEnumerable<LabelledNumber> CreateValues(Func<MatchPerformance, bool> counts, Func<MatchPerformance, int> value) =>
        matches
            .LeaguePerformances.Where(counts)
            .Reverse()
            .Select(one => new LabelledNumber
            {
                Label = Initials(one.SidesOf(player.TeamId).Opponent.Name),
                Value = value(one),
            });

    static string Initials(string name) =>
        string.Concat(name.Split(' ', StringSplitOptions.RemoveEmptyEntries).Take(2).Select(word => word[0]));
}
