namespace Vantrel.Game;

/// <summary>Tells the manager something above all pages, one thing after the other, and goes when he is through with it.</summary>
public abstract class NewsDesk<TWay> : BaseController<UniversalPopupView, TWay> where TWay : Way
{
    protected sealed override void Start() => Run(async () =>
    {
        await Try(Tell);
        // the last one is still on its way out
        await Page.Screen!.Time.Until(() => !View.Modal);
        Close();
    });

    protected abstract Task Tell();

    /// <summary>What can't be told is given up, and the manager hears what comes after it. What only ends with the page hasn't failed.</summary>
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

/// <summary>The place of the news. Until there is some, the manager doesn't notice it.</summary>
public sealed class UniversalPopupView : View
{
    public override bool Modal => Children.Any(part => part is PopupView);

    protected override Node Build() => new();

    /// <summary>Shows it above all that points at the page, and waits until the manager is through with it.</summary>
    /// <param name="sound">Heard in place of the pages' music.</param>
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
        // it may have come on another page
        game.Frame?.WasInterrupted = true;
        if (sound != null) audio.RunBgMusic(true);
    }

    /// <summary>Takes away what is left of something that has failed while it was shown.</summary>
    public void GiveUp()
    {
        DestroyChildren();
        GameManager.Of(this)!.Audio.RunBgMusic(true);
    }
}
