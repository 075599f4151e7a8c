namespace Vantrel.Core.Tests;

public class NarratorTests
{
    [Fact]
    public void Each_ball_has_unique_commentary_and_highlights_name_the_batsman()
    {
        for (ulong seed = 1; seed <= 30; seed++)
        {
            var match = MatchSimulationTests.CreateMatch();
            MatchSimulation.SimulateWholeMatch(match, TestCaptain.CreateContext(seed), keepsEvents: true);
            MatchEvent[] balls = [.. match.Events.Where(step => step.IsDelivery())];
            Assert.Equal(balls.Length, balls.Select(ball => ball.Commentary).Distinct().Count());
            Assert.All(balls, ball => Assert.DoesNotMatch("[{}]|  |^$", ball.Commentary));
            Assert.All(balls.Where(ball => ball.IsWicketOrBoundary()), ball =>
                Assert.Contains(
                    Player.GetLastName(match.GetPlayer(ball.BatsmanId)!.Name),
                    ball.Commentary,
                    StringComparison.OrdinalIgnoreCase
                )
            );
        }
    }

    [Fact]
    public void Commentary_counts_consecutive_boundaries_correctly()
    {
        string[] numbers = ["Three", "Four", "Five", "Six", "Seven"];
        int longerRuns = 0;
        for (ulong seed = 1; seed <= 60; seed++)
        {
            var match = MatchSimulationTests.CreateMatch();
            MatchSimulation.SimulateWholeMatch(match, TestCaptain.CreateContext(seed), keepsEvents: true);
            MatchEvent[] balls = [.. match.Events.Where(step => step.IsDelivery())];
            foreach (var (i, ball) in balls.Index())
            {
                int claimed = Array.FindIndex(numbers, number => ball.Commentary.Contains($"{number} in a row!")) + 3;
                if (claimed < 3)
                    continue;
                Assert.Equal(
                    claimed,
                    balls[..(i + 1)]
                        .Reverse()
                        .TakeWhile(previous => previous.BowlerId == ball.BowlerId && previous.Runs >= 4)
                        .Count()
                );
                if (claimed > 3)
                    longerRuns++;
            }
        }
        Assert.True(longerRuns > 0);
    }

    [Theory]
    [InlineData("Right-hand"), InlineData("Left-hand")]
    public void Catches_are_described_on_the_side_to_which_the_ball_was_hit(string style)
    {
        int named = 0;
        for (ulong seed = 1; seed <= 60; seed++)
        {
            var match = MatchSimulationTests.CreateMatch();
            foreach (var player in match.HomeTeamPlayers.Concat(match.AwayTeamPlayers))
                player.BattingStyle = style;
            MatchSimulation.SimulateWholeMatch(match, TestCaptain.CreateContext(seed), keepsEvents: true);
            foreach (
                var ball in match.Events.Where(step =>
                    step is { EventType: EventKind.Out, ModeOfDismissal: Dismissal.Caught }
                )
            )
            {
                bool isLegSide = ball.FieldSegment <= 3 == (style == "Right-hand");
                Assert.DoesNotMatch(
                    isLegSide ? CommentaryEngineTests.OffSide : CommentaryEngineTests.LegSide,
                    ball.Commentary
                );
                if (
                    (isLegSide ? CommentaryEngineTests.LegSide : CommentaryEngineTests.OffSide).IsMatch(ball.Commentary)
                )
                    named++;
            }
        }
        Assert.True(named > 20);
    }
}
