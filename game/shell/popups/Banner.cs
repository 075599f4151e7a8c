namespace Vantrel.Game;

/// <summary>A message over whatever is visible. It disappears automatically, or when it is pressed.</summary>
abstract class Banner : PressableArea
{
    /// <summary>
    /// The maximum width of a message at the top of a page or popup. It leaves the corners free for the back and close
    /// buttons.
    /// </summary>
    public const float MaxWidth = Screen.PageWidth - 2 * 120;

    const double CheckInterval = .2;

    readonly double seconds;

    /// <param name="top">The distance from the top of the page.</param>
    protected Banner(double seconds, float top, Node content)
    {
        this.seconds = seconds;
        IgnoresInput = true;
        Anchor = new(.5f, 0);
        Width = Screen.PageWidth - 2 * Space.Edge;
        Shift = new(0, top);
        Corner = Space.Corner;
        Pressed = Destroy;
        Add(new Panel { Tone = Tone.Lit, Child = content });
    }

    protected override void OnStart()
    {
        base.OnStart();
        Alpha = 0;
        this.FadeTo(1, .2f);
        Run(async () =>
        {
            // until the manager has noticed the banner, a press is meant for what lies below
            await Screen!.Time.RealSeconds(Spotlight.ReactionSeconds);
            IgnoresInput = false;
            await Screen.Time.RealSeconds(seconds - Spotlight.ReactionSeconds);
            // the banner stays while the mouse is over it, since the manager may want to press it
            await Screen.Time.Until(() => !IsHovered, CheckInterval);
            Destroy();
        });
    }
}
