namespace Vantrel.Game;

/// <summary>Something said over whatever is seen, which goes by itself.</summary>
abstract class Banner : Touchable
{
    readonly double seconds;

    /// <param name="top">How far below the upper edge it is.</param>
    protected Banner(double seconds, float top, Node says)
    {
        this.seconds = seconds;
        (Anchor, Width, Shift, Corner) = (new(.5f, 0), Screen.PageWidth - 2 * Space.Edge, new(0, top), Space.Corner);
        Add(new Panel { Tone = Tone.Lit, Child = says });
    }

    protected override void OnStart()
    {
        base.OnStart();
        Alpha = 0;
        this.FadeTo(1, .2f);
        Run(async () =>
        {
            await Screen!.Time.RealSeconds(seconds);
            Destroy();
        });
    }
}
