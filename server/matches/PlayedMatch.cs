namespace Vantrel.Server;

/// <summary>
/// The initial state of a match and the decisions made in it, stored under the match's ID. From these the match can be
/// replayed at any time, even if its players have changed since: to determine its result, or to show it ball by ball.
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

    public static PlayedMatch Create(MatchViewPage beginning) =>
        new()
        {
            Id = beginning.Match.Id,
            Version = beginning.EngineVersion,
            Beginning = CompressedJson.Write(beginning),
        };

    /// <summary>
    /// Whether the engine has changed since the match was played, so that the match can no longer be replayed.
    /// </summary>
    public bool IsOutdated
    {
        get
        {
            bool wasPlayedByManager = Answers != "";
            return Version != (wasPlayedByManager ? CaptainedMatch.Version : MatchSimulation.Version);
        }
    }

    public MatchViewPage LoadBeginning() => CompressedJson.Read<MatchViewPage>(Beginning);

    /// <summary>
    /// Replays the match with the same random numbers as the first time. It is only simulated as far as the caller
    /// enumerates the events, and the scorecards show the state after the last of these.
    /// </summary>
    /// <param name="match">The match whose scorecards are updated.</param>
    /// <param name="hasCommentary">Whether the events need their commentary. Without it, the match is played
    /// faster.</param>
    public IEnumerable<MatchEvent> Replay(out Match match, bool hasCommentary = true)
    {
        if (IsOutdated)
            throw new InvalidOperationException("This match was played under different rules");
        var page = LoadBeginning();
        match = page.Match;
        if (Answers != "")
            return new CaptainedMatch(page).Replay(CompressedJson.Read<MatchAnswers>(Answers));
        return MatchSimulation.SimulateMatch(match, new() { Dice = new((ulong)page.Seed) }, hasCommentary);
    }
}

sealed partial class World
{
    public Table<PlayedMatch> PlayedMatches => field ??= Table<PlayedMatch>();

    /// <summary>
    /// Returns the data for replaying a match between clubs, or null if it was played with an earlier version of the
    /// engine.
    /// </summary>
    public PlayedMatch? ReplayOf(ClubMatch match) =>
        PlayedMatches.Find(match.Id) is { IsOutdated: false } playedMatch ? playedMatch : null;
}
