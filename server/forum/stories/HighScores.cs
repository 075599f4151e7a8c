namespace Vantrel.Server;

/// <summary>Stories about clubs that have made the most runs of the season, or ever.</summary>
sealed class HighScores(World world) : StoryFinder(world)
{
    const int OfNote = 200, FirstSeasonOfRecords = 3, FirstRounds = 4;

    public override int Topic => ForumTopics.Records;

    public override Remarks OwnRemarks { get; } = new(
        ["Everybody had a bat, and everybody used it well.", "What a beautiful scorecard."],
        ["I'd have been happy with half that.", "It won't happen again. Look at our other scores."],
        ["Some clubs need two matches for that.", "There was room for ten more."],
        ["And we only stopped because the overs did!", "Did you see that?! Look at the scorecard!"]);

    public override Remarks OtherRemarks { get; } = new(
        ["They batted wonderfully. It has to be said.", "Well batted! We'll find our line again."],
        ["We did the bowling. Nothing to add.", "Our bowlers were generous. It isn't a virtue."],
        ["That was their day. Days end.", "One match. The table counts them all."],
        ["Wait for the return match!", "Now we know where not to bowl! That's something!"]);

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        var scores = today.Matches.SelectMany(match => new[] { (Match: match, ClubId: match.HomeId), (Match: match, ClubId: match.AwayId) }).ToList();
        if (scores.Count == 0) yield break;
        var (match, clubId) = scores.MaxBy(score => score.Match.ScoreOf(score.ClubId).Runs);
        var (club, other, runs) = (ClubOf(clubId), ClubOf(match.OpponentOf(clubId)), match.ScoreOf(clubId).Runs);
        var earlier = World.ClubBooks.SelectMany(book => book.Scores).Where(score => score.MatchId != match.Id).ToList();
        if (runs < OfNote || match.Round < FirstRounds || earlier.Count == 0) yield break;
        string text = $"{club.Name} made {runs} against {other.Name} in {LeagueOf(club)}. {Result(match)}";
        if (runs > earlier.Max(score => score.Total) && today.Season >= FirstSeasonOfRecords)
            yield return new(
                $"{match.Id}", 100, club, $"{runs}: nobody has ever made more", $"{text} The old record was {earlier.Max(score => score.Total)}.", other);
        else if (runs > earlier.Where(score => score.Season == match.Season).Select(score => score.Total).DefaultIfEmpty().Max())
            yield return new($"{match.Id}", 55, club, $"{runs}!", $"{text} That is the most this season.", other);
    }
}
