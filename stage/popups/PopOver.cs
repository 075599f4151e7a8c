/*
 * Places a bubble next to a target node, while Popup supplies the opening, closing and modal
 * behaviour. Each arrangement measures the bubble, lets Choose pick a side by the free space, and
 * pushes the result back inside the margins. The bubble is then told its side and where its tip
 * lies, so that it still points at the target after being moved.
 */
namespace Vantrel.Stage;

public enum Side { Above, Below, Left, Right }

/// <summary>
/// A bubble beside the node that it belongs to. It takes the wanted side if there is room, else another, and stays
/// inside the screen.
/// </summary>
public sealed class PopOver : Popup
{
    const float Distance = 22, Margin = 16;

    readonly Node target;
    readonly Bubble bubble;
    readonly Side wanted;

    public PopOver(Node target, Bubble bubble, Side side = Side.Below)
    {
        (this.target, this.bubble, wanted, Shade) = (target, bubble, side, SKColors.Transparent);
    }

    /// <summary>A text longer than this wraps.</summary>
    public float Widest { get; init; } = 440;

    /// <summary>
    /// Below 1, so the bubble grows while it opens and shrinks while it leaves.
    /// </summary>
    protected override float Near => .6f;

    protected override Node Build() => bubble;

    protected override void Arrange()
    {
        var room = Box.Grown(-Margin);
        var size = bubble.Want(Math.Min(Widest, room.Width));
        // A target that is on no screen is replaced by an empty rectangle in the middle of the
        // room.
        var near = target.Screen == null ? SKRect.Create(room.MidX, room.MidY, 0, 0) : target.OnScreen;
        var side = Choose(near, room, size);
        var (tip, corner) = side switch
        {
            Side.Above => (new SKPoint(near.MidX, near.Top), new SKPoint(near.MidX - size.Width / 2, near.Top - Distance - size.Height)),
            Side.Below => (new SKPoint(near.MidX, near.Bottom), new SKPoint(near.MidX - size.Width / 2, near.Bottom + Distance)),
            Side.Left => (new SKPoint(near.Left, near.MidY), new SKPoint(near.Left - Distance - size.Width, near.MidY - size.Height / 2)),
            _ => (new SKPoint(near.Right, near.MidY), new SKPoint(near.Right + Distance, near.MidY - size.Height / 2)),
        };
        // Only the corner is moved, the tip stays at the target: with room from 16, a target
        // centred at 40 and a width of 200, the corner goes from -60 to 16 and the tip lies 24
        // into the bubble.
        corner = new(Inside(corner.X, room.Left, room.Right - size.Width), Inside(corner.Y, room.Top, room.Bottom - size.Height));
        (bubble.Side, bubble.Tip) = (side, tip - corner);
        // A fraction of the size, which may lie outside 0 to 1: 22 above a bubble 110 high gives
        // -0.2.
        bubble.Pivot = new(bubble.Tip.X / size.Width, bubble.Tip.Y / size.Height);
        bubble.Place(corner.X, corner.Y, size.Width, size.Height);
    }

    /// <summary>The wanted side, the opposite one or the other two: the first with room, else the roomiest.</summary>
    Side Choose(SKRect near, SKRect room, SKSize size)
    {
        Side[] sides = wanted switch
        {
            Side.Above => [Side.Above, Side.Below, Side.Right, Side.Left],
            Side.Below => [Side.Below, Side.Above, Side.Right, Side.Left],
            Side.Left => [Side.Left, Side.Right, Side.Below, Side.Above],
            _ => [Side.Right, Side.Left, Side.Below, Side.Above],
        };
        // What remains on a side after the bubble and the gap; negative if it doesn't fit. With 84
        // free below and a height of 100 it is -38.
        float Spare(Side side) => side switch
        {
            Side.Above => near.Top - room.Top - size.Height,
            Side.Below => room.Bottom - near.Bottom - size.Height,
            Side.Left => near.Left - room.Left - size.Width,
            _ => room.Right - near.Right - size.Width,
        } - Distance;
        int first = Array.FindIndex(sides, side => Spare(side) >= 0);
        // On a tie, the earlier side in the list wins.
        return first >= 0 ? sides[first] : sides.MaxBy(Spare);
    }

    /// <summary>
    /// If the bubble is larger than the room, highest falls below lowest, and lowest wins: the left
    /// or top edge stays inside.
    /// </summary>
    static float Inside(float at, float lowest, float highest) => Math.Max(lowest, Math.Min(at, highest));
}
