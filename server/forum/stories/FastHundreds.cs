namespace Vantrel.Server;

/// <summary>Stories about players who have made the fastest hundred of the season, or ever.</summary>
sealed class FastHundreds(World world) : StoryFinder(world)
{
    const int FirstSeasonOfRecords = 3, FirstRounds = 4;

    public override int Topic => ForumTopics.Records;

    public override Remarks OwnRemarks { get; } = new(
        ["What an innings! I read it twice.", "Somebody had to stay in at the other end. Thanks to him, too."],
        ["Some need longer to take guard.", "It's more than the rest of us usually make together."],
        ["That's what he's here for.", "It could have been even faster."],
        ["And there were overs left!", "Count them: it's true!"]);

    public override Remarks OtherRemarks { get; } = new(
        ["A pleasure to watch, even from our side.", "He deserved every one of them."],
        ["We helped him where we could.", "You can only set nine fielders. It wasn't enough."],
        ["He won't do it twice.", "Everybody gets one good day."],
        ["Next time he's out first ball!", "I want to see him on our pitch!"]);

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        var ids = today.Matches.Select(match => match.Id).ToHashSet();
        var all = World.ClubBooks.SelectMany(book => book.Hundreds.Select(hundred => (Club: book.Id, Hundred: hundred))).ToList();
        var fresh = all.Where(one => ids.Contains(one.Hundred.MatchId)).ToList();
        if (fresh.Count == 0) yield break;
        var (clubId, hundred) = fresh.MinBy(one => one.Hundred.Total);
        var earlier = all.Where(one => !ids.Contains(one.Hundred.MatchId)).Select(one => one.Hundred).ToList();
        var (club, match) = (ClubOf(clubId), World.Matches[hundred.MatchId]);
        bool isBestEver = today.Season >= FirstSeasonOfRecords && earlier.TrueForAll(other => other.Total > hundred.Total);
        bool isBestOfSeason = match.Round >= FirstRounds && !earlier.Exists(other => other.Season == match.Season && other.Total <= hundred.Total);
        if (!isBestEver && !isBestOfSeason) yield break;
        yield return new(
            $"{match.Id}", isBestEver ? 100 : 58, club, $"{hundred.Player}: a hundred off {hundred.Total} balls",
            $"He made it for {club.Name} against {hundred.Opponent}. "
                + $"Nobody has {(isBestEver ? "ever been faster" : "been faster this season")}. {Result(match)}",
            ClubOf(match.OpponentOf(clubId)));
    }
}
