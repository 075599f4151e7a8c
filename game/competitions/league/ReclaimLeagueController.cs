namespace Vantrel.Game;

[Page("ReclaimLeaguePage", "Your place in the league", Icon.Trophy, Place = PagePlace.Above)]
public sealed record ToReclaimLeague : Route;

public sealed class ReclaimLeagueController : BaseController<ReclaimLeaguePopup, ToReclaimLeague>
{
    protected override void Start()
    {
        View.Logo = Game.Manager.ClubLogoUrl;
        View.JoinButton.Pressed = () => Run(Reclaim);
        (View.Dismissed, View.LedAway) = (Decline, Close);
    }

    /// <summary>Closes the popup. If the league's page is open, leaves it too, as it is empty for a manager without a place in a league.</summary>
    void Decline()
    {
        Close();
        if (Game.Page?.Page is LeagueView { Part.HasContents: false }) Game.Frame?.GoBack();
    }

    async Task Reclaim()
    {
        if (await Request(ApiHelper.ReclaimLeaguePosition(), loading: "Joining League...") is not { } answer) return;
        Game.Dialogs.ShowToast(answer);
        Close();
        Game.Go(new ToLeague());
    }
}
