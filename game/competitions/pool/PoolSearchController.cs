namespace Vantrel.Game;

/// <param name="Batting">The batting stars of the manager's team.</param>
/// <param name="Bowling">The bowling stars of the manager's team.</param>
[Page("F5PoolSearchPopup", "Opponent", Icon.Magnify, Placement = PagePlacement.Popup)]
public sealed record ToPoolSearch(int Batting, int Bowling) : Route;

/// <summary>Searches the pool for an opponent, and starts the match against them.</summary>
public sealed class PoolSearchController : BaseController<OpponentSearchView, ToPoolSearch>
{
    /// <summary>The number of seconds between two requests for the state of the search.</summary>
    const double RequestInterval = 5;
    const double CancelInterval = .5;

    /// <summary>The number of requests after which the server may choose a computer opponent.</summary>
    const int RequestsForPeople = 13;

    /// <summary>The number of requests after which the search is given up.</summary>
    const int MaxRequests = 20;

    /// <summary>The ID of the search on the server. 0 until the server has started it.</summary>
    int requestId;
    bool hasCancelled;
    bool hasOpponent;

    /// <summary>The popup in which the manager sets the line-up. Null if they haven't opened it.</summary>
    BaseController? lineupPopup;

    protected override void OnStart()
    {
        var manager = Game.Manager;
        View.Show(manager, Args.Batting, Args.Bowling, Game.Dice.Pick(GameTips.For(manager)));
        // a manager who decides every ball sets no line-up, but chooses the players during the match
        View.LineupButton.Active = !Game.Matches.DecidesEveryBall;
        View.Ticked += () => Game.Audio.PlayOneShot(Sounds.WheelTick);
        View.CancelButton.Pressed = Cancel;
        View.Dismissed = () =>
        {
            // once an opponent has been found, closing the popup doesn't cancel the match, which can be resumed on the
            // page below
            if (hasOpponent)
                Close();
            else
                Cancel();
        };
        Run(Search);
    }

    async Task Search()
    {
        var search = await RequestState(ApiHelper.StartPoolSearch());
        requestId = search?.RequestId ?? 0;
        // the manager cancelled before the server answered, when there was no request to withdraw yet
        if (hasCancelled)
        {
            await Withdraw();
            return;
        }
        for (int i = 1; i <= MaxRequests && search?.Status == PoolSearchState.Pending; i++)
        {
            var request =
                i <= RequestsForPeople ? ApiHelper.ContinuePoolSearch(requestId) : ApiHelper.EndPoolSearch(requestId);
            search = await RequestState(request);
            // there is no need to wait before the first request for a computer opponent
            if (search?.Status == PoolSearchState.Pending && i != RequestsForPeople)
                await RealSeconds(RequestInterval);
            // Cancel is already withdrawing the request
            if (hasCancelled)
                return;
        }
        await Finish(search);
    }

    /// <summary>
    /// Returns the state of the search. Null if the request has failed, in which case the manager has already been
    /// told.
    /// </summary>
    async Task<PoolSearchState?> RequestState(ApiRequest<PoolSearchState> request)
    {
        PoolSearchState? state = null;
        var answer = await Request(request, refused: other =>
        {
            if (other.Status is PoolSearchState.Pending or PoolSearchState.Created or PoolSearchState.Cancelled)
                state = (PoolSearchState)other;
            else
                Game.Dialogs.ShowToast(other);
        });
        return state ?? answer;
    }

    /// <summary>Starts the match if the search has been successful. Otherwise, closes the popup.</summary>
    async Task Finish(PoolSearchState? search)
    {
        switch (search?.Status)
        {
            case PoolSearchState.Created:
                await ShowOpponent(search.MatchId);
                break;
            case ResponseStatus.Success when search.StartsImmediately:
                Play(search.MatchId);
                break;
            case PoolSearchState.Cancelled:
                Game.Dialogs.ShowToast("The match has been cancelled. Try again!");
                Close();
                break;
            default:
                Close();
                break;
        }
    }

    void Cancel()
    {
        if (hasCancelled)
            return;
        hasCancelled = true;
        View.CancelButton.Enabled = false;
        if (requestId != 0)
            Run(Withdraw);
    }

    /// <summary>
    /// Cancels the search. While the server is still choosing an opponent, the request is repeated, until the search
    /// has either been cancelled or succeeded.
    /// </summary>
    async Task Withdraw()
    {
        if (requestId == 0)
        {
            Close();
            return;
        }
        PoolSearchState? search = null;
        for (int i = 0; i < MaxRequests; i++)
        {
            search = await RequestState(ApiHelper.CancelPoolSearch(requestId));
            if (search?.Status != PoolSearchState.Pending)
                break;
            await RealSeconds(CancelInterval);
        }
        await Finish(search);
    }

    async Task ShowOpponent(int matchId)
    {
        hasOpponent = true;
        if (await Request(CreateOpponentRequest(matchId)) is not { } opponent)
        {
            Close();
            return;
        }
        await View.StopAtOpponent(opponent);
        Game.Audio.PlayOneShot(Sounds.Chime);
        View.PlayButton.Pressed = () => Play(matchId);
        View.LineupButton.Pressed = () => Run(() => OpenLineup(matchId));
        await RealSeconds(opponent.TimeLeftToSetLineup);
        // if the manager is still choosing the line-up, wait until they have finished
        if (lineupPopup != null)
            await lineupPopup.UntilClosed();
        Play(matchId);
    }

    ApiRequest<PoolOpponentData> CreateOpponentRequest(int matchId) =>
        ApiHelper.GetFiveOverOpponent(matchId, Game.Matches.DecidesEveryBall);

    async Task OpenLineup(int matchId)
    {
        if (await Request(ApiHelper.GetFiveOverLineup()) is not { } lineup)
            return;
        lineupPopup = Game.OpenPopup(
            new ToFiveOverLineup(lineup, IsOfEleven: false) { Saved = () => Run(() => RefreshOwnStars(matchId)) }
        );
    }

    /// <summary>Updates the stars of the manager's team, which depend on the line-up.</summary>
    async Task RefreshOwnStars(int matchId)
    {
        if (await Request(CreateOpponentRequest(matchId), quiet: true) is { } sides)
            View.OwnStars = (sides.OwnTeamBattingStars, sides.OwnTeamBowlingStars);
    }

    void Play(int matchId) => Game.Matches.OpenMatch(matchId, View);
}
