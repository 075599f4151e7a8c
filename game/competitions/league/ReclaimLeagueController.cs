namespace Vantrel.Game;

[Page("ReclaimLeaguePage", "Your place in the league", Icon.Trophy, Place = PagePlace.Above)]
public sealed record ToReclaimLeague : Way;

public sealed class ReclaimLeagueController : BaseController<ReclaimLeaguePopup, ToReclaimLeague>
{
    protected override void Start()
    {
        View.Logo = Game.Manager.ClubLogoUrl;
        View.JoinButton.Pressed = () => Run(Reclaim);
    }

    async Task Reclaim()
    {
        Game.Dialogs.ShowLoadingDialog("Joining League...");
        var answer = await Request(ApiHelper.ReclaimLeaguePosition());
        Game.Dialogs.HideLoadingDialog();
        if (answer == null) return;
        Game.Dialogs.ShowToast(answer.GetErrorMessage());
        Close();
        Game.Go(new ToLeague());
    }
}
