namespace Vantrel.Game;

[Page("MatchTrackerPage", "Live matches", Icon.Broadcast, Placement = PagePlacement.Popup)]
public sealed record ToMatchTrackers : Route;

/// <summary>Shows the matches of the league side by side, with live scores.</summary>
public sealed class MatchTrackerController : BaseController<MatchTrackerView, ToMatchTrackers>
{
    protected override void OnStart()
    {
        View.Matches.MatchChosen += match => Game.Go(new ToMatch(match.Id, match.IsLive));
        // all matches of a league begin at the same time, so refresh when the manager's own match begins
        Subscribe(Rooms.OfManager(Game.Manager.UserId), Refresh);
    }

    void Refresh() => Load(View, ApiHelper.GetMatchTracker(), page =>
        {
            ShowMatches(page.Matches);
            SubscribeToScores(page.Matches, _ => ShowMatches(page.Matches), Refresh);
        });

    void ShowMatches(List<Match> matches)
    {
        if (Game.Page is ILiveMatch watchedMatch)
            matches.ForEach(watchedMatch.HideUnseenEvents);
        View.Show(matches, Game.Manager.ClubId);
    }
}
