namespace Vantrel.Server;

/// <summary>Stories about clubs that have lost many matches in a row.</summary>
sealed class LosingRuns(World world) : StoryFinder(world)
{
    const int Long = 8, Step = 4;

    public override int Topic => ForumTopics.Leagues;

    public override Remarks OwnRemarks { get; } = new(
        ["It'll come. It always does.", "One good day is all it takes."],
        ["We're nothing if not reliable.", "The table needs somebody down there. We're happy to help."],
        ["We've lost. We haven't been beaten.", "The figures are wrong about us. All of them, it seems."],
        ["The next one is the one! I can feel it!", "It only makes the first win bigger!"]);

    public override Remarks OtherRemarks { get; } = new(
        ["They played better than it sounds.", "They deserve a good day soon."],
        ["Somebody has to beat them. We were next.", "I won't say it was hard."],
        ["We expected nothing else.", "They met us at a bad time. Any time is."],
        ["And we'll take the points, thank you!", "Chin up! But not against us!"]);

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        foreach (var match in today.Matches.Where(match => match.WinnerId > 0))
        {
            var (winner, loser) = (ClubOf(match.WinnerId), ClubOf(match.OpponentOf(match.WinnerId)));
            int lost = 1 + LostBefore(World, loser, match);
            if (lost >= Long && lost % Step == 0)
                yield return new(
                    $"{match.Id}", 20 + 2 * lost, loser, $"{lost} defeats in a row",
                    $"{loser.Name} are still waiting. This time they met {winner.Name}. {Result(match)}", winner);
        }
    }

    /// <summary>The number of league matches that a club lost in a row before a given one.</summary>
    public static int LostBefore(World world, Club club, ClubMatch match) => world.MatchesPlayedBy(club.Id)
        .Where(one => one.LeagueId != 0 && one.StartsAt < match.StartsAt).TakeWhile(one => one.WinnerId == one.OpponentOf(club.Id)).Count();
}
