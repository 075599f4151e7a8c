namespace Vantrel.Server;

/// <summary>Stories about the fastest hundred of the season, or of all time.</summary>
sealed class FastHundreds(World world) : StoryFinder(world)
{
    const int FirstSeasonOfRecords = 3;
    const int FirstRounds = 4;

    public override int Topic => ForumTopics.Records;

    public override Remarks OwnRemarks { get; } =
        new(
            [
                "What an innings! I keep going back to the scorecard.",
                "Somebody had to stay in at the other end. Thanks to him as well.",
            ],
            [
                "Some batsmen need longer just to take guard.",
                "That's more than the rest of us usually make between us.",
            ],
            ["That's what he's here for.", "It could have been even faster."],
            ["And there were still overs left!", "Count the balls! It's true!"]
        );

    public override Remarks OtherRemarks { get; } =
        new(
            ["A pleasure to watch, even from our side.", "He earned every single run."],
            ["We helped wherever we could.", "They only let you have nine fielders. We could have used thirty."],
            ["He won't do it twice.", "Everybody has one good day."],
            ["Next time he's out first ball!", "Let's see him try that on our pitch!"]
        );

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        var ids = today.Matches.Select(match => match.Id).ToHashSet();
        var all = World
            .ClubBooks.SelectMany(book => book.Hundreds.Select(hundred => (Club: book.Id, Hundred: hundred)))
            .ToList();
        var fresh = all.Where(one => ids.Contains(one.Hundred.MatchId)).ToList();
        if (fresh.Count == 0)
            yield break;
        var (clubId, hundred) = fresh.MinBy(one => one.Hundred.Total);
        var earlier = all.Where(one => !ids.Contains(one.Hundred.MatchId)).Select(one => one.Hundred).ToList();
        var club = ClubOf(clubId);
        var match = World.Matches[hundred.MatchId];
        bool isBestEver =
            today.Season >= FirstSeasonOfRecords && earlier.TrueForAll(other => other.Total > hundred.Total);
        bool isBestOfSeason =
            match.Round >= FirstRounds
            && !earlier.Exists(other => other.Season == match.Season && other.Total <= hundred.Total);
        if (!isBestEver && !isBestOfSeason)
            yield break;
        yield return new(
            $"{match.Id}",
            isBestEver ? 100 : 58,
            club,
            $"{hundred.Player}: a hundred off {hundred.Total} balls",
            $"He made it for {club.Name} against {hundred.Opponent}. "
                + $"Nobody has {(isBestEver ? "ever been faster" : "been faster this season")}. {Result(match)}",
            ClubOf(match.OpponentOf(clubId))
        );
    }
}
