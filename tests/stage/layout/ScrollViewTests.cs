/*
 * Checks how a scroll view reacts to dragging, flicking, the wheel, keys, its scroll bar and
 * changes of its content. The constructor builds the same list for each test and runs one step, so
 * that sizes and limits are known before any input. Input usually starts a movement, so tests call
 * RunUntilIdle before they compare the final offset. Offsets count from 0 at the top to MaxOffset
 * at the end.
 */
namespace Vantrel.Stage.Tests;

/// <summary>Tests a list of 40 rows, of which ten fit into the view.</summary>
public class ScrollViewTests
{
    sealed class TestBubble : Bubble;

    const int RowCount = 40;
    const float RowHeight = 100;
    const float ViewWidth = 600;
    const float ViewHeight = 1000;
    /// <summary>
    /// 40 * 100 - 1000 = 3000, the offset at which the last row touches the bottom of the view.
    /// </summary>
    const float MaxOffset = RowCount * RowHeight - ViewHeight;

    /// <summary>How far one notch of the mouse wheel scrolls.</summary>
    const float WheelStep = 96;

    static readonly SKPoint withinView = new(300, 350);

    readonly Screen screen = new();
    readonly Column content = new();
    readonly ScrollView scroll;

    public ScrollViewTests()
    {
        for (int i = 0; i < RowCount; i++)
            content.Add(new TestButton(SKColors.Lime) { Height = RowHeight, Name = $"{i}" });
        scroll = screen.Add(
            new ScrollView
            {
                Width = ViewWidth,
                Height = ViewHeight,
                Child = content,
            }
        );
        screen.Step(0);
    }

    /// <summary>Scrolls down by some notches of the mouse wheel.</summary>
    void TurnWheel(SKPoint at, int notches)
    {
        for (int i = 0; i < notches; i++)
        {
            screen.Pointer.Wheel(at, -1);
            // Each notch comes to rest before the next, so a later one can meet a list that is
            // already at its end.
            screen.RunUntilIdle();
        }
    }

    [Fact]
    public void Dragged_content_follows_the_pointer()
    {
        const float Distance = 400;
        SKPoint start = new(300, 800);

        screen.Drag(from: start, to: start - new SKPoint(0, Distance));

        // the first few units only tell a drag from a tap
        Assert.InRange(scroll.ScrollOffset, Distance - 40, Distance);
        // Scrolling moves the content up, so its position is the negative offset.
        Assert.Equal(-scroll.ScrollOffset, content.Y);
    }

    [Fact]
    public void Flicked_content_keeps_its_momentum()
    {
        const float DraggedDistance = 400;

        screen.Flick(new(300, 800), new(300, 800 - DraggedDistance));
        screen.RunUntilIdle();

        // At least 100 units must come from momentum. The upper limit of 2000 lies well before the
        // end of the list at 3000, so the edge can't be what stopped it.
        Assert.InRange(scroll.ScrollOffset, DraggedDistance + 100, 5 * DraggedDistance);
    }

    [Fact]
    public void Flicked_content_stops_at_its_edge()
    {
        scroll.ScrollOffset = 1000;

        // Four flicks of 800 go far beyond the 1000 units that are left, so the offset must be
        // held at exactly 0.
        for (int i = 0; i < 4; i++)
            screen.Flick(new(300, 100), new(300, 900));
        screen.RunUntilIdle();

        Assert.Equal(0, scroll.ScrollOffset);
    }

    [Fact]
    public void Tip_of_a_row_closes_when_the_wheel_scrolls_the_row_away()
    {
        var row = (TestButton)content.Children[3];
        row.Tip = () => new TestBubble { Width = 100, Height = 50 };
        // Row 3 reaches from 300 to 400, so its middle is the same point as withinView, where the
        // wheel is turned later.
        screen.Pointer.Move(new(row.ScreenArea.MidX, row.ScreenArea.MidY));
        screen.Step(.6f); // until the tip appears
        Assert.Single(screen.TopLayer.Children);

        // Five notches are 480 units, which takes the row from 300 to -180, out of the view and
        // away from the resting pointer.
        screen.Pointer.Wheel(withinView, -5);
        screen.RunUntilIdle();

        Assert.Empty(screen.TopLayer.Children);
    }

    [Fact]
    public void Each_notch_of_the_wheel_scrolls_further_even_while_the_content_moves()
    {
        screen.Pointer.Wheel(withinView, -1);
        // No frame runs between the notches. The second must add to the target of the first, 96 +
        // 96 = 192, and not to the place reached so far.
        screen.Pointer.Wheel(withinView, -1);
        screen.RunUntilIdle();

        Assert.Equal(2 * WheelStep, scroll.ScrollOffset);
    }

    /// <summary>In a page that scrolls down, the usual wheel is left to the page.</summary>
    [Fact]
    public void Wheel_turned_sideways_scrolls_a_horizontal_list()
    {
        var row = new Row { Children = [new TestButton { Width = 3 * ViewWidth, Height = RowHeight }] };
        var list = new ScrollView { IsHorizontal = true, Child = row };
        // At the top of the column, the horizontal list lies under the point (300, 50) used below.
        content.Add(list, at: 0);
        screen.Step(0);

        screen.Pointer.WheelSideways(new(300, 50), 2);
        screen.RunUntilIdle();

        Assert.Equal(2 * WheelStep, list.ScrollOffset);
        Assert.Equal(0, scroll.ScrollOffset);
    }

    [Fact]
    public void End_key_scrolls_to_the_end()
    {
        screen.Press(Key.End);
        screen.RunUntilIdle();

        Assert.Equal(MaxOffset, scroll.ScrollOffset);
        Assert.Equal(1, scroll.ScrollFraction);
    }

