/*
 * Splits all hundreds in the club books into those from today's matches and the rest, takes the
 * fastest of today's, and checks it against the others. Tell then writes the story, either as a
 * record of all time or as the best of the season. At most one story comes out per day, and none
 * if nobody made a hundred. The books have to contain today's matches before Find runs, or there
 * is nothing to compare.
 */
namespace Vantrel.Server;

/// <summary>Stories about the fastest hundred of the season, or of all time.</summary>
sealed class FastHundreds(World world) : StoryFinder(world)
{
    /// <summary>
    /// The season from which the fastest hundred of all time makes a story, and the round from which the fastest of the
    /// season does. Earlier ones have had too little competition.
    /// </summary>
    const int FirstSeasonOfRecords = 3;
    const int FirstRoundOfRecords = 4;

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
            ["I've never clapped so fast!", "Count the balls! It's true!"]
        );

    public override Remarks OtherRemarks { get; } =
        new(
            ["A pleasure to watch, even from our side.", "He earned every single run."],
            ["We helped wherever we could.", "They only let you have nine fielders. We could have used thirty."],
            ["He won't do it twice.", "Everybody has one good day."],
            ["Next time he's out first ball!", "Let's see him try that again!"]
        );

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        var todaysMatchIds = today.Matches.Select(match => match.Id).ToHashSet();
        // The lookup splits the hundreds by whether they were made today. Without the split,
        // today's fastest would be found among the earlier ones and could never be a record. A
        // lookup gives an empty sequence for a missing key, so both halves can be read even if one
        // has no entries.
        var hundreds = World
            .ClubBooks.SelectMany(book => book.Hundreds.Select(hundred => (ClubId: book.Id, Hundred: hundred)))
            .ToLookup(entry => todaysMatchIds.Contains(entry.Hundred.MatchId));
        var todaysHundreds = hundreds[true].ToList();
        var earlierHundreds = hundreds[false].Select(entry => entry.Hundred);
        if (todaysHundreds.Count == 0)
            yield break;
        // the total is the number of balls, so a lower one is faster
        var (clubId, fastest) = todaysHundreds.MinBy(entry => entry.Hundred.Total);
        // An equal hundred counts against the new one: if somebody has already needed 45 balls,
        // another off 45 is no record, but one off 44 is.
        var fasterOrEqual = earlierHundreds.Where(earlier => earlier.Total <= fastest.Total).ToList();
        var match = World.Matches[fastest.MatchId];
        // There's no limit on the round here, so a record of all time can be told from the first
        // round on, unlike the record of a season.
        bool isFastestEver = today.Season >= FirstSeasonOfRecords && fasterOrEqual.Count == 0;
        // The match must belong to the current season, and only hundreds from that same season can
        // spoil the claim. A faster one from an earlier season doesn't matter.
        bool isFastestOfSeason =
            match.Season == today.Season
            && match.Round >= FirstRoundOfRecords
            && !fasterOrEqual.Exists(earlier => earlier.Season == match.Season);
        if (isFastestEver || isFastestOfSeason)
            yield return Tell(fastest, match, ClubOf(clubId), isFastestEver);
    }

    /// <summary>
    /// Both flags can be true for the same hundred. Only isFastestEver is passed on, so the
    /// stronger claim wins, with a worth of 100 instead of 58.
    /// </summary>
    Story Tell(ClubRecord hundred, ClubMatch match, Club club, bool isFastestEver)
    {
        string record = isFastestEver ? "Nobody has ever been faster." : "Nobody has been faster this season.";
        return new()
        {
            Key = $"{match.Id}",
            Worth = isFastestEver ? 100 : 58,
            Title = $"{hundred.Player}: a hundred off {hundred.Total} balls",
            Text = $"He made it for {club.Name} against {hundred.Opponent}. {record} {FormatResult(match)}",
            MainClub = club,
            OtherClubs = [ClubOf(match.OpponentOf(club.Id))],
        };
    }
}
