using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

/// <summary>
/// Tests where the nine fielders stand whom the captain places. The bowler and the keeper aren't among them.
/// </summary>
public class FieldSettingTests
{
    /// <summary>Each level of aggression, for fast bowlers and for spinners.</summary>
    public static TheoryData<bool, int> Situations
    {
        get
        {
            var situations = new TheoryData<bool, int>();
            for (int aggression = Aggression.UltraDefensive; aggression <= Aggression.UltraAggressive; aggression++)
            {
                situations.Add(false, aggression);
                situations.Add(true, aggression);
            }
            return situations;
        }
    }

    /// <summary>
    /// A side has eleven players. The bowler and the keeper have fixed places, and the captain places the others.
    /// </summary>
    [Theory, MemberData(nameof(Situations))]
    public void Nine_fielders_stand_at_different_spots_inside_the_rope(bool spins, int aggression)
    {
        var spots = FieldSetting.GetPlaces(spins, aggression, leftHanded: false).Select(place => place.Spot).ToList();

        Assert.Equal(9, spots.Distinct().Count());
        // the rope is at a distance of 1 from the middle
        Assert.All(spots, spot => Assert.True(spot.Length < 1));
    }

    /// <summary>The laws allow five fielders outside the circle, and two during a powerplay.</summary>
    [Theory, MemberData(nameof(Situations))]
    public void No_more_fielders_than_allowed_stand_outside_the_circle(bool spins, int aggression)
    {
        var ordinaryField = FieldSetting.GetPlaces(spins, aggression, leftHanded: false);
        var powerplayField = FieldSetting.GetPlaces(spins, aggression, leftHanded: false, isPowerplay: true);

        Assert.InRange(CountOutside(ordinaryField), 0, 5);
        // in a powerplay, the captain always sends out as many as are allowed
        Assert.Equal(2, CountOutside(powerplayField));

        static int CountOutside(IEnumerable<(string Name, SKPoint Spot)> field) =>
            field.Count(place => !Ground.IsInCircle(place.Spot));
    }

    [Theory, MemberData(nameof(Situations))]
    public void Field_for_a_left_hander_is_the_mirror_image(bool spins, int aggression)
    {
        var field = FieldSetting.GetPlaces(spins, aggression, leftHanded: false);
        var fieldForLeftHander = FieldSetting.GetPlaces(spins, aggression, leftHanded: true);

        var mirroredSpots = field.Select(place => new SKPoint(-place.Spot.X, place.Spot.Y));
        Assert.Equal(mirroredSpots, fieldForLeftHander.Select(place => place.Spot));
    }

    /// <summary>Opens a five-over match, and bats first, with a left-hander and a right-hander.</summary>
    static ScreenDriver BatFirst(string bowlingStyle)
    {
        var driver = new ScreenDriver(new SampleMatch(roulette: false));
        driver.Match().Match.AwayTeamPlayers.ForEach(player => player.BowlingStyle = bowlingStyle);
        driver.Tap("Heads");
        driver.See("You have won the toss");
        driver.Tap("Bat");
        return driver;
    }

    static IEnumerable<GroundPerson> FindFielders(ScreenDriver driver) =>
        driver.Screen.FindDeep<Ground>()!.Persons.Where(person => person.Role == GroundRole.Fielder);

    /// <summary>The bowler has the ball from the start of his run-up until he bowls it.</summary>
    static bool HasBowlerBall(ScreenDriver driver) =>
        driver.Screen.FindDeep<Ground>()?.Persons.Any(person => person.HasBall) == true;

    [Fact]
    public void Fielders_have_moved_inside_the_circle_before_the_first_ball_of_a_powerplay()
    {
        var driver = BatFirst("Right-arm fast");
        driver.WaitForPrompt<AggressionPanel>();

        driver.Tap("Powerplay");
        driver.Tap("this over"); // confirms the tactics
        driver.WaitUntil(() => HasBowlerBall(driver));

        Assert.Equal(2, FindFielders(driver).Count(fielder => !Ground.IsInCircle(fielder.Spot)));
    }

    /// <summary>After a single, the other batsman faces the next ball, and most fielders have to move.</summary>
    [Theory]
    [InlineData("Right-arm fast"), InlineData("Off break")]
    public void Fielders_are_in_their_places_for_each_ball_even_if_only_one_batsman_is_left_handed(
        string bowlingStyle
    ) => AssertFieldersAreInPlaceForNextBalls(BatFirst(bowlingStyle));

    [Fact]
    public void Fielders_are_in_their_places_for_each_ball_of_a_league_match()
    {
        var broadcast = new SampleBroadcast(ball: 1, seed: 5) { AtOnce = true };
        AssertFieldersAreInPlaceForNextBalls(new(new GamePage(new ToReplay(504), broadcast.Answers)));
    }

    static void AssertFieldersAreInPlaceForNextBalls(ScreenDriver driver)
    {
        const int Balls = 20;
        for (int ball = 1; ball <= Balls; ball++)
        {
            driver.WaitUntil(() => HasBowlerBall(driver));
            driver.WaitUntil(() => !HasBowlerBall(driver));
            Assert.All(FindFielders(driver), fielder =>
                Assert.InRange(SKPoint.Distance(fielder.Spot, fielder.Home), 0, .1f)
            );
        }
    }

    /// <summary>A match can stay paused for hours, and mustn't keep the machine busy meanwhile.</summary>
    [Fact]
    public void Paused_match_rests_even_if_the_bowler_is_waiting_for_a_fielder()
    {
        var driver = BatFirst("Off break");
        var bowler = driver.Screen.FindDeep<Ground>()!.Persons.Single(person => person.Role == GroundRole.Bowler);
        driver.WaitUntil(() => HasBowlerBall(driver));
        driver.WaitUntil(() =>
            bowler.Spot == bowler.Home
            && FindFielders(driver).Any(fielder => SKPoint.Distance(fielder.Spot, fielder.Home) > .25f)
        );

        driver.Match().Speed.IsPaused = true;
        driver.Settle();

        Assert.NotEqual(0, driver.Screen.Time.SecondsUntilDue);
    }
}