    [Fact]
    public void Click_on_the_track_of_the_scroll_bar_scrolls_by_a_page()
    {
        content.Padding = new(0, 0, 40, 0); // leaves room for the scroll bar
        screen.Step(0);
        // At offset 0 the thumb is at the top, so a point near the bottom hits the free track.
        SKPoint belowThumb = new(ViewWidth - 7, ViewHeight - 20);
        screen.Pointer.Move(belowThumb);

        screen.Tap(belowThumb);
        screen.RunUntilIdle();

        // A page may be up to a fifth shorter than the view, so that some rows stay visible for
        // orientation.
        Assert.InRange(scroll.ScrollOffset, ViewHeight * .8f, ViewHeight);
    }

    [Fact]
    public void Shrinking_content_limits_the_position()
    {
        scroll.ScrollFraction = 1;
        Assert.Equal(MaxOffset, scroll.ScrollOffset);

        content.Children[^1].Destroy();
        screen.Step(0);
        // 39 rows leave 3900 - 1000 = 2900, so the old offset of 3000 must be reduced. Half of the
        // new range is 1450.
        Assert.Equal(MaxOffset - RowHeight, scroll.ScrollOffset);

        scroll.ScrollFraction = .5f;
        Assert.Equal((MaxOffset - RowHeight) / 2, scroll.ScrollOffset);
    }

    [Fact]
    public void Wheel_below_a_list_scrolls_it()
    {
        SKPoint belowList = new(10, ViewHeight + 200);
        TurnWheel(belowList, notches: 1);
        Assert.Equal(WheelStep, scroll.ScrollOffset);
    }

    [Fact]
    public void Wheel_over_a_list_that_has_reached_its_end_does_not_scroll_the_list_beside_it()
    {
        // After the first notch it is at 96, and the second stops at 100. The third can't move it,
        // and must not be passed on to the other list.
        var shortList = AddListOnTheRight(maxOffset: 100);
        SKPoint onShortList = new(ViewWidth + 50, 100);

        TurnWheel(onShortList, notches: 3);

        Assert.Equal(100, shortList.ScrollOffset);
        Assert.Equal(0, scroll.ScrollOffset);
    }

    /// <summary>Adds another list.</summary>
    /// <param name="maxOffset">How far it can be scrolled.</param>
    ScrollView AddListOnTheRight(float maxOffset)
    {
        var list = screen.Add(
            new ScrollView
            {
                Offset = new(ViewWidth, 0),
                Width = 120,
                Height = ViewHeight,
                Child = new TestButton(SKColors.Red) { Height = ViewHeight + maxOffset },
            }
        );
        screen.Step(0);
        return list;
    }

    /// <summary>Ten rows fit into the view.</summary>
    [Fact]
    public void Tab_scrolls_the_focused_row_into_view()
    {
        // Row 9 is the last one in view, from 900 to 1000, so Tab leads to a row just below the
        // edge.
        screen.Focus.Set(content.Children[9], byKey: true);

        screen.Press(Key.Tab);
        screen.RunUntilIdle();

        var eleventhRow = content.Children[10];
        Assert.Same(eleventhRow, screen.Focus.Node);
        // The row must be fully visible but still near the bottom, so the list may scroll by 100
        // to 200 units and no further.
        Assert.InRange(eleventhRow.ScreenArea.Bottom, ViewHeight - RowHeight, ViewHeight);
    }

    [Fact]
    public void Revealed_node_stays_in_view_when_its_neighbour_is_revealed_too()
    {
        content.Children[^1].ScrollIntoView();
        // The first movement hasn't run yet. Seen from the top, this row would need only 2900,
        // which would cut off the last one; at 3000 both are in view.
        content.Children[^2].ScrollIntoView();
        screen.RunUntilIdle();

        Assert.Equal(MaxOffset, scroll.ScrollOffset);
    }

    [Fact]
    public void Scroll_bar_can_be_dragged_with_the_mouse()
    {
        SKPoint onScrollBar = new(ViewWidth - 7, 20);
        // The pointer ends far outside the list, so the drag must continue there and the offset
        // must stop at its limit.
        SKPoint farBelowList = new(ViewWidth - 7, 2 * ViewHeight);
        // the bar appears when the mouse is near it
        screen.Pointer.Move(onScrollBar);

        screen.Drag(onScrollBar, farBelowList);
        screen.RunUntilIdle();

        Assert.Equal(MaxOffset, scroll.ScrollOffset);
    }

    const int Opaque = 255;

    int GetOpacityAt(float y) => screen.ColorAt(300, (int)y).Alpha;

    [Fact]
    public void Rows_fade_at_the_edge_beyond_which_the_list_continues()
    {
        const int AlmostTransparent = 60;

        scroll.ScrollOffset = 500;

        // At 500 there are rows above the view, so its top edge is nearly transparent but not
        // empty. The middle is opaque, and nothing is drawn below the view.
        Assert.InRange(GetOpacityAt(2), 1, AlmostTransparent);
        Assert.Equal(Opaque, GetOpacityAt(ViewHeight / 2));
        Assert.Equal(0, GetOpacityAt(ViewHeight + 1));
    }

    [Fact]
    public void First_row_no_longer_fades_when_the_list_is_scrolled_back_to_the_top()
    {
        scroll.ScrollOffset = 500;
        // Proves that the edge did fade, or the check at the top would show nothing.
        Assert.NotEqual(Opaque, GetOpacityAt(0));

        scroll.ScrollOffset = 0;
        Assert.Equal(Opaque, GetOpacityAt(0));
    }
}
