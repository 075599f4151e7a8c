namespace Vantrel.Game;

/// <param name="Id">The section of the manual that tells how to get there.</param>
/// <param name="PageImage">The drawing of what is behind the lock.</param>
[Page("LockPage", "Locked", Icon.Lock)]
public sealed record ToLockPage(int Id = -1, string Title = "", string Content = "", string PageImage = "") : Way;

/// <summary>Tells what a place is for, and leads to what opens it.</summary>
public sealed class LockPageController : BaseController<LockPageView, ToLockPage>
{
    protected override void Start()
    {
        View.Show(Given.Title, Given.Content, Given.PageImage);
        Wire(View.How, new ToGameManualCategory(Given.Id));
    }
}
