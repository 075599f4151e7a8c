namespace Vantrel.Game;

[Page("ReclaimLeaguePage", "Your place in the league", Icon.Trophy, Placement = PagePlacement.Popup)]
public sealed record ToReclaimLeague : Route;

public sealed class ReclaimLeagueController : BaseController<ReclaimLeaguePopup, ToReclaimLeague>
{
    protected override void OnStart()
    {
        View.Logo = Game.Manager.ClubLogoUrl;
        View.JoinButton.Pressed = () => Run(Reclaim);
        View.Dismissed = Decline;
        View.NavigatedAway = Close;
    }

    /// <summary>
    /// Closes the popup. If the league's page is open, leaves it too, as it is empty for a manager without a place in a
    /// league.
    /// </summary>
    void Decline()
    {
        Close();
        if (Game.Page?.RootView is LeagueView { Part.HasContents: false })
            Game.Frame?.OnBack();
    }

    async Task Reclaim()
    {
        if (await Request(ApiHelper.ReclaimLeaguePosition(), loading: "Joining the league...") is not { } answer)
            return;
        Game.Dialogs.ShowToast(answer);
        Close();
        Game.Go(new ToLeague());
    }
}
