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
    public void Each_ball_of_a_match_has_its_own_commentary() => Assert.All(SimulateMatches(30), match =>
        {
            var lines = GetBalls(match).ConvertAll(ball => ball.Commentary);
            Assert.Distinct(lines);
            // no placeholders, double blanks or empty lines
            Assert.All(lines, line => Assert.DoesNotMatch("[{}]|  |^$", line));
        });

    [Fact]
    public void Commentary_of_wickets_and_boundaries_names_the_batsman() => Assert.All(SimulateMatches(30), match =>
        {
            var highlights = GetBalls(match).FindAll(ball => ball.IsWicketOrBoundary());
            Assert.NotEmpty(highlights);
            Assert.All(highlights, ball =>
            {
                var batsman = match.GetPlayer(ball.BatsmanId)!;
                Assert.Contains(Player.GetLastName(batsman.Name), ball.Commentary, StringComparison.OrdinalIgnoreCase);
            });
        });

    /// <summary>Commentary such as "Four in a row!" counts the boundaries off the same bowler.</summary>
    [Fact]
    public void Commentary_counts_consecutive_boundaries_correctly()
    {
        Dictionary<string, int> numbers = new()
        {
            ["Three"] = 3,
            ["Four"] = 4,
            ["Five"] = 5,
            ["Six"] = 6,
            ["Seven"] = 7,
        };
        var statedCounts = new HashSet<int>();
        foreach (var match in SimulateMatches(60))
        {
            var balls = GetBalls(match);
            foreach (var (i, ball) in balls.Index())
            {
                string? number = numbers.Keys.FirstOrDefault(word => ball.Commentary.Contains($"{word} in a row!"));
                if (number == null)
                    continue;
                int boundaries = balls
                    .Take(i + 1)
                    .Reverse()
                    .TakeWhile(previous => previous.BowlerId == ball.BowlerId && previous.Runs >= 4)
                    .Count();
                Assert.Equal(boundaries, numbers[number]);
                statedCounts.Add(boundaries);
            }
        }
        Assert.True(statedCounts.Max() > 3);
    }

    [Theory]
    [InlineData("Right-hand"), InlineData("Left-hand")]
    public void Catches_are_described_on_the_side_to_which_the_ball_was_hit(string battingStyle)
    {
        int catchesWithPosition = 0;
        foreach (var match in SimulateMatches(60, battingStyle))
        {
            var catches = match.Events.FindAll(step =>
                step is { EventType: EventKind.Out, ModeOfDismissal: Dismissal.Caught }
            );
            foreach (var ball in catches)
            {
                // the leg side is the one behind the batsman's back, so it depends on his batting hand
                bool isLegSide = ball.FieldSegment <= 3 == (battingStyle == "Right-hand");
                var (rightSide, wrongSide) = isLegSide
                    ? (CommentaryEngineTests.LegSide, CommentaryEngineTests.OffSide)
                    : (CommentaryEngineTests.OffSide, CommentaryEngineTests.LegSide);
                Assert.DoesNotMatch(wrongSide, ball.Commentary);
                if (rightSide.IsMatch(ball.Commentary))
                    catchesWithPosition++;
            }
        }
        Assert.True(catchesWithPosition > 20);
    }
}
