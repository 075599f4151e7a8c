namespace Vantrel.Game;

/// <summary>
/// Shows popups above all pages, one after the other, and closes when the manager has finished with them.
/// </summary>
public abstract class NewsControllerBase<TRoute> : BaseController<NewsPopupView, TRoute>
    where TRoute : Route
{
    protected sealed override void OnStart() =>
        Run(async () =>
        {
            await TryShow(ShowNews);
            // the last popup may still be closing
            await RootView.Screen!.Time.Until(() => !View.Modal);
            Close();
        });

    protected abstract Task ShowNews();

    /// <summary>
    /// Runs code that shows a popup. If it fails, the error is reported, and the next popup can still be shown.
    /// Exceptions that are thrown because the page has been closed aren't caught.
    /// </summary>
    protected async Task TryShow(Func<Task> show)
    {
        try
        {
            await show();
        }
        catch (Exception fault) when (!RootView.IsDestroyed)
        {
            RootView.Screen!.ReportError(fault);
            View.RemoveFailedPopup();
        }
    }
}

/// <summary>Contains the news. While there is none, the view is invisible and doesn't block the pages.</summary>
public sealed class NewsPopupView : View
{
    public override bool Modal => Children.Any(part => part is PopupView);

    protected override Node Build() => new();

    /// <summary>
    /// Shows a popup above everything else, even above hands that point at the page, and waits until the manager has
    /// closed it.
    /// </summary>
    /// <param name="sound">Played instead of the usual music, which returns afterwards.</param>
    public async Task Show(PopupView popup, string? sound = null)
    {
        var game = GameManager.FindFor(this)!;
        var audio = game.Audio;
        ChildIndex = int.MaxValue;
        if (sound != null)
        {
            audio.EnableMusic(false);
            audio.PlayOneShot(sound);
        }
        await Add(popup).UntilClosed();
        // set after the popup has closed, because the manager may be on another page by then
        game.Frame?.WasInterrupted = true;
        if (sound != null)
            audio.EnableMusic(true);
    }

    /// <summary>Removes what is left of a popup that failed while it was open.</summary>
    public void RemoveFailedPopup()
    {
        DestroyChildren();
        GameManager.FindFor(this)!.Audio.EnableMusic(true);
    }
}
