namespace Vantrel.Game;

/// <summary>
/// Base class for routes to a match that the server plays or has played, and that is shown ball by ball.
/// </summary>
public abstract record ToWatch(int Id) : Route;

/// <summary>Base class for pages that show the events of a match one by one, as they come from the server.</summary>
public abstract class WatchControllerBase<TRoute> : BaseController<LiveMatchView, TRoute>
    where TRoute : ToWatch
{
    protected const double CheckInterval = .2;
    const double BallPauseSeconds = .4;

    /// <summary>
    /// The number of earlier events whose comments are shown to a manager who joins during the match.
    /// </summary>
    const int EarlierCommentCount = 40;

    /// <summary>
    /// How many times the second innings is requested again before the page gives up. There is a second between
    /// attempts.
    /// </summary>
    const int MaxRetries = 60;

    readonly Queue<MatchEvent> waitingEvents = [];

    readonly HashSet<long> receivedIds = [];
    GroundAnimator animator = null!;
    MatchBook? book;

    protected MatchViewPage MatchData { get; private set; } = new();

    /// <summary>The match up to the last event that has been shown.</summary>
    protected Match Match => MatchData.Match;

    protected bool IsOwn => Match.Involves(Game.Manager.ClubId);

    protected MatchSpeed Speed { get; private set; } = null!;

    protected int ReceivedCount => receivedIds.Count;

    /// <summary>Whether the last event has been received.</summary>
    protected bool HasEnded { get; private set; }

    /// <summary>
    /// Whether the server has to be polled for events. If so, a position in the match is a time; otherwise, it is a
    /// number of events.
    /// </summary>
    protected bool IsPolled => MatchData.PollInterval > 0;

    /// <summary>
    /// The pages that the manager had open before the match. Pages of this match are left out, since they would only
    /// lead back here, and so are the results of earlier matches.
    /// </summary>
    protected IEnumerable<Route> PagesBefore =>
        Game.FrameHistory.SkipWhile(route => route is ToMatch or IMatchResultRoute);

    public override bool HasOwnMusic => true;

    public override float HeaderHeight => View.Board.H + View.Overs.H;

    /// <summary>Joins the match, and makes sure that all further events are received.</summary>
    /// <returns>False if there is no such match.</returns>
    protected abstract Task<bool> JoinMatch();

    /// <summary>Requests the parts of a match that some servers send separately.</summary>
    protected virtual Task LoadMissingParts(Match match) => Task.CompletedTask;

    /// <param name="waiting">The number of balls after this event that have been received but not yet shown.</param>
    protected abstract Task ShowNext(MatchEvent step, int waiting);

    /// <summary>Called when the manager leaves the match, or when it can't be shown any more.</summary>
    protected abstract void LeaveMatch();

    /// <summary>Called when the manager has watched the match to the end.</summary>
    protected abstract Task OpenNextPage();

    protected override void OnStart()
    {
        animator = new(View.Ground, Game);
        Speed = new(View.Screen!.Time);
        View.EscapePressed = LeaveMatch;
        View.ExitButton.Pressed = LeaveMatch;
        View.MuteButton.WireSoundSwitch(Game, () => Game.Events.LogForNewManager("MUTE_SOUND_CLICKED"));
        View.ScoreCards.Pressed = OpenScorecards;
        View.ShareButton.Pressed = () =>
        {
            MatchLog.LogButton(Game, "SHARE");
            Game.Images.ShareScreenshot("Live match", Commentary.ToShare(Match));
        };
        View.Cards.EnableDetails(() => MatchData, popup => Show(popup), hasPageButton: true);
        Game.Audio.PlayMatchSounds();
        Run(WatchMatch);
    }

    void OpenScorecards()
    {
        MatchLog.LogButton(Game, "SCORECARD");
        var tab = Match.SecondInnings.HasStarted ? MatchBookTab.SecondInnings : MatchBookTab.FirstInnings;
        book = Show(
            new MatchBook(Match, tab, MatchData)
            {
                CommentaryOpened = () => MatchLog.LogButton(Game, "COMMENTARY"),
                GraphOpened = graph => MatchLog.LogButton(Game, graph),
            }
        );
    }

    protected override void OnClosed()
    {
        Speed.ResetTimeScale();
        Game.Audio.Sound.Ambience.Stop();
    }

    protected void ContinueTo(Route next)
    {
        BackRoutes = [.. PagesBefore];
        Game.GoAutomatically(next);
    }

    async Task WatchMatch()
    {
        bool hasJoined = await JoinMatch();
        if (!hasJoined)
        {
            LeaveMatch();
            return;
        }
        Game.Events.LogForNewManager("LIVE_MATCH_VISITED");
        while (waitingEvents.Count > 0 || !HasEnded)
        {
            if (waitingEvents.Count > 0)
                await ShowWaitingEvent(waitingEvents.Dequeue());
            else
                await RealSeconds(CheckInterval);
        }
        Game.CloseHints();
        // don't interrupt a manager who is reading the scorecards or writing in a chat
        await Game.Screen!.Time.Until(() => !Game.IsOccupied, CheckInterval);
        Match.DecideWinner();
        await View.Celebrate(MatchHighlight.OfResult(Match, Game.Manager.ClubId));
        await OpenNextPage();
    }

    async Task ShowWaitingEvent(MatchEvent step)
    {
        bool startsSecondInnings = step is { EventType: EventKind.InningsStart, InningsNumber: 2 };
        if (startsSecondInnings && Match.SecondInnings.BattingScoreCard.Count == 0)
            await ReloadMatch();
        else
            await ShowNext(step, waiting: waitingEvents.Count(other => other.IsDelivery()));
    }

    /// <summary>
    /// Loads the match as it is now or, if <paramref name="till"/> isn't 0, as it was after that many events.
    /// </summary>
    protected async Task<bool> LoadMatch(int till = 0, bool quiet = false)
    {
        var page = await RequestMatch(till, quiet);
        if (page == null)
            return false;
        await LoadMissingParts(page.Match);
        MatchData = page;
        waitingEvents.Clear();
        receivedIds.Clear();
        receivedIds.UnionWith(Match.Events.Select(step => step.Id));
        HasEnded = Match.Status == MatchStatus.Ended;
        ShowLoadedMatch();
        return true;
    }

    /// <summary>Requests a match and its events so far. Null if it can't be loaded, or hasn't started yet.</summary>
    /// <param name="till">How many events of the match to show, or 0 for its current state.</param>
    async Task<MatchViewPage?> RequestMatch(int till, bool quiet)
    {
        var page = await Request(ApiHelper.GetMatch(Args.Id, till), quiet: quiet);
        if (page is not { Match.HasMatchStarted: true })
            return null;
        var match = page.Match;
        if (match.Status == MatchStatus.Ended)
            return page;
        // a live match arrives without its events: request those that its score already includes
        var response = await Request(ApiHelper.GetMatchEvents(Args.Id, 0, match.LoadedEventCount), quiet: quiet);
        if (response == null)
            return null;
        match.Events = response.Events;
        return page;
    }

    void ShowLoadedMatch()
    {
        View.Board.OwnTeamId = IsOwn ? Game.Manager.ClubId : 0;
        animator.FavouriteTeamId = IsOwn ? Game.Manager.ClubId : Match.HomeTeamId;
        if (!HasEnded)
            foreach (var step in Match.Events.TakeLast(EarlierCommentCount))
                ShowComment(step);
        animator.SetUpInnings(Match);
        // the field that the commentary describes: outside the powerplay, five men guard the rope
        animator.SetField(Aggression.Defensive);
        animator.UpdatePeople(Match);
        // only at the start of an innings do the batsmen still have to walk in
        if (Match.GetCurrentInnings().TotalBalls > 0)
            animator.FinishMovements();
        ShowMatchState();
    }

    /// <summary>
    /// Reloads the match before the second innings, to get the scorecards from the server. Tries again if there is no
    /// response.
    /// </summary>
    async Task ReloadMatch()
    {
        int till = Match.Events.Count + 1;
        bool isLoaded = await LoadMatch(till, quiet: true);
        for (int i = 0; i < MaxRetries && !isLoaded; i++)
        {
            await RealSeconds(1);
            isLoaded = await LoadMatch(till, quiet: true);
        }
        if (!isLoaded)
        {
            LeaveMatch();
            return;
        }
        await LoadNewEvents();
        if (Match.SecondInnings.HasStarted)
            await View.ShowBanner(MatchBanner.OfTarget(Match));
    }

    /// <summary>
    /// Requests new events, and tries again until there is an answer: otherwise, the page might never learn that the
    /// match has ended.
    /// </summary>
    protected async Task LoadNewEvents()
    {
        while (!HasEnded)
        {
            int from = Match.LoadedEventCount;
            var response = await Request(ApiHelper.GetMatchEvents(Args.Id, from, 0), quiet: true);
            if (response != null)
            {
                EnqueueEvents(from, response.Events, response.LoadedEventCount, response.HasMatchEnded);
                return;
            }
            await RealSeconds(1);
        }
    }

    /// <summary>Queues events to be shown, except for those that have been received before.</summary>
    /// <param name="from">The position of the first event in the match.</param>
    /// <param name="till">The position from which to request the next events.</param>
    /// <param name="ends">Whether these are the last events of the match.</param>
    protected virtual void EnqueueEvents(int from, List<MatchEvent> events, int till, bool ends)
    {
        bool areEarlierMissing = from > Match.LoadedEventCount;
        bool hasReloadedSince = IsPolled && from < Match.LoadedEventCount;
        // if events are missing, or the match has been reloaded since the request, the server sends these events again
        if (HasEnded || areEarlierMissing || hasReloadedSince)
            return;
        foreach (var step in events)
        {
            bool isNew = receivedIds.Add(step.Id);
            if (!isNew)
                continue;
            // some servers don't say where a ball went: use the first sector
            step.FieldSegment = Math.Max(1, step.FieldSegment);
            waitingEvents.Enqueue(step);
        }
        Match.LoadedEventCount = Math.Max(Match.LoadedEventCount, till);
        HasEnded = ends;
    }

    /// <param name="isPlayed">Whether a ball is animated on the ground before its outcome is shown.</param>
    protected async Task ShowEvent(MatchEvent step, bool isPlayed)
    {
        if (isPlayed && step.IsDelivery())
        {
            await animator.PlayBall(step, () => ShowOutcome(step));
            await Seconds(BallPauseSeconds);
        }
        else
            ShowOutcome(step);
        await View.CelebrateFeat(Match, step);
    }

    void ShowOutcome(MatchEvent step)
    {
        ApplyEvent(step);
        if (step.IsWicketOrBoundary())
            View.Celebrate(MatchHighlight.OfBall(Match, step));
        else if (step.EventType == EventKind.OverEnd && Match.GetCurrentInnings().Overs.Count > 0)
            View.ShowBanner(MatchBanner.OfOver(Match));
    }

    /// <summary>Enters an event on the scorecards without an animation or a celebration.</summary>
    protected void ApplyEvent(MatchEvent step)
    {
        Match.Events.Add(step);
        Match.ApplyEvent(step);
        ShowMatchState();
        // after a ball, the fielders go straight to their places for the next one
        animator.UpdatePeople(Match);
        ShowComment(step);
    }

    void ShowMatchState()
    {
        View.Show(MatchData);
        book?.UpdateMatch(MatchData);
    }

    void ShowComment(MatchEvent step) => View.Feed.AddComment(step, Commentary.GetComment(Match, step));
}
