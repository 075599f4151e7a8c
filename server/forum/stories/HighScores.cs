namespace Vantrel.Server;

/// <summary>Stories about the highest score of the season, or of all time.</summary>
sealed class HighScores(World world) : StoryFinder(world)
{
    const int OfNote = 200;
    const int FirstSeasonOfRecords = 3;
    const int FirstRounds = 4;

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
        var scores = today
            .Matches.SelectMany(match =>
                new[] { (Match: match, ClubId: match.HomeId), (Match: match, ClubId: match.AwayId) }
            )
            .ToList();
        if (scores.Count == 0)
            yield break;
        var (match, clubId) = scores.MaxBy(score => score.Match.ScoreOf(score.ClubId).Runs);
        var club = ClubOf(clubId);
        var other = ClubOf(match.OpponentOf(clubId));
        int runs = match.ScoreOf(clubId).Runs;
        var earlier = World
            .ClubBooks.SelectMany(book => book.Scores)
            .Where(score => score.MatchId != match.Id)
            .ToList();
        if (runs < OfNote || match.Round < FirstRounds || earlier.Count == 0)
            yield break;
        string text = $"{club.Name} made {runs} against {other.Name} in {LeagueOf(club)}. {Result(match)}";
        if (runs > earlier.Max(score => score.Total) && today.Season >= FirstSeasonOfRecords)
            yield return new(
                $"{match.Id}",
                100,
                club,
                $"{runs}: the highest score ever",
                $"{text} The old record was {earlier.Max(score => score.Total)}.",
                other
            );
        else if (
            runs
            > earlier.Where(score => score.Season == match.Season).Select(score => score.Total).DefaultIfEmpty().Max()
        )
            yield return new(
                $"{match.Id}",
                55,
                club,
                $"{runs}!",
                $"{text} It's the highest score of the season.",
                other
            );
    }
}
