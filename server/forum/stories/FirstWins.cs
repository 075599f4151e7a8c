namespace Vantrel.Server;

/// <summary>Stories about clubs that have won after many defeats in a row, or for the first time against an opponent.</summary>
sealed class FirstWins(World world) : StoryFinder(world)
{
    const int ManyInARow = 10, ManyAgainstOne = 8;

    public override int Topic => ForumTopics.Leagues;

    public override Remarks OwnRemarks { get; } = new(
        ["It tastes better when you've waited for it.", "Thank you to everybody who kept believing."],
        ["I'd forgotten what you write on a day like this.", "I'd like to stop now. It won't get any better."],
        ["It was only a matter of time.", "We'd been saving it up."],
        ["We've won! We've won! Read it again: we've won!", "And now ten more!"]);

    public override Remarks OtherRemarks { get; } = new(
        ["Enjoy it! You've waited long enough.", "If somebody had to beat us, why not you?"],
        ["It had to be us. It always has to be somebody.", "Every streak needs somebody to end it. I'd have liked to be asked."],
        ["A slip. It won't happen again.", "Once is a fluke."],
        ["Rematch!", "Next time we start a new streak!"]);

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        foreach (var match in today.Matches.Where(match => match.WinnerId > 0))
        {
            var (winner, loser) = (ClubOf(match.WinnerId), ClubOf(match.OpponentOf(match.WinnerId)));
            if (LosingRuns.LostBefore(World, winner, match) is >= ManyInARow and var lost)
                yield return new(
                    $"{match.Id}", 32 + 2 * lost, winner, $"At last: {winner.Name} have won",
                    $"After {lost} defeats in a row they beat {loser.Name} in {LeagueOf(winner)}. {Result(match)}", loser);
            else if (World.Rivalries.Of(winner).TryGetValue(loser.Id, out var met) && met.Tally is { Wins: 1, Losses: >= ManyAgainstOne })
                yield return new(
                    $"{match.Id}", 50 + 2 * met.Tally.Losses, winner, $"{winner.Name} can beat {loser.Name}",
                    $"They first met in season {met.Season}, and it took them {met.Tally.Matches} matches to win one. {Result(match)}", loser);
        }
    }
}
