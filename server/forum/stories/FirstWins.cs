/*
 * Checks each of the day's wins for two kinds of relief: the end of a long run of league defeats,
 * and a first win over an opponent who had won many times. The run is counted by LosingRuns, the
 * other case is read from the winner's rivalry record. A match gives at most one story, since both
 * kinds use its id as the key.
 */
namespace Vantrel.Server;

/// <summary>
/// Stories about clubs that have won at last, after many defeats in a row or against the same opponent.
/// </summary>
sealed class FirstWins(World world) : StoryFinder(world)
{
    const int MinDefeatsInARow = 10;
    const int MinDefeatsByOpponent = 8;

    /// <summary>
    /// The end of a run is worth 32 + 2 * 10 = 52 at the least, and a first win over an opponent 50
    /// + 2 * 8 = 66. Each further defeat adds 2 to either.
    /// </summary>
    const int WorthAfterDefeats = 32;
    const int WorthAgainstOpponent = 50;
    const int WorthPerDefeat = 2;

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
        foreach (var (match, winner, loser) in today.Wins)
        {
            // Only league matches that started before this one count, and the run stops at the
            // first that the club didn't lose. Today's win is therefore left out, and so are
            // friendlies without a league.
            int defeats = LosingRuns.CountDefeatsBefore(World, winner, match);
            // With no entry for the opponent, the pattern further down doesn't match and no story
            // about the rivalry is told.
            var rivalry = World.Rivalries.ResultsOf(winner).GetValueOrDefault(loser.Id);
            // The run of defeats is tested first and takes precedence even when the rivalry story
            // would be worth more. After 10 defeats in a row, 8 of them against this opponent, the
            // story is the one worth 52.
            if (defeats >= MinDefeatsInARow)
                yield return new()
                {
                    Key = $"{match.Id}",
                    Worth = WorthAfterDefeats + WorthPerDefeat * defeats,
                    Title = $"At last, a win for {winner.Name}",
                    Text =
                        $"After {defeats} defeats in a row they beat {loser.Name} in {LeagueNameOf(match)}. {FormatResult(match)}",
                    MainClub = winner,
                    OtherClubs = [loser],
                };
            else if (rivalry is { Tally: { Wins: 1, Losses: >= MinDefeatsByOpponent } tally })
                yield return new()
                {
                    Key = $"{match.Id}",
                    Worth = WorthAgainstOpponent + WorthPerDefeat * tally.Losses,
                    Title = $"{winner.Name} can beat {loser.Name} after all",
                    Text =
                        $"They first met in season {rivalry.Season}, and it took {winner.Name} {tally.Matches} matches to win one. {FormatResult(match)}",
                    MainClub = winner,
                    OtherClubs = [loser],
                };
        }
    }
}
