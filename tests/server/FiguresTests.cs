/*
 * Checks that a batting average divides the runs by the dismissals, by adding two one-player score
 * cards to the same Figures and formatting its totals.
 */
namespace Vantrel.Server.Tests;

public sealed class FiguresTests
{
    /// <summary>The player scores 50 and isn't out, and then 30.</summary>
    [Fact]
    public void Batting_average_counts_only_the_innings_in_which_the_player_was_out()
    {
        const int PlayerId = 7;
        var figures = new Figures();

        figures.Add(PlayerId, CreateInnings(runs: 50, isNotOut: true), other: new(), isPlayerOfMatch: false);
        figures.Add(PlayerId, CreateInnings(runs: 30, isNotOut: false), other: new(), isPlayerOfMatch: false);

        Assert.Equal(2, figures.Innings);
        // 50 + 30 runs with one dismissal make 80.00; divided by the two innings, they would make
        // 40.00.
        Assert.Equal("80.00", StatisticsCards.FormatAverage(figures.Runs, figures.Outs));

        static MatchInnings CreateInnings(int runs, bool isNotOut) =>
            new()
            {
                BattingScoreCard =
                [
                    new()
                    {
                        // Has to equal the ID given to Add, which picks the player's entry by it.
                        PlayerId = PlayerId,
                        RunsScored = runs,
                        IsBatting = isNotOut,
                        IsWaiting = false,
                    },
                ],
            };
    }
}
