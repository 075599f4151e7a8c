namespace Vantrel.Game;

/// <summary>The assistant explains a page, one step after the other. She is silent as soon as the manager leaves it.</summary>
public sealed class InPageTutorialController(BaseController page)
{
    /// <summary>Seconds before a step: what it speaks of may still be coming in.</summary>
    const double Coming = .5;

    readonly Queue<InPageTutorialStep> steps_to_show = [];
    Routine? showing;

    /// <summary>Has her explain something, after what she is explaining now.</summary>
    public void show(params ReadOnlySpan<InPageTutorialStep> steps)
    {
        foreach (var step in steps) steps_to_show.Enqueue(step);
        if (showing is not { Running: true }) showing = page.Page.Run(showSteps);
    }

    async Task showSteps()
    {
        await page.Page.UntilShown();
        while (steps_to_show.Count > 0)
        {
            do await page.Page.Screen!.Time.RealSeconds(Coming);
            while (page.game.is_celebrating);
            if (page.Page.Shown) await showNextTutorialStep(steps_to_show.Dequeue());
            else steps_to_show.Clear();
        }
    }

    async Task showNextTutorialStep(InPageTutorialStep step)
    {
        var seen = page.Page.Run(async () => await page.Page.UntilHidden());
        var overlay = page.game.popup_canvas.Add(new InPageTutorial(step, seen.Stop));
        try
        {
            await seen.Ended();
        }
        finally
        {
            overlay.Destroy();
        }
    }
}
