using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

/// <summary>
/// Tests where the batsmen stand in a match that the server simulates. The game knows such a match only from its
/// events.
/// </summary>
public sealed class BatsmenPositionTests
{
    ScreenDriver driver = null!;

    /// <summary>The bowler runs in from the lower end, where one batsman waits, and bowls to the other.</summary>
    [Fact]
    public void Batsman_on_strike_faces_each_ball_while_his_partner_stands_opposite()
    {
        const int WicketsToSee = 3; // after each, a new batsman comes in
        var view = OpenReplay();
        var innings = view.Match.SecondInnings;
        int lastWicket = innings.TotalWickets + WicketsToSee;

        while (innings.TotalWickets < lastWicket)
        {
            WaitForBowler(view.Ground);
            var batsmen = FindBatsmenAtCrease(view.Ground);
            var upperBatsman = Assert.Single(batsmen, IsAtUpperEnd);
            Assert.Single(batsmen, batsman => !IsAtUpperEnd(batsman));

            var delivery = WaitForDelivery(view.Match);
            Assert.Equal(Person.Create(delivery.BatsmanId), upperBatsman.Appearance.Person);
        }
    }

    [Fact]
    public void Batsmen_are_already_in_their_places_when_a_match_is_opened_during_an_innings()
    {
        var view = OpenReplay();

        Assert.Equal(2, FindBatsmenAtCrease(view.Ground).Count);
    }

    /// <summary>The middle of the ground is at 0, and its upper end at negative values.</summary>
    static bool IsAtUpperEnd(GroundPerson person) => person.Spot.Y < 0;

    LiveMatchView OpenReplay()
    {
        var broadcast = new SampleBroadcast(ball: 20, seed: 5) { AtOnce = true };
        driver = new(new GamePage(new ToReplay(504), broadcast.Answers));
        driver.WaitUntil(() => driver.Screen.FindDeep<LiveMatchView>() is { Match.HasMatchStarted: true });
        return driver.Screen.FindDeep<LiveMatchView>()!;
    }

    /// <summary>Waits until the bowler runs in. Before that, nobody has the ball.</summary>
    void WaitForBowler(Ground ground) => driver.WaitUntil(() => ground.Persons.Any(person => person.HasBall));

    MatchEvent WaitForDelivery(Match match)
    {
        int deliveryCount = CountDeliveries(match);
        driver.WaitUntil(() => CountDeliveries(match) > deliveryCount);
        return match.Events.Last(step => step.IsDelivery());
    }

    static int CountDeliveries(Match match) => match.Events.Count(step => step.IsDelivery());

    /// <summary>Returns the batsmen who are in their places. A dismissed batsman may still be walking off.</summary>
    static List<GroundPerson> FindBatsmenAtCrease(Ground ground) =>
        [
            .. ground
                .Persons.Where(person => person.Role == GroundRole.Batsman)
                .Where(batsman => SKPoint.Distance(batsman.Spot, batsman.Home) < .01f),
        ];
}
