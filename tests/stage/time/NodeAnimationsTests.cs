namespace Vantrel.Stage.Tests;

public class NodeAnimationsTests
{
    readonly Screen screen = new();
    readonly List<string> log = [];
    readonly Node node;

    public NodeAnimationsTests()
    {
        node = screen.Add(
            new Node
            {
                Width = 100,
                Height = 100,
                Anchor = default(SKPoint),
                Shift = new(50, 50),
            }
        );
        screen.Step(0);
    }

    /// <summary>Lets time pass in steps of a tenth of a second.</summary>
    void Wait(float seconds)
    {
        for (int i = 0; i < MathF.Round(seconds * 10); i++)
            screen.Step(.1f);
    }

    [Fact]
    public void Delayed_animation_lets_the_previous_one_finish()
    {
        node.Alpha = 0;
        node.FadeTo(1, .2f).Then(() => log.Add("first"));
        node.FadeTo(.5f, .2f, delay: 1).Then(() => log.Add("second"));

        Wait(.5f);
        Assert.Equal(1, node.Alpha);

        Wait(1);
        Assert.Equal(.5f, node.Alpha);
        Assert.Equal(["first", "second"], log);
    }

    /// <summary>The node is fading out, and has to fade in again before it has disappeared.</summary>
    [Fact]
    public void New_animation_replaces_the_previous_one_and_begins_where_that_has_stopped()
    {
        node.FadeTo(0, seconds: 1).Then(() => log.Add("replaced"));
        Wait(.3f);
        float alphaBefore = node.Alpha;
        Assert.InRange(alphaBefore, .01f, .99f);

        node.FadeTo(1, seconds: 1, Ease.Linear).Then(() => log.Add("new"));
        screen.Step(.001f);
        Assert.Equal(alphaBefore, node.Alpha, tolerance: .01f);

        Wait(2);
        Assert.Equal(1, node.Alpha);
        Assert.Equal(["new"], log);
    }

    [Fact]
    public void Animation_never_finishes_if_its_node_is_destroyed()
    {
        node.FadeTo(0, seconds: 1).Then(() => log.Add("finished"));

        node.Destroy();
        Wait(2);

        Assert.Empty(log);
    }

    /// <summary>A destroyed node can't be seen, so there is nothing to wait for.</summary>
    [Fact]
    public void New_animation_of_a_destroyed_node_finishes_at_once()
    {
        node.Destroy();
        node.FadeTo(.3f, seconds: 1).Then(() => log.Add("finished"));
        Assert.Equal(["finished"], log);
    }

    /// <summary>The routine waits until the node has faded out, but then the node only fades halfway.</summary>
    [Fact]
    public void Routine_continues_when_the_animation_for_which_it_waits_is_replaced()
    {
        var fadeOut = node.FadeTo(0, seconds: 10);
        node.Run(async () =>
        {
            await fadeOut.UntilEnded();
            node.ScaleTo(2, seconds: .2f);
        });

        node.FadeTo(.5f, seconds: .2f);
        Wait(.5f);

        Assert.Equal(.5f, node.Alpha);
        Assert.Equal(2, node.Scale);
    }

    [Fact]
    public void Coin_that_is_shaken_while_it_flies_still_arrives_exactly()
    {
        SKPoint destination = new(600, 900);
        var coin = AddCoinToScaledNode();

        coin.FlyTo(destination, seconds: .5f);
        coin.Shake();
        Wait(.2f);
        coin.Shake();
        Wait(1);

        Assert.Equal(destination, new SKPoint(coin.ScreenArea.MidX, coin.ScreenArea.MidY));
    }

    /// <summary>Adds a coin for which the positions on the screen have to be converted.</summary>
    Node AddCoinToScaledNode()
    {
        node.Scale = 2;
        return node.Add(
            new Node
            {
                Width = 20,
                Height = 10,
                Anchor = new(1, 1),
            }
        );
    }
}
