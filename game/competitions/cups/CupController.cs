namespace Vantrel.Game;

/// <summary>A page of a cup in which the manager's club plays: his next match leads on from it, and whatever has happened since is seen.</summary>
public abstract class CupController<TView, TWay> : BaseController<TView, TWay> where TView : View, new() where TWay : Way
{
    CupMatchesView? matchesView;

    protected int OwnTeam => Game.Manager.ClubId;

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

    /// <summary>Asks for all that the page shows.</summary>
    protected abstract void Look();

    protected override void Start() => FollowOwn(Look);

    /// <summary>Before it begins a match leads to its line-up; then it can be watched, and the page goes on with it.</summary>
    /// <param name="logs">What is logged when he follows.</param>
    protected void Lead(CupMatch place, Match match, params string[] logs)
    {
        place.Button.Pressed = () =>
        {
            foreach (string log in logs) Game.Events.Log(log);
            Game.Go(match.IsLive ? new ToMatch(match.Id, HasMatchStarted: true) : new ToSetOrder(match.Id));
        };
        place.TimeHasCome = Look;
        FollowScores([match], _ =>
        {
            place.ShowScore(match, OwnTeam);
            CupMatches = [.. CupMatches.Select(other => other.Id == match.Id ? match : other)];
        }, Look);
    }

    /// <summary>Those that are on go on while he looks at them.</summary>
    protected void OpenMatches()
    {
        matchesView = Show(new CupMatchesView());
        ShowMatches();
    }

    void ShowMatches(bool keepPlace = false)
    {
        if (matchesView is { Destroyed: false }) matchesView.Show(CupMatches, OwnTeam, keepPlace);
    }
}
