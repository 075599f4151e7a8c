namespace Vantrel.Server;

/// <summary>Stories about clubs that have met an opponent many times, but never beaten them.</summary>
sealed class Bogeys(World world) : StoryFinder(world)
{
    const int Many = 8;
    const int Step = 4;

    public override int Topic => ForumTopics.Records;

    public override Remarks OwnRemarks { get; } =
        new(
            [
                "We like playing them, and not only for the points.",
                "It could all change next time. That's the fun of it.",
            ],
            ["I've no idea how we do it. Don't tell them.", "There are fixtures I look forward to. I'll say no more."],
            ["All is as it should be.", "By now they know what to expect."],
            ["Can we play them every week?!", "Same again next time!"]
        );

    public override Remarks OtherRemarks { get; } =
        new(
            [
                "It'll be all the sweeter when we finally beat them.",
                "We keep turning up. That must count for something.",
            ],
            ["I can count, thank you.", "Oh good, somebody's keeping count."],
            ["They've been lucky. Often.", "We've beaten better sides than them."],
            ["Next time! I say that every time! But next time!", "One day this story will end differently!"]
        );

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        foreach (var match in today.Matches.Where(match => match.WinnerId > 0))
        {
            var winner = ClubOf(match.WinnerId);
            var loser = ClubOf(match.OpponentOf(match.WinnerId));
            if (!World.Rivalries.Of(winner).TryGetValue(loser.Id, out var met))
                continue;
            var tally = met.Tally;
            if (tally is { Losses: 0, Ties: 0, Wins: >= Many } && tally.Wins % Step == 0)
                yield return new(
                    $"{match.Id}",
                    30 + 2 * tally.Wins,
                    winner,
                    $"{tally.Wins} matches, {tally.Wins} defeats",
                    $"{loser.Name} first met {winner.Name} in season {met.Season}, and have never beaten them. {Result(match)}",
                    loser
                );
        }
    }
}
