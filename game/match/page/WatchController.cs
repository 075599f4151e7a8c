namespace Vantrel.Game;

/// <summary>Base class for ways to a match that the server plays or has played, and that is shown ball by ball.</summary>
public abstract record ToWatch(int Id) : Route;

/// <summary>Base class for pages that show the events of a match one by one, as they come from the server.</summary>
public abstract class WatchController<TRoute> : BaseController<LiveMatchView, TRoute> where TRoute : ToWatch
{
    protected const double BetweenLooks = .2;
    const double BetweenBalls = .4;

    /// <summary>The number of earlier events whose comments are shown to a manager who joins.</summary>
    const int WordsBefore = 40;

    /// <summary>How many times the second innings is requested from a server that doesn't answer. There is a second between two requests.</summary>
    const int Patience = 60;

    readonly Queue<MatchEvent> coming = [];

    /// <summary>The IDs of all events that have been received.</summary>
    readonly HashSet<long> known = [];
    PlayArea ground = null!;
    MatchBook? book;

    protected MatchViewPage Told { get; private set; } = new();

    /// <summary>The match up to the last event that has been shown.</summary>
    protected Match Match => Told.Match;

    protected bool IsOwn => Match.IsOf(Game.Manager.ClubId);

    protected MatchSpeed Speed { get; private set; } = null!;

    protected int Known => known.Count;

    /// <summary>Whether the last event has been received.</summary>
    protected bool HasEnded { get; private set; }

    /// <summary>Whether the server has to be polled for events. Such a server counts positions in time, others count them in events.</summary>
    protected bool IsAsked => Told.BallEventTime > 0;

    /// <summary>
    /// The pages on which the manager was before the match. Its own pages are left out, since they would only lead here again, and so are the results
    /// of earlier matches.
    /// </summary>
    protected IEnumerable<Route> Before => Game.CameThrough.SkipWhile(route => route is ToMatch or IToResult);

    public override bool HasOwnMusic => true;

    public override float Head => View.Board.H + View.Overs.H;

    /// <summary>Joins the match, and makes sure that all further events are received.</summary>
    /// <returns>False if there is no such match.</returns>
    protected abstract Task<bool> Arrive();

    /// <summary>Requests the parts of a match that some servers send separately.</summary>
    protected virtual Task Complete(Match told) => Task.CompletedTask;

    /// <param name="waiting">The number of balls that have been received after this event.</param>
    protected abstract Task ShowNext(MatchEvent step, int waiting);

    /// <summary>Called when the manager leaves the match, or when it can't be shown any more.</summary>
    protected abstract void Leave();

    /// <summary>Called when the manager has seen the match to its end.</summary>
    protected abstract Task LeadOn();

    protected override void Start()
    {
        (ground, Speed) = (new(View.Ground, Game), new(View.Screen!.Time));
        View.Left = View.ExitButton.Pressed = Leave;
        View.MuteButton.SwitchesSound(Game, () => Game.Events.LogNewUser("MUTE_SOUND_CLICKED"));
        View.ScoreCards.Pressed = () =>
        {
            MatchLog.Pressed(Game, "SCORECARD");
            book = Show(new MatchBook(Match, Match.SecondInnings.Started ? MatchBookPart.SecondInnings : MatchBookPart.FirstInnings, Told)
            {
                CommentarySeen = () => MatchLog.Pressed(Game, "COMMENTARY"),
                GraphSeen = graph => MatchLog.Pressed(Game, graph),
            });
        };
        View.ShareButton.Pressed = () =>
        {
            MatchLog.Pressed(Game, "SHARE");
            Game.Images.ShareScreenshot("Live Match", Commentary.ToShare(Match));
        };
        View.Cards.Explain(() => Told, popup => Show(popup), leads: true);
        Game.Audio.RunMatchSound();
        Run(Watch);
    }

    protected override void Ended()
    {
        Speed.ResetTimeScale();
        Game.Audio.Sound.Ambience.Stop();
    }

    protected void GoOn(Route next)
    {
        WaysBack = [.. Before];
        Game.LeadOn(next);
    }

    async Task Watch()
    {
        if (!await Arrive())
        {
            Leave();
            return;
        }
        Game.Events.LogNewUser("LIVE_MATCH_VISITED");
        while (coming.Count > 0 || !HasEnded)
            if (!coming.TryDequeue(out var step)) await RealSeconds(BetweenLooks);
            else if (step is { EventType: EventKind.InningsStart, Inning: 2 } && Match.SecondInnings.BattingScoreCard.Count == 0) await JoinAgain();
            else await ShowNext(step, waiting: coming.Count(one => one.IsDelivery()));
        Game.LeaveHints();
        // a manager who is reading the scorecards, or writing in a chat, isn't interrupted
        await Game.Screen!.Time.Until(() => !Game.IsOccupied, BetweenLooks);
        Match.Conclude();
        await View.Celebrate(Moment.OfResult(Match, Game.Manager.ClubId));
        await LeadOn();
    }

