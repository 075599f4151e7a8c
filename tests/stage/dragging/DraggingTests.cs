/*
 * Checks dragging by pointer and by keys, both onto drop areas and within a sortable list. The
 * constructor puts a card at the top left and two areas below it, of which just the first accepts
 * things; drops are written to the log. While a card is carried or flies home its picture is a
 * child of screen.Above, so an empty Above shows that the drag has been tidied up.
 */
namespace Vantrel.Stage.Tests;

public class DraggingTests
{
    readonly Screen screen = new();
    readonly List<string> log = [];
    readonly Draggable card;
    readonly DropArea slot, other;

    public DraggingTests()
    {
        card = screen.Add(new Draggable { Item = "Sharma", Width = 100, Height = 100, Anchor = default(SKPoint), Child = new Block(SKColors.Red) });
        // The slot spans 300 to 500 across and 400 to 600 down, so (400, 500) is its middle; (400,
        // 900) is the middle of the other.
        slot = Slot(400, "slot");
        other = Slot(800, "other");
        other.Accepts = _ => false;
        screen.Rest();
    }

    DropArea Slot(float y, string name) => screen.Add(new DropArea
    {
        Width = 200, Height = 200, Anchor = default(SKPoint), Shift = new(300, y), Dropped = thing => log.Add($"{thing.Item} on {name}"),
    });

    [Fact]
    public void Its_picture_follows_the_pointer_to_where_it_may_be_put_and_else_goes_home()
    {
        screen.Pointer.Down(new(50, 50));
        screen.Pointer.Move(new(80, 80));
        screen.Pointer.Move(new(400, 900));
        using (var picture = screen.Picture())
        {
            Assert.Equal(SKColors.Red, picture.GetPixel(400, 900));
            // The card itself stays at home, but faintly, while its picture is carried.
            Assert.InRange(picture.GetPixel(50, 50).Alpha, 60, 120);
        }
        screen.Pointer.Up(new(400, 900));
        screen.Step(.1f);
        // After .1 s the refused picture is on its way from 900 back to the card's middle at 50,
        // and has reached neither end.
        Assert.InRange(screen.Above.Children[0].OnScreen.MidY, 60, 800);
        screen.Rest();
        Assert.Empty(screen.Above.Children);
        Assert.Empty(log);

        screen.Drag(new(50, 50), new(400, 500));
        Assert.Equal(["Sharma on slot"], log);
        screen.Rest();
        Assert.Empty(screen.Above.Children);
    }

    [Fact]
    public void Keys_carry_it_too()
    {
        screen.Press(Key.Tab, Key.Enter);
        Assert.Same(slot, screen.Focus.Node);
        // Escape gives up and returns to the card, the first Enter picks it up again and the
        // second drops it, hence a single entry in the log.
        screen.Press(Key.Escape, Key.Enter, Key.Enter);
        Assert.Equal(["Sharma on slot"], log);
        Assert.Same(card, screen.Focus.Node);
        Assert.False(slot.Focusable);
    }

    [Fact]
    public void One_that_vanishes_under_way_leaves_nothing_behind()
    {
        screen.Pointer.Down(new(50, 50));
        screen.Pointer.Move(new(400, 500));
        card.Destroy();
        // The pointer is released over the slot that would have accepted the card.
        screen.Pointer.Up(new(400, 500));
        screen.Rest();
        Assert.Empty(log);
        Assert.Empty(screen.Above.Children);
    }

    [Fact]
    public void Rows_are_dragged_into_another_order()
    {
        var order = new Sortable { Sorted = (from, to) => log.Add($"{from}>{to}") };
        for (int i = 0; i < 5; i++) order.Add(new Block { Height = 100, Name = $"{i}" });
        screen.Add(new Scroll { Height = 450, Child = order });
        screen.Rest();

        // The first row's middle goes from 50 to 290, into the third place (200 to 300), so 0
        // lands behind 1 and 2.
        screen.Drag(new(300, 50), new(300, 290), rests: true);
        screen.Rest();
        Assert.Equal("12034", string.Concat(order.Children.Select(row => row.Name)));
        // Rows are 100 high, so the positions on screen must agree with the new order.
        Assert.All(order.Children, row => Assert.Equal(row.Order * 100, row.Within(order).Top));

        screen.Focus.Set(order.Children[4]);
        screen.Focus.Press(new(Key.Up, Shift: true));
        Assert.Equal(["0>2", "4>3"], log);
        // The same drag on a blocked list adds no third entry.
        order.Blocked = true;
        screen.Drag(new(300, 50), new(300, 290), rests: true);
        Assert.Equal(2, log.Count);
    }
}
