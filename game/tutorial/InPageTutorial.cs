/*
 * Lights up a step's targets and keeps the assistant's message beside them. Each frame Follow
 * measures the targets, and only a change leads to a new layout and drawing. The step ends through
 * GoOn, by a tap or key if it only shows something, otherwise through the hand on the first
 * target.
 */
namespace Vantrel.Game;

/// <summary>
/// A step of a tutorial over the page: all is dark but what the assistant speaks of. She stands where it leaves her most
/// room, and follows it when it moves.
/// </summary>
sealed class InPageTutorial : Spotlight
{
    const float Away = 130;

    readonly InPageTutorialStep step;
    readonly Action? ended;
    readonly Column vessi;
    readonly HandPointer? hand;
    SKRect lit;

    /// <param name="ended">Called when it is gone, for whatever reason.</param>
    public InPageTutorial(InPageTutorialStep step, Action? ended = null) : base([.. step.targets])
    {
        (this.step, this.ended) = (step, ended);
        (Shade, OnlyShows) = (Palette.Night.Faint(.8f), !step.navigate_by_clicking_element_on_page);
        vessi = Add(new Column { Untouchable = true });
        if (step.message != "") vessi.Add(new Message(step.message, step.vessi_mood));
        if (OnlyShows) vessi.Add(new TapMessage(step.tap_message));
        else hand = Add(new HandPointer(step.targets[0], Direction.Up, GoOn));
    }

    protected override void OnStart()
    {
        base.OnStart();
        this.EachFrame(_ => Follow());
    }

    protected override void OnDestroy() => ended?.Invoke();

    void GoOn()
    {
        // Goes first, so that the callback runs after this step has been told to close and can
        // open the next one.
        Destroy();
        step.after_vessi_callback?.Invoke();
    }

    void Follow()
    {
        // With no target shown, DefaultIfEmpty supplies an empty rectangle, without which
        // Aggregate would throw.
        var place = step.targets.Where(target => target.Shown).Select(target => target.OnScreen).DefaultIfEmpty().Aggregate(SKRect.Union);
        if (place == lit) return;
        lit = place;
        Resize();
        Invalidate();
    }

    protected override void Arrange()
    {
        float width = W - 2 * Space.Edge, height = vessi.Want(width).Height;
        // Targets in the upper half get the message below them, others above. A target ending at
        // 200 puts it at 330, unless that would push it over the screen's edge.
        bool below = lit.MidY < H / 2;
        float top = below ? Math.Min(lit.Bottom + Away, H - height - Space.Edge) : Math.Max(lit.Top - Away - height, Space.Edge);
        vessi.Place(Space.Edge, lit.IsEmpty ? H - height - Space.Edge : top, width, height);
        hand?.Place(0, 0, 0, 0);
        hand?.Direction = below ? Direction.Up : Direction.Down;
    }

    protected override void DrawLight(SKCanvas canvas, SKRect place)
    {
        canvas.Shadow(place, Space.Corner, Palette.Lime.Faint(.7f), 40);
        canvas.Box(place, Space.Corner, Palette.PanelLow);
        canvas.Outline(place, Space.Corner, Palette.Lime, 3);
    }

    protected override bool OnTap(SKPoint at)
    {
        if (OnlyShows) GoOn();
        // Taps are taken even when they don't end the step.
        return true;
    }

    protected override bool OnKey(KeyPress key)
    {
        if (!OnlyShows || key.Key is not (Key.Enter or Key.Space or Key.Escape)) return false;
        GoOn();
        return true;
    }
}
