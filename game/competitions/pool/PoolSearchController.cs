namespace Vantrel.Game;

/// <param name="Batting">How strong the own side is, and <paramref name="Bowling"/> likewise.</param>
[Page("F5PoolSearchPopup", "Opponent", Icon.Magnify, Place = PagePlace.Above)]
public sealed record ToPoolSearch(int Batting, int Bowling) : Way;

/// <summary>Looks for an opponent in the pool, and begins the match against him.</summary>
public sealed class PoolSearchController : BaseController<OpponentSearch, ToPoolSearch>
{
    /// <summary>Seconds between two questions, and how often it is asked before any opponent will do.</summary>
    const double Pause = 5;
    const double BetweenWithdrawals = .5;
    const int Questions = 13, MostQuestions = 20;

    int requestId;
    bool hasCancelled, hasOpponent;

    protected override void Start()
    {
        var manager = Game.Manager;
        View.Show(manager, Given.Batting, Given.Bowling, Game.Dice.Pick(GameTips.For(manager)));
        // when eleven play, the match itself asks who
        View.LineupButton.Active = !Game.Matches.DecidesEveryBall;
        View.Ticked += () => Game.Audio.PlayOneShot(Sounds.WheelTick);
        View.CancelButton.Pressed = Cancel;
        View.Dismissed = () =>
        {
            // whoever has an opponent finds his match on the page
            if (hasOpponent) Close();
            else Cancel();
        };
        Run(Search);
    }

    async Task Search()
    {
        var found = await Ask(ApiHelper.CreateF5PoolMatch());
        requestId = found?.F5PoolRequestId ?? 0;
        // he has changed his mind before the server knew him
        if (hasCancelled) await Withdraw();
        for (int i = 1; found is { Status: F5CreateMatchData.Pending } && i <= MostQuestions; i++)
        {
            if (hasCancelled) return;
            found = await Ask(i <= Questions ? ApiHelper.F5PoolMatchStatus(requestId) : ApiHelper.F5PoolBotMatch(requestId));
            if (found is { Status: F5CreateMatchData.Pending } && i != Questions) await RealSeconds(Pause);
        }
        if (!hasCancelled) await End(found);
    }

    /// <summary>Null: the manager has been told why there is no answer.</summary>
    async Task<F5CreateMatchData?> Ask(Address<F5CreateMatchData> address)
    {
        F5CreateMatchData? state = null;
        var answer = await Request(address, refused: other =>
        {
            if (other.Status is F5CreateMatchData.Pending or F5CreateMatchData.Created or F5CreateMatchData.Cancelled) state = (F5CreateMatchData)other;
            else Game.Dialogs.ShowToast(other);
        });
        return state ?? answer;
    }

    async Task End(F5CreateMatchData? found)
    {
        switch (found?.Status)
        {
            case F5CreateMatchData.Created: await Meet(found.MatchId); break;
            case AnswerStatus.Success when found.GoToCaptainModeF5Simulation: Play(found.MatchId); break;
            case F5CreateMatchData.Cancelled:
                Game.Dialogs.ShowToast("Match has been cancelled, try again");
                Close();
                break;
            default: Close(); break;
        }
    }

    void Cancel()
    {
        if (hasCancelled) return;
        hasCancelled = true;
        View.CancelButton.Enabled = false;
        if (requestId != 0) Run(Withdraw);
    }

    /// <summary>An opponent may have been found in the meantime. As long as the server hasn't made up its mind, it is asked again.</summary>
    async Task Withdraw()
    {
        F5CreateMatchData? left = null;
        for (int i = 0; requestId != 0 && i < MostQuestions; i++)
        {
            left = await Ask(ApiHelper.CancelF5PoolMatch(requestId));
            if (left is not { Status: F5CreateMatchData.Pending }) break;
            await RealSeconds(BetweenWithdrawals);
        }
        await End(left);
    }

    Address<OpponentTeamData> Sides(int matchId) => ApiHelper.OpponentTeam(matchId, Game.Matches.DecidesEveryBall);

    async Task Meet(int matchId)
    {
        hasOpponent = true;
        if (await Request(Sides(matchId)) is not { } opponent)
        {
            Close();
            return;
        }
        await View.Find(opponent);
        Game.Audio.PlayOneShot(Sounds.Chime);
        BaseController? lineup = null;
        View.PlayButton.Pressed = () => Play(matchId);
        View.LineupButton.Pressed = () => Run(async () =>
        {
            if (await Request(ApiHelper.F5SetOrder()) is { } six)
                lineup = Game.Open(new ToF5Lineup(six, IsOfEleven: false) { Saved = () => Run(() => Weigh(matchId)) });
        });
        await RealSeconds(opponent.TimeLeftToSetOrder);
        // who is still choosing his six isn't cut off
        if (lineup != null) await lineup.Left();
        Play(matchId);
    }

    /// <summary>Other players are as strong as they are.</summary>
    async Task Weigh(int matchId)
    {
        if (await Request(Sides(matchId), quiet: true) is { } now) View.OwnStars = (now.OwnTeamBattingStars, now.OwnTeamBowlingStars);
    }

    void Play(int matchId) => Game.Matches.Enter(matchId, View);
}
