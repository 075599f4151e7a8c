namespace Vantrel.Game;

/// <summary>
/// Base class for the page of a cup in which the manager's club plays. Leads on to the next match, and refreshes the page
/// whenever something of the manager's has changed.
/// </summary>
public abstract class CupControllerBase<TView, TRoute> : BaseController<TView, TRoute> where TView : View, new() where TRoute : Route
{
    CupMatchesView? matchesView;

    protected int OwnTeamId => Game.Manager.ClubId;

    /// <summary>All matches of the cup that concern the manager.</summary>
    protected List<Match> CupMatches
    {
        private get;
        set
        {
            field = value;
            ShowMatches(keepPlace: true);
        }
    } = [];

    /// <summary>Requests all that the page shows.</summary>
    protected abstract void Refresh();

    protected override void OnStart() => AutoRefresh(Refresh);

    /// <summary>
    /// Makes a button lead to the line-up of a match before it begins, and then to the match itself. Keeps its score up to date.
    /// </summary>
    /// <param name="logs">The events to log when the manager presses the button.</param>
    protected void WireMatch(CupMatchPanel place, Match match, params string[] logs)
    {
        place.Button.Pressed = () =>
        {
            foreach (string log in logs) Game.Events.Log(log);
            Game.Go(match.IsLive ? new ToMatch(match.Id, HasMatchStarted: true) : new ToLineup(match.Id));
        };
        place.CountdownCompleted = Refresh;
        SubscribeToScores([match], _ =>
        {
            place.ShowScore(match, OwnTeamId);
            CupMatches = [.. CupMatches.Select(other => other.Id == match.Id ? match : other)];
        }, Refresh);
    }

    /// <summary>Opens the list of the cup's matches, in which the score of a live one is kept up to date.</summary>
    protected void OpenMatches()
    {
        matchesView = Show(new CupMatchesView());
        ShowMatches();
    }

    void ShowMatches(bool keepPlace = false)
    {
        if (matchesView is { IsDestroyed: false }) matchesView.Show(CupMatches, OwnTeamId, keepPlace);
    }
}
