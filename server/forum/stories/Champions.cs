/*
 * Tells one story at the start of a season, about the club that finished first in Division 1 in
 * the season before. Find picks the champions and runners-up from the season results, counts
 * titles in the club's season records, and lets DescribeHistory turn those counts into a closing
 * sentence. On other days, or when nobody finished first in the top division, it yields nothing.
 */
namespace Vantrel.Server;

/// <summary>Stories about the champions of the top league, and how many titles they have won.</summary>
sealed class Champions(World world) : StoryFinder(world)
{
    /// <summary>"For the first time ever" only means something after several seasons.</summary>
    const int FirstSeasonWithPast = 4;

    public override int Topic => ForumTopics.Leagues;

    public override Remarks OwnRemarks { get; } =
        new(
            ["Thank you to everybody who gave us a game.", "It takes ten clubs to make one champion."],
            ["We'll be insufferable until the first round.", "The only way is down from here. I can't wait."],
            ["The table has finally caught up with us.", "Who else?"],
            ["Right, on to the next one!", "Champions! Say it out loud!"]
        );

    public override Remarks OtherRemarks { get; } =
        new(
            ["Congratulations! You've earned it.", "There's no shame in coming second to them."],
            [
                "Somebody has to come second. We're getting rather good at it.",
                "Second's a fine place. Nobody asks you for a speech.",
            ],
            ["Let's talk again in a season.", "There were a few points in it, no more."],
            ["Next season it's ours!", "We were so close! Look at the table!"]
        );

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        if (!today.IsFirstOfSeason)
            yield break;
        // Kept as a list because it's searched twice, for first place here and for second place
        // further down.
        var topDivision = today.SeasonResults.Where(result => result.LastSeason.Division == 1).ToList();
        var champions = topDivision.FindAll(result => result.LastSeason.Place == 1);
        if (champions.Count == 0)
            yield break;
        var (club, lastSeason, allSeasons) = champions[0];
        int titles = allSeasons.Count(IsTitle);
        // The records run from oldest to newest, so the current streak is counted from the end.
        // AsEnumerable selects LINQ's Reverse, which leaves the records as they are, where a
        // list's own Reverse would turn them round in place. Places 1, 2, 1, 1 in Division 1 give
        // three titles, two of them in a row.
        int titlesInARow = allSeasons.AsEnumerable().Reverse().TakeWhile(IsTitle).Count();
        int wins = CountWinsForTable(club, lastSeason.Season);
        string history = DescribeHistory(titles, titlesInARow, today.Season);
        // If nobody is recorded in second place this is empty, and the story simply names no other
        // clubs.
        var runnersUp = topDivision.FindAll(result => result.LastSeason.Place == 2);
        // The key holds only the season, as there is one such story per season. TrimEnd removes
        // the space that's left when the history is empty.
        yield return new()
        {
            Key = $"{today.Season}",
            Worth = 80,
            Title = titlesInARow > 1 ? $"{club.Name} again" : $"{club.Name} are champions",
            Text = $"First in the Vantrel Premier, with {wins} wins. {history}".TrimEnd(),
            MainClub = club,
            OtherClubs = [.. runnersUp.Select(result => result.Club)],
        };
    }

    /// <summary>
    /// Winning a lower division doesn't count as a title, and it also breaks a streak.
    /// </summary>
    static bool IsTitle(SeasonRecord season) => season is { Division: 1, Place: 1 };

    /// <summary>
    /// The cases go from the strongest claim to the weakest. A streak of two implies at least two
    /// titles, so it has to be tested first or it would never be mentioned.
    /// </summary>
    static string DescribeHistory(int titles, int titlesInARow, int season)
    {
        if (titlesInARow > 1)
            return $"For the {Ordinal.Of(titlesInARow)} time in a row.";
        if (titles > 1)
            return $"It's their {Ordinal.Of(titles)} title.";
        // The season is the one just starting, so season 5 is the first in which a maiden title
        // gets this sentence.
        return season > FirstSeasonWithPast ? "For the first time ever." : "";
    }
}
