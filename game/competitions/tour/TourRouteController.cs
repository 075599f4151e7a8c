/*
 * Runs the page of one tour country, from choosing a team to opening the match. Refresh requests
 * the country at the start, on resuming and when the every-ball switch changes, and Show then
 * wires the stops and the play button. Play offers a saved match before it creates a new one.
 */
namespace Vantrel.Game;

[Page("WorldTourRoutePage", "World tour", Icon.Earth)]
public sealed record ToWorldTourRoute(int CountryId = 1) : Route;

/// <summary>Shows the teams of a country on the world tour, and starts matches against them.</summary>
public sealed class TourRouteController : BaseController<TourRouteView, ToWorldTourRoute>
{
    /// <summary>
    /// Until new managers have beaten this many teams, the assistant points to the button that starts the match.
    /// </summary>
    const int TeamsPointedAt = 2;

    protected override void OnStart()
    {
        Game.Events.LogForNewManager("WORLD_TOUR_ROUTE_SEEN");
        Wire(View.MapButton, new ToWorldTour());
        View.Opponent.LineupButton.Pressed = () => Run(SetLineup);
        // The switch gets its value before the handler is attached, so this doesn't cause an extra
        // refresh.
        View.Opponent.EveryBall.IsOn = Game.Matches.DecidesEveryBall;
        View.Opponent.EveryBall.Changed += isOn =>
        {
            Game.Matches.DecidesEveryBall = isOn;
            UpdateLineupButton();
            // The setting is part of the country request, so the teams must be loaded again.
            Refresh();
        };
        UpdateLineupButton();
        Refresh();
    }

    /// <summary>
    /// Hides the line-up from a manager who decides every ball, because they choose the players during the match.
    /// </summary>
    void UpdateLineupButton() => View.Opponent.LineupButton.Active = !Game.Matches.DecidesEveryBall;

    protected override void OnResumed() => Refresh();

    void Refresh() => Load(View, ApiHelper.GetWorldTourCountry(Args.CountryId, Game.Matches.DecidesEveryBall), Show);

    void Show(WorldTourRouteData data)
    {
        View.Show(data, Shirts.Of(Game.Manager.ShirtType));
        // TourRoad.Show destroys its old stops and creates new ones, so they need wiring after
        // each answer.
        foreach (var stop in View.Road.Stops)
        {
            WireStop(stop);
            // For example, an unlocked team of rank 2 without stars gets the hint, but one of rank
            // 3 doesn't.
            if (ShowsHints && stop.IsNext && stop.Team.Rank <= TeamsPointedAt)
                Game.Assistant.PointAt(View.Opponent.PlayButton, Direction.Down);
        }
        // The chosen team is read at the press, so a later choice on the road counts.
        View.Opponent.PlayButton.Pressed = () => Play(View.ChosenTeam);
    }

    void WireStop(TourStop stop)
    {
        string eventPrefix = $"{Args.CountryId}_{stop.Team.Rank}";
        if (stop.Team.IsTeamLocked)
            Wire(
                stop,
                () => Game.Dialogs.ShowToast(Refusals.TourTeamIsClosed),
                $"{eventPrefix}_LOCKED_CLICKED",
                onlyNew: true
            );
        else
            Wire(stop, () => View.ShowTeam(stop.Team), $"{eventPrefix}_UNLOCKED_CLICKED", onlyNew: true);
    }

    void Play(WorldTourRouteTeam team)
    {
        Game.Events.LogForNewManager($"{Args.CountryId}_{team.Rank}_PLAY_CLICKED");
        if (Game.Matches.FindSavedMatch() != null)
            Run(Game.Matches.OfferToResume);
        else
            Run(() => CreateMatch(team));
    }

    async Task CreateMatch(WorldTourRouteTeam team)
    {
        // Without an answer no match is opened, and the page stays as it is.
        if (await Request(ApiHelper.CreateWorldTourMatch(team.Id)) is { } match)
            Game.Matches.OpenMatch(match.MatchId, View);
    }

    async Task SetLineup()
    {
        // The page may have been left during the request, and then the popup must not open.
        if (await Request(ApiHelper.GetFiveOverLineup()) is { } lineup && View.IsVisible)
            Game.OpenPopup(new ToFiveOverLineup(lineup, IsOfEleven: false));
    }
}
