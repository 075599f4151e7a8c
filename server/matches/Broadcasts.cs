namespace Vantrel.Server;

/// <summary>
/// Tells running matches ball by ball, as the world's clock goes on. A match is decided when it starts, but nobody learns more
/// than what has been played until now.
/// </summary>
sealed class Broadcasts(World world)
{
    readonly Dictionary<int, Broadcast> running = [];

    /// <summary>What has been played until now of a match that is on.</summary>
    public Broadcast Of(LeagueMatch match)
    {
        if (!running.TryGetValue(match.Id, out var broadcast))
        {
            foreach (int id in running.Keys.Where(id => world.Matches.Find(id)?.Status != MatchStatus.Live).ToList()) running.Remove(id);
            if (world.PlayedMatches.Find(match.Id) is not { IsOutdated: false }) world.ClubMatches.Repeat(match);
            running[match.Id] = broadcast = new(world.PlayedMatches[match.Id]);
        }
        broadcast.GoOn((float)(world.Now - match.StartsAt) / (match.EndsAt - match.StartsAt));
        return broadcast;
    }
}

/// <summary>One match as it is being told.</summary>
sealed class Broadcast
{
    readonly IEnumerator<MatchEvent> course;
    readonly int length;

    public Broadcast(PlayedMatch played)
    {
        length = played.Play(out _).Count();
        course = played.Play(out var match).GetEnumerator();
        Match = match;
    }

    /// <summary>Its cards stand as they do now.</summary>
    public Match Match { get; }

    /// <summary>All that has happened until now, in order.</summary>
    public List<MatchEvent> Events { get; } = [];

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
