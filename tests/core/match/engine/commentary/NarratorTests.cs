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
        string[] numbers = ["Zero", "One", "Two", "Three", "Four", "Five", "Six", "Seven"];
        var statedCounts = new HashSet<int>();
        foreach (var match in SimulateMatches(60))
        {
            var balls = GetBalls(match);
            foreach (var (i, ball) in balls.Index())
            {
                int statedCount = Array.FindIndex(numbers, number => ball.Commentary.Contains($"{number} in a row!"));
                if (statedCount < 0)
                    continue;

                int actualCount = balls
                    .Take(i + 1)
                    .Reverse()
                    .TakeWhile(previous => previous.BowlerId == ball.BowlerId && previous.Runs >= 4)
                    .Count();
                Assert.Equal(actualCount, statedCount);
                statedCounts.Add(statedCount);
            }
        }
        Assert.True(statedCounts.Max() > 3);
    }

    /// <summary>
    /// The leg side is the one behind the batsman's back, so it depends on his batting hand. For a right-hander, these
    /// are the first three of the six sectors.
    /// </summary>
    [Theory]
    [InlineData("Right-hand", 1, 3)]
    [InlineData("Left-hand", 4, 6)]
    public void Catches_are_described_on_the_side_to_which_the_ball_was_hit(
        string battingStyle,
        int firstLegSideSector,
        int lastLegSideSector
    )
    {
        var linesForLegSide = new List<string>();
        var linesForOffSide = new List<string>();
        foreach (var ball in SimulateMatches(60, battingStyle).SelectMany(GetBalls))
        {
            if (ball.EventType != EventKind.Out || ball.ModeOfDismissal != Dismissal.Caught)
                continue;
            bool isLegSide = ball.FieldSegment >= firstLegSideSector && ball.FieldSegment <= lastLegSideSector;
            (isLegSide ? linesForLegSide : linesForOffSide).Add(ball.Commentary);
        }

        Assert.DoesNotContain(linesForLegSide, CommentaryEngineTests.OffSide.IsMatch);
        Assert.DoesNotContain(linesForOffSide, CommentaryEngineTests.LegSide.IsMatch);
        // not every line says where the ball was caught, but many do
        Assert.True(linesForLegSide.Count(CommentaryEngineTests.LegSide.IsMatch) > 10);
        Assert.True(linesForOffSide.Count(CommentaryEngineTests.OffSide.IsMatch) > 10);
    }
}
