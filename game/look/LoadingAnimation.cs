namespace Vantrel.Look;

/// <summary>The loading animation: a bouncing ball.</summary>
public sealed class LoadingAnimation : Node
{
    const float AnimationWidth = 120, AnimationHeight = 84, BallSize = 40, BounceSeconds = .7f;

    float time;

    public LoadingAnimation() => (Width, Height) = (AnimationWidth, AnimationHeight);

    protected override void OnStart() => this.EachFrame(seconds =>
    {
        time = (time + seconds / BounceSeconds) % 2;
        Invalidate();
    }, realTime: true);

    /// <summary>Appears with a delay, so that it isn't seen if loading takes almost no time.</summary>
    protected override void OnShown()
    {
        Alpha = 0;
        this.FadeTo(1, .2f, delay: .2f);
    }

    protected override void Draw(SKCanvas canvas)
    {
        // two bounces to the right, two to the left
        float way = 1 - MathF.Abs(1 - time), lift = MathF.Abs(MathF.Sin(time * MathF.PI * 2)), ground = H - 8;
        float x = BallSize / 2 + way * (W - BallSize), y = ground - BallSize / 2 - lift * (H - BallSize - 10);
        canvas.BlurredOval(x, ground, BallSize * (.5f - .2f * lift), 4, Palette.Night.Opacity(.7f), 2);
        using var _ = canvas.Transform(x, y, turn: way * 720);
        Equipment.DrawBall(canvas, 0, 0, BallSize);
    }
}
