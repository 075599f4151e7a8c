namespace Vantrel.Core.Tests;

public class NarratorTests
{
    /// <summary>Simulates matches with commentary, a different one for each seed from 1.</summary>
    /// <param name="battingStyle">The batting style of all players. Null leaves them as they are.</param>
    static IEnumerable<Match> SimulateMatches(int count, string? battingStyle = null)
    {
        for (int seed = 1; seed <= count; seed++)
        {
            var match = MatchSimulationTests.CreateMatch();
            if (battingStyle != null)
                foreach (var player in match.HomeTeamPlayers.Concat(match.AwayTeamPlayers))
                    player.BattingStyle = battingStyle;
            MatchSimulation.SimulateWholeMatch(match, TestCaptain.CreateContext((ulong)seed), keepsEvents: true);
            yield return match;
        }
    }

    static List<MatchEvent> GetBalls(Match match) => match.Events.FindAll(step => step.IsDelivery());

    [Fact]
    public void Each_ball_of_a_match_has_its_own_commentary()
    {
        Assert.All(SimulateMatches(30), match =>
        {
            var lines = GetBalls(match).ConvertAll(ball => ball.Commentary);
            Assert.Distinct(lines);
            // no placeholders, double blanks or empty lines
            Assert.All(lines, line => Assert.DoesNotMatch("[{}]|  |^$", line));
        });
    }

    [Fact]
    public void Commentary_of_wickets_and_boundaries_names_the_batsman()
    {
        Assert.All(SimulateMatches(30), match =>
        {
            var highlights = GetBalls(match).FindAll(ball => ball.IsWicketOrBoundary());
            Assert.NotEmpty(highlights);
            Assert.All(highlights, ball =>
            {
                var batsman = match.GetPlayer(ball.BatsmanId)!;
                Assert.Contains(Player.GetLastName(batsman.Name), ball.Commentary, StringComparison.OrdinalIgnoreCase);
            });
        });
    }

    /// <summary>Commentary such as "Four in a row!" counts the boundaries off the same bowler.</summary>
    [Fact]
    public void Commentary_counts_consecutive_boundaries_correctly()
    {
        var counts = SimulateMatches(60).SelectMany(ListBoundaryCounts).ToList();

        Assert.Contains(counts, count => count.Stated > 3);
        Assert.All(counts, count => Assert.Equal(count.Actual, count.Stated));
    }

    /// <summary>
    /// Finds each ball whose commentary states a number of boundaries in a row, and counts them: the balls of the same
    /// bowler up to this one that have brought four runs or more.
    /// </summary>
    static IEnumerable<(int Stated, int Actual)> ListBoundaryCounts(Match match)
    {
        string[] numbers = ["Zero", "One", "Two", "Three", "Four", "Five", "Six", "Seven"];
        var balls = GetBalls(match);
        foreach (var (i, ball) in balls.Index())
        {
            int stated = Array.FindIndex(numbers, number => ball.Commentary.Contains($"{number} in a row!"));
            if (stated < 0)
                continue;

            var ballsUpToThisOne = balls[..(i + 1)].AsEnumerable().Reverse();
            int actual = ballsUpToThisOne
                .TakeWhile(previous => previous.BowlerId == ball.BowlerId && previous.Runs >= 4)
                .Count();
            yield return (stated, actual);
        }
    }

    /// <summary>
    /// The leg side is the one behind the batsman's back, so it depends on his batting hand. For a right-hander, these
    /// are the first three of the six sectors.
    /// </summary>
    [Theory]
    [InlineData("Right-hand", new[] { 1, 2, 3 })]
    [InlineData("Left-hand", new[] { 4, 5, 6 })]
    public void Catches_are_described_on_the_side_where_they_were_taken(string battingStyle, int[] legSideSectors)
    {
        var catches = SimulateCatches(battingStyle);
        var onLegSide = catches.FindAll(ball => legSideSectors.Contains(ball.FieldSegment));
        var onOffSide = catches.FindAll(ball => !legSideSectors.Contains(ball.FieldSegment));

        Assert.DoesNotContain(onLegSide, NamesPositionOnOffSide);
        Assert.DoesNotContain(onOffSide, NamesPositionOnLegSide);
        // not every line says where the ball was caught, but many do
        Assert.True(onLegSide.Count(NamesPositionOnLegSide) > 10);
        Assert.True(onOffSide.Count(NamesPositionOnOffSide) > 10);
    }

    /// <summary>All catches of many matches between players with the same batting style.</summary>
    static List<MatchEvent> SimulateCatches(string battingStyle) =>
        [
            .. SimulateMatches(60, battingStyle)
                .SelectMany(GetBalls)
                .Where(ball => ball.ModeOfDismissal == Dismissal.Caught),
        ];

    static bool NamesPositionOnLegSide(MatchEvent ball) => CommentaryEngineTests.LegSide.IsMatch(ball.Commentary);

    static bool NamesPositionOnOffSide(MatchEvent ball) => CommentaryEngineTests.OffSide.IsMatch(ball.Commentary);
}
