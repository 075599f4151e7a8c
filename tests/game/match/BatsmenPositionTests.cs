using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

/// <summary>
/// Tests where the batsmen stand in a match that the server simulates. The game knows such a match only from its
/// events.
/// </summary>
public sealed class BatsmenPositionTests
{
    /// <summary>
    /// After each wicket, a new batsman comes in. Until three more are out, the test compares each ball's batsman with
    /// the one who faced the bowler as he ran in.
    /// </summary>
    [Fact]
    public void Batsman_on_strike_faces_each_ball_while_his_partner_stands_opposite()
    {
        const int WicketsToSee = 3;
        var broadcast = new SampleBroadcast(ball: 20, seed: 5) { AtOnce = true };
        var driver = new ScreenDriver(new GamePage(new ToReplay(504), broadcast.Answers));
        driver.WaitUntil(() => driver.Screen.FindDeep<LiveMatchView>() is { Match.HasMatchStarted: true });
        var view = driver.Screen.FindDeep<LiveMatchView>()!;
        var match = view.Match;
        int lastWicket = match.SecondInnings.TotalWickets + WicketsToSee;
        int deliveryCount = CountDeliveries(match);
        bool isRunningIn = false;
        GroundPerson? facingBatsman = null;
        int comparedBalls = 0;

        while (match.SecondInnings.TotalWickets < lastWicket)
        {
            driver.Wait(.05);
            Assert.False(view.IsDestroyed, "The match is over before so many are out");

            bool wasRunningIn = isRunningIn;
            isRunningIn = view.Ground.Persons.Any(person => person.HasBall);
            if (isRunningIn && !wasRunningIn)
            {
                var atCrease = FindBatsmenAtCrease(view.Ground);
                Assert.True(atCrease is [{ Spot.Y: < 0 }, { Spot.Y: > 0 }], "The batsmen aren't at opposite ends");
                facingBatsman = atCrease[0];
            }

            if (CountDeliveries(match) == deliveryCount)
                continue;
            deliveryCount++;
            if (facingBatsman == null)
                continue;
            var delivery = match.Events.Last(step => step.IsDelivery());
            Assert.Equal(Person.Of(delivery.BatsmanId), facingBatsman.Appearance.Person);
            facingBatsman = null;
            comparedBalls++;
        }
        Assert.True(comparedBalls > WicketsToSee);
    }

    static int CountDeliveries(Match match) => match.Events.Count(step => step.IsDelivery());

    /// <summary>
    /// Returns the batsmen who are in their places, the one who faces the bowler first. A dismissed batsman may still be
    /// walking off.
    /// </summary>
    static GroundPerson[] FindBatsmenAtCrease(Ground ground) =>
        [
            .. ground
                .Persons.Where(person => person.Role == GroundRole.Batsman)
                .Where(batsman => SKPoint.Distance(batsman.Spot, batsman.Home) < .01f)
                .OrderBy(batsman => batsman.Spot.Y),
        ];
}
