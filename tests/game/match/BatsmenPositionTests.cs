using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

/// <summary>
/// Tests where the batsmen stand in a match that the server simulates. The game knows such a match only from its
/// events.
/// </summary>
public sealed class BatsmenPositionTests
{
    [Fact]
    public void Batsman_on_strike_faces_each_ball_while_his_partner_stands_opposite()
    {
        // enough wickets for several new batsmen
        const int WicketsToSee = 3;
        var broadcast = new SampleBroadcast(ball: 20, seed: 5) { AtOnce = true };
        var driver = new ScreenDriver(new GamePage(new ToReplay(504), broadcast.Answers));
        driver.WaitUntil(() => driver.Screen.FindDeep<LiveMatchView>() is { Match.HasMatchStarted: true });
        var view = driver.Screen.FindDeep<LiveMatchView>()!;
        var match = view.Match;

        int lastWicket = match.SecondInnings.TotalWickets + WicketsToSee;
        while (match.SecondInnings.TotalWickets < lastWicket)
        {
            // the bowler has the ball while he runs in
            driver.WaitUntil(() => view.Ground.Persons.Any(person => person.HasBall));
            var batsmen = FindBatsmenAtCrease(view.Ground);
            Assert.Equal(2, batsmen.Count);
            Assert.True(batsmen[0].Spot.Y < 0);
            Assert.True(batsmen[1].Spot.Y > 0);

            int deliveryCount = CountDeliveries(match);
            driver.WaitUntil(() => CountDeliveries(match) > deliveryCount);
            var delivery = match.Events.Last(step => step.IsDelivery());
            Assert.Equal(Person.Of(delivery.BatsmanId), batsmen[0].Appearance.Person);
        }
    }

    static int CountDeliveries(Match match) => match.Events.Count(step => step.IsDelivery());

    /// <summary>
    /// Returns the batsmen who are in their places, the one who faces the bowler first. A dismissed batsman may still be
    /// walking off.
    /// </summary>
    static List<GroundPerson> FindBatsmenAtCrease(Ground ground) =>
        [
            .. ground
                .Persons.Where(person => person.Role == GroundRole.Batsman)
                .Where(batsman => SKPoint.Distance(batsman.Spot, batsman.Home) < .01f)
                .OrderBy(batsman => batsman.Spot.Y),
        ];
}
