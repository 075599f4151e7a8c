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

    /// <summary>
    /// The numbers of requests after which the server may choose a computer opponent, and after which the search is
    /// given up.
    /// </summary>
    const int RequestsForPeople = 13;
    const int MaxRequests = 20;

    int requestId;
    bool hasCancelled,
        hasOpponent;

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
        var found = await RequestState(ApiHelper.StartPoolSearch());
        requestId = found?.RequestId ?? 0;
        // the manager cancelled before the server answered
        if (hasCancelled)
            await Withdraw();
        for (int i = 1; found is { Status: PoolSearchState.Pending } && i <= MaxRequests; i++)
        {
            if (hasCancelled)
                return;
            found = await RequestState(
                i <= RequestsForPeople ? ApiHelper.ContinuePoolSearch(requestId) : ApiHelper.EndPoolSearch(requestId)
            );
            if (found is { Status: PoolSearchState.Pending } && i != RequestsForPeople)
                await RealSeconds(RequestInterval);
        }
        if (!hasCancelled)
            await End(found);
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

    async Task End(PoolSearchState? found)
    {
        switch (found?.Status)
        {
            case PoolSearchState.Created:
                await ShowOpponent(found.MatchId);
                break;
            case ResponseStatus.Success when found.StartsImmediately:
                Play(found.MatchId);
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
        PoolSearchState? result = null;
        for (int i = 0; requestId != 0 && i < MaxRequests; i++)
        {
            result = await RequestState(ApiHelper.CancelPoolSearch(requestId));
            if (result is not { Status: PoolSearchState.Pending })
                break;
            await RealSeconds(CancelInterval);
        }
        await End(result);
    }

    ApiRequest<PoolOpponentData> SidesRequest(int matchId) =>
        ApiHelper.GetFiveOverOpponent(matchId, Game.Matches.DecidesEveryBall);

    async Task ShowOpponent(int matchId)
    {
        hasOpponent = true;
        if (await Request(SidesRequest(matchId)) is not { } opponent)
        {
            Close();
            return;
        }
        await View.StopAtOpponent(opponent);
        Game.Audio.PlayOneShot(Sounds.Chime);
        BaseController? lineup = null;
        View.PlayButton.Pressed = () => Play(matchId);
        View.LineupButton.Pressed = () =>
            Run(async () =>
            {
                if (await Request(ApiHelper.GetFiveOverLineup()) is { } six)
                    lineup = Game.OpenPopup(
                        new ToFiveOverLineup(six, IsOfEleven: false)
                        {
                            Saved = () => Run(() => RefreshOwnStars(matchId)),
                        }
                    );
            });
        await RealSeconds(opponent.TimeLeftToSetLineup);
        // if the manager is still choosing the line-up, wait until they have finished
        if (lineup != null)
            await lineup.UntilClosed();
        Play(matchId);
    }

    /// <summary>Updates the stars of the manager's team, which depend on the line-up.</summary>
    async Task RefreshOwnStars(int matchId)
    {
        if (await Request(SidesRequest(matchId), quiet: true) is { } sides)
            View.OwnStars = (sides.OwnTeamBattingStars, sides.OwnTeamBowlingStars);
    }

    void Play(int matchId) => Game.Matches.OpenMatch(matchId, View);
}
