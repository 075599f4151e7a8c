/*
 * Keeps a bouncing hand beside a target until the target, or something it holds, is pressed, or
 * the target is destroyed. OnStart subscribes Check to the screen's presses and has Follow place
 * the hand each frame; OnDestroy ends the subscription through the stored screen.
 */
namespace Vantrel.Game;

/// <summary>A hand that shows the manager what to press next. It follows what it points at, and goes once that is pressed.</summary>
sealed class HandPointer : Node
{
    const float Size = 100, Reach = 14, BeatsASecond = 1.1f;

    // the page may still be coming in
    const float Unseen = .5f;

    readonly Node target;
    readonly Direction direction;
    readonly Action? dismissed;
    readonly SKPoint way;
    Screen? screen;
    float time;

    public HandPointer(Node target, Direction direction, Action? dismissed)
    {
        (this.target, this.direction, this.dismissed) = (target, direction, dismissed);
        // Directions count eighths of a turn clockwise from up: 2 gives sin 1 and cos 0, so way is
        // (1, 0) and points right.
        var (sin, cos) = MathF.SinCos((int)direction * MathF.PI / 4);
        way = new(sin, -cos);
        (Untouchable, Width, Height, Anchor, Bleed) = (true, 0, 0, new(0, 0), 2 * Size);
    }

    protected override void OnStart()
    {
        screen = Screen!;
        screen.SomethingPressed += Check;
        Alpha = 0;
        this.FadeTo(1, .2f, delay: Unseen);
        this.EachFrame(Follow);
    }

    protected override void OnDestroy() => screen!.SomethingPressed -= Check;

    void Check(Pressable pressed)
    {
        if (!target.Holds(pressed)) return;
        Destroy();
        if (dismissed != null) screen!.Soon(dismissed);
    }

    void Follow(float seconds)
    {
        if (target.Destroyed)
        {
            Destroy();
            return;
        }
        time += seconds;
        // The absolute value turns both halves of the sine into the same movement, so the hand
        // draws back by up to 14 and returns 1.1 times a second.
        float back = Reach * MathF.Abs(MathF.Sin(time * MathF.PI * BeatsASecond));
        var place = target.OnScreen;
        float x = Math.Min(place.Width * .4f, Size), y = Math.Min(place.Height * .4f, Size);
        Offset = new(place.MidX - way.X * (x + back), place.MidY - way.Y * (y + back));
    }

    protected override void Draw(SKCanvas canvas)
    {
        if (target.Shown) PointingHand.Draw(canvas, 0, 0, Size, direction);
    }
}
