namespace Vantrel.Game;

/// <summary>
/// Base class for the page of a cup in which the manager's club plays. Links to the next match, and keeps the page up
/// to date.
/// </summary>
public abstract class CupControllerBase<TView, TRoute> : BaseController<TView, TRoute>
    where TView : View, new()
    where TRoute : Route
{
    CupMatchesView? matchesView;

    protected int OwnTeamId => Game.Manager.ClubId;

    /// <summary>The matches of the manager's club in the cup.</summary>
    protected List<Match> CupMatches
    {
        private get;
        set
        {
            field = value;
            ShowMatches(keepPlace: true);
        }
    } = [];

    /// <summary>Requests everything that the page shows.</summary>
    protected abstract void Refresh();

    protected override void OnStart() => AutoRefresh(Refresh);

    /// <summary>
    /// Makes the panel's button open the line-up until the match begins, and then the match itself. Keeps the score up
    /// to date.
    /// </summary>
    /// <param name="logs">The events to log when the manager presses the button.</param>
    protected void WireMatch(CupMatchPanel panel, Match match, params string[] logs)
    {
        panel.Button.Pressed = () =>
        {
            foreach (string log in logs)
                Game.Events.Log(log);
            Game.Go(match.IsLive ? new ToMatch(match.Id, HasMatchStarted: true) : new ToLineup(match.Id));
        };
        panel.CountdownCompleted = Refresh;
        SubscribeToScores(
            [match],
            _ =>
            {
                panel.ShowScore(match, OwnTeamId);
                CupMatches = [.. CupMatches.Select(other => other.Id == match.Id ? match : other)];
            },
            Refresh
        );
    }

    /// <summary>Lists the cup's matches in a popup, and keeps their scores up to date.</summary>
    protected void OpenMatches()
    {
        matchesView = Show(new CupMatchesView());
        ShowMatches();
    }

    void ShowMatches(bool keepPlace = false)
    {
        if (matchesView is { IsDestroyed: false })
            matchesView.Show(CupMatches, OwnTeamId, keepPlace);
    }
}
