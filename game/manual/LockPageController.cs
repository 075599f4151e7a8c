namespace Vantrel.Game;

/// <param name="Id">The ID of the manual category that explains how to unlock the page.</param>
/// <param name="PageImage">The name of a picture of the locked page.</param>
[Page("LockPage", "Locked", Icon.Lock)]
public sealed record ToLockPage(int Id = -1, string Title = "", string Content = "", string PageImage = "") : Route;

/// <summary>
/// Explains what a locked page is for, with a link to the part of the manual that explains how to unlock it.
/// </summary>
public sealed class LockPageController : BaseController<LockPageView, ToLockPage>
{
    protected override void OnStart()
    {
        View.Show(Args.Title, Args.Content, Args.PageImage);
        Wire(View.HelpButton, new ToGameManualCategory(Args.Id));
    }
}
