/*
 * Start centres the node on a point and runs two animations of equal length: one grows the circle
 * that Draw paints, the other fades it out.
 */
namespace Vantrel.Look;

/// <summary>
/// A ring that spreads from the point that the manager presses, even if nothing there can be pressed.
/// </summary>
public sealed class Ripple : Node
{
    const float MaxRadius = 44;
    const float SpreadSeconds = .35f;

    float spread;

    public Ripple()
    {
        Width = 2 * MaxRadius;
        Height = 2 * MaxRadius;
        Anchor = default(SKPoint);
        IgnoresInput = true;
        InRealTime = true;
        Alpha = 0;
    }

    public void Start(SKPoint at)
    {
        if (Screen!.ReducesMotion)
            return;
        // Offset places the top left corner, so a press at (100, 80) gives (56, 36).
        Offset = at - new SKPoint(MaxRadius, MaxRadius);
        Alpha = 1;
        this.Animate("Spread", .2f, 1, SpreadSeconds, SetSpread);
        this.FadeTo(0, SpreadSeconds, Ease.In);
    }

    void SetSpread(float value)
    {
        spread = value;
        Invalidate();
    }

    protected override void Draw(SKCanvas canvas)
    {
        // At full spread the radius is 41, which leaves 3 for the ring's width within the node.
        float radius = (MaxRadius - 3) * spread;
        canvas.DrawDisc(MaxRadius, MaxRadius, radius, SKColors.White.WithOpacity(.14f));
        canvas.DrawRing(MaxRadius, MaxRadius, radius, SKColors.White.WithOpacity(.5f), width: 3);
    }
}
