namespace Vantrel.Server;

/// <summary>Stories about records that have stood for many seasons.</summary>
sealed class OldRecords(World world) : StoryFinder(world)
{
    const int Seasons = 4;
    const int FirstDay = 6;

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
        var books = World.ClubBooks.Where(book => World.Clubs.Find(book.Id) is { LeagueId: not 0 }).ToList();
        var records = new (
            string Name,
            Func<ClubBook, List<ClubRecord>> Of,
            bool IsFewest,
            Func<ClubRecord, string> Title,
            Func<ClubRecord, string> Words
        )[]
        {
            (
                "score",
                book => book.Scores,
                false,
                record => $"Still the highest score: {record.Total}",
                record => $"made {record.Total} against {record.Opponent}"
            ),
            (
                "hundred",
                book => book.Hundreds,
                true,
                record => $"Still the fastest hundred: {record.Total} balls",
                record => $"saw {record.Player} make a hundred off {record.Total} balls against {record.Opponent}"
            ),
            (
                "win",
                book => book.WinsByRuns,
                false,
                record => $"Still the biggest win: {record.Total} runs",
                record => $"beat {record.Opponent} by {record.Total} runs"
            ),
        };
        var (name, of, isFewest, title, words) = records[today.Season % records.Length];
        var all = books.SelectMany(book => of(book).Select(record => (book.Id, Record: record))).ToList();
        if (all.Count == 0)
            yield break;
        var (id, best) = isFewest ? all.MinBy(one => one.Record.Total) : all.MaxBy(one => one.Record.Total);
        int age = today.Season - best.Season;
        if (age >= Seasons)
            yield return new(
                $"{name} {today.Season}",
                36 + age,
                ClubOf(id),
                title(best),
                $"{ClubOf(id).Name} {words(best)}. That was in season {best.Season}, {age} seasons ago, and nobody has matched it since."
            );
    }
}
