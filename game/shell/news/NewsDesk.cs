namespace Vantrel.Game;

/// <summary>Shows popups above all pages, one after the other, and closes when the manager has finished with them.</summary>
public abstract class NewsDesk<TRoute> : BaseController<UniversalPopupView, TRoute> where TRoute : Route
{
    protected sealed override void Start() => Run(async () =>
    {
        await Try(Tell);
        // the last popup is still closing
        await Page.Screen!.Time.Until(() => !View.Modal);
        Close();
    });

    protected abstract Task Tell();

    /// <summary>
    /// Runs code that shows something. If it fails, the error is reported, and the manager sees what comes next. An exception that is only caused by
    /// the end of the page isn't an error.
    /// </summary>
    protected async Task Try(Func<Task> tell)
    {
        try
        {
            await tell();
        }
        catch (Exception fault) when (!Page.Destroyed)
        {
            Page.Screen!.Fail(fault);
            View.GiveUp();
        }
    }
}

/// <summary>Contains the news. While there is none, the view is invisible and doesn't block the pages.</summary>
public sealed class UniversalPopupView : View
{
    public override bool Modal => Children.Any(part => part is PopupView);

    protected override Node Build() => new();

    /// <summary>Shows a popup, also above hands that point at the page, and waits until the manager has finished with it.</summary>
    /// <param name="sound">Played in place of the pages' music, which returns afterwards.</param>
    public async Task Show(PopupView popup, string? sound = null)
    {
        var game = GameManager.Of(this)!;
        var audio = game.Audio;
        Order = int.MaxValue;
        if (sound != null)
        {
            audio.RunBgMusic(false);
            audio.PlayOneShot(sound);
        }
        await Add(popup).Left();
        // set afterwards, since the manager may be on another page by now
        game.Frame?.WasInterrupted = true;
        if (sound != null) audio.RunBgMusic(true);
    }

    /// <summary>Removes what is left of a popup that failed while it was open.</summary>
    public void GiveUp()
    {
        DestroyChildren();
        GameManager.Of(this)!.Audio.RunBgMusic(true);
    }
}
