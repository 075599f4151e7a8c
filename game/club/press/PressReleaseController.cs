/*
 * Loads one press release by the ID in the route, shows it, and lets the manager report it after
 * confirming.
 */
namespace Vantrel.Game;

/// <summary>A club's press release, which every manager can read.</summary>
[Page(PageNames.PressRelease, "In the papers", Icon.Newspaper, Placement = PagePlacement.Popup)]
public sealed record ToPressRelease(int Id) : Route;

public sealed class PressReleaseController : BaseController<PressReleaseView, ToPressRelease>
{
    protected override void OnStart()
    {
        Wire(View.ReportButton, () => Run(Report));
        // The release counts as the manager's own if its club's ID equals his, and the view is
        // told so. The answer must contain a release, since it's passed on without a null check.
        Load(View, ApiHelper.GetPressRelease(Args.Id), data =>
            View.Show(data.PressRelease!, data.Team.Name, isOwn: data.Team.Id == Game.Manager.ClubId)
        );
    }

    async Task Report()
    {
        bool isConfirmed = await Game.Dialogs.Confirm("Report this?", "If enough managers report it, it's hidden.");
        if (!isConfirmed)
            return;
        // The toast shows the server's own answer, and nothing is shown here if there is none.
        if (await Request(ApiHelper.ReportPressRelease(Args.Id)) is { } answer)
            Game.Dialogs.ShowToast(answer);
    }
}
