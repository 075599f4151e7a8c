namespace Vantrel.Server;

/// <summary>Stories about clubs that have met an opponent many times, and never won.</summary>
sealed class Bogeys(World world) : StoryFinder(world)
{
    const int Many = 8, Step = 4;

    public override int Topic => ForumTopics.Records;

    public override Remarks OwnRemarks { get; } = new(
        ["We like playing them, and not only for the points.", "It could turn any day. That's why it's fun."],
        ["I don't know why either. Don't tell them.", "Some fixtures I look forward to."],
        ["Some things are as they should be.", "By now they know what to expect."],
        ["Can we play them every week?!", "Same again next time!"]);

    public override Remarks OtherRemarks { get; } = new(
        ["It'll be the sweetest win of all when it comes.", "We keep coming back. That counts, too."],
        ["I can count, thank you.", "So somebody is writing it down."],
        ["They've been lucky. Often.", "We've beaten others. Many others."],
        ["Next time! I say that every time! But next time!", "One day this story goes the other way!"]);

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        foreach (var match in today.Matches.Where(match => match.WinnerId > 0))
        {
            var (winner, loser) = (ClubOf(match.WinnerId), ClubOf(match.OpponentOf(match.WinnerId)));
            if (!World.Rivalries.Of(winner).TryGetValue(loser.Id, out var met)) continue;
            var tally = met.Tally;
            if (tally is { Losses: 0, Ties: 0, Wins: >= Many } && tally.Wins % Step == 0)
                yield return new(
                    $"{match.Id}", 30 + 2 * tally.Wins, winner, $"{tally.Wins} matches, {tally.Wins} defeats",
                    $"{loser.Name} first met {winner.Name} in season {met.Season}, and have never won. {Result(match)}", loser);
        }
    }
}
