namespace Vantrel.Stage.Tests;

public class ScrollViewTests
{
    sealed class TestBubble : Bubble;

    readonly Screen screen = new();
    readonly Column content = new();
    readonly ScrollView scroll;

    public ScrollViewTests()
    {
        for (int i = 0; i < 40; i++)
            content.Add(new TestButton(SKColors.Lime) { Height = 100, Name = $"{i}" });
        scroll = screen.Add(
            new ScrollView
            {
                Width = 600,
                Height = 1000,
                Child = content,
            }
        );
        screen.Step(0);
    }

    [Fact]
    public void Dragged_content_follows_the_pointer_keeps_momentum_and_stops_at_its_edge()
    {
        screen.Drag(new(300, 800), new(300, 400), pauses: true);
        Assert.InRange(scroll.ScrollOffset, 360, 400);
        Assert.Equal(-scroll.ScrollOffset, content.Y);

        screen.Drag(new(300, 800), new(300, 400));
        screen.RunUntilIdle();
        Assert.InRange(scroll.ScrollOffset, 900, 2000);

        for (int i = 0; i < 4; i++)
            screen.Drag(new(300, 100), new(300, 900));
        screen.RunUntilIdle();
        Assert.Equal(0, scroll.ScrollOffset);
    }

    [Fact]
    public void Tip_of_a_row_closes_when_the_wheel_scrolls_the_row_away()
    {
        ((TestButton)content.Children[3]).Tip = () => new TestBubble { Width = 100, Height = 50 };
        screen.Pointer.Move(new(300, 350));
        screen.Step(.6f);
        Assert.Single(screen.TopLayer.Children);
        screen.Pointer.Wheel(new(300, 350), -5);
        screen.RunUntilIdle();
        Assert.Empty(screen.TopLayer.Children);
    }

    [Fact]
    public void Wheel_and_keys_update_the_position_and_shrinking_content_limits_it()
    {
        screen.Pointer.Wheel(new(10, 10), -1);
        screen.Pointer.Wheel(new(10, 10), -1);
        screen.RunUntilIdle();
        Assert.Equal(192, scroll.ScrollOffset);
        screen.Press(Key.End);
        screen.RunUntilIdle();
        Assert.Equal((3000, 1), (scroll.ScrollOffset, scroll.ScrollFraction));

        content.Children[39].Destroy();
        screen.Step(0);
        Assert.Equal(2900, scroll.ScrollOffset);
        scroll.ScrollFraction = .5f;
        Assert.Equal(1450, scroll.ScrollOffset);
    }

    [Fact]
    public void Wheel_below_a_list_scrolls_it_but_not_over_another_list()
    {
        var other = screen.Add(
            new ScrollView
            {
                Offset = new(600, 0),
                Width = 120,
                Height = 1000,
                Child = new TestButton(SKColors.Red) { Height = 1100 },
            }
        );
        screen.Step(0);
        screen.Pointer.Wheel(new(10, 1200), -1);
        screen.RunUntilIdle();
        Assert.Equal((96, 0), (scroll.ScrollOffset, other.ScrollOffset));
        for (int i = 0; i < 3; i++)
        {
            screen.Pointer.Wheel(new(650, 100), -1);
            screen.RunUntilIdle();
        }
        Assert.Equal((96, 100), (scroll.ScrollOffset, other.ScrollOffset));
    }

    [Fact]
    public void Tab_scrolls_the_focused_node_into_view()
    {
        for (int i = 0; i < 15; i++)
            screen.Press(Key.Tab);
        screen.RunUntilIdle();
        Assert.Equal("14", screen.Focus.Node!.Name);
        Assert.InRange(screen.Focus.Node.ScreenArea.Bottom, 900, 1000);
    }

    [Fact]
    public void Revealed_node_stays_in_view_when_its_neighbour_is_revealed_too()
    {
        content.Children[39].ScrollIntoView();
        content.Children[38].ScrollIntoView();
        screen.RunUntilIdle();
        Assert.Equal(3000, scroll.ScrollOffset);
    }

    [Fact]
    public void Scroll_bar_can_be_dragged_with_the_mouse()
    {
        screen.Pointer.Move(new(593, 20));
        screen.Drag(new(593, 20), new(593, 2000), pauses: true);
        screen.RunUntilIdle();
        Assert.Equal(3000, scroll.ScrollOffset);
    }

    [Fact]
    public void Scroll_edge_fades_where_the_content_continues()
    {
        scroll.ScrollOffset = 500;
        using var picture = screen.TakeScreenshot();

        Assert.InRange(picture.GetPixel(300, 2).Alpha, 1, 60);
        Assert.Equal(255, picture.GetPixel(300, 500).Alpha);
        Assert.Equal(0, picture.GetPixel(300, 1001).Alpha);
        scroll.ScrollOffset = 0;
        using var start = screen.TakeScreenshot();
        Assert.Equal(255, start.GetPixel(300, 0).Alpha);
    }
}
