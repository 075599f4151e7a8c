namespace Vantrel.Stage;

public enum Side { Above, Below, Left, Right }

/// <summary>
/// A bubble beside the node that it belongs to. It takes the wanted side if there is room, else another, and stays
/// inside the screen. The game's look derives from it and draws ground and tip.
/// </summary>
public abstract class PopOver : Column
{
    const float Distance = 22, Margin = 16;

    readonly Node target;

    protected PopOver(Node target, Side side = Side.Below)
    {
        (this.target, Side, Cross, Solid) = (target, side, Cross.Start, true);
    }

    /// <summary>On which side of its node it lies.</summary>
    public Side Side { get; private set; }

    /// <summary>The point, from its own corner, to which its tip leads: the near edge of its node.</summary>
    protected SKPoint Tip { get; private set; }

    /// <summary>A text longer than this wraps.</summary>
    public float Widest { get; init; } = 440;

    internal void FindPlace(Node layer)
    {
        var room = layer.Box.Grown(-Margin);
        var size = Want(Math.Min(Widest, room.Width));
        var near = target.Screen == null ? SKRect.Create(room.MidX, room.MidY, 0, 0) : target.OnScreen;
        Side = Choose(near, room, size);
        var (x, y) = Side switch
        {
            Side.Above => (near.MidX - size.Width / 2, near.Top - Distance - size.Height),
            Side.Below => (near.MidX - size.Width / 2, near.Bottom + Distance),
            Side.Left => (near.Left - Distance - size.Width, near.MidY - size.Height / 2),
            _ => (near.Right + Distance, near.MidY - size.Height / 2),
        };
        x = Inside(x, room.Left, room.Right - size.Width);
        y = Inside(y, room.Top, room.Bottom - size.Height);
        var tip = Side switch
        {
            Side.Above => new SKPoint(near.MidX, near.Top),
            Side.Below => new SKPoint(near.MidX, near.Bottom),
            Side.Left => new SKPoint(near.Left, near.MidY),
            _ => new SKPoint(near.Right, near.MidY),
        };
        Tip = new(tip.X - x, tip.Y - y);
        Pivot = new(Tip.X / size.Width, Tip.Y / size.Height);
        Place(x, y, size.Width, size.Height);
    }

    /// <summary>The wanted side, the opposite one or the other two: the first with room, else the roomiest.</summary>
    Side Choose(SKRect near, SKRect room, SKSize size)
    {
        Side[] order = Side switch
        {
            Side.Above => [Side.Above, Side.Below, Side.Right, Side.Left],
            Side.Below => [Side.Below, Side.Above, Side.Right, Side.Left],
            Side.Left => [Side.Left, Side.Right, Side.Below, Side.Above],
            _ => [Side.Right, Side.Left, Side.Below, Side.Above],
        };
        float Left(Side side) => side switch
        {
            Side.Above => near.Top - room.Top - size.Height,
            Side.Below => room.Bottom - near.Bottom - size.Height,
            Side.Left => near.Left - room.Left - size.Width,
            _ => room.Right - near.Right - size.Width,
        } - Distance;
        foreach (var side in order)
            if (Left(side) >= 0) return side;
        return order.MaxBy(Left);
    }

    static float Inside(float at, float lowest, float highest) => Math.Max(lowest, Math.Min(at, highest));
}
