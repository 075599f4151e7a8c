/*
 * Goes through the day's wins and looks up, for each winner, its whole record against the club it
 * has just beaten. A story results only when that record is wins throughout and the number of wins
 * has reached one of the steps that get told. All state comes from the world and the day's events,
 * and the stories are produced lazily, one match at a time.
 */
namespace Vantrel.Server;

/// <summary>Stories about clubs that have met an opponent many times, but never beaten them.</summary>
sealed class Bogeys(World world) : StoryFinder(world)
{
    /// <summary>A story is told after this many wins, and then again after each further <see cref="Step"/>.</summary>
    const int MinWins = 8;
    /// <summary>
    /// Find tests wins % Step, counted from zero and not from MinWins. It works out at 8, 12, 16
    /// and so on because 8 is itself a multiple of 4; with a MinWins of 10 the first story would
    /// still come at 12.
    /// </summary>
    const int Step = 4;

    const int BaseWorth = 30;
    const int WorthPerWin = 2;

    public override int Topic => ForumTopics.Records;

    /// <summary>
    /// Spoken by the main club, here the winner, while OtherRemarks belong to the loser. The four
    /// lists are passed by position.
    /// </summary>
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
        foreach (var (match, winner, loser) in today.Wins)
        {
            // Results are keyed by the opponent's id and seen from the winner's side, so Wins
            // below are the loser's defeats.
            if (!World.Rivalries.ResultsOf(winner).TryGetValue(loser.Id, out var rivalry))
                continue;
            int wins = rivalry.Tally.Wins;
            // A single tie is enough to rule the story out, since the title claims as many defeats
            // as matches.
            bool hasWonAll = rivalry.Tally is { Losses: 0, Ties: 0 };
            if (hasWonAll && wins >= MinWins && wins % Step == 0)
                yield return new()
                {
                    Key = $"{match.Id}",
                    Worth = BaseWorth + WorthPerWin * wins,
                    Title = $"{wins} matches, {wins} defeats",
                    Text =
                        $"{loser.Name} first met {winner.Name} in season {rivalry.Season}, and have never beaten them. {FormatResult(match)}",
                    MainClub = winner,
                    OtherClubs = [loser],
                };
        }
    }
}
