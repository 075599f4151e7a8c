namespace Vantrel.Look;

/// <summary>A bouncing ball that is shown while something loads.</summary>
public sealed class LoadingAnimation : Node
{
    const float AnimationWidth = 120;
    const float AnimationHeight = 84;
    const float BallSize = 40;
    const float BounceSeconds = .7f;

    float time;

    public LoadingAnimation()
    {
        Width = AnimationWidth;
        Height = AnimationHeight;
    }

    protected override void OnStart() =>
        this.EachFrame(
            seconds =>
            {
                time = (time + seconds / BounceSeconds) % 2;
                Invalidate();
            },
            realTime: true
        );

    /// <summary>
    /// Fades in after a short delay, so that the animation isn't seen if loading takes almost no time.
    /// </summary>
    protected override void OnShown()
    {
        Alpha = 0;
        this.FadeTo(1, .2f, delay: .2f);
    }

    protected override void Draw(SKCanvas canvas)
    {
        // two bounces to the right, two to the left
        float position = 1 - MathF.Abs(1 - time);
        float lift = MathF.Abs(MathF.Sin(time * MathF.PI * 2));
        float ground = H - 8;
        float x = BallSize / 2 + position * (W - BallSize);
        float y = ground - BallSize / 2 - lift * (H - BallSize - 10);
        canvas.BlurredOval(x, ground, BallSize * (.5f - .2f * lift), 4, Palette.Night.Opacity(.7f), 2);
        using var _ = canvas.Transform(x, y, turn: position * 720);
        Equipment.DrawBall(canvas, 0, 0, BallSize);
    }
}
