namespace Vantrel.Server;

/// <summary>
/// Stories about clubs that have won at last, after many defeats in a row or against the same opponent.
/// </summary>
sealed class FirstWins(World world) : StoryFinder(world)
{
    const int ManyInARow = 10;
    const int ManyAgainstOne = 8;

    public override int Topic => ForumTopics.Leagues;

    public override Remarks OwnRemarks { get; } =
        new(
            ["It tastes better when you've waited for it.", "Thank you to everybody who kept believing."],
            ["I'd forgotten what you're supposed to say after a win.", "I'd like to retire now, at the top."],
            ["It was only a matter of time.", "We were saving it for a special occasion."],
            ["We've won! We've won! Read it again: we've won!", "Now for ten more!"]
        );

    public override Remarks OtherRemarks { get; } =
        new(
            ["Enjoy it! You've waited long enough.", "If somebody had to beat us, I'm glad it was you."],
            [
                "It had to be somebody. It had to be us.",
                "Every streak needs somebody to end it. I'd have liked to be asked.",
            ],
            ["A slip. It won't happen again.", "Once is a fluke."],
            ["Rematch!", "Next time we'll start you on a new streak!"]
        );

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        foreach (var match in today.Matches.Where(match => match.WinnerId > 0))
        {
            var winner = ClubOf(match.WinnerId);
            var loser = ClubOf(match.OpponentOf(match.WinnerId));
            if (LosingRuns.LostBefore(World, winner, match) is >= ManyInARow and var lost)
                yield return new(
                    $"{match.Id}",
                    32 + 2 * lost,
                    winner,
                    $"At last, a win for {winner.Name}",
                    $"After {lost} defeats in a row they beat {loser.Name} in {LeagueOf(winner)}. {Result(match)}",
                    loser
                );
            else if (
                World.Rivalries.Of(winner).TryGetValue(loser.Id, out var met)
                && met.Tally is { Wins: 1, Losses: >= ManyAgainstOne }
            )
                yield return new(
                    $"{match.Id}",
                    50 + 2 * met.Tally.Losses,
                    winner,
                    $"{winner.Name} can beat {loser.Name} after all",
                    $"They first met in season {met.Season}, and it took {winner.Name} {met.Tally.Matches} matches to win one. {Result(match)}",
                    loser
                );
        }
    }
}
