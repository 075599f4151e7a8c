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

    void Steps(int count, float seconds = .1f)
    {
        for (int i = 0; i < count; i++)
            screen.Step(seconds);
    }

    [Fact]
    public void Animation_replaces_the_previous_one_only_when_it_begins()
    {
        node.Alpha = 0;
        node.FadeTo(1, .2f).Then(() => log.Add("seen"));
        node.FadeTo(.5f, .2f, delay: 1).Then(() => log.Add("faint"));
        Steps(5);
        Assert.Equal(1, node.Alpha);
        Steps(10);
        Assert.Equal(.5f, node.Alpha);

        node.FadeTo(0, 1).Then(() => log.Add("never"));
        Steps(3);
        float now = node.Alpha;
        node.FadeTo(1, 1, Ease.Linear);
        screen.Step(.001f);
        Assert.Equal(now, node.Alpha, 2);
        Assert.Equal(["seen", "faint"], log);

        node.FadeTo(0, 1).Then(() => log.Add("never"));
        node.Destroy();
        Steps(20);
        node.FadeTo(.3f, 1).Then(() => log.Add("at once"));
        Assert.Equal(["seen", "faint", "at once"], log);
    }

    [Fact]
    public void Routine_waiting_for_a_replaced_animation_can_start_another()
    {
        var fading = node.FadeTo(0, 1);
        node.Run(async () =>
        {
            await fading.UntilEnded();
            node.ScaleTo(2, .2f);
        });
        node.FadeTo(.5f, .2f);
        Steps(5);
        Assert.Equal((.5f, 2), (node.Alpha, node.Scale));
    }

    [Fact]
    public void Node_flies_to_an_exact_screen_position_even_if_shaken()
    {
        var coin = node.Add(
            new Node
            {
                Width = 20,
                Height = 10,
                Anchor = new(1, 1),
            }
        );
        node.Scale = 2;
        coin.FlyTo(new(600, 900), .5f);
        coin.Shake();
        Steps(2);
        coin.Shake();
        Steps(10);
        Assert.Equal((600, 900), (coin.ScreenArea.MidX, coin.ScreenArea.MidY));
    }
}
