namespace Vantrel.Game;

/// <summary>Keeps pages up to date with messages from the server, so that they don't have to poll.</summary>
public abstract partial class BaseController
{
    /// <summary>
    /// Seconds to wait for the push connection. After that, the page's contents are requested without it.
    /// </summary>
    const double MaxConnectionWait = 1;

    /// <summary>
    /// The maximum number of matches whose scores a page follows. This is as many as the list of live matches contains.
    /// </summary>
    const int MaxLiveMatches = 12;

    /// <summary>Seconds within which events count as simultaneous, such as the ends of a round's matches.</summary>
    const double DebounceSeconds = .3;

    Routine? scoreUpdates;

    /// <summary>The argument of <see cref="AutoRefresh"/>. Null if the page doesn't call that method.</summary>
    Action? autoRefresh;

    /// <summary>Keeps the scores of live matches up to date.</summary>
    /// <param name="changed">Called when a match has something new to show.</param>
    /// <param name="refresh">Called when a match has started or ended, to request the page's contents again. Null if
    /// newer contents arrive anyway.</param>
    protected void SubscribeToScores(IEnumerable<Match> matches, Action<Match> changed, Action? refresh = null)
    {
        var earlier = scoreUpdates;
        scoreUpdates = Run(() => FollowScores(matches, changed, refresh));
        // stop the earlier subscriptions only after starting the new ones, so that the page doesn't leave the rooms of
        // matches that it still follows
        earlier?.Stop();
    }

    async Task FollowScores(IEnumerable<Match> matches, Action<Match> changed, Action? refresh)
    {
        var refreshRequested = new Signal();
        var unfinishedMatches = matches.Where(match => match.Id > 0 && !match.IsMatchEnded());
        var subscriptions = unfinishedMatches.Take(MaxLiveMatches).Select(SubscribeToMatch).ToList();
        try
        {
            while (true)
            {
                await refreshRequested.Wait();
                await RealSeconds(DebounceSeconds);
                refreshRequested = new();
                refresh?.Invoke();
            }
        }
        finally
        {
            subscriptions.ForEach(subscription => subscription.Dispose());
        }

        IDisposable SubscribeToMatch(Match match) => Game.Server.Subscribe(Rooms.OfMatch(match.Id), news =>
            {
                match.UpdateScores(news);
                if (news.HasEnded || !match.IsLive)
                    refreshRequested.Set();
                else
                    changed(match);
            });
    }

    /// <summary>Listens to a room of the server for as long as the page exists.</summary>
    /// <param name="refresh">Requests the page's contents. Called when the page first becomes visible, and whenever a
    /// message may have been missed. Without <paramref name="received"/>, it is also called for each message.</param>
    /// <param name="received">Called with each message.</param>
    protected internal Routine Subscribe<T>(Room<T> room, Func<Task> refresh, Action<T>? received = null)
        where T : RoomNews, new() =>
        Run(async () =>
        {
            // show a loading message now, because the contents are only requested after the page has entered the room
            if (RootView is ILoaded { Part: { HasContents: false, LoadRoutine: null } part })
                part.ShowLoading();
            var refreshRequested = new Signal();
            bool hasRefreshed = false;
            using var subscription = Game.Server.Subscribe(room, received ?? (_ => RequestRefresh()), RequestRefresh);
            Run(async () =>
            {
                await RealSeconds(MaxConnectionWait);
                if (!hasRefreshed)
                    RequestRefresh();
            });
            while (true)
            {
                await refreshRequested.Wait();
                await RootView.UntilShown();
                refreshRequested = new();
                hasRefreshed = true;
                await refresh();
            }

            void RequestRefresh() => refreshRequested.Set();
        });

    /// <inheritdoc cref="Subscribe{T}(Room{T}, Func{Task}, Action{T}?)"/>
    protected Routine Subscribe<T>(Room<T> room, Action refresh, Action<T>? received = null)
        where T : RoomNews, new() =>
        Subscribe(
            room,
            () =>
            {
                refresh();
                return Task.CompletedTask;
            },
            received
        );

    /// <summary>
    /// Like <see cref="Subscribe{T}(Room{T}, Func{Task}, Action{T}?)"/>, but only calls back for messages, not when the
    /// page opens.
    /// </summary>
    protected void SubscribeToMessages<T>(Room<T> room, Action received)
        where T : RoomNews, new() =>
        Run(async () =>
        {
            using var subscription = Game.Server.Subscribe(room, _ => received());
            await new Signal().Wait();
        });

    /// <summary>
    /// Calls <paramref name="refresh"/> when the page opens, when the manager's own data has changed, and when the
    /// manager comes back to the page.
    /// </summary>
    protected void AutoRefresh(Action refresh)
    {
        autoRefresh = refresh;
        Subscribe(Rooms.OfManager(Game.Manager.UserId), refresh);
    }

    /// <summary>
    /// Combines calls that come at about the same time into one, such as those of countdowns that end together.
    /// </summary>
    protected Action Debounce(Action refresh)
    {
        Routine? waiting = null;
        return () =>
        {
            waiting?.Stop();
            waiting = Run(async () =>
            {
                await RealSeconds(DebounceSeconds);
                refresh();
            });
        };
    }
}
