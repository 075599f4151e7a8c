/*
 * Checks fades, flights, sequences and timelines by stepping a screen by hand and reading node
 * values or the order of log entries. The constructor lays out one node that the tests share as
 * target or owner. Time passes just through Step, mostly in tenths of a second by way of Steps, so
 * the expected values follow from counting steps.
 */
namespace Vantrel.Stage.Tests;

public class MotionTests
{
    readonly Screen screen = new();
    readonly List<string> log = [];
    readonly Node node;

    public MotionTests()
    {
        node = screen.Add(new Node { Width = 100, Height = 100, Anchor = default(SKPoint), Shift = new(50, 50) });
        screen.Step(0);
    }

    void Steps(int count, float seconds = .1f)
    {
        for (int i = 0; i < count; i++) screen.Step(seconds);
    }

    [Fact]
    public void A_movement_ends_the_one_before_but_only_when_it_begins()
    {
        node.Alpha = 0;
        node.FadeTo(1, .2f).Then(() => log.Add("seen"));
        // After .5 s the first fade is over and this one still waits, so alpha is 1. It runs from
        // 1 s to 1.2 s, which the next ten steps cover.
        node.FadeTo(.5f, .2f, delay: 1).Then(() => log.Add("faint"));
        Steps(5);
        Assert.Equal(1, node.Alpha);
        Steps(10);
        Assert.Equal(.5f, node.Alpha);

        node.FadeTo(0, 1).Then(() => log.Add("never"));
        Steps(3);
        float now = node.Alpha;
        // The new fade must start from the present alpha: .001 s of a linear fade over 1 s changes
        // it by .001 at most, so a jump would show.
        node.FadeTo(1, 1, Ease.Linear);
        screen.Step(.001f);
        Assert.Equal(now, node.Alpha, 2);
        Assert.Equal(["seen", "faint"], log);

        node.FadeTo(0, 1).Then(() => log.Add("never"));
        node.Destroy();
        Steps(20);
        // On a destroyed node nothing is left to move, so the follow-up runs without a step.
        node.FadeTo(.3f, 1).Then(() => log.Add("at once"));
        Assert.Equal(["seen", "faint", "at once"], log);
    }

    [Fact]
    public void It_flies_to_a_place_on_the_screen_whatever_it_lies_in_and_shaking_leaves_no_trace()
    {
        var coin = node.Add(new Node { Width = 20, Height = 10, Anchor = new(1, 1) });
        node.Scale = 2;
        coin.FlyTo(new(600, 900), .5f);
        coin.Shake();
        Steps(2);
        coin.Shake();
        Steps(10);
        Assert.Equal((600, 900), (coin.OnScreen.MidX, coin.OnScreen.MidY));
    }

    [Fact]
    public void A_sequence_keeps_to_its_times_and_to_its_owners_clock()
    {
        screen.Time.Scale = 0;
        // Game time stands still, so the call at 0 is made but the one at .1 is never reached. The
        // dialog in Above keeps running.
        new Sequence(node).At(0, () => log.Add("game")).At(.1f, () => log.Add("never")).Play();
        var dialog = screen.Above.Add(new Node());
        // The calls are added out of order but run by time. The end comes at .5 + .3 = .8 s, after
        // the seventh step and before the ninth.
        new Sequence(dialog).At(.5f, () => log.Add("late"), lasts: .3f).At(.2f, () => log.Add("early")).Play(() => log.Add("end"));
        Steps(7);
        Assert.Equal(["game", "early", "late"], log);
        Steps(2);
        Assert.Equal("end", log[^1]);
    }

    [Fact]
    public void A_timeline_goes_from_state_to_state_by_triggers_values_and_ends()
    {
        float pose = -1;
        var batter = new Timeline(node)
            .Add("wait", 1, t => pose = t, loops: true, (0, () => log.Add("tap")))
            .Add("hit", .5f, t => pose = t, calls: [(.2f, () => log.Add("crack")), (.5f, () => log.Add("swung"))])
            .On("ball", "hit").Then("hit", "wait");
        batter.Play("wait");
        // In 2.5 s the loop begins at 0, 1 and 2 s, hence three taps, and stands at .5.
        Steps(25);
        Assert.Equal(["tap", "tap", "tap"], log);
        Assert.Equal(.5, pose, 2);

        batter.Trigger("ball");
        Steps(3);
        Assert.Equal(("hit", "crack"), (batter.Current, log[^1]));
        // The same trigger during "hit" starts it over at once, before any step.
        batter.Trigger("ball");
        Assert.Equal(0, pose);
        Steps(6);
        Assert.Equal("wait", batter.Current);
        Assert.Equal(["swung", "tap"], log[^2..]);

        batter.Speed = 0;
        screen.Rest();
        batter.Speed = 2;
        float before = pose;
        Steps(1);
        Assert.Equal(before + .2, pose, 2);
    }

    [Fact]
    public void Numbers_lead_from_any_other_state_and_a_state_that_has_ended_rests()
    {
        int begun = 0;
        var door = new Timeline(node);
        // Null stands for any state. The condition stays true once "open" has been entered, so the
        // count of t == 0 shows that it isn't entered again.
        door.Add("open", .3f, t => begun += t == 0 ? 1 : 0).Add("closed", .3f, _ => { }).Passes(null, "open", () => door["key"] == 1);
        door.Play("closed");
        screen.Rest();
        door["key"] = 1;
        screen.Rest();
        Assert.Equal(("open", 1), (door.Current, begun));
    }
}
