namespace Vantrel.Server;

/// <summary>Stories about records that have stood for many seasons.</summary>
sealed class OldRecords(World world) : StoryFinder(world)
{
    /// <summary>The minimum age of a record, in seasons.</summary>
    const int MinAge = 4;

    /// <summary>The first day of the season on which the story can be told.</summary>
    const int FirstDay = 6;

    /// <summary>The worth of a story, before the age of the record is added.</summary>
    const int BaseWorth = 36;

    /// <summary>A kind of record that clubs can hold, and how a story describes it.</summary>
    /// <param name="IsFewest">Whether the lowest total is the best.</param>
    /// <param name="DescribeDeed">Returns what the club did, for the middle of a sentence.</param>
    sealed record RecordKind(
        string Name,
        Func<ClubBook, List<ClubRecord>> RecordsIn,
        bool IsFewest,
        Func<ClubRecord, string> FormatTitle,
        Func<ClubRecord, string> DescribeDeed
    );

    static readonly RecordKind[] kinds =
    [
        new(
            "score",
            book => book.Scores,
            IsFewest: false,
            record => $"Still the highest score: {record.Total}",
            record => $"made {record.Total} against {record.Opponent}"
        ),
        new(
            "hundred",
            book => book.Hundreds,
            IsFewest: true,
            record => $"Still the fastest hundred: {record.Total} balls",
            record => $"saw {record.Player} make a hundred off {record.Total} balls against {record.Opponent}"
        ),
        new(
            "win",
            book => book.WinsByRuns,
            IsFewest: false,
            record => $"Still the biggest win: {record.Total} runs",
            record => $"beat {record.Opponent} by {record.Total} runs"
        ),
    ];

    public override int Topic => ForumTopics.Records;

    public override Remarks OwnRemarks { get; } =
        new(
            ["We still talk about it.", "Break it, and we'll be the first to congratulate you!"],
            ["We haven't come close since either.", "It's the sort of thing you only do once."],
            ["It'll stand for a while yet.", "You're welcome to try."],
            ["Come on, somebody! We're bored!", "We'll break it ourselves if nobody else does!"]
        );

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        // publish one such story a season, about a different kind of record each time: its key contains the season, so
        // no other can follow
        if (World.Now < World.Calendar.SeasonStart + FirstDay * WorldClock.Day)
            yield break;
        var kind = kinds[today.Season % kinds.Length];
        var records = World
            .ClubBooks.SelectMany(book => kind.RecordsIn(book).Select(record => (ClubId: book.Id, Record: record)))
            .ToList();
        if (records.Count == 0)
            yield break;
        // a record that was equalled has only stood since then
        var (clubId, best) = records.MaxBy(entry =>
            (kind.IsFewest ? -entry.Record.Total : entry.Record.Total, entry.Record.Season)
        );
        if (World.Clubs.Find(clubId) is not { LeagueId: not 0 } club)
            yield break;
        int age = today.Season - best.Season;
        if (age >= MinAge)
            yield return new()
            {
                Key = $"{kind.Name} {today.Season}",
                Worth = BaseWorth + age,
                Title = kind.FormatTitle(best),
                Text =
                    $"{club.Name} {kind.DescribeDeed(best)}. That was in season {best.Season}, {age} seasons ago, and nobody has matched it since.",
                MainClub = club,
            };
    }
}
