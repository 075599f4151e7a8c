namespace Vantrel.Game;

/// <summary>Shows the auctioneer's hammer, which strikes once and then fades away.</summary>
sealed class GavelAnimation : Node
{
    const float RiseSeconds = .22f;
    const float BlowSeconds = .16f;
    const float StaySeconds = .5f;
    const float FadeSeconds = .25f;

    /// <summary>
    /// The number of seconds from the start of the animation until the hammer strikes, and until it has faded away.
    /// </summary>
    public const float SecondsToBlow = RiseSeconds + BlowSeconds;
    public const float TotalSeconds = SecondsToBlow + StaySeconds + FadeSeconds;

    readonly Particles sparks = new(40, (canvas, in spark) =>
        canvas.Star(spark.Position.X, spark.Position.Y, spark.Size * spark.LifeLeft, Palette.GoldLight)
    );
    float lift = 1;

    // the raised hammer is drawn above the node's upper edge
    public GavelAnimation()
    {
        Width = 340;
        Height = 250;
        Bleed = 100;
        IgnoresInput = true;
        Children = [sparks];
    }

    public void Play()
    {
        Active = true;
        Alpha = 0;
        this.FadeTo(1, .12f);
        this.Animate("Lift", .4f, 1, RiseSeconds, SetLift).Then(Strike);
    }

    void Strike() => this.Animate("Lift", 1, 0, BlowSeconds, SetLift, Ease.In).Then(ShowSparks);

    void ShowSparks()
    {
        const int SparkCount = 34;
        const float Speed = 620;
        var hammerHead = new SKPoint(140, 176);
        sparks.Burst(hammerHead, SparkCount, Speed, spread: 160, size: 20, life: .8f);
        this.FadeTo(0, FadeSeconds, delay: StaySeconds).Then(() => Active = false);
    }

    void SetLift(float value)
    {
        lift = value;
        Invalidate();
    }

    protected override void Draw(SKCanvas canvas) => Gavel.Draw(canvas, 190, 120, 250, lift);
}
