namespace Vantrel.Server;

/// <summary>
/// Reports running matches ball by ball, as the world's clock advances. The result is fixed when a match starts, but
/// only what has been played so far is revealed.
/// </summary>
sealed class Broadcasts(World world) : IRooms
{
    /// <summary>The running matches that somebody has watched, by ID.</summary>
    readonly Dictionary<int, Broadcast> broadcasts = [];

    /// <summary>
    /// The matches that somebody is following live, by ID, and how many of their events have been sent.
    /// </summary>
    readonly Dictionary<int, int> sentEventCounts = [];

    /// <summary>When events were last sent, in real Unix time.</summary>
    long sentAt;

    string IRooms.Kind => Rooms.Matches;

    void IRooms.Enter(Manager manager, int id)
    {
        if (world.Matches.Find(id) is not { } match)
            throw new Refusal("This match is no longer available.");
        sentEventCounts.TryAdd(id, match.Status == MatchStatus.Live ? GetCurrent(match).Events.Count : 0);
        world.RequestUpdate();
    }

    /// <summary>
    /// Whether somebody is following a match live, so that <see cref="SendEvents"/> must be called every second.
    /// </summary>
    public bool HasListeners => sentEventCounts.Count > 0;

    /// <summary>Sends the latest events to everybody who is following a match live, at most once a second.</summary>
    public void SendEvents()
    {
        if (sentAt == world.Clock.Unix)
            return;
        sentAt = world.Clock.Unix;
        foreach (var (id, sentCount) in sentEventCounts.ToList())
        {
            // removed first, so that a match that causes an error isn't tried again
            sentEventCounts.Remove(id);
            if (!world.Connections.HasListeners(Rooms.OfMatch(id)) || world.Matches.Find(id) is not { } match)
                continue;
            if (match.Status == MatchStatus.Ended)
                SendEnd(match, sentCount);
            else
                sentEventCounts.Add(id, match.Status == MatchStatus.Live ? SendNewEvents(match, sentCount) : 0);
        }
    }

    void SendEnd(ClubMatch match, int sentCount) =>
        world.Connections.Publish(Rooms.OfMatch(match.Id), () =>
            new() { FirstEventIndex = sentCount, HasEnded = true }
        );

    /// <summary>Sends the events of a running match that haven't been sent yet.</summary>
    /// <returns>How many of the match's events have been sent now.</returns>
    int SendNewEvents(ClubMatch match, int sentCount)
    {
        var broadcast = GetCurrent(match);
        var events = broadcast.Events;
        if (events.Count <= sentCount)
            return sentCount;
        var card = new Match();
        MatchCards.FillScores(card, match, broadcast.Match);
        world.Connections.Publish(Rooms.OfMatch(match.Id), () => new()
            {
                FirstEventIndex = sentCount,
                Events = events[sentCount..],
                HomeTeamScore = card.HomeTeamScore,
                HomeTeamOvers = card.HomeTeamOvers,
                AwayTeamScore = card.AwayTeamScore,
                AwayTeamOvers = card.AwayTeamOvers,
                RecentEvents = broadcast.Recent,
            });
        return events.Count;
    }

    /// <summary>Returns everything that has been played so far in a running match.</summary>
    public Broadcast GetCurrent(ClubMatch match)
    {
        if (!broadcasts.TryGetValue(match.Id, out var broadcast))
        {
            RemoveEnded();
            broadcast = Create(match);
            broadcasts[match.Id] = broadcast;
        }
        float elapsed = (float)(world.Now - match.StartsAt) / (match.EndsAt - match.StartsAt);
        broadcast.AdvanceTo(elapsed);
        return broadcast;
    }

    void RemoveEnded()
    {
        foreach (int id in broadcasts.Keys.Where(id => world.Matches.Find(id)?.Status != MatchStatus.Live).ToList())
            broadcasts.Remove(id);
    }

    Broadcast Create(ClubMatch match)
    {
        if (world.ReplayOf(match) == null)
            world.ClubMatches.Restart(match);
        int eventCount = world.ClubMatches.ScorecardOf(match)!.EventCount;
        return new(world.PlayedMatches[match.Id], eventCount);
    }

    /// <summary>
    /// Drops the cached events of a match. The next request simulates it again from its stored initial state.
    /// </summary>
    public void DropCache(ClubMatch match) => broadcasts.Remove(match.Id);
}

/// <summary>A running match whose events are revealed one by one as it progresses.</summary>
sealed class Broadcast
{
    readonly IEnumerator<MatchEvent> remainingEvents;
    readonly int eventCount;

    /// <param name="eventCount">The number of events in the whole match.</param>
    public Broadcast(PlayedMatch played, int eventCount)
    {
        this.eventCount = eventCount;
        remainingEvents = played.Replay(out var match).GetEnumerator();
        Match = match;
    }

    /// <summary>The match with its current scorecards.</summary>
    public Match Match { get; }

    /// <summary>All events so far, in order.</summary>
    public List<MatchEvent> Events { get; } = [];

    public List<string> Recent => Match.RecentBallsOf(Events);

    /// <summary>The IDs of all managers who have watched the match.</summary>
    public HashSet<int> Watchers { get; } = [];

    /// <param name="elapsed">The elapsed part of the match's time, from 0 to 1.</param>
    public void AdvanceTo(float elapsed)
    {
        int revealedCount = Math.Clamp((int)(elapsed * eventCount), 1, eventCount);
        while (Events.Count < revealedCount && remainingEvents.MoveNext())
        {
            var newEvent = remainingEvents.Current;
            newEvent.Id = Events.Count + 1;
            Events.Add(newEvent);
        }
    }
}

sealed partial class World
{
    public Broadcasts Broadcasts => field ??= Component<Broadcasts>();
}
