namespace Vantrel.Game;

/// <summary>Leads to the replay of a finished match, from the first ball.</summary>
[Page("ReplayPage", "Match", Icon.Broadcast, Placement = PagePlacement.FullScreen)]
public sealed record ToReplay(int Id) : ToWatch(Id);

/// <summary>
/// Replays a match at the speed that the manager selects. A button skips to the next wicket or boundary.
/// </summary>
public sealed class ReplayController : WatchControllerBase<ToReplay>
{
    static readonly Icon[] speeds = [Icon.Numeric1BoxOutline, Icon.Numeric2BoxOutline, Icon.Numeric3BoxOutline];

    bool isSkipping;

    protected override void OnStart()
    {
        base.OnStart();
        BackRoutes =
        [
            Game.FrameHistory is [ToPlayedMatch result, ..] ? result : new ToPlayedMatch(Args.Id),
            .. PagesBefore,
        ];
        View.Board.Status = "Replay";
        View.ChatButton.Active = false;
        View.ReplayButtons.Active = true;
        View.SpeedButton.Pressed = () =>
        {
            Speed.Factor = Speed.Factor % speeds.Length + 1;
            View.SpeedButton.Icon = speeds[(int)Speed.Factor - 1];
        };
        View.SkipButton.Pressed = () => isSkipping = true;
    }

    /// <summary>Loads all events at once, since the match is over.</summary>
    protected override async Task<bool> JoinMatch()
    {
        if (!await LoadMatch(till: 1))
            return false;
        await LoadNewEvents();
        return true;
    }

    protected override async Task ShowNext(MatchEvent step, int waiting)
    {
        isSkipping &= !step.IsWicketOrBoundary();
        if (isSkipping)
            SkipEvent(step);
        else
            await ShowEvent(step, isPlayed: true);
    }

    protected override void LeaveMatch() => Game.ReturnToFrame();

    protected override Task OpenNextPage()
    {
        ContinueTo(new ToPlayedMatch(Args.Id));
        return Task.CompletedTask;
    }
}
