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
    /// How many times the second innings is requested before the page gives up. There is a second between attempts.
    /// </summary>
    const int MaxAttempts = 60;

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
        View.EscapePressed = View.ExitButton.Pressed = LeaveMatch;
        View.MuteButton.WireSoundSwitch(Game, () => Game.Events.LogForNewManager("MUTE_SOUND_CLICKED"));
        View.ScoreCards.Pressed = () =>
        {
            MatchLog.LogButton(Game, "SCORECARD");
            book = Show(
                new MatchBook(
                    Match,
                    Match.SecondInnings.HasStarted ? MatchBookTab.SecondInnings : MatchBookTab.FirstInnings,
                    MatchData
                )
                {
                    CommentaryOpened = () => MatchLog.LogButton(Game, "COMMENTARY"),
                    GraphOpened = graph => MatchLog.LogButton(Game, graph),
                }
            );
        };
        View.ShareButton.Pressed = () =>
        {
            MatchLog.LogButton(Game, "SHARE");
            Game.Images.ShareScreenshot("Live match", Commentary.ToShare(Match));
        };
        View.Cards.EnableDetails(() => MatchData, popup => Show(popup), hasPageButton: true);
        Game.Audio.PlayMatchSounds();
        Run(ShowEvents);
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

    async Task ShowEvents()
    {
        if (!await JoinMatch())
        {
            LeaveMatch();
            return;
        }
        Game.Events.LogForNewManager("LIVE_MATCH_VISITED");
        while (waitingEvents.Count > 0 || !HasEnded)
            if (!waitingEvents.TryDequeue(out var step))
                await RealSeconds(CheckInterval);
            else if (
                step is { EventType: EventKind.InningsStart, InningsNumber: 2 }
                && Match.SecondInnings.BattingScoreCard.Count == 0
            )
                await ReloadMatch();
            else
                await ShowNext(step, waiting: waitingEvents.Count(one => one.IsDelivery()));
        Game.CloseHints();
        // don't interrupt a manager who is reading the scorecards or writing in a chat
        await Game.Screen!.Time.Until(() => !Game.IsOccupied, CheckInterval);
        Match.DecideWinner();
        await View.Celebrate(MatchHighlight.OfResult(Match, Game.Manager.ClubId));
        await OpenNextPage();
    }

    /// <summary>
    /// Loads the match as it is now or, if <paramref name="till"/> isn't 0, as it was after that many events.
    /// </summary>
    protected async Task<bool> LoadMatch(int till = 0, bool quiet = false)
    {
        if (
            await Request(ApiHelper.GetMatch(Args.Id, till), quiet: quiet)
            is not { Match.HasMatchStarted: true } serverPage
        )
            return false;
        int position = serverPage.Match.LoadedEventCount;
        if (serverPage.Match.Status != MatchStatus.Ended)
        {
            if (
                await Request(ApiHelper.GetMatchEvents(Args.Id, 0, position), quiet: quiet)
                is not { Events: var events }
            )
                return false;
            serverPage.Match.Events = events;
        }
        await LoadMissingParts(serverPage.Match);
        MatchData = serverPage;
        waitingEvents.Clear();
        receivedIds.Clear();
        receivedIds.UnionWith(Match.Events.Select(step => step.Id));
        HasEnded = Match.Status == MatchStatus.Ended;
        View.Board.OwnTeamId = IsOwn ? Game.Manager.ClubId : 0;
        animator.FavouriteTeamId = IsOwn ? Game.Manager.ClubId : Match.HomeTeamId;
        if (!HasEnded)
            foreach (var step in Match.Events.TakeLast(EarlierCommentCount))
                ShowComment(step);
        animator.SetUpInnings(Match);
        animator.UpdatePeople(Match);
        ShowMatchState();
        return true;
    }

    /// <summary>
    /// Reloads the match before the second innings, to get the scorecards from the server. Tries again if there is no
    /// response.
    /// </summary>
    async Task ReloadMatch()
    {
        int till = Match.Events.Count + 1;
        for (int tries = 0; !await LoadMatch(till, quiet: true); tries++)
        {
            if (tries == MaxAttempts)
            {
                LeaveMatch();
                return;
            }
            await RealSeconds(1);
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
            if (await Request(ApiHelper.GetMatchEvents(Args.Id, from, 0), quiet: true) is { } response)
            {
                EnqueueEvents(from, response.Events, response.LoadedEventCount, response.HasMatchEnded);
                return;
            }
            await RealSeconds(1);
        }
    }

    /// <summary>Queues events to be shown, except for those that have been received before.</summary>
    /// <param name="till">The position from which to request the next events.</param>
    protected virtual void EnqueueEvents(int from, List<MatchEvent> events, int till, bool ends)
    {
        // skip these events if earlier ones are missing or, when polling, if the match has been reloaded since the
        // request. The server will send them again
        if (HasEnded || from > Match.LoadedEventCount || IsPolled && from < Match.LoadedEventCount)
            return;
        foreach (var step in events.Where(step => receivedIds.Add(step.Id)))
        {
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
            await animator.PlayBall(step, Update);
            await Seconds(BallPauseSeconds);
        }
        else
            Update();
        animator.UpdatePeople(Match);
        await View.CelebrateFeat(Match, step);

        void Update()
        {
            ApplyEvent(step);
            if (step.IsWicketOrBoundary())
                View.Celebrate(MatchHighlight.OfBall(Match, step));
            else if (step.EventType == EventKind.OverEnd && Match.GetCurrentInnings().Overs.Count > 0)
                View.ShowBanner(MatchBanner.OfOver(Match));
        }
    }

    /// <summary>Enters an event on the scorecards without an animation or a celebration.</summary>
    protected void SkipEvent(MatchEvent step)
    {
        ApplyEvent(step);
        animator.UpdatePeople(Match);
    }

    void ApplyEvent(MatchEvent step)
    {
        Match.Events.Add(step);
        Match.ApplyEvent(step);
        ShowMatchState();
        ShowComment(step);
    }

    void ShowMatchState()
    {
        View.Show(MatchData);
        book?.UpdateMatch(MatchData);
    }

    void ShowComment(MatchEvent step) => View.Feed.AddComment(step, Commentary.Of(Match, step));
}
