namespace Vantrel.Game;

/// <summary>Something said over whatever is seen, which goes by itself, or when it is pressed.</summary>
abstract class Banner : Touchable
{
    /// <summary>What lies over the head of a page or a popup is no wider: the way back and the way out are in its corners.</summary>
    public const float BetweenCorners = Screen.PageWidth - 2 * 120;

    const double BetweenLooks = .2;

    readonly double seconds;

    /// <param name="top">How far below the upper edge it is.</param>
    protected Banner(double seconds, float top, Node says)
    {
        this.seconds = seconds;
        (Untouchable, Anchor, Width, Shift, Corner) = (true, new(.5f, 0), Screen.PageWidth - 2 * Space.Edge, new(0, top), Space.Corner);
        Pressed = Destroy;
        Add(new Panel { Tone = Tone.Lit, Child = says });
    }

    protected override void OnStart()
    {
        base.OnStart();
        Alpha = 0;
        this.FadeTo(1, .2f);
        Run(async () =>
        {
            // until then a press is meant for what lies below
            await Screen!.Time.RealSeconds(Spotlight.Unseen);
            Untouchable = false;
            await Screen.Time.RealSeconds(seconds - Spotlight.Unseen);
            // the mouse has come to it for a press
            await Screen.Time.Until(() => !Hovered, BetweenLooks);
            Destroy();
        });
    }
}
