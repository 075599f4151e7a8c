namespace Vantrel.Server;

/// <summary>Describes the score and the next match of a series that two managers have agreed on.</summary>
sealed class ChallengeSeries(World world)
{
    /// <summary>
    /// The number of a match in its series, such as "Series, match 2 of 5". Empty if the match belongs to no series, or
    /// if the series is over.
    /// </summary>
    public string NameOf(ClubMatch match)
    {
        if (world.ClubChallenges.Find(match.ChallengeId) is not { IsSeries: true } series)
            return "";
        int number = 1 + series.Matches.Count(other => other.StartsAt < match.StartsAt);
        return $"Series, match {number} of {series.Matches.Count}";
    }

    /// <summary>
    /// The score of a series from a club's point of view, such as "3–1", including a match that has just ended. Null if
    /// the series is no longer stored.
    /// </summary>
    public string? StandingOf(Club club, ClubMatch ended)
    {
        if (world.ClubChallenges.Find(ended.ChallengeId) is not { } series)
            return null;
        var (won, lost) = ScoreOf(series, club);
        if (ended.WinnerId == club.Id)
            won++;
        if (ended.WinnerId == ended.OpponentOf(club.Id))
            lost++;
        return $"{won}–{lost}";
    }

    static (int Won, int Lost) ScoreOf(ClubChallenge series, Club club) =>
        series.ChallengerId == club.Id
            ? (series.ChallengerWins, series.ChallengedWins)
            : (series.ChallengedWins, series.ChallengerWins);

    /// <summary>
    /// The score of a series after a match, and when its next match begins. Empty if there is no next match, or the
    /// match belongs to no series.
    /// </summary>
    public MatchConsequences DescribeConsequences(ClubMatch match, Club club)
    {
        if (world.ClubChallenges.Find(match.ChallengeId) is not { IsSeries: true } series)
            return new();
        var nextMatch = world
            .MatchesOf(club.Id)
            .Where(other => other.ChallengeId == series.Id && other.Status != MatchStatus.Ended)
            .MinBy(other => other.StartsAt);
        if (nextMatch == null)
            return new();
        string nextMatchText =
            nextMatch.Status == MatchStatus.Future
                ? $"Next match in {Quantity.OfWait(world.Clock.SecondsTo(nextMatch.StartsAt))}"
                : "The next match is on";
        return new()
        {
            Round = "SERIES",
            Title = NameOf(match),
            NextText = $"{DescribeScore(series, club)}. {nextMatchText}",
            PageName = PageNames.Match,
            PageArguments = PageArguments.OfId(nextMatch.Id),
        };
    }

    static string DescribeScore(ClubChallenge series, Club club)
    {
        var (won, lost) = ScoreOf(series, club);
        if (won == lost)
            return $"Level at {won}–{lost}";
        return won > lost ? $"We lead {won}–{lost}" : $"They lead {lost}–{won}";
    }
}

sealed partial class World
{
    public ChallengeSeries ChallengeSeries => field ??= Component<ChallengeSeries>();
}
