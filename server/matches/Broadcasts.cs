namespace Vantrel.Server;

/// <summary>
/// Reports running matches ball by ball, as the world's clock advances. The result is fixed when a match starts, but
/// only what has been played so far is revealed.
/// </summary>
sealed class Broadcasts(World world) : IRooms
{
    readonly Dictionary<int, Broadcast> running = [];

    /// <summary>
    /// The matches that somebody is following live, by ID, and how many of their events have been sent.
    /// </summary>
    readonly Dictionary<int, int> sentEvents = [];

    /// <summary>When events were last sent, in real Unix time.</summary>
    long sentAt;

    string IRooms.Kind => Rooms.Matches;

    void IRooms.Enter(Manager manager, int id)
    {
        if (world.Matches.Find(id) is not { } match)
            throw new Refusal("This match is no longer available.");
        sentEvents.TryAdd(id, match.Status == MatchStatus.Live ? Of(match).Events.Count : 0);
        world.RequestUpdate();
    }

    /// <summary>
    /// Whether somebody is following a match live, so that <see cref="SendEvents()"/> must be called every second.
    /// </summary>
    public bool HasListeners => sentEvents.Count > 0;

    /// <summary>Sends the latest events to everybody who is following a match live, at most once a second.</summary>
    public void SendEvents()
    {
        if (sentAt == world.Clock.Unix)
            return;
        sentAt = world.Clock.Unix;
        foreach (var (id, before) in sentEvents.ToList())
        {
            // removed first, so that a match that causes an error isn't tried again
            sentEvents.Remove(id);
            if (!world.Connections.HasListeners(Rooms.OfMatch(id)) || world.Matches.Find(id) is not { } match)
                continue;
            if (match.Status == MatchStatus.Ended)
                world.Connections.Publish(Rooms.OfMatch(id), () => new() { FirstEventIndex = before, HasEnded = true });
            else
                sentEvents.Add(id, match.Status == MatchStatus.Live ? SendEvents(match, before) : 0);
        }
    }

    int SendEvents(ClubMatch match, int before)
    {
        var events = Of(match).Events;
        var card = new Match();
        if (events.Count <= before)
            return before;
        MatchCards.FillScores(card, match, Of(match).Match);
        world.Connections.Publish(Rooms.OfMatch(match.Id), () => new()
            {
                FirstEventIndex = before,
                Events = events[before..],
                HomeTeamScore = card.HomeTeamScore,
                HomeTeamOvers = card.HomeTeamOvers,
                AwayTeamScore = card.AwayTeamScore,
                AwayTeamOvers = card.AwayTeamOvers,
                RecentEvents = Of(match).Recent,
            });
        return events.Count;
    }

    /// <summary>Returns everything that has been played so far in a running match.</summary>
    public Broadcast Of(ClubMatch match)
    {
        if (!running.TryGetValue(match.Id, out var broadcast))
        {
            foreach (int id in running.Keys.Where(id => world.Matches.Find(id)?.Status != MatchStatus.Live).ToList())
                running.Remove(id);
            if (world.ReplayOf(match) == null)
                world.ClubMatches.Restart(match);
            running[match.Id] = broadcast = new(
                world.PlayedMatches[match.Id],
                world.ClubMatches.ScorecardOf(match)!.EventCount
            );
        }
        broadcast.AdvanceTo((float)(world.Now - match.StartsAt) / (match.EndsAt - match.StartsAt));
        return broadcast;
    }

    /// <summary>
    /// Drops the cached events of a match. The next request simulates it again from its stored initial state.
    /// </summary>
    public void DropCache(ClubMatch match) => running.Remove(match.Id);
}

/// <summary>A running match whose events are revealed one by one as it progresses.</summary>
sealed class Broadcast
{
    readonly IEnumerator<MatchEvent> remainingEvents;
    readonly int length;

    /// <param name="length">The number of events in the whole match.</param>
    public Broadcast(PlayedMatch played, int length)
    {
        this.length = length;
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
        int revealed = Math.Clamp((int)(elapsed * length), 1, length);
        while (Events.Count < revealed && remainingEvents.MoveNext())
        {
            remainingEvents.Current.Id = Events.Count + 1;
            Events.Add(remainingEvents.Current);
        }
    }
}

sealed partial class World
{
    public Broadcasts Broadcasts => field ??= Component<Broadcasts>();
}
