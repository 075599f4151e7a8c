namespace Vantrel.Game;

/// <summary>Leads to a match that is over, to be replayed from the first ball.</summary>
[Page("ReplayPage", "Match", Icon.Broadcast, Place = PagePlace.Whole)]
public sealed record ToReplay(int Id) : ToWatch(Id);

/// <summary>Replays a match at the speed that the manager selects. A button skips to the next wicket or boundary.</summary>
public sealed class ReplayController : WatchController<ToReplay>
{
    static readonly Icon[] speeds = [Icon.Numeric1BoxOutline, Icon.Numeric2BoxOutline, Icon.Numeric3BoxOutline];

    bool skips;

    protected override void Start()
    {
        base.Start();
        WaysBack = [Game.CameThrough is [ToPlayedMatch result, ..] ? result : new ToPlayedMatch(Args.Id), .. Before];
        (View.Board.Sign, View.ChatButton.Active, View.Again.Active) = ("Replay", false, true);
        View.SpeedButton.Pressed = () =>
        {
            Speed.Factor = Speed.Factor % speeds.Length + 1;
            View.SpeedButton.Icon = speeds[(int)Speed.Factor - 1];
        };
        View.SkipButton.Pressed = () => skips = true;
    }

    /// <summary>Loads all events at once, since the match is over.</summary>
    protected override async Task<bool> Arrive()
    {
        if (!await Join(till: 1)) return false;
        await CatchUp();
        return true;
    }

    protected override async Task ShowNext(MatchEvent step, int waiting)
    {
        skips &= !step.IsGreat();
        if (skips) Pass(step);
        else await Show(step, isPlayed: true);
    }

    protected override void Leave() => Game.GoBackToPages();

    protected override Task LeadOn()
    {
        GoOn(new ToPlayedMatch(Args.Id));
        return Task.CompletedTask;
    }
}
