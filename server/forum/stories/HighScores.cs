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
            ["Everybody had a go, and everybody enjoyed it.", "What a beautiful scorecard."],
            ["I'd have settled for half of that.", "It won't happen again. Look at our other scores."],
            ["Some clubs need two matches for that.", "We left ten runs out there."],
            ["We only stopped because they ran out of overs!", "Did you see that?! Look at the scorecard!"]
        );

    public override Remarks OtherRemarks { get; } =
        new(
            ["They batted wonderfully, I have to say.", "Well batted! We'll find our line and length again."],
            ["We did the bowling. I have nothing to add.", "Our bowlers were generous to a fault."],
            ["They've had their day.", "It's one match. The table counts them all."],
            ["Just wait for the return match!", "Now we know where not to bowl! That's something!"]
        );

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        var match = today.Matches.MaxBy(match => Math.Max(match.Home.Runs, match.Away.Runs));
        if (match == null)
            yield break;
        int clubId = match.Home.Runs >= match.Away.Runs ? match.HomeId : match.AwayId;
        int runs = match.ScoreOf(clubId).Runs;
        var earlierScores = World
            .ClubBooks.SelectMany(book => book.Scores)
            .Where(score => score.MatchId != match.Id)
            .ToList();
        if (runs < MinRuns || match.Round < FirstRound || earlierScores.Count == 0)
            yield break;
        int oldRecord = earlierScores.Max(score => score.Total);
        int oldRecordOfSeason = earlierScores
            .Where(score => score.Season == match.Season)
            .Select(score => score.Total)
            .DefaultIfEmpty()
            .Max();
        bool isRecord = runs > oldRecord && today.Season >= FirstSeasonOfRecords;
        if (!isRecord && runs <= oldRecordOfSeason)
            yield break;
        var club = ClubOf(clubId);
        var opponent = ClubOf(match.OpponentOf(clubId));
        string record = isRecord ? $"The old record was {oldRecord}." : "It's the highest score of the season.";
        yield return new()
        {
            Key = $"{match.Id}",
            Worth = isRecord ? 100 : 55,
            Title = isRecord ? $"{runs}: the highest score ever" : $"{runs}!",
            Text =
                $"{club.Name} made {runs} against {opponent.Name} in {LeagueNameOf(club)}. {FormatResult(match)} {record}",
            MainClub = club,
            OtherClubs = [opponent],
        };
    }
}
