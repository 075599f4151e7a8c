/*
 * Takes the highest score of the day and compares it with the scores in all club books. Tell
 * writes the story, either for a record of all time or for the best of the season. Only the day's
 * top match is looked at, so there is at most one story per day, and if that match doesn't qualify
 * the next best isn't tried.
 */
namespace Vantrel.Server;

/// <summary>Stories about the highest score of the season, or of all time.</summary>
sealed class HighScores(World world) : StoryFinder(world)
{
    const int MinRuns = 200;

    /// <summary>
    /// The season from which the highest score of all time makes a story, and the first round of a season in which a
    /// score does.
    /// </summary>
    const int FirstSeasonOfRecords = 3;
    const int FirstRound = 4;

    public override int Topic => ForumTopics.Records;

    public override Remarks OwnRemarks { get; } =
        new(
            ["We enjoyed that, from the first ball to the last.", "What a beautiful scorecard."],
            ["I'd have settled for half of that.", "It won't happen again. Look at our other scores."],
            ["Some clubs need two matches for that.", "We left ten runs out there."],
            ["I ran out of fingers to count on!", "Did you see that?! Look at the scorecard!"]
        );

    public override Remarks OtherRemarks { get; } =
        new(
            ["They batted wonderfully, I have to say.", "Well batted! We'll find our line and length again."],
            ["We did the bowling. I have nothing to add.", "Our bowlers were generous to a fault."],
            ["They've had their day.", "It's one match. The table counts them all."],
            ["Just wait till we meet again!", "Now we know where not to bowl! That's something!"]
        );

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        // Each match counts with the higher of its two scores. On a day without matches MaxBy
        // returns null, which the next check catches.
        var match = today.Matches.MaxBy(match => Math.Max(match.Home.Runs, match.Away.Runs));
        // The limit on the round applies to records of all time as well, unlike the one for fast
        // hundreds.
        if (match == null || match.Round < FirstRound)
            yield break;
        // If both clubs made the same score, the home club gets the story.
        int clubId = match.Home.Runs >= match.Away.Runs ? match.HomeId : match.AwayId;
        int runs = match.ScoreOf(clubId).Runs;
        // Both scores of this match are left out, or the new one would be measured against itself.
        // Other matches of the same day stay in.
        var earlierScores = World
            .ClubBooks.SelectMany(book => book.Scores)
            .Where(score => score.MatchId != match.Id)
            .ToList();
        // The check for an empty list has to come before Max, which throws when there are no
        // scores. It also means that the very first match has no record to beat.
        if (runs < MinRuns || earlierScores.Count == 0)
            yield break;
        int oldRecord = earlierScores.Max(score => score.Total);
        var earlierInSeason = earlierScores.Where(score => score.Season == match.Season);
        // A record has to be beaten and not just equalled: with an old record of 240, a score of
        // 240 is nothing new and 241 is.
        bool isRecord = runs > oldRecord && today.Season >= FirstSeasonOfRecords;
        // All is true for an empty sequence, so with no other scores from this season, 200 runs
        // are enough.
        bool isRecordOfSeason = match.Season == today.Season && earlierInSeason.All(score => score.Total < runs);
        // A record of all time usually leads the season too, so it's tested first, and the else
        // keeps the match from being told twice under one key.
        if (isRecord)
            yield return Tell(match, ClubOf(clubId), $"The old record was {oldRecord}.", isRecord: true);
        else if (isRecordOfSeason)
            yield return Tell(match, ClubOf(clubId), "It's the highest score of the season.", isRecord: false);
    }

    Story Tell(ClubMatch match, Club club, string comparison, bool isRecord)
    {
        int runs = match.ScoreOf(club.Id).Runs;
        var opponent = ClubOf(match.OpponentOf(club.Id));
        return new()
        {
            Key = $"{match.Id}",
            Worth = isRecord ? 100 : 55,
            Title = isRecord ? $"{runs}: the highest score ever" : $"{runs}!",
            Text =
                $"{club.Name} made {runs} against {opponent.Name} in {LeagueNameOf(match)}. {FormatResult(match)} {comparison}",
            MainClub = club,
            OtherClubs = [opponent],
        };
    }
}
