namespace Vantrel.Game;

[Page("MatchTrackerPage", "Matches on now", Icon.Broadcast, Place = PagePlace.Above)]
public sealed record ToMatchTrackers : Route;

/// <summary>Shows the matches of the league side by side, with live scores.</summary>
public sealed class MatchTrackerController : BaseController<MatchTrackerView, ToMatchTrackers>
{
    protected override void Start()
    {
        View.Matches.Chosen += match => Game.Go(new ToMatch(match.Id, match.IsLive));
        // all matches of a league begin together with the manager's own
        Follow(Rooms.OfManager(Game.Manager.UserId), Look);
    }

    void Look() => Load(View, ApiHelper.GetMatchTrackerPageUrl(), page =>
    {
        Show();
        FollowScores(page.Matches, _ => Show(), Look);

        void Show()
        {
            page.Matches.ForEach(match => (Game.Page as ILiveMatch)?.HoldBack(match));
            View.Show(page.Matches, Game.Manager.ClubId);
        }
    });
}
