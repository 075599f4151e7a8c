namespace Vantrel.Server;

/// <summary>
/// The initial state of a match and the decisions made in it, stored under the match's ID. From these the match can be
/// replayed, even if its players have changed since: to determine its result, or to show it ball by ball.
/// </summary>
sealed class PlayedMatch : Entity
{
    /// <summary>The <see cref="MatchViewPage.EngineVersion"/> with which the match was played.</summary>
    public int Version;

    /// <summary>
    /// A compressed <see cref="MatchViewPage"/> with the random seed, the players, the orders and the pitch.
    /// </summary>
    public string Beginning = "";

    /// <summary>
    /// The compressed <see cref="MatchAnswers"/> of the manager who played the match. Empty if both sides followed
    /// their orders.
    /// </summary>
    public string Answers = "";

    /// <summary>
    /// The compressed <see cref="MatchCourse"/> of a match between clubs that has ended. Empty while the match is
    /// running, and if it ended before this field existed.
    /// </summary>
    public string Course = "";

    public static PlayedMatch Create(MatchViewPage beginning) =>
        new()
        {
            Id = beginning.Match.Id,
            Version = beginning.EngineVersion,
            Beginning = CompressedJson.Write(beginning),
        };

    /// <summary>
    /// Whether a match between clubs can't be replayed, because the engine has changed since it began, and its course
    /// isn't stored.
    /// </summary>
    public bool IsOutdated => Course == "" && Version != MatchSimulation.Version;

    public MatchViewPage LoadBeginning() => CompressedJson.Read<MatchViewPage>(Beginning);

    /// <summary>
    /// Replays a match between clubs as it was played the first time. It is only simulated as far as the caller
    /// enumerates the events, and the scorecards show the state after the last of these.
    /// </summary>
    /// <param name="match">The match whose scorecards are updated.</param>
    /// <param name="hasCommentary">Whether the events need their commentary. Without it, the match is played
    /// faster.</param>
    public IEnumerable<MatchEvent> Replay(out Match match, bool hasCommentary = true)
    {
        if (IsOutdated)
            throw new InvalidOperationException("This match was played under different rules");
        var beginning = LoadBeginning();
        match = beginning.Match;
        return Play(beginning, Course, hasCommentary);
    }

    /// <summary>
    /// Plays a match between clubs from its beginning. This changes the given object, which can't be used for anything
    /// else afterwards.
    /// </summary>
    /// <param name="storedCourse">The <see cref="Course"/> to repeat, or empty to let the dice decide.</param>
    public static IEnumerable<MatchEvent> Play(MatchViewPage beginning, string storedCourse, bool hasCommentary)
    {
        var course = storedCourse == "" ? null : CompressedJson.Read<MatchCourse>(storedCourse);
        var context = new MatchContext { Dice = new((ulong)beginning.Seed) };
        return MatchSimulation.SimulateMatch(beginning.Match, context, hasCommentary, course);
    }
}

sealed partial class World
{
    public Table<PlayedMatch> PlayedMatches => field ??= Table<PlayedMatch>();

    /// <summary>Returns the data for replaying a match between clubs, or null if it is outdated.</summary>
    public PlayedMatch? ReplayOf(ClubMatch match) =>
        PlayedMatches.Find(match.Id) is { IsOutdated: false } playedMatch ? playedMatch : null;
}
