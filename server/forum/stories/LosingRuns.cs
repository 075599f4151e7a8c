namespace Vantrel.Server;

/// <summary>Stories about clubs that have lost many matches in a row.</summary>
sealed class LosingRuns(World world) : StoryFinder(world)
{
    /// <summary>
    /// A story is told after this many defeats in a row, and then again after each further <see cref="Step"/>.
    /// </summary>
    const int MinDefeats = 8;
    const int Step = 4;

    const int BaseWorth = 20;
    const int WorthPerDefeat = 2;

    public override int Topic => ForumTopics.Leagues;

    public override Remarks OwnRemarks { get; } =
        new(
            ["It'll come. It always does.", "One good day is all it takes."],
            ["We're nothing if not reliable.", "Somebody has to prop up the table. We're happy to help."],
            ["We've lost. We haven't been beaten.", "The figures don't do us justice. None of them do."],
            ["The next one is the one! I can feel it!", "It'll make the next win even sweeter!"]
        );

    public override Remarks OtherRemarks { get; } =
        new(
            ["They played better than it sounds.", "They're due a good day soon."],
            ["It was our turn to beat them.", "I won't pretend it was hard."],
            ["We expected nothing less.", "They met us at a bad time. It's always a bad time."],
            ["We'll take the points, thank you!", "Chin up! But not against us!"]
        );

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        foreach (var (match, winner, loser) in today.Wins)
        {
            int defeats = CountDefeatsBefore(World, loser, match) + 1;
            // clubs in the qualifiers play twice a day, and may have won since
            bool isLatestMatch = World.MatchesPlayedBy(loser.Id).First(other => other.IsInLeague) == match;
            if (isLatestMatch && defeats >= MinDefeats && defeats % Step == 0)
                yield return new()
                {
                    Key = $"{match.Id}",
                    Worth = BaseWorth + WorthPerDefeat * defeats,
                    Title = $"{defeats} defeats in a row",
                    Text =
                        $"{loser.Name} are still waiting for a win. This time they lost to {winner.Name}. {FormatResult(match)}",
                    MainClub = loser,
                    OtherClubs = [winner],
                };
        }
    }

    /// <summary>The number of league matches in a row that a club had lost when the given match began.</summary>
    public static int CountDefeatsBefore(World world, Club club, ClubMatch match) =>
        world
            .MatchesPlayedBy(club.Id)
            .Where(earlier => earlier.LeagueId != 0 && earlier.StartsAt < match.StartsAt)
            .TakeWhile(earlier => earlier.WinnerId == earlier.OpponentOf(club.Id))
            .Count();
}
