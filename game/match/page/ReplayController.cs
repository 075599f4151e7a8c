namespace Vantrel.Game;

/// <summary>Leads to the replay of a finished match, from the first ball.</summary>
[Page("ReplayPage", "Match", Icon.Broadcast, Placement = PagePlacement.FullScreen)]
public sealed record ToReplay(int Id) : ToWatch(Id);

/// <summary>
/// Replays a match at the speed that the manager selects. A button skips to the next wicket or boundary.
/// </summary>
public sealed class ReplayController : WatchControllerBase<ToReplay>
{
    /// <summary>The icons of the speeds: normal, double and triple.</summary>
    static readonly Icon[] speedIcons = [Icon.Numeric1BoxOutline, Icon.Numeric2BoxOutline, Icon.Numeric3BoxOutline];

    bool isSkipping;

    protected override void OnStart()
    {
        base.OnStart();
        var result = Game.FrameHistory.FirstOrDefault() as ToPlayedMatch ?? new ToPlayedMatch(Args.Id);
        BackRoutes = [result, .. PagesBefore];
        View.Board.Status = "Replay";
        View.ChatButton.Active = false;
        View.ReplayButtons.Active = true;
        View.SpeedButton.Pressed = SelectNextSpeed;
        View.SkipButton.Pressed = () => isSkipping = true;
    }

    void SelectNextSpeed()
    {
        Speed.Factor = Speed.Factor % speedIcons.Length + 1;
        View.SpeedButton.Icon = speedIcons[(int)Speed.Factor - 1];
    }

    /// <summary>Loads all events at once, since the match is over.</summary>
    protected override async Task<bool> JoinMatch()
    {
        bool isLoaded = await LoadMatch(till: 1);
        if (isLoaded)
            await LoadNewEvents();
        return isLoaded;
    }

    protected override async Task ShowNext(MatchEvent step, int waiting)
    {
        if (step.IsWicketOrBoundary())
            isSkipping = false;
        if (isSkipping)
            ApplyEvent(step);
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
