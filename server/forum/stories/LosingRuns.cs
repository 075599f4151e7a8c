namespace Vantrel.Server;

/// <summary>Stories about clubs that have lost many matches in a row.</summary>
sealed class LosingRuns(World world) : StoryFinder(world)
{
    const int Long = 8;
    const int Step = 4;

    public override int Topic => ForumTopics.Leagues;

    public override Remarks OwnRemarks { get; } =
        new(
            ["It'll come. It always does.", "One good day is all it takes."],
            ["We're nothing if not reliable.", "Somebody has to prop up the table. We're happy to help."],
            ["We've lost. We haven't been beaten.", "The figures don't do us justice. None of them do."],
            ["The next one is the one! I can feel it!", "It'll make the first win even sweeter!"]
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
        foreach (var match in today.Matches.Where(match => match.WinnerId > 0))
        {
            var winner = ClubOf(match.WinnerId);
            var loser = ClubOf(match.OpponentOf(match.WinnerId));
            int lost = 1 + LostBefore(World, loser, match);
            if (lost >= Long && lost % Step == 0)
                yield return new(
                    $"{match.Id}",
                    20 + 2 * lost,
                    loser,
                    $"{lost} defeats in a row",
                    $"{loser.Name} are still waiting for a win. This time they lost to {winner.Name}. {Result(match)}",
                    winner
                );
        }
    }

    /// <summary>The number of league matches in a row that a club had lost when the given match began.</summary>
    public static int LostBefore(World world, Club club, ClubMatch match) =>
        world
            .MatchesPlayedBy(club.Id)
            .Where(one => one.LeagueId != 0 && one.StartsAt < match.StartsAt)
            .TakeWhile(one => one.WinnerId == one.OpponentOf(club.Id))
            .Count();
}