    /// <summary>Loads the match as it is now or, if <paramref name="till"/> isn't 0, as it was after that many events.</summary>
    protected async Task<bool> Join(int till = 0, bool quiet = false)
    {
        if (await Request(ApiHelper.MatchView(Args.Id, till), quiet: quiet) is not { Match.HasMatchStarted: true } told) return false;
        int position = told.Match.LoadedTillTimestamp;
        if (told.Match.Status != MatchStatus.Ended)
        {
            if (await Request(ApiHelper.GetMatchEvents(Args.Id, 0, position), quiet: quiet) is not { Events: var events }) return false;
            told.Match.Events = events;
        }
        await Complete(told.Match);
        Told = told;
        coming.Clear();
        known.Clear();
        known.UnionWith(Match.Events.Select(step => step.Id));
        HasEnded = Match.Status == MatchStatus.Ended;
        View.Board.Own = IsOwn ? Game.Manager.ClubId : 0;
        ground.Favourites = IsOwn ? Game.Manager.ClubId : Match.HomeTeamId;
        if (!HasEnded) foreach (var step in Match.Events.TakeLast(WordsBefore)) Say(step);
        ground.SetUpInnings(Match);
        ground.FollowMatch(Match);
        ShowStanding();
        return true;
    }

    /// <summary>Loads the match anew for the second innings, whose scorecards come from the server. Tries again if the server doesn't answer.</summary>
    async Task JoinAgain()
    {
        int till = Match.Events.Count + 1;
        for (int tries = 0; !await Join(till, quiet: true); tries++)
        {
            if (tries == Patience)
            {
                Leave();
                return;
            }
            await RealSeconds(1);
        }
        await CatchUp();
        if (Match.SecondInnings.Started) await View.Tell(MatchBanner.OfTarget(Match));
    }

    /// <summary>Requests the events since the last ones, and tries again until there is an answer: nothing else would tell the end of the match.</summary>
    protected async Task CatchUp()
    {
        while (!HasEnded)
        {
            int from = Match.LoadedTillTimestamp;
            if (await Request(ApiHelper.GetMatchEvents(Args.Id, from, 0), quiet: true) is { } told)
            {
                Take(from, told.Events, told.LoadedTillTimestamp, told.HasMatchEnded);
                return;
            }
            await RealSeconds(1);
        }
    }

    /// <summary>Adds events to those that are to be shown, except for those that have been received before.</summary>
    /// <param name="till">The position from which to request the next events.</param>
    protected virtual void Take(int from, List<MatchEvent> events, int till, bool ends)
    {
        // the match may have been loaded anew meanwhile; if the server is polled, the next request brings the rest
        if (HasEnded || from > Match.LoadedTillTimestamp || IsAsked && from < Match.LoadedTillTimestamp) return;
        foreach (var step in events.Where(step => known.Add(step.Id)))
        {
            // some servers don't say where a ball went
            step.FieldSegment = Math.Max(1, step.FieldSegment);
            coming.Enqueue(step);
        }
        (Match.LoadedTillTimestamp, HasEnded) = (Math.Max(Match.LoadedTillTimestamp, till), ends);
    }

    /// <param name="isPlayed">Whether a ball is animated on the ground before its outcome is shown.</param>
    protected async Task Show(MatchEvent step, bool isPlayed)
    {
        if (isPlayed && step.IsDelivery())
        {
            await ground.Play(step, Tell);
            await Seconds(BetweenBalls);
        }
        else Tell();
        ground.FollowMatch(Match);
        await View.CelebrateFeat(Match, step);

        void Tell()
        {
            Enter(step);
            if (step.IsGreat()) View.Celebrate(Moment.OfBall(Match, step));
            else if (step.EventType == EventKind.OverEnd && Match.GetCurrentInnings().OverData.Count > 0) View.Tell(MatchBanner.OfOver(Match));
        }
    }

    /// <summary>Enters an event on the scorecards without an animation or a celebration.</summary>
    protected void Pass(MatchEvent step)
    {
        Enter(step);
        ground.FollowMatch(Match);
    }

    void Enter(MatchEvent step)
    {
        Match.Events.Add(step);
        Match.Enter(step);
        ShowStanding();
        Say(step);
    }

    void ShowStanding()
    {
        View.Show(Told);
        book?.Follow(Told);
    }

    void Say(MatchEvent step) => View.Feed.Say(step, Commentary.Of(Match, step));
}
