namespace Vantrel.Look;

/// <summary>A bouncing ball that is shown while something loads.</summary>
public sealed class LoadingAnimation : Node
{
    const float AnimationWidth = 120;
    const float AnimationHeight = 84;
    const float BallSize = 40;
    const float SecondsPerWay = .7f;

    /// <summary>The ball moves to the right from 0 to 1, and back to the left from 1 to 2.</summary>
    float progress;

    public LoadingAnimation()
    {
        Width = AnimationWidth;
        Height = AnimationHeight;
    }

    protected override void OnStart() =>
        this.EachFrame(
            seconds =>
            {
                progress = (progress + seconds / SecondsPerWay) % 2;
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

    /// <summary>Draws the ball, which bounces and rolls from side to side, with its shadow.</summary>
    protected override void Draw(SKCanvas canvas)
    {
        float position = 1 - MathF.Abs(1 - progress);
        // the ball bounces twice on the way to the right, and twice on the way back
        float height = MathF.Abs(MathF.Sin(progress * MathF.PI * 2));
        float groundY = H - 8;
        float x = BallSize / 2 + position * (W - BallSize);
        float y = groundY - BallSize / 2 - height * (H - BallSize - 10);
        float shadowRadius = BallSize * (.5f - .2f * height);
        canvas.DrawBlurredOval(x, groundY, shadowRadius, 4, Palette.Night.WithOpacity(.7f), blur: 2);
        using var _ = canvas.Transform(x, y, turn: position * 720);
        Equipment.DrawBall(canvas, 0, 0, BallSize);
    }
}
