namespace Vantrel.Server;

/// <summary>
/// How a match began and what was decided in it, under the match's own id. From this it is played again in a moment, whatever
/// has become of its players since: to settle its result, or to show it ball by ball.
/// </summary>
sealed class PlayedMatch : Entity
{
    /// <summary>The <see cref="MatchCourse.Version"/> by which it is played.</summary>
    public int Version;

    /// <summary>A packed <see cref="MatchViewPage"/>: chance, players, orders and pitch.</summary>
    public string Beginning = "";

    /// <summary>The packed <see cref="MatchAnswers"/> of the manager who has played it; empty when both sides played by their orders.</summary>
    public string Answers = "";

    public static PlayedMatch Of(MatchViewPage beginning) =>
        new() { Id = beginning.Match.Id, Version = beginning.EngineVersion, Beginning = Packed.Write(beginning) };

    /// <summary>Matches go otherwise by now, so that this one can't be shown any more.</summary>
    public bool IsOutdated => Version != MatchCourse.Version;

    public MatchViewPage Open() => Packed.Read<MatchViewPage>(Beginning);

    /// <summary>
    /// Plays the match as far as its events are asked for. The cards stand as they did after the last one, and all chance is
    /// the same as the first time.
    /// </summary>
    /// <param name="match">On which its cards are written.</param>
    /// <param name="isTold">False: nobody listens, and it takes less time.</param>
    public IEnumerable<MatchEvent> Play(out Match match, bool isTold = true)
    {
        if (IsOutdated) throw new InvalidOperationException("This match was played by other rules");
        var page = Open();
        match = page.Match;
        return Answers == ""
            ? MatchSimulation.SimulateMatch(match, new() { Dice = new((ulong)page.Seed) }, isTold)
            : new CaptainedMatch(page).PlayAgain(Packed.Read<MatchAnswers>(Answers));
    }
}

sealed partial class World
{
    public Table<PlayedMatch> PlayedMatches => field ??= Table<PlayedMatch>();

    /// <summary>How a match between clubs was played; null where that was by other rules than today's.</summary>
    public PlayedMatch? PlayOf(LeagueMatch match) => PlayedMatches.Find(match.Id) is { IsOutdated: false } kept ? kept : null;
}
