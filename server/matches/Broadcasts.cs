namespace Vantrel.Server;

/// <summary>
/// Tells running matches ball by ball, as the world's clock goes on. A match is decided when it starts, but nobody learns more
/// than what has been played until now.
/// </summary>
sealed class Broadcasts(World world) : IRooms
{
    readonly Dictionary<int, Broadcast> running = [];

    /// <summary>Matches in whose rooms somebody listens, and how much has been told there.</summary>
    readonly Dictionary<int, int> heard = [];

    /// <summary>In real Unix time.</summary>
    long toldAt;

    string IRooms.Kind => Rooms.Matches;

    void IRooms.Enter(Manager manager, int id)
    {
        if (world.Matches.Find(id) is not { } match) throw new Refusal("This match isn't kept any more.");
        heard.TryAdd(id, match.Status == MatchStatus.Live ? Of(match).Events.Count : 0);
        world.Hurry();
    }

    /// <summary>Whether somebody wants to hear each second how a match goes on.</summary>
    public bool AreHeard => heard.Count > 0;

    /// <summary>Tells in the rooms of matches what has happened there, once a second at most.</summary>
    public void TellOn()
    {
        if (toldAt == world.Clock.Unix) return;
        toldAt = world.Clock.Unix;
        foreach (var (id, before) in heard.ToList())
        {
            // if something is wrong with it, it isn't told any more
            heard.Remove(id);
            if (!world.Lines.Listen(Rooms.OfMatch(id)) || world.Matches.Find(id) is not { } match) continue;
            if (match.Status == MatchStatus.Ended) world.Lines.Tell(Rooms.OfMatch(id), () => new() { From = before, HasEnded = true });
            else heard.Add(id, match.Status == MatchStatus.Live ? TellOn(match, before) : 0);
        }
    }

    int TellOn(LeagueMatch match, int before)
    {
        var (events, card) = (Of(match).Events, new Match());
        if (events.Count <= before) return before;
        MatchCards.EnterScores(card, match, Of(match).Match);
        world.Lines.Tell(Rooms.OfMatch(match.Id), () => new()
        {
            From = before, Events = events[before..], HomeTeamPerformance = card.HomeTeamPerformance, HomeTeamOvers = card.HomeTeamOvers,
            AwayTeamPerformance = card.AwayTeamPerformance, AwayTeamOvers = card.AwayTeamOvers, RecentEvents = Of(match).Recent,
        });
        return events.Count;
    }

    /// <summary>What has been played until now of a match that is on.</summary>
    public Broadcast Of(LeagueMatch match)
    {
        if (!running.TryGetValue(match.Id, out var broadcast))
        {
            foreach (int id in running.Keys.Where(id => world.Matches.Find(id)?.Status != MatchStatus.Live).ToList()) running.Remove(id);
            if (world.PlayOf(match) == null) world.ClubMatches.Repeat(match);
            running[match.Id] = broadcast = new(world.PlayedMatches[match.Id], world.ClubMatches.CardsOf(match)!.Events);
        }
        broadcast.GoOn((float)(world.Now - match.StartsAt) / (match.EndsAt - match.StartsAt));
        return broadcast;
    }

    /// <summary>Whoever looks again has it told from its kept beginning.</summary>
    public void Forget(LeagueMatch match) => running.Remove(match.Id);
}

/// <summary>One match as it is being told.</summary>
sealed class Broadcast
{
    readonly IEnumerator<MatchEvent> course;
    readonly int length;

    /// <param name="length">In events.</param>
    public Broadcast(PlayedMatch played, int length)
    {
        this.length = length;
        course = played.Play(out var match).GetEnumerator();
        Match = match;
    }

    /// <summary>Its cards stand as they do now.</summary>
    public Match Match { get; }

    /// <summary>All that has happened until now, in order.</summary>
    public List<MatchEvent> Events { get; } = [];

    public List<string> Recent => Match.LastBallsOf(Events);

    /// <summary>All managers who have looked in.</summary>
    public HashSet<int> Watchers { get; } = [];

    /// <param name="part">How much of its time is over, from 0 to 1.</param>
    public void GoOn(float part)
    {
        int told = Math.Clamp((int)(part * length), 1, length);
        while (Events.Count < told && course.MoveNext())
        {
            course.Current.Id = Events.Count + 1;
            Events.Add(course.Current);
        }
    }
}

sealed partial class World
{
    public Broadcasts Broadcasts => field ??= Part<Broadcasts>();
}
