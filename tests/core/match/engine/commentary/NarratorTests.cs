namespace Vantrel.Core.Tests;

public class NarratorTests
{
    [Fact]
    public void Every_ball_has_words_of_its_own_and_great_moments_have_names()
    {
        for (ulong seed = 1; seed <= 30; seed++)
        {
            var match = MatchSimulationTests.Create();
            MatchSimulation.SimulateWholeMatch(match, CaptainFixture.Context(seed), keepsEvents: true);
            MatchEvent[] balls = [.. match.Events.Where(step => step.IsDelivery())];
            Assert.Equal(balls.Length, balls.Select(ball => ball.Commentary).Distinct().Count());
            Assert.All(balls, ball => Assert.DoesNotMatch("[{}]|  |^$", ball.Commentary));
            Assert.All(balls.Where(ball => ball.IsGreat()), ball => Assert.Contains(
                Player.GetLastName(match.GetPlayer(ball.BatsmanId)!.Name), ball.Commentary, StringComparison.OrdinalIgnoreCase));
        }
    }
}
