namespace Vantrel.Game;

/// <summary>A player's runs and wickets in the latest league matches, oldest first, for a chart.</summary>
sealed class LatestMatches(MatchPerformanceData matches, Player player)
{
    public IEnumerable<LabelledNumber> Runs => CreateValues(match => match.BallsFaced > 0, match => match.RunsScored);
    public IEnumerable<LabelledNumber> Wickets =>
        CreateValues(match => match.OversBowled != "", match => match.Wickets);

    IEnumerable<LabelledNumber> CreateValues(
        Func<MatchPerformance, bool> isIncluded,
        Func<MatchPerformance, int> getValue
    ) =>
        matches
            .LeaguePerformances.Where(isIncluded)
            .Reverse() // the server sends the newest first
            .Select(match => new LabelledNumber
            {
                Label = GetInitials(match.SidesOf(player.TeamId).Opponent.Name),
                Value = getValue(match),
            });

    static string GetInitials(string name)
    {
        string[] words = name.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return string.Concat(words.Take(2).Select(word => word[0]));
    }
}
