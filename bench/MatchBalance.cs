/*
 * Plays 10,000 matches for each advantage and prints two tables: how the figures of an innings
 * spread between equal sides, and how the results shift as the advantage grows. Play seeds the
 * dice of each match with its index, so every advantage meets the same seeds, and the rows differ
 * by the stars more than by luck. Spread and the local Share turn the played matches into rows.
 */
namespace Vantrel.Bench;

/// <summary>Whether 20-over matches look like cricket, and what stars are worth in them.</summary>
static class MatchBalance
{
    const int Matches = 10_000;

    public static void Run()
    {
        var innings = Play(advantage: 0).SelectMany(match => new[] { match.first_innings, match.second_innings }).ToList();
        Table.Head("an innings between equal sides", "mean", "spread", "5%", "95%");
        Spread("runs", innings, i => i.total_runs);
        Spread("wickets", innings, i => i.total_wickets);
        Spread("fours", innings, i => i.batting_score_card.Sum(batsman => batsman.fours));
        Spread("sixes", innings, i => i.batting_score_card.Sum(batsman => batsman.sixes));

        Console.WriteLine();
        Table.Head("stars ahead", "won", "tied", "lost");
        foreach (int advantage in (int[])[0, 1, 2, 4])
        {
            var winners = Play(advantage).CountBy(match => match.winner_team_id).ToDictionary();
            Table.Row($"{advantage}", Share(1), Share(Match.NoTeam), Share(2));

            // A result that didn't occur has no key in the dictionary, and its default of 0 prints
            // as a share of zero.
            string Share(int team) => $"{winners.GetValueOrDefault(team) / (double)Matches:P1}";
        }
    }

    static List<Match> Play(float advantage)
    {
        var clubs = new Clubs(advantage);
        var matches = new List<Match>(Matches);
        for (int seed = 0; seed < Matches; seed++)
        {
            var match = clubs.NewMatch();
            var context = new MatchContext { Dice = new Dice((ulong)seed), Clock = TimeProvider.System };
            MatchSimulation.simulateWholeMatch(match, context, keeps_events: false);
            matches.Add(match);
        }
        return matches;
    }

    static void Spread(string name, List<MatchInning> innings, Func<MatchInning, int> figure)
    {
        // Sorted, so that an index is a percentile: of 20,000 innings, 1,000 and 19,000.
        var figures = innings.Select(figure).Order().ToList();
        double mean = figures.Average();
        double spread = Math.Sqrt(figures.Average(value => (value - mean) * (value - mean)));
        Table.Row(name, $"{mean:F1}", $"{spread:F1}", $"{figures[figures.Count / 20]}", $"{figures[figures.Count * 19 / 20]}");
    }
}
