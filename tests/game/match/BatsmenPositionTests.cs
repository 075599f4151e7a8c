using Vantrel.Look;

namespace Vantrel.Game.Tests;

/// <summary>
/// Tests where the batsmen stand in a match that the server simulates. The game knows such a match only from its
/// events.
/// </summary>
public sealed class BatsmenPositionTests
{
    const int Wickets = 3;

    [Fact]
    public void Batsman_on_strike_faces_each_ball_while_his_partner_stands_opposite()
    {
        var driver = new ScreenDriver(
            new GamePage(new ToReplay(504), new SampleBroadcast(ball: 20, seed: 5) { AtOnce = true }.Answers)
        );
        driver.WaitUntil(() => driver.Screen.FindDeep<LiveMatchView>() is { Match.HasMatchStarted: true });
        var view = driver.Screen.FindDeep<LiveMatchView>()!;
        var match = view.Match;
        GroundPerson[] atCrease = [];
        bool isRunningIn = false;
        int balls = match.Events.Count(step => step.IsDelivery());
        int wickets = match.SecondInnings.TotalWickets + Wickets;
        while (match.SecondInnings.TotalWickets < wickets)
        {
            driver.Wait(.05);
            Assert.False(view.IsDestroyed, "The match is over before so many are out");
            bool wasRunningIn = isRunningIn;
            isRunningIn = view.Ground.Persons.Any(person => person.HasBall);
            if (isRunningIn && !wasRunningIn)
            {
                // a dismissed batsman may still be walking off
                atCrease = [.. view.Ground.Persons.Where(IsInPlace).OrderBy(person => person.Spot.Y)];
                Assert.True(atCrease is [{ Spot.Y: < 0 }, { Spot.Y: > 0 }]);
            }
            if (match.Events.Count(step => step.IsDelivery()) == balls)
                continue;
            balls++;
            if (atCrease.Length == 0)
                continue;
            Assert.Equal(
                Person.Of(match.Events.Last(step => step.IsDelivery()).BatsmanId),
                atCrease[0].Appearance.Person
            );
            atCrease = [];
        }
    }

    static bool IsInPlace(GroundPerson person) =>
        person.Role == GroundRole.Batsman && SKPoint.Distance(person.Spot, person.Home) < .01f;
}
