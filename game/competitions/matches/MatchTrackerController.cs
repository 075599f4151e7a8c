namespace Vantrel.Game;

[Page("MatchTrackerPage", "Matches on now", Icon.Broadcast, Place = PagePlace.Above)]
public sealed record ToMatchTrackers : Way;

/// <summary>The matches of the league side by side. They go on while they are looked at.</summary>
public sealed class MatchTrackerController : BaseController<MatchTrackerView, ToMatchTrackers>
{
    protected override void Start()
    {
        View.Matches.Chosen += match => Game.Go(new ToMatch(match.Id, match.IsLive));
        // the matches of a league begin together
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
