/*
 * Checks that the figures and the ball on the ground end up where a ball's result says they
 * should. The constructor runs a local match server up to its first ball and sets up the play area
 * for that match. Bowl then overwrites the result in this one event and plays it, so a test can
 * bowl it repeatedly with different outcomes, on a ground that keeps its state in between.
 */
using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

/// <summary>What people see on the ground is what a ball has brought.</summary>
public class BallTests
{
    readonly Ground ground = new();
    readonly Match match = SampleMatch.Page().match;
    readonly PlayAreaController area;
    readonly Play play;
    readonly MatchEvent ball;

    public BallTests()
    {
        area = new(ground, Games.New());
        play = new(ground);
        var server = LocalCaptModeServer.setup(match, 5, new() { Dice = new Dice(2), Clock = TimeProvider.System });
        // Answers each earlier event with an empty input, so that the server moves on, and stops
        // with the first ball in the field.
        while ((ball = server.TakeEvent()!) is { } step && !step.IsBall())
        {
            server.addInput(new(step.id, null));
            server.processInputs();
        }
        play.Screen.Guarded(() =>
        {
            area.setUpInnings(match);
            area.followMatch(match);
        });
        // Gives the batsmen time to take their places; the test of the new batsman sets up the
        // innings again without this wait.
        play.Wait(4);
    }

    /// <summary>
    /// Sorted afresh on each access, so the order tells who stands at which end: the smaller Y
    /// comes first.
    /// </summary>
    GroundPerson[] Batsmen => [.. ground.Persons.Where(person => person.Role == GroundRole.Batsman).OrderBy(person => person.Spot.Y)];

    /// <summary>Plays the ball to its end, and gives the place of the ball when it was clear what it brings.</summary>
    SKPoint Bowl(string type, int runs, int segment, string dismissal = "", bool lofty = false)
    {
        SKPoint? there = null;
        bool ended = false;
        (ball.event_type, ball.runs, ball.field_segment, ball.mode_of_dismissal, ball.is_lofty) = (type, runs, segment, dismissal, lofty);
        play.Screen.Run(async () =>
        {
            await area.Play(ball, () => there = ground.Ball.Spot);
            ended = true;
        });
        // The animation advances only while time is passed here, in steps of a tenth of a second,
        // until the awaited play has ended.
        for (float seconds = 0; !ended; seconds += .1f)
        {
            Assert.True(seconds < 6, "The ball takes too long");
            play.Wait(.1);
        }
        // Throws if the ball ended without the callback having reported a place.
        return there!.Value;
    }

    [Theory]
    [InlineData(4, false), InlineData(4, true), InlineData(6, false)]
    public void A_boundary_crosses_the_rope_in_its_sector(int runs, bool lofty)
    {
        for (int segment = 1; segment <= Sector.Count; segment++)
        {
            var spot = Bowl("runs", runs, segment, lofty: lofty);
            // The rope is at distance 1 from the middle.
            Assert.True(spot.Length > 1);
            Assert.Equal(segment, Sector.At(spot));
        }
    }

    [Theory]
    [InlineData(0), InlineData(1), InlineData(2), InlineData(3)]
    public void Other_balls_stay_inside_and_the_batsmen_change_ends_with_every_run(int runs)
    {
        var before = Batsmen;
        Assert.True(Bowl("runs", runs, segment: 2).Length < 1);
        // After 1 or 3 runs the two have swapped ends, so the sorted order is reversed; after 0 or
        // 2 it is as before.
        Assert.Equal(runs % 2 == 0 ? before : before.Reverse(), Batsmen);
    }

    [Theory]
    [InlineData("BOWLED"), InlineData("LBW"), InlineData("CAUGHT"), InlineData("CAUGHT_BEHIND"), InlineData("STUMPED")]
    public void Whoever_is_out_walks_off(string dismissal)
    {
        // The striker is at the end with the smaller Y. Both are kept now because the list changes
        // once he is gone.
        var (striker, partner) = (Batsmen[0], Batsmen[1]);
        Bowl("out", -1, segment: 4, dismissal);
        play.Until(() => striker.Destroyed);
        Assert.Equal([partner], Batsmen);
    }

    [Fact]
    public void Nobody_bowls_before_the_new_batsman_is_at_the_crease()
    {
        play.Screen.Guarded(() =>
        {
            area.setUpInnings(match);
            area.followMatch(match);
        });
        // Not awaited, so that the test can look at the moment when someone first holds the ball.
        play.Screen.Run(() => area.Play(ball, () => { }));
        play.Until(() => ground.Persons.Any(person => person.HasBall));
        Assert.All(Batsmen, person => Assert.True(SKPoint.Distance(person.Home, person.Spot) < .01f));
    }

    [Fact]
    public void Every_field_has_nine_places_and_turns_about_for_a_left_hander()
    {
        foreach (bool spins in new[] { false, true })
            for (int aggression = 0; aggression <= Aggression.UltraAggressive; aggression++)
            {
                var field = FieldSetting.Of(spins, aggression, leftHanded: false).ToArray();
                Assert.Equal(FieldSetting.Fielders, field.Select(place => place.Spot).Distinct().Count());
                Assert.All(field, place => Assert.True(place.Spot.Length < 1));
                // Mirrors X only, and compares place by place, so both fields must list their
                // places in the same order.
                Assert.Equal(field.Select(place => new SKPoint(-place.Spot.X, place.Spot.Y)), FieldSetting.Of(spins, aggression, leftHanded: true).Select(place => place.Spot));
            }
    }
}
