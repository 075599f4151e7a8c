namespace Vantrel.Game;

/// <summary>The auctioneer's hammer, which appears for a single blow.</summary>
sealed class GavelBlow : Node
{
    const float Rise = .22f, Blow = .16f, Stay = .5f, Going = .25f;

    /// <summary>The number of seconds until the hammer falls, and until it has vanished.</summary>
    public const float Falls = Rise + Blow, Lasts = Falls + Stay + Going;

    readonly Particles sparks = new(40, (canvas, in spark) => canvas.Star(spark.At.X, spark.At.Y, spark.Size * spark.Left, Palette.GoldLight));
    float lift = 1;

    // the raised hammer is drawn above the node's upper edge
    public GavelBlow() => (Width, Height, Bleed, Untouchable, Children) = (340, 250, 100, true, [sparks]);

    public void Strike()
    {
        (Active, Alpha) = (true, 0);
        this.FadeTo(1, .12f);
        this.Change("Lift", .4f, 1, Rise, Lift).Then(() => this.Change("Lift", 1, 0, Blow, Lift, Ease.In).Then(() =>
        {
            sparks.Burst(new(140, 176), 34, 620, spread: 160, size: 20, life: .8f);
            this.FadeTo(0, Going, delay: Stay).Then(() => Active = false);
        }));
    }

    void Lift(float value)
    {
        lift = value;
        Invalidate();
    }

    protected override void Draw(SKCanvas canvas) => Gavel.Draw(canvas, 190, 120, 250, lift);
}
