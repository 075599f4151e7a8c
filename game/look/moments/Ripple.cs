namespace Vantrel.Look;

/// <summary>A ring that spreads from the point at which the manager presses, whether or not anything there can be pressed.</summary>
public sealed class Ripple : Node
{
    const float Widest = 44, Spreading = .35f;

    float spread;

    public Ripple() => (Width, Height, Anchor, Untouchable, InRealTime, Alpha) = (2 * Widest, 2 * Widest, default(SKPoint), true, true, 0);

    public void Start(SKPoint at)
    {
        if (Screen!.IsCalm) return;
        Offset = at - new SKPoint(Widest, Widest);
        Alpha = 1;
        this.Change("Spread", .2f, 1, Spreading, Spread);
        this.FadeTo(0, Spreading, Ease.In);
    }

    void Spread(float value)
    {
        spread = value;
        Invalidate();
    }

    protected override void Draw(SKCanvas canvas)
    {
        float radius = (Widest - 3) * spread;
        canvas.Disc(Widest, Widest, radius, SKColors.White.Faint(.14f));
        canvas.Circle(Widest, Widest, radius, SKColors.White.Faint(.5f), 3);
    }
}
